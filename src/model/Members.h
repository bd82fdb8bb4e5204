#pragma once

// A record lists its members once, in the order in which they travel. That one list writes and reads the binary format,
// fills records from JSON and configuration attributes, prints them, and makes random ones for tests:
//
//     struct StartMatchRequest : BaseMessage {
//         bool WithBots = false;
//         int32_t RoomID = 0;
//         MEMBERS(MEMBER(WithBots), MEMBER(RoomID), MEMBERS_OF(BaseMessage))
//     };
//
// A member that is not listed does not travel. The list is a template: it costs nothing until it is used.

/// Travels as a map from member names to values.
#define MEMBERS(...)                                       \
    template <class Visitor, class Self>                   \
    static void Members(Visitor& visitor, Self& self)      \
    {                                                      \
        static_cast<void>(self), static_cast<void>(visitor); \
        __VA_ARGS__;                                       \
    }

/// Travels as an array: element i is member i.
#define MEMBERS_BY_INDEX(...)               \
    static constexpr bool BY_INDEX = true;  \
    MEMBERS(__VA_ARGS__)

#define MEMBER(name) visitor(#name, self.name)

/// Written with the value that the function `name()` gives at that moment; passed over when read.
#define COMPUTED(name) visitor.Computed(#name, [&self] { return self.name(); })

/// The members of the base class, at this place.
#define MEMBERS_OF(Base) Base::Members(visitor, self)

/// Put in a class whose reader first collects the members and then constructs the object from them. To the client it
/// makes no other difference than that the class's own defaults must be those of that construction.
#define BUILT_FROM_MEMBERS static constexpr bool BUILT_LAST = true;
