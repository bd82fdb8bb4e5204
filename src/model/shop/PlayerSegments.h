#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <tuple>

#include "model/BaseConfig.h"
#include "model/Members.h"

namespace Shared::Messages::SpecialOffer {

/// One band of a score and the letter that stands for it.
struct RFMSegmentValue {
    Text Letter = "A";
    float Threshold = 1.0f;

    MEMBERS(MEMBER(Letter), MEMBER(Threshold))
};

struct RFMSegmentValues {
    List<std::shared_ptr<RFMSegmentValue>> Segments = EMPTY;

    /// Gives the highest band that the value reaches, or else the lowest one. The answer is null only when there is
    /// none.
    std::shared_ptr<RFMSegmentValue> FindSegment(float value) const;

    MEMBERS(MEMBER(Segments))
};

struct UserSegmentValue {
    Text FRMIndex = "A"; ///< The letters of the segment.
    int32_t Segment = 0;

    MEMBERS(MEMBER(FRMIndex), MEMBER(Segment))
};

struct UserSegmentValues {
    List<std::shared_ptr<UserSegmentValue>> Segments = EMPTY;

    MEMBERS(MEMBER(Segments))
};

/// How the server groups players by recency, frequency and value of their purchases.
struct RFMConfig : Configs::BaseConfig {
    static constexpr std::string_view SECTION_NAME = "RFMConfig";
    using Bands = std::shared_ptr<RFMSegmentValues>;
    using Band = std::shared_ptr<RFMSegmentValue>;

    Bands Recency = std::make_shared<RFMSegmentValues>();
    Bands Frequency = std::make_shared<RFMSegmentValues>();
    Bands Monetize = std::make_shared<RFMSegmentValues>();
    std::shared_ptr<UserSegmentValues> UserSegments = std::make_shared<UserSegmentValues>();

    RFMConfig() { ConfigTarget = Configs::ConfigTarget::ServerOnly; }
    std::tuple<Band, Band, Band> GetRFM(int32_t recency, float frequency, uint64_t monetize) const;
    std::shared_ptr<UserSegmentValue> GetPlayerUserIndex(std::string_view rfmIndex) const;

    MEMBERS(MEMBER(Recency), MEMBER(Frequency), MEMBER(Monetize), MEMBER(UserSegments), MEMBERS_OF(BaseConfig))
};

} // namespace Shared::Messages::SpecialOffer
