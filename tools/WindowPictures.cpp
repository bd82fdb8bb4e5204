#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Split.h"
#include "engine/device/Files.h"
#include "engine/scene/World.h"
#include "engine/ui/Box.h"
#include "engine/view/Display.h"
#include "engine/view/Picture.h"
#include "tools/ContentStudio.h"
#include "tools/PhoneScreen.h"
#include "ui/windows/BaseView.h"

using namespace Engine;

namespace {

constexpr const char* HELP =
    "window_pictures CONTENT FOLDER [--only NAME,...] [--size WIDTHxHEIGHT] [--notch PIXELS] [--designs FOLDER]\n"
    "Shows each window's template as it stands in the source of the content, without data, and writes a picture of "
    "each\n"
    "and one sheet of them all. Pictures of designs are laid beside them. NAME may be a part of the window's name.\n"
    "A notch takes so much of the screen's upper edge, and the bar at its foot two thirds of it.\n";

struct Options {
    std::string Content, Folder, Only, Designs;
    PhoneScreen Screen;
};

std::optional<Options> ReadOptions(int count, char** arguments)
{
    if (count < 3 || count % 2 == 0)
        return std::nullopt;
    Options options{arguments[1], arguments[2], {}, {}, {}};
    for (int i = 3; i < count; i += 2) {
        const std::string_view option = arguments[i];
        if (option == "--only")
            options.Only = arguments[i + 1];
        else if (option == "--designs")
            options.Designs = arguments[i + 1];
        else if (!options.Screen.Read(option, arguments[i + 1]))
            return std::nullopt;
    }
    return options;
}

/// A picture with four bytes a pixel, and rows from the bottom up.
struct Pixels {
    int Width = 0, Height = 0;
    std::vector<uint8_t> Bytes;

    Pixels(int width, int height)
        : Width(width)
        , Height(height)
        , Bytes(static_cast<size_t>(width) * height * 4, 30)
    {
    }
    explicit Pixels(const Texture& texture)
        : Width(texture.Width())
        , Height(texture.Height())
        , Bytes(PixelsOf(texture).value_or(std::vector<uint8_t>()))
    {
    }

    /// Draws another picture into an area of this one. Each pixel is the mean of those that it covers.
    void Draw(const Pixels& other, int left, int bottom, int width, int height)
    {
        if (other.Bytes.empty())
            return;
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x) {
                const int fromX = x * other.Width / width, toX = std::max(fromX + 1, (x + 1) * other.Width / width);
                const int fromY = y * other.Height / height, toY = std::max(fromY + 1, (y + 1) * other.Height / height);
                for (int part = 0; part < 3; ++part) {
                    int sum = 0;
                    for (int sy = fromY; sy < toY; ++sy)
                        for (int sx = fromX; sx < toX; ++sx)
                            sum += other.Bytes[(static_cast<size_t>(sy) * other.Width + sx) * 4 + part];
                    Bytes[(static_cast<size_t>(bottom + y) * Width + left + x) * 4 + part] =
                        static_cast<uint8_t>(sum / ((toX - fromX) * (toY - fromY)));
                }
                Bytes[(static_cast<size_t>(bottom + y) * Width + left + x) * 4 + 3] = 255;
            }
    }

    void Save(const std::string& path) const
    {
        Texture texture;
        texture.SetPixels(Width, Height, TextureFormat::Color, Bytes);
        SavePicture(texture, path);
    }
};

std::optional<Pixels> FindDesign(const std::string& folder, const std::string& view)
{
    if (!std::filesystem::is_directory(folder))
        return std::nullopt;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.path().filename() == view + ".png") {
            Texture texture;
            texture.Read(ReadFile(entry.path().string()).value_or(std::string()));
            return Pixels(texture);
        }
    return std::nullopt;
}

/// Takes a picture of a window, or gives nothing on a machine that cannot draw.
std::optional<Pixels> Photograph(World& world, const Options& options, const SceneObject& original)
{
    SceneObject& interface = Instantiate(*world.Content().LoadTemplate("UI/RootUIPanel"));
    SceneObject* panel = interface.FindChild("RootUIPanel");
    auto& back = world.Create<Box>("Back", panel);
    back.Rectangle().Stretch();
    back.SetLook(world.Content().Load<BoxLook>("UI/Looks/Night"));
    SceneObject& object = Instantiate(original, panel);
    if (auto* view = object.FindBehaviour<UISystem::BaseView>())
        view->ShowView(1000); // The window lies above the panel, on which the backdrop lies.
    for (int frame = 0; frame < 60; ++frame)
        world.Step(1.0f / 60.0f);
    // Only the last frame is seen.
    const auto display = Display::OpenHidden(options.Screen.Width, options.Screen.Height);
    std::optional<Pixels> picture;
    if (display) {
        options.Screen.Use();
        world.Step(0.0f);
        picture.emplace(*display->Picture());
    }
    interface.DestroyNow();
    return picture;
}

} // namespace

int main(int count, char** arguments)
{
    const std::optional<Options> options = ReadOptions(count, arguments);
    if (!options) {
        std::fputs(HELP, stderr);
        return 2;
    }
    ContentStudio studio(options->Content);
    World& world = studio.World;
    options->Screen.Use();
    std::filesystem::create_directories(options->Folder);
    const int height = 480, width = options->Screen.Width * height / options->Screen.Height;
    std::vector<Pixels> sheet;
    for (const auto& [path, file] : studio.Source.Packaged) {
        const std::string name = FileNameWithoutExtension(path);
        const auto isAsked = [&](std::string_view part) { return name.find(part) != std::string::npos; };
        if (path.find("/UIView/") == std::string::npos || !std::ranges::any_of(Split(options->Only, ','), isAsked))
            continue;
        const SceneObject* original = world.Content().LoadTemplate(path);
        if (!original)
            continue;
        const std::optional<Pixels> picture = Photograph(world, *options, *original);
        if (!picture)
            return 1;
        const std::optional<Pixels> design = FindDesign(options->Designs, name);
        Pixels both(picture->Width * (design ? 2 : 1), picture->Height);
        both.Draw(*picture, 0, 0, picture->Width, picture->Height);
        if (design)
            both.Draw(*design, picture->Width, 0, picture->Width, picture->Height);
        both.Save(options->Folder + "/" + name + ".png");
        Pixels small(width * (design ? 2 : 1), height);
        small.Draw(both, 0, 0, small.Width, height);
        sheet.push_back(std::move(small));
        std::puts(name.c_str());
    }
    if (sheet.empty()) {
        std::fputs("There is no such window.\n", stderr);
        return 1;
    }

    // A row is as wide as ten windows with their designs.
    const int sheetWidth = width * 20;
    std::vector<std::pair<int, int>> places;
    int left = 0, row = 0;
    for (const Pixels& small : sheet) {
        if (left + small.Width > sheetWidth) {
            left = 0;
            ++row;
        }
        places.emplace_back(left, row);
        left += small.Width + 4;
    }
    Pixels all(row == 0 ? left : sheetWidth, (row + 1) * (height + 4));
    for (size_t i = 0; i < sheet.size(); ++i)
        all.Draw(sheet[i], places[i].first, (row - places[i].second) * (height + 4), sheet[i].Width, height);
    all.Save(options->Folder + "/sheet.png");
    return 0;
}
