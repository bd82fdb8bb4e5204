#include "screens/profile/PlayerVisualManager.h"

#include "core/data/PlayerData.h"
#include "core/data/VocabularyKeys.h"
#include "core/data/constants/Player.h"
#include "engine/base/TypeName.h"
#include "foundation/PlayerStorage.h"
#include "model/profile/ProfileData.h"
#include "model/session/SessionMessages.h"
#include "network/NetworkLayer.h"

using Engine::Text;
using namespace Shared::Messages;

namespace Client {

PlayerVisualManager::PlayerVisualManager(Network::NetworkLayer& networkLayer, IPlayerData& playerData)
    : _networkLayer(networkLayer)
    , _playerData(playerData)
{
    networkLayer.RegisterHandler<AuthMessageResponse>({*this, &PlayerVisualManager::AuthorisationCompleted});
    networkLayer.RegisterHandler<NickAvatarResponse>({*this, &PlayerVisualManager::OnReceiveVisualData});
    networkLayer.RegisterHandler<ErrorResponse>({*this, &PlayerVisualManager::OnError});
}

void PlayerVisualManager::RequestVisualData()
{
    const auto request = std::make_shared<NickAvatarRequest>();
    request->Command = Operation::Get;
    _networkLayer.Send(request);
}

void PlayerVisualManager::Change(const Text& name, const Text& avatarId)
{
    const auto request = std::make_shared<NickAvatarRequest>();
    request->Command = Operation::Set;
    request->Nick = name;
    request->Avatar = avatarId;
    _networkLayer.Send(request);
    _change = request;
}

bool PlayerVisualManager::IsAvatarWindowShowed() const
{
    return PlayerStorage::GetBool(Vocabulary::AVATAR_SHOWED) || _playerData.AvatarID().Get() != DEFAULT_AVATAR;
}

void PlayerVisualManager::SetAvatarWindowShowed(bool value)
{
    PlayerStorage::SetBool(Vocabulary::AVATAR_SHOWED, value);
}

void PlayerVisualManager::AuthorisationCompleted(const std::shared_ptr<AuthMessageResponse>& response)
{
    if (!response->Player)
        return; // The sign-in starts over.
    if (!_playerData.GetAttribute(Engine::EnumName(Game::Constants::PlayerAttributsName::IsNewPlayer)))
        ChangeAvatar(DEFAULT_AVATAR);
    RequestVisualData();
}

bool PlayerVisualManager::IsForChange(const BaseMessage& answer) const
{
    return _change && answer.RequestId == _change->RequestId;
}

void PlayerVisualManager::OnReceiveVisualData(const std::shared_ptr<NickAvatarResponse>& response)
{
    if (response->Error) {
        if (IsForChange(*response))
            OnChangeFailed.Raise(*response->Error);
    } else {
        if (!response->Nick.empty())
            OnNameChanged.Raise(response->Nick);
        if (!response->Avatar.empty())
            OnAvatarChanged.Raise(response->Avatar);
    }
    if (IsForChange(*response))
        OnAnswered.Raise();
}

void PlayerVisualManager::OnError(const std::shared_ptr<ErrorResponse>& response)
{
    if (IsForChange(*response))
        OnAnswered.Raise();
}

} // namespace Client
