#pragma once

#include "core/data/GameConstants.h"
#include "engine/base/Curve.h"
#include "engine/scene/Fields.h"

namespace Engine {
class ParticleSystem;
}

namespace UISystem {

class EffectView;

/// Followers in sight: while the player aims, thumbs fly around the ball, the more the better the throw promises to be.
class FamePointFXHolder final : public Engine::Behaviour {
public:
    using FamePointsValuesTypes = Game::Constants::FamePointsValuesTypes;

    struct FamePointFX {
        FamePointsValuesTypes Type{};
        Engine::Ref<EffectView> View;
        Engine::Ref<Engine::ParticleSystem> System;
        float Score = 0.0f; ///< particles a second while the ball lies in front of the player
        FIELDS(FIELD(Type), FIELD(View), FIELD(System))
    };

    /// They thin out as it rolls away.
    void Setup(const Engine::SceneObject& ball) { _ballTransform = ball; }
    /// What share of the most it may bring. Values beyond 0 to 1 count as those.
    void ShowPredictedFP(FamePointsValuesTypes type, float fpByTypeProgress);
    void ResetScores();
    void StopEmittion();
    void Clear();

    void OnLateUpdate() override;

    FIELDS(FIELD(_maxParticles), FIELD(_famePointFXs), FIELD(_fpIntencityCurve))

private:
    int32_t _maxParticles = 13;
    Engine::List<FamePointFX> _famePointFXs = Engine::EMPTY;
    Engine::Curve _fpIntencityCurve = Engine::Curve::Linear(0.0f, 1.0f, 3.0f, 0.0f); ///< over metres of the lane
    Engine::Ref<const Engine::SceneObject> _ballTransform;
};

} // namespace UISystem
