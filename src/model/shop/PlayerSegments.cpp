#include "model/shop/PlayerSegments.h"

#include "model/Lookups.h"

namespace Shared::Messages::SpecialOffer {

std::shared_ptr<RFMSegmentValue> RFMSegmentValues::FindSegment(float value) const
{
    if (const auto reached = FindGreatest(Segments, &RFMSegmentValue::Threshold,
                                          [&](const RFMSegmentValue& band) { return band.Threshold <= value; }))
        return reached;
    std::shared_ptr<RFMSegmentValue> lowest;
    for (const auto& band : Segments)
        if (band && (!lowest || band->Threshold <= lowest->Threshold))
            lowest = band;
    return lowest;
}

std::tuple<RFMConfig::Band, RFMConfig::Band, RFMConfig::Band> RFMConfig::GetRFM(int32_t recency, float frequency,
                                                                                uint64_t monetize) const
{
    const auto find = [](const Bands& bands, float value) { return bands ? bands->FindSegment(value) : nullptr; };
    return {find(Recency, static_cast<float>(recency)), find(Frequency, frequency),
            find(Monetize, static_cast<float>(static_cast<double>(monetize)))};
}

std::shared_ptr<UserSegmentValue> RFMConfig::GetPlayerUserIndex(std::string_view rfmIndex) const
{
    return UserSegments ? FindBy(UserSegments->Segments, &UserSegmentValue::FRMIndex, rfmIndex) : nullptr;
}

} // namespace Shared::Messages::SpecialOffer
