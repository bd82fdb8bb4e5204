#pragma once

#include <memory>

#include "engine/base/Color.h"
#include "engine/picture/Sprite.h"
#include "engine/scene/Fields.h"

namespace Gameplay {

/// Tells what a joystick does at the moment. Its looks depend on it.
enum class InternalJoystickState { Idle, Pressed, LongPresses, Moved, CanCancel, Disabled, Locked, Inactive };

/// The look of a joystick's button in one state.
struct ButtonState {
    InternalJoystickState state = InternalJoystickState::Idle;
    Engine::Color color = Engine::Color::CLEAR;
    Engine::Color iconColor = Engine::Color::WHITE;
    float scale = 0.0f;
    float iconScale = 0.0f;
    float transitionTime = 0.0f; ///< Nothing uses this time.
    std::shared_ptr<Engine::Sprite> image;

    FIELDS(FIELD(state), FIELD(color), FIELD(iconColor), FIELD(scale), FIELD(iconScale), FIELD(transitionTime),
           OPTIONAL(image))
};

/// The look of the stick in one state.
struct VisualState {
    InternalJoystickState state = InternalJoystickState::Idle;
    Engine::Color color = Engine::Color::CLEAR;
    float scale = 0.0f;
    std::shared_ptr<Engine::Sprite> nub;
    std::shared_ptr<Engine::Sprite> guide;
    std::shared_ptr<Engine::Sprite> back;
    float transitionTime = 0.0f; ///< Nothing uses this time.

    FIELDS(FIELD(state), FIELD(color), FIELD(scale), OPTIONAL(nub), OPTIONAL(guide), OPTIONAL(back),
           FIELD(transitionTime))
};

/// The settings of a joystick. Times are in seconds, and a time below 0 leaves its gesture out. Radii of dead zones are
/// in pixels.
class JoystickConfig final : public Engine::Asset {
public:
    bool activeWhileDisabled = false; ///< Whether a touch goes on when a cooldown ends.
    bool activeWhileLocked = false; ///< Whether a touch goes on when the joystick is no longer blocked.
    float tapTime = 0.2f;
    Engine::List<ButtonState> buttonStates; ///< A state that is missing here looks like its nearest relative.
    bool joystickCenterDeathZone = false; ///< Whether the stick rests again when it is back in the middle.
    bool touchBeganDeathZone = false; ///< Whether the dead zone lies around the finger, and not around the middle.
    float deathZoneRadius = 0.0f;
    float longPressTime = -1.0f;
    float longPressDeathZoneRadius = 0.0f;
    bool freeAnchor = false; ///< Whether the stick comes to the finger.
    bool movedNub = true;
    bool slimeJoystick = false; ///< Whether the stick drifts after the finger.
    float slimeAcceleration = 0.0f;
    float slimeMaxAcceleration = 0.0f;
    float guideOffset = 0.0f;
    Engine::List<VisualState> joystickStates; ///< Without any of these states the joystick is a button only.

    FIELDS(FIELD(activeWhileDisabled), FIELD(activeWhileLocked), FIELD(tapTime), FIELD(buttonStates),
           FIELD(joystickCenterDeathZone), FIELD(touchBeganDeathZone), FIELD(deathZoneRadius), FIELD(longPressTime),
           FIELD(longPressDeathZoneRadius), FIELD(freeAnchor), FIELD(movedNub), FIELD(slimeJoystick),
           FIELD(slimeAcceleration), FIELD(slimeMaxAcceleration), FIELD(guideOffset), FIELD(joystickStates))
};

} // namespace Gameplay
