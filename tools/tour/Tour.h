#pragma once

#include <string_view>

class Player;

/// From the start of the game to its main menu, or to the first lesson of the tutorial.
void SignIn(Player& player);

/// Closes what lies over the menu; then opens each of its pages, and the windows behind their buttons.
void LookAround(Player& player, bool opensPages);
/// One step on the way out of the window that lies over the menu. False when there is none.
bool StepOn(Player& player);

/// From the menu by the choice of a lane through a whole match and its result, back to the menu.
void PlayMatch(Player& player);
/// From the first throw of a match to its result.
void ThrowUntilTheEnd(Player& player);
/// Pulls the ball back and lets it go when the aim is straight. False when it cannot be pulled.
bool LetBallGo(Player& player, std::string_view picture);

/// From the first lesson of the tutorial to the last one, the arsenal's included.
void Learn(Player& player);
