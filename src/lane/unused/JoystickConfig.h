#pragma once

#include <memory>

#include "engine/picture/Sprite.h"
#include "engine/scene/Fields.h"

namespace Gameplay {

/// What a joystick does at the moment; its looks go by it.
enum class InternalJoystickState { Idle, Pressed, LongPresses, Moved, CanCancel, Disabled, Locked, Inactive };

/// How its button looks in one state.
struct ButtonState {
    InternalJoystickState state = InternalJoystickState::Idle;
    Engine::Color color = Engine::Color::CLEAR;
    Engine::Color iconColor = Engine::Color::WHITE;
    float scale = 0.0f;
    float iconScale = 0.0f;
    float transitionTime = 0.0f; ///< nothing uses it
    std::shared_ptr<Engine::Sprite> image;

    FIELDS(FIELD(state), FIELD(color), FIELD(iconColor), FIELD(scale), FIELD(iconScale), FIELD(transitionTime),
           OPTIONAL(image))
};

/// How the stick looks in one state.
struct VisualState {
    InternalJoystickState state = InternalJoystickState::Idle;
    Engine::Color color = Engine::Color::CLEAR;
    float scale = 0.0f;
    std::shared_ptr<Engine::Sprite> nub;
    std::shared_ptr<Engine::Sprite> guide;
    std::shared_ptr<Engine::Sprite> back;
    float transitionTime = 0.0f; ///< nothing uses it

    FIELDS(FIELD(state), FIELD(color), FIELD(scale), OPTIONAL(nub), OPTIONAL(guide), OPTIONAL(back),
           FIELD(transitionTime))
};

/// Times in seconds; a time below 0 leaves its gesture out. Radii of dead zones are pixels.
class JoystickConfig final : public Engine::Asset {
public:
    bool activeWhileDisabled = false; ///< a touch goes on when a cooldown ends
    bool activeWhileLocked = false; ///< or when it is no longer blocked
    float tapTime = 0.2f;
    Engine::List<ButtonState> buttonStates; ///< one that is missing looks like its nearest relative
    bool joystickCenterDeathZone = false; ///< back in the middle it rests again
    bool touchBeganDeathZone = false; ///< the dead zone lies around the finger, not around the middle
    float deathZoneRadius = 0.0f;
    float longPressTime = -1.0f;
    float longPressDeathZoneRadius = 0.0f;
    bool freeAnchor = false; ///< the stick comes to the finger
    bool movedNub = true;
    bool slimeJoystick = false; ///< and drifts after it
    float slimeAcceleration = 0.0f;
    float slimeMaxAcceleration = 0.0f;
    float guideOffset = 0.0f;
    Engine::List<VisualState> joystickStates; ///< without any it is a button only

    FIELDS(FIELD(activeWhileDisabled), FIELD(activeWhileLocked), FIELD(tapTime), FIELD(buttonStates),
           FIELD(joystickCenterDeathZone), FIELD(touchBeganDeathZone), FIELD(deathZoneRadius), FIELD(longPressTime),
           FIELD(longPressDeathZoneRadius), FIELD(freeAnchor), FIELD(movedNub), FIELD(slimeJoystick),
           FIELD(slimeAcceleration), FIELD(slimeMaxAcceleration), FIELD(guideOffset), FIELD(joystickStates))
};

} // namespace Gameplay
