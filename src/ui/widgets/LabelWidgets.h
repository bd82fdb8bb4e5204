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

/// The name of a player, who may write it in any language. Premium players' names move.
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
    std::string _materialName; ///< of the material that the label has from here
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

/// Lets only such characters into a name as the game can show.
class ChineseInputValidator final : public Engine::TextValidator {
public:
    int32_t CharacterLimit = 12; ///< UTF-16 units

    char32_t Validate(const std::string& text, int& caret, char32_t typed) override;

    FIELDS(FIELD(CharacterLimit), FIELD(_regexValue))

private:
    std::string _regexValue; ///< that a single character must match; none lets all through
};

} // namespace UISystem
