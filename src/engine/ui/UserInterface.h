#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/Object.h"
#include "engine/ui/DrawList.h"

namespace Engine {

class Afterimage;
class Canvas;
class DrawOrder;
class LayoutQueue;
class Overlay;
class PointerRouter;
class Rectangle;
class SceneObject;

/// Counts the work since the start. A frame in which nothing changes adds to none of these numbers.
struct UiWork {
    int64_t Orders = 0; ///< Counts how often the order of all graphics was found anew.
    int64_t Layouts = 0; ///< Counts the objects whose layout was worked out.
    int64_t Texts = 0; ///< Counts the texts that were set into lines.
    int64_t Meshes = 0; ///< Counts the graphics whose triangles were made.
};

/// The user interface of a world. It tells pointer events, places rectangles, sets texts and makes the list to be
/// drawn, each at its place in the frame.
class UserInterface final : public Object {
public:
    /// Gives the user interface of the current world, which begins with the first call.
    static UserInterface& Current();
    ~UserInterface();

    /// Lists everything that is seen now. It is asked once for each picture, after the layout.
    const DrawList& Draw();

    /// Gives the graphics that hide all behind them at this moment. It tells before the list is made what need not be
    /// drawn for it.
    std::vector<DrawCover> Covers();

    /// Has a window fade away which is about to be switched off. Some parts of it shrink.
    void LeaveImage(const SceneObject& window, const std::vector<const Rectangle*>& shrinking);

    const UiWork& Work() const { return _work; }

    // --- For the parts of the user interface

    void Add(Canvas& canvas);
    void Remove(Canvas& canvas);
    /// Tells that something is drawn in another order, or no more, or for the first time.
    static void OnStructureChanged();

    UiWork& CountWork() { return _work; }
    DrawOrder& Order() { return *_order; }
    LayoutQueue& Layouts() { return *_layouts; }
    Engine::Overlay& Overlay() { return *_overlay; }
    /// Gives the canvases that run.
    const std::vector<Canvas*>& Canvases() const { return _canvases; }

private:
    UserInterface();

    void UpdateLayout();
    void UpdateMeshes();

    std::vector<Canvas*> _canvases;
    std::unique_ptr<DrawOrder> _order;
    std::unique_ptr<LayoutQueue> _layouts;
    std::unique_ptr<PointerRouter> _pointers;
    std::unique_ptr<Engine::Overlay> _overlay;
    std::vector<std::unique_ptr<Afterimage>> _images;
    DrawList _list;
    UiWork _work;
};

} // namespace Engine
