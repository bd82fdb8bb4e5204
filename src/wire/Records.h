#pragma once

#include <memory>
#include <string>
#include <typeinfo>

#include "wire/RecordType.h"

// More uses of the member lists, beside travelling. Only the members that travel count.

namespace Wire {

bool AreEqual(const RecordType& type, const void* a, const void* b);
std::string ToText(const RecordType& type, const void* record);
std::shared_ptr<void> Copy(const RecordType& type, const void* record);
std::string DropEmptyRecords(const ValueType& type, void* value);

/// Gives the table of a class that travels. Throws a `SerializationError` for others.
const RecordType& TypeOf(const std::type_info& type);

/// Answers whether all members are equal, those of nested records too. Null equals null.
template <class T>
bool AreEqual(const T* a, const T* b)
{
    return AreEqual(TypeOf(typeid(T)), a, b);
}

/// Gives a text for people: `Quest{Id: "a1", State: Active, Rewards: [1, 2]}`.
template <class T>
std::string ToText(const T& record)
{
    return ToText(TypeOf(typeid(T)), &record);
}

/// Makes a copy that shares nothing with the record.
template <class T>
std::shared_ptr<T> Copy(const T& record)
{
    return std::static_pointer_cast<T>(Copy(TypeOf(typeid(T)), &record));
}

/// Takes the empty records out of all lists in a value, such as a shared record or a list of them, and gives the lists'
/// names: "SeasonVersion.RewardLine, PlayerSharedQuests.Quests". A server that is newer than the client sends some: the
/// client knows nothing of their classes.
template <class T>
std::string DropEmptyRecords(T& value)
{
    return DropEmptyRecords(VALUE<T>, &value);
}

} // namespace Wire
