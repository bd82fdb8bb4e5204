#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <random>
#include <stdexcept>
#include <string>
#include <vector>

#include "local_server/Alley.h"
#include "local_server/GameData.h"
#include "local_server/Player.h"
#include "model/BaseMessage.h"

namespace LocalServer {

using Shared::Messages::ErrorType;

/// Refuses a request that the rules do not allow. The phone gets the error as the answer, and the player stays as
/// before.
struct Refusal : std::runtime_error {
    Refusal(ErrorType type, const std::string& message)
        : std::runtime_error(message)
        , Type(type)
    {
    }
    ErrorType Type;
};

inline constexpr int64_t DAY = 24 * 3600; ///< seconds
inline int64_t NextMidnight(int64_t now) { return (now / DAY + 1) * DAY; }
inline constexpr int64_t FIRST_SEASON = 1704067200; ///< 2024-01-01

/// One request of a player who signed in, while it is answered.
struct Call {
    const GameData& Data;
    LocalServer::Player& Player;
    const Json& Request;
    int64_t Now; ///< The present time in Unix seconds.
    int64_t& TimeWarp; ///< The seconds by which the server's clock is ahead, for tests.
    std::mt19937& Random;
    bool Events; ///< This and the next value are those of the server's options.
    bool SeasonPass;
    /// The messages that are sent after the answer, by class.
    std::vector<std::pair<std::string, Json>> Pushes;
    /// Whether the phone has heard of the match that the player is in. Another window of the game may have begun it.
    bool KnowsMatch = true;
    bool KnowsPrices = true; ///< Whether the phone has the present configs. The data may have changed since it asked.
    bool MovesQuests = true; ///< Whether quests move. They do not while boxes are opened that the player never touched.

    /// Throws an opponent's match. Whoever has thousands of matches to play may know a shorter way.
    std::function<decltype(Alley::Play)> PlayRival = &Alley::Play;

    int Draw(int first, int last)
    {
        if (last < first)
            throw std::runtime_error("There is nothing to draw from");
        return std::uniform_int_distribution(first, last)(Random);
    }
};

/// Answers whether something that lasts for so many seconds still runs. An end more than a day too far away is one that
/// the machine's clock has set while it was ahead, and nobody waits for it. A clock that shows a time before the first
/// season has lost it, and ends nothing.
inline bool IsRunning(const Call& call, int64_t end, int64_t length)
{
    return call.Now < end && (end <= call.Now + length + DAY || call.Now < FIRST_SEASON);
}

/// Gives what the answer says beside the changed components, which come by themselves. It is null when there is nothing
/// more to say.
using Answer = Json (*)(Call& call);
/// The functions by the request's class. The answer is of the class of the same name, except for the turns of a match.
using Answers = std::map<std::string, Answer>;

Answers SessionAnswers();
Answers ItemAnswers();
Answers ProgressAnswers();
Answers EventAnswers();
Answers MatchAnswers();
/// Resumes the match that the player was in when the server ended, or whose result he may not have seen.
void ResumeMatch(Player& player);
/// Forgets the result of a match, which is told again whenever it is asked for until the player goes on to something
/// else.
void ForgetResult(Player& player);
Answers CheatAnswers();

} // namespace LocalServer
