#pragma once

#include <cstdint>
#include <memory>

namespace Engine {
class Label;
class Tween;
} // namespace Engine

namespace UISystem {

/// Lets an amount of money on a label run from one sum to another.
std::shared_ptr<Engine::Tween> CountMoney(Engine::Label& label, uint64_t from, uint64_t to, float seconds);

} // namespace UISystem
