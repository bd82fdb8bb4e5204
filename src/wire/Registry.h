#pragma once

#include <string>
#include <typeindex>
#include <typeinfo>
#include <unordered_map>
#include <vector>

#include "wire/RecordType.h"

namespace Wire {

/// Knows every class that travels. It is made on first use, by any thread, and never changes.
class Registry final {
public:
    static const Registry& Instance();

    /// Gives the classes with members, family by family in the order of the tables.
    const std::vector<const RecordType*>& Records() const { return _records; }
    /// Gives the roots of the families with codes.
    const std::vector<const RecordType*>& Families() const { return _families; }

    /// Finds a class with members, or the root of a family. The answer is null for others.
    const RecordType* FindRecord(const std::type_info& type) const;

private:
    /// A fault in the tables ends the program.
    Registry() noexcept;

    std::vector<const RecordType*> _records;
    std::vector<const RecordType*> _families;
    std::unordered_map<std::type_index, const RecordType*> _recordOfClass;
};

/// Gives the name that people call a class by: "Quest", or "ShortPlayerData::PlayerRackspotState" for one declared
/// inside another.
std::string ShortName(const RecordType& record);

/// Gives a type of member in short: "i32", "list(obj(Quest))", "union(BaseEntity)".
std::string KindName(const ValueType& type);

/// Tells how every class travels, a line each, to hold against a server. The columns, parted by tabs, are: class;
/// family or -; its code there or -; map or array; whether a reader makes the object first or last; members in the
/// order in which they are written.
std::vector<std::string> FormatLines();

} // namespace Wire
