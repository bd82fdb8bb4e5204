#pragma once

#include <algorithm>
#include <cmath>

#include "core/data/GameParameters.h"
#include "core/data/constants/Lane.h"
#include "lane/control/SlingshotThrow.h"
#include "match_rules/StatsConversionHelper.h"
#include "model/match/Constants.h"
#include "model/match/MatchTuning.h"
#include "model/match/Rooms.h"
#include "tests/core/data/TestConfigs.h"
#include "tests/lane/GameLane.h"

/// The usual errors of a player's hand: at the ball's place, and at the moment to let go.
struct Hand {
    const char* Name;
    float Metres;
    float Seconds;
};

/// A throw as the lane sees it.
struct Thrown {
    float Speed = 9.0f;
    int32_t Spin = 0;
    float Start = 0.0f; ///< metres to the right of the usual place
    float Degrees = 0.0f; ///< degrees away from straight ahead
    int32_t Loft = 0; ///< the player's "Loft" stat
    float Power = 1.0f;
};

namespace Convert = Shared::Messages::StatsConversionHelper;

/// The game's lane, on which players throw by hand, with their own balls and gear.
struct PlayersLane {
    PlayersLane() { Lane().Pins().Scatter = Gameplay::PinHolder::USUAL_SCATTER; }

    Gameplay::ThrowLane& Lane() { return *Game.Lane; }

    /// Sets the weights of the player's ball and of the pins in a room. Gives that of the ball.
    float Equip(const Shared::Messages::Configs::RoomGame& room, int32_t ballWeight, int32_t loft)
    {
        const float ball = Convert::PowerStatToBallMassForRoom(ballWeight, *room.PowerToBallMass);
        Lane().TheBall().SetMass(ball);
        Lane().Pins().SetMass(Parameters.PinMass * room.PinWeightMultiplier
                              * Convert::LoftStatToPinMultiplier(loft, *Stats));
        return ball;
    }

    /// Puts up the pins, all of them without a list, and waits until they stand still.
    void SetUp(const Engine::List<int32_t>& standing = {})
    {
        Lane().SetUp(standing);
        for (float rest = 0.0f; rest < 1.5f; rest += Engine::Clock::FIXED_STEP_SECONDS)
            Lane().Step();
    }

    /// Gives an error as uneven as that of a hand, which is the sum of some even errors. Its usual size is 1.
    float Uneven() { return Random.Range(-1.0f, 1.0f) + Random.Range(-1.0f, 1.0f) + Random.Range(-1.0f, 1.0f); }

    /// Gives the throw that a hand makes of an intended one, when the aim swings faster or slower than usual by this
    /// factor.
    Thrown ByHand(const Hand& hand, Thrown thrown, float swing)
    {
        const bool isOverpower = thrown.Power > 1.0f;
        const float degreesASecond =
            4.0f * swing * (isOverpower ? Parameters.AimMaxOverpowerAngleSpeed : Parameters.AimMaxNormalAngleSpeed);
        const float widest = Parameters.AimThrowDirectionChangeAngle;
        const float aim = std::clamp(degreesASecond * hand.Seconds * Uneven(), -widest, widest);
        if (std::abs(aim) >= (isOverpower ? Parameters.AimOverpowerSpeedSnapAngle : Parameters.AimNormalSpeedSnapAngle))
            thrown.Degrees = aim * Parameters.ThrowMappedDirectionAngle / widest;
        thrown.Start = std::clamp(thrown.Start + hand.Metres * Uneven(), -0.48f, 0.48f);
        return thrown;
    }

    /// Lets the ball go at the end of its arc out of the slingshot.
    void Throw(const Thrown& thrown)
    {
        const Engine::Vector3 way =
            Engine::Quaternion::FromAxis(Engine::Vector3::UP, thrown.Degrees) * Engine::Vector3::FORWARD;
        Gameplay::Ball& ball = Lane().TheBall();
        const Engine::Vector3 place{thrown.Start, 0.0f, ::Game::Constants::BallPosition.z};
        Gameplay::SlingshotThrow arc;
        arc.Begin({ball.Owner(),
                   place,
                   {.Root = place},
                   way,
                   thrown.Power,
                   static_cast<float>(thrown.Loft) / 100.0f,
                   Gameplay::ThrowVisualVariant::WithAnimation});
        arc.BeginToss();
        while (!arc.Toss()) { }

        const auto [velocity, angularVelocity] = Gameplay::CalculateLaunch(
            way * thrown.Power, thrown.Speed, Convert::TossStatToTossAngle(thrown.Loft), thrown.Spin, *Stats);
        Lane().Pins().ApplyThrowPower(thrown.Power);
        ball.ThrowBall(velocity, angularVelocity);
    }

    const TestConfigs Configs;
    GameLane Game;
    const std::shared_ptr<Shared::Messages::Configs::StatConversionConfig> Stats =
        Client::ConfigLocator::GetTypedConfig<Shared::Messages::Configs::StatConversionConfig>();
    const Client::GameParameters& Parameters = Client::GameParameters::Default();
    Engine::Random Random{1};
};
