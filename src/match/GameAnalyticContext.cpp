/*
 * Collects values for each throw of a match and writes them out as text for analytics.
 * UpdateThrowIndex picks the place, the setters write there through Current, and a value that was
 * never set comes out as a dash. FillData gives a list over all places for each key, while
 * FillDataWithLastThrow gives plain values of the chosen throw. The index must therefore be moved
 * before the values of a new throw are set, or they overwrite those of the throw before.
 */
#include "match/GameAnalyticContext.h"

#include <algorithm>

#include "engine/base/Format.h"

namespace Gameplay {

namespace {

constexpr const char* NOTHING = "-";

// Spin passes its own mark for "not set", since -1 is a real spin.
std::string Number(int32_t value, int32_t none = -1) { return value == none ? NOTHING : std::to_string(value); }
std::string Seconds(float value) { return value < 0.0f ? NOTHING : Engine::Format("{0:0.0}", value); }

// A throw holds a single effect, so at most one of the three effect lists shows 1 for it, and the
// others show 0.
std::string Worked(int32_t effect, Client::ExtraEffectType type)
{
    return effect < 0 ? NOTHING : effect == static_cast<int32_t>(type) ? "1" : "0";
}

} // namespace

GameAnalyticContext::Throw& GameAnalyticContext::Current()
{
    const auto place = static_cast<size_t>(std::max(_throwIndex, 0));
    // Each frame has two places, so frame 2, throw 1 lands on 2 * 2 + 1 - 3 = 2. After a strike in
    // frame 1, place 1 is skipped and filled with an unset throw. Growing can move the list, so a
    // reference from here must not be kept.
    if (_throws.size() <= place)
        _throws.resize(place + 1);
    return _throws[place];
}

void GameAnalyticContext::SetThrowAccuracy(SlingshotThrowStatus throwStatus)
{
    // Analytics have always counted the results under these numbers.
    Set(&Throw::Accuracy,
        throwStatus == SlingshotThrowStatus::Good       ? 1
            : throwStatus == SlingshotThrowStatus::Nice ? 0
                                                        : 2);
}

void GameAnalyticContext::SetBallInfo(const Engine::Text& ballId, int32_t ballLevel)
{
    Set(&Throw::BallId, ballId.Str());
    Set(&Throw::BallLevel, ballLevel);
}

void GameAnalyticContext::FillData(Client::AnalyticParameters& data)
{
    // Called for its side effect: the chosen throw gets a place even if nothing was set for it, so
    // the lists are never empty.
    Current();
    using Client::ExtraEffectType;
    const struct {
        const char* Key;
        std::string (*Read)(const Throw&);
    } lists[] = {
        {"pins_down", [](const Throw& t) { return Number(t.PinsDown); }},
        {"ball_id", [](const Throw& t) { return t.BallId.empty() ? NOTHING : t.BallId; }},
        {"ball_lvl", [](const Throw& t) { return Number(t.BallLevel); }},
        {"control_time", [](const Throw& t) { return Seconds(t.TurnDuration); }},
        {"throw_time", [](const Throw& t) { return Seconds(t.AimDuration); }},
        {"spin_throw_value", [](const Throw& t) { return Number(t.Spin, NO_SPIN); }},
        {"accuracy_throw_status", [](const Throw& t) { return Number(t.Accuracy); }},
        {"loft_throw_status", [](const Throw& t) { return Number(t.Loft); }},
        {"crit_work", [](const Throw& t) { return Worked(t.ExtraEffect, ExtraEffectType::Critical); }},
        {"focus_work", [](const Throw& t) { return Worked(t.ExtraEffect, ExtraEffectType::Focus); }},
        {"luck_work", [](const Throw& t) { return Worked(t.ExtraEffect, ExtraEffectType::Luck); }},
    };
    for (const auto& [key, read] : lists) {
        std::string values;
        // An empty text can only mean the first entry, because each reader returns at least a
        // dash. A strike followed by 7 and 2 pins gives "[10;-;7;2]".
        for (const Throw& made : _throws)
            values += (values.empty() ? "" : ";") + read(made);
        data[key] = Engine::Format("[{0}]", values);
    }
}

Client::AnalyticParameters GameAnalyticContext::GetData()
{
    Client::AnalyticParameters data;
    FillData(data);
    return data;
}

void GameAnalyticContext::FillDataWithLastThrow(Client::AnalyticParameters& data) const
{
    const auto place = static_cast<size_t>(std::max(_throwIndex, 0));
    // Nothing is created here, unlike in Current: a place that does not exist yet reads as an
    // unset throw.
    const Throw made = place < _throws.size() ? _throws[place] : Throw();
    data["ball_id"] = made.BallId.empty() ? NOTHING : made.BallId;
    data["control_time"] = Seconds(made.TurnDuration);
    data["throw_time"] = Seconds(made.AimDuration);
    data["accuracy_throw_status"] = Number(made.Accuracy);
    data["loft_throw_status"] = Number(made.Loft);
}

} // namespace Gameplay
