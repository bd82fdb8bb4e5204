/*
 * Puts each regular file below the shader folder to use and expects that nothing was logged. The
 * text of a file decides how: graphic() puts its material on an image, surface() on a box with a
 * camera before it, and anything else is blitted at once. One world step follows the loop, and the
 * log is compared only after the world and the display are gone, so messages from their closing
 * count too.
 */
#include <filesystem>

#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/scene/Content.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/view/Camera.h"
#include "engine/view/Display.h"
#include "engine/view/Graphics.h"
#include "engine/view/MeshRenderer.h"
#include "tests/content/ContentFolder.h"

using namespace Engine;

namespace {

void ShowBox(World& world, const std::string& name, const std::shared_ptr<Material>& material)
{
    auto& box = world.Create<MeshRenderer>(name);
    box.Mesh = std::make_shared<Mesh>();
    box.Mesh->OnLoaded();
    box.SetSharedMaterial(material);
    world.Create<Camera>("Camera").Owner()->SetPosition({0.0f, 0.0f, -2.0f});
}

} // namespace

TEST(Shaders, AllOfTheContentArePrograms)
{
    std::vector<std::string> logged;
    Log::SetSink([&](const std::string& message, const std::string&, LogType) { logged.push_back(message); });
    {
        World world;
        ContentFolder files;
        world.Content().SetSource(&files);
        const auto display = Display::OpenHidden(64, 64);
        ASSERT_TRUE(display);
        SceneObject& canvas = *world.Create<Canvas>("Canvas").Owner();
        int count = 0;
        const std::filesystem::path folder = "content/BuiltIn/shaders";
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
            if (!entry.is_regular_file())
                continue;
            ++count;
            const auto path = std::filesystem::relative(entry.path(), folder);
            // The name is the path below the folder without its extension, with forward slashes on
            // every platform: effects/Glow.glsl would become effects/Glow.
            const std::string name = (path.parent_path() / path.stem()).generic_string();
            const auto material = std::make_shared<Material>(name);
            EXPECT_TRUE(Graphics::HasShader(name)) << name;
            // Shaders for graphics and for bodies ask for their ordinary look.
            const std::string text = ReadFile(entry.path().string()).value();
            // Tested first, so a text that contains both words is shown as an image.
            if (text.find("graphic()") != text.npos)
                world.Create<Image>(name, &canvas).SetMaterial(material);
            else if (text.find("surface()") != text.npos)
                ShowBox(world, name, material);
            else
                Graphics::Blit(Texture(4, 4), *Graphics::Temporary(8, 8), material.get());
        }
        // Without this, an empty folder would pass the test.
        EXPECT_GT(count, 0);
        world.Step(0.01f);
    }
    Log::SetSink({});
    EXPECT_EQ(logged, std::vector<std::string>());
}
