#pragma once

#include <cstdint>

#include "engine/base/Ref.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"

namespace UISystem {

/// The places that prizes fly to: the counters of the menu's top bar. All are null while the bar is hidden.
struct MetaMenuObjectProvider {
    Engine::Ref<Engine::Rectangle> SilverCoinRoot;
    Engine::Ref<Engine::Rectangle> GoldCoinRoot;
    Engine::Ref<Engine::Rectangle> RatingRoot;
    Engine::Ref<Engine::Label> LblSilver;
    Engine::Ref<Engine::Label> LblRating;
};

/// The interface of the window that shows the player's money. Whoever has handed out a prize finds it in the window
/// pool, unless the menu is away.
class IMoneyCounters {
public:
    /// Lets money fly in that the player owns already.
    virtual void FlyIn(uint64_t silver, uint64_t gold) = 0;
    /// Leaves out what still lies in boxes.
    virtual void ShowCollected() = 0;
    /// Money is on its way to a counter, or is being counted there.
    virtual bool IsCounting() const = 0;

protected:
    ~IMoneyCounters() = default;
};

} // namespace UISystem
