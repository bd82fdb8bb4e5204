#pragma once

#include "engine/base/Subscriptions.h"
#include "engine/scene/Fields.h"

namespace Engine {
class Label;
class Rectangle;
} // namespace Engine

namespace UISystem {

class UIButton;

/// The two tabs of the quest window. The chosen one is larger and lies on top.
class QuestTabHolder final : public Engine::Behaviour {
public:
    static constexpr float SELECTED_SECTION_TITLE_FONT_SIZE = 40.0f;
    static constexpr float SECTION_TITLE_FONT_SIZE = 30.0f;

    Engine::Event<> OnSeasonPassSectionClicked;
    Engine::Event<> OnQuestsSectionClicked;

    void ToSeasonPassSection(bool withNotify);
    void ToQuestsSection(bool withNotify);
    void SwitchToSeasonPassSection(bool withNotify) { ToSeasonPassSection(withNotify); }
    void SwitchToQuestsSection(bool withNotify) { ToQuestsSection(withNotify); }
    void SwitchSeasonPassPurchaseStatus(bool isPurchased);

    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.Clear(); }

    FIELDS(FIELD(_ojbButtonHolder), FIELD(_objPremiumPurchased), FIELD(_objScrollMaskedRoot), FIELD(_objToggleHolder),
           FIELD(_objSeasonPassSectionHolder), FIELD(_objQuestsSectionHolder), FIELD(_btnSeasonPassSection),
           FIELD(_lblSeasonPassSection), FIELD(_btnQuestsSection), FIELD(_lblQuestsSection))

private:
    void ShowSelected(bool isSeasonPass);

    Engine::Ref<Engine::SceneObject> _ojbButtonHolder; ///< The headings of the free and the premium line.
    Engine::Ref<Engine::SceneObject> _objPremiumPurchased;
    Engine::Ref<Engine::Rectangle> _objScrollMaskedRoot; ///< The rectangle of the list below.
    Engine::Ref<Engine::Rectangle> _objToggleHolder;
    Engine::Ref<Engine::SceneObject> _objSeasonPassSectionHolder;
    Engine::Ref<Engine::SceneObject> _objQuestsSectionHolder;
    Engine::Ref<UIButton> _btnSeasonPassSection;
    Engine::Ref<Engine::Label> _lblSeasonPassSection;
    Engine::Ref<UIButton> _btnQuestsSection;
    Engine::Ref<Engine::Label> _lblQuestsSection;

    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
