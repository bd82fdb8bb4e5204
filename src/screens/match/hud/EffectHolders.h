#pragma once

#include <array>

#include "core/data/StatTypes.h"
#include "engine/base/Color.h"
#include "engine/base/Curve.h"
#include "engine/base/Event.h"
#include "engine/base/Subscriptions.h"
#include "engine/scene/Fields.h"
#include "model/match/ThrowResult.h"

namespace Engine {
class Graphic;
class Material;
class ParticleSystem;
class Texture;
} // namespace Engine
namespace Gameplay {
class CustomImageEffects;
class ExtraEffectHelper;
} // namespace Gameplay

namespace UISystem {

class EffectView;

/// Plays one effect after the other, and tells their ends a little later.
class EffectHolder : public Engine::Behaviour {
public:
    Engine::Event<> OnFXEnded;

    bool IsAnimated() const { return _isAnimated; }

    void OnEnabled() override { _isAnimated = false; }
    void OnDisabled() override;

protected:
    explicit EffectHolder(float endDelay)
        : _endDelay(endDelay)
    {
    }

    /// Plays an effect. Without one, the end is told all the same.
    void Play(EffectView* effect);

private:
    void OnEffectEnded();
    void ReportEnd();

    const float _endDelay; ///< seconds
    bool _isAnimated = false;
};

/// The effects that chance adds to the player's throw, seen over the whole screen, and the streaks of a fast ball.
class ExtraEffectFXHolder final : public EffectHolder {
public:
    bool IsPlayerTurn = false;

    ExtraEffectFXHolder()
        : EffectHolder(0.25f)
    {
    }

    void OnUpdate() override;

    void SetExtraEffectHelper(Gameplay::ExtraEffectHelper& extraEffectHelper);
    /// Sets the effects of the camera, whose picture fast balls blur. They are null when the match's camera has none.
    void SetupCamera(Gameplay::CustomImageEffects* imageEffects);
    void ClearEffects();
    void PlayExtraEffectFX(Client::ExtraEffectType type);
    void StopFullScreenFX();
    /// Shows the streaks for a power from 0 to 1. The camera's blur also takes higher ones.
    void PlaySpeedFX(float power);
    void StopSpeedFX();

    FIELDS(FIELD(_fxCritical), FIELD(_fxFocus), FIELD(_fxLuck), FIELD(_fxFullscreen), FIELD(_fxSpeed),
           FIELD(_imgFulscreen), OPTIONAL(_banner), FIELD(_speedRange), FIELD(_criticalFullscreenColor),
           FIELD(_focusFullscreenColor), FIELD(_luckFullscreenColor))

private:
    void OnEffect(const Client::ExtraEffectType& type) { _awaited = type; }

    /// The banner would hide the effect's word, which therefore waits until the banner has gone.
    Engine::Ref<Engine::SceneObject> _banner;
    Client::ExtraEffectType _awaited{};
    Engine::Ref<EffectView> _fxCritical;
    Engine::Ref<EffectView> _fxFocus;
    Engine::Ref<EffectView> _fxLuck;
    Engine::Ref<Engine::ParticleSystem> _fxFullscreen;
    Engine::Ref<Engine::ParticleSystem> _fxSpeed;
    Engine::Ref<Engine::Graphic> _imgFulscreen;
    /// The share of the shorter side that stays clear, at no and at full power.
    Engine::Vector2 _speedRange{0.1f, 0.5f};
    Engine::Color _criticalFullscreenColor = Engine::Color::FromBytes(0xFF, 0x94, 0x22);
    Engine::Color _focusFullscreenColor = Engine::Color::FromBytes(0x2E, 0xD8, 0xE8);
    Engine::Color _luckFullscreenColor = Engine::Color::FromBytes(0x62, 0xE5, 0x8C);

    Engine::Ref<Gameplay::CustomImageEffects> _customImageEffect;
    Engine::Subscriptions _subscriptions;
};

/// Shows the word for the result of a throw.
class GameResultFXHolder final : public EffectHolder {
public:
    bool IsTurnTimeEnded = false; ///< The time of the turn is over, so that the clock is to blame for a miss.

    GameResultFXHolder()
        : EffectHolder(0.1f)
    {
    }

    void ChangePinFxTexture(const std::shared_ptr<Engine::Texture>& texture);
    void PlayThrowResultFX(Shared::Messages::ThrowResult result);

    void OnEnabled() override;

    FIELDS(FIELD(_fxStrike), FIELD(_fxSpare), FIELD(_fxSplit), FIELD(_fxOpen), FIELD(_fxNice), FIELD(_fxMiss),
           FIELD(_fxTimeOut), OPTIONAL(_pinfxMaterial))

private:
    EffectView* EffectFor(Shared::Messages::ThrowResult result) const;

    Engine::Ref<EffectView> _fxStrike;
    Engine::Ref<EffectView> _fxSpare;
    Engine::Ref<EffectView> _fxSplit;
    Engine::Ref<EffectView> _fxOpen;
    Engine::Ref<EffectView> _fxNice;
    Engine::Ref<EffectView> _fxMiss;
    Engine::Ref<EffectView> _fxTimeOut;
    std::shared_ptr<Engine::Material> _pinfxMaterial;
};

} // namespace UISystem
