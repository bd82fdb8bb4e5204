/*
 * Makes an attribute of the chosen type from a name and a value, and leaves the sending to a
 * function that is no template, so the message headers stay out of here.
 */
#pragma once

#include <memory>
#include <string_view>

#include "core/services/Forward.h"
#include "model/player/PlayerAttributes.h"

namespace Client {

void SendPlayerAttribute(Network::NetworkLayer& network,
                         std::shared_ptr<Shared::Messages::Models::Attributes::PlayerAbstractAttribute> attribute);

/// Has the server keep a value for the player: `SetPlayerAttribute<NumericAttribute>(network, "IsNewPlayer", 1)`.
template <class Attribute>
void SetPlayerAttribute(Network::NetworkLayer& network, std::string_view name, decltype(Attribute::Value) value)
{
    const auto attribute = std::make_shared<Attribute>();
    attribute->Name = name;
    // The type of the value follows from Attribute, so a plain 1 is converted on the way in.
    attribute->Value = std::move(value);
    SendPlayerAttribute(network, attribute);
}

} // namespace Client
