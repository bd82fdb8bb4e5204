/*
 * Ties the chosen experiment to a local router with a fixed pin layout: activating sets both,
 * completing gives up both.
 */
#include "devtools/ExperimentModule.h"

#include "core/local_match/TutorialNetworkRouter.h"
#include "network/NetworkLayer.h"

namespace Client {

void ExperimentModule::ActivateState(ExperimentStage stage)
{
    _currentStage = stage;
    const auto router = std::make_shared<Network::TutorialNetworkRouter>(
        _playerData, Tutorial::TutorialStage::Last, Network::NetworkLayer::SerializerInstance(),
        Network::TutorialNetworkRouter::Opponent(), Network::CustomNetworkMode::Experiment);
    router->PinLayoutId = "Classic";
    _networkLayer.SetRouter(router);
}

void ExperimentModule::CompleteStage()
{
    // Without an experiment the router may have been set by others, such as the replay window, so
    // it stays.
    if (!IsActive())
        return;
    _currentStage = ExperimentStage::Empty;
    DeactivateTutorialRouter();
}

void ExperimentModule::DeactivateTutorialRouter() { _networkLayer.ResetRouter(); }

} // namespace Client
