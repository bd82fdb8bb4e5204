#pragma once

#include <string_view>
#include <vector>

#include "core/services/Forward.h"
#include "engine/base/Color.h"
#include "engine/base/Subscriptions.h"
#include "lane/Ball.h"
#include "lane/IBallChoice.h"
#include "lane/control/ISlingshot.h"
#include "match_rules/replayer/ReplayCommandProvider.h"
#include "ui/widgets/UIButton.h"

namespace Engine {
class Animator;
class CanvasGroup;
class Image;
class Sprite;
} // namespace Engine

namespace UISystem {

/// The button of one ball in the offer.
class BallButton final : public UIButton {
public:
    void Setup(std::shared_ptr<Engine::Sprite> icon, std::string_view ballName, int ballLvl, int ballPower);
    /// Answers whether the ball is the one that lies on the lane. Its button has an outline.
    bool IsSelected() const { return State() == ButtonState::Selected; }
    void SetSelected(bool value) { SetState(value ? ButtonState::Selected : ButtonState::Normal); }
    void ShowCriticalEffect() { _objCriticalEffect->SetActive(true); }
    void SwitchBallBlasterEffect(bool isActive) { _objBallBlasterEffect->SetActive(isActive); }

    FIELDS(FIELDS_OF(UIButton), FIELD(_iconImg), FIELD(_ballNameLbl), FIELD(_ballLvlLbl), FIELD(_ballPowerLbl),
           OPTIONAL(_ballPowerImg), FIELD(_objCriticalEffect), FIELD(_objBallBlasterEffect), FIELD(_powerEnoughColor))

private:
    Engine::Ref<Engine::Image> _iconImg;
    Engine::Ref<Engine::Label> _ballNameLbl;
    Engine::Ref<Engine::Label> _ballLvlLbl;
    Engine::Ref<Engine::Label> _ballPowerLbl;
    Engine::Ref<Engine::Graphic> _ballPowerImg;
    Engine::Ref<Engine::SceneObject> _objCriticalEffect;
    Engine::Ref<Engine::SceneObject> _objBallBlasterEffect;
    Engine::Color _powerEnoughColor = Engine::Color::FromBytes(0, 255, 60);
};

/// The panel that tells which ball was chosen.
class BallDescriptionPanel final : public Engine::Behaviour {
public:
    void Setup(std::string_view name, std::string_view category, int lvl);
    void SetActive(bool value) { Owner()->SetActive(value); }
    /// Fades the panel while the player aims.
    void SetBallActiveState(bool value);

    FIELDS(FIELD(_descriptionPanelCanvasGroup), FIELD(_ballNameLbl), FIELD(_ballTypeLbl), FIELD(_ballLvlLbl))

private:
    Engine::Ref<Engine::CanvasGroup> _descriptionPanelCanvasGroup;
    Engine::Ref<Engine::Label> _ballNameLbl;
    Engine::Ref<Engine::Label> _ballTypeLbl;
    Engine::Ref<Engine::Label> _ballLvlLbl;
};

/// The list of balls that opens before each throw. What the player does with it is part of the throw's replay, and an
/// opponent's replay works it in the same way.
class BallSelectMenu final : public Engine::Behaviour,
                             public Replayer::IReplayCommandSender,
                             public Replayer::IReplayCommandReceiver {
public:
    using Balls = Engine::List<std::shared_ptr<Gameplay::IBallChoice::MatchBallState>>;

    Engine::Event<int> BallChanged; ///< Tells the ball's place in the offer.
    Engine::Event<bool> OnBallSelectChanged; ///< The list begins to open or to close.
    Engine::Event<bool> OnBallSelectMenuSwitched; ///< The list has opened or closed.

    void Init(Gameplay::Ball& ball, const Client::EntityTemplatesHolder& templateHolder,
              Gameplay::ISlingshot& slingshot);
    /// Fills the list with the balls that are offered for a throw.
    void Setup(const Balls& balls, bool isPlayerTurn);
    void SetupGameplayPanel(std::string_view id, int lvl);
    /// Shows or hides the whole menu.
    void SwitchState(bool isEnabled);
    void SwitchBallSelect(bool shouldShow);
    void SelectBall(int index);
    /// Ends the choice when the time is up.
    void EndChoice();
    void ShowCriticalEffect(int index);
    void SwitchBallBlasterEffect(bool isActive);
    /// Shows or hides the button that opens the list again.
    void SwitchBallSelectButton(bool isEnabled);
    /// Gives the button's index, counted from 0. The answer is also 0 for a button of another list.
    int GetBallBtnIndex(const BallButton& ballButton) const;

    void ApplyCommand(const Replayer::ReplayCommand& command) override;

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(FIELD(_btnBallSelect), FIELD(_playerDescriptionPanel), FIELD(_opponentDescriptionPanel),
           FIELD(_presetMonitorAnimator), FIELD(_soundBehaviour), FIELD(_ojbHelpHand), FIELD(_ballButtons, 3))

private:
    static constexpr int NONE = -1;

    Engine::Routine Move();
    void ShowHelpHand() { _ojbHelpHand->SetActive(true); }
    void StopHelp();
    void OnSelectClick(UIButton&) { SwitchBallSelect(!_isPresetShowed); }
    void OnBallClick(UIButton& button);
    void SetIngamePanelEnable(bool enable);
    void UpdateBallSelectButton();
    void OnSlingshotMode(const Gameplay::SlingshotMode& mode);
    void OnTouchStarted();
    void OnTouchEnded();
    void Send(Shared::Messages::ReplayCommandType type, Engine::List<float> parameters);

    Engine::Ref<UIButton> _btnBallSelect;
    Engine::Ref<BallDescriptionPanel> _playerDescriptionPanel;
    Engine::Ref<BallDescriptionPanel> _opponentDescriptionPanel;
    Engine::Ref<Engine::Animator> _presetMonitorAnimator;
    Engine::Ref<SoundBehaviour> _soundBehaviour;
    Engine::Ref<Engine::SceneObject> _ojbHelpHand;
    Engine::List<Engine::Ref<BallButton>> _ballButtons;

    Engine::Ref<BallDescriptionPanel> _activeBallDescriptionPanel; ///< The description of the ball of whoever throws.
    const Client::EntityTemplatesHolder* _templateHolder = nullptr;
    Engine::Ref<Gameplay::ISlingshot> _slingshot;
    size_t _offered = 0;
    int _selectedBallIndex = NONE;
    bool _isPresetShowed = false;
    bool _isModuleEnabled = true;
    bool _isAnyControlInTouch = false;
    bool _isPlayerTurn = false;
    Engine::Routine _movement;
    Engine::Subscriptions _slingshotSubscriptions;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
