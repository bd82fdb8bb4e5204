/*
 * Builds ready-made matches and the next valid turn for them, so that tests can play without
 * writing out pins, layouts and balls. `TwoPlayers` joins two `Player` records into a module, and
 * `Throw` reads that module to make a request, which the test then passes to `AddPlayerTurn`.
 * `Throw` changes nothing itself, so calling it twice without adding the turn gives the same throw
 * again.
 */
#pragma once

#include <memory>
#include <vector>

#include "foundation/Logger.h"
#include "match_rules/MatchModule.h"
#include "match_rules/PlayerMatch.h"
#include "tests/match_rules/Throws.h"

/// Makes whole matches of recorded throws.
namespace TestMatches {

using namespace Orvel::Match;

// One object for all tests that include this header. It lives as long as the program, so a match
// may refer to it.
inline const struct QuietLogger final : ILogger {
    void Log(std::string_view) const override { }
    void LogError(std::string_view) const override { }
    void LogWarning(std::string_view) const override { }
    void LogException(const std::exception&) const override { }
} quiet;

// The order of `balls` is the order of the rack, and the first ones are offered first.
inline std::shared_ptr<PlayerMatchData> Player(const char* id, const std::vector<const char*>& balls = {"x", "y", "z"})
{
    const auto profile = std::make_shared<ShortPlayerData>();
    profile->PlayerId = id;
    for (const char* ball : balls) {
        profile->Rackspot->BallsState.push_back(
            std::make_shared<ShortPlayerData::PlayerRackspotState::MatchBallState>());
        profile->Rackspot->BallsState.back()->BallTemplateId = ball;
    }
    return PlayerMatch::Create(4, ControlType::Slingshot, profile, std::make_shared<PlayerRpgCharacteristics>(), EMPTY,
                               "");
}

inline std::shared_ptr<MatchModule> TwoPlayers(IMatchAnalytic* events = nullptr,
                                               const ISerializer* serializer = nullptr)
{
    return MatchModule::Create({Player("a"), Player("b")}, {quiet, events, serializer});
}

/// Makes the turn that the module expects next in this player's view, thrown so that `left` pins stand.
inline AddPlayerTurnRequest Throw(const MatchModule& match, const char* viewer, int32_t left)
{
    const PlayerFrameData next = match.GetNextTurnForPlayer(viewer);
    // The last throw on the sheet is the one that waits, so its starting pins are those that stand
    // now.
    const auto standing = PlayerMatch(*match.GetPlayerMatchData(next.PlayerID)).Sheet().GetLastThrow().StartPinsUp;
    AddPlayerTurnRequest request;
    // `left` is capped by what stands: asking for 5 when 3 stand leaves all 3, which is a miss.
    request.Data = TestThrows::Replay(next.PlayerID, next.Frame, next.Throw, standing,
                                      TestThrows::FirstOf(standing, std::min(left, standing.Count())));
    request.Data->PinLayout = next.PinLayout;
    // Needs a rack from which balls are offered, as `front` has no meaning on an empty list.
    request.Data->BallId = match.GetBallsForThrow(viewer, next.PlayerID).front();
    return request;
}

} // namespace TestMatches
