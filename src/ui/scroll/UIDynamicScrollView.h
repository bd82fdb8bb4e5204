#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "ui/scroll/ScrollViewData.h"
#include "ui/scroll/UIScrollView.h"
#include "ui/scroll/UIScrollViewCell.h"

namespace UISystem {

/// A kind of cell, and the template that it is made from.
struct UIScrollCellPrefab {
    std::string key;
    std::string prefabPath;

    FIELDS(FIELD(key), FIELD(prefabPath))
};

/// A list of any length that holds no more cells than can be seen, and a few beyond either end. It asks a screen's data
/// source for its content:
///
///     view._list->Setup(*this, *this);
///     view._list->ResetScroll();
///
/// Cells follow one another along one axis, the vertical one when both are set. A "view index" counts from the list's
/// beginning, whichever way the data run.
class UIDynamicScrollView : public UIScrollView {
public:
    /// The place of a list, to which it can come back.
    struct UIDynamicScrollState {
        int Index = 0; ///< The index of the first cell that exists.
        Engine::Vector2 Offset; ///< The offset of the content from that cell.
    };

    void Setup(Served<IScrollViewDelegate> delegate, Served<IScrollViewDataSource> dataSource);
    /// Sets the source of the cells, in place of the pool that the lists of a scene share.
    void SetPool(Served<IScrollViewPool> pool) { _pool = std::move(pool); }

    /// Makes the whole list anew, from its beginning. It is meant for data of another number or other kinds.
    void ResetScroll();
    /// Makes the whole list anew, when rows came or went. The list stays where it is, also while a finger holds it or
    /// it rolls.
    void ReloadLayout();
    /// Fills the cells that exist again, where they are. When there are more or fewer rows, it does the same as
    /// `ReloadLayout`.
    void ReloadData();
    void UpdateCellAtIndex(int viewIndex);
    /// Puts the cells that exist in their places again, after somebody has moved or sized them.
    void UpdateContentForced();
    /// Adds a cell for an item that was added to the data at this index.
    void InsertCell(int dataIndex);
    void Clear() override;

    /// Moves a cell to the viewport's beginning, or into its middle in a list of pages. The list never leaves its ends
    /// for that.
    void ScrollToIndex(int index, bool animated) { ScrollToIndexWithOffset(index, {}, animated); }
    /// Moves a cell there, and then moves the content on by the offset.
    void ScrollToIndexWithOffset(int index, Engine::Vector2 offset, bool animated);
    void StopScrolling();
    UIDynamicScrollState GetScrollState() const;
    void ApplyScrollState(const UIDynamicScrollState& state);

    /// Gives a cell, or null when it is too far away to exist.
    UIScrollViewCell* GetCellForIndex(int viewIndex) const;
    /// Puts a cell in front of the others.
    void MoveCellToLastSibling(int viewIndex);
    /// Gives the view index of the first cell that exists, or -1 without any.
    int Index() const { return _headIndex; }
    /// Gives the view index of the page nearest to the middle, or -1 in a list without pages.
    int CurrentPageIndex() const { return _centerPageIndex; }
    Engine::Vector2 ScrollableSize() const { return _totalScrollableSize; }
    int GetDataCellIndex(int viewIndex) const
    {
        return _isCellDirectionInverted ? _cellCount - 1 - viewIndex : viewIndex;
    }

    bool CanAddCell(int index) const { return index >= 0 && index < _cellCount; }
    /// Gives the index of a kind of cells among the templates, or -1 for an unknown kind.
    int GetPrefabIndex(std::string_view key) const;
    /// Gives the kind of a cell, which is the first one when the data name none.
    std::string GetCellTypeForIndex(int viewIndex) const;
    /// Gives the size that the data want for a cell, or none when it keeps that of its template.
    std::optional<Engine::Vector2> GetCellSizeForIndex(UIScrollViewCell& cell, int viewIndex) const;

    void OnUpdate() override;
    void OnSizeChanged() override { ReloadLayout(); }

    FIELDS(FIELD(_cellPrefabs), FIELD(_isCellDirectionInverted), FIELD(_leftTopPadding), FIELD(_rightBottomPadding),
           FIELD(_spacing), FIELD(_cellsForceExpand), FIELD(_cellSnapping), FIELDS_OF(UIScrollView))

protected:
    /// How far beyond the viewport cells exist, in sizes of the largest cell.
    static constexpr float CONTENT_COEFF = 1.6f;

    /// Gives the axis along which the list runs.
    Engine::Axis ListAxis() const { return Forward(Engine::Axis::Y) != 0.0f ? Engine::Axis::Y : Engine::Axis::X; }
    Engine::Axis CrossAxis() const { return ListAxis() == Engine::Axis::X ? Engine::Axis::Y : Engine::Axis::X; }
    float ViewportExtent() const { return Of(Viewport().Size(), ListAxis()); }

    // --- Levels follow one another: they are single cells here, and rows of cells in a grid

