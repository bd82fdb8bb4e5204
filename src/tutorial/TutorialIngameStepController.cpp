#include "tutorial/TutorialIngameStepController.h"

#include <cmath>

#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/data/constants/Tutorial.h"
#include "core/tutorial/TutorialModule.h"
#include "foundation/Director.h"
#include "integrations/ClientAnalytic.h"
#include "lane/ObjectHolder.h"
#include "lane/PinHolder.h"
#include "lane/scene/GameAnimationsStateController.h"
#include "model/match/Constants.h"
#include "screens/match/InGameController.h"
#include "tutorial/InGameTutorialController.h"

using namespace Gameplay;
using Client::Localization;
using Engine::List;

namespace Tutorial {

namespace {

constexpr float BALL_MOVE_TIME = 0.35f; ///< seconds
constexpr float ALWAYS_STRAIGHT = 10.0f; ///< This multiplies the snap angle, which is then wider than the aim swings.
constexpr float DEFAULT_DELAY = Game::Constants::DELAY_IN_SECONDS_FOR_SWIPE_HELP;

/// The common part of all lessons: the coach speaks, the controls are opened one after the other, and the throw is
/// repeated until it has brought what it should.
class Lesson : public GuidedStep {
public:
    const TutorialStage Stage;

    void Setup() override
    {
        SwitchMonitorsOff();
        Slingshot().SwitchDirectionControl(false);
        Slingshot().SwitchTwistControl(false);
        Slingshot().SwitchMoveMode(false);
        // A single pin is small at the end of the lane.
        if (const List<int32_t> pins = InitialPins(); pins.Count() == 1) {
            _parts.Scene.PinMark->SetPosition(_parts.Scene.PinHolder->GetPinPosition(pins[0]));
            const auto show = [&mark = *_parts.Scene.PinMark] { mark.SetActive(true); };
            auto& camera = *_parts.Scene.GameAnimationController;
            if (camera.IsTurnTransitionEnded())
                show();
            else // It is still at the pins, where the mark would fill the screen.
                _cameraComes.Add(camera.OnTurnTransitionEnded, show);
        }
    }

    void OnBallThrow() override
    {
        Track("release");
        _cameraComes.Clear();
        _parts.Scene.PinMark->SetActive(false);
        _subscriptions.Clear();
        Slingshot().SwitchMoveMode(true);
        Slingshot().SwitchAimMode(true);
        Slingshot().SwitchAimDeviation(true);
        Slingshot().SetSnapAngleMultiplier(1.0f);
        Slingshot().SetAimSpeedMultiplier(1.0f);
        _window.SwitchBackButton(false);
        _window.Panel().HidePanel();
        _window.SwitchReleasePointer(false);
    }

    void OnResult() override
    {
        if (IsPassed())
            _parts.Services.TutorialModule().RememberStage(Stage);
    }

    void OnThrowFXEnded() override
    {
        if (IsPassed())
            return OnStepEnded.Raise(StepState::Done);
        ++_misses;
        OnStepEnded.Raise(StepState::Failed);
    }

protected:
    /// Takes the name of the lesson, with which its events begin.
    Lesson(const GuideParts& parts, UISystem::InGameTutorialController& window, TutorialStage stage, const char* name)
        : GuidedStep(parts)
        , Stage(stage)
        , _window(window)
        , _name(name)
    {
    }

    SlingshotModule& Slingshot() const { return _parts.Hud.SlingshotModule(); }
    int PinsUpCount() const { return _parts.Scene.PinHolder->GetPinsUpIndices().Count(); }
    virtual bool IsPassed() const { return PinsUpCount() == 0; }
    /// A player who has missed twice finds the pad set and throws straight, and only has to pull.
    bool NeedsHelp() const { return _misses >= 2; }

    void Say(const char* key) const { _window.Panel().ShowPanel(Localization::GetTranslation(key), false); }
    void SayUntilTap(const char* key, Engine::Action<> next) const
    {
        _window.Panel().OnClick = std::move(next);
        _window.Panel().ShowPanel(Localization::GetTranslation(key), true);
    }
    void Track(const char* what, const Client::AnalyticParameters& data = {}) const
    {
        _parts.Services.ClientAnalytic().TrackEvent(Engine::Format("{0}_{1}", _name, what), data);
    }

    void TrackTouches()
    {
        _subscriptions.Add(Slingshot().OnAnyControlTouchStarted, {*this, &Lesson::OnControlTouched});
    }

    /// Lets the player throw with the aim, the spin or both as they are. From here on analytics hears of touches and
    /// the pull. A player who has missed is helped to let go.
    void LetThrow(const char* hint)
    {
        _hint = hint;
        _subscriptions.Clear();
        TrackTouches();
        Bind(_subscriptions, Slingshot().Mode(), {*this, &Lesson::OnModeChanged});
        Slingshot().SwitchAimMode(true);
        Slingshot().SwitchHelpHand(true);
        Slingshot().ShowHelpHand(DEFAULT_DELAY);
        _window.Panel().OnClick = {};
        Say(hint);
        if (_misses > 0)
            HelpToRelease();
    }

