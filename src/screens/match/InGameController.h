#pragma once

#include <cstddef>
#include <memory>

#include "core/services/Forward.h"
#include "lane/control/SlingshotModule.h"
#include "model/match/ShortPlayerData.h"
#include "screens/match/IInGameController.h"
#include "screens/match/MatchSettings.h"
#include "screens/match/chat/InGameEmojiChatOutput.h"
#include "screens/match/chat/InGameEmojiChatPlayerInput.h"
#include "screens/match/famepoints/GameplayFamePointModule.h"
#include "screens/match/hud/BallSelectMenu.h"
#include "screens/match/hud/EffectHolders.h"
#include "screens/match/hud/FamePointFXHolder.h"
#include "screens/match/hud/FrameMonitorScreen.h"
#include "screens/match/hud/PinMonitorScreen.h"
#include "screens/match/hud/PlayerMonitorScreen.h"
#include "screens/match/hud/TurnNotifier.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace UISystem {

class ProfileMenuController;

/// The parts of the screen during a match slide in when it begins and out when it ends.
class InGameAnimator final : public Engine::Behaviour {
public:
    /// Puts the parts out of the picture, until they are shown.
    void Hide() { _animator->Play("Outro", 0, /*normalizedTime=*/1.0f); }
    void PlayShowAnimation() { _animator->SetTrigger("Intro"); }
    void PlayHideAnimation() { _animator->SetTrigger("Outro"); }
    /// Shows or hides the player's followers beside the face. They make room for what a throw adds to them.
    void SwitchFPTableState(bool isShowed, bool animated);

    FIELDS(FIELD(_animator), OPTIONAL(_playerFPTableAnimator))

private:
    Engine::Ref<Engine::Animator> _animator;
    /// The animator of the followers' table, which is null where nobody looks on.
    Engine::Ref<Engine::Animator> _playerFPTableAnimator;
};

class InGameView final : public BaseView {
public:
    Engine::Ref<Gameplay::SlingshotModule> SlingshotModule;
    Engine::Ref<FrameMonitorScreen> FrameMonitor;
    Engine::Ref<UISystem::OpponentTurnController> OpponentTurnController;
    Engine::Ref<GameplayFamePointModule> FamePointModule;
    Engine::Ref<PinMonitorScreen> PinMonitor;
    Engine::Ref<UISystem::TurnNotifier> TurnNotifier;
    Engine::Ref<PlayerMonitorScreen> PlayerMonitor;
    Engine::Ref<UIButton> SettingsBtn;
    Engine::Ref<UIButton> SkipReplayButton;
    Engine::Ref<UISystem::InGameAnimator> InGameAnimator;
    Engine::Ref<UISystem::GameResultFXHolder> GameResultFXHolder;
    Engine::Ref<UISystem::ExtraEffectFXHolder> ExtraEffectFXHolder;
    Engine::Ref<UISystem::BallSelectMenu> BallSelectMenu;
    Engine::Ref<UISystem::FamePointFXHolder> FamePointFXHolder;
    Engine::Ref<InGameEmojiChatPlayerInput> EmojiChatPlayerInput;
    Engine::Ref<InGameEmojiChatOutput> EmojiChatOutput;
    Engine::Ref<::SoundBehaviour> SoundBehaviour;

    FIELDS(FIELDS_OF(BaseView), FIELD(SlingshotModule), FIELD(FrameMonitor), FIELD(FamePointModule),
           FIELD(OpponentTurnController), FIELD(PinMonitor), FIELD(TurnNotifier), FIELD(PlayerMonitor),
           FIELD(SettingsBtn), FIELD(SkipReplayButton), FIELD(InGameAnimator), FIELD(GameResultFXHolder),
           FIELD(ExtraEffectFXHolder), FIELD(BallSelectMenu), FIELD(FamePointFXHolder), FIELD(EmojiChatPlayerInput),
           FIELD(EmojiChatOutput), FIELD(SoundBehaviour))
};

/// The screen during a match. Whoever leads the match works its parts, from the show of the window on.
class InGameController final : public WindowController<InGameView>, public IInGameController {
public:
    using PlayersData = Engine::List<std::shared_ptr<Shared::Messages::ShortPlayerData>>;

    Engine::Action<> OnSkipPress; ///< The player has seen enough of the opponent's throw.

    InGameController(size_t playersCount, Client::CoreLoop::CoreServices& services);

    /// Tells that the player is sure about leaving. Without a listener there is no way out of the match.
    Engine::Action<>& OnMatchLeave() { return _settings.OnMatchLeave; }

    void SetPlayersData(PlayersData playersData) { _shortPlayerDatas = std::move(playersData); }
    const PlayersData& ShortPlayerDatas() const { return _shortPlayerDatas; }

    Gameplay::SlingshotModule& SlingshotModule() override { return *LocalView()->SlingshotModule; }
    FrameMonitorScreen& FrameMonitor() { return *LocalView()->FrameMonitor; }
    UISystem::GameplayFamePointModule& GameplayFamePointModule() { return *LocalView()->FamePointModule; }
    PinMonitorScreen& PinMonitor() { return *LocalView()->PinMonitor; }
    PlayerMonitorScreen& PlayerMonitor() { return *LocalView()->PlayerMonitor; }
    UISystem::TurnNotifier& TurnNotifier() { return *LocalView()->TurnNotifier; }
    UISystem::BallSelectMenu& BallSelectMenu() override { return *LocalView()->BallSelectMenu; }
    UISystem::InGameAnimator& InGameAnimator() override { return *LocalView()->InGameAnimator; }
    UISystem::ExtraEffectFXHolder& ExtraEffectFXHolder() override { return *LocalView()->ExtraEffectFXHolder; }
    void ChangePinFxTexture(const std::shared_ptr<Engine::Texture>& texture) override
    {
        GameResultFXHolder().ChangePinFxTexture(texture);
    }
    UISystem::FamePointFXHolder& FamePointFXHolder() { return *LocalView()->FamePointFXHolder; }
    InGameEmojiChatPlayerInput& InGameChatPlayerInput() { return *LocalView()->EmojiChatPlayerInput; }
    InGameEmojiChatOutput& InGameChatOutput() { return *LocalView()->EmojiChatOutput; }
    UISystem::GameResultFXHolder& GameResultFXHolder() { return *LocalView()->GameResultFXHolder; }

    /// Shows the screen while nobody throws.
    void ScoreState();
    void StartGame();
    void TurnStarted(bool isPlayerTurn);
    void SwitchOpponentTurn(bool value) { LocalView()->OpponentTurnController->Activate(value && _playersCount > 1); }
    /// Sets whether a tap on a player tells more about them.
    void SwitchProfileAvailable(bool canShowProfile);

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    void HandleProfileClicked(const std::string& playerId);
    void ShowSettings(UIButton&);
    void OnSkipReplayPressed(UIButton&);
    void OnAimEnded();

    Client::CoreLoop::CoreServices& _services;
    const size_t _playersCount;
    PlayersData _shortPlayerDatas;
    bool _canShowProfile = false;
    MatchSettings _settings;
    const std::shared_ptr<ProfileMenuController> _profileController;
};

} // namespace UISystem
