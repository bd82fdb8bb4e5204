/*
 * Runs the list of balls in a match: it opens and closes the list with an animation, takes a
 * choice and reports the opening and the choice as replay commands, while ApplyCommand feeds such
 * commands into the same methods. Init has to come first, as Setup reads the templates, and Setup
 * before SetupGameplayPanel, as it picks the active panel. The turn, the choice, a touch and the
 * open state are kept as fields, from which SetIngamePanelEnable and UpdateBallSelectButton work
 * out what is shown.
 */
#include "screens/match/hud/BallSelectMenu.h"

#include <algorithm>

#include "core/data/DisplayData.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/Localization.h"
#include "core/data/Vocabulary.h"
#include "core/data/constants/Tutorial.h"
#include "engine/base/Number.h"
#include "engine/base/Utf.h"
#include "engine/motion/Animator.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/Director.h"
#include "foundation/Logger.h"
#include "model/entities/Templates.h"
#include "resources/ResourceSystem.h"
#include "screens/match/hud/FrameMonitorAnimator.h"

using Client::Localization;
using Gameplay::SlingshotMode;
using Shared::Messages::ReplayCommandSource;
using Shared::Messages::ReplayCommandState;
using Shared::Messages::ReplayCommandType;
using Shared::Messages::Entities::Templates::BallTemplate;

