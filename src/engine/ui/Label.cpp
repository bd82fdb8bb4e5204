#include "engine/ui/Label.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/base/Utf.h"
#include "engine/scene/Guarded.h"
#include "engine/ui/LayoutQueue.h"
#include "engine/ui/RichText.h"
#include "engine/ui/TextLayout.h"
#include "engine/ui/UserInterface.h"

namespace Engine {

namespace {

constexpr float ANY_WIDTH = std::numeric_limits<float>::infinity();
constexpr char32_t ELLIPSIS = U'\u2026';

} // namespace

Label::Label() = default;
Label::~Label() = default;

Event<Label&>& Label::TextChanged()
{
    static Event<Label&> event;
    return event;
}

// --- Settings

void Label::SetText(std::string_view text)
{
    if (_text == text && !_isContinuation)
        return;
    _text = text;
    _isContinuation = false;
    _isTextNew = true;
    MarkText();
}

/// Changes a setting, and has the text set anew when the value is another.
template <class T>
void Label::Set(T& member, const T& value)
{
    if (member == value)
        return;
    member = value;
    MarkText();
}

void Label::SetReadsTags(bool readsTags) { Set(_readsTags, readsTags); }
void Label::SetFont(std::shared_ptr<Engine::Font> font) { Set(_font, font); }
void Label::SetFontSize(float size) { Set(_fontSize, size); }
void Label::SetFindsSize(bool findsSize) { Set(_findsSize, findsSize); }
void Label::SetMaxFontSize(float size) { Set(_maxFontSize, size); }
void Label::SetBold(bool bold) { Set(_bold, bold); }
void Label::SetItalic(bool italic) { Set(_italic, italic); }
void Label::SetWraps(bool wraps) { Set(_wraps, wraps); }
void Label::SetOverflow(TextOverflow overflow) { Set(_overflow, overflow); }
void Label::SetMargins(Vector4 margins) { Set(_margins, margins); }

void Label::SetAlignment(TextSide side, TextHeight height)
{
    _side = side;
    _height = height;
    MarkShape();
}

void Label::SetShownLetters(int count)
{
    _shownLetters = count;
    MarkShape();
}

void Label::MarkText()
{
    if (!_isContinuation)
        _rich.reset();
    _measured.clear();
    MarkLines();
    if (Owner())
        LayoutQueue::Current().MarkIfArranged(*Owner());
}

void Label::MarkLines()
{
    _lines.reset();
    MarkShape();
}

void Label::OnSizeChanged() { MarkLines(); }

void Label::OnEnabled()
{
    Graphic::OnEnabled();
    if (!_lines)
        MarkText();
}

void Label::OnAnimated()
{
    Graphic::OnAnimated();
    MarkText();
}

void Label::OnDefault()
{
    _text = Owner()->Name;
    SetTakesHits(false); // The graphic that the label stands on takes the hits.
}

void Label::OnColorChanged()
{
    if (Color().WithAlpha(1.0f) != _meshColor)
        MarkShape();
}

// --- Lines

const RichText& Label::Rich()
{
    if (_rich)
        return *_rich;
    _rich = std::make_unique<RichText>(_readsTags ? RichText::Parse(_text) : RichText::Plain(_text));
    if (_capitals)
        for (TextLetter& letter : _rich->Letters)
            letter.Code = ToUpper(letter.Code);
    return *_rich;
}

void Label::Continue(RichText rest)
{
    _rich = std::make_unique<RichText>(std::move(rest));
    _isContinuation = true;
    MarkText();
}

Rect Label::TextArea() const
{
    const Rect area = Rectangle().Area();
    return {area.x + _margins.x, area.y + _margins.y, area.width - _margins.x - _margins.z,
            area.height - _margins.y - _margins.w};
}

TextLayout Label::SetLines(float fontSize, float width)
{
    ++UserInterface::Current().CountWork().Texts;
    return TextLayout(Rich(), {Font().get(), fontSize, _bold, _italic, _lineSpacing, _letterSpacing}, width);
}

float Label::FittingFontSize(Vector2 room)
{
    // Each step halves the range, and the last one is under a hundredth of it.
    constexpr int STEPS = 7;
    float low = _minFontSize;
    float high = _maxFontSize;
    const auto fits = [&](float size) {
        const Vector2 needed = SetLines(size, _wraps ? room.x : ANY_WIDTH).Size();
        constexpr float TOLERANCE = 0.01f; // How much a sum of floats may be too large by rounding alone.
        return needed.x <= room.x + TOLERANCE && needed.y <= room.y + TOLERANCE;
    };
    if (fits(high))
        return high;
    for (int step = 0; step < STEPS; ++step) {
        const float middle = (low + high) * 0.5f;
        (fits(middle) ? low : high) = middle;
    }
    return low;
}

const TextLayout& Label::Lines()
{
    if (_lines)
        return *_lines;
    const Vector2 room = TextArea().Size();
    if (_findsSize)
        _fontSize = FittingFontSize(room);
    _lines = std::make_unique<TextLayout>(SetLines(_fontSize, _wraps ? room.x : ANY_WIDTH));
    if (_overflow == TextOverflow::Seen) {
        _lines->Balance(Rich());
        return *_lines;
    }

    const int rest = _lines->CutLines(room.y);
    if (_overflow != TextOverflow::Linked) {
        const Glyph* ellipsis = _overflow == TextOverflow::Ellipsis ? &Font()->Find(ELLIPSIS, _bold) : nullptr;
        _lines->CutLetters(room.x, ellipsis, rest >= 0);
    } else if (_linkedLabel) {
        RichText after = Rich();
        after.Letters.erase(after.Letters.begin(), rest < 0 ? after.Letters.end() : after.Letters.begin() + rest);
        _linkedLabel->Continue(std::move(after));
    }
    return *_lines;
}

int Label::LetterCount() { return static_cast<int>(Rich().Letters.size()); }

Vector2 Label::TextSize(float maxWidth)
{
    for (const Measured& known : _measured)
        if (known.MaxWidth == maxWidth)
            return known.Size;
    const Vector2 size = SetLines(_findsSize ? _maxFontSize : _fontSize, maxWidth).Size();
    _measured.push_back({maxWidth, size});
    return size;
}

LayoutSize Label::WantedSize(Axis axis)
{
    if (axis == Axis::X)
        return {-1.0f, std::ceil(TextSize(ANY_WIDTH).x) + _margins.x + _margins.z, -1.0f};
    return {-1.0f, TextSize(_wraps ? TextArea().width : ANY_WIDTH).y + _margins.y + _margins.w, -1.0f};
}

// --- Places

Vector2 Label::StartOf(const TextLine& line) { return Lines().StartOf(line, TextArea(), _side, _height); }

const TextLine& Label::LineAt(float y)
{
    const std::vector<TextLine>& lines = Lines().Lines;
    const auto found = std::ranges::find_if(
        lines, [&](const TextLine& line) { return y >= StartOf(line).y + line.Base - line.Bottom; });
    return found == lines.end() ? lines.back() : *found;
}

int Label::LetterAt(Vector2 place)
{
    const TextLine& line = LineAt(place.y);
    const float x = place.x - StartOf(line).x;
    int letter = line.First;
    for (; letter < line.End; ++letter)
        if (const SetLetter& set = Lines().Letters[letter]; x < set.X + set.Width * 0.5f)
            break;
    return letter;
}

Rect Label::CaretAt(int letter)
{
    const TextLayout& lines = Lines();
    const auto found = std::ranges::find_if(lines.Lines, [&](const TextLine& line) { return letter < line.End; });
    const TextLine& line = found == lines.Lines.end() ? lines.Lines.back() : *found;
    const Vector2 start = StartOf(line);
    float x = 0.0f;
    if (line.First < line.End) {
        const SetLetter& set = lines.Letters[std::clamp(letter, line.First, line.End - 1)];
        x = letter < line.End ? set.X : set.X + set.Width;
    }
    return {start.x + x, start.y + line.Base - line.Bottom, 0.0f, line.Bottom - line.Top};
}

std::optional<std::string> Label::LinkAt(Vector2 screenPoint, const BaseCamera* camera)
{
    const std::optional<Vector2> place = Rectangle().FromScreen(screenPoint, camera);
    if (!place)
        return std::nullopt;
    for (const TextLine& line : Lines().Lines) {
        const Vector2 start = StartOf(line);
        if (place->y > start.y + line.Base - line.Top || place->y < start.y + line.Base - line.Bottom)
            continue;
        for (int i = line.First; i < line.End; ++i) {
            const SetLetter& set = Lines().Letters[i];
            const int link = Rich().Styles[set.Style].Link;
            if (link >= 0 && place->x >= start.x + set.X && place->x < start.x + set.X + set.Width)
                return Rich().Links[link];
        }
    }
    return std::nullopt;
}

// --- Triangles

void Label::FillMeshes(std::vector<DrawMesh>& meshes)
{
    _meshColor = Color().WithAlpha(1.0f);
    const TextLayout& text = Lines();
    for (const TextLine& line : text.Lines) {
        const Vector2 start = StartOf(line);
        for (int i = line.First; i < line.End; ++i) {
            const SetLetter& letter = text.Letters[i];
            if (!letter.Glyph->Texture || (_shownLetters >= 0 && i >= _shownLetters))
                continue;
            auto mesh = std::ranges::find(meshes, letter.Glyph->Texture, &DrawMesh::Texture);
            if (mesh == meshes.end()) {
                mesh = meshes.emplace(meshes.end());
                mesh->Texture = letter.Glyph->Texture;
                mesh->IsText = mesh->Texture->Format() == TextureFormat::Alpha;
            }
            const Engine::Color ink = Rich().Styles[letter.Style].Color.value_or(_meshColor);
            letter.AddTo(*mesh, start, Color32(mesh->IsText ? ink : Engine::Color::WHITE));
        }
    }
    AddLetterLook(meshes, _outline, _shadow, _fontSize);
}

void Label::Rebuild()
{
    _isTextNew = true;
    UpdateMeshes();
}

void Label::OnMeshesMade()
{
    if (std::exchange(_isTextNew, false))
        Guarded([&] { TextChanged().Raise(*this); });
}

} // namespace Engine
