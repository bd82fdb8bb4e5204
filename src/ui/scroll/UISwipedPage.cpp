#include "ui/scroll/UISwipedPage.h"

#include <algorithm>

#include "engine/picture/BaseCamera.h"
#include "ui/scroll/FramesASecond.h"

using Engine::PointerEvent;

namespace UISystem {

float UISwipedPage::PageWidth() const { return _scrolledRoot ? std::max(_scrolledRoot->Width(), 1.0f) : 1.0f; }

void UISwipedPage::Show()
{
    _pointerId = INVALID_POINTER_ID;
    _subscriptions.Clear();
    if (!_dragAreaView)
        return;
    _subscriptions.Add(_dragAreaView->BeginDragEvent, {*this, &UISwipedPage::OnBeginDrag});
    _subscriptions.Add(_dragAreaView->DragEvent, {*this, &UISwipedPage::OnDrag});
    _subscriptions.Add(_dragAreaView->EndDragEvent, {*this, &UISwipedPage::OnEndDrag});
    _subscriptions.Add(_dragAreaView->PointerExitEvent, {*this, &UISwipedPage::OnPointerExit});
}

void UISwipedPage::Hide()
{
    _subscriptions.Clear();
    EndDrag();
}

// --- The finger

float UISwipedPage::PlaceOf(Engine::Vector2 screenPoint, const PointerEvent& event) const
{
    const auto place = _dragAreaView->Rectangle().FromScreen(screenPoint, event.PressCamera.Get());
    return place ? place->x : 0.0f;
}

void UISwipedPage::OnBeginDrag(PointerEvent& event)
{
    if (_pointerId != INVALID_POINTER_ID)
        return;
    _pointerId = event.PointerId;
    _distanceDrag = 0.0f;
    _speed.Reset();
    OnMoveStarted.Raise();
}

void UISwipedPage::OnDrag(PointerEvent& event)
{
    if (event.PointerId != _pointerId)
        return;
    const float way = PlaceOf(event.Position, event) - PlaceOf(event.Position - event.Delta, event);
    _distanceDrag += way;
    _speed.Add({way, 0.0f});
    OnMoved.Raise(_distanceDrag / PageWidth());
}

void UISwipedPage::OnEndDrag(PointerEvent& event)
{
    if (event.PointerId == _pointerId)
        EndDrag();
}

void UISwipedPage::EndDrag()
{
    if (std::exchange(_pointerId, INVALID_POINTER_ID) == INVALID_POINTER_ID)
        return;
    OnMoveEnded.Raise(_distanceDrag / PageWidth(), _speed.Value().x * FRAMES_A_SECOND / PageWidth());
}

void UISwipedPage::OnPointerExit(PointerEvent& event)
{
    // When a drag went to a list below, nobody tells its end, and so it ends here. A drag that moves the page may leave
    // it, as the thumb slips onto the bar at the screen's foot.
    if (_distanceDrag == 0.0f)
        OnEndDrag(event);
}

// --- Its place

void UISwipedPage::ScrollToProgress(float progress)
{
    if (_scrolledRoot)
        _scrolledRoot->SetAnchoredX(PageWidth() * progress);
}

void UISwipedPage::RestAt(float place)
{
    ScrollToProgress(0.0f);
    if (!_dragAreaView)
        return;
    // The page is moved by its anchors, since the screen may get wider or narrower at any time.
    Engine::Rectangle& resting = _dragAreaView->Rectangle();
    const Engine::Vector2 way{place - std::exchange(_place, place), 0.0f};
    resting.SetAnchors(resting.AnchorMin() + way, resting.AnchorMax() + way);
}

} // namespace UISystem
