#pragma once

#include <cstdint>
#include <initializer_list>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "wire/RecordType.h"

// Which records travel. Each family of records has one source in wire/families with a table, one row a class:
//
//     #include "model/quests/QuestMessages.h"
//     #include "wire/families/Families.h"
//
//     using namespace Shared::Messages::Quests;
//
//     Wire::Rows Wire::QuestTypes()
//     {
//         static constexpr Row ROWS[] = {
//             Coded<QuestBase, QuestBase>(0), // the root itself
//             Coded<QuestBase, Quest>(1),
//             Message<GetQuestsRequest>(47),  // Coded<BaseMessage, ...>
//             Config<QuestsConfig>(22),       // Coded<BaseConfig, ...>
//             Record<QuestDelta>(),           // no code: travels only as a member of others
//         };
//         return ROWS;
//     }
//
// and is named in Families.h and Families.cpp beside it. A class of two families has two rows with a code.
// Enumerations, lists and the like need no row. The source includes the whole declaration of every record that its own
// records point to.

namespace Shared::Messages {
struct BaseMessage;
namespace Configs {
struct BaseConfig;
}
} // namespace Shared::Messages

namespace Wire {

/// One row of a family's table.
struct Row {
    void (*Register)(int32_t code);
    int32_t Code;
    const RecordType* Type;
    const RecordType* Root; ///< The root of the family that the code belongs to, or null.
};
using Rows = std::span<const Row>;

namespace Detail {

void AddMember(RecordType& record, std::string_view name, const ValueType& type, std::ptrdiff_t offset,
               std::shared_ptr<void> (*compute)(const void*));
void FinishRecord(RecordType& record);
void AddCase(RecordType& root, RecordType::Case added, const std::type_info& exactClass);

/// Visits a member list and makes a table of it.
template <class T>
struct MemberCollector {
    RecordType& Record;
    const T& Sample;

    template <class M>
    void operator()(const char* name, const M& member)
    {
        const auto offset = reinterpret_cast<const char*>(&member) - reinterpret_cast<const char*>(&Sample);
        AddMember(Record, name, VALUE<M>, offset, nullptr);
    }

    template <class Function>
    void Computed(const char* name, Function)
    {
        using Result = std::invoke_result_t<Function, const T&>;
        using M = std::conditional_t<std::is_same_v<Result, std::string>, Engine::Text, std::remove_cvref_t<Result>>;
        AddMember(Record, name, VALUE<M>, 0, [](const void* record) -> std::shared_ptr<void> {
            return std::make_shared<M>(Function()(*static_cast<const T*>(record)));
        });
    }
};

template <class T>
void RegisterRecord()
{
    RecordType& record = RECORD<T>;
    if (record.FullName)
        return;
    record.FullName = &Engine::FullTypeName<T>();
    record.Class = &typeid(T);
    record.Size = sizeof(T);
    record.ByIndex = requires { T::BY_INDEX; };
    record.BuiltLast = requires { T::BUILT_LAST; };
    record.Create = []() -> std::shared_ptr<void> { return std::make_shared<T>(); };
    if constexpr (requires(T& value) { value.OnAfterDeserialize(); })
        record.AfterReading = [](void* value) { static_cast<T*>(value)->OnAfterDeserialize(); };

    const T sample{};
    MemberCollector<T> collector{record, sample};
    T::Members(collector, sample);
    FinishRecord(record);
}

template <class Root, class T>
void RegisterCase(int32_t code)
{
    static_assert(std::is_base_of_v<Root, T> && std::is_polymorphic_v<Root>);
    RecordType::Case added{.Code = code, .Type = &RECORD<T>};
    if constexpr (!std::is_same_v<Root, T>) {
        RegisterRecord<T>();
        // Finds where the root lies within the object.
        const T sample{};
        added.RootOffset =
            reinterpret_cast<const char*>(static_cast<const Root*>(&sample)) - reinterpret_cast<const char*>(&sample);
    }
    RECORD<Root>.FullName = &Engine::FullTypeName<Root>();
    RECORD<Root>.Class = &typeid(Root);
    RECORD<Root>.ClassOf = [](const void* root) -> const std::type_info& {
        return typeid(*static_cast<const Root*>(root));
    };
    AddCase(RECORD<Root>, added, typeid(T));
}

} // namespace Detail

/// Makes the row of a class without a code.
template <class T>
constexpr Row Record()
{
    return {[](int32_t) { Detail::RegisterRecord<T>(); }, 0, &RECORD<T>, nullptr};
}

/// Makes the row of a class with a code in the family of `Root`. Under the root's own code another value of the family
/// travels.
template <class Root, class T>
constexpr Row Coded(int32_t code)
{
    return {&Detail::RegisterCase<Root, T>, code, &RECORD<T>, &RECORD<Root>};
}

/// Reserves a code in the family of `Root` for an interface, a class of no objects: reading it fails.
template <class Root>
constexpr Row Reserved(int32_t code)
{
    return {[](int32_t reserved) {
                Detail::AddCase(RECORD<Root>, {.Code = reserved, .Type = &RECORD<void>}, typeid(void));
            },
            code, &RECORD<void>, &RECORD<Root>};
}

template <class T>
constexpr Row Message(int32_t code)
{
    return Coded<Shared::Messages::BaseMessage, T>(code);
}

template <class T>
constexpr Row Config(int32_t code)
{
    return Coded<Shared::Messages::Configs::BaseConfig, T>(code);
}

} // namespace Wire
