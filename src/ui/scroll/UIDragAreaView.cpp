#include "ui/scroll/UIDragAreaView.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/Graphic.h"
#include "foundation/Logger.h"
#include "ui/windows/Touchable.h"

using Engine::PointerEvent;
using Engine::SceneObject;
using Engine::Vector2;

namespace UISystem {

Engine::Rectangle& UIDragAreaView::Rectangle() const
{
    return _rectTransform ? *_rectTransform : Engine::Rectangle::Of(*Owner());
}

Vector2 UIDragAreaView::Size() const { return Scale(Rectangle().Size(), static_cast<Vector2>(Owner()->WorldScale())); }

void UIDragAreaView::SetSize(Vector2 newSize)
{
    if (Engine::Rectangle* area = _rectTransform ? _rectTransform.Get() : Engine::Rectangle::Find(Owner()))
        area->SetSizeDelta(newSize);
    else
        Logger::Global().LogWarning("UIDragAreaView.SetSize: _rectTransforn is null");
}

void UIDragAreaView::OnBeginDrag(PointerEvent& event)
{
    if (event.IsUsed || _isDragged)
        return;
    _isDragged = true;
    _beginDragData = event;
    _dragState = DragState::None;
    BeginDragEvent.Raise(event);
}

void UIDragAreaView::OnDrag(PointerEvent& event)
{
    if (event.IsUsed || !_isDragged || event.PointerId != _beginDragData.PointerId)
        return;
    if (_dragState == DragState::None)
        SetupDragState(event);
    if (_dragState == DragState::Allowed)
        DragEvent.Raise(event);
    else if (_nextDragTarget)
        SendTo(*_nextDragTarget, &IDrag::OnDrag, event);
}

void UIDragAreaView::OnEndDrag(PointerEvent& event)
{
    if (event.IsUsed || !_isDragged || event.PointerId != _beginDragData.PointerId)
        return;
    _isDragged = false;
    const Engine::Ref<SceneObject> target = std::exchange(_nextDragTarget, nullptr);
    const DragState state = std::exchange(_dragState, DragState::None);
    if (target)
        SendTo(*target, &IEndDrag::OnEndDrag, event);
    else if (state != DragState::Denied)
        EndDragEvent.Raise(event);
}

void UIDragAreaView::SetupDragState(PointerEvent& event)
{
    // The direction is that of the whole way since the press, as a slow finger trembles more than it moves in one
    // frame.
    const Vector2 way = event.Position - event.PressPosition;
    const auto direction = std::abs(way.x) > std::abs(way.y) ? DragDirection::Horizontal : DragDirection::Vertical;
    if (_allowedDragDirection == DragDirection::Any || _allowedDragDirection == direction) {
        _dragState = DragState::Allowed;
        return;
    }
    _dragState = DragState::Denied;
    _nextDragTarget = FindNextDragTarget(event);
    if (_nextDragTarget)
        SendTo(*_nextDragTarget, &IBeginDrag::OnBeginDrag, _beginDragData);
    else
        EndDragEvent.Raise(event);
}

SceneObject* UIDragAreaView::FindNextDragTarget(const PointerEvent& event) const
{
    // Only the object right below is asked, as a list on a popup must not swipe the pages under that popup.
    const std::vector<Engine::PointerHit> hits = Engine::HitsAt(event.PressPosition);
    const auto isOwn = [this](const Engine::PointerHit& hit) { return hit.Object == Owner(); };
    const auto own = std::ranges::find_if(hits, isOwn);
    const auto next = std::find_if_not(own, hits.end(), isOwn);
    SceneObject* target = next == hits.end() ? nullptr : Engine::FindListener<IDrag>(next->Object);
    return target == Owner() ? nullptr : target;
}

void UIDragAreaView::OnDisabled()
{
    PointerEvent end = _beginDragData;
    end.IsUsed = false;
    OnEndDrag(end);
}

void UIDragAreaView::OnDefault()
{
    if (!Owner()->FindBehaviour<Engine::Graphic>())
        Owner()->AddBehaviour<Touchable>();
}

} // namespace UISystem
