#pragma once

#include "core/services/Forward.h"
#include "engine/base/Subscriptions.h"
#include "engine/scene/Fields.h"

namespace UISystem {

class UIButton;

/// The button that opens the quests from the home page, and tells whether something waits there.
class QuestMMButton final : public Engine::Behaviour {
public:
    Engine::Event<> OnQuestButtonClicked;

    void UpdateState(const Client::QuestModule& questModule);

    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.Clear(); }

    FIELDS(FIELD(_button), FIELD(_objCompleteBack), FIELD(_objCheckmark), FIELD(_objTicketsYellow),
           FIELD(_objTicketsPurple))

private:
    Engine::Ref<UIButton> _button;
    Engine::Ref<Engine::SceneObject> _objCompleteBack;
    Engine::Ref<Engine::SceneObject> _objCheckmark; ///< A reward can be collected.
    Engine::Ref<Engine::SceneObject> _objTicketsYellow;
    Engine::Ref<Engine::SceneObject> _objTicketsPurple; ///< There are quests that the player has not seen.
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
