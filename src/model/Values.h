#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/List.h"
#include "engine/base/Map.h"
#include "engine/base/Text.h"

namespace Shared {

using Engine::DateTime;
using Engine::EMPTY;
using Engine::List;
using Engine::Map;
using Engine::Text;
using Engine::TimeSpan;

/// Raw bytes. They travel as they are, unlike a `List<uint8_t>`, which travels number by number.
struct Bytes : List<uint8_t> {
    using List<uint8_t>::List;
};

/// A collection that holds each value once, in the order of adding.
template <class T>
struct Set : List<T> {
    using List<T>::List;

    /// Adds the value unless it is there already, and answers whether it did.
    bool Add(T item)
    {
        if (this->Contains(item))
            return false;
        this->push_back(std::move(item));
        return true;
    }
};

/// A queue: what came first leaves first, and the front is the oldest.
template <class T>
struct Queue : List<T> {
    using List<T>::List;

    void Enqueue(T item) { this->push_back(std::move(item)); }
    /// The queue must not be empty.
    T Dequeue()
    {
        T item = std::move(this->front());
        this->erase(this->begin());
        return item;
    }
};

/// A globally unique id. Its digits stand in the order in which they are written.
struct Guid {
    std::array<uint8_t, 16> Digits{};

    /// Makes a new id, unlike any other.
    static Guid Create();

    bool IsEmpty() const { return *this == Guid(); }
    /// Gives a text such as "01234567-89ab-cdef-0123-456789abcdef".
    std::string ToString() const;
    /// Reads what `ToString` writes, in capitals too and without the hyphens.
    static std::optional<Guid> Parse(std::string_view text);

    friend bool operator==(const Guid&, const Guid&) = default;
};

} // namespace Shared

// Part of the shared records lives beside `Shared`; they are made of the same values.
namespace Orvel::Vesk {

using Engine::EMPTY;
using Engine::List;
using Engine::Map;
using Engine::Text;

} // namespace Orvel::Vesk
