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
/// all others, so that everybody else who hears of an answer finds the data up to date. An answer with an error changes
/// nothing.
class MetaNetworkTask final : public Engine::Object {
public:
    Engine::Event<> OnDebugModeUpdated; ///< The event comes at each write, also of the same mode.

    void Start(Network::NetworkLayer& network, PlayerData& playerData, GameIntegrationManagerBase& integration,
               FBIntegration& fbIntegration);
    void Stop();

private:
    using Components = Engine::List<std::shared_ptr<Shared::Messages::Models::IPlayerSharedComponent>>;

    /// Registers handlers for these classes of answers, in this order.
    template <class... Answers>
    void Register();
    template <class Answer>
    void Handle(const std::shared_ptr<Answer>& answer);
    /// Takes over an answer without an error. Most answers only tell what has changed of the player.
    template <class Answer>
    void Apply(const std::shared_ptr<Answer>& answer);

    void UpdatePlayerComponents(const Components& changedComponents);
    void SetPlayerModel(const std::shared_ptr<Shared::Messages::Models::PlayerSharedModel>& model);
    /// Takes over from the server whether the player is a developer.
    void UpdateProfileMode(const Components& changedComponents);
    void OnAdSetChanged(const Engine::Text& adSet);

    Network::NetworkLayer* _network = nullptr; ///< This and the next pointers are set from the start on.
    PlayerData* _playerData = nullptr;
    GameIntegrationManagerBase* _integration = nullptr;
    FBIntegration* _fbIntegration = nullptr;
};

} // namespace Client::CoreLoop
