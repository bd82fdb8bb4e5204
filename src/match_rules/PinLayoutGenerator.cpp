/*
 * Builds a match's list of pin layouts in one of two ways: from a fixed sequence, sorted by its
 * order numbers, or by drawing from a room's candidates. The drawn list picks its first and fourth
 * layouts freely and steers the others so that the average weight stays near the target. Both ways
 * end in ToMatch, which looks up the pattern for an id.
 */
#include "match_rules/PinLayoutGenerator.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <span>
#include <stdexcept>
#include <vector>

#include "engine/base/Format.h"
#include "foundation/Logger.h"
#include "match_rules/PcgRandom.h"
#include "model/Lookups.h"
#include "model/match/Constants.h"
#include "model/match/PinLayouts.h"
#include "model/match/Rooms.h"

namespace Shared::Messages {
namespace {

using Configs::RoomPinLayout;
using Candidates = std::vector<const RoomPinLayout*>;

constexpr float TARGET_WEIGHT = 50.0f;

std::shared_ptr<MatchPinLayout> ToMatch(const Text& id, const Configs::PinLayoutConfig& config)
{
    const auto layout = std::make_shared<MatchPinLayout>();
    layout->Id = id;
    // The id must be among the config's layouts, as the entry found is read at once.
    layout->Layout = GetBy(config.Layouts, &Configs::PinLayout::Id, id)->Pattern;
    return layout;
}

/// Every candidate has the same share of the numbers from 0 to 1.
const RoomPinLayout& Pick(const Candidates& candidates, double drawn)
{
    if (candidates.empty())
        throw std::runtime_error("Can not select pin layout!!!");
    // With four candidates each share is 0.25, so a drawn 0.6 passes 0.25 and 0.5 and takes the
    // third.
    const float share = 1.0f / static_cast<float>(candidates.size());
    float sum = 0.0f;
    for (const RoomPinLayout* candidate : candidates) {
        sum += share;
        if (drawn <= sum)
            return *candidate;
    }
    // The shares of 12 candidates, for one, add up to a little less than 1.
    return *candidates.back();
}

const RoomPinLayout& PickFitting(Candidates ordered, double drawn, float weight, int count, std::string& log)
{
    // The count must be at least 1, which holds because the first layout is picked freely.
    const float average = weight / static_cast<float>(count);
    log +=
        Engine::Format("Selecting best for current avg weight {0} items count {1} current weight {0}", average, count);
    // The candidates arrive lightest first. Turning them round does not change which of them tie
    // below, only which one a given drawn number takes.
    if (average < TARGET_WEIGHT)
        std::ranges::reverse(ordered);

    Candidates best;
    int bestDelta = 0;
    for (const RoomPinLayout* candidate : ordered) {
        // This is the average as it would be with the candidate added. For a weight of 40 after
        // one layout, candidates of 59, 60 and 61 give 49.5, 50 and 50.5. All round to 50 in the
        // default rounding mode, so they tie with a delta of 0.
        const float next = (candidate->Weight + weight) / static_cast<float>(count + 1);
        const float rounded = std::nearbyint(next);
        const int delta = static_cast<int>(std::abs(TARGET_WEIGHT - rounded));
        log += Engine::Format("{0}({1}) - {2}({3}) delta: {4};", candidate->LayoutID, candidate->Weight, rounded, next,
                              delta);
        // A closer candidate throws out those gathered so far and is then added by the next check,
        // which also collects ties.
        if (best.empty() || delta < bestDelta) {
            best.clear();
            bestDelta = delta;
        }
        if (delta == bestDelta)
            best.push_back(candidate);
    }
    const RoomPinLayout& picked = Pick(best, drawn);
    log += Engine::Format("Selected {0} - {1}", picked.LayoutID, picked.Weight);
    return picked;
}

} // namespace

List<Text> RandomPinLayoutGenerator::GetLayoutIds(const Configs::PinLayoutSequence& sequence)
{
    auto ordered = sequence.Layouts.Items();
    std::erase(ordered, nullptr);
    // Null entries had to go before this, since the sort reads each one. Entries with the same
    // order number keep their places.
    std::ranges::stable_sort(ordered, {}, [](const auto& entry) { return entry->Order; });
    List<Text> ids = EMPTY;
    for (const auto& entry : ordered)
        ids.push_back(entry->Value);
    return ids;
}

MatchPinLayouts RandomPinLayoutGenerator::GeneratePinLayouts(const Configs::PinLayoutSequence& sequence,
                                                             const Configs::PinLayoutConfig& layoutConfig)
{
    MatchPinLayouts layouts = EMPTY;
    for (const Text& id : GetLayoutIds(sequence))
        layouts.push_back(ToMatch(id, layoutConfig));
    return layouts;
}

MatchPinLayouts PinLayoutGenerator::GeneratePinLayouts(const List<std::shared_ptr<RoomPinLayout>>& pinLayouts,
                                                       const Configs::PinLayoutConfig& layoutConfig,
                                                       const ILogger* logger)
{
    Candidates ordered;
    for (const auto& candidate : pinLayouts)
        if (candidate)
            ordered.push_back(candidate.get());
    std::ranges::stable_sort(ordered, {}, &RoomPinLayout::Weight);

    Orvel::Vesk::Common::Misc::PcgRandom random;
    MatchPinLayouts layouts = EMPTY;
    float weight = 0.0f;
    std::string log = "[GeneratePinLayouts]";
    for (int i = 0; i < Constants::PIN_LAYOUT_MAX_COUNT; ++i) {
        const double drawn = random.GetDouble();
        const bool isFree = i == 0 || i == 3;
        // Here i is also the number of layouts picked so far, which PickFitting needs for the
        // average. An empty candidate list already throws in the first round.
        const RoomPinLayout* picked = isFree ? &Pick(ordered, drawn) : &PickFitting(ordered, drawn, weight, i, log);
        if (isFree)
            log += Engine::Format("Selected distributed random (1 and 4): {0} - {1}", picked->LayoutID, picked->Weight);
        weight += picked->Weight;
        log += Engine::Format("New avg weight {0}", weight / static_cast<float>(i + 1));
        layouts.push_back(ToMatch(picked->LayoutID, layoutConfig));
    }
    if (logger)
        logger->Log(log);
    return layouts;
}

} // namespace Shared::Messages
