/*
 * Lets the player edit a line of text that a label shows. Strokes are read in `OnUpdate` and go
 * through `TypeCharacter` or the caret's `Press`; both end in `Edited`, which shows the text and
 * raises `Changed`. Pointer events set the focus and the selection. The caret counts UTF-16 units
 * while the label counts letters, so places are converted on the way to the label and back. The
 * focus is shared by all fields, and at most one has it.
 */
#include "engine/ui/TextInput.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.h"
#include "engine/base/Utf.h"
#include "engine/scene/World.h"
#include "engine/ui/Image.h"
#include "engine/ui/Input.h"
#include "engine/ui/Mask.h"

namespace Engine {

namespace {

constexpr std::string_view END_MARK = "\u200B"; ///< This mark gives an empty line its height.
constexpr std::string_view DOT = "\u2022";
constexpr float CARET_WIDTH = 3.0f;
constexpr float BLINKS_A_SECOND = 1.0f;
constexpr Color SELECTION_COLOR{0.35f, 0.55f, 1.0f, 0.45f};

Ref<TextInput> focusedInput;

int Length(std::string_view text) { return static_cast<int>(Utf16Length(text)); }

int CountLetters(std::string_view text)
{
    int count = 0;
    for (; !text.empty(); ++count)
        TakeCodePoint(text);
    return count;
}

} // namespace

TextInput* TextInput::Focused() { return focusedInput.Get(); }

void TextInput::SetText(std::string_view text)
{
    if (_text == text)
        return;
    // The text is shown before the event is raised, so handlers find the field up to date.
    SetTextSilently(text);
    Changed.Raise(std::string(_text));
}

void TextInput::SetTextSilently(std::string_view text)
{
    _text = _characterLimit > 0 ? Utf16Cut(text, static_cast<size_t>(_characterLimit)) : text;
    _caret.MoveTo(_text, Length(_text));
    ShowText();
}

void TextInput::SetCharacterLimit(int limit)
{
    _characterLimit = limit;
    SetText(std::string(_text));
}

void TextInput::SetFont(std::shared_ptr<Font> font)
{
    if (_placeholder)
        _placeholder->SetFont(font);
    if (_label)
        _label->SetFont(std::move(font));
}

// --- Focus

void TextInput::Focus()
{
    if (IsFocused() || !IsUsable())
        return;
    // The other field lets go first, so its `Ended` comes before `Selected` of this one.
    if (TextInput* other = Focused())
        other->EndFocus();
    focusedInput = *this;
    _caret.MoveTo(_text, Length(_text));
    ShowCaret();
    Selected.Raise(std::string(_text));
}

void TextInput::EndFocus()
{
    if (!IsFocused())
        return;
    // The focus is gone before `Ended` is raised. A handler therefore sees the field without it,
    // and a further call of `EndFocus` from there returns at once.
    focusedInput = nullptr;
    ShowCaret();
    Ended.Raise(std::string(_text));
}

void TextInput::Select(int from, int to)
{
    _caret.Select(_text, from, to);
    ShowCaret();
}

// --- Typing

void TextInput::Type(std::string_view text)
{
    while (!text.empty())
        TypeCharacter(TakeCodePoint(text));
}

void TextInput::TypeCharacter(char32_t typed)
{
    constexpr char32_t FIRST_PRINTABLE = U' ';
    if (typed < FIRST_PRINTABLE)
        return;
    // The selection makes room first, also in the eyes of the validator.
    const int place = _caret.Low();
    // With "bc" selected in "abcd", the rest is "ad" and the place is 1.
    std::string rest(Utf16Cut(_text, place));
    rest += Utf16Part(_text, _caret.High());
    int caret = place;
    const char32_t accepted = Validate(rest, typed, caret);
    std::string letter;
    if (accepted)
        AppendCodePoint(letter, accepted);
    // The limit is held against the rest, not the old text, so a letter can still replace a
    // selection in a full field.
    if (letter.empty() || (_characterLimit > 0 && Length(rest) + Length(letter) > _characterLimit))
        return;
    const std::string before = _text;
    _caret.Replace(_text, letter);
    // A validator may move the caret on but not back: a place before the end of the new letter is
    // ignored.
    if (caret > _caret.Place())
        _caret.MoveTo(_text, caret);
    Edited(before);
}

char32_t TextInput::Validate(const std::string& text, char32_t typed, int& caret) const
{
    // The text comes without the selection, so a sign or a point that is selected may be typed
    // over.
    const bool isDigit = typed >= U'0' && typed <= U'9';
    const bool isSign = typed == U'-' && caret == 0 && !text.starts_with('-');
    const bool isPoint = typed == U'.' && text.find('.') == std::string::npos;
    switch (_content) {
    case TextContent::Integer:
        return isDigit || isSign ? typed : 0;
    case TextContent::Decimal:
        return isDigit || isSign || isPoint ? typed : 0;
    case TextContent::Custom:
        // Without a validator, custom content takes each printable character.
        return _validator ? _validator->Validate(text, caret, typed) : typed;
    default:
        return typed;
    }
}

void TextInput::Edited(const std::string& before)
{
    ShowText();
    if (_text != before)
        Changed.Raise(std::string(_text));
}

void TextInput::OnUpdate()
{
    if (!IsFocused())
        return;
    // A field that has become unusable while it had the keyboard gives it up here.
    if (!IsUsable())
        return EndFocus();
    HandleStrokes();
    ShowCaret();
}

void TextInput::HandleStrokes()
{
    // The loop walks over a copy, so it does not depend on what handlers of the events below do to
    // the list of strokes.
    for (const auto& [key, text] : std::vector(Input::Strokes())) {
        Type(text);
        if (key == Key::Enter)
            Submitted.Raise(std::string(_text));
        // Strokes that came after Enter or Escape in the same update are dropped.
        if (key == Key::Enter || key == Key::Escape)
            return EndFocus();
        // `Press` also answers true when only the caret moves. `Edited` compares with this copy to
        // raise `Changed` for real changes alone.
        const std::string before = _text;
        if (_caret.Press(key, _text))
            Edited(before);
    }
}

// --- Pointer

int TextInput::PlaceAt(const PointerEvent& event) const
{
    if (!_label)
        return Length(_text);
    const std::optional<Vector2> place = _label->Rectangle().FromScreen(event.Position, event.PressCamera.Get());
    // A press that has no place on the label counts as one before the first letter.
    int letters = place ? _label->LetterAt(*place) : 0;
    std::string_view rest = _text;
    for (; letters > 0 && !rest.empty(); --letters)
        TakeCodePoint(rest);
    // What is left behind the place gives its units: in a text of "a", an emoji of two units and
    // "b", two letters leave "b", which makes 4 - 1 = 3.
    return Length(_text) - Length(rest);
}

void TextInput::OnPointerDown(PointerEvent& event)
{
    Control::OnPointerDown(event);
    if (!IsUsable())
        return;
    Focus();
    // `Focus` puts the caret at the end, so the pressed place must be set after it.
    const int place = PlaceAt(event);
    Select(place, place);
}

void TextInput::OnDrag(PointerEvent& event)
{
    // The anchor stays where the press put it, and the other end follows the pointer.
    if (IsFocused())
        Select(_caret.Anchor(), PlaceAt(event));
}

// --- What is seen

void TextInput::ShowText()
{
    if (_label) {
        std::string shown;
        // A password shows one dot for each letter, so counting letters works for the caret as it
        // does with plain text.
        if (_content == TextContent::Password)
            for (int left = CountLetters(_text); left > 0; --left)
                shown += DOT;
        else
            shown = _text;
        // Tags that the player types are to be seen as typed.
        _label->SetReadsTags(false);
        _label->SetText(shown.append(END_MARK));
    }
    if (_placeholder)
        _placeholder->SetEnabled(_text.empty());
    ShowCaret();
}

void TextInput::ShowCaret()
{
    if (_focusFrame)
        _focusFrame->SetEnabled(IsFocused());
    if (!_label || !IsRunning())
        return;
    // The mark is made when the field first has the focus while running. It takes no hits, so
    // presses on it can reach the field.
    if (!_caretMark) {
        if (!IsFocused())
            return;
        auto& mark = World::Current().Create<Image>("Caret", _label->Owner());
        mark.SetTakesHits(false);
        mark.Owner()->Layer = _label->Owner()->Layer;
        _caretMark = mark;
    }
    const Rect low = _label->CaretAt(CountLetters(Utf16Cut(_text, _caret.Low())));
    const Rect high = _label->CaretAt(CountLetters(Utf16Cut(_text, _caret.High())));
    const bool isSelection = _caret.Low() != _caret.High();
    const Rect area = _label->Rectangle().Area();
    Rectangle& place = _caretMark->Rectangle();
    place.SetPivot({0.0f, 0.0f});
    place.SetAnchors({0.0f, 0.0f}, {0.0f, 0.0f});
    // Pivot and anchors lie in the lower corner, so the position is measured from the label's own
    // corner.
    place.SetAnchoredPosition(low.Min() - area.Min());
    // Without a selection both ends are at the same x, and the mark gets the width of the caret.
    place.SetSizeDelta({std::max(high.x - low.x, CARET_WIDTH), low.height});
    // The mark is lit for the first half of each second. Unscaled time keeps it blinking when the
    // game's time is slowed or stopped.
    const bool isLit = std::fmod(Clock::UnscaledTime() * BLINKS_A_SECOND, 1.0) < 0.5;
    _caretMark->SetColor(!IsFocused()      ? Color::CLEAR
                             : isSelection ? SELECTION_COLOR
                                           : _label->Color().WithAlpha(isLit ? 1.0f : 0.0f));
    // The end that moves is kept in sight, which may be either end of the selection.
    Scroll(_caret.Place() == _caret.Low() ? low.x : high.x);
}

/// Keeps the caret in sight when the text is longer than the field.
void TextInput::Scroll(float caret)
{
    const Rect area = _label->Rectangle().Area();
    // In an area from 0 to 200, a caret at 230 is 33 beyond, and a left margin of 0 becomes -33. A
    // caret at -10 then brings it back to -23. On the way back the margin stops at 0, so no gap
    // opens before the text.
    const float beyond = caret + CARET_WIDTH - (area.x + area.width);
    const float before = area.x - caret;
    Vector4 margins = _label->Margins();
    if (beyond > 0.0f)
        margins.x -= beyond;
    else if (before > 0.0f)
        margins.x += std::min(before, -margins.x);
    else
        return;
    _label->SetMargins(margins);
}

void TextInput::OnEnabled()
{
    Control::OnEnabled();
    if (_label) {
        _label->SetAlignment(TextSide::Left, TextHeight::Middle);
        _label->SetWraps(false);
    }
    ShowText();
}

void TextInput::OnDisabled()
{
    Control::OnDisabled();
    // A disabled field gets no keys, so it gives up the keyboard, which also raises `Ended`.
    EndFocus();
}

void TextInput::OnDefault()
{
    Control::OnDefault();
    Owner()->FindBehaviour<Graphic>()->SetColor(Color::FromBytes(235, 238, 245));
    // The mask hides the part of a long text that `Scroll` has pushed out of the field.
    Owner()->GetOrAddBehaviour<Mask>();
    const auto addLabel = [&](const char* name, Color color) -> Label& {
        auto& label = World::Current().Create<Label>(name, Owner());
        label.Rectangle().Stretch();
        label.Rectangle().SetSizeDelta({-20.0f, 0.0f});
        label.SetTakesHits(false);
        label.SetColor(color);
        return label;
    };
    _label = addLabel("Text", Color::FromBytes(30, 34, 46));
}

} // namespace Engine
