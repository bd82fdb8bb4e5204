#pragma once

#include <memory>

#include "core/services/Forward.h"
#include "core/services/PendingRequest.h"
#include "engine/base/Subscriptions.h"
#include "engine/scene/Fields.h"
#include "screens/events/lava/LavaEventCountdown.h"

namespace Orvel::Vesk::Serializer::Prototypes::Messages::LavaEvent {
struct StartLavaEventResponse;
}

namespace UISystem {

class LavaEventEndWindowController;
class LavaEventMainWindowController;
class LavaEventStartWindowController;
class UIButton;

/// The button that leads from the home page to the lava event: to its invitation, the way over the lava, or how it
/// ended.
class LavaEventMMButton final : public Engine::Behaviour {
public:
    void Setup(Client::CoreLoop::CoreServices& services);
    void Hide();

    FIELDS(FIELD(_button), FIELD(_timerLbl), FIELD(_badge))

private:
    using StartLavaEventResponse = Orvel::Vesk::Serializer::Prototypes::Messages::LavaEvent::StartLavaEventResponse;

    void OnEventChanged();
    void HandleClick(UIButton&);
    void StartEvent();
    void OnEventStarted(const std::shared_ptr<StartLavaEventResponse>& response);

    Engine::Ref<UIButton> _button;
    Engine::Ref<Engine::Label> _timerLbl;
    Engine::Ref<Engine::SceneObject> _badge; ///< The badge is shown while the player has not joined.

    /// The services, which are null while the button is not set up.
    Client::CoreLoop::CoreServices* _services = nullptr;
    std::shared_ptr<LavaEventMainWindowController> _mainWindow;
    std::shared_ptr<LavaEventStartWindowController> _startWindow;
    std::shared_ptr<LavaEventEndWindowController> _endWindow;
    std::unique_ptr<LavaEventCountdown> _countdown;
    std::unique_ptr<Client::PendingRequest<StartLavaEventResponse>> _joining;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
