/*
 * Takes the place of the network in tests: each message that the client sends gets a request id
 * and is kept instead of going out. A test then fetches the requests of one type with All() and
 * can answer them by their ids.
 */
#pragma once

#include <memory>
#include <vector>

#include "model/BaseMessage.h"
#include "network/NetworkRouter.h"

/// Hears the client's requests, and answers in the server's place whatever the test wants to.
class TestRouter final : public Network::INetworkRouter {
public:
    std::vector<Network::MessagePtr> Asked;

    bool RouteSendedMessage(const Network::MessagePtr& message) override
    {
        // The id is written into the caller's own message. The first one is 1001, as the counter
        // is raised before use.
        message->RequestId = ++_lastRequestId;
        Asked.push_back(message);
        return true;
    }
    bool RouteRecevedMessage(const Network::MessagePtr& /*message*/) override { return false; }
    void SetMatchModule(std::shared_ptr<Orvel::Match::IMatchModule> /*match*/) override { }
    void SetNetworkReceiver(Network::INetworkReceiver* /*receiver*/) override { }
    Network::CustomNetworkMode CustomMode() const override { return Network::CustomNetworkMode::Debug; }

    // Finds requests by dynamic type, derived types included, in the order of sending. The result
    // shares the messages with Asked and is empty if none fits.
    template <class Request>
    std::vector<std::shared_ptr<Request>> All() const
    {
        std::vector<std::shared_ptr<Request>> found;
        for (const auto& message : Asked)
            if (auto request = std::dynamic_pointer_cast<Request>(message))
                found.push_back(std::move(request));
        return found;
    }

private:
    int32_t _lastRequestId = 1000;
};
