/*
 * Turns the parts of a timer's remaining time into localized text, where the larger units choose
 * the pattern. `ShortWithDays` hands over to `Short` on the last day, so days are dropped only
 * when there are none.
 */
#include "screens/system/CountdownText.h"

#include "core/data/Localization.h"
#include "core/data/VocabularyKeys.h"
#include "foundation/GameTimer.h"

using Client::Localization;

namespace UISystem::CountdownText {

std::string Short(const GameTimerExtention& left)
{
    // With 0 hours, 41 minutes and 7 seconds left, the hours would say nothing and the seconds are
    // shown; from 1 hour on it is the other way round.
    return left.HoursLeft < 1 ? Localization::Format("CommonTimerMinutesSeconds", left.MinutesLeft, left.SecondsLeft)
                              : Localization::Format(Client::Vocabulary::COMMON_TIMER_HOURS_MINUTES_LOC_KEY,
                                                     left.HoursLeft, left.MinutesLeft);
}

std::string ShortWithDays(const GameTimerExtention& left)
{
    return left.DaysLeft < 1 ? Short(left) : Localization::Format("OfferTimerDaysHours", left.DaysLeft, left.HoursLeft);
}

std::string Long(const GameTimerExtention& left)
{
    return left.DaysLeft < 1
        ? Localization::Format(Client::Vocabulary::COMMON_TIME_HOURS_MIN_SEC_LOC_KEY, left.HoursLeft, left.MinutesLeft,
                               left.SecondsLeft)
        : Localization::Format("OfferTimerDaysHoursMin", left.DaysLeft, left.HoursLeft, left.MinutesLeft);
}

} // namespace UISystem::CountdownText