    virtual int CellsInLevel() const { return 1; }
    int LevelCount() const { return (_cellCount + CellsInLevel() - 1) / CellsInLevel(); }
    virtual Engine::Vector2 LevelSize(int level) const { return _cellSizes[static_cast<size_t>(level)]; }
    /// Gives the place where a level starts, from the list's beginning.
    float LevelStart(int level) const;
    float LevelEnd(int level) const;
    /// Puts a cell in its place. The place of its level is the middle of the edge where the level starts.
    virtual void PlaceCell(Engine::Rectangle& cell, int index, Engine::Vector2 levelPlace) const;

    void StopMotion() override;
    void UpdateInternalLayout() override;
    void OnInternalLayoutUpdated() override;
    void CacheTotalSize() override;
    OrthoBool GetStripedOrtho(bool value) const override;
    bool ShouldUpdateScrollManualy() const override
    {
        return _isScrollAnimated || UIScrollView::ShouldUpdateScrollManualy();
    }
    void PreContenUpdate(float frames) override;
    void PostContentUpdate() override { UpdatePageProgress(); }
    bool CanUpdateScrollState() const override { return _cellCount > 0 && UIScrollView::CanUpdateScrollState(); }
    void PreScrollStateUpdate() override;
    void OnDragUpdate() override { UpdatePageProgress(); }
    Limits ScrollLimits(Engine::Axis axis) const override;
    float DistanceToRest(Engine::Axis axis) const override;
    float GetScrollBarOffset(Engine::Axis axis) const override;

    int _cellCount = 0;
    std::vector<Engine::Vector2> _cellSizes; ///< The sizes by view index, like the cells.
    Engine::Vector2 _leftTopPadding; ///< The padding before the first cell.
    Engine::Vector2 _rightBottomPadding; ///< The padding behind the last cell.
    float _spacing = 0.0f;

private:
    struct Range {
        int First;
        int Last;
    };

    /// Gives the place of the viewport's beginning, from the list's beginning.
    double Place() const;
    void SetPlace(double place);
    /// Gives the last level that begins before a place.
    int LevelAt(double place) const;
    /// Gives the place of the content's origin, which lies at the first cell that exists.
    double Origin() const { return OriginAt(_headIndex); }
    /// Gives the place of the content's origin if this cell were the first. The padding before the list belongs to its
    /// first cell.
    double OriginAt(int index) const;
    /// Gives the nearest place at which the list may rest.
    double WithinEnds(double place) const;
    /// Gives the range of the cells that should exist.
    Range CellsInReach(double place) const;
    void AddCell(int index, bool atHead);
    void RemoveCell(bool atHead);
    void UpdateContent();
    void UpdateCellVisibility();
    void JumpTo(double place);

    Engine::Vector2 MeasureCell(int index, std::vector<Engine::Ref<UIScrollViewCell>>& measuring);
    /// Gives the index of a cell's kind, which is the first one when there is no such kind.
    int PrefabIndexOf(int viewIndex) const;
    UIScrollViewCell* SpawnCell(int prefabIndex);
    void DespawnCells(std::vector<Engine::Ref<UIScrollViewCell>>& cells);
    void DespawnCell(Engine::SceneObject& object);
    void RemoveAllCells();
    void SetupCellRT(Engine::Rectangle& rectangle) const;

    /// Gives the place at which the list must stand to show this cell.
    double PlaceFor(int index, float offset) const;
    float PageCenter(int level) const { return (LevelStart(level) + LevelEnd(level)) * 0.5f; }
    /// Gives the level at a place of the list, or the nearest one.
    int PageAt(double place) const;
    int NearestPage() const { return PageAt(Middle()); }
    /// Gives the page to go to from here, with the speed that the list has.
    int NextPage() const;
    /// Gives the place of the viewport's middle, from the list's beginning.
    double Middle() const { return Place() + ViewportExtent() * 0.5f; }
    void UpdatePageProgress();
    void StartAnimatedScroll(double distance);
    double AnimatedScrollUpdate(float frames);

    std::vector<UIScrollCellPrefab> _cellPrefabs;
    bool _isCellDirectionInverted = false; ///< The last item comes first.
    bool _cellsForceExpand = false; ///< The cells are as wide as the list.
    bool _cellSnapping = false; ///< The list has pages, and only rests with one in the middle.

    Served<IScrollViewDataSource> _dataSource;
    Served<IScrollViewDelegate> _delegate;
    Served<IScrollViewPool> _pool;

    std::vector<Engine::Ref<UIScrollViewCell>> _cellList; ///< The cells that exist.
    int _headIndex = -1;
    int _tailIndex = -1;
    int _centerPageIndex = -1;
    std::vector<double> _levelStarts; ///< The places where the levels start, and where one more would start.
    float _contentAdditionalOffset = 0.0f;
    void (UIDynamicScrollView::*_wanted)() = nullptr; ///< The change that is made as soon as no cell is being filled.

    bool _isScrollAnimated = false;
    double _scrollAnimationDistance = 0.0; ///< The distance that is left.
    double _scrollAnimationSpeed = 0.0; ///< The speed in units a sixtieth of a second, like all speeds.
    float _scrollAnimationStep = 0.0f; ///< The part of the sixtieth that is left.
};

} // namespace UISystem
