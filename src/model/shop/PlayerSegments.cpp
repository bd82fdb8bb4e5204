/*
 * Turns a player's three purchase measures into bands, and finished band letters into a user
 * segment, leaving it to the caller to join the letters between the two lookups.
 */
#include "model/shop/PlayerSegments.h"

#include "model/Lookups.h"

namespace Shared::Messages::SpecialOffer {

std::shared_ptr<RFMSegmentValue> RFMSegmentValues::FindSegment(float value) const
{
    // With thresholds 1, 5 and 10, the value 7 reaches 1 and 5 and gets the band of 5. The value
    // 0.5 reaches none, so the second search, open to every band, gives the band of 1.
    const auto isReached = [&](const RFMSegmentValue& band) { return band.Threshold <= value; };
    const auto isThere = [](const RFMSegmentValue&) { return true; };
    const auto reached = FindBest(Segments, &RFMSegmentValue::Threshold, std::greater<>(), isReached);
    return reached ? reached : FindBest(Segments, &RFMSegmentValue::Threshold, std::less_equal<>(), isThere);
}

std::tuple<RFMConfig::Band, RFMConfig::Band, RFMConfig::Band> RFMConfig::GetRFM(int32_t recency, float frequency,
                                                                                uint64_t monetize) const
{
    // A measure without a band list gives null in its place, and the other two are still looked
    // up.
    const auto find = [](const Bands& bands, float value) { return bands ? bands->FindSegment(value) : nullptr; };
    return {find(Recency, static_cast<float>(recency)), find(Frequency, frequency),
            find(Monetize, static_cast<float>(static_cast<double>(monetize)))};
}

std::shared_ptr<UserSegmentValue> RFMConfig::GetPlayerUserIndex(std::string_view rfmIndex) const
{
    return UserSegments ? FindBy(UserSegments->Segments, &UserSegmentValue::FRMIndex, rfmIndex) : nullptr;
}

} // namespace Shared::Messages::SpecialOffer
