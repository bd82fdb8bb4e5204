#pragma once

#include "engine/base/Ref.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"

namespace UISystem {

/// Where prizes fly to: the counters of the menu's top bar. All are none while the bar is hidden.
struct MetaMenuObjectProvider {
    Engine::Ref<Engine::Rectangle> SilverCoinRoot;
    Engine::Ref<Engine::Rectangle> GoldCoinRoot;
    Engine::Ref<Engine::Rectangle> RatingRoot;
    Engine::Ref<Engine::Label> LblSilver;
    Engine::Ref<Engine::Label> LblRating;
};

} // namespace UISystem
