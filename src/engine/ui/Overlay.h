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
    int FontSize = 0; ///< pixels; 0 for a size that suits the screen
    TextSide Side = TextSide::Left;
    TextHeight Height = TextHeight::Middle;
    bool Wraps = false;
    bool ReadsTags = false; ///< "<b>" and the like, but for colours
    Color TextColor = Color::WHITE;
    Color Background = Color::CLEAR;
};

/// What code draws anew in each frame, over everything: for developers' tools. Whoever wants to draw adds itself to
/// `Drawing`, and asks there and then for boxes, texts and buttons. There is one pass a frame: what a click changes
/// shows in the rest of it.
///
/// Places are pixels from the upper left corner of the screen, as in texts.
class Overlay final : public Object {
public:
    static Overlay& Current();

    /// What one of them throws is logged, and ends the pass.
    Event<Overlay&> Drawing;

    // --- How everything after it looks, until the pass is over

    OverlayStyle BoxStyle;
    OverlayStyle TextStyle;
    OverlayStyle ButtonStyle;
    OverlayStyle FieldStyle;
    Color BackgroundTint = Color::WHITE; ///< times the background of everything
    bool IsEnabled = true; ///< whether buttons can be pressed

    // --- In a pass

    void Box(Rect place);
    void Text(Rect place, std::string_view text) { Text(place, text, TextStyle); }
    void Text(Rect place, std::string_view text, const OverlayStyle& style);
    /// Whether it was clicked in this frame.
    bool Button(Rect place, std::string_view text) { return Button(place, text, ButtonStyle); }
    bool Button(Rect place, std::string_view text, const OverlayStyle& style);
    /// Whether the text was changed in this frame.
    bool Field(Rect place, std::string_view name, std::string& text) { return Field(place, name, text, FieldStyle); }
    bool Field(Rect place, std::string_view name, std::string& text, const OverlayStyle& style);

    /// Which field has the keyboard; empty for none. It loses it when it is no longer drawn.
    const std::string& FocusedField() const { return _focusedField; }
    void Focus(std::string_view name);
    /// In the focused field, of this text; places count UTF-16 units.
    void Select(std::string_view text, int from, int to) { _caret.Select(text, from, to); }

    // --- One below the other

    /// From here on, what is given a size in place of a rectangle stands in this column.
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

    std::vector<DrawMesh> _meshes; ///< of the latest pass, in order

    std::string _focusedField;
    bool _isFocusDrawn = false;
    TextCaret _caret;

    std::optional<Vector2> _press; ///< where the pointer that is down went down
    std::optional<Vector2> _release; ///< where it went up, in this frame only
    Vector2 _column;
};

} // namespace Engine
