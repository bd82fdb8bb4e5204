/*
 * Tweens a share from 0 to 1 and writes the sum in between to the label as currency.
 */
#include "ui/widgets/CountMoney.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Label.h"
#include "ui/windows/UIUtils.h"

namespace UISystem {

std::shared_ptr<Engine::Tween> CountMoney(Engine::Label& label, uint64_t from, uint64_t to, float seconds)
{
    const auto write = [label = Engine::Ref(&label), from, to](float share) {
        // The difference is taken in doubles because it may be negative: from 100 to 40, a share
        // of 0.5 gives 70.
        const double sum = static_cast<double>(from) + (static_cast<double>(to) - static_cast<double>(from)) * share;
        // A double cannot hold every large sum exactly, so the last step writes the target itself.
        label->SetText(UIUtils::CurrencyFormat(share < 1.0f ? static_cast<uint64_t>(sum) : to));
    };
    const auto counting = Engine::ChangeTo<float>({}, write, 1.0f, seconds);
    counting->From(0.0f).SetOwner(label);
    return counting;
}

} // namespace UISystem