    /// Makes the aim of the next throw swing less, and the coach tell when to let go of it.
    void HelpToRelease()
    {
        Slingshot().SetSnapAngleMultiplier(NeedsHelp() ? ALWAYS_STRAIGHT : 2.0f);
        Slingshot().SetAimSpeedMultiplier(0.4f);
        Bind(_subscriptions, Slingshot().SpeedProgress(), {*this, &Lesson::OnSpeed});
    }

    UISystem::InGameTutorialController& _window;

private:
    void OnControlTouched() { Track("control"); }
    void OnModeChanged(const SlingshotMode& mode)
    {
        if (mode == SlingshotMode::Ready)
            Track("drag");
        if (mode == SlingshotMode::None) { // This comes also when a pull was given up.
            _window.SwitchReleasePointer(false);
            Say(_hint);
        }
    }
    void OnSpeed(const float& progress)
    {
        if (progress <= 0.0f)
            return;
        _window.SwitchReleasePointer(true);
        Say("TutorialIngameReleaseTwoAligned");
    }

    const char* const _name;
    const char* _hint = nullptr; ///< The key of the words that say what to do before the throw.
    int _misses = 0;
    Engine::Subscriptions _cameraComes;
};

/// Teaches to pull the ball back and let it go. It is passed whatever falls.
class TutorialIngameStepFirstExplainThrow final : public Lesson {
public:
    TutorialIngameStepFirstExplainThrow(const GuideParts& parts, UISystem::InGameTutorialController& window)
        : Lesson(parts, window, TutorialStage::First, "tutor_1_2")
    {
    }

    void Setup() override
    {
        Lesson::Setup();
        Slingshot().SwitchAimDeviation(false);
    }

    void OnBallThrow() override
    {
        Lesson::OnBallThrow();
        Slingshot().SetCanPlayUnitAnimation(true);
    }

    void Start() override
    {
        SayUntilTap("TutorialIngameHiLetsStartYourTrainin",
                    {*this, &TutorialIngameStepFirstExplainThrow::ExplainThrow});
        _parts.Services.ClientAnalytic().TrackEvent("tutor_1_1_see");
        MoveBall(0.07f, BALL_MOVE_TIME);
    }

    void OnThrowFXEnded() override
    {
        const auto down = static_cast<int32_t>(Shared::Messages::Constants::AllPinsUpIndices.size()) - PinsUpCount();
        Track("throw_result", {{"1st_throw_pins_down", down}});
        OnStepEnded.Raise(StepState::Done);
    }

private:
    bool IsPassed() const override { return true; }
    void ExplainThrow()
    {
        _parts.Services.ClientAnalytic().TrackEvent("tutor_1_1_tap");
        Say("TutorialIngameDragBallRelease");
        SelectBall(1);
        Slingshot().ShowHelpHand(0.01f);
        Predict();
        Bind(_subscriptions, Slingshot().Mode(), {*this, &TutorialIngameStepFirstExplainThrow::OnMode});
        HelpToRelease();
    }

    void OnMode(const SlingshotMode& mode)
    {
        if (mode == SlingshotMode::Ready)
            Track("drag");
        if (mode == SlingshotMode::Ready || mode == SlingshotMode::ReadyToAim) {
            _window.SwitchReleasePointer(false);
            Say("TutorialIngameDragTheBallBack");
        } else if (mode == SlingshotMode::None) {
            Say("TutorialIngameDragBallRelease");
        }
    }
};

/// Teaches to turn the arrow to a single pin in a corner of the rack.
class TutorialIngameStepAimExplain final : public Lesson {
public:
    TutorialIngameStepAimExplain(const GuideParts& parts, UISystem::InGameTutorialController& window)
        : Lesson(parts, window, TutorialStage::Second, "tutor_3_2")
    {
    }
    ~TutorialIngameStepAimExplain() override { Director::Instance().StateScheduler().UnscheduleAllByTarget(this); }

    List<int32_t> InitialPins() const override { return {6}; }

    void Setup() override
    {
        Lesson::Setup();
        Slingshot().SwitchAimMode(false);
        Slingshot().SwitchHelpHand(false);
    }

    void Start() override
    {
        SayUntilTap("TutorialIngameNiceShotLetsLe", {*this, &TutorialIngameStepAimExplain::ExplainAim});
        _parts.Services.ClientAnalytic().TrackEvent("tutor_3_1_see");
        SelectBall(1);
        Predict();
    }

    void Restart() override
    {
        Slingshot().SwitchDirectionControl(true);
        SelectBall(1);
        _parts.Services.PlayerData().BallModel().Spin.Set(0);
        Predict();
        LetAim();
        ShowHand();
        if (NeedsHelp())
            Slingshot().SetDirectionProgress(PROGRESS_TO_PIN);
    }

