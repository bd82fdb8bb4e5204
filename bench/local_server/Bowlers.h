#pragma once

#include <map>
#include <tuple>

#include "bench/lane/PlayersLane.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/PlayerData.h"
#include "lane/ThrowHelper.h"
#include "local_server/Alley.h"
#include "match/FamepointsModule.h"
#include "match/TurnContext.h"
#include "match_rules/PinLayoutHelper.h"
#include "model/entities/Templates.h"
#include "tests/match_rules/Matches.h"

/// The throws of one player's match.
struct ThrownSeries {
    struct Throw {
        int32_t Left = 0; ///< The number of pins that stand after it.
        int32_t FamePoints = 0;
    };
    std::vector<Throw> Throws;

    /// Gives the next turn of the player, who has made this many throws.
    Shared::Messages::AddPlayerTurnRequest Turn(const Orvel::Match::MatchModule& match, const Engine::Text& id,
                                                size_t made) const
    {
        const Throw thrown = made < Throws.size() ? Throws[made] : Throws.back();
        auto turn = TestMatches::Throw(match, id.Str().c_str(), thrown.Left);
        turn.Data->FamePoints = thrown.FamePoints;
        return turn;
    }
};

/// Throws for players and their opponents. The first matches of each strength are thrown on the lane, and later ones
/// repeat one of them, as ninety days have thousands.
class Bowlers final {
public:
    using MatchMetaData = Shared::Messages::MatchMetaData;
    using PlayerMatch = Shared::Messages::PlayerMatch;
    using PlayerMatchData = Shared::Messages::PlayerMatchData;

    Bowlers() { _templates.Setup(); }

    /// Gives the throws of a player in his room, with the ball and gear that he has there.
    const ThrownSeries& Throw(const Hand& hand, const MatchMetaData& player)
    {
        const auto& stats = *player.PlayerRpgCharacteristics;
        const int gear = static_cast<int>(stats.Accuracy + stats.Speed + stats.Loft) / 30;
        auto& played = _byHand[{hand.Name, player.RoomId, gear}];
        return played.size() < MATCHES ? played.emplace_back(ThrowByHand(hand, player)) : Any(played);
    }

    /// Plays an opponent's match, as `LocalServer::Alley::Play` does.
    void PlayRival(const std::shared_ptr<PlayerMatchData>& player, const ILogger& logger, std::mt19937& random)
    {
        auto& played = _byRating[player->MetaData->PlayerData->Rating / 250];
        if (played.size() < MATCHES) {
            LocalServer::Alley::Play(player, logger, random);
            played.emplace_back();
            for (const auto& thrown : player->MetaData->MatchData->Throws)
                if (thrown->GetScore() >= 0)
                    played.back().Throws.push_back({thrown->EndPinsUp.Count(), thrown->FamePoints});
            return;
        }
        const ThrownSeries& series = Any(played);
        const Engine::Text id = PlayerMatch(*player).Id();
        const auto match = Orvel::Match::MatchModule::Create({player}, {logger});
        for (size_t made = 0; !match->IsMatchCompleted(id); ++made) {
            const auto turn = series.Turn(*match, id, made);
            match->AddPlayerTurn(&turn, id);
        }
    }

private:
    static constexpr size_t MATCHES = 64;

    const ThrownSeries& Any(const std::vector<ThrownSeries>& played)
    {
        return played[static_cast<size_t>(_lane.Random.Below(static_cast<int>(played.size())))];
    }

