#pragma once

#include "tools/tour/Player.h"

namespace Gameplay {
class TouchControl;
}

/// Somebody new to the game who does what it asks for, and nothing else. A picture is taken of each thing it says.
class Pupil final {
public:
    explicit Pupil(Player& player)
        : _player(player)
    {
    }

    /// One step. False when nothing is asked for.
    bool GoOn();
    /// Until the game has noted that the player has come on. What the menu's lessons are about comes in boxes.
    void TakeLesson();

private:
    /// Comes back to the menu after hours, and opens a box that waits there.
    void OpenBox();
    bool TapLight();
    bool FollowCoach();
    /// Where the lesson's one pad is to be pushed for the pin: -1 to 1.
    float Aim(const Gameplay::TouchControl& pad);
    bool PressWhatIsOffered();

    Player& _player;
};
