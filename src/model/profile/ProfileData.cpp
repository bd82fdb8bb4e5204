/*
 * Formats name and picture messages as text, and picks and checks the fallback profile data for a
 * rating.
 */
#include "model/profile/ProfileData.h"

#include <algorithm>
#include <stdexcept>

#include "engine/base/Format.h"
#include "model/player/PlayerDataFallback.h"

namespace Shared::Messages {

std::string NickAvatarRequest::ToString() const { return Engine::Format("{0}-{1}", Nick, Avatar); }

std::string NickAvatarResponse::ToString() const { return Engine::Format("{0}-{1}-{2}", Command, Nick, Avatar); }

namespace Configs {

std::shared_ptr<Entities::PlayerDataFallback> ProfileDataFallbackConfig::GetFallbackByRating(int32_t rating) const
{
    std::shared_ptr<Entities::PlayerDataFallback> answer;
    for (const auto& fallback : PlayerDataFallbacks) {
        if (!fallback)
            continue;
        const auto& range = fallback->RatingRange;
        // The first entry that is not null is taken whatever its range, and later matches replace
        // it. With ranges 0 to 100 and 100 to 200, rating 100 gives the second and 500 the first.
        if (!answer || (range && range->Min <= rating && rating <= range->Max))
            answer = fallback;
    }
    if (!answer)
        throw std::out_of_range("There is no profile data to fall back on");
    return answer;
}

bool ProfileDataFallbackConfig::Validate() const
{
    // Null entries pass because the lookup skips them; a bad entry throws from its own Validate.
    return std::ranges::all_of(PlayerDataFallbacks,
                               [](const auto& fallback) { return !fallback || fallback->Validate(); });
}

} // namespace Configs

} // namespace Shared::Messages
