#include "devtools/ExperimentIngameStepController.h"

#include <algorithm>
#include <array>
#include <optional>

#include "core/data/PlayerData.h"
#include "core/local_match/ReplayHelper.h"
#include "engine/physics/RigidBody.h"
#include "foundation/Director.h"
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

/// How the side walls and the back of the pins' box give speed back.
struct Walls {
    const char* Name;
    float Sides;
    float Back;
};
constexpr Walls DEFAULT_WALLS{"default", 0.9f, 0.0001f};

/// The parameters of an experiment return to these after each throw.
class ExperimentStep : public Tutorial::GuidedStep {
public:
    ExperimentStep(const GuideParts& parts, ExperimentSceneHolder* sceneHolder, int throwCount)
        : GuidedStep(parts)
        , _sceneHolder(sceneHolder)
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
            balls.push_back(std::make_shared<UISystem::BallSelectModule::MatchBallState>(id, LEVEL));
        _parts.BallSelect.SetupBallForThrow(balls, /*isPlayerTurn=*/true);
        if (const std::string message = Prepare(_currentThrowCount); !message.empty())
            Director::Instance().Console().ShowMessage(message);
        SwitchMonitorsOff();
    }
    void Start() final
    {
        SelectBall(0);
        Begin();
        Predict();
        AfterPrediction(_currentThrowCount);
    }
    void OnBallThrow() final { _parts.Hud.SlingshotModule().SetCanPlayUnitAnimation(true); }
    void OnThrowFXEnded() final
    {
        _subscriptions.Clear();
        OnStepEnded.Raise(++_currentThrowCount < _throwCount ? StepState::Failed : StepState::Done);
    }

    /// Also when the match is left in the middle of a throw: other matches share the materials.
    void Stop() override
    {
        SetPinBounce(PIN_BOUNCE);
        SetWalls(DEFAULT_WALLS);
        if (_sceneHolder && _sceneHolder->GOPinBoxBackWall && _backWallPosition)
            _sceneHolder->GOPinBoxBackWall->SetLocalPosition(*std::exchange(_backWallPosition, std::nullopt));
        if (_wasTurnTimeEndless)
            ReplayHelper::EndlessTurnTime = *std::exchange(_wasTurnTimeEndless, std::nullopt);
    }

protected:
    /// Sets what is different in this throw, counted from 0, and says it.
    virtual std::string Prepare(int number) = 0;
    virtual void Begin() { KeepTurnTimeEndless(); }
    virtual void AfterPrediction(int /*number*/)
    {
        _parts.EffectHelper.OverrideFocusChance(1.0f);
        _parts.EffectHelper.CalculateChances();
    }

    /// A throw with full spin from the left.
    void BeginWithSpin()
    {
        constexpr float LEFT = -0.4050001f;
        constexpr float SECONDS = 0.1f;
        MoveBall(LEFT, SECONDS);
        const DummyBallModel& ball = _parts.Services.PlayerData().BallModel();
        _parts.Services.PlayerData().BallModel().Spin.Set(-ball.MaxSpin.Get());
        _parts.Hud.SlingshotModule().SetDirectionProgress(-1.0f);
    }
    void KeepTurnTimeEndless()
    {
        if (!_wasTurnTimeEndless)
            _wasTurnTimeEndless = std::exchange(ReplayHelper::EndlessTurnTime, true);
    }

    void SetPinBounce(float bounce) const
    {
        if (_parts.Scene.PinTopMaterial)
            _parts.Scene.PinTopMaterial->Bounciness = bounce;
    }
    void SetWalls(const Walls& walls) const
    {
        if (!_sceneHolder)
            return;
        if (_sceneHolder->PMATPinBox)
            _sceneHolder->PMATPinBox->Bounciness = walls.Sides;
        if (_sceneHolder->PMATPinBoxBack)
            _sceneHolder->PMATPinBoxBack->Bounciness = walls.Back;
    }
    /// 0 is where it belongs, 1 is nearest to the pins.
    void MoveBackWall(float progress)
    {
        constexpr float FAR = 0.57f;
        constexpr float WAY = -0.17f;
        if (!_sceneHolder || !_sceneHolder->GOPinBoxBackWall)
            return;
        Vector3 place = _sceneHolder->GOPinBoxBackWall->LocalPosition();
        _backWallPosition = place;
        place.z = FAR + progress * WAY;
        _sceneHolder->GOPinBoxBackWall->SetLocalPosition(place);
    }

