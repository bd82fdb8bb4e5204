#pragma once

#include "engine/base/Geometry.h"
#include "engine/scene/Fields.h"

namespace Engine {
class Rectangle;
}

namespace UISystem {

/// Keeps a rectangle of its canvas clear of the phone's rounded corners and camera holes.
class CanvasHelper final : public Engine::Behaviour {
public:
    Engine::Ref<Engine::Rectangle> SafeAreaRect;

    /// Gives the scale for things that were drawn for the common screen and are too wide for a narrow one. It is 1 or a
    /// little less.
    static float GetScaleForCurrentAspect();
    /// Gives the safe part of a canvas of this size. When all of it is safe, the answer is 0, 0, 1, 1.
    static Engine::Rect SafeShares(Engine::Vector2 pixels);

    void OnStart() override { FitSafeArea(); }
    void OnUpdate() override;

    FIELDS(OPTIONAL(SafeAreaRect))

private:
    void FitSafeArea();

    Engine::Rect _lastSafeArea;
};

} // namespace UISystem
