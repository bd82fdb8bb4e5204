#pragma once

namespace Engine {
class Display;
class World;
}

/// Runs frame after frame at the application's pace, until somebody asks to quit. Without a display nobody sees them.
void RunFrames(Engine::World& world, Engine::Display* display);

/// Runs so many seconds of game time as fast as it can.
void SkipSeconds(Engine::World& world, float seconds);
