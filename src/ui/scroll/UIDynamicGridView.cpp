/*
 * Gives the cells of a row equal slots and puts each at its own slot. CacheTotalSize reduces all
 * cell sizes to one row size, from which the base class derives where the rows start; PlaceCell
 * divides that same size into slots, so both must count padding and spacing alike.
 */
#include "ui/scroll/UIDynamicGridView.h"

#include <algorithm>

using Engine::Axis;
using Engine::Vector2;

namespace UISystem {

void UIDynamicGridView::CacheTotalSize()
{
    // A row of three that holds one cell 100 wide counts as 300, so a short last row still asks
    // for full slots. _levelSize must be complete before the base call, which reads it through
    // LevelSize.
    const Axis axis = ListAxis();
    const Axis cross = CrossAxis();
    const int inLevel = CellsInLevel();
    _levelSize = {};
    for (int first = 0; first < _cellCount; first += inLevel) {
        const int end = std::min(first + inLevel, _cellCount);
        float width = 0.0f;
        for (int i = first; i < end; ++i) {
            const Vector2 size = _cellSizes[static_cast<size_t>(i)];
            Of(_levelSize, axis) = std::max(Of(_levelSize, axis), Of(size, axis));
            width += Of(size, cross);
        }
        // The last row may hold fewer cells.
        width *= static_cast<float>(inLevel) / static_cast<float>(end - first);
        Of(_levelSize, cross) = std::max(Of(_levelSize, cross), width);
    }
    Of(_levelSize, cross) += CrossPadding() + _spacing * static_cast<float>(inLevel - 1);
    UIDynamicScrollView::CacheTotalSize();
}

void UIDynamicGridView::PlaceCell(Engine::Rectangle& cell, int index, Vector2 levelPlace) const
{
    const Axis cross = CrossAxis();
    const auto inLevel = static_cast<float>(CellsInLevel());
    const float width = Of(_levelSize, cross);
    // With a width of 340, paddings of 10, a spacing of 20 and three cells, a slot is 100. Cell 1
    // then starts at 120, which gives an offset of 0, the row's middle.
    const float slot = (width - CrossPadding() - _spacing * (inLevel - 1.0f)) / inLevel;
    const float fromEdge = Of(_leftTopPadding, cross) + static_cast<float>(index % CellsInLevel()) * (slot + _spacing);
    // Cells run from the left in a list that runs down, and from the top in one that runs to the right. The other two
    // directions are mirrored.
    const float side = cross == Axis::X ? -Forward(ListAxis()) : Forward(ListAxis());
    Vector2 offset;
    Of(offset, cross) = (cross == Axis::X ? side : -side) * (fromEdge - (width - slot) * 0.5f);

    const Engine::Quaternion tilt = Engine::Quaternion::FromAxis(Engine::Vector3::FORWARD, _inclineDegree);
    cell.SetAnchoredPosition(levelPlace + static_cast<Vector2>(tilt * Engine::Vector3(offset)));
    cell.Owner()->SetLocalRotation(tilt);
}

} // namespace UISystem
