#include "screens/arsenal/chests/ChestEffects.h"

#include <algorithm>
#include <cmath>

#include "core/data/EntityTemplatesHolder.h"
#include "engine/base/Clock.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/picture/Material.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/view/Camera.h"
#include "engine/view/Light.h"
#include "lane/scene/FastMobileBloom.h"
#include "resources/ResourceSystem.h"
#include "ui/scene/SaveMaterialInitialState.h"

using namespace Engine;

namespace UISystem {

// --- The box

namespace {

constexpr Vector3 BOX_PLACE{0.0f, -30050.0f, 0.0f};
constexpr float BOX_SCALE = 350.0f;
constexpr float LARGEST_PICTURE = 1024.0f; ///< pixels

constexpr const char* BOX_TEMPLATE = "Assets/AssetBundles/Prefabs/Chest/box_{0}.prefab";

/// Gives the pixels along a side of a square picture, as many as the screen shows.
int PixelsOf(const RawImage& picture)
{
    const Canvas* canvas = Canvas::Of(*picture.Owner());
    const float shown = picture.Rectangle().Area().width * (canvas ? canvas->ScaleFactor() : 1.0f);
    return static_cast<int>(std::ceil(std::clamp(shown, 1.0f, LARGEST_PICTURE)));
}

} // namespace

void ChestOpenBoxBehaviour::OnCreated()
{
    for (const auto& material : _chestMaterials)
        if (material)
            SaveMaterialInitialState::SaveMaterial(*material);
    _picture->SetEnabled(false);
}

void ChestOpenBoxBehaviour::Spawn(std::string_view textureName, ChestSize chestSize,
                                  const std::shared_ptr<Sprite>& sponsorIcon)
{
    DestroyBox();
    ResourceSystem& resources = *ResourceSystem::Instance();
    const auto original = resources.LoadAsset<SceneObject>(Format(BOX_TEMPLATE, chestSize));
    if (!original)
        return;
    SceneObject& box = Instantiate(*original, Owner(), {.Position = BOX_PLACE, .Rotation = Quaternion()});
    box.SetLocalScale(Vector3::ONE * BOX_SCALE);
    _spawnedBox = &box;
    _boxAnimator = box.FindOnDescendants<Animator>();
    // Only boxes of this paint have the object.
    if (SceneObject* own = box.FindChild(Format("Hop/Lid/{0}", textureName)))
        own->SetActive(true);
    if (auto* camera = box.FindOnDescendants<Camera>()) {
        const int size = PixelsOf(*_picture);
        camera->Target = std::make_shared<RenderTexture>(size, size);
        _picture->SetTexture(camera->Target);
        _picture->SetEnabled(true);
    }

    const auto paint = resources.LoadAsset<Texture>(Client::EntityTemplatesHolder::GetPathToChestTexture(textureName));
    for (const auto& material : _chestMaterials)
        if (material)
            material->SetTexture(Material::MAIN_TEXTURE, paint);
    if (_chestSponsorMaterial)
        ShowSponsor(sponsorIcon.get());
}

void ChestOpenBoxBehaviour::ShowSponsor(const Sprite* icon) const
{
    _chestSponsorMaterial->SetColor(Material::MAIN_COLOR, icon ? Color::WHITE : Color::CLEAR);
    if (!icon || !icon->Texture)
        return;
    const Vector2 whole = icon->Texture->Size();
    const Rect& part = icon->TextureRect;
    _chestSponsorMaterial->SetTexture(Material::MAIN_TEXTURE, icon->Texture);
    _chestSponsorMaterial->SetTextureScale(Material::MAIN_TEXTURE, {part.width / whole.x, part.height / whole.y});
    _chestSponsorMaterial->SetTextureOffset(Material::MAIN_TEXTURE, {part.x / whole.x, part.y / whole.y});
}

void ChestOpenBoxBehaviour::DestroyBox()
{
    _boxAnimator = nullptr;
    if (_spawnedBox)
        _spawnedBox->DestroyNow();
    if (_picture) {
        _picture->SetTexture(nullptr);
        _picture->SetEnabled(false);
    }
}

Animator* ChestOpenBoxBehaviour::BoxAnimator() const { return _boxAnimator.Get(); }

void BoxAnimationController::SetAnimator(Animator* animator) { _animator = animator; }

void BoxAnimationController::Trigger(std::string_view name) const
{
    if (_animator)
        _animator->SetTrigger(name);
}

// --- The flash

void ChestOpenExplosion::PlayExplosion(ExplosionType type)
{
    const auto scheme = std::ranges::find(_schemes, type, &ExplosionColorScheme::Type);
    if (scheme == _schemes.end()) {
        Hide();
        return;
    }
    // Each system flies in one direction. An effect that flies to all sides has more of them below it.
    const auto dye = [](const Ref<ParticleSystem>& first, auto ParticleSystem::* member, const auto& color) {
        for (ParticleSystem* system : first->Owner()->AllOnDescendants<ParticleSystem>())
            system->*member = color;
    };
    _light->Color = scheme->LightColor;
    dye(_psCenterGlow, &ParticleSystem::ColorOverLifetime, scheme->CenterGlowGradient);
    dye(_psNova, &ParticleSystem::ColorOverLifetime, scheme->NovaGradient);
    dye(_psNovaLight, &ParticleSystem::ColorOverLifetime, scheme->NovaLightGradient);
    dye(_psSparks, &ParticleSystem::StartColor, scheme->SparksColor);
    Owner()->SetActive(true);
}

void ChestOpenBloom::SetMobileBloom(Gameplay::FastMobileBloom* bloom)
{
    _mobileBloom = bloom;
    SetIntensity(0.0f);
    Owner()->SetActive(bloom != nullptr);
}

void ChestOpenBloom::Play()
{
    if (_isPlaying)
        return;
    _time = 0.0f;
    _isPlaying = true;
}

void ChestOpenBloom::OnEnabled()
{
    _time = 0.0f;
    SetIntensity(0.0f);
    if (!_mobileBloom)
        Owner()->SetActive(false);
}

void ChestOpenBloom::OnDisabled() { SetIntensity(0.0f); }

void ChestOpenBloom::OnUpdate()
{
    if (_play)
        Play();
    if (!_isPlaying)
        return;
    const float progress = std::clamp(_time / _duration, 0.0f, 1.0f);
    _isPlaying = progress < 1.0f;
    SetIntensity(_isPlaying ? _intensityCurve.Evaluate(progress) : 0.0f);
    _time += Clock::DeltaTime();
}

void ChestOpenBloom::SetIntensity(float intensity)
{
    if (_mobileBloom)
        _mobileBloom->intensity = intensity;
}

} // namespace UISystem
