#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

class Player;
namespace UISystem {
class BaseController;
}

/// From the start of the game to its main menu, or to the first lesson of the tutorial.
void SignIn(Player& player);

/// Closes what lies over the menu; then opens each of its pages, and the windows behind their buttons.
void LookAround(Player& player, bool opensPages);
/// The window that lies over the menu, if any.
std::shared_ptr<UISystem::BaseController> TopWindow();
/// One step on the way out of the window that lies over the menu. False when there is none.
bool StepOn(Player& player);

/// From the menu by the choice of a lane through a whole match and its result, back to the menu.
void PlayMatch(Player& player);
/// From the first throw of a match to its result.
void ThrowUntilTheEnd(Player& player);
/// Pulls the ball back and lets it go when the aim is straight. False when it cannot be pulled.
bool LetBallGo(Player& player, std::string_view picture);

/// Taps, swipes and touches with two fingers at random, in the menu and in matches, and every so often finds the way
/// back to the menu. It ends with an exception where there is none, or where the counters show something else than the
/// server's file of players.
void Fidget(Player& player, int touches, uint64_t seed, const std::string& serverState);

/// Takes all lessons, and touches the menu at random between what they ask for, so many times in each. It ends with an
/// exception where a lesson leads nowhere.
void FidgetInLessons(Player& player, int touches, uint64_t seed);

/// What the menu's counters, the player's data and the server's file of players tell differently; empty when they
/// agree.
std::string FindWrongBalance(const Player& player, const std::string& serverState);

/// From the first lesson of the tutorial to the last one, the arsenal's included.
void Learn(Player& player);
