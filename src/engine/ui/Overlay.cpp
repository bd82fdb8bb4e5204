/*
 * Runs one drawing pass a frame. Run() empties the mesh list, follows the pointer and raises
 * `Drawing`, whose handlers ask for parts that add their quads and letters to `_meshes` at once;
 * AppendTo() then puts these meshes into a draw list. The press, the focused field's name and its
 * caret outlast a pass, while a field's text stays with the caller. Places come in counted from
 * the top of the screen, and are turned over where triangles are made.
 */
#include "engine/ui/Overlay.h"

#include <algorithm>
#include <limits>

#include "engine/base/Utf.h"
#include "engine/scene/Guarded.h"
#include "engine/ui/Input.h"
#include "engine/ui/Screen.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/TextLayout.h"
#include "engine/ui/UserInterface.h"

namespace Engine {

namespace {

constexpr Color PANEL{0.05f, 0.06f, 0.1f, 0.6f};
constexpr Color BUTTON{0.24f, 0.29f, 0.42f, 0.95f};
constexpr Color FIELD_BACK{0.1f, 0.11f, 0.16f, 0.9f};
constexpr Color SELECTION{0.35f, 0.55f, 1.0f, 0.5f};
constexpr float DISABLED_ALPHA = 0.4f;
/// The text size suits the screen when this number of lines fits along its shorter side.
constexpr float LINES_A_SCREEN = 45.0f;
constexpr float CARET_WIDTH = 2.0f;

// With a size of 0, a screen of 1920 x 1080 gives 1080 / 45 = 24 pixels, the same as when it is
// turned on its side.
float FontSize(const OverlayStyle& style)
{
    const Vector2 screen = Screen::Size();
    return style.FontSize > 0 ? static_cast<float>(style.FontSize) : std::min(screen.x, screen.y) / LINES_A_SCREEN;
}

TextLayout SetLines(std::string_view text, const OverlayStyle& style, float width)
{
    const float maxWidth = style.Wraps ? width : std::numeric_limits<float>::infinity();
    return TextLayout(style.ReadsTags ? RichText::Parse(text) : RichText::Plain(text),
                      {Font::Default().get(), FontSize(style)}, maxWidth);
}

} // namespace

Overlay& Overlay::Current() { return UserInterface::Current().Overlay(); }

void Overlay::ResetStyles()
{
    BoxStyle = {.Background = PANEL};
    TextStyle = {};
    ButtonStyle = {.Side = TextSide::Center, .Background = BUTTON};
    FieldStyle = {.Background = FIELD_BACK};
    BackgroundTint = Color::WHITE;
    IsEnabled = true;
    _column = {};
}

void Overlay::Run()
{
    _meshes.clear();
    // This comes before the check for handlers, so that no old press or release waits for the
    // first one that is added.
    FollowPointer();
    if (Drawing.Empty())
        return;
    ResetStyles();
    // Focus() and the drawing of the focused field set this again. If neither happens in the pass,
    // the field counts as gone and loses the keyboard.
    _isFocusDrawn = false;
    Guarded([&] { Drawing.Raise(*this); });
    if (!_isFocusDrawn)
        _focusedField.clear();
}

void Overlay::FollowPointer()
{
    const auto fromTop = [](Vector2 point) { return Vector2{point.x, Screen::Size().y - point.y}; };
    // Button() compares both places in the pass of the release, so they are dropped together only
    // when the next pass begins. That makes a click last for one pass.
    if (_release)
        _press = _release = std::nullopt;
    for (const Finger& finger : Input::Pointers()) {
        if (finger.Began && !_press)
            _press = fromTop(finger.PressPosition);
        if (finger.Ended && !finger.Cancelled)
            _release = fromTop(finger.Position);
    }
    // A cancelled pointer leaves no release behind, so its press ends here.
    if (Input::Pointers().empty())
        _press = std::nullopt;
}

void Overlay::AppendTo(DrawList& list) const
{
    for (const DrawMesh& mesh : _meshes) {
        DrawItem& item = list.Items.emplace_back();
        // The list borrows the mesh, and must be done with it before the next Run() clears
        // `_meshes`.
        item.Mesh = &mesh;
        item.Sorting = {std::numeric_limits<int>::max(), 0};
        item.OnScreen = true;
    }
}

// --- Parts that code asks for

void Overlay::Box(Rect place) { Fill(place, BoxStyle.Background); }

void Overlay::Text(Rect place, std::string_view text, const OverlayStyle& style)
{
    Fill(place, style.Background);
    Write(place, text, style);
}

bool Overlay::Button(Rect place, std::string_view text, const OverlayStyle& style)
{
    // Only the place of the press counts here, so a held button stays lit when the pointer strays.
    // The click also needs the release inside.
    const bool isPressed = IsEnabled && _press && place.Contains(*_press);
    OverlayStyle shown = style;
    if (!IsEnabled)
        shown.TextColor.a *= DISABLED_ALPHA;
    if (isPressed)
        shown.Background = Lerp(shown.Background, Color::WHITE, 0.3f);
    Text(place, text, shown);
    return isPressed && _release && place.Contains(*_release);
}

bool Overlay::Field(Rect place, std::string_view name, std::string& text, const OverlayStyle& style)
{
    Fill(place, style.Background);
    // The press lasts as long as the pointer is held. Without the check of the name, the caret
    // would jump to the end in each of those frames.
    if (_press && place.Contains(*_press) && _focusedField != name) {
        Focus(name);
        _caret.MoveTo(text, std::numeric_limits<int>::max());
    }
    bool isChanged = false;
    if (_focusedField == name) {
        _isFocusDrawn = true;
        const std::string before = text;
        for (const auto& [key, typed] : Input::Strokes()) {
            if (!typed.empty())
                _caret.Replace(text, typed);
            _caret.Press(key, text);
        }
        _caret.Select(text, _caret.Anchor(), _caret.Place());
        isChanged = text != before;

        // The width of the text before a place, counted in UTF-16 units, is how far that place
        // lies from the field's left edge.
        const auto placeOf = [&](int end) { return SetLines(Utf16Cut(text, end), style, 0.0f).FullWidth(); };
        const float low = placeOf(_caret.Low());
        const float high = placeOf(_caret.High());
        const float height = std::min(FontSize(style) * 1.2f, place.height);
        Fill({place.x + low, place.y + (place.height - height) * 0.5f, std::max(high - low, CARET_WIDTH), height},
             low == high ? style.TextColor : SELECTION);
    }
    Write(place, text, style);
    return isChanged;
}

void Overlay::Focus(std::string_view name)
{
    _focusedField = name;
    // A field that gets the focus after it was drawn, or before its first drawing, thus keeps it
    // to the end of this pass.
    _isFocusDrawn = true;
    if (TextInput* input = TextInput::Focused(); input && !name.empty())
        input->EndFocus();
}

Rect Overlay::NextInColumn(Vector2 size)
{
    const Rect place{_column.x, _column.y, size.x, size.y};
    _column.y += size.y;
    return place;
}

// --- Triangles

/// Gives the mesh for a texture. Later meshes cover earlier ones, so only the latest one can be continued.
DrawMesh& Overlay::MeshFor(const std::shared_ptr<Texture>& texture)
{
    // The reference holds until another mesh is added, as the vector may then move its contents.
    if (_meshes.empty() || _meshes.back().Texture != texture) {
        DrawMesh& mesh = _meshes.emplace_back();
        mesh.Texture = texture;
        mesh.IsText = texture != nullptr;
    }
    return _meshes.back();
}

void Overlay::Fill(Rect place, Color color)
{
    const Color32 shown(color * BackgroundTint);
    if (shown.a == 0)
        return;
    // On a screen 1080 high, a place with y = 100 and height 50 reaches from 980 down to 930.
    const float top = Screen::Size().y - place.y;
    const float bottom = top - place.height;
    const float right = place.x + place.width;
    MeshFor(nullptr).AddQuad({{place.x, bottom}, {}, shown}, {{place.x, top}, {}, shown}, {{right, top}, {}, shown},
                             {{right, bottom}, {}, shown});
}

void Overlay::Write(Rect place, std::string_view text, const OverlayStyle& style)
{
    if (text.empty())
        return;
    const TextLayout lines = SetLines(text, style, place.width);
    const Rect area{place.x, Screen::Size().y - place.y - place.height, place.width, place.height};
    for (const TextLine& line : lines.Lines) {
        const Vector2 start = lines.StartOf(line, area, style.Side, style.Height);
        // Glyphs without a texture are passed over, as MeshFor() would give them the mesh of plain
        // boxes.
        for (int i = line.First; i < line.End; ++i)
            if (const SetLetter& letter = lines.Letters[i]; letter.Glyph->Texture)
                letter.AddTo(MeshFor(letter.Glyph->Texture), start, Color32(style.TextColor));
    }
}

} // namespace Engine
