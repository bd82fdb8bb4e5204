/*
 * Shows one floor as a frame's rules or as a prize, and plays the player's moves on it. The
 * animations first put the player, the pins and the signs at their starting places, then call
 * Begin, which replaces the running timeline, and then fill the new one. AddLeap and AddArrival
 * write to that timeline, so they need Begin before them. The view set by ViewTransition and the
 * texts of the rule labels together decide which rules are visible.
 */
#include "core/data/LocalConfigHolder.h"
#include "core/data/Localization.h"
#include "core/data/VocabularyKeys.h"
#include "core/data/constants/Towers.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/UiTweens.h"
#include "foundation/sound/SoundBehaviour.h"
#include "screens/events/towers/PVEMonitors.h"
#include "screens/events/towers/PVETower.h"
#include "ui/widgets/HSVHelper.h"

using Client::Localization;
using Engine::Ease;
using Gameplay::HSVTowerType;
namespace Vocabulary = Client::Vocabulary;

namespace UISystem {

namespace {

// These are the places of the player and the pins, counted from the middle of a floor, in units.
constexpr float PLAYER_OUTSIDE = -310.0f;
// The player stands as far to the left of the middle as the pins stand to the right, so the pair
// stays centred on the floor.
constexpr float PLAYER_PLACE = -120.0f;
constexpr float PINS_BESIDE_PLAYER = 120.0f;

// These durations are in seconds.
constexpr float TOWER_MOVEMENT = 0.2f;
constexpr float SOUND_LEAD = 0.15f; ///< The time from the sound to the player's movement.

void Show(Engine::Image& image, const PVETowerStage::Sprite& sprite)
{
    // A null picture switches the object off and leaves its old sprite in place.
    image.Owner()->SetActive(sprite != nullptr);
    if (sprite)
        image.SetSprite(sprite);
}

} // namespace

// --- What it shows

void PVETowerStage::SetAvatar(const Sprite& avatar) { _imgPlayerAvatar->SetSprite(avatar); }

void PVETowerStage::ToRuleState(const Gameplay::PVEFrame& frame)
{
    // This hides the prize pictures, but it also sets the backs and the title for a prize floor.
    // It has to come first, so that the lines below can set them for the rules.
    ToPrizeState(nullptr, nullptr, nullptr);
    _objRuleBack->SetActive(true);
    _objPrizeBack->SetActive(false);
    _lblNotchTitle->SetText(Localization::Format(Vocabulary::PVE_TOWER_STAGE_TITLE_FORMAT_LOC_KEY, frame.Order));
    // An empty text is the mark for a rule that the frame lacks, and ShowRules hides the holder of
    // such a label.
    _lblShotRule->SetText(frame.ThrowCount > 0
                              ? Localization::Format(Vocabulary::PVE_TOWER_SHOT_RULE_FORMAT_LOC_KEY, frame.ThrowCount)
                              : std::string());
    // A time of 125 gives 2 minutes and 5 seconds. Whole hours are dropped, so 3600 gives 0 and 0.
    _lblTimeRule->SetText(frame.FrameTime > 0 ? TowerTimeText(frame.FrameTime / 60 % 60, frame.FrameTime % 60)
                                              : std::string());
    _pinMonitor->SetupPinLayout(Gameplay::PVEMatchModule::GeneratePinDataForFrame(frame));
    _pinMonitor->SetupPins(/*upIndices=*/{});
    // The texts have just changed without a change of view, so the holders are brought up to date
    // here.
    ShowRules();
}

void PVETowerStage::ToChestState(const Sprite& chest, const Sprite& sponsor) { ToPrizeState(chest, sponsor, nullptr); }

void PVETowerStage::ToSilverState(const Sprite& silver) { ToPrizeState(nullptr, nullptr, silver); }

void PVETowerStage::ToPrizeState(const Sprite& chest, const Sprite& sponsor, const Sprite& silver)
{
    _objRuleBack->SetActive(false);
    _objPrizeBack->SetActive(true);
    _lblNotchTitle->SetText(Localization::GetTranslation(Vocabulary::PVE_TOWER_FINAL_STAGE_TITLE_LOC_KEY));
    Show(*_imgChest, chest);
    Show(*_imgSponsor, sponsor);
    _objSponsorHolder->SetActive(sponsor != nullptr);
    Show(*_imgSilver, silver);
}

void PVETowerStage::UpdateTowerType(HSVTowerType type)
{
    const auto color = Client::LocalConfigHolder::Default().VisualHSVConfig->GetHSVSettingForTower(type);
    for (const auto& effect : {_hsvTop, _hsvBack, _hsvNotch})
        HSVHelper::ApplyHSV(*effect, color);
    for (const auto& effect : _hsvDetails)
        HSVHelper::ApplyHSV(*effect, color);
    _imgChest->Owner()->SetLocalScale(Engine::Vector3::ONE
                                      * (type == HSVTowerType::Blue         ? 0.8f
                                             : type == HSVTowerType::Yellow ? 0.9f
                                                                            : 1.0f));
}

void PVETowerStage::ViewTransition(float progress)
{
    constexpr float LARGE = 1.82f;
    _view = progress;
    _hsvNotch->Owner()->SetActive(progress >= 1.0f);
    ShowRules();
    // The scale falls from 1.82 at progress 0 through 1.41 at 0.5 to 1 at the big view, against
    // the growth of the tower itself.
    const Engine::Vector3 scale = Engine::Vector3::ONE * (LARGE + (1.0f - LARGE) * progress);
    _pinMonitor->Owner()->SetLocalScale(scale);
    // The pins grow in the distance, and would look out from behind the sign.
    const bool isPlayed = _imgCheckSign->Owner()->IsActiveSelf() || _imgCrossSign->IsActiveSelf();
    // A floor without a sign keeps its pins at each size, while one with a sign shows them only in
    // the full big view. The signs are read from their objects, so they have to be set before the
    // view changes.
    _pinMonitor->Owner()->SetActive(progress >= 1.0f || !isPlayed);
    _objPlayerHolder->Owner()->SetLocalScale(scale);
}

void PVETowerStage::ShowRules()
{
    // The rules appear from the middle of the transition on, and only if their label has a text.
    _objTimeHolder->SetActive(_view >= 0.5f && !_lblTimeRule->Text().empty());
    _objShotHolder->SetActive(_view >= 0.5f && !_lblShotRule->Text().empty());
}

void PVETowerStage::ResetStageState()
{
    _imgCheckSign->Owner()->SetActive(false);
    _imgCrossSign->SetActive(false);
    _objPlayerHolder->Owner()->SetActive(false);
    PutPins(0.0f);
}

void PVETowerStage::RewindToCompleteState()
{
    ResetStageState();
    _imgCheckSign->Owner()->SetActive(true);
    // The animation of the check sign starts at three times the size and with no opacity. Setting
    // both values here gives the finished sign, even if that animation was cut short.
    _imgCheckSign->Owner()->SetLocalScale(Engine::Vector3::ONE);
    _imgCheckSign->SetAlpha(1.0f);
}

// --- What happens on it

float PVETowerStage::Middle() const
{
    // The centre is taken from the parent's area, so it can serve directly as the player's local
    // height.
    return Engine::Rectangle::Of(*_objPlayerHolder->Owner()->Parent()).Area().Center().y;
}

void PVETowerStage::PutPlayer(float x, float floorsBelow, float alpha)
{
    Engine::SceneObject& player = *_objPlayerHolder->Owner();
    player.SetActive(true);
    // One floor below means the same spot lowered by one stage height. Thus a floor can start its
    // player on the floor beneath without touching that floor's objects.
    player.SetLocalPosition({x, Middle() - floorsBelow * Game::Constants::PVE_TOWER_STAGE_HEIGHT, 0.0f});
    // A leap that was stopped halfway may have left the player turned.
    player.SetLocalRotation({});
    _objPlayerHolder->SetAlpha(alpha);
}

void PVETowerStage::PutPins(float x)
{
    Engine::SceneObject& pins = *_pinMonitor->Owner();
    // Only the sideways place changes, and the pins keep the height they have.
    pins.SetLocalPosition({x, pins.LocalPosition().y, 0.0f});
}

Engine::Timeline& PVETowerStage::Begin(Engine::Action<> onEnded)
{
    // Two timelines would move the same player and pins against each other, so the old one stops
    // first.
    if (_timeline)
        _timeline->Kill();
    _timeline = Engine::Timeline::Make();
    _timeline->SetOwner(*Owner()).OnCompleted(std::move(onEnded));
    return *_timeline;
}

void PVETowerStage::PlaySound() { _playerSoundBehaviour->Play(SoundTypes::PVEAvatarTransition); }

void PVETowerStage::AddArrival(float at)
{
    Engine::SceneObject& player = *_objPlayerHolder->Owner();
    const float seconds = _startTowerDuration;
    _timeline->Insert(at, Engine::LocalMoveXTo(player, PLAYER_PLACE, seconds)->SetEase(_playerHolderStartTowerCurve));
    _timeline->Insert(
        at,
        Engine::LocalMoveXTo(*_pinMonitor->Owner(), PINS_BESIDE_PLAYER, seconds)->SetEase(_pinMonitorStartTowerCurve));
    // The wait lengthens the timeline, which holds back its end callback after the player has
    // arrived.
    _timeline->AppendWait(_animationPostDelay);
}

void PVETowerStage::PlayStartTowerAnimation(const Movement& towerMovement, Engine::Action<> onEnded)
{
    PutPlayer(PLAYER_OUTSIDE, 0.0f, 0.0f);
    PutPins(0.0f);
    Engine::Timeline& steps = Begin(std::move(onEnded));
    if (towerMovement)
        steps.Append(towerMovement);
    // With the default delay of 0.5 seconds, the wait is 0.5 without a tower movement and 0.25
    // after one.
    steps.AppendWait(towerMovement ? _animationInitialDelay / 2.0f : _animationInitialDelay);
    // The length is read before anything else is added, so it marks the start of the walk. With
    // the defaults and no tower movement that is 0.5 seconds, and the sound comes at 0.35.
    const float arrival = steps.Length();
    steps.InsertCall(arrival - SOUND_LEAD, {*this, &PVETowerStage::PlaySound});
    // The player is fully visible after the first 0.3 of the walk, which is 0.18 seconds of the
    // default 0.6.
    steps.Insert(arrival, Engine::FadeTo(*_objPlayerHolder, 1.0f, 0.3f * _startTowerDuration));
    AddArrival(arrival);
}

void PVETowerStage::PlayCompleteFrameAnimation(Engine::Action<> onEnded)
{
    // The next floor shows its own player at this height and lets that one leap, so the player of
    // this floor would be a double.
    _objPlayerHolder->Owner()->SetActive(false);
    PutPins(PINS_BESIDE_PLAYER);
    Engine::SceneObject& check = *_imgCheckSign->Owner();
    check.SetActive(true);
    check.SetLocalScale(Engine::Vector3::ONE * 3.0f);
    _imgCheckSign->SetAlpha(0.0f);

    const float seconds = _completeFrameDuration;
    Engine::Timeline& steps = Begin(std::move(onEnded));
    // With the defaults, the sign lands between 0.5 and 0.8 seconds, and the pins slide back to
    // the middle from 1.1 to 1.4.
    steps.Insert(_animationInitialDelay, Engine::ScaleTo(check, 1.0f, seconds)->SetEase(Ease::OutBack));
    steps.Join(Engine::FadeTo(*_imgCheckSign, 1.0f, seconds)->SetEase(Ease::InQuad));
    steps.AppendWait(seconds);
    steps.Append(Engine::LocalMoveXTo(*_pinMonitor->Owner(), 0.0f, seconds)->SetEase(Ease::OutBack));
}

float PVETowerStage::AddLeap(const Movement& towerMovement, float seconds)
{
    constexpr float TURN = 15.0f;
    constexpr float THERE_AND_BACK = 2.0f;
    Engine::SceneObject& player = *_objPlayerHolder->Owner();
    player.SetLocalScale(Engine::Vector3::ONE);
    // This is the moment when the check sign on the floor below has landed, as both timelines
    // start together and use the same two durations. With the defaults, the tower moves at 0.8,
    // the sound comes at 0.85 and the leap begins at 1.0.
    const float movement = _animationInitialDelay + _completeFrameDuration;
    const float leap = movement + TOWER_MOVEMENT;
    _timeline->Insert(movement, towerMovement);
    _timeline->InsertCall(leap - SOUND_LEAD, {*this, &PVETowerStage::PlaySound});
    // The growth and the turn take half of the leap's time, so they are over while the player is
    // still moving.
    _timeline->Insert(leap, Engine::ScaleTo(player, 1.5f, seconds / 2.0f)->SetEase(Ease::Flash, THERE_AND_BACK));
    _timeline->Insert(leap, Engine::TurnTo(player, TURN, seconds / 2.0f)->SetEase(Ease::Flash, THERE_AND_BACK));
    return leap;
}

void PVETowerStage::PlayTransferToStageAfterCompletePreviousAnimation(const Movement& towerMovement,
                                                                      Engine::Action<> onEnded)
{
    // The player starts one floor below, at the place where that floor has just hidden its own
    // player.
    PutPlayer(PLAYER_PLACE, 1.0f, 1.0f);
    PutPins(0.0f);
    Begin(std::move(onEnded));
    const float leap = AddLeap(towerMovement, _startTowerDuration);
    _timeline->Insert(
        leap,
        Engine::LocalMoveTo(*_objPlayerHolder->Owner(), {PLAYER_OUTSIDE, Middle(), 0.0f}, _startTowerDuration)
            ->SetEase(Ease::OutExpo));
    // The leap ends outside, at this floor's height, and from there the player walks in as at the
    // start of a tower. With the defaults the walk begins at 1.6 seconds.
    AddArrival(leap + _startTowerDuration);
}

void PVETowerStage::PlayCompleteTowerAnimation(const Movement& towerMovement, Engine::Action<> onEnded)
{
    PutPlayer(PLAYER_PLACE, 1.0f, 1.0f);
    Begin(std::move(onEnded));
    const float seconds = 2.0f * _startTowerDuration;
    const float leap = AddLeap(towerMovement, seconds);
    Engine::SceneObject& player = *_objPlayerHolder->Owner();
    // The top's position is converted to the space of the player's parent and raised by half the
    // player's height, so that the player ends above the roof's edge instead of across it.
    const float roof =
        player.Parent()->ToLocalPoint(_hsvTop->Owner()->Position()).y + Engine::Rectangle::Of(player).Height() / 2.0f;
    _timeline->Insert(leap, Engine::LocalMoveTo(player, {0.0f, roof, 0.0f}, seconds)->SetEase(Ease::OutExpo));
    _timeline->AppendWait(_animationPostDelay);
}

void PVETowerStage::PlayFailFrameAnimation(Engine::Action<> onEnded)
{
    constexpr float CROSS_BESIDE_PINS = -50.0f;
    // The player and the pins are put where an arrival leaves them, so this animation does not
    // depend on an earlier one.
    PutPlayer(PLAYER_PLACE, 0.0f, 1.0f);
    PutPins(PINS_BESIDE_PLAYER);
    Engine::SceneObject& player = *_objPlayerHolder->Owner();
    Engine::SceneObject& cross = *_imgCrossSign;
    cross.SetActive(true);
    cross.SetLocalScale({});
    cross.SetLocalPosition({0.0f, cross.LocalPosition().y, 0.0f});

    const float grows = 0.2f * _failStageDuration, falls = 0.6f * _failStageDuration;
    // The player's opacity is restored after the fade, and the player is hidden. The caller's
    // callback comes last, so whatever it starts finds the floor already tidied.
    Engine::Timeline& steps = Begin([stage = Engine::Ref(this), onEnded] {
        stage->_objPlayerHolder->SetAlpha(1.0f);
        stage->_objPlayerHolder->Owner()->SetActive(false);
        onEnded();
    });
    steps.Insert(_animationInitialDelay, Engine::ScaleTo(cross, 0.5f, grows)->SetEase(Ease::InQuad));
    steps.AppendWait(0.2f);
    steps.Append(Engine::LocalMoveXTo(cross, CROSS_BESIDE_PINS, falls)->SetEase(_crossFailFrameMoveCurve));
    steps.Join(Engine::LocalMoveXTo(*_pinMonitor->Owner(), 0.0f, falls)->SetEase(_pinMonitorFailFrameCurve));
    steps.Join(Engine::LocalMoveXTo(player, PLAYER_OUTSIDE, falls)->SetEase(_playerHolderFailFrameCurve));
    // The curve holds the player's opacity for the first 65 percent of the fall, about 0.39 of the
    // default 0.6 seconds, and fades it out in the rest.
    steps.Join(Engine::FadeTo(*_objPlayerHolder, 0.0f, falls)
                   ->SetEase(Engine::Curve{{0.0f, 0.0f}, {0.65f, 0.0f}, {1.0f, 1.0f}}));
    steps.AppendWait(0.1f);
    steps.Append(Engine::ScaleTo(cross, 1.1f, grows)->SetEase(Ease::OutBack));
    steps.AppendWait(_animationPostDelay);
}

void PVETowerStage::OnDestroyed()
{
    // The timeline moves objects of this floor and calls its methods, so it must not outlive the
    // floor.
    if (_timeline)
        _timeline->Kill();
}

} // namespace UISystem
