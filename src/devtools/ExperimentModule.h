#pragma once

#include "core/services/Forward.h"
#include "engine/base/Object.h"

namespace Client {

/// The experiments, whose throws show how the physics behave.
enum class ExperimentStage : int32_t {
    Empty, ///< No experiment is chosen.
    TestBounciness,
    TestExtraPower,
    TextSlingshot,
    TestBackWall,
    TestWallBounciness,
    TestBackWallAndWallBounciness,
};

/// Holds the experiment that the next match plays. While there is one, matches are answered on the phone.
class ExperimentModule final : public Engine::Object {
public:
    ExperimentModule(IPlayerData& playerData, Network::NetworkLayer& networkLayer)
        : _playerData(playerData)
        , _networkLayer(networkLayer)
    {
    }

    ExperimentStage CurrentStage() const { return _currentStage; }
    bool IsActive() const { return _currentStage != ExperimentStage::Empty; }

    void ActivateState(ExperimentStage stage);
    void CompleteStage();
    /// Lets the server answer matches again.
    void DeactivateTutorialRouter();

private:
    IPlayerData& _playerData;
    Network::NetworkLayer& _networkLayer;
    ExperimentStage _currentStage = ExperimentStage::Empty;
};

} // namespace Client
