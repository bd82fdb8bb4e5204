/*
 * Runs a fixed row of throws under changing conditions and keeps the count in the step object
 * itself. For each throw Setup lets the subclass's Prepare make the change, Start readies and
 * predicts the throw, and OnThrowFXEnded counts it and reports whether more are to come. The
 * changes go to shared materials, a static flag and the scene's back wall, so their old values are
 * kept and Stop writes them back. The controller's constructor turns the chosen stage into the one
 * step that plays it.
 */
#include "devtools/ExperimentIngameStepController.h"

#include <algorithm>
#include <array>
#include <optional>

#include "core/data/PlayerData.h"
#include "core/local_match/ReplayHelper.h"
#include "engine/physics/RigidBody.h"
#include "foundation/Director.h"
#include "foundation/Logger.h"
#include "lane/Ball.h"
#include "lane/ExtraEffectHelper.h"
#include "lane/ObjectHolder.h"
#include "screens/match/BallSelectModule.h"
#include "screens/match/InGameController.h"

using Engine::Format;
using Engine::Vector3;
using Shared::Messages::ControlType;
using Tutorial::GuideParts;
using Tutorial::StepState;

namespace Client {

namespace {

constexpr float PIN_BOUNCE = 0.7f;
constexpr float HIGH_PIN_BOUNCE = 1.0f;

/// A row of throws that each change something. The change is put back after each throw.
class ExperimentStep : public Tutorial::GuidedStep {
public:
    ExperimentStep(const GuideParts& parts, int throwCount)
        : GuidedStep(parts)
        , _throwCount(throwCount)
    {
    }
    ~ExperimentStep() override { ExperimentStep::Stop(); }

    void Setup() final
    {
        constexpr std::array BALLS{"spin_6", "spin_5", "spin_4", "spin_3", "spin_2", "spin_1"};
        constexpr int LEVEL = 10;
        UISystem::BallSelectModule::BallItems balls;
        for (const char* id : BALLS)
            balls.push_back(std::make_shared<UISystem::BallSelectModule::MatchBallState>(
                UISystem::BallSelectModule::MatchBallState{id, LEVEL}));
        _parts.BallSelect.SetupBallForThrow(balls, /*isPlayerTurn=*/true);
        if (const std::string message = Prepare(_currentThrowCount); !message.empty())
            Director::Instance().Console().ShowMessage(message);
        SwitchMonitorsOff();
    }
    void Start() final
    {
        // Index 0 is spin_6, the first ball that Setup offered. Begin has to come before Predict,
        // as it may move the ball and set its spin and aim, which an earlier prediction would
        // miss.
        SelectBall(0);
        Begin();
        Predict();
        AfterPrediction(_currentThrowCount);
    }
    void OnBallThrow() final { _parts.Hud.SlingshotModule().SetCanPlayUnitAnimation(true); }
    void OnThrowFXEnded() final
    {
        // Handlers that Begin added belong to one throw. Begin adds them again for the next one,
        // so without this a collision would reach the step twice.
        _subscriptions.Clear();
        // The count goes up before it is compared. With 10 throws the first nine end as Failed,
        // which here only means that throws are left, and the tenth ends as Done.
        OnStepEnded.Raise(++_currentThrowCount < _throwCount ? StepState::Failed : StepState::Done);
    }

    /// Puts the changes back, also when the match is left in the middle of a throw, as other matches share the
    /// surfaces.
    void Stop() override
    {
        // The newest record is undone first, so a surface recorded twice ends with its oldest
        // value. If it went from 0.5 to 0.7 to 1.0, the records are 0.5 and 0.7, and 0.5 is
        // written last.
        for (; !_bouncesBefore.empty(); _bouncesBefore.pop_back())
            _bouncesBefore.back().first->Bounciness = _bouncesBefore.back().second;
        // The exchange empties the optional as it hands out the value, so a repeated Stop does not
        // overwrite a setting made since.
        if (_wasTurnTimeEndless)
            ReplayHelper::EndlessTurnTime = *std::exchange(_wasTurnTimeEndless, std::nullopt);
    }

protected:
    /// Makes the change for this throw, counted from 0, and gives the words that explain it.
    virtual std::string Prepare(int number) = 0;
    // A step that overrides this must ask for endless turn time itself if it needs it.
    virtual void Begin() { KeepTurnTimeEndless(); }
    virtual void AfterPrediction(int /*number*/)
    {
        _parts.EffectHelper.OverrideFocusChance(1.0f);
        _parts.EffectHelper.CalculateChances();
    }

