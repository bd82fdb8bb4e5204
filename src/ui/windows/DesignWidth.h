#pragma once

#include <vector>

#include "engine/scene/Fields.h"
#include "engine/ui/Rectangle.h"

namespace UISystem {

/// Fits a window to the phone. The window fills its parent, and is never narrower than the screen that windows are
/// drawn for: on a slimmer screen everything in it gets smaller instead. Backdrops and lists reach the screen's edges,
/// and so do objects that lie along one. Everything else keeps clear of camera holes and of the bar at the foot.
class DesignWidth final : public Engine::Behaviour, public Engine::ISizeListener {
public:
    void OnEnabled() override { Fit(); }
    void OnSizeChanged() override { Fit(); }
    void OnUpdate() override;

    FIELDS(FIELD(_width))

private:
    /// A part that was moved away from the place in its template.
    struct MovedPart {
        Engine::Ref<Engine::Rectangle> Part;
        Engine::Vector2 Min, Max; ///< The anchors of the part on a screen that is safe everywhere.
        Engine::Vector2 MovedMin, MovedMax;
    };

    void Fit();
    void KeepClear(Engine::SceneObject& holder);
    void Move(Engine::Rectangle& part);

    float _width = 1080.0f;
    Engine::Rect _safeArea{0.0f, 0.0f, 1.0f, 1.0f}; ///< The safe area, as shares of the screen.
    std::vector<MovedPart> _moved;
};

} // namespace UISystem
