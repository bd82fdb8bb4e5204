#include "ui/windows/UILabelMaterials.h"

#include <algorithm>

#include "core/data/Localization.h"
#include "core/data/VocabularyKeys.h"
#include "engine/device/Files.h"
#include "engine/picture/Material.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "foundation/Logger.h"
#include "foundation/PlayerStorage.h"
#include "resources/LoadedAsset.h"

using Client::Localization;
using Engine::FileNameWithoutExtension;
using Engine::Font;
using Engine::Label;

namespace UISystem {

namespace {

constexpr std::string_view DEBUG_FONT_PATH = "Assets/AssetBundles/Localization/DEBUG_FONT.asset";
constexpr std::string_view SPLIT_CHARACTERS = " .\\/-[]()";
constexpr std::string_view BUILT_IN_FOLDER = "Resources/";
constexpr std::string_view ESCAPED_BREAK = "\\n";

std::string FixPath(std::string_view path)
{
    std::string fixed(path);
    std::ranges::replace(fixed, '\\', '/');
    return fixed;
}

bool UsesDebugFont() { return PlayerStorage::GetBool(Client::Vocabulary::DEBUG_FONT_VALUE); }

std::string WithDebugFont(std::string path) { return UsesDebugFont() ? std::string(DEBUG_FONT_PATH) : path; }

/// Loads an asset by its path. A built-in resource is loaded by its name in that folder, without extension.
template <class T>
std::shared_ptr<T> LoadFrom(const std::string& path)
{
    const size_t folder = path.find(BUILT_IN_FOLDER);
    if (folder == std::string::npos)
        return LoadFromContent<T>(path);
    const std::string name = path.substr(folder + BUILT_IN_FOLDER.size());
    return LoadFromContent<T>(name.substr(0, name.rfind('.')));
}

} // namespace

std::string UILabelMaterials::FindPath(std::string_view rootMaterialPath, std::string_view language) const
{
    const std::string key = FileNameWithoutExtension(FixPath(rootMaterialPath));
    const auto data = std::ranges::find_if(Materials, [&](const MaterialData& material) {
        return FileNameWithoutExtension(FixPath(material.MaterialPath)) == key;
    });
    if (data == Materials.end())
        return {};
    for (const OverridedMaterial& material : data->OverridedMaterials)
        if (!language.empty() && material.Language == language && !material.MaterialPath.empty())
            return FixPath(material.MaterialPath);
    return FixPath(data->MaterialPath);
}

std::shared_ptr<Engine::Material> UILabelMaterials::GetMaterialFor(std::string_view rootMaterialPath,
                                                                   std::string_view language) const
{
    const std::string path = WithDebugFont(FindPath(rootMaterialPath, language));
    return path.empty() ? nullptr : LoadFrom<Engine::Material>(path);
}

std::string UILabelMaterials::GetMaterialNameFor(std::string_view rootMaterialPath, std::string_view language) const
{
    const std::string name = FileNameWithoutExtension(FindPath(rootMaterialPath, language));
    return name.empty() || name.find("Material") != std::string::npos ? name : Engine::Format("{0} Material", name);
}

std::string UILabelMaterials::GetFontMaterialName(const Engine::Material* material)
{
    const std::string name = material ? material->Name : "";
    return name.substr(0, name.find(" (Instance)"));
}

std::shared_ptr<Font> UILabelMaterials::GetFontFor(std::string_view rootMaterialPath, std::string_view language) const
{
    const std::string path = WithDebugFont(FindPath(rootMaterialPath, language));
    const std::string folder = path.substr(0, path.rfind('/') + 1);
    std::string name = FileNameWithoutExtension(path);
    while (name.size() > 1) {
        name.resize(name.find_last_not_of(SPLIT_CHARACTERS) + 1);
        if (const auto font = LoadFrom<Font>(Engine::Format("{0}{1}.asset", folder, name)))
            return font;
        const size_t split = name.find_last_of(SPLIT_CHARACTERS);
        name.resize(split == std::string::npos ? 0 : split);
    }
    return nullptr;
}

void LabelFont::Switch(Label& label, const std::shared_ptr<Font>& font,
                       const std::shared_ptr<Engine::Material>& material)
{
    for (Label* part = &label; part; part = part->LinkedLabel()) {
        part->SetFont(font);
        if (material)
            part->SetMaterial(material);
    }
}

bool LabelFont::SwitchToLanguage(Label& label, const UILabelMaterials& table, std::string_view rootMaterialPath,
                                 std::string_view language)
{
    const auto material = table.GetMaterialFor(rootMaterialPath, language);
    const auto font = table.GetFontFor(rootMaterialPath, language);
    if (!font || (!material && !UsesDebugFont())) {
        Logger::Global().LogWarning("Cant fint font for {0} and material: {1}", language,
                                    UILabelMaterials::GetFontMaterialName(material.get()));
        return false;
    }
    Switch(label, font, material);
    return true;
}

void LabelFont::ApplyDebugFont()
{
    Font::SetDefault(UsesDebugFont() ? LoadFrom<Font>(std::string(DEBUG_FONT_PATH)) : nullptr);
}

bool LabelFont::HasEscapedBreak(const Label& label) { return label.Text().find(ESCAPED_BREAK) != std::string::npos; }

void LabelFont::Refresh(Label& label)
{
    std::string text = label.Text();
    for (size_t place = 0; (place = text.find(ESCAPED_BREAK, place)) != std::string::npos;)
        text.replace(place, ESCAPED_BREAK.size(), "<br>");
    label.SetText(text);
    label.Rebuild();
}

// --- On a label

void UILabelMaterialLocalize::OnCreated()
{
    if (!_label)
        _label = Owner()->FindBehaviour<Label>();
    if (_label)
        Label::TextChanged().Add({*this, &UILabelMaterialLocalize::OnTextChanged});
}

void UILabelMaterialLocalize::OnDestroyed()
{
    Label::TextChanged().Remove({*this, &UILabelMaterialLocalize::OnTextChanged});
}

void UILabelMaterialLocalize::OnTextChanged(Label& label)
{
    if (std::exchange(_isInternalCall, false) || _label != &label || !_source)
        return;
    const std::string language = Localization::CurrentLanguage();
    const std::string name = _source->GetMaterialNameFor(_defaultInfo.Material, language);
    if (name.empty()) {
        Logger::Global().LogWarning("Cant fint font material for {0} and default material: {1}", language,
                                    _defaultInfo.Material);
    } else if (name != _materialName) {
        SwitchFont(language, name);
    } else if (!label.Text().empty() && (!_extraInternalCallWasExecuted || LabelFont::HasEscapedBreak(label))) {
        Refresh();
        _extraInternalCallWasExecuted = true;
    }
}

void UILabelMaterialLocalize::SwitchFont(const std::string& language, const std::string& materialName)
{
    if (!LabelFont::SwitchToLanguage(*_label, *_source, _defaultInfo.Material, language))
        return;
    _materialName = materialName;
    const LocalizeInfo& style = materialName.find("Rubik") != std::string::npos ? _defaultInfo : _overridedInfo;
    _label->SetBold(style.IsBold);
    _label->SetItalic(style.IsItalic);
    if (!_label->Text().empty()) {
        Refresh();
        _extraInternalCallWasExecuted = false;
    }
}

void UILabelMaterialLocalize::Refresh()
{
    _isInternalCall = true;
    LabelFont::Refresh(*_label);
}

} // namespace UISystem
