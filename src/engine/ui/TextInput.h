#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/ui/Control.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextCaret.h"

namespace Engine {

/// Decides about each character that is typed into a field.
class TextValidator : public Asset {
public:
    /// Gives the character to put in, or 0 for nothing. The place of the caret counts UTF-16 units, and may be moved
    /// on.
    virtual char32_t Validate(const std::string& text, int& caret, char32_t typed) = 0;
};

enum class TextContent : uint8_t {
    Standard,
    Integer, ///< The field takes digits, with a sign in front.
    Decimal, ///< The field takes digits, with a sign in front and one point.
    Password,
    Custom, ///< The field takes what its validator lets through.
};

/// A line that the player types. It has the keyboard from a press on it until one elsewhere, Enter or Escape.
class TextInput final : public Control, public IDrag {
public:
    /// Gives the field that has the keyboard, or null when none has.
    static TextInput* Focused();

    const std::string& Text() const { return _text; }
    void SetText(std::string_view text); ///< Raises `Changed` when the text is another.
    void SetTextSilently(std::string_view text);
    /// Sets the greatest length in UTF-16 units, or 0 for any length.
    void SetCharacterLimit(int limit);
    void SetContent(TextContent content) { _content = content; }
    void SetValidator(std::shared_ptr<TextValidator> validator) { _validator = std::move(validator); }
    void SetFont(std::shared_ptr<Font> font);
    /// Gives the label that shows the text, with an invisible character (U+200B) behind it.
    Label* TextLabel() const { return _label.Get(); }

    void Focus();
    void EndFocus();
    bool IsFocused() const { return Focused() == this; }

    /// Takes a text as if it were typed at the caret, in place of the selection.
    void Type(std::string_view text);
    int Caret() const { return _caret.Place(); } ///< Gives the caret's place in UTF-16 units.
    void Select(int from, int to);

    Event<const std::string&> Changed;
    Event<const std::string&> Submitted; ///< The player has pressed Enter. `Ended` follows.
    Event<const std::string&> Ended; ///< The field has lost the keyboard.
    Event<const std::string&> Selected; ///< The field has got the keyboard.

    void OnPointerDown(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnUpdate() override;
    void OnDefault() override;

    FIELDS(FIELDS_OF(Control), OPTIONAL(_label), OPTIONAL(_placeholder), OPTIONAL(_focusFrame), FIELD(_text),
           FIELD(_characterLimit), FIELD(_content), OPTIONAL(_validator))

private:
    void ShowText();
    void ShowCaret(); ///< Also shows whether the field has the keyboard.
    void Scroll(float caret);
    /// Shows a changed text, and tells of it.
    void Edited(const std::string& before);
    void TypeCharacter(char32_t typed);
    char32_t Validate(const std::string& text, char32_t typed, int& caret) const;
    void HandleStrokes();
    int PlaceAt(const PointerEvent& event) const;

    Ref<Label> _label;
    Ref<Label> _placeholder; ///< The placeholder is seen while there is no text.
    Ref<Graphic> _focusFrame; ///< The frame is seen while the field has the keyboard.
    std::string _text;
    int _characterLimit = 0;
    TextContent _content = TextContent::Standard;
    std::shared_ptr<TextValidator> _validator;

    TextCaret _caret;
    Ref<Graphic> _caretMark; ///< The mark of the caret also marks the selection.
};

} // namespace Engine
