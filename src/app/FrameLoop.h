#pragma once

#include <functional>

namespace Engine {
class Display;
class World;
} // namespace Engine

/// Runs frame after frame at the application's pace, until somebody asks to quit. Without a display the frames are not
/// seen.
void RunFrames(Engine::World& world, Engine::Display* display);

/// Runs this many seconds of game time as fast as it can.
void SkipSeconds(Engine::World& world, float seconds);

/// Runs frames until `isDone` says so, as disk and server take their own time. The answer is false when two minutes
/// were not enough.
bool RunFramesUntil(Engine::World& world, const std::function<bool()>& isDone);
