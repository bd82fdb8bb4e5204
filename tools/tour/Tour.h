#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

class Player;
namespace UISystem {
class BaseController;
}

/// Goes from the start of the game to its main menu, or to the first lesson of the tutorial.
void SignIn(Player& player);

/// Closes all windows over the menu, and then opens each of its pages, and the windows behind their buttons.
void LookAround(Player& player, bool opensPages);
/// Gives the window that lies over the menu, or null.
std::shared_ptr<UISystem::BaseController> TopWindow();
/// Takes one step on the way out of the window that lies over the menu. The answer is false when there is none.
bool StepOn(Player& player);

/// Goes from the menu by the choice of a lane through a whole match and its result, back to the menu.
void PlayMatch(Player& player);
/// Plays from the first throw of a match to its result.
void ThrowUntilTheEnd(Player& player);
/// Pulls the ball back and lets it go when the aim has swung away from straight by this angle in degrees. The answer is
/// false when the ball cannot be pulled.
bool LetBallGo(Player& player, std::string_view picture, float aside = 0.0f);

/// Taps, swipes and touches with two fingers at random, in the menu and in matches, and every so often finds the way
/// back to the menu. It ends with an exception where there is none, or where the counters show something else than the
/// server's file of players.
void Fidget(Player& player, int touches, uint64_t seed, const std::string& serverState);

/// Takes all lessons, and between what they ask for touches the menu at random, `touches` times in each. It ends with
/// an exception where a lesson leads nowhere.
void FidgetInLessons(Player& player, int touches, uint64_t seed);

/// Tells where the menu's counters, the player's data and the server's file of players differ. The text is empty when
/// they agree.
std::string FindWrongBalance(const Player& player, const std::string& serverState);

/// Goes from the first lesson of the tutorial to the last one, the arsenal's included.
void Learn(Player& player);
