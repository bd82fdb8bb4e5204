#pragma once

#include "core/services/Forward.h"
#include "engine/base/Object.h"

namespace Client {

/// Quests and the season pass. There is nothing to do.
class QuestModule final : public Engine::Object {
public:
    explicit QuestModule(CoreLoop::CoreServices& /*services*/) { }

    void CheckQuests() { }
    void CheckSeasonPass() { }
    void StartShowQuestPopups() { }
    void StopShowQuestPopup(bool /*clearQueue*/) { }
};

} // namespace Client
