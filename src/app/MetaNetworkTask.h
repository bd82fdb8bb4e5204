#pragma once

#include <memory>

#include "core/services/Forward.h"
#include "engine/base/Event.h"
#include "model/BaseMessage.h"

namespace Shared::Messages::Models {
struct PlayerSharedModel;
}

namespace Client::CoreLoop {

/// Turns the server's answers of the meta-game into changes of the player's data. Its handlers are registered before
/// all others: whoever else hears of an answer finds the data up to date. An answer with an error changes nothing.
class MetaNetworkTask final : public Engine::Object {
public:
    Engine::Event<> OnDebugModeUpdated; ///< at each write, also of the same mode

    void Start(Network::NetworkLayer& network, PlayerData& playerData, GameIntegrationManagerBase& integration,
               FBIntegration& fbIntegration);
    void Stop();

private:
    using Components = Engine::List<std::shared_ptr<Shared::Messages::Models::IPlayerSharedComponent>>;

    /// The classes of answers in the order in which their handlers are registered.
    template <class... Answers>
    void Register();
    template <class Answer>
    void Handle(const std::shared_ptr<Answer>& answer);
    /// What an answer without an error does. Most only tell what has changed of the player.
    template <class Answer>
    void Apply(const std::shared_ptr<Answer>& answer);

    void UpdatePlayerComponents(const Components& changedComponents);
    void SetPlayerModel(const std::shared_ptr<Shared::Messages::Models::PlayerSharedModel>& model);
    /// The server says who is a developer.
    void UpdateProfileMode(const Components& changedComponents);
    void OnAdSetChanged(const Engine::Text& adSet);

    Network::NetworkLayer* _network = nullptr; ///< like the rest, from the start on
    PlayerData* _playerData = nullptr;
    GameIntegrationManagerBase* _integration = nullptr;
    FBIntegration* _fbIntegration = nullptr;
};

} // namespace Client::CoreLoop
