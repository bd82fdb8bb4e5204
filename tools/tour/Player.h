#pragma once

#include <chrono>
#include <functional>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/World.h"
#include "engine/ui/Control.h"

/// Plays without a screen, by fingers alone: a control that something else covers cannot be pressed. When a thing does
/// not come, or cannot be reached, the tour ends with an exception that says so.
class Player final {
public:
    /// Takes the folder of the album, into which numbered pictures are written. Without an album there are no pictures.
    Player(Engine::World& world, std::string album);

    Engine::World& World() const { return _world; }

    // --- Time, which runs as fast as the machine can

    static constexpr float FRAME = 1.0f / 30.0f;

    void Wait(float seconds);
    /// Lets the hours pass that a box takes to open.
    void PassHours();
    template <class Condition>
    void WaitFor(std::string_view what, Condition isDone)
    {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
        while (!isDone()) {
            if (std::chrono::steady_clock::now() > end)
                GiveUp(what, "never came");
            Wait(FRAME);
        }
    }
    [[noreturn]] static void GiveUp(std::string_view what, std::string_view trouble);

    // --- Fingers

    /// Finds a control that the player can press now, by its object's name or by the text on it, or gives null when
    /// there is none.
    Engine::Control* Find(std::string_view nameOrText) const;
    static bool CanReach(const Engine::Control& control) { return FindPlace(control).has_value(); }
    /// Waits until a control can be pressed, and taps it.
    void Tap(std::string_view nameOrText);
    void Tap(const Engine::Control& control);
    void Tap(Engine::Vector2 place);
    /// Drags a finger from one place to another, where it stays until it is lifted.
    void Drag(Engine::Vector2 from, Engine::Vector2 to);
    void Lift();

    // --- The processor time of frames, without drawing

    /// Prints the frames that took longest, the longest first.
    void TellDearestFrames(size_t count) const;

    // --- Pictures

    /// Takes the picture of a station. Without this function there are none.
    std::function<void(std::string_view name)> Photograph;
    /// The size of another screen, to which the window is pulled for a second picture of each station, and then back.
    std::optional<std::pair<int, int>> PulledTo;
    /// Takes a picture after `rest` seconds, in which everything comes to rest.
    void TakePicture(std::string_view name, float rest = 0.0f);
    /// Takes a picture, but only once for each name.
    void See(std::string_view name, float rest = 0.0f);
    bool HasSeen(std::string_view name) const { return _seen.contains(name); }
    /// Reports open windows that are laid out or set in every frame, long after they came to rest.
    void TellUnrest(std::string_view name);

private:
    struct Frame {
        double Milliseconds;
        /// The number of the last press before the frame. The next value tells how many frames ago it was.
        size_t Press;
        size_t Since;
    };

    void Draw(std::string_view name);
    /// Finds a place where a finger touches nothing but the control. The answer is empty while the control cannot be
    /// used.
    static std::optional<Engine::Vector2> FindPlace(const Engine::Control& control);

    Engine::World& _world;
    const std::string _album;
    int _pictures = 0;
    std::vector<Frame> _frames;
    std::vector<std::string> _pressed{"the start"};
    size_t _pressedIn = 0; ///< The number of the frame of the last press.
    std::set<std::string, std::less<>> _seen;
};
