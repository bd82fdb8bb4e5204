#pragma once

#include <vector>

#include "engine/scene/Fields.h"
#include "engine/ui/Rectangle.h"

namespace Gameplay {

class TapJoystick;

/// Where a finger takes back what it began. Seen while a joystick holds it.
class JoystickCancelZone final : public Engine::Behaviour {
public:
    enum class CancelZoneType {
        Rectangle, ///< its own
        Circle, ///< everything far from the joystick
    };

    CancelZoneType ZoneType() const { return _zoneType; }
    void SetZoneType(CancelZoneType type) { _zoneType = type; }
    bool IsZoneContainTouch(Engine::Vector2 position, const Engine::BaseCamera* camera);
    /// Not while others hold all there is, or it does so itself.
    bool TryReserveZone(const TapJoystick& holder);
    void ReleaseZone(const TapJoystick& holder);

    void OnCreated() override { ChangeZoneVisibility(false); }

    FIELDS(FIELD(_reserveCount), FIELD(_circleZoneRadius), OPTIONAL(_objZoneImage), FIELD(_zoneType))

private:
    void ChangeZoneVisibility(bool isVisible);

    int32_t _reserveCount = 1; ///< joysticks that may hold it at once
    float _circleZoneRadius = 450.0f; ///< units of the canvas
    Engine::Ref<Engine::SceneObject> _objZoneImage;
    CancelZoneType _zoneType = CancelZoneType::Rectangle;

    std::vector<const TapJoystick*> _holders;
    Engine::Vector2 _holderCenter; ///< of the first one; zero until somebody asked
};

} // namespace Gameplay
