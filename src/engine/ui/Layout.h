#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/Fields.h"
#include "engine/ui/Rectangle.h"

namespace Engine {

/// What something would like to have along one axis. Below 0 it does not say.
struct LayoutSize {
    float Min = -1.0f;
    float Preferred = -1.0f;
    float Flexible = -1.0f; ///< its share of what is left over
};

/// For behaviours that know how large their object should be. Heights are asked after widths were given out.
class ILayoutItem {
public:
    virtual LayoutSize WantedSize(Axis axis) = 0;
    /// Of several on an object the highest is heard, value by value.
    virtual int LayoutPriority() const { return 0; }

protected:
    ~ILayoutItem() = default;
};

/// Gives sizes and places: to the children of its object, or to the object itself.
class Arranger : public Behaviour {
public:
    virtual void Arrange(Axis axis) = 0;
    /// The object itself. Those come first.
    virtual bool ArrangesItself() const { return false; }
    /// Whether it is to arrange others than last time, or in another order.
    virtual bool HasOtherItems() const { return false; }

    void OnEnabled() override;
    void OnDisabled() override;
    void OnAnimated() override;
};

/// For behaviours that place something by themselves once the layout that their object is in is complete.
class ILayoutListener {
public:
    virtual void OnLayoutDone() = 0;

protected:
    ~ILayoutListener() = default;
};

/// Layouts are worked out once a frame before drawing, and only where something was marked.
namespace Layout {

/// Something on this object has another size to ask for, or its layout gives others.
void Mark(SceneObject& object);
/// Works out this object's layout and all below it inside the call.
void RebuildNow(SceneObject& object);
/// What an object would like to have, of all that is said on it.
LayoutSize WantedSize(SceneObject& object, Axis axis);

} // namespace Layout

/// Says by hand what its object would like to have in a layout.
class LayoutElement final : public Behaviour, public ILayoutItem {
public:
    /// Keeps its object out of the layout that it is in.
    bool IsIgnored() const { return _ignored; }
    void SetIgnored(bool ignored);
    void SetMinSize(Vector2 size);
    void SetPreferredSize(Vector2 size);
    void SetFlexibleSize(Vector2 size);
    void SetMinWidth(float width) { SetMinSize({width, _minSize.y}); }

    LayoutSize WantedSize(Axis axis) override;
    int LayoutPriority() const override { return 1; }
    void OnEnabled() override;
    void OnDisabled() override;
    void OnAnimated() override;

    FIELDS(FIELD(_ignored), FIELD(_minSize), FIELD(_preferredSize), FIELD(_flexibleSize))

private:
    bool _ignored = false;
    Vector2 _minSize{-1.0f, -1.0f};
    Vector2 _preferredSize{-1.0f, -1.0f};
    Vector2 _flexibleSize{-1.0f, -1.0f};
};

/// Places the active children of its object. Switched-off ones and those that ask to be ignored have no part in it.
class LayoutGroup : public Arranger, public ILayoutItem {
public:
    bool HasOtherItems() const override;

    FIELDS(FIELD(_padding), FIELD(_alignment))

protected:
    /// The children that take part, in order.
    std::vector<Rectangle*> Items() const;
    /// The same, to be arranged now.
    std::vector<Rectangle*> TakeItems();

    Vector4 _padding; ///< left, bottom, right, top
    Vector2 _alignment{0.0f, 1.0f};

private:
    std::vector<uint32_t> _taken; ///< the ids of those that were arranged last
};

/// In a row from the left, or in a column from the top.
class LineLayout : public LayoutGroup {
public:
    LayoutSize WantedSize(Axis axis) override;
    void Arrange(Axis axis) override;

    FIELDS(FIELDS_OF(LayoutGroup), FIELD(_spacing), FIELD(_setsWidth), FIELD(_setsHeight), FIELD(_expands),
           FIELD(_reversed))

protected:
    explicit LineLayout(Axis along)
        : _along(along)
    {
    }

private:
    bool SetsSize(Axis axis) const { return axis == Axis::X ? _setsWidth : _setsHeight; }
    LayoutSize SizeOf(Rectangle& item, Axis axis) const;

    Axis _along;
    float _spacing = 0.0f;
    bool _setsWidth = true; ///< by what the children ask for; otherwise they keep their own
    bool _setsHeight = true;
    bool _expands = false; ///< shares what is left over evenly when nobody asks for it
    bool _reversed = false;
};

class HorizontalLayout final : public LineLayout {
public:
    HorizontalLayout()
        : LineLayout(Axis::X)
    {
    }

    FIELDS(FIELDS_OF(LineLayout))
};

class VerticalLayout final : public LineLayout {
public:
    VerticalLayout()
        : LineLayout(Axis::Y)
    {
    }

    FIELDS(FIELDS_OF(LineLayout))
};

/// Cells of one size, row after row from the top.
class GridLayout final : public LayoutGroup {
public:
    LayoutSize WantedSize(Axis axis) override;
    void Arrange(Axis axis) override;

    FIELDS(FIELDS_OF(LayoutGroup), FIELD(_cellSize), FIELD(_spacing), FIELD(_columns))

private:
    int ColumnCount() const;

    Vector2 _cellSize{100.0f, 100.0f};
    Vector2 _spacing;
    int _columns = 0;
};

enum class FitMode : uint8_t { Free, Min, Preferred };

/// Makes its object as large as what is in it asks for.
class ContentFitter final : public Arranger {
public:
    void Arrange(Axis axis) override;
    bool ArrangesItself() const override { return true; }

    FIELDS(FIELD(_width), FIELD(_height))

private:
    FitMode _width = FitMode::Free;
    FitMode _height = FitMode::Preferred;
};

enum class AspectMode : uint8_t {
    HeightFromWidth,
    WidthFromHeight,
    InsideParent, ///< as large as fits
    AroundParent, ///< as small as covers it
};

/// Keeps the proportions of its object.
class AspectFitter final : public Arranger {
public:
    void Arrange(Axis axis) override;
    bool ArrangesItself() const override { return true; }

    FIELDS(FIELD(_mode), FIELD(_aspect))

private:
    AspectMode _mode = AspectMode::InsideParent;
    float _aspect = 1.0f;
};

} // namespace Engine
