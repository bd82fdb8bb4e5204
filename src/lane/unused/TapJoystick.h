#pragma once

#include "engine/ui/Image.h"
#include "lane/unused/GestureController.h"
#include "lane/unused/JoystickCancelZone.h"
#include "lane/unused/JoystickConfig.h"

namespace Gameplay {

/// The reasons why a joystick does nothing. Several may hold at once.
enum class JoystickState : uint32_t {
    None = 0,
    Inactive = 1,
    Locked = 2,
    OnCooldown = 4,
    Blocked = 8,
    Disabled = 16,
};
constexpr JoystickState operator|(JoystickState a, JoystickState b)
{
    return static_cast<JoystickState>(static_cast<uint32_t>(a) | static_cast<uint32_t>(b));
}

/// Hears what a joystick tells, with the number that the joystick was given. Power is 0 to 1.
class ITapJoystickHandler {
public:
    virtual void OnTap(int id, Engine::Vector2 screenPos) = 0;
    virtual void OnPress(int id) = 0;
    virtual void OnLongPress(int id) = 0;
    virtual void OnMove(int id, float power, Engine::Vector2 direction, bool cancelZone) = 0;
    virtual void OnCancel(int id) = 0;
    virtual void OnRelease(int id, float power, Engine::Vector2 direction) = 0;

protected:
    ~ITapJoystickHandler() = default;
};

/// A button and a joystick in one.
class TapJoystick final : public Engine::Behaviour,
                          public ITapGestureHandler,
                          public ILongPressGestureHandler,
                          public IMetaGestureHandler {
public:
    /// Sets the joystick up. Without an icon or a config it keeps the one that it has.
    void Init(ITapJoystickHandler* handler, int id, std::shared_ptr<JoystickConfig> config = {});
    void Init(ITapJoystickHandler* handler, int id, std::shared_ptr<Engine::Sprite> icon, bool useJoystick,
              std::shared_ptr<JoystickConfig> config = {});

    void Show();
    void Hide();
    bool IsActive() const { return _isActive; }
    /// Brings the joystick back to its first state, whatever held it up.
    void ResetJoystick();
    void AddState(JoystickState state);
    /// Removes one reason or several.
    void RemoveState(JoystickState states);

    void SetIcon(std::shared_ptr<Engine::Sprite> icon) { _imgIcon->SetSprite(std::move(icon)); }
    bool UseJoystick() const { return _useJoystick; }
    void SetUseJoystick(bool use) { _useJoystick = use; }
    bool UseSlimeJoystick() const { return _useSlimeJoystick; }
    void SetUseSlimeJoystick(bool use) { _useSlimeJoystick = use; }
    bool JoystickFreeAnchor() const { return _joystickFreeAnchor; }
    void SetJoystickFreeAnchor(bool isFree);
    JoystickCancelZone::CancelZoneType CancelZoneType() const;
    void SetCancelZoneType(JoystickCancelZone::CancelZoneType type);

    /// Gives the controller on the joystick's own object, unless it was given another.
    Gameplay::GestureController& GestureController();
    void SetGestureController(Gameplay::GestureController* controller);

    void OnEnabled() override { SwitchGestures(true); }
    void OnDisabled() override { SwitchGestures(false); }
    void OnDestroyed() override;

    // --- From its gestures

    void OnTap(Engine::Vector2 position, Engine::BaseCamera* camera) override;
    void OnLongPress(Engine::Vector2 position, Engine::BaseCamera* camera) override;
    void OnTouchBegan(Engine::Vector2 position, Engine::BaseCamera* camera) override;
    void OnTouchMoved(Engine::Vector2 position, Engine::BaseCamera* camera) override;
    void OnTouchEnded(Engine::Vector2 position, Engine::BaseCamera* camera) override;
    void OnTouchCanceled(Engine::Vector2, Engine::BaseCamera*) override { EndTouch(/*isCancelled=*/true); }

    FIELDS(OPTIONAL(_gController), OPTIONAL(_cancelZone), FIELD(_config), FIELD(_imgButton), FIELD(_imgIcon),
           FIELD(_imgBack), FIELD(_imgNub), FIELD(_imgGuide), FIELD(_imgBlocker))

private:
    void Configure();
    void MakeGestures();
    void SwitchGestures(bool isActive);
    const ButtonState& GetButtonState(InternalJoystickState state) const;
    const VisualState& GetJoystickState(InternalJoystickState state) const;

    InternalJoystickState Effective(InternalJoystickState state) const;
    void ChangeInternalState(InternalJoystickState next);
    void ShowLooks();
    void PlaceGuide();
    void PlaceStick();
    void Rest();
    bool IsTouched() const;
    bool Has(JoystickState states) const;

    void Move(Engine::BaseCamera* camera);
    /// The stick drifts after a finger that pulls beyond its rim.
    void Drift(float excess);
    void EndTouch(bool isCancelled);

    template <class... Arguments>
    void Tell(void (ITapJoystickHandler::*report)(int, Arguments...), std::type_identity_t<Arguments>... arguments)
    {
        if (_canUpdateHandler)
            (_handler->*report)(_id, arguments...);
    }

    Engine::Ref<Gameplay::GestureController> _gController;
    Engine::Ref<JoystickCancelZone> _cancelZone;
    std::shared_ptr<JoystickConfig> _config;
    Engine::Ref<Engine::Image> _imgButton;
    Engine::Ref<Engine::Image> _imgIcon;
    Engine::Ref<Engine::Image> _imgBack; ///< The rim, by whose width the stick moves.
    Engine::Ref<Engine::Image> _imgNub;
    Engine::Ref<Engine::Image> _imgGuide; ///< The picture that points where the finger pulls.
    Engine::Ref<Engine::Image> _imgBlocker;

    ITapJoystickHandler* _handler = nullptr;
    int _id = 0;
    JoystickState _state = JoystickState::None;
    InternalJoystickState _internalState = InternalJoystickState::Idle;
    bool _init = false;
    bool _canUpdateHandler = false;
    bool _isTouchInProgress = false;
    bool _canProcessTouches = true;
    bool _isActive = false;
    bool _useJoystick = false;
    bool _useSlimeJoystick = false;
    bool _joystickFreeAnchor = false;

    Engine::Vector2 _buttonStartPosition; ///< The place where the button's picture rests.
    Engine::Vector2 _startPosition; ///< The point from which the finger pulls, in pixels.
    Engine::Vector2 _localStartPosition; ///< The point from which the finger pulls once it has left the dead zone.
    Engine::Vector2 _currentPosition; ///< pixels
    Engine::Vector2 _joystickStartPosition; ///< The middle of the stick, in the rim's space.
    bool _isInDeathZone = true;
    float _sqrDeathZoneRadius = 0.0f;
    float _joystickMaxMoveRadius = 0.0f; ///< units of the canvas
    float _joystickPower = 0.0f;
    Engine::Vector2 _joystickDirection;
    float _joystickSlimeSpeed = 0.0f;

    ButtonState _defaultButtonState;
    ButtonState _currentButtonState;
    VisualState _defaultJoystickState;
    VisualState _currentJoystickState;
};

} // namespace Gameplay
