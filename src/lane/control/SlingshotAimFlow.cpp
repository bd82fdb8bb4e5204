#include "lane/control/SlingshotAimFlow.h"

#include <algorithm>

#include "core/data/GameParameters.h"
#include "engine/base/Clock.h"

namespace Gameplay {

using Engine::Vector3;

namespace {

constexpr float MAX_OFFSET_SPEED = 3.0f; ///< The texture flows by this many of its lengths a second at full power.
constexpr float MIN_POSITION_STEP = 0.05f;
constexpr float MIN_FLOW_WIDTH = 0.02f;
constexpr float MAX_FLOW_WIDTH = 0.2f;
constexpr float FADE_BEGIN = 0.09f; ///< The metres from either end at which the line begins to fade.
constexpr float FADE_END = 0.13f;

} // namespace

void SlingshotAimFlow::OnEnabled()
{
    _speedProgress = 1.0f;
    _textureOffset = 0.0f;
    AlignFlow();
}

void SlingshotAimFlow::OnUpdate()
{
    if (!_objRootTransform)
        return;
    AlignFlow();
    UpdateColorGradient();
    _renderer->OwnMaterial()->SetTextureOffset(Engine::Material::MAIN_TEXTURE, {_textureOffset, 0.0f});
    _textureOffset -= _speedProgress * MAX_OFFSET_SPEED * Engine::Clock::DeltaTime();
    if (_textureOffset < -1.0f)
        _textureOffset += 1.0f;
}

void SlingshotAimFlow::AlignFlow()
{
    if (!_objRootTransform)
        return;
    const Vector3 end = GetEndPosition();
    const Vector3 way = GetStartPosition() - end;
    const float length = way.Length();
    const Vector3 direction = way.Normalized();
    const float middle = MAX_FLOW_WIDTH - (MAX_FLOW_WIDTH - MIN_FLOW_WIDTH) * Engine::Clamp01(_speedProgress);

    std::vector<Vector3> points;
    std::vector<Engine::CurveKey> widths;
    for (int i = 0; static_cast<float>(i) * MIN_POSITION_STEP < length; ++i) {
        const float distance = static_cast<float>(i) * MIN_POSITION_STEP;
        const float fromMiddle = 2.0f * distance / length - 1.0f;
        points.push_back(end + direction * distance);
        widths.push_back(
            {distance / length, middle + std::min(fromMiddle * fromMiddle, 1.0f) * (MAX_FLOW_WIDTH - middle)});
    }
    points.push_back(end + direction * length);
    widths.push_back({1.0f, MAX_FLOW_WIDTH});
    _renderer->SetPositions(std::move(points));
    _renderer->Width = Engine::Curve(std::move(widths));
}

void SlingshotAimFlow::UpdateColorGradient()
{
    const float length = (GetStartPosition() - GetEndPosition()).Length();
    if (length <= 2.0f * FADE_END)
        return; // The line is too short to have a middle.
    const Engine::Color color = Client::GameParameters::GetColorForAimProgress(_speedProgress);
    _renderer->Colors = Engine::Gradient({{color, 0.0f}},
                                         {{0.0f, FADE_BEGIN / length},
                                          {1.0f, FADE_END / length},
                                          {1.0f, (length - FADE_END) / length},
                                          {0.0f, (length - FADE_BEGIN) / length}});
}

} // namespace Gameplay
