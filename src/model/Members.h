#pragma once

#include "model/Values.h"

// A record lists its members once, in the order in which they travel. That one list writes and reads the binary format,
// fills records from configuration attributes, prints them, compares them, and makes random ones for tests:
//
//     struct StartMatchRequest : BaseMessage {
//         bool WithBots = false;
//         int32_t RoomID = 0;
//
//         CATEGORY(Match)
//         MEMBERS(MEMBER(WithBots), MEMBER(RoomID), MEMBERS_OF(BaseMessage))
//     };
//     struct StartMatchResponse : BaseMessage {
//         RESPONSE(StartMatchResponse)
//         Text RoomUid;
//         std::shared_ptr<Configs::RoomGame> Room;
//
//         MEMBERS(MEMBER(RoomUid), MEMBER(Room), MEMBERS_OF(BaseMessage))
//     };
//     struct RoomsConfig : BaseConfig {
//         List<std::shared_ptr<RoomGame>> RoomsGame = EMPTY;
//
//         MEMBERS(MEMBER(RoomsGame), MEMBERS_OF(BaseConfig))
//     };
//
// A member that is not listed does not travel. What a new record holds is what a reader leaves where a member is
// missing. The list is a template: it costs nothing until it is used. A record without a list of its own has that of
// its base. A record with a function `void OnAfterDeserialize()` is told so when all its members have been read.
//
// Members are numbers, enumerations, `Text`, `Bytes`, `DateTime`, `TimeSpan`, `Guid`, shared pointers to records,
// records of numbers as values, and `List`, `Set`, `Queue`, `Map` and `std::optional` of these. A shared pointer to the
// root of a family (`BaseEntity`, `QuestBase`) travels with the code of the object's own class; the root needs a
// virtual destructor. An enumeration needs nothing: its values' names are known (engine/base/TypeName.h). A class
// declared inside another says `using DeclaredIn = Outer;`.
//
// Every record that travels has its row in wire/families, with its code when it belongs to a family with codes.

/// A record with this list travels as a map from member names to values.
#define MEMBERS(...)                                                                                                   \
    template <class Visitor, class Self>                                                                               \
    static void Members(Visitor& visitor, Self& self)                                                                  \
    {                                                                                                                  \
        static_cast<void>(self), static_cast<void>(visitor);                                                           \
        __VA_ARGS__;                                                                                                   \
    }

/// A record with this list travels as an array: element i is member i.
#define MEMBERS_BY_INDEX(...)                                                                                          \
    static constexpr bool BY_INDEX = true;                                                                             \
    MEMBERS(__VA_ARGS__)

#define MEMBER(name) visitor(#name, self.name)

/// This member is written with the value that the function `name()` gives at that moment, and passed over when read.
#define COMPUTED(name) visitor.Computed(#name, [](const auto& record) { return record.name(); })

/// Puts the members of the base class at this place of the list.
#define MEMBERS_OF(Base) Base::Members(visitor, self)

/// Marks a class whose reader first collects the members and then constructs the object from them. To the client it
/// makes no other difference than that the class's own defaults must be those of that construction.
#define BUILT_FROM_MEMBERS static constexpr bool BUILT_LAST = true;

/// Marks a record that stands in its owner by value and for which nil is an error. Other records held by value take nil
/// as a new record.
#define NEVER_NULL static constexpr bool IS_NEVER_NULL = true;

/// Marks a record that is known by its place in a list: where the server sends an empty one, the others stay where they
/// are. From all other lists the client drops what is empty.
#define KNOWN_BY_PLACE static constexpr bool IS_KNOWN_BY_PLACE = true;
