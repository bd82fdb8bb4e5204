#pragma once

#include <cstddef>
#include <memory>
#include <string_view>

#include "core/services/Forward.h"
#include "engine/ui/Texture.h"
#include "model/match/ShortPlayerData.h"
#include "physics/control/SlingshotModule.h"
#include "screens/match/InGameEmojiChatModule.h"
#include "ui/windows/PlainWindow.h"

namespace UISystem {

// The parts of the screen during a match. Each takes what it is told and shows nothing.

class FrameMonitor final {
public:
    struct Animator {
        void SwithState(int /*state*/) { }
    } animator;

    void SwitchState(bool /*shown*/) { }
    void ClearMonitor() { }
};
class PinMonitor final {
public:
    void SwitchState(bool /*shown*/) { }
};
class PlayerMonitor final {
public:
    Engine::Ref<Engine::SceneObject> PlayerEmojiRoot;
    Engine::Ref<Engine::SceneObject> OpponentEmojiRoot;

    void SetExtraEffectHelper(Gameplay::ExtraEffectHelper& /*extraEffectHelper*/) { }
    void SwitchState(bool /*shown*/) { }
    void SetPlayerFame(int /*fame*/) { }
    void SetOpponentFame(int /*fame*/) { }
};
class TurnNotifier final {
public:
    void SwitchState(bool /*shown*/) { }
    void SetupNicks(std::string_view /*player*/, std::string_view /*opponent*/) { }
};
class BallSelectMenu final { };
class ExtraEffectFXHolder final {
public:
    void SetupCameres(Engine::BaseCamera* /*uiCamera*/, Engine::BaseCamera* /*gameCamera*/) { }
    void SetExtraEffectHelper(Gameplay::ExtraEffectHelper& /*extraEffectHelper*/) { }
    void ClearEffects() { }
};
class GameResultFXHolder final {
public:
    void ChangePinFxTexture(const std::shared_ptr<Engine::Texture>& /*texture*/) { }
};

/// The screen during a match.
class InGameController final : public PlainWindow {
public:
    using PlayersData = Engine::List<std::shared_ptr<Shared::Messages::ShortPlayerData>>;

    PlayersData shortPlayerDatas;
    UISystem::FrameMonitor FrameMonitor;
    UISystem::PinMonitor PinMonitor;
    UISystem::PlayerMonitor PlayerMonitor;
    UISystem::TurnNotifier TurnNotifier;
    UISystem::BallSelectMenu BallSelectMenu;
    Engine::Ref<Gameplay::SlingshotModule> SlingshotModule; ///< on a canvas of its own, off until a throw begins
    UISystem::ExtraEffectFXHolder ExtraEffectFXHolder;
    UISystem::GameResultFXHolder GameResultFXHolder;
    UISystem::InGameChatPlayerInput InGameChatPlayerInput;
    UISystem::InGameChatOutput InGameChatOutput;

    InGameController(size_t playersCount, Client::CoreLoop::CoreServices& services);
    ~InGameController() override;

    void SetPlayersData(PlayersData playersData) { shortPlayerDatas = std::move(playersData); }
    void ScoreState() { }
    void TurnStarted(bool /*isPlayerTurn*/) { }
};

} // namespace UISystem
