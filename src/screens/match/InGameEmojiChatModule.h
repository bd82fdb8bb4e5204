#pragma once

#include <string>

#include "core/services/Forward.h"
#include "engine/base/Ref.h"
#include "engine/scene/SceneObject.h"

namespace Gameplay {
class ISlingshot;
}

namespace UISystem {

class InGameChatPlayerInput final {
public:
    void Init(Gameplay::ISlingshot& /*slingshot*/) { }
};
class InGameChatOutput final {
public:
    void Init(Engine::SceneObject* /*playerRoot*/, Engine::SceneObject* /*opponentRoot*/) { }
};

/// Little pictures between the players of a match. Nobody says anything.
class InGameEmojiChatModule final : public Engine::Object {
public:
    static inline std::string SelectedBotProfileId; ///< of the next match

    InGameChatOutput* Output = nullptr;

    InGameEmojiChatModule(Client::IPlayerData& /*playerData*/, Network::NetworkLayer& /*networkLayer*/,
                          Client::ClientAnalytic& /*analytics*/)
    {
    }

    static void ChooseBotProfileId() { SelectedBotProfileId.clear(); }
    void SetPlayerInput(InGameChatPlayerInput& /*input*/) { }
    void SwitchInput(bool /*enabled*/) { }
    void SwitchEnabled(bool /*enabled*/) { }
    void SwitchPlayerState(bool /*isPlayerTurn*/) { }
    void OnTurnNotifierLabelChanged(bool /*isShowed*/) { }
    void OnBallSelectMenuSwitched(bool /*isOpened*/) { }
};

} // namespace UISystem
