/*
 * Wraps one attribute in a Set request and hands it to the network layer, without waiting for an
 * answer.
 */
#include "core/services/SetPlayerAttribute.h"

#include "model/session/SessionMessages.h"
#include "network/NetworkLayer.h"

namespace Client {

void SendPlayerAttribute(Network::NetworkLayer& network,
                         std::shared_ptr<Shared::Messages::Models::Attributes::PlayerAbstractAttribute> attribute)
{
    const auto request = std::make_shared<Shared::Messages::PlayerAttributesRequest>();
    request->Command = Shared::Messages::Operation::Set;
    request->Attributes = std::make_shared<Shared::Messages::Models::PlayerAttributes>();
    // The request takes a list, and here it holds this one attribute.
    request->Attributes->Values.push_back(std::move(attribute));
    network.Send(request);
}

} // namespace Client
