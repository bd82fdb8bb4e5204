#pragma once

#include "engine/base/Event.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/PointerEvents.h"

namespace Engine {

/// The base of everything that the player can use: buttons, switches and fields.
class Control : public Behaviour, public IPointerDown, public IPointerUp, public IPointerEnter, public IPointerExit {
public:
    /// Answers whether the control itself can be used, whatever groups around it say.
    bool IsInteractable() const { return _interactable; }
    void SetInteractable(bool interactable);
    /// Answers whether the control reacts to the player now.
    bool IsUsable() const;

    /// Gives the control's face, which shows when it is pressed. It is null when there is none.
    Graphic* TargetGraphic() const { return _targetGraphic.Get(); }

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnAnimated() override;
    void OnDefault() override;

    FIELDS(FIELD(_interactable), OPTIONAL(_targetGraphic), FIELD(_pressedTint), FIELD(_disabledTint))

private:
    void ShowState();

    bool _interactable = true;
    Ref<Graphic> _targetGraphic; ///< Without one, the control uses the graphic on its own object.
    Color _pressedTint{0.8f, 0.8f, 0.8f, 1.0f};
    Color _disabledTint = Color::WHITE;

    bool _isPressed = false;
    bool _isPointerInside = false;
};

} // namespace Engine
