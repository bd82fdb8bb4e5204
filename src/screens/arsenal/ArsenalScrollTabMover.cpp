/*
 * Turns the place of the list's content into a progress from 0 to 1, and lays out tabs,
 * background, list and equip rate from it. `Prepare` records the open layout first, and the later
 * places are computed from those records, so repeated calls do not add up. During a drag the late
 * update reads the progress from the content in each frame. When scrolling stops half-way, it
 * moves the head in steps to the nearer end instead.
 */
#include "screens/arsenal/ArsenalScrollTabMover.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/ui/Rectangle.h"
#include "ui/scroll/UIDragAreaView.h"
#include "ui/scroll/UIScrollView.h"

using Engine::Rectangle;
using Engine::Vector2;

namespace UISystem {

namespace {

// Without a least step, moving by a share of the remaining way would come ever closer to the end
// but not reach it.
constexpr float MIN_MOVE_PERCENT_STEP = 0.05f;
constexpr float STEP_SHARE = 0.4f; ///< The share of the way that is left, which the head moves in a step.
// The distance of the equip rate from the edges of its parent, while the head is collapsed.
constexpr float EQUIP_RATE_SIDE = 38.0f;
constexpr float EQUIP_RATE_TOP = 115.0f;

} // namespace

void ArsenalScrollTabMover::Prepare()
{
    // A repeated call can undo a collapse with the records of the earlier one. The first call has
    // none and takes the layout as it stands.
    if (_rt)
        Apply(0.0f); // The layout is always recorded with an open head.
    _rt = Rectangle::Of(*Owner());
    _moveProgress = 0.0f;
    _tabAnchoredPosition = _tabs->AnchoredPosition();
    _backOffsetMax = _scrollBack->OffsetMax();
    // The exchange below remembers this list, so its lower edge is moved only once for it.
    // Otherwise each further `Prepare` would lengthen it by another head's height.
    Rectangle& scrollRoot = Rectangle::Of(*_scroll->Owner());
    // The list gets longer, so that it still reaches the screen's foot when it has moved up.
    if (std::exchange(_scrollRootRT, scrollRoot) != &scrollRoot)
        scrollRoot.SetOffsetMin(scrollRoot.OffsetMin() - Vector2{0.0f, _rt->Height()});
    // Read after the lengthening, so that the record belongs to the longer list.
    _scrollRootAnchoredPosition = scrollRoot.AnchoredPosition();
    _equipRateInitialAnchoredPosition = _equipRateHolder->AnchoredPosition();
    _equipRateInitialSize = _equipRateHolder->Size();
}

void ArsenalScrollTabMover::UpdateEquipRateTarget()
{
    const Rectangle* parent = _equipRateHolder->Parent();
    if (!parent)
        return;
    const Vector2 anchor = _equipRateHolder->AnchorMax();
    const Vector2 pivot = _equipRateHolder->Pivot();
    _equipRateExpandedSize = {_rt->Width() - 2.0f * EQUIP_RATE_SIDE, _equipRateInitialSize.y};
    // An anchored position is the way from the anchor to the pivot, so this starts at the parent's
    // far edge and takes off the margin and the part of the size beyond the pivot. With parent and
    // head 1000 wide and anchor and pivot at 0.5, the width is 924 and x is 500 - 38 - 462 = 0,
    // which is centred.
    _equipRateExpanedAnchoredPosition = {
        parent->Width() * (1.0f - anchor.x) - EQUIP_RATE_SIDE - _equipRateExpandedSize.x * (1.0f - pivot.x),
        parent->Height() * (1.0f - anchor.y) - EQUIP_RATE_TOP - _equipRateExpandedSize.y * (1.0f - pivot.y)};
}

void ArsenalScrollTabMover::Apply(float progress)
{
    _moveProgress = progress;
    // A head of height 400 at progress 0.25 lifts everything by 100 from its recorded place.
    const float offset = _rt->Height() * progress;
    _tabs->SetAnchoredY(_tabAnchoredPosition.y + offset);
    _scrollBack->SetOffsetMax({_scrollBack->OffsetMax().x, _backOffsetMax.y + offset});
    // Taken before the list moves, as the content is shifted back by exactly the difference. Its
    // place on the screen then stays the same, so the next frame reads the same progress and the
    // head does not chase its own movement.
    const float previous = _scrollRootRT->AnchoredY();
    _scrollRootRT->SetAnchoredY(_scrollRootAnchoredPosition.y + offset);
    if (_isScrolled) // The scrolled content stays under the finger.
        _scrollContent->SetAnchoredY(_scrollContent->AnchoredY() - (_scrollRootRT->AnchoredY() - previous));
    const float share = std::clamp(progress, 0.0f, 1.0f);
    _equipRateHolder->SetAnchoredPosition(
        Lerp(_equipRateInitialAnchoredPosition, _equipRateExpanedAnchoredPosition, share));
    _equipRateHolder->SetSize(Lerp(_equipRateInitialSize, _equipRateExpandedSize, share));
}

float ArsenalScrollTabMover::ProgressOfScroll() const
{
    const float height = _rt->Height();
    // A head without height would lead to a division by zero, so it counts as open.
    if (height <= 0.0f)
        return 0.0f;
    const float content = _rt->Owner()->ToLocalPoint(_scrollContent->Owner()->Position()).y;
    return std::clamp((content + (1.0f - _rt->Pivot().y) * height) / height, 0.0f, 1.0f);
}

void ArsenalScrollTabMover::UpdateHead()
{
    if (!_rt)
        return;
    // Cleared before `Apply`, which would otherwise shift the content against the list as it does
    // during a drag.
    _isScrolled = _moveHead = false;
    UpdateEquipRateTarget();
    Apply(_moveProgress > 0.5f ? 1.0f : 0.0f);
}

void ArsenalScrollTabMover::UpdateHeadAfterScroll()
{
    if (!_rt)
        return;
    _isScrolled = _moveHead = false;
    UpdateEquipRateTarget();
    Apply(ProgressOfScroll());
}

// --- By the player's finger

void ArsenalScrollTabMover::OnBeginDrag()
{
    if (!_rt)
        return;
    _isScrolled = true;
    // A new drag takes over from a head that is still moving to its end.
    _moveHead = false;
    UpdateEquipRateTarget();
}

void ArsenalScrollTabMover::OnScrollStop()
{
    _isScrolled = false;
    if (_moveProgress <= 0.0f || _moveProgress >= 1.0f)
        return;
    // Exactly 0.5 opens the head, as it does in `UpdateHead`.
    _targetMoveProgress = _moveProgress > 0.5f ? 1.0f : 0.0f;
    _moveHead = true;
}

void ArsenalScrollTabMover::SnapStep()
{
    // From 0.6 towards 1 the head goes to 0.76, 0.856 and 0.9136. The next step would be about
    // 0.035, so the least step takes over: 0.9636, and then 1 after the clamp.
    float step = (_targetMoveProgress - _moveProgress) * STEP_SHARE;
    if (std::abs(step) < MIN_MOVE_PERCENT_STEP)
        step = _targetMoveProgress >= _moveProgress ? MIN_MOVE_PERCENT_STEP : -MIN_MOVE_PERCENT_STEP;
    Apply(std::clamp(_moveProgress + step, 0.0f, 1.0f));
    // The clamp makes the last step land exactly on 0 or 1, and that ends the movement.
    _moveHead = _moveProgress > 0.0f && _moveProgress < 1.0f;
}

void ArsenalScrollTabMover::OnLateUpdate()
{
    if (_isScrolled) {
        const float progress = ProgressOfScroll();
        if (progress != _moveProgress)
            Apply(progress);
    }
    if (_moveHead)
        SnapStep();
}

void ArsenalScrollTabMover::OnEnabled()
{
    _subscriptions.Add(_scroll->OnScrollStop, {*this, &ArsenalScrollTabMover::OnScrollStop});
    _subscriptions.Add(_dragArea->BeginDragEvent, [this](Engine::PointerEvent&) { OnBeginDrag(); });
}

void ArsenalScrollTabMover::OnDisabled()
{
    // The progress is kept, but a drag or movement that was cut off does not go on at the next
    // enabling.
    _isScrolled = _moveHead = false;
    _subscriptions.Clear();
}

} // namespace UISystem
