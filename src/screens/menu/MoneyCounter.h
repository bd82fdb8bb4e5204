#pragma once

#include <cstdint>
#include <memory>

#include "engine/motion/Tween.h"
#include "ui/widgets/ItemFlow.h"

namespace Engine {
class Label;
class Rectangle;
} // namespace Engine

namespace UISystem {

/// The counter of the player's silver, or gold, in the menu's top bar. It counts up to more, and prizes fly to it.
class MoneyCounter final {
public:
    using FlowType = ItemFlowController::FlowType;

    explicit MoneyCounter(FlowType type)
        : _type(type)
    {
    }

    void Attach(Engine::Label& label, const Engine::Rectangle& icon, CoinFlow& flow);
    void Show(uint64_t sum);
    /// Counts up to a sum, beginning when the first of the coins arrives that fly here from wherever they were won or
    /// bought. A smaller sum is shown at once.
    void CountUp(uint64_t from, uint64_t to);
    /// Lets a part of the sum fly in from a place in the world.
    void FlyIn(uint64_t prize, uint64_t sum, Engine::Vector3 from);
    bool IsCounting() const { return _counting && _counting->IsPlaying(); }

private:
    const FlowType _type;
    Engine::Ref<Engine::Label> _label;
    Engine::Ref<const Engine::Rectangle> _icon;
    Engine::Ref<CoinFlow> _flow;
    std::shared_ptr<Engine::Tween> _counting;
};

} // namespace UISystem
