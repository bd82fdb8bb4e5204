#pragma once

#include <cstdint>
#include <memory>
#include <random>

#include "wire/RecordType.h"

/// Makes records with everything that their members can hold: edges of numbers, absent, empty and long texts, and any
/// class of a family.
class RandomRecord final {
public:
    explicit RandomRecord(uint32_t seed)
        : _random(seed)
    {
    }

    std::shared_ptr<void> Make(const Wire::RecordType& type);

private:
    void FillRecord(const Wire::RecordType& type, void* record);
    void FillValue(const Wire::ValueType& type, void* value);
    void FillItems(const Wire::ValueType& type, void* container);

    uint64_t Number();
    std::string Characters();
    bool Chance(int oneIn) { return _random() % oneIn == 0; }

    std::mt19937 _random;
    int _depth = 0;
    bool _readable = false; ///< Whether texts are dates.
};
