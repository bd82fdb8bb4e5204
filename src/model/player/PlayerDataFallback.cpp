/*
 * Checks the ranges and lists from which a fallback profile is filled, and draws random values
 * from them. A failed check leaves as std::invalid_argument rather than as a false answer, so the
 * first bad member ends it. The draws do not call Validate; an integer range without width, an
 * empty gear list and a short supply of balls are handled where they are drawn.
 */
#include "model/player/PlayerDataFallback.h"

#include <stdexcept>
#include <utility>

#include "engine/base/Format.h"
#include "engine/base/Random.h"

namespace Shared::Messages::Entities {

namespace {

constexpr size_t SHOWN_BALLS = 6;

template <class Pair>
bool HasOrder(const Pair& pair, bool inOrder, std::string_view name)
{
    if (!inOrder)
        throw std::invalid_argument(Engine::Format("Min {0} > Max {1} {2}", pair.Min, pair.Max, name));
    return true;
}

template <class Pair>
void ValidateRange(const std::shared_ptr<Pair>& range, std::string_view name)
{
    if (!range)
        throw std::invalid_argument(Engine::Format("{0} is missing", name));
    range->Validate(name);
}

} // namespace

// Without a Max above Min the answer is Min, so the pair 5 and 4, which Validate lets through,
// gives 5.
int32_t ProfailMinMaxPair::GetRandValue() const { return Max > Min ? Engine::Random::Shared().Between(Min, Max) : Min; }

// Max is widened to 64 bits before 1 is added, since the largest int32_t would overflow. With Max
// 4, a Min of 5 passes and 6 throws.
bool ProfailMinMaxPair::Validate(std::string_view name) const { return HasOrder(*this, Min <= int64_t{Max} + 1, name); }

float ProfailMinMaxPairFloat::GetRandValue() const { return Engine::Random::Shared().Range(Min, Max); }

bool ProfailMinMaxPairFloat::Validate(std::string_view name) const { return HasOrder(*this, Min <= Max + 1.0f, name); }

bool PlayerDataFallback::Validate() const
{
    ValidateRange(RatingRange, "RatingRange");
    ValidateRange(LifetimeSilver, "LifetimeSilver");
    ValidateRange(LifetimeFollowers, "LifetimeFollowers");
    ValidateRange(Followers, "Followers");
    ValidateRange(GamesPlayed, "GamesPlayed");
    ValidateRange(Winrate, "Winrate");
    ValidateRange(PerfectGame, "PerfectGame");
    ValidateRange(Strikes, "Strikes");
    ValidateRange(Spares, "Spares");
    ValidateRange(LongestWinstreak, "LongestWinstreak");
    ValidateRange(Pins, "Pins");
    ValidateRange(ER, "ER");
    ValidateRange(PlayerCharisma, "Charisma");
    ValidateRange(CommonCollected, "CommonCollected");
    ValidateRange(EpicCollected, "EpicCollected");
    ValidateRange(RareCollected, "RareCollected");
    ValidateRange(ProfieViews, "ProfieViews");

    // This counts entries, with nulls and repeated templates included, so GetRandomBalls may still
    // find fewer than six templates.
    if (Balls.size() < SHOWN_BALLS)
        throw std::invalid_argument("Balls contains less than 6 items");
    const std::pair<const Gear&, std::string_view> gears[] = {
        {Glasses, "Glasses"}, {Shoes, "Shoes"},     {Medallions, "Medallions"},
        {Gloves, "Gloves"},   {Workout, "Workout"}, {Character, "Character"},
    };
    for (const auto& [gear, name] : gears)
        if (gear.empty())
            throw std::invalid_argument(Engine::Format("{0} list empty", name));
    return true;
}

std::shared_ptr<GearInfo> PlayerDataFallback::GetRandGear(const Gear& gears)
{
    return gears.empty() ? nullptr : Engine::Random::Shared().Pick(gears);
}

List<std::shared_ptr<BallInfo>> PlayerDataFallback::GetRandomBalls(const List<std::shared_ptr<BallInfo>>& balls)
{
    Map<Text, List<std::shared_ptr<BallInfo>>> ballsByTemplate;
    for (const auto& ball : balls)
        if (ball)
            ballsByTemplate[ball->TemplateID].push_back(ball);

    Engine::Random& random = Engine::Random::Shared();
    List<std::shared_ptr<BallInfo>> drawn = EMPTY;
    while (drawn.size() < SHOWN_BALLS && !ballsByTemplate.empty()) {
        // The template is drawn before the ball, so three entries of one template do not give it
        // three chances against a template with one.
        const auto sameBalls = ballsByTemplate.begin() + random.Below(static_cast<int>(ballsByTemplate.size()));
        drawn.push_back(random.Pick(sameBalls->second));
        // Removing the template keeps the drawn balls distinct and lets the loop end when
        // templates run out. The key is copied because the original lives in the element being
        // removed.
        ballsByTemplate.Remove(Text(sameBalls->first));
    }
    return drawn;
}

} // namespace Shared::Messages::Entities
