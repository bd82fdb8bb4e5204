#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Event.h"
#include "engine/ui/Font.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/LetterLook.h"

namespace Engine {

struct RichText;
class TextLayout;
struct TextLine;

enum class TextSide : uint8_t { Left, Center, Right };
enum class TextHeight : uint8_t { Top, Middle, Bottom };

/// Says what becomes of a text that is too long for its rectangle.
enum class TextOverflow : uint8_t {
    Seen, ///< The text goes on beyond the rectangle.
    Cut, ///< Lines that do not fit are left out.
    Ellipsis, ///< Lines that do not fit are left out, and the last one ends in "…".
    Linked, ///< The rest stands in the linked label.
};

/// A text with tags: <b>, <i>, <color=#FF8000>, <size=44>, <size=75%>, <voffset=-0.1em>, <link=id>, each with its end,
/// <br>, and <sign=home> for a sign that `Font::Sign` knows. Text that looks like a tag and is none is shown as it
/// stands.
class Label final : public Graphic, public ILayoutItem, public ISizeListener {
public:
    Label();
    ~Label() override;

    const std::string& Text() const { return _text; }
    void SetText(std::string_view text);
    /// Sets whether tags are read. Otherwise they are text like any other.
    void SetReadsTags(bool readsTags);

    /// Gives the font, which is never null.
    const std::shared_ptr<Engine::Font>& Font() const { return _font ? _font : Font::Default(); }
    void SetFont(std::shared_ptr<Engine::Font> font);
    /// Gives the font size in units.
    float FontSize() const { return _fontSize; }
    void SetFontSize(float size);
    /// Answers whether the label finds the largest size between two at which all fits.
    bool FindsSize() const { return _findsSize; }
    void SetFindsSize(bool findsSize);
    void SetMaxFontSize(float size);
    void SetBold(bool bold);
    void SetItalic(bool italic);

    void SetAlignment(TextSide side, TextHeight height);
    void SetWraps(bool wraps);
    void SetOverflow(TextOverflow overflow);
    /// Gives the label that shows the text that does not fit here, or null when there is none.
    Label* LinkedLabel() const { return _linkedLabel.Get(); }
    /// Gives the room between rectangle and text: left, bottom, right, top.
    Vector4 Margins() const { return _margins; }
    void SetMargins(Vector4 margins);

    /// Counts the letters as they are seen, without tags.
    int LetterCount();
    /// Shows only the first letters, up to this number, for texts that are typed out. Below 0 all are shown.
    void SetShownLetters(int count);
    int ShownLetters() const { return _shownLetters; }

    /// Gives the size of the text when no line is longer than this.
    Vector2 TextSize(float maxWidth);
    /// Gives the id of the link under a point of the screen.
    std::optional<std::string> LinkAt(Vector2 screenPoint, const BaseCamera* camera);
    /// The first gives the letter before which a caret would stand for a point in the label's own space, and the second
    /// the caret's place for a letter.
    int LetterAt(Vector2 place);
    Rect CaretAt(int letter);

    /// Raised for every label whose triangles were made for a new text: in the frame of the change, or inside
    /// `Rebuild`.
    static Event<Label&>& TextChanged();
    /// Makes the triangles now and raises the event once.
    void Rebuild();

    LayoutSize WantedSize(Axis axis) override;
    void OnSizeChanged() override;
    void OnEnabled() override;
    void OnAnimated() override;
    void OnDefault() override;

    FIELDS(FIELDS_OF(Graphic), FIELD(_text), FIELD(_readsTags), OPTIONAL(_font), FIELD(_fontSize), FIELD(_findsSize),
           FIELD(_minFontSize), FIELD(_maxFontSize), FIELD(_bold), FIELD(_italic), FIELD(_side), FIELD(_height),
           FIELD(_wraps), FIELD(_overflow), OPTIONAL(_linkedLabel), FIELD(_margins), FIELD(_lineSpacing),
           FIELD(_letterSpacing), FIELD(_capitals), FIELD(_outline), FIELD(_shadow))

private:
    void FillMeshes(std::vector<DrawMesh>& meshes) override;
    void OnMeshesMade() override;
    void OnColorChanged() override;
    Engine::Color Tint() const override { return {1.0f, 1.0f, 1.0f, Alpha()}; }

    template <class T>
    void Set(T& member, const T& value);
    /// Has the text set again, as its size may be another.
    void MarkText();
    void MarkLines();
    const RichText& Rich();
    const TextLayout& Lines();
    TextLayout SetLines(float fontSize, float width);
    float FittingFontSize(Vector2 room);
    /// Shows the rest of another label's text.
    void Continue(RichText rest);
    /// Gives the rectangle without the margins.
    Rect TextArea() const;
    /// Gives the place where the pen starts for a line, in the label's own space.
    Vector2 StartOf(const TextLine& line);
    /// Gives the line at a height, or the nearest one when there is none.
    const TextLine& LineAt(float y);

    std::string _text;
    bool _readsTags = true;
    std::shared_ptr<Engine::Font> _font;
    float _fontSize = 36.0f;
    bool _findsSize = false;
    float _minFontSize = 10.0f;
    float _maxFontSize = 72.0f;
    bool _bold = false;
    bool _italic = false;
    TextSide _side = TextSide::Center;
    TextHeight _height = TextHeight::Middle;
    bool _wraps = true;
    TextOverflow _overflow = TextOverflow::Seen;
    Ref<Label> _linkedLabel;
    Vector4 _margins;
    float _lineSpacing = 1.0f; ///< The font's own distance of lines is multiplied by this.
    float _letterSpacing = 0.0f; ///< This is added after each letter, in shares of the font size.
    bool _capitals = false; ///< All letters are shown as capitals, while the text stays as it is.
    TextOutline _outline;
    TextShadow _shadow;

    // These are null until they are needed.
    std::unique_ptr<RichText> _rich;
    std::unique_ptr<TextLayout> _lines;
    struct Measured {
        float MaxWidth;
        Vector2 Size;
    };
    std::vector<Measured> _measured; ///< The sizes that were measured since the text last changed.

    int _shownLetters = -1;
    Engine::Color _meshColor;
    bool _isTextNew = true;
    bool _isContinuation = false; ///< The label shows the rest of another label's text.
};

} // namespace Engine