    /// Prepares a throw with full spin from the left, which comes back into the pins and leaves some.
    void BeginWithSpin()
    {
        constexpr float LEFT = -0.4050001f;
        constexpr float SECONDS = 0.1f;
        constexpr float INTO_THE_PINS = -0.42f; ///< The direction is a share of the widest aim.
        MoveBall(LEFT, SECONDS);
        const DummyBallModel& ball = _parts.Services.PlayerData().BallModel();
        // The limit is read from the chosen ball, so the spin is full for whichever ball that is.
        _parts.Services.PlayerData().BallModel().Spin.Set(-ball.MaxSpin.Get());
        _parts.Hud.SlingshotModule().SetDirectionProgress(INTO_THE_PINS);
    }
    void KeepTurnTimeEndless()
    {
        // Only the first call records the setting. A second one would record the true that the
        // first has written, and Stop would then leave the turn time endless.
        if (!_wasTurnTimeEndless)
            _wasTurnTimeEndless = std::exchange(ReplayHelper::EndlessTurnTime, true);
    }

    void SetBounce(const std::shared_ptr<Engine::PhysicsMaterial>& surface, float bounce)
    {
        // The old value must be recorded before the write. The shared pointer keeps the material
        // alive until Stop has restored it.
        _bouncesBefore.emplace_back(surface, surface->Bounciness);
        surface->Bounciness = bounce;
    }
    void SetPinBounce(float bounce) { SetBounce(_parts.Scene.PinTopMaterial, bounce); }

private:
    const int _throwCount;
    int _currentThrowCount = 0;
    std::vector<std::pair<std::shared_ptr<Engine::PhysicsMaterial>, float>> _bouncesBefore;
    std::optional<bool> _wasTurnTimeEndless;
};

class ExperimentIngameStepTestBounciness final : public ExperimentStep {
    using ExperimentStep::ExperimentStep;

    std::string Prepare(int number) override
    {
        // Numbers 0, 2, 4 get 0.7 and numbers 1, 3, 5 get 1.0, so two throws in a row differ only
        // in the bounce of the pins.
        const float bounce = number % 2 == 1 ? HIGH_PIN_BOUNCE : PIN_BOUNCE;
        SetPinBounce(bounce);
        return Format("Test Bounciness\nThrow: {0}, bounce: {1}", number + 1, bounce);
    }
    void Begin() override { BeginWithSpin(); }
};

/// Changes the pins and, as the stage says, the walls of their box, its back wall or both.
class ExperimentIngameStepTestBox final : public ExperimentStep {
public:
    // Sixteen throws cover four wall places, two pin bounces and two wall settings. The wall's
    // place is read here, so the step must be made while the wall is still unmoved. The box is
    // held by reference and must be there for as long as the step uses it.
    ExperimentIngameStepTestBox(const GuideParts& parts, ExperimentSceneHolder& box, ExperimentStage stage)
        : ExperimentStep(parts, 16)
        , _box(box)
        , _stage(stage)
        , _backWallPlace(box.GOPinBoxBackWall->LocalPosition())
    {
    }

private:
    /// The shares of the speed that the side walls and the back wall give back.
    struct Walls {
        const char* Name;
        float Sides;
        float Back;
    };

    std::string Prepare(int number) override
    {
        // The remainder by 4 picks the place, and the group of four picks the bounce. Number 13
        // gives place 1 and progress 1/3, and 13 / 4 = 3 is odd, so the bounce is 1.0.
        const int place = number % 4;
        const float bounce = number / 4 % 2 == 1 ? HIGH_PIN_BOUNCE : PIN_BOUNCE;
        const float progress = static_cast<float>(place) / 3.0f;
        SetPinBounce(bounce);
        const bool movesWall = _stage != ExperimentStage::TestWallBounciness;
        if (movesWall)
            MoveBackWall(progress);
        // Leaving here keeps the materials of the box unrecorded and unchanged in this stage.
        if (_stage == ExperimentStage::TestBackWall)
            return Format("Test Bounciness and moved back wall\nThrow: {0}, bounce: {1}, back wall progress: {2}",
                          number + 1, bounce, progress);

        // While the wall moves, the remainder is taken by its place, so the walls change halfway,
        // at number 8. Otherwise places 2 and 3 of each group of four get the increased walls, and
        // each pairing of pin bounce and walls comes up four times.
        const bool isIncreased = movesWall ? number > 7 : place > 1;
        const Walls walls =
            isIncreased ? Walls{"increased", 1.0f, movesWall ? 0.2001f : 0.3001f} : Walls{"default", 0.9f, 0.0001f};
        SetBounce(_box.PMATPinBox, walls.Sides);
        SetBounce(_box.PMATPinBoxBack, walls.Back);
        return movesWall ? Format("Test Bounciness pin and walls and moved back wall\nThrow: {0}, bounce: {1}, back "
                                  "wall progress: {2}, wall bounciness: {3}",
                                  number + 1, bounce, progress, walls.Name)
                         : Format("Test Bounciness pin and walls\nThrow: {0}, bounce: {1}, walls: {2}", number + 1,
                                  bounce, walls.Name);
    }

    void Stop() override
    {
        ExperimentStep::Stop();
        MoveBackWall(0.0f);
    }
    /// Moves the back wall: at 0 it is where it belongs, at 1 it is nearest to the pins.
    void MoveBackWall(float progress) const
    {
        // The target is worked out from the recorded place, not the current one, so moves do not
        // add up. Progress 2/3 puts the wall about 0.113 down the z axis.
        constexpr Vector3 WAY{0.0f, 0.0f, -0.17f};
        _box.GOPinBoxBackWall->SetLocalPosition(_backWallPlace + WAY * progress);
    }

