#pragma once

#include <memory>

#include "core/services/Forward.h"
#include "engine/base/Event.h"
#include "engine/base/Text.h"

namespace Shared::Messages {
struct AuthMessageResponse;
struct BaseError;
struct BaseMessage;
struct ErrorResponse;
struct NickAvatarRequest;
struct NickAvatarResponse;
} // namespace Shared::Messages

namespace Client {

class VisualPlayerConfig;

/// The player's name and picture, which the server keeps. The answer to every request tells both, also to the one that
/// follows each login; how a change went is told of the latest one only.
class PlayerVisualManager final : public Engine::Object {
public:
    static constexpr const char* DEFAULT_AVATAR = "avatar_1";

    Engine::Event<const Engine::Text&> OnNameChanged;
    Engine::Event<const Engine::Text&> OnAvatarChanged; ///< Tells the picture's id.
    Engine::Event<const Shared::Messages::BaseError&> OnChangeFailed;
    Engine::Event<> OnAnswered; ///< Raised after the other events, whether the server agreed or not.

    std::shared_ptr<VisualPlayerConfig> _visualPlayerConfig;

    PlayerVisualManager(Network::NetworkLayer& networkLayer, IPlayerData& playerData);

    void RequestVisualData();
    void ChangeAvatar(const Engine::Text& avatarId) { Change(nullptr, avatarId); }
    void ChangeName(const Engine::Text& name) { Change(name, nullptr); }

    /// Answers whether the player knows that there are pictures to choose from.
    bool IsAvatarWindowShowed() const;
    void SetAvatarWindowShowed(bool value);

private:
    void Change(const Engine::Text& name, const Engine::Text& avatarId);
    bool IsForChange(const Shared::Messages::BaseMessage& answer) const;
    void AuthorisationCompleted(const std::shared_ptr<Shared::Messages::AuthMessageResponse>& response);
    void OnReceiveVisualData(const std::shared_ptr<Shared::Messages::NickAvatarResponse>& response);
    void OnError(const std::shared_ptr<Shared::Messages::ErrorResponse>& response);

    Network::NetworkLayer& _networkLayer;
    IPlayerData& _playerData;
    std::shared_ptr<const Shared::Messages::NickAvatarRequest> _change; ///< The latest change.
};

} // namespace Client
