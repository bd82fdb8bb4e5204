/*
 * Turns records into framed bytes and back by way of the type tables. Writing passes through
 * AppendTo, which adds to what the output already holds; reading passes through TakeFrom, which
 * moves the given view forward. Both keep scratch memory per thread, so threads share none of it,
 * but neither may be entered again on its own thread while it runs.
 */
#include "wire/Serializer.h"

#include <algorithm>

#include "model/match/Replay.h"
#include "wire/Codec.h"
#include "wire/Framing.h"
#include "wire/Records.h"

namespace Orvel::Vesk::Serializer {

using namespace Shared::Messages;

namespace {

void AppendTo(std::vector<uint8_t>& output, const Wire::RecordType& type, const void* record)
{
    thread_local Wire::Writer writer;
    writer.Clear();
    Wire::WriteRecord(writer, type, record);
    Wire::AppendFramed(output, writer.Blocks());
}

// A few compressed bytes can stand for a great many. No message comes near the first limit, and no throw near the
// second.
constexpr size_t MOST_MEMORY = 256 * 1024 * 1024;
constexpr size_t MOST_MEMORY_OF_REPLAY = 32 * 1024 * 1024;

/// Reads the value at the start of the bytes and moves them on behind it.
std::shared_ptr<void> TakeFrom(std::span<const uint8_t>& bytes, const Wire::RecordType& type,
                               size_t memory = MOST_MEMORY)
{
    constexpr size_t KEPT_SIZE = 4 * 1024 * 1024;
    thread_local std::vector<uint8_t> buffer;
    const auto [value, framedSize] = Wire::RemoveFrame(bytes, buffer);
    Wire::Reader reader(value, memory);
    std::shared_ptr<void> record = Wire::ReadRecord(reader, type);
    // A frame is left behind whole; without one, only what the reader used counts. If it got 100
    // bytes and has 60 left, the view moves by 40.
    bytes = bytes.subspan(framedSize > 0 ? framedSize : value.size() - reader.Left());
    // This comes after the last use of value, which may lie in the buffer. The swap gives the
    // memory back, where clearing would keep it.
    if (buffer.size() > KEPT_SIZE)
        std::vector<uint8_t>().swap(buffer);
    return record;
}

} // namespace

std::shared_ptr<ISerializer> Serializer::Create() { return std::make_shared<Serializer>(); }

void Serializer::Serialize(ByteStream& stream, const BaseMessage* message) const
{
    AppendTo(stream.Bytes, Wire::TypeOf(typeid(BaseMessage)), message);
}

std::shared_ptr<BaseMessage> Serializer::Deserialize(ByteStream& stream) const
{
    // A position past the end becomes an empty view, since subspan must not start beyond its span.
    std::span<const uint8_t> bytes = std::span(stream.Bytes).subspan(std::min(stream.Position, stream.Bytes.size()));
    std::shared_ptr<void> message = TakeFrom(bytes, Wire::TypeOf(typeid(BaseMessage)));
    // A throw above leaves the position as it was. With 100 bytes in the stream and 30 behind the
    // message, it becomes 70.
    stream.Position = stream.Bytes.size() - bytes.size();
    return std::static_pointer_cast<BaseMessage>(message);
}

Shared::Bytes Serializer::Write(const std::type_info& declaredClass, const void* record) const
{
    Shared::Bytes bytes;
    AppendTo(bytes.Items(), Wire::TypeOf(declaredClass), record);
    return bytes;
}

std::shared_ptr<void> Serializer::Read(const std::type_info& declaredClass, std::span<const uint8_t> bytes) const
{
    const bool isOfReplay = declaredClass == typeid(ReplayFrameList) || declaredClass == typeid(ReplayCommandList);
    return TakeFrom(bytes, Wire::TypeOf(declaredClass), isOfReplay ? MOST_MEMORY_OF_REPLAY : MOST_MEMORY);
}

} // namespace Orvel::Vesk::Serializer
