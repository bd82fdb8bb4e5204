/*
 * Switches the arsenal between its two tabs and tells listeners about it. Both switching methods
 * take the same steps with the roles exchanged: background colour, order of the holders, look of
 * both tabs, and the event at the end. A tap and a call from code take the same path and differ
 * only in the flag that is passed on.
 */
#include "screens/arsenal/ArsenalScrollHolder.h"

#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Label.h"
#include "screens/arsenal/ItemCardVisuals.h"
#include "ui/widgets/UIButton.h"

namespace UISystem {

namespace {

constexpr float SELECTED_SECTION_TITLE_FONT_SIZE = 40.0f;
constexpr float SECTION_TITLE_FONT_SIZE = 30.0f;

void ShowTab(Engine::SceneObject& picture, Engine::Label& title, bool isSelected)
{
    // Only the height shrinks for a tab that is not chosen. The gray effect is optional: a picture
    // without it is merely scaled.
    picture.SetLocalScale({1.0f, isSelected ? 1.0f : 0.9f, 1.0f});
    if (auto* gray = picture.FindBehaviour<Engine::GrayEffect>())
        gray->Factor = isSelected ? 0.0f : 0.75f;
    title.SetFontSize(isSelected ? SELECTED_SECTION_TITLE_FONT_SIZE : SECTION_TITLE_FONT_SIZE);
}

} // namespace

void ArsenalScrollHolder::ToBallSection(bool withNotify)
{
    _imgBack->SetColor(_ballSectionBackColor);
    _objBallSectionHolder->MakeLastSibling();
    ShowTab(*_objBallButtonImage, *_lblBallSection, /*isSelected=*/true);
    ShowTab(*_objGearButtonImage, *_lblEquipSection, /*isSelected=*/false);
    // This comes last, so listeners find the tabs already in their new state.
    OnBallSectionClicked.Raise(withNotify);
}

void ArsenalScrollHolder::ToEquipSection(bool withNotify)
{
    _imgBack->SetColor(_equipSectionBackColor);
    _objEquipSectionHolder->MakeLastSibling();
    ShowTab(*_objGearButtonImage, *_lblEquipSection, /*isSelected=*/true);
    ShowTab(*_objBallButtonImage, *_lblBallSection, /*isSelected=*/false);
    OnEquipSectionClicked.Raise(withNotify);
}

void ArsenalScrollHolder::SwitchBallNewItemBadge(bool hasAnyNew, bool hasAnyUpgrade)
{
    ShowBadge(*_objBallNewItemBadge, hasAnyNew, hasAnyUpgrade);
}

void ArsenalScrollHolder::SwitchGearNewItemBadge(bool hasAnyNew, bool hasAnyUpgrade)
{
    ShowBadge(*_objGearNewItemBadge, hasAnyNew, hasAnyUpgrade);
}

void ArsenalScrollHolder::OnEnabled()
{
    // The handlers are added at each enabling and dropped in `OnDisabled`. Without that pairing, a
    // tap would switch and notify once for every time the object had been enabled.
    _subscriptions.Add(_btnBallSection->Command().OnClick, [this](UIButton&) { ToBallSection(/*withNotify=*/true); });
    _subscriptions.Add(_btnEquipSection->Command().OnClick, [this](UIButton&) { ToEquipSection(/*withNotify=*/true); });
}

} // namespace UISystem
