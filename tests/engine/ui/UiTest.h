/*
 * Builds a world with one canvas for tests of the user interface and steps it by hand. The clock,
 * the touches and the screen size are static and outlive a test, so the constructor sets them anew
 * each time. It then registers the classes and creates the root. A touch is put into the input
 * first, and the frame after it lets the world react.
 */
#pragma once

#include <string>
#include <vector>

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/scene/Content.h"
#include "engine/scene/ObjectFile.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Input.h"
#include "engine/ui/RegisterUi.h"
#include "engine/ui/Screen.h"
#include "engine/ui/UserInterface.h"

/// Gives each test a screen of 1000 by 2000 pixels, a canvas on it, and one finger.
struct UiTest : testing::Test {
    Engine::World World;
    Engine::MemoryContent Files;
    std::vector<std::string> Logged;
    Engine::SceneObject* Root = nullptr;

    UiTest()
    {
        using namespace Engine;
        Clock::Reset();
        Input::Reset();
        Screen::SetSize(1000, 2000);
        Log::SetSink([this](const std::string& message, const std::string&, LogType) { Logged.push_back(message); });
        RegisterUi(World.Classes());
        World.Content().SetSource(&Files);
        Root = World.Create<Canvas>("Root").Owner();
    }
    // The sink holds a pointer to this fixture, so it has to go before Logged does.
    ~UiTest() override { Engine::Log::SetSink({}); }

    Engine::SceneObject& Read(std::string_view json) { return *Engine::ReadObject(json, "test", *Root); }
    void Frame(int count = 1)
    {
        for (int i = 0; i < count; ++i)
            World.Step(0.02f);
    }

    /// Makes an object with this area: its lower left corner and its size, in pixels.
    template <class T = Engine::Image>
    T& Make(std::string name, Engine::Rect place, Engine::SceneObject* parent = nullptr)
    {
        auto& made = World.Create<T>(std::move(name), parent ? parent : Root);
        Engine::Rectangle& rectangle = Engine::Rectangle::Of(*made.Owner());
        // With anchors and pivot at zero, the anchored position is the lower left corner counted
        // from that of the parent, and the size delta is the whole size.
        rectangle.SetAnchors({}, {});
        rectangle.SetPivot({});
        rectangle.SetAnchoredPosition(place.Min());
        rectangle.SetSizeDelta(place.Size());
        return made;
    }

    void Press(Engine::Vector2 place)
    {
        Engine::Input::BeginTouch(1, place);
        Frame();
    }
    void Move(Engine::Vector2 place)
    {
        Engine::Input::MoveTouch(1, place);
        Frame();
    }
    void Lift()
    {
        Engine::Input::EndTouch(1);
        Frame();
    }
    void Tap(Engine::Vector2 place)
    {
        Press(place);
        Lift();
    }
};
