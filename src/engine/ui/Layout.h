#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/Fields.h"
#include "engine/ui/Rectangle.h"

namespace Engine {

/// The sizes that an object would like to have along one axis. A value below 0 says nothing.
struct LayoutSize {
    float Min = -1.0f;
    float Preferred = -1.0f;
    float Flexible = -1.0f; ///< The object's share of the room that is left over.
};

/// The interface of behaviours that know how large their object should be. Heights are asked after widths were given
/// out.
class ILayoutItem {
public:
    virtual LayoutSize WantedSize(Axis axis) = 0;
    /// Gives the priority. Of several items on an object the highest is heard, value by value.
    virtual int LayoutPriority() const { return 0; }

protected:
    ~ILayoutItem() = default;
};

/// The base of behaviours that give sizes and places to the children of their object, or to the object itself.
class Arranger : public Behaviour {
public:
    virtual void Arrange(Axis axis) = 0;
    /// Answers whether the arranger works on the object itself. Such ones come first.
    virtual bool ArrangesItself() const { return false; }
    /// Answers whether the arranger has other objects than last time, or in another order.
    virtual bool HasOtherItems() const { return false; }

    void OnEnabled() override;
    void OnDisabled() override;
    void OnAnimated() override;
};

/// The interface of behaviours that place something by themselves once the layout that their object is in is complete.
class ILayoutListener {
public:
    virtual void OnLayoutDone() = 0;

protected:
    ~ILayoutListener() = default;
};

/// Layouts are worked out once a frame before drawing, and only where something was marked.
namespace Layout {

/// Marks an object that asks for another size, or whose layout gives others.
void Mark(SceneObject& object);
/// Works out the layout of this object and all below it inside the call.
void RebuildNow(SceneObject& object);
/// Gives the size that an object would like to have, put together from all its items.
LayoutSize WantedSize(SceneObject& object, Axis axis);

} // namespace Layout

/// Sets by hand the size that its object would like to have in a layout.
class LayoutElement final : public Behaviour, public ILayoutItem {
public:
    /// Answers whether the object is kept out of the layout that it is in.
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

/// The base of layouts that place the active children of their object. Children that are switched off or ask to be
/// ignored have no part in it.
class LayoutGroup : public Arranger, public ILayoutItem {
public:
    bool HasOtherItems() const override;

    FIELDS(FIELD(_padding), FIELD(_alignment))

protected:
    /// Gives the children that take part, in order.
    std::vector<Rectangle*> Items() const;
    /// Gives the children that take part, and remembers them as arranged.
    std::vector<Rectangle*> TakeItems();

    Vector4 _padding; ///< The padding at the left, bottom, right and top.
    Vector2 _alignment{0.0f, 1.0f};

private:
    std::vector<uint32_t> _taken; ///< The ids of the children that were arranged last.
};

/// Places children in a row from the left, or in a column from the top.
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
    bool _setsWidth = true; ///< Children get the width that they ask for. Otherwise they keep their own.
    bool _setsHeight = true;
    bool _expands = false; ///< The free room is shared evenly when nobody asks for it.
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

/// Places children in cells of one size, row after row from the top.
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

/// Makes its object as large as its content asks for.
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
    InsideParent, ///< The object is as large as fits into its parent.
    AroundParent, ///< The object is as small as covers its parent.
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