    ExperimentSceneHolder& _box;
    const ExperimentStage _stage;
    const Vector3 _backWallPlace;
};

/// Makes the ball hit each pin harder than it would.
class ExperimentIngameStepTestExtraPower final : public ExperimentStep {
    using ExperimentStep::ExperimentStep;

    std::string Prepare(int number) override
    {
        // Even numbers throw without extra power, for comparison. Odd ones climb in steps of 0.2:
        // number 3 gives (2 * 0.5 + 1) * 0.2 = 0.4, and number 9, the last of ten, gives 1.0.
        _pinExtraHitMultiplier = number % 2 == 0 ? 0.0f : (static_cast<float>(number - 1) * 0.5f + 1.0f) * 0.2f;
        _hitPins.clear();
        return Format("Test Extra Power\nThrow: {0}, extra power multiplier: {1}", number + 1, _pinExtraHitMultiplier);
    }
    void Begin() override
    {
        BeginWithSpin();
        _subscriptions.Add(_parts.Scene.Ball->OnCollisionWithPin,
                           {*this, &ExperimentIngameStepTestExtraPower::OnCollisionWithPin});
    }
    void OnCollisionWithPin(const Engine::Contact& contact)
    {
        Engine::RigidBody* pin = contact.Body;
        // A pin is pushed once per throw, as the pushes of repeated contacts would add up.
        if (_pinExtraHitMultiplier <= 0.0f || !pin || std::ranges::find(_hitPins, pin) != _hitPins.end())
            return;
        _hitPins.push_back(pin);
        // The push points from the ball's position to the first contact point and grows with the
        // ball's speed: speed 10 and multiplier 0.4 give an impulse of 4.
        const Vector3 way = contact.Points.front().Point - _parts.Scene.Ball->Owner()->Position();
        pin->AddForce(way.Normalized() * (_parts.Scene.Ball->Velocity().Length() * _pinExtraHitMultiplier),
                      Engine::ForceMode::Impulse);
    }

    float _pinExtraHitMultiplier = 0.0f;
    std::vector<const Engine::RigidBody*> _hitPins; ///< The pins that were hit in this throw.
};

class ExperimentIngameStepTestSlingshot final : public ExperimentStep {
public:
    explicit ExperimentIngameStepTestSlingshot(const GuideParts& parts)
        : ExperimentStep(parts, static_cast<int>(CONTROLS.size()))
    {
    }

private:
    // The first twelve throws come in pairs, two with SlingshotReverseVisual, then two with
    // SlingshotReverseVisualWithoutAim, three times over. Numbers 12 to 20 go through LAST three
    // times, starting at Slingshot because 12 % 3 is 0.
    static constexpr auto CONTROLS = [] {
        using enum ControlType;
        std::array<ControlType, 21> controls{};
        for (size_t i = 0; i < 12; ++i)
            controls[i] = i % 4 < 2 ? SlingshotReverseVisual : SlingshotReverseVisualWithoutAim;
        constexpr std::array LAST{Slingshot, SlingshotReverseVisual, SlingshotReverseVisualWithoutAim};
        for (size_t i = 12; i < controls.size(); ++i)
            controls[i] = LAST[i % LAST.size()];
        return controls;
    }();

    std::string Prepare(int /*number*/) override { return {}; }
    void Begin() override
    {
        _parts.Scene.Ball->ResetBall();
        KeepTurnTimeEndless();
    }
    void AfterPrediction(int number) override
    {
        // The index stays in range because the number of throws is the size of CONTROLS. The base
        // version is not called, so the focus chance is not forced here.
        _parts.Hud.SlingshotModule().SwitchControl(CONTROLS[static_cast<size_t>(number)]);
    }
};

} // namespace

ExperimentIngameStepController::ExperimentIngameStepController(const GuideParts& parts, ExperimentStage stage,
                                                               ExperimentSceneHolder* sceneHolder)
    : GuidedThrows(parts)
{
    switch (stage) {
    case ExperimentStage::Empty:
        break;
    case ExperimentStage::TestBounciness:
        AddStep(std::make_unique<ExperimentIngameStepTestBounciness>(parts, 10));
        break;
    case ExperimentStage::TestExtraPower:
        AddStep(std::make_unique<ExperimentIngameStepTestExtraPower>(parts, 10));
        break;
    case ExperimentStage::TextSlingshot:
        AddStep(std::make_unique<ExperimentIngameStepTestSlingshot>(parts));
        break;
    case ExperimentStage::TestBackWall:
    case ExperimentStage::TestWallBounciness:
    case ExperimentStage::TestBackWallAndWallBounciness:
        if (sceneHolder)
            AddStep(std::make_unique<ExperimentIngameStepTestBox>(parts, *sceneHolder, stage));
        else
            Logger::Global().LogError("{0} has nothing to show: the scene has no ExperimentSceneHolder", stage);
        break;
    }
}

} // namespace Client
