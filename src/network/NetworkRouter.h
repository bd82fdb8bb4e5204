#pragma once

#include <memory>

#include "model/BaseMessage.h"

namespace Orvel::Match {
class IMatchModule;
}

namespace Network {

using MessagePtr = std::shared_ptr<Shared::Messages::BaseMessage>;

/// The kinds of local matches that a router plays.
enum class CustomNetworkMode : int32_t {
    None,
    Debug, ///< A match of the test-replay window.
    Tutorial,
    Practice,
    Experiment, ///< An experiment with the physics.
    PVE,
};

/// Somebody who takes the answers of a router.
class INetworkReceiver {
public:
    virtual void OnReceve(const MessagePtr& message) = 0;

protected:
    ~INetworkReceiver() = default;
};

/// Answers the requests of a match on the phone, in place of the server.
class INetworkRouter {
public:
    virtual ~INetworkRouter() = default;

    /// The answer is true when the router answers this outgoing message itself.
    virtual bool RouteSendedMessage(const MessagePtr& message) = 0;
    /// The answer is true when the router keeps this incoming message from the handlers.
    virtual bool RouteRecevedMessage(const MessagePtr& message) = 0;
    /// Takes the running match, once it exists.
    virtual void SetMatchModule(std::shared_ptr<Orvel::Match::IMatchModule> matchModule) = 0;
    virtual void SetNetworkReceiver(INetworkReceiver* receiver) = 0;
    virtual CustomNetworkMode CustomMode() const = 0;
};

} // namespace Network
