#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Event.h"
#include "engine/base/Geometry.h"
#include "engine/ui/DrawList.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextCaret.h"

namespace Engine {

struct OverlayStyle {
    int FontSize = 0; ///< The size in pixels, or 0 for one that suits the screen.
    TextSide Side = TextSide::Left;
    TextHeight Height = TextHeight::Middle;
    bool Wraps = false;
    bool ReadsTags = false; ///< Tags such as "<b>" are read, but for colours.
    Color TextColor = Color::WHITE;
    Color Background = Color::CLEAR;
};

/// Boxes, texts and buttons that code draws anew in each frame, over everything, for developers' tools. Code that wants
/// to draw adds itself to `Drawing`, and asks there and then for its parts. There is one pass a frame: the changes that
/// a click makes show in the rest of it.
///
/// Places are pixels from the upper left corner of the screen, as in texts.
class Overlay final : public Object {
public:
    static Overlay& Current();

    /// Raised once a frame. An exception of a handler is logged, and ends the pass.
    Event<Overlay&> Drawing;

    // --- The look of everything that follows, until the pass is over

    OverlayStyle BoxStyle;
    OverlayStyle TextStyle;
    OverlayStyle ButtonStyle;
    OverlayStyle FieldStyle;
    Color BackgroundTint = Color::WHITE; ///< The background of everything is multiplied with this colour.
    bool IsEnabled = true; ///< Buttons can be pressed.

    // --- Parts, for use in a pass

    void Box(Rect place);
    void Text(Rect place, std::string_view text) { Text(place, text, TextStyle); }
    void Text(Rect place, std::string_view text, const OverlayStyle& style);
    /// Draws a button, and answers whether it was clicked in this frame.
    bool Button(Rect place, std::string_view text) { return Button(place, text, ButtonStyle); }
    bool Button(Rect place, std::string_view text, const OverlayStyle& style);
    /// Draws a field, and answers whether the text was changed in this frame.
    bool Field(Rect place, std::string_view name, std::string& text) { return Field(place, name, text, FieldStyle); }
    bool Field(Rect place, std::string_view name, std::string& text, const OverlayStyle& style);

    /// Gives the name of the field that has the keyboard, or an empty one. A field loses it when it is no longer drawn.
    const std::string& FocusedField() const { return _focusedField; }
    void Focus(std::string_view name);
    /// Selects a part of the focused field, which has this text. Places count UTF-16 units.
    void Select(std::string_view text, int from, int to) { _caret.Select(text, from, to); }

    // --- Parts one below the other

    /// Begins a column. Parts that are given a size instead of a rectangle stand in it from here on.
    void BeginColumn(Vector2 corner) { _column = corner; }
    void Space(float pixels) { _column.y += pixels; }
    void Text(Vector2 size, std::string_view text) { Text(NextInColumn(size), text); }
    bool Button(Vector2 size, std::string_view text) { return Button(NextInColumn(size), text); }

private:
    friend class UserInterface;

    void Run();
    void AppendTo(DrawList& list) const;
    void ResetStyles();
    void FollowPointer();
    Rect NextInColumn(Vector2 size);
    void Fill(Rect place, Color color);
    void Write(Rect place, std::string_view text, const OverlayStyle& style);
    DrawMesh& MeshFor(const std::shared_ptr<Texture>& texture);

    std::vector<DrawMesh> _meshes; ///< The meshes of the latest pass, in order.

    std::string _focusedField;
    bool _isFocusDrawn = false;
    TextCaret _caret;

    std::optional<Vector2> _press; ///< The place where the pointer that is down went down.
    std::optional<Vector2> _release; ///< The place where the pointer went up, in this frame only.
    Vector2 _column;
};

} // namespace Engine
