#pragma once

#include <vector>

#include "engine/scene/Fields.h"
#include "engine/ui/Rectangle.h"

namespace Gameplay {

class TapJoystick;

/// An area where a finger takes back what it began. It is seen while a joystick holds it.
class JoystickCancelZone final : public Engine::Behaviour {
public:
    enum class CancelZoneType {
        Rectangle, ///< The zone is its own rectangle.
        Circle, ///< The zone is everything far from the joystick.
    };

    CancelZoneType ZoneType() const { return _zoneType; }
    void SetZoneType(CancelZoneType type) { _zoneType = type; }
    bool IsZoneContainTouch(Engine::Vector2 position, const Engine::BaseCamera* camera);
    /// Reserves the zone for a joystick. The answer is false when there is no room, or when this joystick holds it
    /// already.
    bool TryReserveZone(const TapJoystick& holder);
    void ReleaseZone(const TapJoystick& holder);

    void OnCreated() override { ChangeZoneVisibility(false); }

    FIELDS(FIELD(_reserveCount), FIELD(_circleZoneRadius), OPTIONAL(_objZoneImage), FIELD(_zoneType))

private:
    void ChangeZoneVisibility(bool isVisible);

    int32_t _reserveCount = 1; ///< The number of joysticks that may hold the zone at once.
    float _circleZoneRadius = 450.0f; ///< The radius in units of the canvas.
    Engine::Ref<Engine::SceneObject> _objZoneImage;
    CancelZoneType _zoneType = CancelZoneType::Rectangle;

    std::vector<const TapJoystick*> _holders;
    /// The middle of the first joystick that holds the zone. It is zero until somebody has asked for it.
    Engine::Vector2 _holderCenter;
};

} // namespace Gameplay
