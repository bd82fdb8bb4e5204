/*
 * Writes a sum of money into a label and, for a prize, lets it count up while a swarm flies to the
 * icon. Attach has to come first, since the other methods do nothing visible without its objects.
 * FlyIn starts the flight and then CountUp, which goes through Show to stop an older count.
 */
#include "screens/meta/MoneyCounter.h"

#include <algorithm>

#include "engine/ui/Label.h"
#include "ui/windows/UIUtils.h"

namespace UISystem {

namespace {

constexpr float COUNT_SECONDS = 0.8f;
constexpr float FLIGHT_SECONDS = 0.7f; ///< until the first of a swarm arrives

} // namespace

void MoneyCounter::Attach(Engine::Label& label, const Engine::Rectangle& icon, CoinFlow& flow)
{
    _label = label;
    _icon = icon;
    _flow = flow;
}

void MoneyCounter::Show(uint64_t sum)
{
    if (_counting)
        _counting->Kill();
    if (_label)
        _label->SetText(UIUtils::CurrencyFormat(sum));
}

void MoneyCounter::CountUp(uint64_t from, uint64_t to, float delay)
{
    Show(std::min(from, to));
    // When the sum does not rise, Show has already written the final value, the smaller of the
    // two.
    if (!_label || from >= to)
        return;
    const auto write = [label = _label, from, to](float share) {
        const auto more = static_cast<uint64_t>(static_cast<double>(to - from) * share);
        // The end is written exactly, free of rounding: from 100 to 300, a share of 0.5 gives 200
        // and a share of 1 gives 300.
        label->SetText(UIUtils::CurrencyFormat(share < 1.0f ? from + more : to));
    };
    _counting = Engine::ChangeTo<float>([] { return 0.0f; }, write, 1.0f, COUNT_SECONDS);
    _counting->SetOwner(*_label).SetDelay(delay);
}

void MoneyCounter::FlyIn(uint64_t prize, uint64_t sum, Engine::Vector3 from)
{
    if (prize == 0 || !_flow || !_icon)
        return;
    Fly(*_flow, _type, from, _icon->WorldCenter());
    // The min keeps the unsigned start from wrapping: a sum of 50 with a prize of 80 counts from
    // 0.
    CountUp(sum - std::min(sum, prize), sum, FLIGHT_SECONDS);
}

} // namespace UISystem
