#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/services/Forward.h"
#include "foundation/ConsoleCommands.h"
#include "screens/events/lava/LavaEventCountdown.h"
#include "screens/events/lava/LavaEventStages.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class Animator;
class Graphic;
class Image;
class Label;
class VideoPlayer;
} // namespace Engine

namespace UISystem {

class ItemFlowController;
class UIButton;

// --- Joining

class LavaEventStartWindowView final : public BaseView {
public:
    Engine::Ref<UIButton> _btnClose;
    Engine::Ref<UIButton> _btnStart;
    Engine::Ref<Engine::Label> _timerLbl;

    FIELDS(FIELDS_OF(BaseView), FIELD(_btnClose), FIELD(_btnStart), FIELD(_timerLbl))
};

/// Invites the player to the event. It stays open until the server has let the player in.
class LavaEventStartWindowController final : public WindowController<LavaEventStartWindowView> {
public:
    Engine::Event<> OnStartPressed;

    explicit LavaEventStartWindowController(Client::CoreLoop::CoreServices& services)
        : _services(services)
    {
    }

    /// Shows whether the server's answer is still awaited. The window must be shown already.
    void SetWaiting(bool isWaiting);

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    Client::CoreLoop::CoreServices& _services;
    LavaEventCountdown _countdown;
};

// --- While it runs

class LavaEventInfoView final : public BaseView {
public:
    Engine::Ref<UIButton> _btnClose;

    FIELDS(FIELDS_OF(BaseView), FIELD(_btnClose))
};

/// Explains the rules of the event.
class LavaEventInfoController final : public WindowController<LavaEventInfoView> {
protected:
    void OnWindowDidShow() override;
};

class LavaEventMainWindowView final : public BaseView {
public:
    Engine::Ref<UIButton> _btnClose; ///< The button is shown after a match.
    Engine::Ref<UIButton> _btnCloseCross;
    Engine::Ref<UIButton> _btnInfo;
    Engine::Ref<Engine::Label> _winsLbl;
    Engine::Ref<Engine::Label> _playersLbl;
    Engine::Ref<Engine::Label> _timerLbl;
    Engine::Ref<Engine::Label> _lblTitle;
    Engine::Ref<Engine::Graphic> _imgPopupBG;
    Engine::Ref<Engine::SceneObject> _inProgressObjectsPanel;
    Engine::Ref<Engine::SceneObject> _loseObjectsPanel;
    Engine::Ref<LavaEventMainWindowStageHolder> _stageHolder;
    Engine::Ref<Engine::SceneObject> _objBlocker; ///< The blocker keeps touches away while something moves.
    Engine::Ref<Engine::SceneObject> _objCloudHolder;
    Engine::Ref<Engine::SceneObject> _objShowCloudHolder; ///< These clouds are only seen while the window opens.
    Engine::Ref<Engine::SceneObject> _objLooseClouds;
    Engine::Ref<Engine::VideoPlayer> _castaway; ///< The player's bowler, who comes up among these clouds.

    FIELDS(FIELDS_OF(BaseView), FIELD(_btnClose), FIELD(_btnCloseCross), FIELD(_btnInfo), FIELD(_winsLbl),
           FIELD(_playersLbl), FIELD(_timerLbl), FIELD(_lblTitle), FIELD(_imgPopupBG), FIELD(_inProgressObjectsPanel),
           FIELD(_loseObjectsPanel), FIELD(_stageHolder), FIELD(_objBlocker), FIELD(_objCloudHolder),
           FIELD(_objShowCloudHolder), FIELD(_objLooseClouds), FIELD(_castaway))
};

/// Shows how far the player has come on the way over the lava. Whoever opens it then says what is to be seen:
///
///     WindowsPool::Instance().ShowWindow(_mainWindow, WindowLayer::High);
///     _mainWindow->ShowCurrentState(/*withStartAnimation=*/false);
class LavaEventMainWindowController final : public WindowController<LavaEventMainWindowView> {
public:
    explicit LavaEventMainWindowController(Client::CoreLoop::CoreServices& services);

