#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/motion/RegisterMotion.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/scene/Content.h"
#include "engine/scene/ObjectFile.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RegisterUi.h"
#include "engine/ui/Screen.h"
#include "engine/view/Camera.h"
#include "engine/view/Display.h"
#include "engine/view/MeshRenderer.h"
#include "engine/view/RegisterView.h"

/// Gives each test a world in which nothing is drawn, with a camera 10 m behind its middle. A metre is a tenth of the
/// picture's height.
struct WorldTest : testing::Test {
    static constexpr int SIZE = 200;

    Engine::World World;
    Engine::MemoryContent Files;
    std::vector<std::string> Logged;
    Engine::Camera* Eye = nullptr;

    WorldTest()
    {
        using namespace Engine;
        Clock::Reset();
        Log::SetSink([this](const std::string& message, const std::string&, LogType) { Logged.push_back(message); });
        RegisterMotion(World.Classes());
        RegisterUi(World.Classes());
        RegisterView(World.Classes());
        World.Content().SetSource(&Files);
        Screen::SetSize(SIZE, SIZE);
        Eye = &AddCamera("Eye");
    }
    ~WorldTest() override { Engine::Log::SetSink({}); }

    Engine::Camera& AddCamera(std::string name)
    {
        auto& camera = World.Create<Engine::Camera>(std::move(name));
        camera.Owner()->SetPosition({0.0f, 0.0f, -10.0f});
        camera.IsOrthographic = true;
        camera.Clear = Engine::CameraClear::Color;
        camera.Background = Engine::Color::BLACK;
        return camera;
    }
    void Frame(float seconds = 0.02f) { World.Step(seconds); }
};

/// Gives each test a world that is drawn without a screen.
struct PictureTest : WorldTest {
    std::unique_ptr<Engine::Display> Display = Engine::Display::OpenHidden(SIZE, SIZE);

    void SetUp() override { ASSERT_TRUE(Display) << testing::PrintToString(Logged); }

    static std::shared_ptr<Engine::Mesh> BoxOf(Engine::Vector3 size)
    {
        auto mesh = std::make_shared<Engine::Mesh>();
        mesh->Parts.emplace_back().Size = size;
        mesh->OnLoaded();
        return mesh;
    }

    /// Adds a plain square on the plane z = 0, facing the camera.
    Engine::MeshRenderer& AddSquare(Engine::Vector2 place, float size, Engine::Color color)
    {
        using namespace Engine;
        auto& renderer = World.Create<MeshRenderer>("Square");
        renderer.Mesh = BoxOf({size, size, 0.01f});
        renderer.Owner()->SetPosition(place);
        renderer.SetSharedMaterial(std::make_shared<Material>("Unlit"));
        renderer.SharedMaterial()->SetColor(Material::MAIN_COLOR, color);
        return renderer;
    }

    /// Draws another frame, and gives the colour at this place of the plane z = 0.
    Engine::Color At(Engine::Vector2 place)
    {
        Frame();
        return Of(*Display->Picture(), {place.x / 10.0f + 0.5f, place.y / 10.0f + 0.5f});
    }
    static Engine::Color Of(const Engine::Texture& picture, Engine::Vector2 share)
    {
        const auto x = static_cast<size_t>(share.x * static_cast<float>(picture.Width()));
        const auto y = static_cast<size_t>(share.y * static_cast<float>(picture.Height()));
        const uint8_t* pixel = &picture.Pixels()[(y * static_cast<size_t>(picture.Width()) + x) * 4];
        return Engine::Color::FromBytes(pixel[0], pixel[1], pixel[2], pixel[3]);
    }
};

/// Gives the colour that is near this one as a word that tests can compare.
inline std::string Word(Engine::Color color)
{
    constexpr std::pair<const char*, Engine::Color> WORDS[] = {
        {"black", {0, 0, 0}}, {"white", {1, 1, 1}},   {"red", {1, 0, 0}},           {"green", {0, 1, 0}},
        {"blue", {0, 0, 1}},  {"magenta", {1, 0, 1}}, {"gray", {0.5f, 0.5f, 0.5f}}, {"dark red", {0.5f, 0, 0}},
    };
    for (const auto& [word, exact] : WORDS) {
        const Engine::Color away = color - exact;
        if (std::max({std::abs(away.r), std::abs(away.g), std::abs(away.b)}) < 0.08f)
            return word;
    }
    return color.ToHtml();
}
