#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Event.h"
#include "engine/base/Geometry.h"
#include "engine/ui/DrawList.h"
#include "engine/ui/Label.h"

namespace Engine {

struct OverlayStyle {
    int FontSize = 0; ///< pixels; 0 for a size that suits the screen
    TextSide Side = TextSide::Left;
    TextHeight Height = TextHeight::Middle;
    bool Wraps = false;
    Color TextColor = Color::WHITE;
    Color Background{0.0f, 0.0f, 0.0f, 0.6f};
};

/// What code draws anew in each frame, over everything: for developers' tools. Whoever wants to draw adds itself to
/// `Drawing`, and asks there and then for boxes, texts and buttons. There is one pass a frame: what a click changes shows
/// in the rest of it.
///
/// Places are pixels from the upper left corner of the screen, as in texts.
class Overlay final : public Object {
public:
    static Overlay& Current();

    Event<Overlay&> Drawing;

    // --- How everything after it looks, until the pass is over

    OverlayStyle LabelStyle;
    OverlayStyle ButtonStyle;
    OverlayStyle FieldStyle;
    Color BackgroundTint = Color::WHITE; ///< times the background of everything
    bool IsEnabled = true;               ///< whether buttons can be pressed

    // --- In a pass

    void Box(Rect place);
    void Text(Rect place, std::string_view text) { Text(place, text, LabelStyle); }
    void Text(Rect place, std::string_view text, const OverlayStyle& style);
    /// Whether it was clicked in this frame.
    bool Button(Rect place, std::string_view text) { return Button(place, text, ButtonStyle); }
    bool Button(Rect place, std::string_view text, const OverlayStyle& style);
    /// Whether the text was changed in this frame.
    bool Field(Rect place, std::string_view name, std::string& text) { return Field(place, name, text, FieldStyle); }
    bool Field(Rect place, std::string_view name, std::string& text, const OverlayStyle& style);

    /// Which field has the keyboard; empty for none.
    const std::string& FocusedField() const { return _focusedField; }
    void Focus(std::string_view name);
    /// In the focused field, in letters.
    void Select(int from, int to);

    // --- One below the other

    /// Everything up to `EndColumn` that is given a size in place of a rectangle stands in this column.
    void BeginColumn(Rect place);
    void EndColumn() {}
    void Space(float pixels) { _columnTop += pixels; }
    void Text(Vector2 size, std::string_view text) { Text(NextInColumn(size), text); }
    bool Button(Vector2 size, std::string_view text) { return Button(NextInColumn(size), text); }

private:
    friend class UserInterface;

    void Run();
    void AppendTo(DrawList& list) const;
    Rect NextInColumn(Vector2 size);
    void Fill(Rect place, Color color);
    DrawMesh& MeshFor(const std::shared_ptr<Texture>& texture, bool isText);
    bool IsClicked(Rect place) const;
    void HandleKeys(std::string& text);

    std::vector<std::unique_ptr<DrawMesh>> _meshes; ///< of the latest pass
    std::string _focusedField;
    int _caret = 0;  ///< in letters, like the next
    int _anchor = 0; ///< the other end of what is selected
    float _columnLeft = 0.0f;
    float _columnTop = 0.0f;
};

} // namespace Engine