private:
    const Engine::Ref<ExperimentSceneHolder> _sceneHolder;
    const int _throwCount;
    int _currentThrowCount = 0;
    std::optional<Vector3> _backWallPosition;
    std::optional<bool> _wasTurnTimeEndless;
};

class ExperimentIngameStepTestBounciness final : public ExperimentStep {
    using ExperimentStep::ExperimentStep;

    std::string Prepare(int number) override
    {
        const float bounce = number % 2 == 1 ? HIGH_PIN_BOUNCE : PIN_BOUNCE;
        SetPinBounce(bounce);
        return Format("Test Bounciness\nThrow: {0}, bounce: {1}", number + 1, bounce);
    }
    void Begin() override { BeginWithSpin(); }
};

/// Pins and, as the stage says, the walls of their box, its back wall or both.
class ExperimentIngameStepTestBox final : public ExperimentStep {
public:
    ExperimentIngameStepTestBox(const GuideParts& parts, ExperimentSceneHolder* sceneHolder, ExperimentStage stage)
        : ExperimentStep(parts, sceneHolder, 16)
        , _stage(stage)
    {
    }

private:
    std::string Prepare(int number) override
    {
        const int place = number % 4;
        const float bounce = number / 4 % 2 == 1 ? HIGH_PIN_BOUNCE : PIN_BOUNCE;
        const float progress = static_cast<float>(place) / 3.0f;
        SetPinBounce(bounce);
        const bool movesWall = _stage != ExperimentStage::TestWallBounciness;
        if (movesWall)
            MoveBackWall(progress);
        if (_stage == ExperimentStage::TestBackWall)
            return Format("Test Bounciness and moved back wall\nThrow: {0}, bounce: {1}, back wall progress: {2}",
                          number + 1, bounce, progress);

        const bool isIncreased = movesWall ? number > 7 : place > 1;
        const Walls increased{"increased", 1.0f, movesWall ? 0.2001f : 0.3001f};
        const Walls& walls = isIncreased ? increased : DEFAULT_WALLS;
        SetWalls(walls);
        return movesWall ? Format("Test Bounciness pin and walls and moved back wall\nThrow: {0}, bounce: {1}, back "
                                  "wall progress: {2}, wall bounciness: {3}",
                                  number + 1, bounce, progress, walls.Name)
                         : Format("Test Bounciness pin and walls\nThrow: {0}, bounce: {1}, walls: {2}", number + 1,
                                  bounce, walls.Name);
    }

    const ExperimentStage _stage;
};

/// The ball hits each pin harder than it would.
class ExperimentIngameStepTestExtraPower final : public ExperimentStep {
    using ExperimentStep::ExperimentStep;

    std::string Prepare(int number) override
    {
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
        if (_pinExtraHitMultiplier <= 0.0f || !pin || std::ranges::find(_hitPins, pin) != _hitPins.end())
            return;
        _hitPins.push_back(pin);
        const Vector3 way = contact.Points.front().Point - _parts.Scene.Ball->Owner()->Position();
        pin->AddForce(way.Normalized() * (_parts.Scene.Ball->Velocity().Length() * _pinExtraHitMultiplier),
                      Engine::ForceMode::Impulse);
    }

    float _pinExtraHitMultiplier = 0.0f;
    std::vector<const Engine::RigidBody*> _hitPins; ///< in this throw
};

class ExperimentIngameStepTestSlingshot final : public ExperimentStep {
public:
    ExperimentIngameStepTestSlingshot(const GuideParts& parts, ExperimentSceneHolder* sceneHolder)
        : ExperimentStep(parts, sceneHolder, static_cast<int>(CONTROLS.size()))
    {
    }

private:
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
        AddStep(std::make_unique<ExperimentIngameStepTestBounciness>(parts, sceneHolder, 10));
        break;
    case ExperimentStage::TestExtraPower:
        AddStep(std::make_unique<ExperimentIngameStepTestExtraPower>(parts, sceneHolder, 10));
        break;
    case ExperimentStage::TextSlingshot:
        AddStep(std::make_unique<ExperimentIngameStepTestSlingshot>(parts, sceneHolder));
        break;
    case ExperimentStage::TestBackWall:
    case ExperimentStage::TestWallBounciness:
    case ExperimentStage::TestBackWallAndWallBounciness:
        AddStep(std::make_unique<ExperimentIngameStepTestBox>(parts, sceneHolder, stage));
        break;
    }
}

} // namespace Client
