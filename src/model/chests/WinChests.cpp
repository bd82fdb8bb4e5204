/*
 * Works out when a won chest opens and what opening it early costs, and checks the configuration
 * that such chests are drawn from. The start moment drives both: without it there is no open date
 * and the price is the full one.
 */
#include "model/chests/WinChests.h"

#include <algorithm>
#include <cmath>
#include <string_view>

#include "engine/base/TypeName.h"

namespace Shared::Messages {

std::optional<int32_t> WinChest::OpenDate() const
{
    if (!StartTimestamp)
        return std::nullopt;
    return static_cast<int32_t>(int64_t{*StartTimestamp} + UnlockTimeInSeconds);
}

bool WinChest::Opened(int32_t currentTime) const
{
    const auto openDate = OpenDate();
    return State == WinChestState::UnlockStarted && openDate && currentTime >= *openDate;
}

uint64_t WinChest::GetUnlockPrice(int32_t currentTime) const
{
    if (!StartTimestamp)
        return static_cast<uint64_t>(std::max(OpenPrice, 0));
    if (ChestUnlockTimeInSeconds <= 0)
        return 0;
    // Time that had run before this unlock was started counts as well.
    const int64_t elapsed = int64_t{currentTime} - *StartTimestamp + ChestUnlockTimeInSeconds - UnlockTimeInSeconds;
    // The cap keeps an overdue unlock at a price of 0. With a full time of 3600, 1800 left at the
    // start, a price of 100 and 900 seconds run, `elapsed` is 2700, `left` is 0.25 and the answer
    // is 25.
    const int64_t counted = std::min<int64_t>(elapsed, ChestUnlockTimeInSeconds);
    const float left = 1.0f - static_cast<float>(counted) / static_cast<float>(ChestUnlockTimeInSeconds);
    return static_cast<uint64_t>(std::round(std::max(left * static_cast<float>(OpenPrice), 0.0f)));
}

namespace Configs {

namespace {

void AddName(std::string& names, WinChestGrade grade)
{
    if (!names.empty())
        names += ',';
    names += Engine::EnumName(grade);
}

} // namespace

bool WinChestsConfig::IsValid(IConfigProvider&, std::string& errorMessage)
{
    errorMessage.clear();
    std::string missing;
    for (const WinChestGrade grade : {WinChestGrade::Rare, WinChestGrade::Common, WinChestGrade::Nooby})
        if (!FindBy(ChestTemplates, &WinChestTemplate::Grade, grade))
            AddName(missing, grade);
    // Missing grades end the check here, so weights are looked at once all three grades are
    // present.
    if (!missing.empty()) {
        errorMessage = "Add grades to ChestTemplates: " + missing;
        return false;
    }

    std::string neverDrawn;
    // `Nooby` may have no weight, and null entries are passed over.
    for (const auto& chest : ChestTemplates)
        if (chest && chest->Grade != WinChestGrade::Nooby && chest->Weight < 1)
            AddName(neverDrawn, chest->Grade);
    if (!neverDrawn.empty())
        errorMessage = "Add weights to grades in ChestTemplates: " + neverDrawn;
    return neverDrawn.empty();
}

} // namespace Configs
} // namespace Shared::Messages
