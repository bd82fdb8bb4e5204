#pragma once

#include <cstdint>
#include <memory>

#include "core/services/Forward.h"
#include "engine/base/Event.h"

namespace Shared::Messages::Configs {
struct FameLevelConfig;
}
namespace UISystem {
class NewFameLevelWindowController;
class SponsorSelectWindowController;
} // namespace UISystem

namespace Client {

/// Announces a level of fame whose sponsors want the player, and leads them to a contract.
class NewFameLevelHelper final : public Engine::Object {
public:
    Engine::Event<> OnNewFameLevelPopupShowed; ///< The announcement and the contract are over.

    explicit NewFameLevelHelper(CoreLoop::CoreServices& services);

    bool CanShowNewFameLevelPopups(int64_t followers) const;
    void ShowNewFameLevelPopups(int64_t followers);

private:
    bool HasSponsor() const;
    void HandleNewFameLevelClosed();
    void HandleNewSponsorSignClicked();
    void HandleSponsorPutOff();

    CoreLoop::CoreServices& _services;
    /// The config of the fame levels, which is null when there is none.
    const std::shared_ptr<Shared::Messages::Configs::FameLevelConfig> _fameLevelConfig;
    // These windows are kept while they are open.
    std::shared_ptr<UISystem::NewFameLevelWindowController> _newFameLevelWindow;
    std::shared_ptr<UISystem::SponsorSelectWindowController> _sponsorSelectWindow;
};

} // namespace Client
