#include "ui/widgets/LabelWidgets.h"

#include <regex>

#include "core/data/Localization.h"
#include "engine/base/Clock.h"
#include "engine/base/Utf.h"
#include "engine/ui/GraphicEffect.h"
#include "foundation/Logger.h"
#include "ui/windows/UILabelMaterials.h"
#include "ui/windows/UIUtils.h"

using Engine::Label;

namespace UISystem {

// --- Names

void PlayerNickname::Setup(std::string_view nick, bool isPremium)
{
    if (!_nickLbl)
        return;
    _nickLbl->SetReadsTags(false); // Players choose their names, which must not be read as markup.
    _nickLbl->SetText(Engine::OneLine(nick));
    if (_effect) {
        _effect->SetEnabled(isPremium);
        if (isPremium)
            _effect->Play();
    }
    UpdateFont();
}

void PlayerNickname::UpdateFont()
{
    const auto font = UIUtils::GetChineseFont();
    if (!font || _nickLbl->Font() == font)
        return;
    _nickLbl->SetBold(true);
    _nickLbl->SetItalic(true);
    LabelFont::Switch(*_nickLbl, font);
}

// --- Labels in the world

void SlingshotMaxLoftLabel::OnLabelTextChanged()
{
    if (!_label || !_source || _labelFontPath.empty())
        return;
    const std::string language = Client::Localization::CurrentLanguage();
    const std::string name = _source->GetMaterialNameFor(_labelFontPath, language);
    if (name.empty())
        return;
    if (name != _materialName) {
        if (!LabelFont::SwitchToLanguage(*_label, *_source, _labelFontPath, language))
            return;
        _materialName = name;
    } else if (!LabelFont::HasEscapedBreak(*_label)) {
        return;
    }
    if (!_label->Text().empty())
        LabelFont::Refresh(*_label);
}

// --- Typing

void TextTyping::OnEnabled()
{
    if (!_txt)
        return;
    _txt->SetShownLetters(0);
    StartRoutine(PlayText());
}

void TextTyping::OnDisabled()
{
    if (_txt)
        _txt->SetShownLetters(-1);
}

Engine::Routine TextTyping::PlayText()
{
    // The whole text is set from the start, so that no word jumps to the next line while it is typed.
    float typed = 1.0f; // The number of letters. A long frame brings several.
    for (; _txt && static_cast<int>(typed) <= _txt->LetterCount();
         typed += Engine::Clock::DeltaTime() / SECONDS_PER_CHARACTER) {
        _txt->SetShownLetters(static_cast<int>(typed));
        co_await Engine::NextFrame{};
    }
    if (_txt)
        _txt->SetShownLetters(-1); // The last frame may have skipped some letters.
    OnPrintEnded.Raise();
}

char32_t ChineseInputValidator::Validate(const std::string& text, int& caret, char32_t typed)
{
    if (Engine::Utf16Length(text) >= static_cast<size_t>(std::max(CharacterLimit, 0)))
        return 0;
    try {
        std::wstring pattern;
        for (std::string_view rest = _regexValue; !rest.empty();)
            pattern += static_cast<wchar_t>(Engine::TakeCodePoint(rest));
        if (!std::regex_search(std::wstring(1, static_cast<wchar_t>(typed)), std::wregex(pattern)))
            return 0;
    } catch (const std::regex_error& error) {
        Logger::Global().LogError("{0} is no pattern for names: {1}", _regexValue, error.what());
    }
    ++caret;
    return typed;
}

} // namespace UISystem
