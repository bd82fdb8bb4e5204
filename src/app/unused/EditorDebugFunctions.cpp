#include "app/unused/EditorDebugFunctions.h"

#include "engine/ui/Input.h"
#include "model/ads/OneTimeAdOffers.h"
#include "network/NetworkLayer.h"
#include "screens/events/lava/LavaEventWindows.h"
#include "screens/shop/TutorialAdOfferController.h"
#include "ui/windows/WindowsPool.h"

using namespace UISystem;
using Engine::Input;
using Engine::Key;

namespace Client::CoreLoop {

EditorDebugFunctions::EditorDebugFunctions(CoreLoopStateMachine& coreLoop)
    : _coreLoop(coreLoop)
    , _logger(Logger::CreateLocalLogger(*this, Logger::LoggingLevel::All, Logger::StackTraceLevel::All))
{
}

void EditorDebugFunctions::Update(float /*deltaTime*/)
{
    if (Input::WasPressed(Key::R))
        _coreLoop.NetworkLayer().Disconnect(-1);
    if (Input::WasPressed(Key::S))
        ShowWinners({});
    if (Input::WasPressed(Key::A))
        ShowWinners({"avatar_1"});
    if (Input::WasPressed(Key::D))
        ShowWinners({"avatar_1", "avatar_1", "avatar_2", "avatar_1", "avatar_1", "avatar_3", "avatar_1", "avatar_4"});
    if (Input::WasPressed(Key::Z))
        ShowOffer("ad_line_common_chest");
    if (Input::WasPressed(Key::X))
        ShowOffer("booster_rating_saver_pack_1");
    if (Input::WasPressed(Key::C))
        ShowOffer("gold_pack_tier1");
}

void EditorDebugFunctions::ShowWinners(const std::vector<std::string>& otherWinners)
{
    WindowsPool::Instance().ShowWindow(std::make_shared<LavaEventWinWindowController>(_coreLoop, otherWinners),
                                       WindowLayer::Blocker);
}

void EditorDebugFunctions::ShowOffer(const char* reward)
{
    const auto window = std::make_shared<TutorialAdOfferController>(_coreLoop);
    WindowsPool::Instance().ShowWindow(window, WindowLayer::Blocker);
    Shared::Messages::OneTimeAdOffer offer;
    offer.Reward = reward;
    offer.Count = 100;
    window->SetupForOffer(offer, TutorialAdOfferController::PlacementId::OneTimeOffer);
}

} // namespace Client::CoreLoop