    void OnThrowFXEnded() override
    {
        if (!IsPassed())
            return Lesson::OnThrowFXEnded();
        constexpr float CELEBRATION = 2.0f;
        _parts.Scene.UnitAnimator->PlayUnitAnimation(UnitAnimator::UnitAnimationTypes::Happiness, /*stop=*/false);
        _parts.Scene.GameAnimationController->ShowCharacter();
        Director::Instance().StateScheduler().Schedule({*this, &TutorialIngameStepAimExplain::EndCelebration},
                                                       CELEBRATION);
    }

private:
    static constexpr float EXPLAINED_ANGLE = 0.9f; ///< degrees
    /// How far the hand goes over the pad to show the way, as a share of it.
    static constexpr float PROGRESS_TO_PIN = 0.164f;

    void ExplainAim()
    {
        _parts.Services.ClientAnalytic().TrackEvent("tutor_3_1_tap");
        Slingshot().SwitchDirectionControl(true);
        Say("TutorialIngameSwipeShotAngle");
        TrackTouches();
        ShowHand();
    }
    /// Shows the pad's hand before the one that pulls the ball, as a straight throw misses.
    void ShowHand()
    {
        Slingshot().SwitchHelpHand(false);
        Slingshot().SwitchAimHelpHand(true);
        _subscriptions.Add(Slingshot().OnAimDirectionChanged, {*this, &TutorialIngameStepAimExplain::OnAimChanged});
    }
    void OnAimChanged(float angle)
    {
        if (std::abs(angle) >= EXPLAINED_ANGLE)
            LetAim();
    }
    void LetAim()
    {
        Slingshot().SwitchAimHelpHand(false);
        LetThrow("TutorialIngameSwipeArrowAimPin");
    }
    void EndCelebration()
    {
        Slingshot().SetCanPlayUnitAnimation(true);
        OnStepEnded.Raise(StepState::Done);
    }
};

/// Teaches to give the ball spin. One pin stands behind the place where a straight throw passes.
class TutorialIngameStepSpinExplain final : public Lesson {
public:
    TutorialIngameStepSpinExplain(const GuideParts& parts, UISystem::InGameTutorialController& window)
        : Lesson(parts, window, TutorialStage::Eight, "tutor_4_2")
    {
    }

    List<int32_t> InitialPins() const override { return {9}; }

    void Setup() override
    {
        Lesson::Setup();
        Slingshot().SwitchAimMode(false);
        Slingshot().SwitchHelpHand(false);
    }

    void Start() override
    {
        Prepare();
        Say("TutorialIngameSpinDragSlider");
        TrackTouches();
        ShowHand();
    }

    void Restart() override
    {
        Prepare();
        LetSpin();
        ShowHand();
    }

private:
    static constexpr int32_t EXPLAINED_SPIN = 16;
    // From its place every ball with half of this spin or more meets the pin, whatever its power.
    static constexpr int32_t PRACTICE_SPIN = 74;
    static constexpr float PROGRESS_TO_MIDDLE = -0.07f; ///< The progress of the aim for a ball without spin.

    void Prepare()
    {
        Slingshot().SwitchTwistControl(true);
        SelectBall(2);
        // The ball gets more spin than its own, so that the slider's end is where it should be.
        Client::DummyBallModel& ball = _parts.Services.PlayerData().BallModel();
        ball.Spin.Set(NeedsHelp() ? PRACTICE_SPIN * 3 / 4 : 0);
        ball.MaxSpin.Set(PRACTICE_SPIN);
        MoveBall(-0.162f, BALL_MOVE_TIME);
        Slingshot().SetDirectionProgress(PROGRESS_TO_MIDDLE);
        Predict();
    }
    void ShowHand()
    {
        Slingshot().SwitchHelpHand(false);
        Slingshot().SwitchSpinHelpHand(true);
        Bind(_subscriptions, _parts.Services.PlayerData().BallModel().Spin,
             {*this, &TutorialIngameStepSpinExplain::OnSpinChanged});
    }
    void OnSpinChanged(const int32_t& spin)
    {
        if (spin > EXPLAINED_SPIN)
            LetSpin();
    }
    void LetSpin()
    {
        Slingshot().SwitchSpinHelpHand(false);
        LetThrow("TutorialIngameSetupSpinShootStrike");
        Slingshot().SetSnapAngleMultiplier(ALWAYS_STRAIGHT); // Only the spin counts here.
    }
};

} // namespace

TutorialIngameStepController::TutorialIngameStepController(const GuideParts& parts,
                                                           UISystem::InGameTutorialController& tutorialController)
    : GuidedThrows(parts)
{
    const TutorialModule& tutorial = parts.Services.TutorialModule();
    if (tutorial.IsStageActive(TutorialStage::First))
        AddStep(std::make_unique<TutorialIngameStepFirstExplainThrow>(parts, tutorialController));
    if (tutorial.IsStageActive(TutorialStage::First) || tutorial.IsStageActive(TutorialStage::Second))
        AddStep(std::make_unique<TutorialIngameStepAimExplain>(parts, tutorialController));
    if (tutorial.IsStageActive(TutorialStage::Eight))
        AddStep(std::make_unique<TutorialIngameStepSpinExplain>(parts, tutorialController));
}

void TutorialIngameStepController::OnStepDone(const GuidedStep& step)
{
    _parts.Services.TutorialModule().CompleteStage(dynamic_cast<const Lesson&>(step).Stage);
}

} // namespace Tutorial
