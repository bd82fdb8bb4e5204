#pragma once

/// The player's own files lie where the desktop keeps those of all programs, the game's beside the program.
void UsePlayersFolders();

/// A phone on which nobody has played yet. All that is kept on it goes with this object, which outlives the world and
/// the server.
class NewPhone final {
public:
    NewPhone();
    NewPhone(const NewPhone&) = delete;
    NewPhone& operator=(const NewPhone&) = delete;
    ~NewPhone();
};
