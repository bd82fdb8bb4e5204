#pragma once

#include <functional>

#include "tools/tour/Player.h"

/// Somebody new to the game who does what it asks for, and nothing else. A picture is taken of each thing it says.
class Pupil final {
public:
    explicit Pupil(Player& player)
        : _player(player)
    {
    }

    /// One step. False when nothing is asked for.
    bool GoOn();
    /// Until the game has noted that the player has come on, or it is enough. What the menu's lessons are about comes
    /// in boxes.
    void TakeLesson(const std::function<bool()>& isEnough = [] { return false; });

private:
    /// Comes back to the menu after hours, and opens a box that waits there.
    void OpenBox();
    bool TapLight();
    bool FollowCoach();
    /// Watches it, then draws the finger along the same way.
    void DoAs(Engine::SceneObject& hand);
    bool PressWhatIsOffered();

    Player& _player;
};
