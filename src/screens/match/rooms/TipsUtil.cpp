#include "screens/match/rooms/TipsUtil.h"

#include <array>

#include "engine/base/Random.h"
#include "foundation/Director.h"

namespace UISystem {

namespace {

constexpr auto TIPS = std::to_array<const char*>({
    "Careful! The more you pull the ball back, the faster the aiming pointer goes.",
    "Cool throws gain you Likes and new Followers that skill up your Fame level.",
    "The maximum score possible for each match is 90.",
    "Remember, you can change the ball’s Spin during your turn.",
    "Strike will get you 10 points plus a number of pins in the next two shots.",
    "Spare will get you 10 points plus a number of pins in the next shot.",
    "Oh, who’s coming in. Wait! We gotta get the camera ready.",
    "Stay ready and you don’t have to get ready!",
    "Fans are waiting for you. Bring your A-game!",
    "The first indoor bowling lanes were built in New York City in 1840.",
    "There was a time when professional bowling was one of the most popular sports on television.",
});

} // namespace

void TipsUtil::StartTips(float interval)
{
    Director::Instance().GlobalScheduler().ScheduleUpdate({*this, &TipsUtil::UpdateTipsText},
                                                          interval > 0.0f ? interval : TIPS_CHANGE_TIME);
    UpdateTipsText();
}

void TipsUtil::StopTips() { Director::Instance().GlobalScheduler().Unschedule({*this, &TipsUtil::UpdateTipsText}); }

void TipsUtil::UpdateTipsText() { NewTipChoosen.Raise(Engine::Random::Shared().Pick(TIPS)); }

} // namespace UISystem
