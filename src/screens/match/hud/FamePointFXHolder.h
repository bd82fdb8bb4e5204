#pragma once

#include "core/data/constants/FamePoints.h"
#include "engine/base/Curve.h"
#include "engine/scene/Fields.h"

namespace Engine {
class ParticleSystem;
}

namespace UISystem {

class EffectView;

/// Shows followers while the player aims: thumbs fly around the ball, the more the better the throw promises to be.
class FamePointFXHolder final : public Engine::Behaviour {
public:
    using FamePointsValuesTypes = Game::Constants::FamePointsValuesTypes;

    struct FamePointFX {
        FamePointsValuesTypes Type{};
        Engine::Ref<EffectView> View;
        Engine::Ref<Engine::ParticleSystem> System;
        float Score = 0.0f; ///< The particles a second while the ball lies in front of the player.
        FIELDS(FIELD(Type), FIELD(View), FIELD(System))
    };

    /// Sets the ball. The thumbs thin out as it rolls away.
    void Setup(const Engine::SceneObject& ball) { _ballTransform = ball; }
    /// Shows how much the throw may bring, as a share of the most that is possible. The share is limited to 0 to 1.
    void ShowPredictedFP(FamePointsValuesTypes type, float fpByTypeProgress);
    void ResetScores();
    void StopEmittion();
    void Clear();

    void OnLateUpdate() override;

    FIELDS(FIELD(_maxParticles), FIELD(_famePointFXs), FIELD(_fpIntencityCurve))

private:
    int32_t _maxParticles = 13;
    Engine::List<FamePointFX> _famePointFXs = Engine::EMPTY;
    /// The intensity over the metres of the lane.
    Engine::Curve _fpIntencityCurve = Engine::Curve::Linear(0.0f, 1.0f, 3.0f, 0.0f);
    Engine::Ref<const Engine::SceneObject> _ballTransform;
};

} // namespace UISystem
