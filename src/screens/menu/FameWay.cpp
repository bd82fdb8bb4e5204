#include "screens/menu/FameWay.h"

#include <algorithm>

#include "model/fame/FameLevels.h"

using namespace Shared::Messages::Configs;

namespace UISystem {

FameWay FameWay::Find(const FameLevelConfig& config, int64_t followers)
{
    FameWay way;
    way.Level = config.GetFameLevel(followers);
    if (!way.Level && !config.FameLevels.empty())
        way.Level = config.FameLevels.front();
    if (!way.Level)
        return way;
    way.NextLevel = config.GetNextFameLevel(way.Level);
    const auto count = static_cast<int32_t>(std::min<int64_t>(followers, INT32_MAX));
    const auto step = way.Level->GetFameStep(count);
    way.NextStep = way.Level->GetNextFameStep(count);
    way.From = step ? step->Followers : way.Level->Followers;
    way.To = way.NextStep ? way.NextStep->Followers : way.NextLevel->Followers;
    return way;
}

float FameWay::ProgressOf(int64_t followers) const
{
    if (To <= From)
        return 1.0f;
    return std::clamp(static_cast<float>(followers - From) / static_cast<float>(To - From), 0.0f, 1.0f);
}

} // namespace UISystem
