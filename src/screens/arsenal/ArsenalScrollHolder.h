#pragma once

#include "engine/base/Color.h"
#include "engine/base/Event.h"
#include "engine/base/Subscriptions.h"
#include "engine/scene/Fields.h"

namespace Engine {
class Graphic;
class Label;
} // namespace Engine

namespace UISystem {

class UIButton;

/// The tabs above the arsenal's list: balls and gear. Each wears a badge when something is new there, or ready to be
/// upgraded.
class ArsenalScrollHolder final : public Engine::Behaviour {
public:
    // Every switch raises it. It is true when the player tapped the tab.
    Engine::Event<bool> OnBallSectionClicked;
    Engine::Event<bool> OnEquipSectionClicked;

    void ToBallSection(bool withNotify);
    void ToEquipSection(bool withNotify);

    void SwitchBallNewItemBadge(bool hasAnyNew, bool hasAnyUpgrade);
    void SwitchGearNewItemBadge(bool hasAnyNew, bool hasAnyUpgrade);

    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.Clear(); }

    FIELDS(FIELD(_ballSectionBackColor), FIELD(_equipSectionBackColor), FIELD(_imgBack), FIELD(_objBallSectionHolder),
           FIELD(_objEquipSectionHolder), FIELD(_btnBallSection), FIELD(_btnEquipSection), FIELD(_lblBallSection),
           FIELD(_lblEquipSection), FIELD(_objBallNewItemBadge), FIELD(_objGearNewItemBadge),
           FIELD(_objBallButtonImage), FIELD(_objGearButtonImage))

private:
    Engine::Color _ballSectionBackColor = Engine::Color::WHITE;
    Engine::Color _equipSectionBackColor = Engine::Color::WHITE;
    Engine::Ref<Engine::Graphic> _imgBack; ///< The background of the list.
    Engine::Ref<Engine::SceneObject> _objBallSectionHolder; ///< The chosen tab lies in front.
    Engine::Ref<Engine::SceneObject> _objEquipSectionHolder;
    Engine::Ref<UIButton> _btnBallSection;
    Engine::Ref<UIButton> _btnEquipSection;
    Engine::Ref<Engine::Label> _lblBallSection;
    Engine::Ref<Engine::Label> _lblEquipSection;
    Engine::Ref<Engine::SceneObject> _objBallNewItemBadge;
    Engine::Ref<Engine::SceneObject> _objGearNewItemBadge;
    Engine::Ref<Engine::SceneObject> _objBallButtonImage;
    Engine::Ref<Engine::SceneObject> _objGearButtonImage;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
