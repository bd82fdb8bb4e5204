/*
 * Runs the user interface by hanging its steps on phases of the world's frame: pointers, layout,
 * then meshes and overlay, and the end of input. Canvases enter and leave through Add and Remove,
 * which mark the draw order as old so that it is found anew. Draw brings the meshes up to date
 * once more and fills one list, which all callers share.
 */
#include "engine/ui/UserInterface.h"

#include "engine/base/Scratch.h"
#include "engine/scene/Guarded.h"
#include "engine/scene/World.h"
#include "engine/ui/Afterimage.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/DrawOrder.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Input.h"
#include "engine/ui/LayoutQueue.h"
#include "engine/ui/Overlay.h"
#include "engine/ui/PointerRouter.h"

namespace Engine {

UserInterface::UserInterface()
    : _order(std::make_unique<DrawOrder>(_work.Orders))
    , _layouts(std::make_unique<LayoutQueue>(_work.Layouts))
    , _pointers(std::make_unique<PointerRouter>())
    , _overlay(std::make_unique<Engine::Overlay>())
{
}

// The destructor stands here because the header merely declares the types that the unique pointers
// delete.
UserInterface::~UserInterface() = default;

UserInterface& UserInterface::Current()
{
    static Ref<UserInterface> current;
    if (!current) {
        // The callbacks below share ownership of the object, so it lives at least as long as the
        // world keeps them.
        const std::shared_ptr<UserInterface> made(new UserInterface);
        current = *made;
        World& world = World::Current();
        world.At(FramePhase::Pointer).Add([made] { made->_pointers->Step(); });
        world.At(FramePhase::Layout).Add([made] { made->UpdateLayout(); });
        world.At(FramePhase::Labels).Add([made] {
            made->UpdateMeshes();
            made->_overlay->Run();
        });
        world.At(FramePhase::EndOfFrame).Add([] { Input::EndFrame(); });
    }
    return *current;
}

void UserInterface::Add(Canvas& canvas)
{
    _canvases.push_back(&canvas);
    _order->MarkOld();
}

void UserInterface::Remove(Canvas& canvas)
{
    std::erase(_canvases, &canvas);
    _order->MarkOld();
}

void UserInterface::OnStructureChanged() { Current()._order->MarkOld(); }

void UserInterface::LeaveImage(const SceneObject& window, const std::vector<const Rectangle*>& shrinking)
{
    const Canvas* canvas = Canvas::Of(window);
    // The window must still be active when this is called. After it was switched off, no image is
    // left.
    if (!canvas || !window.IsActive())
        return;
    _images.push_back(std::make_unique<Afterimage>(canvas->Root()));
    _order->Keep(_canvases, window, shrinking, *_images.back());
}

void UserInterface::UpdateLayout()
{
    std::erase_if(_images, [](const auto& image) { return image->IsOver(); });
    // The canvases are fitted before the queue runs, so that layouts are worked out with the new
    // sizes.
    Scratch canvases(_canvases);
    for (Canvas* canvas : *canvases)
        canvas->Fit();
    _layouts->Run();
}

void UserInterface::UpdateMeshes()
{
    // A listener that hears of a new text may change another one that comes before it.
    constexpr int MAX_ROUNDS = 4;
    // Each round asks again for old meshes and ends the work when there are none. After the last
    // round, whatever is still old waits for the next call, so listeners that keep changing each
    // other cannot hang the frame.
    for (int round = 0; round < MAX_ROUNDS; ++round) {
        const std::vector<Ref<Graphic>> old = _order->OldMeshes(_canvases);
        if (old.empty())
            return;
        for (const Ref<Graphic>& graphic : old)
            if (graphic)
                graphic->UpdateMeshes();
    }
}

std::vector<DrawCover> UserInterface::Covers() { return _order->Covers(_canvases); }

const DrawList& UserInterface::Draw()
{
    // Something may have changed since the Labels phase, so the meshes are looked at again.
    UpdateMeshes();
    _order->List(_canvases, _list);
    // Afterimages come after all canvases and the overlay after them, so that each is drawn over
    // what precedes it.
    for (const auto& image : _images)
        image->AppendTo(_list);
    _overlay->AppendTo(_list);
    return _list;
}

} // namespace Engine
