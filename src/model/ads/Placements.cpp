/*
 * Keeps count of the shows a placement has left and of when they are renewed. A daily template
 * needs ParseCooldownHour first, or its renewal falls on midnight. RecalculateShowsLeft refills
 * the shows that are due and ConsumeShow takes them away one at a time; in the ZeroShows mode it
 * is ConsumeShow that starts the cooldown.
 */
#include "model/ads/Placements.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <stdexcept>

#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/base/Number.h"

namespace Shared::Messages::Placements {

using Configs::CooldownMode;
using Configs::PlacementTemplate;

namespace {

/// Halves go away from zero.
int32_t Round(float value) { return Engine::ToInt(std::round(value)); }

int32_t AfterCooldown(int32_t currentTime, const PlacementTemplate& placementConfig)
{
    // Added in double, because the sum could overflow int32_t; 1.5 hours add 5400 seconds.
    return Engine::ToInt(static_cast<double>(currentTime) + Round(placementConfig.CooldownInHours * 3600.0f));
}

/// A daily placement comes back on the next day, even while its hour of today is still ahead.
int32_t NextDailyCooldown(const PlacementTemplate& placementConfig)
{
    const auto [hour, minute] = placementConfig.GetCooldownTime();
    // Date() cuts the time back to midnight, so "10-30" lands 37800 seconds after it. The day
    // comes from the clock, not from the caller's currentTime.
    const DateTime tomorrow = (Engine::Clock::UtcNow() + TimeSpan::FromDays(1)).Date();
    return static_cast<int32_t>(tomorrow.UnixSeconds() + hour * 3600 + minute * 60);
}

} // namespace

void PlacementTemplate::ParseCooldownHour()
{
    if (CooldownMode != CooldownMode::Daily)
        return;
    // A time reads "10-30". Several hyphens in a row count as one.
    std::string_view rest = CooldownTime;
    const auto next = [&rest]() -> std::optional<int32_t> {
        // With no further piece find_first_not_of gives npos, which min turns into the whole
        // length, so rest ends up empty.
        rest.remove_prefix(std::min(rest.find_first_not_of('-'), rest.size()));
        const std::string_view piece = rest.substr(0, rest.find('-'));
        rest.remove_prefix(piece.size());
        return Engine::ParseInt(piece);
    };
    // The two calls must stay in this order, as each takes its piece off rest: "10-30" gives 10
    // and leaves "-30".
    const std::optional<int32_t> hour = next();
    const std::optional<int32_t> minute = next();
    if (!hour || !minute || *hour > 23 || *minute > 59)
        throw std::invalid_argument(Engine::Format("{0} has no cooldown time in \"{1}\"", Id, CooldownTime));
    // Set only after both parts have passed, so a failure keeps the earlier time.
    _hour = *hour;
    _minute = *minute;
}

std::shared_ptr<Placement> Placement::Create(const PlacementTemplate& itemTemplate)
{
    auto placement = std::make_shared<Placement>();
    placement->Id = itemTemplate.Id;
    return placement;
}

void Placement::RecalculateShowsLeft(int32_t currentTime, const PlacementTemplate& placementConfig, float dryRatio)
{
    const bool isFirst = NextCooldown == 0;
    const bool isDue = isFirst || currentTime >= NextCooldown;
    switch (placementConfig.CooldownMode) {
    case CooldownMode::ZeroShows:
        if (isFirst) {
            ResetShowsAndDry(placementConfig, dryRatio);
            // A value other than 0 marks the first count as done; the real cooldown is set by
            // ConsumeShow.
            NextCooldown = currentTime;
        } else if (isDue && ShowsLeft < 1) {
            ResetShowsAndDry(placementConfig, dryRatio);
            // For a dryable placement with MaxShows 3 and a ratio of 1.5 the reset gives 5, cut
            // back to 3 here; the first count above keeps the 5.
            ClampShows(placementConfig);
        }
        return;
    case CooldownMode::Manual:
        return;
    case CooldownMode::Cycled:
        if (isDue) {
            ResetShowsAndDry(placementConfig, dryRatio);
            NextCooldown = AfterCooldown(currentTime, placementConfig);
        }
        return;
    case CooldownMode::Daily:
        if (isDue) {
            ResetShowsAndDry(placementConfig, dryRatio);
            NextCooldown = NextDailyCooldown(placementConfig);
        }
        return;
    }
    throw std::out_of_range(Engine::Format("{0} has the cooldown mode {1}", Id, placementConfig.CooldownMode));
}

void Placement::ConsumeShow(int32_t currentTime, const PlacementTemplate& placementConfig)
{
    --ShowsLeft;
    ClampShows(placementConfig);
    if (placementConfig.CooldownMode == CooldownMode::ZeroShows && ShowsLeft < 1)
        NextCooldown = AfterCooldown(currentTime, placementConfig);
}

void Placement::ResetShowsAndDry(const PlacementTemplate& placementTemplate, float dryRatio)
{
    const int32_t shows = placementTemplate.MaxShows;
    // Five shows at a ratio of 0.5 give 2.5, rounded to 3.
    ShowsLeft = placementTemplate.Dryable ? Round(static_cast<float>(shows) * dryRatio) : shows;
}

void Placement::ClampShows(const PlacementTemplate& placementConfig)
{
    // The lower bound is applied last, so even a negative MaxShows gives 0.
    ShowsLeft = std::max(std::min(ShowsLeft, placementConfig.MaxShows), 0);
}

} // namespace Shared::Messages::Placements