    ThrownSeries ThrowByHand(const Hand& hand, const MatchMetaData& data)
    {
        using namespace Shared::Messages;
        const auto& rooms = Client::ConfigLocator::GetTypedConfig<Configs::RoomsConfig>()->RoomsGame;
        const Configs::RoomGame& room =
            **std::ranges::find(rooms, data.RoomId, [](const auto& one) { return one->RoomId; });
        const PlayerRpgCharacteristics& stats = *data.PlayerRpgCharacteristics;
        const auto of = [](float stat) { return static_cast<int32_t>(stat); };
        const float swing =
            room.AccuracyMultiplier * Convert::AccuracyStatToAimAngleMultiplier(of(stats.Accuracy), *_lane.Stats);
        const float focusChance = Convert::ConcentrationStatToFocusChance(of(stats.Concentration), *_lane.Stats);

        Client::PlayerData nobody(_templates);
        Gameplay::TurnContext context;
        Gameplay::FamepointsModule followers(nobody, context, room);
        const auto player = PlayerMatch::Create(data);
        const Engine::Text id = PlayerMatch(*player).Id();
        const auto match = Orvel::Match::MatchModule::Create({player}, {TestMatches::quiet});
        ThrownSeries series;
        while (!match->IsMatchCompleted(id)) {
            const PlayerFrameData turn = match->GetNextTurnForPlayer(id);
            const auto standing = PlayerMatch(*player).Sheet().GetLastThrow().StartPinsUp;
            const auto places = PinLayoutHelper::GetPinLayoutPositions(turn.PinLayout);
            _lane.Lane().Pins().SetPinLayoutPositions(places);
            _lane.Equip(room, HeaviestBall(*match, id, data), of(stats.Loft));
            _lane.SetUp(standing);
            Thrown thrown{.Speed = Convert::SpeedStatToSpeed(of(stats.Speed), *_lane.Stats),
                          .Start = standing.Count() == Constants::PIN_COUNT ? Constants::THROW_START_ASIDE
                                                                            : PlaceFor(standing, places),
                          .Loft = of(stats.Loft),
                          .Power = _lane.Parameters.AimOverpowerMaxMultiplier};
            thrown = _lane.ByHand(hand, thrown, swing);
            if (_lane.Random.Value() < focusChance)
                thrown.Degrees = 0.0f;
            _lane.Throw(thrown);
            for (float seconds = 0.0f; seconds < 15.0f && !_lane.Lane().IsOver();
                 seconds += Engine::Clock::FIXED_STEP_SECONDS)
                _lane.Lane().Step();

            series.Throws.push_back({_lane.Lane().Pins().GetPinsUpIndices().Count()});
            const auto replay = series.Turn(*match, id, series.Throws.size() - 1);
            context.FamePoints = followers.CalculateFPValue(Gameplay::FamePointsValuesTypes::Toss, 100.0f)
                + followers.CalculateFPValue(Gameplay::FamePointsValuesTypes::Accuracy,
                                             Gameplay::FamepointsModule::GetAccurancyProgress(StatusOf(thrown)));
            followers.FinalizeFamePoints(
                Gameplay::ThrowHelper::GetReplayResult(*replay.Data, turn, match->GetMatchFrameInfosForPlayer(id)));
            series.Throws.back().FamePoints = context.FamePoints;
            match->AddPlayerTurn(&replay, id);
        }
        return series;
    }

    int32_t HeaviestBall(const Orvel::Match::MatchModule& match, const Engine::Text& id,
                         const MatchMetaData& data) const
    {
        using Shared::Messages::Entities::Templates::BallTemplate;
        int32_t heaviest = 0;
        for (const Engine::Text& ball : match.GetBallsForThrow(id, id))
            for (const auto& state : data.PlayerData->Rackspot->BallsState)
                if (state->BallTemplateId == ball)
                    heaviest = std::max(heaviest,
                                        static_cast<int32_t>(_templates.GetCastedTemplateById<BallTemplate>(ball.Str())
                                                                 ->GetLevelParam(state->Level)
                                                                 ->Weight));
        return heaviest;
    }

    /// Gives the place from which a straight ball meets most of the pins, right in their middle.
    static float PlaceFor(const Engine::List<int32_t>& standing, const std::vector<Engine::Vector3>& places)
    {
        constexpr float REACH = 0.14f, WIDEST = 0.46f, STEP = 0.02f;
        float best = 0.0f, most = -1.0f;
        for (float start = -WIDEST; start <= WIDEST; start += STEP) {
            float met = 0.0f;
            for (const int32_t pin : standing)
                if (const float aside = std::abs(places[static_cast<size_t>(pin)].x - start); aside < REACH)
                    met += 1.0f - aside;
            if (met > most) {
                most = met;
                best = start;
            }
        }
        return best;
    }

    Gameplay::SlingshotThrowStatus StatusOf(const Thrown& thrown) const
    {
        const float aim = std::abs(thrown.Degrees) * _lane.Parameters.AimThrowDirectionChangeAngle
            / _lane.Parameters.ThrowMappedDirectionAngle;
        return aim == 0.0f                                      ? Gameplay::SlingshotThrowStatus::Perfect
            : aim <= _lane.Parameters.ThrowNiceStatusClampAngle ? Gameplay::SlingshotThrowStatus::Nice
                                                                : Gameplay::SlingshotThrowStatus::Good;
    }

    PlayersLane _lane;
    Client::EntityTemplatesHolder _templates;
    std::map<std::tuple<std::string_view, int32_t, int>, std::vector<ThrownSeries>> _byHand;
    std::map<int32_t, std::vector<ThrownSeries>> _byRating;
};
