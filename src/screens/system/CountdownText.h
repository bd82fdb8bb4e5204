#pragma once

#include <string>

class GameTimerExtention;

/// These functions write the time that a timer has left in the player's language.
namespace UISystem::CountdownText {

/// Writes "5h 42m", and in the last hour "41m 7s". Whole days are left out.
std::string Short(const GameTimerExtention& left);
/// Writes "2d 5h", and on the last day the short form.
std::string ShortWithDays(const GameTimerExtention& left);
/// Writes "2d 5h 40m", and on the last day "21h 14m 9s".
std::string Long(const GameTimerExtention& left);

} // namespace UISystem::CountdownText
