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

/// Plays without a screen, by fingers alone: what something else covers cannot be pressed. Whatever does not come, or
/// cannot be reached, ends the tour with an exception that says so.
class Player final {
public:
    /// Pictures are written into the album's folder, numbered. Without an album nobody takes any.
    Player(Engine::World& world, std::string album);

    Engine::World& World() const { return _world; }

    // --- Time: as fast as the machine can

    static constexpr float FRAME = 1.0f / 30.0f;

    void Wait(float seconds);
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

    /// Something that the player can press now, by its object's name or by what stands on it. Null when there is none.
    Engine::Control* Find(std::string_view nameOrText) const;
    static bool CanReach(const Engine::Control& control) { return FindPlace(control).has_value(); }
    /// Waits until it can be pressed.
    void Tap(std::string_view nameOrText);
    void Tap(const Engine::Control& control);
    void Tap(Engine::Vector2 place);
    /// From one place to another, where the finger stays until it is lifted.
    void Drag(Engine::Vector2 from, Engine::Vector2 to);
    void Lift();

    // --- What it costs the processor, drawing aside

    /// Prints them, the dearest first.
    void TellDearestFrames(size_t count) const;

    // --- Pictures

    /// Takes the picture of a station. Without it there are none.
    std::function<void(std::string_view name)> Photograph;
    /// Another screen, to which the window is pulled for a second picture of each, and then back.
    std::optional<std::pair<int, int>> PulledTo;
    /// After so many seconds, in which all comes to rest.
    void TakePicture(std::string_view name, float rest = 0.0f);
    /// The same, but only once for each name.
    void See(std::string_view name, float rest = 0.0f);
    bool HasSeen(std::string_view name) const { return _seen.contains(name); }
    /// Says so when what is open is laid out or set in every frame, long after it came to rest.
    void TellUnrest(std::string_view name);

private:
    struct Frame {
        double Milliseconds;
        size_t Press; ///< the last one before it, and how many frames ago that was
        size_t Since;
    };

    void Draw(std::string_view name);
    /// Where a finger meets nothing else. Nothing while it cannot be used.
    static std::optional<Engine::Vector2> FindPlace(const Engine::Control& control);

    Engine::World& _world;
    const std::string _album;
    int _pictures = 0;
    std::vector<Frame> _frames;
    std::vector<std::string> _pressed{"the start"};
    size_t _pressedIn = 0; ///< the number of that frame
    std::set<std::string, std::less<>> _seen;
};
