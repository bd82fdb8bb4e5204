#include "lane/scene/BallVisualBehaviour.h"

#include <string>

#include "core/data/DisplayData.h"
#include "core/data/EntityTemplatesHolder.h"
#include "foundation/utilities/Extensions.h"
#include "resources/ResourceSystem.h"

namespace Gameplay {

using Client::EntityTemplatesHolder;
using Engine::Material;

namespace {

std::shared_ptr<Engine::Texture> TextureOf(const Engine::Text& name)
{
    if (name == "-" || !ResourceSystem::Exists())
        return nullptr;
    return ResourceSystem::Instance()->LoadAsset<Engine::Texture>(EntityTemplatesHolder::GetPathToBallTexture(name));
}

} // namespace

void BallVisualBehaviour::Setup(const Client::BallsVisualData& data)
{
    const auto set = [](auto setter, std::string_view name, const auto& value, auto&... materials) {
        ((materials ? static_cast<void>(((*materials).*setter)(name, value)) : void()), ...);
    };
    set(&Material::SetColor, Material::MAIN_COLOR, ColorExtensions::ParseColor(data.Color), _ballMaterial);
    set(&Material::SetColor, "_EmissionColor", ColorExtensions::ParseColor(data.EmissionColor), _ballMaterial,
        _ballPreviewMaterial, _ballShadowMaterial, _ballBloomMaterial);

    set(&Material::SetTexture, "_MainCube", TextureOf(data.MainCube), _ballMaterial, _ballPreviewMaterial);
    set(&Material::SetTexture, "_MetallicGlossCube", TextureOf(data.MetallicGlossCube), _ballMaterial,
        _ballPreviewMaterial);
    set(&Material::SetTexture, "_EmissionCube", TextureOf(data.EmissionCube), _ballMaterial, _ballPreviewMaterial);
    set(&Material::SetTexture, "_BloomCube", TextureOf(data.BloomCube), _ballShadowMaterial, _ballBloomMaterial);

    set(&Material::SetFloat, "_NormalPower", data.NormalPower, _ballMaterial, _ballPreviewMaterial);
    set(&Material::SetFloat, "_Metallic", data.Metallic, _ballMaterial, _ballPreviewMaterial);
    set(&Material::SetFloat, "_FresnelExp", data.FresnelExp, _ballMaterial, _ballPreviewMaterial);
    set(&Material::SetFloat, "_ReflectionPower", data.ReflectionPower, _ballMaterial, _ballPreviewMaterial);
    set(&Material::SetFloat, "_AmbientPower", data.AmbientPower, _ballMaterial, _ballPreviewMaterial);
    set(&Material::SetFloat, "_Glossiness", data.Glossiness, _ballMaterial);
    set(&Material::SetFloat, "_ShadowRadius", data.ShadowRadius, _ballShadowMaterial);
    set(&Material::SetFloat, "_BloomPower", data.BloomPower, _ballBloomMaterial);

    if (_objInsert)
        _objInsert->DestroyNow();
    if (data.BallInsert.empty() || !ResourceSystem::Exists())
        return;
    const std::string path = EntityTemplatesHolder::GetPathToBallInsert(data.BallInsert);
    if (const Engine::SceneObject* insert = ResourceSystem::Instance()->LoadAsset<Engine::SceneObject>(path))
        _objInsert = Instantiate(*insert, _rendererRT.Get());
}

} // namespace Gameplay
