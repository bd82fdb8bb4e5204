/*
 * Keeps cells for a stretch of a long list and moves that stretch along as it scrolls. Positions
 * are "places", doubles counted from the list's beginning; the content's origin follows the first
 * existing cell, so a place is that origin plus the scrolled distance. UpdateInternalLayout
 * measures the cells, CacheTotalSize turns the sizes into _levelStarts, and the lookups of levels,
 * limits and pages read those. PreScrollStateUpdate removes and adds cells at both ends. A place
 * must be read before _headIndex changes and set again afterwards, as the same content position
 * then means another place.
 */
#include "ui/scroll/UIDynamicScrollView.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "ui/scroll/ScrollCellPool.h"

using Engine::Axis;
using Engine::Log;
using Engine::Rectangle;
using Engine::Ref;
using Engine::SceneObject;
using Engine::Vector2;

namespace UISystem {

// --- What the screen says

void UIDynamicScrollView::Setup(Served<IScrollViewDelegate> delegate, Served<IScrollViewDataSource> dataSource)
{
    _delegate = std::move(delegate);
    _dataSource = std::move(dataSource);
    if (IsRunning())
        Init();
}

// Asks the base class's CanUpdateScrollState, as the override also wants _cellCount above 0, and
// an empty list would then put its reset off at every update. A reset that has to wait replaces a
// waiting ReloadLayout.
void UIDynamicScrollView::ResetScroll()
{
    // A cell that is being filled may ask for the reset, and must exist until it is full.
    _wanted = UIScrollView::CanUpdateScrollState() ? nullptr : &UIDynamicScrollView::ResetScroll;
    if (!_wanted && IsRunning())
        Reinit();
}

void UIDynamicScrollView::ReloadLayout()
{
    // A change that already waits makes the whole list anew as well, so this one adds nothing to
    // it.
    if (!IsInited() || _wanted)
        return;
    if (!UIScrollView::CanUpdateScrollState()) {
        _wanted = &UIDynamicScrollView::ReloadLayout;
        return;
    }
    if (_cellList.empty())
        return Reinit();

    // The row that is seen first stays where it is, and so does a pull beyond an end.
    const bool isMoving = _isDragInProgress || ShouldUpdateScrollManualy();
    // All of this is read while the old cells and level starts still exist. With rows every 110
    // units and a place of 250, the first seen level is 2, which starts at 220, and moved is 30. A
    // list held at -30 has pulled at -30, and its level is 0. Pages at rest have moved at 0, so
    // that the page is centred again even if its size changes.
    const double place = Place();
    const double pulled = isMoving ? place - WithinEnds(place) : 0.0;
    const int level = _cellSnapping ? _centerPageIndex / CellsInLevel() : LevelAt(place);
    const int first = level * CellsInLevel();
    const double moved = _cellSnapping && !isMoving ? 0.0 : place - pulled - PlaceFor(first, 0.0f);
    RemoveAllCells();
    UpdateInternalLayout();
    if (_cellCount == 0)
        return Clear();
    // PlaceFor subtracts its offset, hence the minus sign. It also keeps the result within the new
    // ends, so the pull is added outside of it or it would be lost.
    JumpTo(PlaceFor(first, static_cast<float>(-moved)) + pulled);
    // The list may be shorter now, so the rest of an animated scroll is cut to end within the new
    // limits.
    if (_isScrollAnimated)
        _scrollAnimationDistance = WithinEnds(Place() + _scrollAnimationDistance) - Place();
    if (_snapBackUpdateInProgress[ListAxis()])
        StartSnapBack(ListAxis());
}

void UIDynamicScrollView::Clear()
{
    // The data source is kept, so the list can be filled again. With _cellCount at 0,
    // CanUpdateScrollState refuses further updates until a new layout has counted the cells.
    UIScrollView::Clear();
    RemoveAllCells();
    _centerPageIndex = -1;
    _cellSizes.clear();
    _levelStarts.clear();
    _cellCount = 0;
    if (Rectangle* content = Content()) {
        Vector2 size = content->SizeDelta();
        Of(size, ListAxis()) = 0.0f;
        content->SetSizeDelta(size);
    }
}

void UIDynamicScrollView::ReloadData()
{
    if (_dataSource && _dataSource->GetCellsCount() != _cellCount)
        return ReloadLayout();
    // Without cells _headIndex is -1, and the loop ends before its first step.
    for (int i = _headIndex; i >= 0 && i <= _tailIndex; ++i)
        UpdateCellAtIndex(i);
}

void UIDynamicScrollView::UpdateCellAtIndex(int viewIndex)
{
    UIScrollViewCell* cell = GetCellForIndex(viewIndex);
    if (cell && _dataSource)
        _dataSource->UpdateCellAtIndex(*cell, GetDataCellIndex(viewIndex));
}

UIScrollViewCell* UIDynamicScrollView::GetCellForIndex(int viewIndex) const
{
    // _cellList holds the cells from _headIndex to _tailIndex without gaps, so the difference is
    // the position in it. A cell that could not be spawned keeps an empty slot, and callers must
    // therefore expect null within the range too.
    const auto place = static_cast<size_t>(viewIndex - _headIndex);
    return viewIndex >= 0 && viewIndex >= _headIndex && place < _cellList.size() ? _cellList[place].Get() : nullptr;
}

void UIDynamicScrollView::MoveCellToLastSibling(int viewIndex)
{
    if (const UIScrollViewCell* cell = GetCellForIndex(viewIndex))
        cell->Owner()->MakeLastSibling();
}

// --- Measures

int UIDynamicScrollView::GetPrefabIndex(std::string_view key) const
{
    const auto found = std::ranges::find(_cellPrefabs, key, &UIScrollCellPrefab::key);
    return found == _cellPrefabs.end() ? -1 : static_cast<int>(found - _cellPrefabs.begin());
}

std::string UIDynamicScrollView::GetCellTypeForIndex(int viewIndex) const
{
    // Needs a data source and at least one kind of cells, because an empty key falls back to the
    // front one. UpdateInternalLayout sets the count to 0 when there are no kinds.
    std::string key = _dataSource->GetCellTypeKeyForIndex(GetDataCellIndex(viewIndex));
    return key.empty() ? _cellPrefabs.front().key : key;
}

std::optional<Vector2> UIDynamicScrollView::GetCellSizeForIndex(UIScrollViewCell& cell, int viewIndex) const
{
    return _dataSource->GetCellSizeForIndex(cell, GetDataCellIndex(viewIndex), Viewport().Size());
}

int UIDynamicScrollView::PrefabIndexOf(int viewIndex) const
{
    const std::string key = GetCellTypeForIndex(viewIndex);
    if (const int found = GetPrefabIndex(key); found >= 0)
        return found;
    Log::Error("{0}: there are no cells of the kind {1}", Owner()->Name, key);
    return 0;
}

// Measures with one sample cell for each kind, spawned when the kind is first met and used again
// for later indexes. The caller owns the samples and gives them back with DespawnCells. A kind
// that cannot be spawned counts as a size of zero.
Vector2 UIDynamicScrollView::MeasureCell(int index, std::vector<Ref<UIScrollViewCell>>& measuring)
{
    const auto kind = static_cast<size_t>(PrefabIndexOf(index));
    if (kind >= measuring.size())
        return {};
    if (!measuring[kind])
        measuring[kind] = SpawnCell(static_cast<int>(kind));
    if (!measuring[kind])
        return {};
    UIScrollViewCell& cell = *measuring[kind];
    return GetCellSizeForIndex(cell, index).value_or(Rectangle::Of(*cell.Owner()).SizeDelta());
}

void UIDynamicScrollView::UpdateInternalLayout()
{
    // The count must be set before anything is measured, since GetDataCellIndex uses it to turn
    // the index around in an inverted list.
    _cellCount = _dataSource ? std::max(_dataSource->GetCellsCount(), 0) : 0;
    if (_cellCount > 0 && _cellPrefabs.empty()) {
        Log::Error("{0}: the list has no kind of cells", Owner()->Name);
        _cellCount = 0;
    }
    _cellSizes.resize(static_cast<size_t>(_cellCount));
    std::vector<Ref<UIScrollViewCell>> measuring(_cellPrefabs.size());
    for (int i = 0; i < _cellCount; ++i)
        _cellSizes[static_cast<size_t>(i)] = MeasureCell(i, measuring);
    DespawnCells(measuring);
    UIScrollView::UpdateInternalLayout();
}

// Lays the levels end to end. With paddings of 10, a spacing of 5 and sizes of 100 and 50, the
// starts are 10, 115 and 170, and the total is 170 - 5 + 10 = 175. The sums are doubles, so that
// they stay exact far down a long list.
void UIDynamicScrollView::CacheTotalSize()
{
    const Axis axis = ListAxis();
    const int levels = LevelCount();
    double place = Of(_leftTopPadding, axis);
    float largest = 0.0f;
    float widest = 0.0f;
    _levelStarts.clear();
    for (int level = 0; level < levels; ++level) {
        const Vector2 size = LevelSize(level);
        _levelStarts.push_back(place);
        place += Of(size, axis) + _spacing;
        largest = std::max(largest, Of(size, axis));
        widest = std::max(widest, Of(size, CrossAxis()));
    }
    // This entry past the last level lets LevelEnd and UpdateContent read level + 1 for every
    // level. It is there for an empty list too.
    _levelStarts.push_back(place);
    _contentAdditionalOffset = largest * CONTENT_COEFF;
    _totalContentSize = {};
    if (levels == 0)
        return;
    Of(_totalContentSize, axis) = static_cast<float>(place - _spacing + Of(_rightBottomPadding, axis));
    Of(_totalContentSize, CrossAxis()) = widest;
}

float UIDynamicScrollView::LevelStart(int level) const
{
    return static_cast<float>(_levelStarts[static_cast<size_t>(level)]);
}

float UIDynamicScrollView::LevelEnd(int level) const
{
    return static_cast<float>(_levelStarts[static_cast<size_t>(level) + 1] - _spacing);
}

void UIDynamicScrollView::OnInternalLayoutUpdated()
{
    if (_cellCount == 0)
        return;
    // A first page smaller than the viewport is centred at a negative place, so a list of pages
    // does not simply begin at 0.
    if (_cellSnapping)
        SetPlace(PlaceFor(0, 0.0f));
    UpdateScrollState();
    UpdatePageProgress();
    if (_delegate)
        _delegate->TableReloaded();
}

void UIDynamicScrollView::OnUpdate()
{
    // The request is taken out before it runs: ReloadLayout returns at once while _wanted is set.
    // The call may also set it again, for the next update.
    if (const auto wanted = std::exchange(_wanted, nullptr))
        (this->*wanted)();
    UIScrollView::OnUpdate();
}

void UIDynamicScrollView::InsertCell(int dataIndex)
{
    if (!_dataSource || !IsInited())
        return;
    const int count = _dataSource->GetCellsCount();
    // The short way works only when the data have grown by exactly one item and cells exist to
    // hold the position. Everything else starts the list anew.
    if (count < 2 || count != _cellCount + 1 || _cellList.empty())
        return ResetScroll();

    const double place = Place();
    const int firstSeen = LevelAt(place) * CellsInLevel();
    const double length = _levelStarts.back();
    _cellCount = count;
    // The new count is already set, as the inverted index depends on it: with 11 items, data index
    // 10 becomes view index 0.
    const int index = std::clamp(GetDataCellIndex(dataIndex), 0, count - 1);
    std::vector<Ref<UIScrollViewCell>> measuring(_cellPrefabs.size());
    _cellSizes.insert(_cellSizes.begin() + index, MeasureCell(index, measuring));
    DespawnCells(measuring);
    RemoveAllCells();
    UIScrollView::UpdateInternalLayout();

    // The cells on the screen stay where they are. At the beginning of the list the new cell then pushes itself into
    // view.
    const auto growth = static_cast<float>(_levelStarts.back() - length);
    // A cell put in at or before the first seen level moves the seen ones on by the growth, so the
    // place moves with them.
    const bool isBefore = index <= firstSeen;
    SetPlace(isBefore ? place + growth : place);
    UpdateScrollState();
    constexpr float PUSH = 0.17f; // The speed of the push, as a share of the cell's size.
    if (isBefore && firstSeen == 0 && !_isDragInProgress) {
        // A positive share of Forward carries the content back towards the list's beginning. A
        // growth of 100 adds a speed of 17.
        Of(_dragSpeed, ListAxis()) += Forward(ListAxis()) * growth * PUSH;
        _postDragUpdateInProgress = GetStripedOrtho(true);
    }
    UpdatePageProgress();
}

// --- Places

double UIDynamicScrollView::OriginAt(int index) const
{
    // The first level gives 0 and not its start, so that the padding lies inside the content. An
    // index of -1, when no cell exists, gives 0 as well and keeps Place usable.
    return index < CellsInLevel() ? 0.0 : _levelStarts[static_cast<size_t>(index / CellsInLevel())];
}

double UIDynamicScrollView::Place() const { return Origin() + Scrolled(ListAxis()); }

void UIDynamicScrollView::SetPlace(double place) { SetScrolled(ListAxis(), static_cast<float>(place - Origin())); }

int UIDynamicScrollView::LevelAt(double place) const
{
    // With starts of 10, 115 and 170, a place of 120 finds the entry 170 and gives level 1. Places
    // before 10 give level 0, and those past the end give the last level. There must be at least
    // one level, as std::clamp cannot take a range from 0 to -1.
    const auto next = std::upper_bound(_levelStarts.begin(), _levelStarts.end(), place);
    return std::clamp(static_cast<int>(next - _levelStarts.begin()) - 1, 0, LevelCount() - 1);
}

UIScrollView::Limits UIDynamicScrollView::ScrollLimits(Axis axis) const
{
    if (axis != ListAxis() || _cellCount == 0)
        return UIScrollView::ScrollLimits(axis);
    // The base class counts from the content's origin, so the limits shift whenever another cell
    // becomes the first. A total of 1000 in a viewport of 400 gives places from 0 to 600, or
    // limits from -220 to 380 when the origin is at 220. Pages may pass 0: a first page centred at
    // 50 starts at -150.
    const double origin = Origin();
    const float viewport = ViewportExtent();
    const double start = _cellSnapping ? PageCenter(0) - viewport * 0.5f : 0.0f;
    const double end = _cellSnapping ? PageCenter(LevelCount() - 1) - viewport * 0.5f
                                     : std::max(Of(_totalContentSize, axis) - viewport, 0.0f);
    return {static_cast<float>(start - origin), static_cast<float>(end - origin)};
}

float UIDynamicScrollView::GetScrollBarOffset(Axis axis) const
{
    return axis == ListAxis() ? static_cast<float>(Place()) : UIScrollView::GetScrollBarOffset(axis);
}

OrthoBool UIDynamicScrollView::GetStripedOrtho(bool value) const
{
    const Axis axis = ListAxis();
    return {value && axis == Axis::X, value && axis == Axis::Y};
}

double UIDynamicScrollView::PlaceFor(int index, float offset) const
{
    // The index is clamped, so one past the end means the last cell. The list must not be empty.
    index = std::clamp(index, 0, _cellCount - 1);
    const double start = _cellSnapping ? PageCenter(index / CellsInLevel()) - ViewportExtent() * 0.5f : OriginAt(index);
    return WithinEnds(start - offset);
}

double UIDynamicScrollView::WithinEnds(double place) const
{
    const Limits limits = ScrollLimits(ListAxis());
    const double origin = Origin();
    return std::clamp(place, limits.Start + origin, limits.End + origin);
}

// --- Cells

UIDynamicScrollView::Range UIDynamicScrollView::CellsInReach(double place) const
{
    // Takes the levels that lie wholly within the viewport and the margin around it. With rows of
    // 100, a spacing of 10, a viewport of 400 and a place of 1000, the reach is 840 to 1570: level
    // 8 starts at 880, and level 13 is the last whose next start, 1540, is within it. The margin
    // is 1.6 times the largest level, so a level that is partly seen is always included.
    const double from = place - _contentAdditionalOffset;
    const double to = place + ViewportExtent() + _contentAdditionalOffset + _spacing;
    const auto starts = _levelStarts.begin();
    const int last = LevelCount() - 1;
    const auto firstLevel = static_cast<int>(std::lower_bound(starts, _levelStarts.end(), from) - starts);
    const auto lastLevel = static_cast<int>(std::upper_bound(starts, _levelStarts.end(), to) - starts) - 2;
    const int first = std::clamp(firstLevel, 0, last);
    // The last row may be short: with 10 cells in rows of three, level 3 would end at index 11 and
    // is cut to 9.
    return {first * CellsInLevel(),
            std::min((std::clamp(lastLevel, first, last) + 1) * CellsInLevel(), _cellCount) - 1};
}

void UIDynamicScrollView::PreScrollStateUpdate()
{
    if (!_dataSource)
        return;
    // Must be read before the loops below, since they change _headIndex and with it the origin
    // that Place counts from.
    const double place = Place();
    const Range wanted = CellsInReach(place);
    const bool isChanged = _cellList.empty() || wanted.First != _headIndex || wanted.Last != _tailIndex;

    // Cells are removed first, so that the pool has those that are needed at the other end.
    while (!_cellList.empty() && _headIndex < wanted.First)
        RemoveCell(/*atHead=*/true);
    while (!_cellList.empty() && _tailIndex > wanted.Last)
        RemoveCell(/*atHead=*/false);
    // After a jump none of the old cells may be left. The range then starts out empty just before
    // the first wanted cell, and the loop at the tail fills it.
    if (_cellList.empty()) {
        _headIndex = wanted.First;
        _tailIndex = wanted.First - 1;
    }
    // The list may be closed by an object that is told of a cell.
    while (_cellCount > 0 && _headIndex > wanted.First)
        AddCell(_headIndex - 1, /*atHead=*/true);
    while (_cellCount > 0 && _tailIndex < wanted.Last)
        AddCell(_tailIndex + 1, /*atHead=*/false);
    if (_cellCount == 0)
        return;
    if (isChanged) {
        UpdateContent();
        // The origin may now lie at another cell. Setting the same place again moves the content
        // by the difference, so that nothing jumps on the screen.
        SetPlace(place);
    }
    UpdateCellVisibility();
}

void UIDynamicScrollView::AddCell(int index, bool atHead)
{
    UIScrollViewCell* cell = SpawnCell(PrefabIndexOf(index));
    // A failed spawn is stored as null, so that positions in _cellList still match the view
    // indexes. The range is widened before the data source is called, so GetCellForIndex already
    // finds the cell while it is being filled.
    _cellList.insert(atHead ? _cellList.begin() : _cellList.end(), cell);
    _headIndex = std::min(_headIndex, index);
    _tailIndex = std::max(_tailIndex, index);
    if (!cell)
        return;
    _dataSource->UpdateCellAtIndex(*cell, GetDataCellIndex(index));
    SceneObject& object = *cell->Owner();
    SetupCellRT(Rectangle::Of(object));
    object.SetParent(Content()->Owner(), Engine::Keep::LocalPlacement);
    object.SetActive(true);
    if (_delegate)
        _delegate->CellWillDraw(*cell);
}

void UIDynamicScrollView::RemoveCell(bool atHead)
{
    const auto place = atHead ? _cellList.begin() : _cellList.end() - 1;
    // This copy keeps hold of the cell after its slot is erased. List and indexes agree again
    // before the delegate is told.
    const Ref<UIScrollViewCell> cell = *place;
    _cellList.erase(place);
    if (atHead)
        ++_headIndex;
    else
        --_tailIndex;
    if (!cell)
        return;
    if (_delegate)
        _delegate->CellWillHide(*cell);
    // The pool may hand this object out for another item, which must not inherit the handlers.
    cell->Handlers.Clear();
    DespawnCell(*cell->Owner());
}

void UIDynamicScrollView::RemoveAllCells()
{
    while (!_cellList.empty())
        RemoveCell(/*atHead=*/false);
    // Place counts from 0 after this, so callers that want to come back must have read it earlier.
    _headIndex = _tailIndex = -1;
}

UIScrollViewCell* UIDynamicScrollView::SpawnCell(int prefabIndex)
{
    // The shared pool is fetched at the first spawn, so a pool given to SetPool before that is
    // used instead.
    if (!_pool)
        _pool = ResourceSystemScrollPool::InstanceForScene(Owner()->Scene());
    const auto kind = static_cast<size_t>(prefabIndex);
    const std::string_view path = kind < _cellPrefabs.size() ? _cellPrefabs[kind].prefabPath : std::string_view();
    SceneObject* object = _pool->Spawn(path);
    auto* cell = object ? object->FindBehaviour<UIScrollViewCell>() : nullptr;
    if (cell)
        return cell;
    Log::Error("NULL: Try get component of type:{0}, for path: {1}", Engine::TypeName<UIScrollViewCell>(), path);
    if (object)
        DespawnCell(*object);
    return nullptr;
}

void UIDynamicScrollView::DespawnCell(SceneObject& object)
{
    if (_pool)
        _pool->Despawn(&object);
    else
        object.Destroy();
}

void UIDynamicScrollView::DespawnCells(std::vector<Ref<UIScrollViewCell>>& cells)
{
    for (const Ref<UIScrollViewCell>& cell : cells)
        if (cell)
            DespawnCell(*cell->Owner());
    cells.clear();
}

void UIDynamicScrollView::SetupCellRT(Rectangle& rectangle) const
{
    const Axis axis = ListAxis();
    Vector2 edge{0.5f, 0.5f};
    // Pivot and anchors lie on the edge where the list begins, for example 1 (the top) in a list
    // that runs down. A cell's position is then its distance from that edge, whatever its size.
    Of(edge, axis) = Forward(axis) > 0.0f ? 0.0f : 1.0f;
    rectangle.SetPivot(edge);
    rectangle.SetAnchors(edge, edge);
    if (!_cellsForceExpand)
        return;
    const Axis cross = CrossAxis();
    Vector2 size = rectangle.SizeDelta();
    Of(size, cross) = Of(Viewport().Size(), cross) - Of(_leftTopPadding, cross) - Of(_rightBottomPadding, cross);
    rectangle.SetSizeDelta(size);
}

void UIDynamicScrollView::PlaceCell(Rectangle& cell, int /*index*/, Vector2 levelPlace) const
{
    cell.SetAnchoredPosition(levelPlace);
}

void UIDynamicScrollView::UpdateContent()
{
    const Axis axis = ListAxis();
    const double origin = Origin();
    // The size is set first, as cells are tied to the content's edges.
    Vector2 size = Content()->SizeDelta();
    // The content reaches from the origin to the start of the level after the last cell, or to the
    // list's full size, padding included, once the last cell exists. Cells from level 8 at 880 to
    // level 13, before a start at 1540, give 660. At least one cell must exist.
    const double end = _tailIndex == _cellCount - 1
        ? Of(_totalContentSize, axis)
        : _levelStarts[static_cast<size_t>(_tailIndex / CellsInLevel()) + 1];
    Of(size, axis) = static_cast<float>(end - origin);
    Content()->SetSizeDelta(size);
    for (int i = _headIndex; i <= _tailIndex; ++i) {
        const UIScrollViewCell* cell = GetCellForIndex(i);
        if (!cell)
            continue;
        Vector2 place;
        // The difference is taken in doubles and narrowed afterwards, so the small position near
        // the origin stays exact even far down the list.
        const double start = _levelStarts[static_cast<size_t>(i / CellsInLevel())];
        Of(place, axis) = Forward(axis) * static_cast<float>(start - origin);
        PlaceCell(Rectangle::Of(*cell->Owner()), i, place);
    }
}

void UIDynamicScrollView::UpdateContentForced()
{
    if (!_cellList.empty())
        UpdateContent();
}

void UIDynamicScrollView::UpdateCellVisibility()
{
    const Engine::Rect seen = Mask() ? Mask()->WorldArea() : Engine::Rect();
    for (int i = _headIndex; i <= _tailIndex; ++i)
        if (UIScrollViewCell* cell = GetCellForIndex(i))
            cell->SetVisible(!Mask() || Rectangle::Of(*cell->Owner()).WorldArea().Overlaps(seen));
}

// --- Motion

void UIDynamicScrollView::StopMotion()
{
    _isScrollAnimated = false;
    UIScrollView::StopMotion();
}

void UIDynamicScrollView::StopScrolling()
{
    _isScrollAnimated = false;
    _dragSpeed = {};
}

void UIDynamicScrollView::ScrollToIndexWithOffset(int index, Vector2 offset, bool animated)
{
    if (!_dataSource || _cellCount == 0)
        return;
    StopMotion();
    const Axis axis = ListAxis();
    // The offset is given in the content's directions. In a list that runs down, Forward is
    // negative, so an offset of 20 upwards ends 20 further along the list.
    const double place = PlaceFor(index, Forward(axis) * Of(offset, axis));
    if (animated)
        StartAnimatedScroll(place - Place());
    else
        JumpTo(place);
}

void UIDynamicScrollView::JumpTo(double place)
{
    SetPlace(place);
    UpdateScrollState();
    SetPlace(place); // The place is exact only now that the content lies near it.
    UpdatePageProgress();
    if (_delegate)
        _delegate->TableReloaded();
}

UIDynamicScrollView::UIDynamicScrollState UIDynamicScrollView::GetScrollState() const
{
    return {_headIndex, Content() ? Content()->AnchoredPosition() : Vector2()};
}

void UIDynamicScrollView::ApplyScrollState(const UIDynamicScrollState& state)
{
    if (!_dataSource || _cellCount == 0)
        return;
    StopMotion();
    const Axis axis = ListAxis();
    const int index = std::clamp(state.Index, 0, _cellCount - 1);
    // Turns the saved content position back into a place: with a first cell at 220 and a content
    // offset of 30 up in a list that runs down, it is 250. The sizes are those of today, so the
    // result is held within the present ends.
    JumpTo(WithinEnds(OriginAt(index) - Forward(axis) * Of(state.Offset, axis)));
}

void UIDynamicScrollView::PreContenUpdate(float frames)
{
    if (!_isScrollAnimated) {
        if (_cellSnapping && _postDragUpdateInProgress.IsAny())
            StartSnapBack(ListAxis()); // Pages do not roll.
        return UIScrollView::PreContenUpdate(frames);
    }
    Vector2 move;
    // The content moves against the list's direction when the place grows, hence the minus sign.
    Of(move, ListAxis()) = static_cast<float>(-Forward(ListAxis()) * AnimatedScrollUpdate(frames));
    UpdateContentPosition(move);
    if (!_isScrollAnimated)
        StartSnapBack(ListAxis()); // The list may have changed meanwhile.
}

namespace {

// An animated scroll takes whole steps of the highest speed, and the odd rest first. From there on each speed is 0.7 of
// the one before, down to 1/0.7 for the last step, so that the scroll ends exactly where it should.
constexpr double MAX_SPEED = 100.0;
constexpr double MIN_SPEED = 1.0;
constexpr double DECELERATION = 0.7;

// Adds up the steps from 1/0.7 = 1.43 to the first that reaches MAX_SPEED. These are 13 steps, the
// largest about 103, and their sum is about 340.7.
double SlowingDistance()
{
    double distance = 0.0;
    for (double speed = MIN_SPEED; speed < MAX_SPEED;)
        distance += speed /= DECELERATION;
    return distance;
}

double SpeedFor(double distance)
{
    static const double slowing = SlowingDistance();
    // From 100 units the first speed is 100 * 0.3 + 1 = 31. That leaves 69, which gives 21.7, and
    // this is 0.7 of 31.
    if (distance <= slowing + MIN_SPEED)
        // This is the sum of all smaller speeds, solved for the largest.
        return distance * (1.0 - DECELERATION) + MIN_SPEED;
    // A distance of 1000 leaves about 659.3 before the slowing part: a first step of 59.3, then
    // six of 100. A rest below MIN_SPEED gets no step of its own and is taken up by the slowing
    // steps, which is why the test above allows MIN_SPEED more.
    const double rest = std::fmod(distance - slowing, MAX_SPEED);
    return rest < MIN_SPEED ? MAX_SPEED : rest;
}

} // namespace

void UIDynamicScrollView::StartAnimatedScroll(double distance)
{
    _isScrollAnimated = true;
    _scrollAnimationDistance = distance;
    // No part of a step is left over, so the next update picks a speed for the new distance.
    _scrollAnimationStep = 0.0f;
}

double UIDynamicScrollView::AnimatedScrollUpdate(float frames)
{
    constexpr float NOTHING = 0.001f;
    const double before = _scrollAnimationDistance;
    // Works through whole and partial sixtieths, so the path does not depend on the frame rate.
    // For 2.5 frames and 100 units it goes 31, 21.7 and half of 15.19; the next call finishes that
    // half at the same speed before it picks a new one.
    while (frames > NOTHING && _scrollAnimationDistance != 0.0) {
        const double left = std::abs(_scrollAnimationDistance);
        if (_scrollAnimationStep <= NOTHING) {
            _scrollAnimationSpeed = SpeedFor(left);
            _scrollAnimationStep = 1.0f;
        }
        const float part = std::min(frames, _scrollAnimationStep);
        frames -= part;
        _scrollAnimationStep -= part;
        const double after = left - _scrollAnimationSpeed * part;
        // A remainder below 0.01 counts as arrived, which ends the loop and the animation.
        // Otherwise the sign is put back, as a negative distance leads towards the list's
        // beginning.
        _scrollAnimationDistance = after < 0.01 ? 0.0 : std::copysign(after, _scrollAnimationDistance);
    }
    _isScrollAnimated = _scrollAnimationDistance != 0.0;
    return before - _scrollAnimationDistance;
}

// --- Pages

int UIDynamicScrollView::PageAt(double place) const { return LevelAt(place + _spacing * 0.5f); }

int UIDynamicScrollView::NextPage() const
{
    constexpr float FLICK = 8.0f; // From this speed on, the list never goes back to the page that it comes from.
    const float speed = Speed(ListAxis());
    // This is the page where the list would come to rest by rolling out. PageAt looks half a
    // spacing ahead, so the border between two pages lies in the middle of their gap.
    const int page = PageAt(Middle() + RollOut(ListAxis()));
    if (std::abs(speed) < FLICK)
        return page;
    const int nearest = NearestPage();
    const bool isBeforeIt = Middle() < PageCenter(nearest);
    // With page centres at 200, 600 and 1000, a middle of 620 and a speed of 10, the result is at
    // least page 2, even if the roll would end at page 1. From a middle of 580 it is at least page
    // 1. The inner limits keep this within the existing pages.
    return speed > 0.0f ? std::max(page, std::min(isBeforeIt ? nearest : nearest + 1, LevelCount() - 1))
                        : std::min(page, std::max(isBeforeIt ? nearest - 1 : nearest, 0));
}

float UIDynamicScrollView::DistanceToRest(Axis axis) const
{
    if (!_cellSnapping || axis != ListAxis() || _cellCount == 0)
        return UIScrollView::DistanceToRest(axis);
    return static_cast<float>(PageCenter(NextPage()) - Middle());
}

void UIDynamicScrollView::UpdatePageProgress()
{
    if (!_cellSnapping || _cellList.empty())
        return;
    const int page = NearestPage();
    // Holds the view index of the level's first cell, not the level, so ReloadLayout divides it by
    // CellsInLevel again.
    _centerPageIndex = page * CellsInLevel();
    const float pitch = LevelEnd(page) - LevelStart(page) + _spacing;
    const auto away = static_cast<float>(PageCenter(page) - Place() - ViewportExtent() * 0.5f);
    // Progress is the distance from the viewport's middle in pages. With a pitch of 400 and the
    // nearest page 100 past the middle, that page gets 0.25, the next 1.25 and the one before
    // -0.75. The pitch of the nearest page serves for the others too.
    for (int i = _headIndex; i <= _tailIndex; ++i)
        if (UIScrollViewCell* cell = GetCellForIndex(i))
            cell->UpdatePageProgress(away / pitch + static_cast<float>(i / CellsInLevel() - page));
}

} // namespace UISystem
