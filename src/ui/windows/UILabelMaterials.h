#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/base/List.h"
#include "engine/scene/Fields.h"

namespace Engine {
class Font;
class Label;
class Material;
} // namespace Engine

namespace UISystem {

/// The table of the materials, and with them the fonts, that take the place of a label's own in a language.
class UILabelMaterials final : public Engine::Asset {
public:
    struct OverridedMaterial {
        std::string Language;
        std::string MaterialPath;
        FIELDS(FIELD(Language), FIELD(MaterialPath))
    };
    struct MaterialData {
        std::string MaterialPath; ///< The path of the material that the label was drawn with.
        Engine::List<OverridedMaterial> OverridedMaterials;
        FIELDS(FIELD(MaterialPath), FIELD(OverridedMaterials))
    };

    Engine::List<MaterialData> Materials;

    /// Gives the material for a language, or null when the table has none.
    std::shared_ptr<Engine::Material> GetMaterialFor(std::string_view rootMaterialPath,
                                                     std::string_view language) const;
    /// Gives the material's name. The answer is empty when the table has none.
    std::string GetMaterialNameFor(std::string_view rootMaterialPath, std::string_view language) const;
    /// Gives the name of a material, which a label's own copy shares with it. The answer is empty for none.
    static std::string GetFontMaterialName(const Engine::Material* material);
    /// Gives the font for a language. Its file is named like the material without the last words: "Lato-Bold" for
    /// "Lato-Bold Outline".
    std::shared_ptr<Engine::Font> GetFontFor(std::string_view rootMaterialPath, std::string_view language) const;

    FIELDS(FIELD(Materials))

private:
    std::string FindPath(std::string_view rootMaterialPath, std::string_view language) const;
};

/// These functions give a label another font, together with all labels that show the rest of its text.
namespace LabelFont {

/// Switches the font. Without a material the labels keep theirs.
void Switch(Engine::Label& label, const std::shared_ptr<Engine::Font>& font,
            const std::shared_ptr<Engine::Material>& material = nullptr);
/// Switches to the table's font and material for a language. When a part of it is missing, the answer is false, and the
/// log has a line about it.
bool SwitchToLanguage(Engine::Label& label, const UILabelMaterials& table, std::string_view rootMaterialPath,
                      std::string_view language);
/// Lets all labels without a font of their own show the plain one, if the developers' switch says so.
void ApplyDebugFont();
/// Answers whether the text holds a backslash and an n for the end of a line, as texts from outside do.
bool HasEscapedBreak(const Engine::Label& label);
/// Sets the label's text anew, with real line ends, and makes its letters now.
void Refresh(Engine::Label& label);

} // namespace LabelFont

/// Gives the label on its object the font of the language whenever its text changes.
class UILabelMaterialLocalize final : public Engine::Behaviour {
public:
    struct LocalizeInfo {
        bool IsBold = false;
        bool IsItalic = false;
        std::string Material;
        FIELDS(FIELD(IsBold), FIELD(IsItalic), FIELD(Material))
    };

    void OnCreated() override;
    void OnDestroyed() override;

    FIELDS(OPTIONAL(_label), FIELD(_source), FIELD(_defaultInfo), FIELD(_overridedInfo))

private:
    void OnTextChanged(Engine::Label& label);
    void SwitchFont(const std::string& language, const std::string& materialName);
    void Refresh();

    Engine::Ref<Engine::Label> _label;
    std::shared_ptr<UILabelMaterials> _source;
    LocalizeInfo _defaultInfo;
    LocalizeInfo _overridedInfo;
    std::string _materialName; ///< The name of the material that the label was given here.
    bool _isInternalCall = false;
    bool _extraInternalCallWasExecuted = false;
};

} // namespace UISystem
