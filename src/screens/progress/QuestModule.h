#pragma once

#include "core/services/Forward.h"
#include "engine/base/Object.h"

namespace Client {

/// Quests and the season pass. There is nothing to do.
class QuestModule final : public Engine::Object {
public:
    QuestModule(IPlayerData& /*playerData*/, Network::NetworkLayer& /*networkLayer*/,
                EntityTemplatesHolder& /*templateHolder*/, ClientAnalytic& /*clientAnalytic*/,
                AdIntegration& /*adIntegration*/)
    {
    }

    void CheckQuests() {}
    void CheckSeasonPass() {}
    void StartShowQuestPopups() {}
    void StopShowQuestPopup(bool /*clearQueue*/) {}
};

} // namespace Client
