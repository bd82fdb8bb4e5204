#include "lane/prediction/TrajectoryPredictionRenderer.h"

#include "core/data/GameParameters.h"
#include "engine/base/Clock.h"

namespace Gameplay {

using Engine::Vector3;

void TrajectoryPredictionRenderer::SetPositions(const std::vector<Vector3>& positions)
{
    if (_positions.empty() && !positions.empty())
        _ballPosition = positions.front();
    _positions = positions;
    UpdatePositions();
    _updateRendererTexture = !_positions.empty();
}

void TrajectoryPredictionRenderer::SetBallPosition(Vector3 ballPosition)
{
    if (ballPosition == _ballPosition)
        return;
    _ballPosition = ballPosition;
    UpdatePositions();
}

void TrajectoryPredictionRenderer::UpdatePositions()
{
    if (!_positions.empty()) {
        const float aside = _ballPosition.x - _positions.front().x;
        for (Vector3& position : _positions)
            position.x += aside;
    }
    _renderer->SetPositions(_positions);
}

void TrajectoryPredictionRenderer::SetSpeedProgress(float speedProgress)
{
    _speedProgress = speedProgress;
    // The line ends nowhere in particular, so it fades out.
    constexpr float FADE_BEGIN = 0.6f; // The line begins to fade at this share of its length.
    _renderer->Colors = Engine::Gradient({{Client::GameParameters::GetColorForAimProgress(speedProgress), 0.0f}},
                                         {{1.0f, FADE_BEGIN}, {0.0f, 1.0f}});
}

void TrajectoryPredictionRenderer::OnUpdate()
{
    if (!_updateRendererTexture)
        return;
    SetTextureOffset();
    _textureOffset -= _speedProgress * MAX_OFFSET_SPEED * Engine::Clock::DeltaTime();
    if (_textureOffset < -1.0f)
        _textureOffset += 1.0f;
}

void TrajectoryPredictionRenderer::SetTextureOffset()
{
    _renderer->OwnMaterial()->SetTextureOffset(Engine::Material::MAIN_TEXTURE, {_textureOffset, 0.0f});
}

void TrajectoryPredictionRenderer::Clear()
{
    _positions.clear();
    _renderer->SetPositions({});
    _updateRendererTexture = false;
    _textureOffset = 0.0f;
    _speedProgress = 0.0f;
    SetTextureOffset();
}

} // namespace Gameplay
