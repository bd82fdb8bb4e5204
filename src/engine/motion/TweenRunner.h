#pragma once

#include <memory>
#include <vector>

#include "engine/base/Event.h"

namespace Engine {

class Tween;

/// Moves on all tweens of a world that play by themselves, once a frame, before animators and particles.
class TweenRunner final : public Object {
public:
    static TweenRunner& Current();
    /// Raised in each frame for everything else that moves. By then tweens have done their part.
    static UniqueEvent<>& AfterTweens();

    void Add(std::shared_ptr<Tween> tween) { _tweens.push_back(std::move(tween)); }

private:
    void Step();

    std::vector<std::shared_ptr<Tween>> _tweens;
};

} // namespace Engine
