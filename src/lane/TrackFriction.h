#pragma once

#include <vector>

#include "engine/base/Curve.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/scene/Fields.h"
#include "engine/view/LineRenderer.h"
#include "foundation/ConsoleCommands.h"

namespace Gameplay {

/// The oil on the lane: the ball skids first and grips later. Distances are in metres from the foul line.
class TrackFriction final : public Engine::Behaviour {
public:
    struct FrictionData {
        Engine::Text Description; ///< A note for the author of the data.
        float MinFriction = 0.0f;
        float MaxFriction = 0.0f;
        /// The way from the lowest friction (0) to the highest (1), along 0 to 1 of the oiled part.
        Engine::Curve Curve;

        FIELDS(FIELD(Description), FIELD(MinFriction), FIELD(MaxFriction), FIELD(Curve))
    };

    /// The place of this object decides about the friction, while it is tracked.
    Engine::Ref<Engine::SceneObject> TrackedObject;
    bool IsTracked = false;

    /// Brings back the friction that the author chose.
    void Setup();
    float GetFrictionForPosition(Engine::Vector3 position) const;
    void ApplyFrictionForPosition(Engine::Vector3 position) { SetFriction(GetFrictionForPosition(position)); }
    void ResetFriction() { SetFriction(0.0f); }
    void SwitchBorders(bool enableBorders);

    /// Adds the commands that tune the friction.
    void AddConsoleCommands();
    void RemoveConsoleCommands() { _consoleCommands.RemoveFromConsole(); }
    /// Shows the oil on the lane, for tuning.
    void DrawFriction();

    void OnFixedUpdate() override;
    void OnDestroyed() override { RemoveConsoleCommands(); }

private:
    /// Gives the friction that the author chose, or null when it does not exist.
    const FrictionData* Selected() const;
    void SetFriction(float friction);
    void SetMinFriction(float friction) { _minFriction = friction; }
    void SetMaxFriction(float friction) { _maxFriction = friction; }

    std::shared_ptr<Engine::PhysicsMaterial> _trackMaterial; ///< All parts of the lane share this material.
    Engine::Ref<Engine::SceneObject> _objBorderHolder;
    Engine::Ref<Engine::LineRenderer> _frictionRenderer; ///< The template of the lines that show the oil.
    Engine::List<FrictionData> _frictions;
    int32_t _selectedFrictionData = 0;
    float _startFrictionZPosition = 0.0f;

    float _minFriction = 0.0f;
    float _maxFriction = 0.0f;
    ConsoleCommands _consoleCommands;
    std::vector<Engine::Ref<Engine::LineRenderer>> _renderers;

    FIELDS(FIELD(_trackMaterial), FIELD(_objBorderHolder), OPTIONAL(_frictionRenderer), FIELD(_frictions, 1),
           FIELD(_selectedFrictionData), FIELD(_startFrictionZPosition))
};

} // namespace Gameplay
