#pragma once

#include <string>
#include <typeindex>
#include <typeinfo>
#include <unordered_map>
#include <vector>

#include "wire/RecordType.h"

namespace Wire {

/// Every class that travels. Made on first use, by any thread, and never changed.
class Registry final {
public:
    static const Registry& Instance();

    /// Classes with members, family by family in the order of the tables.
    const std::vector<const RecordType*>& Records() const { return _records; }
    /// Roots of families with codes.
    const std::vector<const RecordType*>& Families() const { return _families; }

    /// A class with members, or the root of a family; null for others.
    const RecordType* FindRecord(const std::type_info& type) const;

private:
    /// A fault in the tables ends the program.
    Registry() noexcept;

    std::vector<const RecordType*> _records;
    std::vector<const RecordType*> _families;
    std::unordered_map<std::type_index, const RecordType*> _recordOfClass;
};

/// What people call a class: "Quest", or "ShortPlayerData::PlayerRackspotState" for one declared inside another.
std::string ShortName(const RecordType& record);

/// A type of member in short: "i32", "list(obj(Quest))", "union(BaseEntity)".
std::string KindName(const ValueType& type);

/// How every class travels, a line each, to hold against a server. Columns, parted by tabs: class; family or -; its
/// code there or -; map or array; whether a reader makes the object first or last; members in the order in which they
/// are written.
std::vector<std::string> FormatLines();

} // namespace Wire
