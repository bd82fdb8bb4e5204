#pragma once

#include <cstdint>
#include <memory>

#include "model/BaseConfig.h"
#include "model/BaseMessage.h"

// Players are split into groups for tests and into segments by what they buy, each named by letters. The server does
// it; the client only carries the data.

namespace Shared::Messages::Configs {

struct GroupRange {
    int32_t Min = 0;
    int32_t Max = 0; ///< The first number that is no longer in the group.
    Text Letter;

    MEMBERS(MEMBER(Min), MEMBER(Max), MEMBER(Letter))
};

struct ABGroupingConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "ABGroupingConfig";
    List<std::shared_ptr<GroupRange>> Groups = EMPTY;

    /// Gives the group that holds the number, or null. Of several it is the one that ends first.
    std::shared_ptr<GroupRange> GetGroup(int32_t number) const
    {
        return FindBest(Groups, &GroupRange::Max, std::less<>(),
                        [number](const GroupRange& group) { return number >= group.Min && number < group.Max; });
    }

    MEMBERS(MEMBER(Groups), MEMBERS_OF(BaseConfig))
};

struct ABTestsConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "ABGroupingConfig";
    int32_t MaxTestsInHistory = 10; ///< The number of tests that a player's history keeps.

    MEMBERS(MEMBER(MaxTestsInHistory), MEMBERS_OF(BaseConfig))
};

struct RfmByAB {
    Text AbGroup;
    Text RFM;

    MEMBERS(MEMBER(AbGroup), MEMBER(RFM))
};

/// Puts the groups of a test into segments.
struct RfmAbTestConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "RfmAbTestConfig";
    bool Enabled = false;
    List<std::shared_ptr<RfmByAB>> RfmsByAB = EMPTY;

    /// Gives the first entry for the group, or null.
    std::shared_ptr<RfmByAB> GetRFM(const Text& abGroup) const { return FindBy(RfmsByAB, &RfmByAB::AbGroup, abGroup); }

    MEMBERS(MEMBER(Enabled), MEMBER(RfmsByAB), MEMBERS_OF(BaseConfig))
};

struct StartABTestRequest : BaseMessage {
    Text TestName;
    Text TestGroup;

    CATEGORY(Meta)
    MEMBERS(MEMBER(TestName), MEMBER(TestGroup), MEMBERS_OF(BaseMessage))
};
struct StartABTestResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

struct StopCurrentABTestRequest : BaseMessage {
    CATEGORY(Meta)
};
struct StopCurrentABTestResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

} // namespace Shared::Messages::Configs
