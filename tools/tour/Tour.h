#pragma once

class Player;

/// From the start of the game to its main menu.
void SignIn(Player& player);

/// Closes what lies over the menu; then opens each of its pages, and the windows behind their buttons.
void LookAround(Player& player, bool opensPages);

/// From the menu by the choice of a lane through a whole match and its result, back to the menu.
void PlayMatch(Player& player);
