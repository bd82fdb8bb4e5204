#pragma once

#include "ui/scroll/UIDynamicScrollView.h"

namespace UISystem {

/// A list whose cells stand side by side in rows, or in columns when it runs sideways. All rows are as high as the
/// highest, and all places in them are equally wide.
class UIDynamicGridView final : public UIDynamicScrollView {
public:
    FIELDS(FIELD(_gridSize), FIELD(_inclineDegree), FIELDS_OF(UIDynamicScrollView))

protected:
    int CellsInLevel() const override { return _gridSize > 1 ? _gridSize : 1; }
    Engine::Vector2 LevelSize(int /*level*/) const override { return _levelSize; }
    void PlaceCell(Engine::Rectangle& cell, int index, Engine::Vector2 levelPlace) const override;
    void CacheTotalSize() override;

private:
    float CrossPadding() const { return Of(_leftTopPadding, CrossAxis()) + Of(_rightBottomPadding, CrossAxis()); }

    int _gridSize = 1;
    float _inclineDegree = 0.0f; ///< The incline of the rows and of each cell.
    Engine::Vector2 _levelSize;
};

} // namespace UISystem
