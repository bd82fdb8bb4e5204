/*
 * Shows a sum of money, counts it up to a larger one, and sends coins flying to its icon.
 */
#include "screens/menu/MoneyCounter.h"

#include <algorithm>

#include "engine/ui/Label.h"
#include "ui/widgets/CountMoney.h"
#include "ui/windows/UIUtils.h"

namespace UISystem {

namespace {

constexpr float COUNT_SECONDS = 0.8f;
constexpr float FLIGHT_SECONDS = 0.7f; ///< The seconds until the first coin of a swarm arrives.

} // namespace

void MoneyCounter::Attach(Engine::Label& label, const Engine::Rectangle& icon, CoinFlow& flow)
{
    _label = label;
    _icon = icon;
    _flow = flow;
}

void MoneyCounter::Show(uint64_t sum)
{
    // A count still running would overwrite the new text.
    if (_counting)
        _counting->Kill();
    if (_label)
        _label->SetText(UIUtils::CurrencyFormat(sum));
}

void MoneyCounter::CountUp(uint64_t from, uint64_t to)
{
    // The lower sum stands there while the coins fly.
    Show(std::min(from, to));
    if (!_label || from >= to)
        return;
    _counting = CountMoney(*_label, from, to, COUNT_SECONDS);
    _counting->SetDelay(FLIGHT_SECONDS);
}

void MoneyCounter::FlyIn(uint64_t prize, uint64_t sum, Engine::Vector3 from)
{
    if (prize == 0 || !_flow || !_icon)
        return;
    Fly(*_flow, _type, from, _icon->WorldCenter());
    // Counts from 70 to 100 for a prize of 30; a prize above the sum starts at 0 instead of
    // wrapping around.
    CountUp(sum - std::min(sum, prize), sum);
}

} // namespace UISystem
