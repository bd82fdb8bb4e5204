#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Format.h"
#include "model/Members.h"
#include "wire/Codec.h"
#include "wire/Family.h"

// These records belong to no game. They show things that real ones show only here and there.

namespace Samples {

using namespace Shared;

/// A record with a member of every plain kind.
template <class T>
struct One {
    T Value{};

    MEMBERS(MEMBER(Value))
};

struct Animal {
    Text Name;

    virtual ~Animal() = default;
    MEMBERS(MEMBER(Name))
};
struct Cat : Animal {
    int32_t Lives = 9;

    MEMBERS(MEMBER(Lives), MEMBERS_OF(Animal))
};
/// This class has no code in the family.
struct Lion : Cat { };

struct Point {
    int32_t X = 1;
    int32_t Y = 2;

    int32_t Sum() const { return X + Y; }
    MEMBERS(MEMBER(X), COMPUTED(Sum), MEMBER(Y))
};
struct Pair {
    float Key = 0;
    float Value = 0;

    NEVER_NULL
    MEMBERS(MEMBER(Key), MEMBER(Value))
};
struct Row {
    int32_t First = 1;
    int32_t Second = 2;
    bool Finished = false;

    void OnAfterDeserialize() { Finished = true; }
    MEMBERS_BY_INDEX(MEMBER(First), MEMBER(Second))
};
struct LongNamed {
    bool LastCooldownCalculationTimestamp = false;

    MEMBERS(MEMBER(LastCooldownCalculationTimestamp))
};
/// A record that holds itself, to any depth.
struct Chain {
    std::shared_ptr<Chain> Next;

    MEMBERS(MEMBER(Next))
};

} // namespace Samples

inline std::string Hex(std::span<const uint8_t> bytes)
{
    constexpr char DIGITS[] = "0123456789abcdef";
    std::string text;
    for (const uint8_t byte : bytes) {
        if (!text.empty())
            text += ' ';
        text += DIGITS[byte >> 4];
        text += DIGITS[byte & 15];
    }
    return text;
}

/// Reads bytes from hexadecimal digits. Blanks do not matter, and a text in quotes stands for its characters.
inline std::vector<uint8_t> FromHex(std::string_view text)
{
    std::vector<uint8_t> bytes;
    for (size_t i = 0; i < text.size();) {
        if (text[i] == ' ') {
            ++i;
        } else if (text[i] == '"') {
            for (++i; text[i] != '"'; ++i)
                bytes.push_back(static_cast<uint8_t>(text[i]));
            ++i;
        } else {
            bytes.push_back(static_cast<uint8_t>(std::stoi(std::string(text.substr(i, 2)), nullptr, 16)));
            i += 2;
        }
    }
    return bytes;
}

inline std::vector<uint8_t> Written(const Wire::RecordType& type, const void* record)
{
    Wire::Writer writer;
    Wire::WriteRecord(writer, type, record);
    return writer.Joined();
}

/// Gives the table of a sample, which no family lists.
template <class T>
const Wire::RecordType& Table()
{
    Wire::Record<T>().Register(0);
    return Wire::RECORD<T>;
}

template <class T>
std::shared_ptr<T> ReadFrom(const std::vector<uint8_t>& bytes, const Wire::RecordType& type = Table<T>())
{
    Wire::Reader reader(bytes);
    auto record = std::static_pointer_cast<T>(Wire::ReadRecord(reader, type));
    EXPECT_EQ(reader.Left(), 0u) << "the reader stands behind the value";
    return record;
}

/// Gives the error that a reader reports for these bytes, or an empty text when it reads them.
inline std::string ErrorOf(const std::vector<uint8_t>& bytes, const Wire::RecordType& type)
{
    try {
        Wire::Reader reader(bytes);
        Wire::ReadRecord(reader, type);
        return "";
    } catch (const Wire::SerializationError& error) {
        return error.what();
    }
}