namespace UISystem {

// --- One ball

void BallButton::Setup(std::shared_ptr<Engine::Sprite> icon, std::string_view ballName, int ballLvl, int ballPower)
{
    _iconImg->SetSprite(std::move(icon));
    _ballNameLbl->SetText(ballName);
    _ballLvlLbl->SetText(std::to_string(ballLvl));
    _ballPowerLbl->SetText(std::to_string(ballPower));
    _ballPowerLbl->SetColor(_powerEnoughColor);
    if (_ballPowerImg)
        _ballPowerImg->SetColor(_powerEnoughColor);
    // A button can be set up again for a later list, so effects left from an earlier one are put
    // out here.
    _objCriticalEffect->SetActive(false);
    _objBallBlasterEffect->SetActive(false);
}

void BallDescriptionPanel::Setup(std::string_view name, std::string_view category, int lvl)
{
    _ballNameLbl->SetText(Engine::WithUpperFirst(name));
    _ballTypeLbl->SetText(category);
    _ballLvlLbl->SetText(Engine::Format("{0} {1}", Localization::GetTranslation("LabelRoomMenuLevel"), lvl));
}

void BallDescriptionPanel::SetBallActiveState(bool value)
{
    _descriptionPanelCanvasGroup->SetAlpha(value ? 1.0f : 0.5f);
}

// --- The list

void BallSelectMenu::Init(Gameplay::Ball& ball, const Client::EntityTemplatesHolder& templateHolder,
                          Gameplay::ISlingshot& slingshot)
{
    _templateHolder = &templateHolder;
    // The slingshot is stored before the handlers are bound, because OnSlingshotMode reads it
    // through UpdateBallSelectButton.
    _slingshot = slingshot;
    ball.HideBall();
    _playerDescriptionPanel->SetActive(false);
    _opponentDescriptionPanel->SetActive(false);
    _btnBallSelect->SetEnable(false);
    // The handlers of an earlier Init go first, so that a second one doesn't leave the menu
    // listening twice.
    _slingshotSubscriptions.Clear();
    Bind(_slingshotSubscriptions, slingshot.Mode(), {*this, &BallSelectMenu::OnSlingshotMode});
    _slingshotSubscriptions.Add(slingshot.OnAnyControlTouchStarted, {*this, &BallSelectMenu::OnTouchStarted});
    _slingshotSubscriptions.Add(slingshot.OnAllControlTouchEnded, {*this, &BallSelectMenu::OnTouchEnded});
}

void BallSelectMenu::OnEnabled()
{
    _subscriptions.Add(_btnBallSelect->Command().OnClick, {*this, &BallSelectMenu::OnSelectClick});
    for (const auto& button : _ballButtons)
        _subscriptions.Add(button->Command().OnClick, {*this, &BallSelectMenu::OnBallClick});
}

void BallSelectMenu::OnDisabled()
{
    _subscriptions.Clear();
    _movement.Stop();
    StopHelp();
}

void BallSelectMenu::Setup(const Balls& balls, bool isPlayerTurn)
{
    _isPlayerTurn = isPlayerTurn;
    _isAnyControlInTouch = false;
    UpdateBallSelectButton();
    _activeBallDescriptionPanel = isPlayerTurn ? _playerDescriptionPanel : _opponentDescriptionPanel;
    _activeBallDescriptionPanel->SetBallActiveState(true);
    (isPlayerTurn ? _opponentDescriptionPanel : _playerDescriptionPanel)->SetActive(false);
    // Three balls for five buttons offer three and hide two buttons; six balls for five buttons
    // offer five, and the sixth can't be chosen.
    _offered = std::min(balls.size(), _ballButtons.size());
    if (balls.size() != _ballButtons.size())
        Logger::Global().LogWarning("BallSelectMenu: balls count {0} != balls buttons {1}", balls.size(),
                                    _ballButtons.size());

    for (size_t i = 0; i < _ballButtons.size(); ++i) {
        BallButton& button = *_ballButtons[i];
        button.Owner()->SetActive(i < _offered);
        button.SetSelected(false);
        if (i >= _offered)
            continue;
        const auto& ball = *balls[i];
        // The lookups may come back empty. Without a template or its level the power shows 0, and
        // without visual data the button gets no icon.
        const auto itemTemplate = _templateHolder->GetCastedTemplateById<BallTemplate>(ball.BallTemplateId);
        const auto* visual = _templateHolder->GetVisualBallData(ball.BallTemplateId);
        const auto* level = itemTemplate ? itemTemplate->GetLevelParam(ball.Level) : nullptr;
        std::shared_ptr<Engine::Sprite> icon;
        if (visual)
            icon = ResourceSystem::Instance()->LoadAsset<Engine::Sprite>(
                Client::EntityTemplatesHolder::GetPathToBallIcon(visual->Icon));
        const Engine::Text category =
            itemTemplate ? Client::Vocabulary::GetBallTypeName(itemTemplate->Category) : Engine::Text("");
        button.Setup(std::move(icon), category, ball.Level, level ? Engine::ToInt(level->Weight) : 0);
    }
}

void BallSelectMenu::SetupGameplayPanel(std::string_view id, int lvl)
{
    const auto itemTemplate = _templateHolder->GetCastedTemplateById<BallTemplate>(id);
    const auto* visual = _templateHolder->GetVisualBallData(id);
    // If either lookup fails, the panel keeps its former texts.
    if (itemTemplate && visual)
        _activeBallDescriptionPanel->Setup(Localization::GetTranslation(visual->Name),
                                           Client::Vocabulary::GetBallTypeName(itemTemplate->Category), lvl);
}

void BallSelectMenu::SwitchState(bool isEnabled)
{
    _isModuleEnabled = isEnabled;
    // While the list is open, switching the module on leaves the description of the chosen ball
    // hidden; Move brings it back after the list has closed.
    SetIngamePanelEnable(isEnabled && !_isPresetShowed);
    Owner()->SetActive(isEnabled);
}

void BallSelectMenu::SwitchBallSelect(bool shouldShow)
{
    // Thanks to this test SelectBall and EndChoice may ask to close a list that is already closed:
    // no sound, animation or event follows.
    if (!_isModuleEnabled || shouldShow == _isPresetShowed)
        return;
    _isPresetShowed = shouldShow;
    _movement.Stop();
    _movement = StartRoutine(Move());
    OnBallSelectChanged.Raise(shouldShow);
}

// Plays one opening or closing, in two halves around the wait. Opening hides the description
// before the animation and closing shows it afterwards, so that it doesn't lie over the open list.
// The direction is read from _isPresetShowed on both sides of the wait, which works because
// SwitchBallSelect replaces the routine whenever it changes that flag.
Engine::Routine BallSelectMenu::Move()
{
    StopHelp();
    _soundBehaviour->Play(_isPresetShowed ? SoundTypes::BallMenuOpen : SoundTypes::BallMenuClose);
    if (_isPresetShowed) {
        // Opening drops the former choice, so a list that closes without a new one leaves the
        // button and the description hidden.
        _selectedBallIndex = NONE;
        if (_isPlayerTurn)
            Director::Instance().StateScheduler().Schedule({*this, &BallSelectMenu::ShowHelpHand},
                                                           Game::Constants::DELAY_IN_SECONDS_FOR_BALL_SELECT);
        SetIngamePanelEnable(false);
        _presetMonitorAnimator->SetTrigger(_isPlayerTurn ? "Player" : "Opponent");
    }
    const float seconds = PlayToEnd(*_presetMonitorAnimator, "Multiplier", _isPresetShowed);
    // Closing isn't sent, because a replayed ChangePreset closes the list through SelectBall.
    if (_isPresetShowed)
        Send(ReplayCommandType::OpenWindow, Engine::EMPTY);
    co_await Engine::Seconds{seconds};
    if (!_isPresetShowed)
        SetIngamePanelEnable(true);
    OnBallSelectMenuSwitched.Raise(_isPresetShowed);
}

void BallSelectMenu::StopHelp()
{
    _ojbHelpHand->SetActive(false);
    // This also runs from OnDisabled, when the director may be gone already.
    if (Director::HasInstance())
        Director::Instance().StateScheduler().Unschedule({*this, &BallSelectMenu::ShowHelpHand});
}

void BallSelectMenu::OnBallClick(UIButton& button)
{
    if (!_isPlayerTurn)
        return; // The opponent's balls are chosen by the replay.
    // The cast holds as long as this handler is subscribed to nothing but the entries of
    // _ballButtons.
    SelectBall(GetBallBtnIndex(static_cast<BallButton&>(button)));
}

int BallSelectMenu::GetBallBtnIndex(const BallButton& ballButton) const
{
    const auto found = std::ranges::find(_ballButtons, &ballButton, [](const auto& ball) { return ball.Get(); });
    return found == _ballButtons.end() ? 0 : static_cast<int>(found - _ballButtons.begin());
}

void BallSelectMenu::SelectBall(int index)
{
    // The bound is the number of balls offered, not of buttons: with three offered, 0 to 2 pass. A
    // refused index leaves the list open and the choice as it was.
    if (index < 0 || index >= static_cast<int>(_offered)) {
        Logger::Global().LogError("BallSelectMenu: can't switch to index {0}", index);
        return;
    }
    for (int i = 0; i < _ballButtons.Count(); ++i)
        _ballButtons[static_cast<size_t>(i)]->SetSelected(i == index);
    // The choice is stored before the list closes, since SetIngamePanelEnable shows the
    // description just for a chosen ball. BallChanged is raised before the closing too, so a
    // listener can fill the description while it is still hidden.
    _selectedBallIndex = index;
    BallChanged.Raise(index);
    SwitchBallSelect(false);
    // Parameters are floats: index 2 travels as 2.0, and ApplyCommand turns it back into a whole
    // number.
    Send(ReplayCommandType::ChangePreset, {static_cast<float>(index)});
}

void BallSelectMenu::EndChoice()
{
    // Closing starts a routine that later asks for the description again. As the choice is dropped
    // right after, the routine finds NONE by then, and the description and the button stay hidden.
    SwitchBallSelect(false);
    _selectedBallIndex = NONE;
    SetIngamePanelEnable(false);
}

void BallSelectMenu::ShowCriticalEffect(int index)
{
    if (index < 0 || index >= static_cast<int>(_ballButtons.size()))
        Logger::Global().LogError("BallSelectMenu: can't show critical for index {0}", index);
    else
        _ballButtons[static_cast<size_t>(index)]->ShowCriticalEffect();
}

void BallSelectMenu::SwitchBallBlasterEffect(bool isActive)
{
    for (const auto& button : _ballButtons)
        button->SwitchBallBlasterEffect(isActive);
}

void BallSelectMenu::SetIngamePanelEnable(bool enable)
{
    _btnBallSelect->SetEnable(enable && _isPlayerTurn);
    UpdateBallSelectButton();
    if (_activeBallDescriptionPanel)
        _activeBallDescriptionPanel->SetActive(enable && _selectedBallIndex != NONE);
}

// --- Out of the way while the player aims

void BallSelectMenu::UpdateBallSelectButton()
{
    // The button needs the player's turn, a chosen ball, no touch and a slingshot in mode None.
    // After a choice, a touch hides it, and the release brings it back if the mode is None by
    // then.
    SwitchBallSelectButton(_isPlayerTurn && _selectedBallIndex != NONE && !_isAnyControlInTouch && _slingshot
                           && _slingshot->Mode().Get() == SlingshotMode::None);
}

void BallSelectMenu::SwitchBallSelectButton(bool isEnabled) { _btnBallSelect->Owner()->SetActive(isEnabled); }

void BallSelectMenu::OnSlingshotMode(const SlingshotMode& mode)
{
    if (_activeBallDescriptionPanel)
        _activeBallDescriptionPanel->SetBallActiveState(mode == SlingshotMode::None);
    UpdateBallSelectButton();
}

void BallSelectMenu::OnTouchStarted()
{
    // The touch has a flag of its own, so that the button goes away even while the mode is still
    // None.
    _isAnyControlInTouch = true;
    UpdateBallSelectButton();
}

void BallSelectMenu::OnTouchEnded()
{
    _isAnyControlInTouch = false;
    UpdateBallSelectButton();
}

// --- Replays

void BallSelectMenu::Send(ReplayCommandType type, Engine::List<float> parameters)
{
    OnCommandSended.Raise(
        {ReplayCommandSource::PresetMonitor, type, ReplayCommandState::Execute, std::move(parameters)});
}

void BallSelectMenu::ApplyCommand(const Replayer::ReplayCommand& command)
{
    // These are the source and the state that Send writes; commands with others are passed over.
    if (command.Source != ReplayCommandSource::PresetMonitor || command.State != ReplayCommandState::Execute)
        return;
    // A ChangePreset without parameters picks the first ball.
    if (command.Type == ReplayCommandType::OpenWindow)
        SwitchBallSelect(true);
    else if (command.Type == ReplayCommandType::ChangePreset)
        SelectBall(command.Parameters.empty() ? 0 : Engine::ToInt(command.Parameters[0]));
}

} // namespace UISystem
