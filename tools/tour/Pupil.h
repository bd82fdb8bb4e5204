#pragma once

#include <functional>

#include "tools/tour/Player.h"

/// A new player who does what the game asks for, and nothing else. A picture is taken of each thing that the game says.
class Pupil final {
public:
    explicit Pupil(Player& player)
        : _player(player)
    {
    }

    /// Takes one step. The answer is false when nothing is asked for.
    bool GoOn();
    /// Goes on until the game has noted that the player has come on, or until `isEnough` says so. The items that the
    /// menu's lessons are about come in boxes.
    void TakeLesson(const std::function<bool()>& isEnough = [] { return false; });

private:
    /// Comes back to the menu after hours, and opens a box that waits there.
    void OpenBox();
    bool TapLight();
    bool FollowCoach();
    /// Watches the hand, and then draws the finger along the same way.
    void DoAs(Engine::SceneObject& hand);
    bool PressWhatIsOffered();

    Player& _player;
};
