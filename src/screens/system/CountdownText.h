#pragma once

#include <string>

class GameTimerExtention;

/// The time that a timer has left, as screens write it in the player's language.
namespace UISystem::CountdownText {

/// "5h 42m", in the last hour "41m 7s". Whole days are left out.
std::string Short(const GameTimerExtention& left);
/// The same with days: "2d 5h".
std::string ShortWithDays(const GameTimerExtention& left);
/// "2d 5h 40m", on the last day "21h 14m 9s".
std::string Long(const GameTimerExtention& left);

} // namespace UISystem::CountdownText
