#pragma once

#include <string>

#include "core/services/Forward.h"
#include "engine/base/Event.h"

namespace Client {

/// The account that is signed in with the publisher.
struct PublisherAccount {
    std::string Uid;
    std::string UserName;
};

/// Stands for the publisher's SDK, which this machine does not have. It starts at once and signs everybody in. The
/// calls that the SDK would get stand in the log.
class QuickSDKIntegration final : public Engine::Object {
public:
    static QuickSDKIntegration& Instance();

    Engine::Event<const PublisherAccount&> OnSwitchAccount;

    std::string UserId; ///< The id of the user who signs in.
    int FailuresToCome = 0; ///< The number of coming calls that answer no, as an SDK without a network does.

    /// Takes the player whose roles are reported, and adds the commands that try the SDK out to the developers'
    /// console.
    void Setup(IPlayerData& playerData);

    // Each of these calls answers once, possibly inside the call.
    void Init(const Engine::Action<bool>& callback);
    void Login(const Engine::Action<bool, const PublisherAccount&>& callback);
    void Logout(const Engine::Action<>& callback);
    void ShowPrivacy(const Engine::Action<bool>& callback);

    // These calls report the player's role in the game, as the publisher wants to know it.
    void CreateRole() const { ReportRole("created"); }
    void EnterGame() const { ReportRole("enters the game"); }
    void UpdateRole() const { ReportRole("updated"); }

    bool IsChannelHasExitDialog() const { return false; }
    /// Ends the game.
    void Exit() const;

private:
    bool Succeeds();
    void ReportRole(std::string_view occasion) const;
    void AddConsoleCommands();

    IPlayerData* _playerData = nullptr;
};

} // namespace Client
