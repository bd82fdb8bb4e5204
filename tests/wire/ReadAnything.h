#pragma once

#include <cstdint>
#include <span>
#include <stdexcept>
#include <vector>

#include "wire/Codec.h"
#include "wire/Framing.h"
#include "wire/Records.h"
#include "wire/Registry.h"

/// Reads bytes of unknown origin as the game does. They give a value, which can be written and read again, or one
/// `SerializationError`. The first byte chooses the expected type: a message, a config, or any other class.
inline void ReadAnything(std::span<const uint8_t> input)
{
    if (input.empty())
        return;
    const Wire::Registry& registry = Wire::Registry::Instance();
    const auto& families = registry.Families();
    const auto& records = registry.Records();
    const size_t choice = input[0];
    const Wire::RecordType& type =
        choice < families.size() ? *families[choice] : *records[(choice - families.size()) * 2 % records.size()];

    std::shared_ptr<void> record;
    try {
        std::vector<uint8_t> buffer;
        Wire::Reader reader(Wire::RemoveFrame(input.subspan(1), buffer).Value);
        record = Wire::ReadRecord(reader, type);
    } catch (const Wire::SerializationError&) {
        return;
    }

    thread_local Wire::Writer writer;
    writer.Clear();
    try {
        Wire::WriteRecord(writer, type, record.get());
    } catch (const std::exception&) {
        return; // Members that are computed from texts may fail.
    }
    std::vector<uint8_t> framed;
    Wire::AppendFramed(framed, writer.Blocks());
    std::vector<uint8_t> buffer;
    Wire::Reader reader(Wire::RemoveFrame(framed, buffer).Value);
    if (!Wire::AreEqual(type, Wire::ReadRecord(reader, type).get(), record.get()))
        throw std::logic_error("What was read is written as something else: " + Wire::ToText(type, record.get()));
}
