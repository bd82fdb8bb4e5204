#pragma once

#include <memory>
#include <string_view>

#include "engine/base/Color.h"
#include "engine/base/Curve.h"
#include "engine/base/Gradient.h"
#include "engine/scene/Fields.h"
#include "model/entities/ChestTemplates.h"

// These are the effects at the opening of a chest, beside its cards.

namespace Engine {
class Animator;
class Light;
class Material;
class ParticleSystem;
class RawImage;
class Sprite;
} // namespace Engine

namespace Gameplay {
class FastMobileBloom;
}

namespace UISystem {

/// Shows the box of a chest. The box stands far from everything else and has a camera of its own, whose picture is seen
/// here.
class ChestOpenBoxBehaviour final : public Engine::Behaviour {
public:
    using ChestSize = Shared::Messages::Entities::Templates::ChestVisualTemplate::ChestSize;

    /// Makes the box. Without a sponsor it carries no picture.
    void Spawn(std::string_view textureName, ChestSize chestSize, const std::shared_ptr<Engine::Sprite>& sponsorIcon);
    void DestroyBox();
    /// Gives the animator of the box, or null without a box.
    Engine::Animator* BoxAnimator() const;

    void OnCreated() override;
    void OnDestroyed() override { DestroyBox(); }

    FIELDS(FIELD(_chestMaterials), FIELD(_chestSponsorMaterial), FIELD(_picture))

private:
    void ShowSponsor(const Engine::Sprite* icon) const;

    Engine::List<std::shared_ptr<Engine::Material>> _chestMaterials; ///< The materials of the box's body.
    std::shared_ptr<Engine::Material> _chestSponsorMaterial;
    Engine::Ref<Engine::RawImage> _picture;

    Engine::Ref<Engine::SceneObject> _spawnedBox;
    Engine::Ref<Engine::Animator> _boxAnimator;
};

/// Moves the box. Nothing happens without one.
class BoxAnimationController final : public Engine::Behaviour {
public:
    void SetAnimator(Engine::Animator* animator);
    void StartDrop() const { Trigger("Drop"); }
    void StartJumping() const { Trigger("Jump"); }
    void StartOpen() const { Trigger("Open"); }
    void StartStay() const { Trigger("Stay"); }

    FIELDS()

private:
    void Trigger(std::string_view name) const;

    Engine::Ref<Engine::Animator> _animator;
};

/// The flash behind the card of something rare.
class ChestOpenExplosion final : public Engine::Behaviour {
public:
    enum class ExplosionType : int32_t { None, Purple, Gold };

    struct ExplosionColorScheme {
        ExplosionType Type{};
        Engine::Color LightColor;
        Engine::Gradient CenterGlowGradient;
        Engine::Gradient NovaGradient;
        Engine::Gradient NovaLightGradient;
        Engine::Color SparksColor;

        FIELDS(FIELD(Type), FIELD(LightColor), FIELD(CenterGlowGradient), FIELD(NovaGradient), FIELD(NovaLightGradient),
               FIELD(SparksColor))
    };

    /// Shows the flash of a type. A type without colours is not seen.
    void PlayExplosion(ExplosionType type);
    void Hide() { Owner()->SetActive(false); }

    FIELDS(FIELD(_light), FIELD(_psCenterGlow), FIELD(_psNova), FIELD(_psNovaLight), FIELD(_psSparks), FIELD(_schemes))

private:
    Engine::Ref<Engine::Light> _light;
    Engine::Ref<Engine::ParticleSystem> _psCenterGlow;
    Engine::Ref<Engine::ParticleSystem> _psNova;
    Engine::Ref<Engine::ParticleSystem> _psNovaLight;
    Engine::Ref<Engine::ParticleSystem> _psSparks;
    Engine::List<ExplosionColorScheme> _schemes;
};

/// Lets the whole picture glow for a moment.
class ChestOpenBloom final : public Engine::Behaviour {
public:
    /// Sets the glow of the camera that sees the windows. Without one this stays switched off.
    void SetMobileBloom(Gameplay::FastMobileBloom* bloom);
    /// Glows once. Until that is over, further calls do nothing.
    void Play();

    void OnEnabled() override;
    void OnDisabled() override;
    void OnUpdate() override;

    FIELDS(FIELD(_intensityCurve), FIELD(_play))

private:
    void SetIntensity(float intensity);

    Engine::Curve _intensityCurve;
    bool _play = false; ///< While it is set, the picture glows again and again.

    Engine::Ref<Gameplay::FastMobileBloom> _mobileBloom;
    float _time = 0.0f;
    float _duration = 1.0f; ///< seconds
    bool _isPlaying = false;
};

} // namespace UISystem
