#pragma once

#include <memory>

#include "model/ISerializer.h"

namespace Orvel::Vesk::Serializer {

/// Writes and reads the game's one binary form, for the network as for stored files: MessagePack, compressed in blocks
/// unless it is short.
class Serializer final : public Shared::Messages::ISerializer {
public:
    static std::shared_ptr<ISerializer> Create();

    void Serialize(Shared::Messages::ByteStream& stream, const Shared::Messages::BaseMessage* message) const override;
    std::shared_ptr<Shared::Messages::BaseMessage> Deserialize(Shared::Messages::ByteStream& stream) const override;

protected:
    Shared::Bytes Write(const std::type_info& declaredClass, const void* record) const override;
    std::shared_ptr<void> Read(const std::type_info& declaredClass, std::span<const uint8_t> bytes) const override;
};

} // namespace Orvel::Vesk::Serializer
