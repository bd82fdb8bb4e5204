#pragma once

#include <cstdint>
#include <memory>

#include "model/BaseMessage.h"
#include "model/Lookups.h"
#include "model/Members.h"

namespace Shared::Messages::Models {

namespace Attributes {

/// A value that the server keeps for a player under a name, of one of the kinds below.
struct PlayerAbstractAttribute {
    Text Name;

    virtual ~PlayerAbstractAttribute() = default;
    MEMBERS(MEMBER(Name))
};

struct StringAttribute : PlayerAbstractAttribute {
    Text Value;

    StringAttribute() = default;
    explicit StringAttribute(Text value)
        : Value(std::move(value))
    {
    }

    BUILT_FROM_MEMBERS
    MEMBERS(MEMBER(Value), MEMBERS_OF(PlayerAbstractAttribute))
};

struct NumericAttribute : PlayerAbstractAttribute {
    int32_t Value = 0;

    MEMBERS(MEMBER(Value), MEMBERS_OF(PlayerAbstractAttribute))
};

struct BooleanAttribute : PlayerAbstractAttribute {
    bool Value = false;

    MEMBERS(MEMBER(Value), MEMBERS_OF(PlayerAbstractAttribute))
};

} // namespace Attributes

/// The flags, numbers and texts that features keep for a player beside the fixed components.
struct PlayerAttributes : IPlayerSharedComponent {
    List<std::shared_ptr<Attributes::PlayerAbstractAttribute>> Values = EMPTY;

    /// Gives the attribute of this name, or null when there is none or it is of another kind:
    /// `Find<NumericAttribute>("TutorialComplete")`.
    template <class Attribute>
    std::shared_ptr<Attribute> Find(std::string_view name) const
    {
        return std::dynamic_pointer_cast<Attribute>(FindBy(Values, &Attributes::PlayerAbstractAttribute::Name, name));
    }
    void Clear() { Values.clear(); }

    MEMBERS(MEMBER(Values))
};

} // namespace Shared::Messages::Models
