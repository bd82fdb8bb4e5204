/*
 * Plays the steps of a tower match in its window: the start, won and lost frames, the rewind, the
 * finished tower with its prizes, and the offer of a video after a defeat. The steps that move the
 * tower go through WhenOpen, which holds them back until the window has opened. They finish in
 * End, which raises OnAnimationEnded and empties it, so the caller has to set that action anew for
 * the next step. Where buttons are shown, End waits for a tap or for the reward of a video instead
 * of the end of the movement.
 */
#include "screens/events/towers/PVEIngameTowerController.h"

#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "engine/base/Format.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/UiTweens.h"
#include "foundation/sound/SoundBehaviour.h"
#include "integrations/AdIntegration.h"
#include "integrations/ClientAnalytic.h"
#include "ui/windows/UIUtils.h"

using Engine::Ease;
using Engine::Vector3;
using Shared::Messages::Configs::PVELevel;

namespace UISystem {

namespace {

constexpr float FAR_SCALE = 4.0f; ///< The first scale of stamps and prizes that slam down.
constexpr float NEAR_SCALE = 3.0f; ///< The first scale of buttons that appear.

// Puts a group into the pose from which AddAppearance starts: active, but transparent and too
// large. The rotation is cleared because AddStamp leaves its stamp tilted, and a second showing
// would otherwise start from that tilt.
void Prepare(Engine::CanvasGroup& group, float scale)
{
    group.Owner()->SetActive(true);
    group.Owner()->SetLocalScale(Vector3::ONE * scale);
    group.Owner()->SetLocalRotation({});
    group.SetAlpha(0.0f);
}

/// Lets a group appear, from large and unseen to its place.
void AddAppearance(Engine::Timeline& steps, float at, Engine::CanvasGroup& group, float seconds, Ease scaling)
{
    // Both tweens start at the same moment and last equally long, so full size and full opacity
    // are reached together.
    steps.Insert(at, Engine::ScaleTo(*group.Owner(), 1.0f, seconds)->SetEase(scaling));
    steps.Insert(at, Engine::FadeTo(group, 1.0f, seconds)->SetEase(Ease::InCubic));
}

// Starts the sound, the shrinking, the fading and the turn together at the given time. The stamp
// therefore lands 0.2 seconds later, tilted by 10 degrees.
void AddStamp(Engine::Timeline& steps, float at, Engine::CanvasGroup& stamp, SoundBehaviour& speaker, SoundTypes sound)
{
    constexpr float SECONDS = 0.2f;
    constexpr float TURN = 10.0f;
    // The call runs later, when the speaker may be gone, so it holds a Ref and tests it first.
    steps.InsertCall(at, [speaker = Engine::Ref(speaker), sound] {
        if (speaker)
            speaker->Play(sound);
    });
    AddAppearance(steps, at, stamp, SECONDS, Ease::OutBounce);
    steps.Insert(at, Engine::TurnTo(*stamp.Owner(), TURN, SECONDS)->SetEase(Ease::InCubic));
}

} // namespace

PVEIngameTowerController::PVEIngameTowerController(Client::CoreLoop::CoreServices& services,
                                                   Gameplay::PVEMatchModule& matchModule)
    : _services(services)
    , _matchModule(matchModule)
{
    // The commands are only collected here. They are in the console just between showing and
    // hiding the window, as the steps behind them need its view. A failure from the console counts
    // as an ordinary defeat, not as leaving.
    _commands.Add("PVETowerIntro", "", {*this, &PVEIngameTowerController::StartTower});
    _commands.Add<int>("PVETowerCompleteStage", "", {*this, &PVEIngameTowerController::CompleteFrame});
    _commands.Add<int>("PVETowerFail", "", [this](int completedFrames) { FailFrame(completedFrames, false); });
    _commands.Add("PVETowerComplete", "", {*this, &PVEIngameTowerController::CompleteTower});
    _commands.Add("PVETowerReset", "", {*this, &PVEIngameTowerController::ResetTower});
    _commands.Add<int>("PVETowerRewind", "", {*this, &PVEIngameTowerController::RewindTower});
    _commands.Add("PVETowerAdLose", "", {*this, &PVEIngameTowerController::ShowAdOnLose});
}

// --- Its window

void PVEIngameTowerController::OnWindowDidShow()
{
    const PVEIngameTowerView& view = *LocalView();
    // The flags are cleared when the window is shown and not when it hides, so the caller can
    // still read them after closing.
    _isAdOnWinWatched = _isAdOnLoseWatched = false;
    HideEnd();
    view._windowAnimator->OnOpenTweenerCompleted = {*this, &PVEIngameTowerController::OnOpened};
    _subscriptions.Add(view._btnCollect->Command().OnClick, [this](UIButton&) { OnCollect(); });
    _subscriptions.Add(view._btnAdReward->Command().OnClick, [this](UIButton&) { OnWinAd(); });
    _subscriptions.Add(view._btnContinue->Command().OnClick, [this](UIButton&) { OnContinue(); });
    _subscriptions.Add(view._btnLoseAdReward->Command().OnClick, [this](UIButton&) { OnLoseAd(); });

    Client::AdIntegration& ads = _services.AdIntegration();
    _subscriptions.Add(ads.AdForPlacementLoaded, [this](PlacementId placement) {
        if (placement == PlacementId::PveDoubleSoft)
            UpdateAdButton();
    });
    _subscriptions.Add(ads.AdRewardForPlacementReceived,
                       [this](PlacementId placement, const auto& /*reward*/) { OnAdReward(placement); });
    // A video that failed and one that was closed are handled alike: neither grants anything, and
    // both only give the buttons back. The reward comes through its own event above.
    for (auto* end : {&ads.AdRewardForPlacementFailed, &ads.AdRewardForPlacementHidden})
        _subscriptions.Add(*end, {*this, &PVEIngameTowerController::OnAdEnded});
    _commands.AddToConsole();
}

void PVEIngameTowerController::OnWindowWillHide()
{
    _commands.RemoveFromConsole();
    // A step that still waits for the opening is dropped, and the running timeline is killed, so
    // that neither goes on working on a window that is being hidden.
    _delayedAction = {};
    if (_timeline)
        _timeline->Kill();
    // The view may already be gone here, unlike in the other methods, which use it unchecked. The
    // opening callback was assigned directly and not added to the subscriptions, so it is cleared
    // by hand.
    if (LocalView()) {
        LocalView()->_windowAnimator->OnOpenTweenerCompleted = {};
        HideEnd();
    }
}

void PVEIngameTowerController::HideEnd()
{
    const PVEIngameTowerView& view = *LocalView();
    // These parts are canvas groups, so their owners are switched, while the two effects below are
    // scene objects themselves.
    for (const auto& part : {view._objButtonHolder, view._objLoseButtonHolder, view._objSilverHolder,
                             view._objMatchPointHolder, view._objCompleted, view._objFailed})
        part->Owner()->SetActive(false);
    view._fX_PVETowerTop->SetActive(false);
    view._fX_Fireworks->SetActive(false);
}

// Runs the step at once if the window has opened, otherwise keeps it for OnOpened. There is room
// for one step only: a second one asked for during the opening replaces the first.
void PVEIngameTowerController::WhenOpen(Engine::Action<> step)
{
    if (!LocalView()->_windowAnimator->IsTweenerCompleted()) {
        _delayedAction = std::move(step);
        return;
    }
    step();
}

void PVEIngameTowerController::OnOpened()
{
    // The slot is emptied before the step runs, so the same step cannot run again at the next
    // opening.
    const Engine::Action<> step = std::exchange(_delayedAction, {});
    step();
}

void PVEIngameTowerController::End()
{
    // The action is taken out before it is called, because the listener may set the next
    // OnAnimationEnded during the call, and clearing it afterwards would wipe that out. It also
    // means that a second End, such as a tap on continue after a reward has already ended the
    // step, does not notify the same listener twice.
    const Engine::Action<> ended = std::exchange(OnAnimationEnded, {});
    ended();
}

// --- The tower

void PVEIngameTowerController::SetupTower()
{
    const PVEIngameTowerView& view = *LocalView();
    const PVELevel& level = *_matchModule.PVELevel();
    view._pVETower->SetupTower(_services, level, _matchModule.FameLevelId(), _matchModule.IsFirstPlay(), /*title=*/"");
    view._pVETower->UpdateTowerType(_matchModule.TowerType());
    view._pVETower->SetScreenCenterWorldPosition(view.Owner()->Position());
    view._lblSilver->SetText(UIUtils::CurrencyFormat(static_cast<uint64_t>(level.WinSilver)));
    view._lblmatchPoint->SetText(UIUtils::CurrencyFormat(static_cast<uint64_t>(level.WinRewardPoins)));
    ResetTower();
    view._pVETower->ToBigView();
}

void PVEIngameTowerController::ResetTower()
{
    const PVEIngameTowerView& view = *LocalView();
    view._objFailed->Owner()->SetActive(false);
    view._objCompleted->Owner()->SetActive(false);
    view._pVETower->ResetTowerState();
}

void PVEIngameTowerController::StartTower()
{
    WhenOpen([this] {
        ResetTower();
        LocalView()->_pVETower->ToBigView();
        LocalView()->_pVETower->PlayStartTowerAnimation({*this, &PVEIngameTowerController::End});
    });
}

void PVEIngameTowerController::CompleteFrame(int completedFrames)
{
    WhenOpen([this, completedFrames] {
        // The module's count is read when the step runs, which can be later than the request,
        // while the animation uses the number that the caller passed.
        TrackFrame("win", _matchModule.CompletedFrames(), "");
        LocalView()->_pVETower->PlayCompleteFrameAnimation(completedFrames, {*this, &PVEIngameTowerController::End});
    });
}

void PVEIngameTowerController::FailFrame(int completedFrames, bool isLeaved)
{
    WhenOpen([this, completedFrames, isLeaved] {
        // The lost frame is not among the completed ones, so its order is one higher. After two
        // won frames a defeat is reported for frame 3, whereas a win is reported with the count as
        // it stands.
        TrackFrame("lose", _matchModule.CompletedFrames() + 1, isLeaved ? "leave" : "default");
        LocalView()->_pVETower->PlayFailFrameAnimation(completedFrames, {*this, &PVEIngameTowerController::ShowFailed});
    });
}

void PVEIngameTowerController::ShowFailed()
{
    const PVEIngameTowerView& view = *LocalView();
    Prepare(*view._objFailed, FAR_SCALE);
    _timeline = Engine::Timeline::Make();
    // The stamp falls from 0.25 to 0.45 seconds, and the wait then holds it in view until 0.95,
    // when End is called.
    AddStamp(*_timeline, 0.25f, *view._objFailed, *view._objFailedSoundBehaviour, SoundTypes::PVEFail);
    _timeline->AppendWait(0.5f);
    _timeline->OnCompleted({*this, &PVEIngameTowerController::End});
}

void PVEIngameTowerController::RewindTower(int completedFrames)
{
    WhenOpen([this, completedFrames] {
        LocalView()->_objFailed->Owner()->SetActive(false);
        LocalView()->_pVETower->PlayRewindTowerAnimation(completedFrames, {*this, &PVEIngameTowerController::End});
    });
}

void PVEIngameTowerController::CompleteTower()
{
    constexpr float RISING = 0.8f;
    WhenOpen([this] {
        TrackFrame("win", _matchModule.CompletedFrames(), "");
        const PVEIngameTowerView& view = *LocalView();
        Engine::SceneObject& rocket = *view._fX_PVETowerTop;
        const float height = Engine::Rectangle::Of(*view.Owner()).Height();
        // The rocket flies through the whole window. For a height of 1000 it rises from -650 to
        // 700 within 0.8 seconds; if the origin is in the middle, both ends lie beyond the edges
        // at -500 and 500.
        rocket.SetLocalPosition({0.0f, -0.65f * height, 0.0f});
        const auto effects = Engine::Timeline::Make();
        // Paused, because the timeline is handed to the tower's animation below and must not start
        // ahead of it.
        effects->Pause();
        // Makes a call that switches an object on. This timeline is not kept in _timeline, so
        // hiding the window does not kill it there; hence the Ref and its check.
        const auto show = [](Engine::SceneObject& object) {
            return [shown = Engine::Ref(object)] {
                if (shown)
                    shown->SetActive(true);
            };
        };
        effects->AppendCall(show(rocket));
        effects->Append(Engine::LocalMoveTo(rocket, {0.0f, 0.7f * height, 0.0f}, RISING));
        effects->AppendCall(show(*view._fX_Fireworks));
        view._pVETower->PlayCompleteTowerAnimation(effects, {*this, &PVEIngameTowerController::ShowReward});
    });
}

// --- What was won

void PVEIngameTowerController::ShowReward()
{
    constexpr float SECONDS = 0.2f;
    const PVEIngameTowerView& view = *LocalView();
    for (const auto& part : {view._objSilverHolder, view._objMatchPointHolder, view._objCompleted})
        Prepare(*part, FAR_SCALE);
    for (const auto& part : {view._objButtonHolder, view._btnCollectCanvasGroup, view._btnAdRewardCanvasGroup})
        Prepare(*part, NEAR_SCALE);
    // Doubling is offered only from the second win of a level on, and only if a video can be
    // offered at this moment.
    const bool offersAd =
        !_matchModule.IsFirstPlay() && _services.AdIntegration().CanOfferReward(PlacementId::PveDoubleSoft);
    // Comes after Prepare, which switches the owners of the groups on and could otherwise bring
    // back a button that is not offered.
    view._btnAdReward->Owner()->SetActive(offersAd);
    // Both buttons stay disabled while they appear; EnableRewardButtons releases them when the
    // timeline is complete.
    view._btnAdReward->SetEnable(false);
    view._btnCollect->SetEnable(false);
    UpdateAdButton();

    _timeline = Engine::Timeline::Make();
    Engine::Timeline& steps = *_timeline;
    // The stamp falls from 0.5 to 0.7 seconds. After the wait the silver appears at 1.4, the
    // button holder at 1.6 and the match points at 1.8, each taking 0.2 seconds, since Length
    // gives the end of what has been added so far.
    AddStamp(steps, 0.5f, *view._objCompleted, *view._objCompletedSoundBehaviour, SoundTypes::PVEWinStamp);
    steps.AppendWait(0.7f);
    AddAppearance(steps, steps.Length(), *view._objSilverHolder, SECONDS, Ease::OutBounce);
    AddAppearance(steps, steps.Length(), *view._objButtonHolder, SECONDS, Ease::InCubic);
    AddAppearance(steps, steps.Length(), *view._objMatchPointHolder, SECONDS, Ease::OutBounce);
    steps.AppendWait(0.45f);
    // Kept in a variable because each insertion may lengthen the timeline. The collect button
    // starts at 2.45 seconds and the video button at 2.55, so the whole ends at 3.25, or at 3.15
    // without the video.
    const float buttons = steps.Length();
    steps.InsertCall(buttons, [view = Engine::Ref(view)] {
        if (view)
            view->_objButtonHolderSoundBehaviour->Play(SoundTypes::PVEWinButtonAppear);
    });
    AddAppearance(steps, buttons, *view._btnCollectCanvasGroup, SECONDS, Ease::InCubic);
    if (offersAd)
        AddAppearance(steps, buttons + 0.1f, *view._btnAdRewardCanvasGroup, SECONDS, Ease::InCubic);
    steps.AppendWait(0.5f);
    steps.OnCompleted({*this, &PVEIngameTowerController::EnableRewardButtons});
}

void PVEIngameTowerController::EnableRewardButtons()
{
    const PVEIngameTowerView& view = *LocalView();
    view._fX_PVETowerTop->SetActive(false);
    // The shine holder doubles as the memory of whether a video was available at the last
    // UpdateAdButton, so the button can be pressed only if it also looks available.
    view._btnAdReward->SetEnable(view._objAdShineHolder->IsActiveSelf());
    view._btnCollect->SetEnable(true);
}

// Changes only the look of the button. A video that loads while the prizes still appear therefore
// does not make it clickable too early.
void PVEIngameTowerController::UpdateAdButton()
{
    const bool isAvailable = _services.AdIntegration().CanOfferReward(PlacementId::PveDoubleSoft);
    LocalView()->_objAdShineHolder->SetActive(isAvailable);
    LocalView()->_objAdGrayscaled->SetActive(!isAvailable);
}

void PVEIngameTowerController::OnCollect()
{
    Track(_matchModule.IsFirstPlay() ? "pve_1st_win_collect_tap" : "pve_not1st_win_collect_tap");
    End();
}

void PVEIngameTowerController::OnWinAd()
{
    // The event can name a repeated win without asking, because ShowReward does not offer the
    // button at the first play.
    Track("pve_not1st_win_ad_tap");
    WatchAdOrEnd(PlacementId::PveDoubleSoft);
}

// --- What makes up for a defeat

void PVEIngameTowerController::ShowAdOnLose()
{
    constexpr float SECONDS = 0.1f;
    const PVEIngameTowerView& view = *LocalView();
    const PVELevel& level = *_matchModule.PVELevel();
    for (const auto& part : {view._objLoseButtonHolder, view._btnContinueCanvasGroup, view._btnLoseAdRewardCanvasGroup})
        Prepare(*part, NEAR_SCALE);
    SwitchLoseButtons(false);
    view._lblAdLoseSilver->SetText(Engine::Format("+{0}", level.AdLoseSilver));
    view._lblAdLoseMatchPoint->SetText(Engine::Format("+{0}", level.AdLoseRewardPoints));

    _timeline = Engine::Timeline::Make();
    Engine::Timeline& steps = *_timeline;
    // The holder appears from 0 to 0.1 seconds, the continue button from 0.15 to 0.25 and the
    // video button from 0.2 to 0.3. Only then can both be pressed.
    AddAppearance(steps, 0.0f, *view._objLoseButtonHolder, SECONDS, Ease::InCubic);
    steps.AppendWait(0.05f);
    const float buttons = steps.Length();
    steps.InsertCall(buttons, [view = Engine::Ref(view)] {
        if (view)
            view->_objLoseButtonHolderSoundBehaviour->Play(SoundTypes::PVEWinButtonAppear);
    });
    AddAppearance(steps, buttons, *view._btnContinueCanvasGroup, SECONDS, Ease::InCubic);
    AddAppearance(steps, buttons + 0.05f, *view._btnLoseAdRewardCanvasGroup, SECONDS, Ease::InCubic);
    steps.OnCompleted([this] { SwitchLoseButtons(true); });
}

void PVEIngameTowerController::SwitchLoseButtons(bool isEnabled)
{
    LocalView()->_btnContinue->SetEnable(isEnabled);
    LocalView()->_btnLoseAdReward->SetEnable(isEnabled);
}

void PVEIngameTowerController::OnContinue()
{
    Track("pve_lose_compens_continue", {{"pve_frame_order", _matchModule.CompletedFrames() + 1}});
    End();
}

void PVEIngameTowerController::OnLoseAd()
{
    Track("pve_lose_compens_supplies", {{"pve_frame_order", _matchModule.CompletedFrames() + 1}});
    // Prevents a second tap while the video is requested. It has to come before the request: if
    // the video does not start, OnAdEnded enables the buttons at once, and disabling them
    // afterwards would leave the player stuck.
    SwitchLoseButtons(false);
    WatchAdOrEnd(PlacementId::PveLooseCompensation);
}

// --- Videos

void PVEIngameTowerController::WatchAdOrEnd(PlacementId placement)
{
    if (!_services.AdIntegration().CanOfferReward(placement))
        End();
    else if (!_services.AdIntegration().TryShowRewardedVideo(placement))
        OnAdEnded(placement);
}

/// Opens the way on after an advertisement, with a reward or without.
void PVEIngameTowerController::OnAdEnded(PlacementId placement)
{
    // Nothing is restored for the doubled prize, because OnWinAd does not disable its buttons.
    if (placement == PlacementId::PveLooseCompensation)
        SwitchLoseButtons(true);
}

// The flag is set before End, as the listener that End calls may ask at once whether a video was
// watched. Rewards for other placements are ignored.
void PVEIngameTowerController::OnAdReward(PlacementId placement)
{
    if (placement == PlacementId::PveLooseCompensation) {
        Track("pve_lose_compens_supplies_rewardreceived");
        _isAdOnLoseWatched = true;
        End();
    } else if (placement == PlacementId::PveDoubleSoft) {
        Track("pve_not1st_win_ad_rewardreceived");
        _isAdOnWinWatched = true;
        End();
    }
}

// --- Analytics

void PVEIngameTowerController::Track(const char* event, Client::AnalyticParameters more)
{
    // The parameters come by value, so the level's id is added to a copy and the caller's set
    // stays unchanged.
    more["pve_level_id"] = _matchModule.PVELevel()->PVELevelId.Str();
    _services.ClientAnalytic().TrackEvent(event, more);
}

// Reports the result of one frame with the throws it took. For a win the reason of the defeat is
// passed as an empty text, so the event has the same parameters in both cases.
void PVEIngameTowerController::TrackFrame(const char* result, int frame, const char* loseReason)
{
    Track("pve_betweenframes_result",
          {{"pve_frame_order", frame},
           {"pve_frame_result", result},
           {"pve_throw_count", _matchModule.FrameCompletedThrows()},
           {"pve_lose_reason", loseReason}});
}

} // namespace UISystem
