/*
 * Finds a pack of special offers by its id, with the default pack as fallback.
 */
#include "core/data/DisplayData.h"

namespace Client {

std::shared_ptr<SpecialOfferData> SpecialOfferDatas::GetPackData(std::string_view packID) const
{
    std::shared_ptr<SpecialOfferData> found;
    std::shared_ptr<SpecialOfferData> fallback;
    for (const auto& pack : PackData) {
        // Asking for DEFAULT_PACK_ID itself ends here, with the same result.
        if (pack && pack->PackID == packID)
            found = pack;
        else if (pack && pack->PackID == SpecialOfferData::DEFAULT_PACK_ID)
            fallback = pack;
    }
    return found ? found : fallback;
}

} // namespace Client
