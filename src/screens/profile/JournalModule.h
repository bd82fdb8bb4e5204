#pragma once

#include "core/services/Forward.h"
#include "engine/base/Object.h"

namespace Client {

/// The news journal. There is no news.
class JournalModule final : public Engine::Object {
public:
    JournalModule(IPlayerData& /*playerData*/, Network::NetworkLayer& /*networkLayer*/) { }

    void Setup() { }
    void CheckNews() { }
};

} // namespace Client