    void ShowCurrentState(bool withStartAnimation);
    /// Shows the changes of the last match.
    void PlayJumpAnimation();

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    void ShowLook();
    void SwitchLook(bool isLost, const char* titleKey);
    void ShowInfo(UIButton&);
    void PlayShowAnimation();
    void OnShowAnimationEnded();
    void OnTransitionEnded();

    Client::CoreLoop::CoreServices& _services;
    LavaEventCountdown _countdown;
    ConsoleCommands _consoleCommands;
};

// --- The end

class LavaEventEndWindowView final : public BaseView {
public:
    Engine::Ref<UIButton> _btnCloseCross1;
    Engine::Ref<Engine::Label> _subTitleLbl;
    Engine::Ref<Engine::Label> _timerLbl;
    Engine::Ref<Engine::SceneObject> _objWon; ///< The cover over the picture of those who did not get across.
    Engine::Ref<Engine::VideoPlayer> _castaway; ///< The player's bowler on that picture.

    FIELDS(FIELDS_OF(BaseView), FIELD(_btnCloseCross1), FIELD(_subTitleLbl), FIELD(_timerLbl), FIELD(_objWon),
           FIELD(_castaway))
};

/// Tells how the event ended for the player, and when the next one begins.
class LavaEventEndWindowController final : public WindowController<LavaEventEndWindowView> {
public:
    explicit LavaEventEndWindowController(Client::CoreLoop::CoreServices& services)
        : _services(services)
    {
    }

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    Client::CoreLoop::CoreServices& _services;
    LavaEventCountdown _countdown;
};

/// Shows the players who share the prize with the player, as far as there is room.
class LavaEventPlayersPrizeHolder final : public Engine::Behaviour {
public:
    Engine::List<Engine::Ref<Engine::Image>> ImgPlayersAvatar; ///< Each picture has a frame of its own.

    void DisableAllAvatars();
    void OnCreated() override { DisableAllAvatars(); }

    FIELDS(FIELD(ImgPlayersAvatar))
};

class LavaEventWinWindowView final : public BaseView {
public:
    Engine::Ref<Engine::Animator> _lavaEventWinWindowAnimator;
    Engine::Ref<LavaEventPlayersPrizeHolder> _prizeSharePanel;
    Engine::Ref<Engine::SceneObject> _prizeNoShareObj;
    Engine::Ref<Engine::Image> _imgPlayerAvatar;
    Engine::Ref<Engine::Label> _prizeGoldLbl;
    Engine::Ref<Engine::Label> _prizeDescriptionLbl;
    Engine::Ref<Engine::Label> _playerGoldLbl;
    Engine::Ref<Engine::SceneObject> _imgPrizeGold;
    Engine::Ref<Engine::SceneObject> _imgPlayerGold;
    Engine::Ref<UIButton> _btnClose;

    FIELDS(FIELDS_OF(BaseView), FIELD(_lavaEventWinWindowAnimator), FIELD(_prizeSharePanel), FIELD(_prizeNoShareObj),
           FIELD(_imgPlayerAvatar), FIELD(_prizeGoldLbl), FIELD(_prizeDescriptionLbl), FIELD(_playerGoldLbl),
           FIELD(_imgPrizeGold), FIELD(_imgPlayerGold), FIELD(_btnClose))
};

/// Tells that the player has crossed the lava. The gold flies to the balance when the window is closed.
class LavaEventWinWindowController final : public WindowController<LavaEventWinWindowView> {
public:
    /// Takes the ids of the others' pictures.
    explicit LavaEventWinWindowController(Client::CoreLoop::CoreServices& services,
                                          std::vector<std::string> otherWinnersAvatarIds = {});
    ~LavaEventWinWindowController() override;

protected:
    void OnWindowDidShow() override;

private:
    void ShowWinners();
    /// Shows the balance with this share of the prize.
    void ShowGold(float share);
    void FlyGold(UIButton& button);

    Client::CoreLoop::CoreServices& _services;
    const std::vector<std::string> _otherWinnersAvatarIds;
    const std::shared_ptr<ItemFlowController> _itemFlowController;
    uint64_t _prize = 0;
};

} // namespace UISystem
