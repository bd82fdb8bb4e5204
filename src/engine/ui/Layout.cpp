/*
 * Works out the sizes and places of interface objects for one axis at a time, so that widths can
 * be settled before heights. `Layout::WantedSize` merges what the running items of an object say.
 * Groups ask it about their children and are items themselves, so wishes travel up through nested
 * groups. The `Arrange` of a group then hands sizes and places down, starting from the present
 * size of its rectangle. Setters arrange nothing themselves: they mark the object in the
 * `LayoutQueue`, which calls the arrangers later.
 */
#include "engine/ui/Layout.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/LayoutQueue.h"

namespace Engine {

namespace {

float Along(Vector2 vector, Axis axis) { return axis == Axis::X ? vector.x : vector.y; }

/// Gives the sum of the two paddings along one axis. `PaddingBefore` is the one that comes first in reading.
float PaddingSum(Vector4 padding, Axis axis) { return axis == Axis::X ? padding.x + padding.z : padding.y + padding.w; }
// Reading goes from top to bottom, so the vertical start is the top padding in `w`, and an
// alignment of 1 in `y` leaves no free room before the content.
float PaddingBefore(Vector4 padding, Axis axis) { return axis == Axis::X ? padding.x : padding.w; }
/// Gives the share of the free room that comes first in reading.
float ShareBefore(Vector2 alignment, Axis axis) { return axis == Axis::X ? alignment.x : 1.0f - alignment.y; }

} // namespace

void Layout::Mark(SceneObject& object) { LayoutQueue::Current().Mark(object); }
void Layout::RebuildNow(SceneObject& object) { LayoutQueue::Current().RebuildNow(object); }

LayoutSize Layout::WantedSize(SceneObject& object, Axis axis)
{
    LayoutSize wanted;
    int priorities[3] = {};
    // Each of the three values keeps its own priority. If an item of priority 0 says Min 20 and
    // Preferred 80, and one of priority 1 says only Preferred 50, the result is Min 20 and
    // Preferred 50. Among equal priorities the larger value wins.
    const auto hear = [&](float& value, int& priority, float said, int saidPriority) {
        if (said < 0.0f || (value >= 0.0f && saidPriority < priority))
            return;
        value = saidPriority == priority ? std::max(value, said) : said;
        priority = saidPriority;
    };
    for (Behaviour* behaviour : object.Behaviours()) {
        auto* item = dynamic_cast<ILayoutItem*>(behaviour);
        if (!item || !behaviour->IsRunning())
            continue;
        const LayoutSize said = item->WantedSize(axis);
        const int priority = item->LayoutPriority();
        hear(wanted.Min, priorities[0], said.Min, priority);
        hear(wanted.Preferred, priorities[1], said.Preferred, priority);
        hear(wanted.Flexible, priorities[2], said.Flexible, priority);
    }
    // Values that nobody named are still -1 here. Min is settled first because Preferred may not
    // be less than it.
    wanted.Min = std::max(wanted.Min, 0.0f);
    wanted.Preferred = std::max(wanted.Preferred, wanted.Min);
    wanted.Flexible = std::max(wanted.Flexible, 0.0f);
    return wanted;
}

// --- Sizes that an element sets by hand

void LayoutElement::SetIgnored(bool ignored)
{
    _ignored = ignored;
    OnAnimated();
}

void LayoutElement::SetMinSize(Vector2 size)
{
    _minSize = size;
    OnAnimated();
}

void LayoutElement::SetPreferredSize(Vector2 size)
{
    _preferredSize = size;
    OnAnimated();
}

void LayoutElement::SetFlexibleSize(Vector2 size)
{
    _flexibleSize = size;
    OnAnimated();
}

LayoutSize LayoutElement::WantedSize(Axis axis)
{
    return {Along(_minSize, axis), Along(_preferredSize, axis), Along(_flexibleSize, axis)};
}

void LayoutElement::OnEnabled()
{
    Rectangle::Of(*Owner()); // An object without any other part of the interface has no rectangle yet.
    LayoutQueue::Current().MarkIfArranged(*Owner());
}
// A stopped element is no longer heard in `Layout::WantedSize`, so the sizes of the other items
// count again and the layout has to follow.
void LayoutElement::OnDisabled() { LayoutQueue::Current().MarkIfArranged(*Owner()); }

void LayoutElement::OnAnimated() { LayoutQueue::Current().MarkIfArranged(*Owner()); }

// --- Arrangers

void Arranger::OnEnabled() { LayoutQueue::Current().Add(*this); }
void Arranger::OnDisabled() { LayoutQueue::Current().Remove(*this); }
void Arranger::OnAnimated() { Layout::Mark(*Owner()); }

// --- Groups

std::vector<Rectangle*> LayoutGroup::Items() const
{
    // An element that is switched off cannot keep its object out of the layout, even when it is
    // set to ignored.
    std::vector<Rectangle*> items;
    for (SceneObject* child : Owner()->Children()) {
        Rectangle* rectangle = child->IsActiveSelf() ? Rectangle::Find(*child) : nullptr;
        const auto* element = rectangle ? child->FindBehaviour<LayoutElement>() : nullptr;
        if (rectangle && !(element && element->IsEnabled() && element->IsIgnored()))
            items.push_back(rectangle);
    }
    return items;
}

std::vector<Rectangle*> LayoutGroup::TakeItems()
{
    // Groups call this before they return early for an empty list. Otherwise the old ids would
    // stay, and `HasOtherItems` would go on reporting a change. Ids can be compared even when the
    // children they belonged to are gone.
    std::vector<Rectangle*> items = Items();
    _taken.clear();
    for (const Rectangle* item : items)
        _taken.push_back(item->Owner()->Id());
    return items;
}

bool LayoutGroup::HasOtherItems() const
{
    return !std::ranges::equal(Items(), _taken, {}, [](const Rectangle* item) { return item->Owner()->Id(); });
}

// --- Lines

LayoutSize LineLayout::SizeOf(Rectangle& item, Axis axis) const
{
    // An axis that the layout does not set reports the present size as both Min and Preferred with
    // no flexible share, so `Arrange` moves the item and leaves its size as it is.
    if (!SetsSize(axis)) {
        const float size = Along(item.Size(), axis);
        return {size, size, 0.0f};
    }
    LayoutSize wanted = Layout::WantedSize(*item.Owner(), axis);
    if (_expands)
        wanted.Flexible = std::max(wanted.Flexible, 1.0f);
    return wanted;
}

LayoutSize LineLayout::WantedSize(Axis axis)
{
    // The sums start at 0, as the default of -1 would falsify them. Along the line sizes add up,
    // across it the largest counts. Two children of 100 with a spacing of 10 and paddings of 5
    // want 220 along the line.
    LayoutSize sum{0.0f, 0.0f, 0.0f};
    const std::vector<Rectangle*> items = Items();
    for (Rectangle* item : items) {
        const LayoutSize size = SizeOf(*item, axis);
        const auto add = [&](float& to, float value) { to = axis == _along ? to + value : std::max(to, value); };
        add(sum.Min, size.Min);
        add(sum.Preferred, size.Preferred);
        add(sum.Flexible, size.Flexible);
    }
    // Without the test for an empty list the unsigned `size() - 1` would wrap around to a huge
    // number.
    const float gaps = axis == _along && !items.empty() ? _spacing * static_cast<float>(items.size() - 1) : 0.0f;
    const float extra = PaddingSum(_padding, axis) + gaps;
    return {sum.Min + extra, sum.Preferred + extra, sum.Flexible};
}

void LineLayout::Arrange(Axis axis)
{
    std::vector<Rectangle*> items = TakeItems();
    if (items.empty())
        return;
    // The order is turned only after `TakeItems` has remembered it, as `HasOtherItems` compares
    // with the order of the children.
    if (_reversed)
        std::ranges::reverse(items);
    const float room = Along(Rectangle::Of(*Owner()).Size(), axis) - PaddingSum(_padding, axis);
    const float start = PaddingBefore(_padding, axis);
    const float alignment = ShareBefore(_alignment, axis);
    if (axis != _along) {
        for (Rectangle* item : items) {
            const LayoutSize size = SizeOf(*item, axis);
            // Across the line each item is placed by itself. With a room of 200, Min 50, Preferred
            // 80 and an alignment of 0.5 it gets 80 and starts 60 after the padding. The inner
            // `max` keeps the upper bound from falling below the lower one, which `std::clamp`
            // requires. An item whose Min exceeds the room sticks out.
            const float most = size.Flexible > 0.0f ? room : size.Preferred;
            const float given = std::clamp(room, size.Min, std::max(size.Min, most));
            item->PlaceFromEdge(axis, start + (room - given) * alignment, given);
        }
        return;
    }

    std::vector<LayoutSize> sizes;
    LayoutSize sum{0.0f, 0.0f, 0.0f};
    for (Rectangle* item : items) {
        const LayoutSize& size = sizes.emplace_back(SizeOf(*item, axis));
        sum.Min += size.Min;
        sum.Preferred += size.Preferred;
        sum.Flexible += size.Flexible;
    }
    // For example, a free length of 200 and two items with Min 50 and Preferred 100 and 200 give a
    // share of (200 - 100) / (300 - 100) = 0.5, so the items get 75 and 125. Below the sum of Min
    // the share stays 0 and the line runs over.
    const float free = room - _spacing * static_cast<float>(items.size() - 1);
    // All get their least size, then as much as all can have of the size they prefer, then their share of the rest.
    const float share = sum.Preferred > sum.Min ? Clamp01((free - sum.Min) / (sum.Preferred - sum.Min)) : 1.0f;
    // Room beyond all preferred sizes goes to flexible items: a rest of 100 with shares 1 and 3 is
    // split into 25 and 75. Only when no item is flexible does the alignment move the whole line
    // instead.
    const float rest = std::max(free - sum.Preferred, 0.0f);
    float place = start + (sum.Flexible > 0.0f ? 0.0f : rest * alignment);
    for (size_t i = 0; i < items.size(); ++i) {
        const LayoutSize& size = sizes[i];
        const float more = sum.Flexible > 0.0f ? rest * size.Flexible / sum.Flexible : 0.0f;
        const float given = Lerp(size.Min, size.Preferred, share) + more;
        items[i]->PlaceFromEdge(axis, place, given);
        place += given + _spacing;
    }
}

// --- Grid

int GridLayout::ColumnCount() const
{
    if (_columns > 0)
        return _columns;
    // One spacing is added because the last column has none after it: a room of 320 with cells of
    // 100 and a spacing of 10 gives 330 / 110 = 3 columns.
    const float room = Rectangle::Of(*Owner()).Width() - PaddingSum(_padding, Axis::X) + _spacing.x;
    return std::max(static_cast<int>(room / std::max(_cellSize.x + _spacing.x, 1.0f)), 1);
}

LayoutSize GridLayout::WantedSize(Axis axis)
{
    const int items = static_cast<int>(Items().size());
    const int columns = std::min(ColumnCount(), items);
    // Rows are rounded up, so 7 items in 3 columns need (7 + 2) / 3 = 3 rows. The number of
    // columns is 0 only without items, and then nothing is divided.
    const int count = axis == Axis::X ? columns : columns > 0 ? (items + columns - 1) / columns : 0;
    const float cell = Along(_cellSize, axis);
    const float spacing = Along(_spacing, axis);
    const float size = static_cast<float>(count) * (cell + spacing) - (count > 0 ? spacing : 0.0f);
    const float all = size + PaddingSum(_padding, axis);
    // A grid that may choose its columns makes do with a single one.
    return {axis == Axis::X && _columns == 0 ? cell + PaddingSum(_padding, axis) : all, all, 0.0f};
}

void GridLayout::Arrange(Axis axis)
{
    const std::vector<Rectangle*> items = TakeItems();
    if (items.empty())
        return;
    const int columns = ColumnCount();
    const float room = Along(Rectangle::Of(*Owner()).Size(), axis) - PaddingSum(_padding, axis);
    // The wanted size includes the padding, which is taken off again to align the cells alone. Two
    // items in a grid of five columns are aligned as two columns.
    const float used = std::max(WantedSize(axis).Preferred - PaddingSum(_padding, axis), 0.0f);
    const float alignment = ShareBefore(_alignment, axis);
    const float start = PaddingBefore(_padding, axis) + (room - used) * alignment;
    for (size_t i = 0; i < items.size(); ++i) {
        const int place = static_cast<int>(i);
        // With 3 columns, the item at index 5 goes to column 2 and row 1, both counted from 0.
        const int step = axis == Axis::X ? place % columns : place / columns;
        const float distance = static_cast<float>(step) * (Along(_cellSize, axis) + Along(_spacing, axis));
        items[i]->PlaceFromEdge(axis, start + distance, Along(_cellSize, axis));
    }
}

// --- Fitters

void ContentFitter::Arrange(Axis axis)
{
    const FitMode mode = axis == Axis::X ? _width : _height;
    if (mode == FitMode::Free)
        return;
    // The wish comes from the other behaviours on this object, such as a layout group, which then
    // arranges its children within the new size.
    const LayoutSize wanted = Layout::WantedSize(*Owner(), axis);
    const float size = mode == FitMode::Min ? wanted.Min : wanted.Preferred;
    Rectangle& rectangle = Rectangle::Of(*Owner());
    axis == Axis::X ? rectangle.SetWidth(size) : rectangle.SetHeight(size);
}

void AspectFitter::Arrange(Axis axis)
{
    Rectangle& rectangle = Rectangle::Of(*Owner());
    if (_aspect <= 0.0f)
        return;
    if (_mode == AspectMode::HeightFromWidth && axis == Axis::Y)
        rectangle.SetHeight(rectangle.Width() / _aspect);
    if (_mode == AspectMode::WidthFromHeight && axis == Axis::Y)
        rectangle.SetWidth(rectangle.Height() * _aspect);
    // This comparison relies on the order of `AspectMode`, where both modes that fit to the parent
    // come last.
    const Rectangle* parent = rectangle.Parent();
    if (_mode < AspectMode::InsideParent || !parent || axis == Axis::X)
        return;
    // When the rectangle lies between its parent's corners, it hears of each change of the parent's size.
    rectangle.SetAnchors({0.0f, 0.0f}, {1.0f, 1.0f});
    const Vector2 room = parent->Size();
    // In a parent of 400 by 200 with an aspect of 1, the full width would need a height of 400.
    // `InsideParent` therefore takes the height and gives 200 by 200, while `AroundParent` takes
    // the width and gives 400 by 400.
    const bool fillsWidth = (room.x / _aspect <= room.y) == (_mode == AspectMode::InsideParent);
    rectangle.SetSize(fillsWidth ? Vector2{room.x, room.x / _aspect} : Vector2{room.y * _aspect, room.y});
}

} // namespace Engine
