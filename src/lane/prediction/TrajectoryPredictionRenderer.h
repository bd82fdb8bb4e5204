#pragma once

#include <vector>

#include "engine/scene/Fields.h"
#include "engine/view/LineRenderer.h"

namespace Gameplay {

/// The line on the lane where the ball would roll. The stronger the throw, the faster it runs.
class TrajectoryPredictionRenderer final : public Engine::Behaviour {
public:
    void SetPositions(const std::vector<Engine::Vector3>& positions);
    /// Moves the line to the side along with the ball, until the next prediction.
    void SetBallPosition(Engine::Vector3 ballPosition);
    void SetSpeedProgress(float speedProgress);
    void Clear();

    const std::vector<Engine::Vector3>& Positions() const { return _positions; }

    void OnUpdate() override;

    FIELDS(FIELD(_renderer))

private:
    /// The texture flows by this many of its lengths a second at full power.
    static constexpr float MAX_OFFSET_SPEED = 5.0f;

    void UpdatePositions();
    void SetTextureOffset();

    Engine::Ref<Engine::LineRenderer> _renderer;
    float _textureOffset = 0.0f;
    float _speedProgress = 0.0f;
    bool _updateRendererTexture = false;
    std::vector<Engine::Vector3> _positions;
    Engine::Vector3 _ballPosition;
};

} // namespace Gameplay
