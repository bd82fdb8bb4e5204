#pragma once

#include <cstddef>
#include <cstdint>
#include <future>
#include <memory>
#include <span>
#include <stdexcept>
#include <typeinfo>
#include <utility>
#include <vector>

#include "model/BaseMessage.h"

namespace Shared::Messages {

/// Thrown for bytes that are no value of the expected type, and for a value that cannot be written.
struct SerializationError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Bytes that are written one after the other, and read from a position on.
struct ByteStream {
    std::vector<uint8_t> Bytes;
    size_t Position = 0; ///< The place of the next byte to read.
};

/// Turns messages and other shared values into framed bytes and back. Any thread may use one serializer at any time.
/// Every function throws a `SerializationError` when it fails; nothing of a value that was half read is kept.
class ISerializer {
public:
    virtual ~ISerializer() = default;

    /// Appends one message, which may be null.
    virtual void Serialize(ByteStream& stream, const BaseMessage* message) const = 0;
    /// Takes one message from the stream. The answer is null for a null message and for one of a kind that this client
    /// does not know.
    virtual std::shared_ptr<BaseMessage> Deserialize(ByteStream& stream) const = 0;

    std::future<void> SerializeAsync(ByteStream& stream, const BaseMessage* message) const
    {
        return std::async(std::launch::async, [this, &stream, message] { Serialize(stream, message); });
    }
    std::future<std::shared_ptr<BaseMessage>> DeserializeAsync(ByteStream& stream) const
    {
        return std::async(std::launch::async, [this, &stream] { return Deserialize(stream); });
    }

    /// Writes one record as bytes. The root of a family, such as `BaseConfig`, stands for any class of the family.
    template <class T>
    Bytes Compress(const T& record) const
    {
        return Write(typeid(T), &record);
    }
    template <class T>
    Bytes Compress(const std::shared_ptr<T>& record) const
    {
        return Write(typeid(T), record.get());
    }

    /// Reads the record in these bytes. The answer is null for a null record and for one of an unknown class.
    template <class T>
    std::shared_ptr<T> Decompress(std::span<const uint8_t> bytes) const
    {
        return std::static_pointer_cast<T>(Read(typeid(T), bytes));
    }
    template <class T>
    std::future<std::shared_ptr<T>> DecompressAsync(std::vector<uint8_t> bytes) const
    {
        return std::async(std::launch::async, [this, bytes = std::move(bytes)] { return Decompress<T>(bytes); });
    }

protected:
    virtual Bytes Write(const std::type_info& declaredClass, const void* record) const = 0;
    virtual std::shared_ptr<void> Read(const std::type_info& declaredClass, std::span<const uint8_t> bytes) const = 0;
};

} // namespace Shared::Messages
