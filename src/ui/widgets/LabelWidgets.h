#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/base/Event.h"
#include "engine/scene/Fields.h"
#include "engine/ui/TextInput.h"

namespace Engine {
class TextAnimation;
}

namespace UISystem {

class UILabelMaterials;

/// Shows the name of a player, who may write it in any language. Premium players' names move.
class PlayerNickname final : public Engine::Behaviour {
public:
    void Setup(std::string_view nick, bool isPremium);

    FIELDS(FIELD(_nickLbl), FIELD(_effect))

private:
    void UpdateFont();

    Engine::Ref<Engine::Label> _nickLbl;
    Engine::Ref<Engine::TextAnimation> _effect;
};

/// A label in the world, which takes the font of the player's language whenever it appears.
class SlingshotMaxLoftLabel final : public Engine::Behaviour {
public:
    void OnEnabled() override { OnLabelTextChanged(); }
    void OnLabelTextChanged();

    FIELDS(FIELD(_label), OPTIONAL(_source), FIELD(_labelFontPath))

private:
    Engine::Ref<Engine::Label> _label;
    std::shared_ptr<UILabelMaterials> _source;
    std::string _labelFontPath;
    std::string _materialName; ///< The name of the material that the label was given here.
};

/// Types the text of its label out, each time it appears.
class TextTyping final : public Engine::Behaviour {
public:
    static constexpr float SECONDS_PER_CHARACTER = 0.0375f;

    Engine::Event<> OnPrintEnded;

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(FIELD(_txt))

private:
    Engine::Routine PlayText();

    Engine::Ref<Engine::Label> _txt;
};

/// Lets only those characters into a name that the game can show.
class ChineseInputValidator final : public Engine::TextValidator {
public:
    int32_t CharacterLimit = 12; ///< The limit is in UTF-16 units.

    char32_t Validate(const std::string& text, int& caret, char32_t typed) override;

    FIELDS(FIELD(CharacterLimit), FIELD(_regexValue))

private:
    /// Each single character must match the expression. Without one, all characters are allowed.
    std::string _regexValue;
};

} // namespace UISystem
