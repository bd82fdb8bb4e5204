/*
 * Makes the lane's friction follow the ball: its z position becomes a share of the oiled part, the
 * selected curve turns that share into grip, and the grip picks a value between two limits for the
 * shared material. The position comes from the tracked object at each fixed update, or straight
 * from a caller such as ThrowLane. Setup copies the limits from the selected data; console
 * commands change the copies, so another Setup undoes the tuning.
 */
#include "lane/TrackFriction.h"

#include <algorithm>
#include <cmath>

#include "core/data/constants/Lane.h"
#include "engine/base/Format.h"

namespace Gameplay {

using Game::Constants::TRACK_LENGTH;

void TrackFriction::Setup()
{
    if (const FrictionData* selected = Selected()) {
        _minFriction = selected->MinFriction;
        _maxFriction = selected->MaxFriction;
    }
}

float TrackFriction::GetFrictionForPosition(Engine::Vector3 position) const
{
    // With a start at 4 and a track of 20, z = 12 gives 8 / 16 = 0.5. If the curve answers 0.25
    // there, limits of 0.1 and 0.5 give a friction of 0.2.
    const float share = (position.z - _startFrictionZPosition) / (TRACK_LENGTH - _startFrictionZPosition);
    const FrictionData* selected = Selected();
    // The share is not a number when the oiled part has no length and the ball is exactly at its
    // start (0 / 0). Returning the material's own value then leaves the friction as it is.
    if (std::isnan(share) || !selected)
        return _trackMaterial->DynamicFriction;
    // The inner clamp gives places before the start the curve's value at 0; the outer one keeps
    // the friction between the limits.
    const float grip = Engine::Clamp01(selected->Curve.Evaluate(Engine::Clamp01(share)));
    return _minFriction + (_maxFriction - _minFriction) * grip;
}

void TrackFriction::SwitchBorders(bool enableBorders) { _objBorderHolder->SetActive(enableBorders); }

void TrackFriction::OnFixedUpdate()
{
    if (IsTracked && TrackedObject)
        ApplyFrictionForPosition(TrackedObject->Position());
}

const TrackFriction::FrictionData* TrackFriction::Selected() const
{
    // A negative selection becomes a huge number in this cast, so one comparison rejects both
    // ends, and an empty list too.
    const auto place = static_cast<size_t>(_selectedFrictionData);
    return place < _frictions.size() ? &_frictions[place] : nullptr;
}

void TrackFriction::SetFriction(float friction)
{
    _trackMaterial->StaticFriction = friction;
    _trackMaterial->DynamicFriction = friction;
}

void TrackFriction::AddConsoleCommands()
{
    // The commands are made once, and later calls just put them back into the console. They hold
    // `this`, which is why OnDestroyed takes them out.
    if (_consoleCommands.Empty()) {
        _consoleCommands.Add<float>("MinFriction", "Set min friction", {*this, &TrackFriction::SetMinFriction},
                                    [this] { return Engine::Format("{0}", _minFriction); });
        _consoleCommands.Add<float>("MaxFriction", "Set max friction", {*this, &TrackFriction::SetMaxFriction},
                                    [this] { return Engine::Format("{0}", _maxFriction); });
    }
    _consoleCommands.AddToConsole();
}

void TrackFriction::DrawFriction()
{
    const FrictionData* selected = Selected();
    if (!_frictionRenderer || !selected)
        return;
    for (const auto& renderer : _renderers)
        if (renderer)
            renderer->Owner()->Destroy();
    _renderers.clear();

    // A gradient holds eight keys; the next line begins where the last one ended.
    constexpr size_t KEYS_OF_LINE = 8;
    const std::vector<Engine::CurveKey>& keys = selected->Curve.Keys();
    Engine::SceneObject& pattern = *_frictionRenderer->Owner();
    pattern.SetActive(true);
    // Neighbouring lines share a key, so no gap opens: ten keys give one line with keys 0 to 7 and
    // one with 7 to 9. The condition stops before a line of a single key.
    for (size_t first = 0; first + 1 < keys.size(); first += KEYS_OF_LINE - 1) {
        Engine::LineRenderer& line = Instantiate(*_frictionRenderer, pattern.Parent());
        std::vector<Engine::Vector3> points;
        std::vector<Engine::GradientAlphaKey> alphas;
        for (size_t i = first; i < std::min(first + KEYS_OF_LINE, keys.size()); ++i) {
            // This undoes the share of GetFrictionForPosition: a key's time becomes a z position
            // again.
            const float z = _startFrictionZPosition + (TRACK_LENGTH - _startFrictionZPosition) * keys[i].Time;
            points.emplace_back(0.0f, 0.01f, z);
            alphas.push_back({1.0f - keys[i].Value, keys[i].Time});
        }
        line.SetPositions(std::move(points));
        line.Colors = Engine::Gradient(line.Colors.ColorKeys(), std::move(alphas));
        _renderers.emplace_back(line);
    }
    pattern.SetActive(false);
}

} // namespace Gameplay
