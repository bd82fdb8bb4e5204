#include <algorithm>
#include <array>
#include <cstdio>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/motion/Animator.h"
#include "engine/picture/Material.h"
#include "engine/view/Camera.h"
#include "engine/view/Display.h"
#include "engine/view/Graphics.h"
#include "engine/view/Light.h"
#include "engine/view/MeshRenderer.h"
#include "engine/view/Picture.h"
#include "tools/ContentStudio.h"

using namespace Engine;

namespace {

constexpr const char* HELP =
    "item_pictures CONTENT [NAME]\n"
    "Photographs the boxes, the bowlers, and the gear and toys of its folder Studio, and puts the pictures into the\n"
    "source of the content. Of a toy it tells where in its picture it stands. NAME may be a part of the only pictures\n"
    "to take.\n";

constexpr int SIZE = 256;
constexpr int SAMPLES = 4; ///< The pixels that are drawn for one of the picture, each way.

/// Rounds a brightness to steps that nobody sees, which take a third off the file.
uint8_t Coarse(int brightness) { return static_cast<uint8_t>(std::min((brightness + 2) / 4 * 4, 255)); }

/// Makes one pixel of many, so that edges have no stairs.
Texture Shrink(const Texture& film)
{
    const int width = film.Width() / SAMPLES, height = film.Height() / SAMPLES;
    std::vector<uint8_t> small;
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            std::array<int, 4> sum{};
            for (int i = 0; i < SAMPLES * SAMPLES; ++i) {
                const int row = y * SAMPLES + i / SAMPLES, column = x * SAMPLES + i % SAMPLES;
                const uint8_t* pixel = &film.Pixels()[4 * static_cast<size_t>(row * film.Width() + column)];
                for (size_t part = 0; part < 3; ++part)
                    sum[part] += pixel[part] * pixel[3];
                sum[3] += pixel[3];
            }
            for (size_t part = 0; part < 3; ++part)
                small.push_back(Coarse(sum[part] / std::max(sum[3], 1)));
            small.push_back(static_cast<uint8_t>(sum[3] / (SAMPLES * SAMPLES)));
        }
    Texture picture;
    picture.SetPixels(width, height, TextureFormat::Color, std::move(small));
    return picture;
}

/// A part of a picture, in pixels from its lower left corner.
struct Area {
    int Left, Foot, Right, Top;
};

/// Gives the area of what a picture shows, without the empty rows and columns around it.
Area SeenPartOf(const Texture& picture)
{
    Area seen{picture.Width(), picture.Height(), 0, 0};
    for (int y = 0; y < picture.Height(); ++y)
        for (int x = 0; x < picture.Width(); ++x)
            if (picture.Pixels()[4 * static_cast<size_t>(y * picture.Width() + x) + 3] > 0)
                seen = {std::min(seen.Left, x), std::min(seen.Foot, y), std::max(seen.Right, x + 1), y + 1};
    return seen;
}

Texture Cut(const Texture& picture, const Area& area)
{
    std::vector<uint8_t> pixels;
    for (int y = area.Foot; y < area.Top; ++y) {
        const uint8_t* row = &picture.Pixels()[4 * static_cast<size_t>(y * picture.Width())];
        pixels.insert(pixels.end(), row + 4 * area.Left, row + 4 * area.Right);
    }
    Texture cut;
    cut.SetPixels(area.Right - area.Left, area.Top - area.Foot, TextureFormat::Color, std::move(pixels));
    return cut;
}

struct Order {
    std::string Content; ///< The folder of the source.
    std::string Name; ///< Only pictures whose names hold this text are taken.
};

class Photographer final {
public:
    Photographer(World& world, const Order& order, int width = SIZE, int height = SIZE)
        : _world(world)
        , _order(order)
        , _film(std::make_shared<RenderTexture>(width * SAMPLES, height * SAMPLES))
    {
    }

    void LookThrough(Camera& camera) const { camera.Target = _film; }
    /// Gives what stands between these two texts in the paths of the files, for each picture that was asked for.
    std::vector<std::string> Ordered(const Files& files, std::string_view before, std::string_view after = "") const
    {
        std::vector<std::string> names;
        for (const auto& [path, file] : files)
            if (path.starts_with(before) && path.ends_with(after) && path.find(_order.Name) != std::string::npos)
                names.push_back(path.substr(before.size(), path.size() - before.size() - after.size()));
        return names;
    }

    std::shared_ptr<Texture> Look() const
    {
        for (int frame = 0; frame < 3; ++frame)
            _world.Step(0.1f);
        return Graphics::Read(*_film);
    }
    /// Saves a picture. The answer is false when the file cannot be written.
    bool Save(const Texture& picture, const std::string& path) const
    {
        std::puts(path.c_str());
        return SavePicture(picture, _order.Content + "/" + path);
    }
    bool Take(const std::string& path) const { return Save(Shrink(*Look()), path); }

private:
    World& _world;
    const Order& _order;
    std::shared_ptr<RenderTexture> _film;
};

/// Takes pictures of the box that opens, closed and in each of its paints.
bool TakeBoxes(ContentStudio& studio, const Photographer& photographer)
{
    const std::string PAINTS = "Assets/AssetBundles/Textures/Items/Chests/ItmTextures/";
    const std::string PICTURES = "Assets/AssetBundles/Textures/Items/Chests/ItmIcons/";
    Content& content = studio.World.Content();
    SceneObject& box = Instantiate(*content.LoadTemplate("UI/Chests/Box"));
    box.FindOnDescendants<Animator>()->SetTrigger("Stay");
    Camera& camera = *box.FindOnDescendants<Camera>();
    const Vector3 place = camera.Owner()->LocalPosition();
    camera.Owner()->SetLocalPosition({place.x, 2.9f, place.z});
    camera.FieldOfView = 22.2f; // The closed box fills the picture.
    photographer.LookThrough(camera);
    bool isWritten = true;
    for (const std::string& name : photographer.Ordered(studio.Source.Packaged, PAINTS, ".png")) {
        const auto paint = content.Load<Texture>(PAINTS + name + ".png");
        for (const char* material : {"UI/Chests/Paint", "UI/Chests/Metal"})
            content.Load<Material>(material)->SetTexture(Material::MAIN_TEXTURE, paint);
        SceneObject* own = box.FindChild("Hop/Lid/" + name);
        if (own)
            own->SetActive(true);
        isWritten &= photographer.Take(PICTURES + name + ".png");
        if (own)
            own->SetActive(false);
    }
    box.DestroyNow();
    return isWritten;
}

Light& Shine(SceneObject& set, LightKind kind, Vector3 place, float intensity, std::string_view color)
{
    auto& light = World::Current().Create<Light>("Light", &set);
    light.Owner()->SetPosition(place);
    light.Kind = kind;
    light.Intensity = intensity;
    light.Color = Color::Parse(color).value();
    light.Range = 2.6f;
    light.CastsShadows = kind == LightKind::Sun;
    if (light.CastsShadows)
        light.Owner()->SetRotation(Quaternion::FromEuler({32.0f, 28.0f, 0.0f}));
    return light;
}

/// Takes pictures of the bowlers in the light of the home page.
bool TakeBowlers(ContentStudio& studio, const Photographer& photographer)
{
    const std::string BOWLERS = "Assets/AssetBundles/Characters/", TEMPLATE = "/Character.prefab";
    const std::string PICTURES = "Assets/AssetBundles/Textures/Items/Equip/ItmIcons/";
    World& world = studio.World;
    SceneObject& set = world.Create("Set");
    Shine(set, LightKind::Sun, {}, 1.5f, "#FFE9CC");
    Shine(set, LightKind::Lamp, {-1.1f, 1.3f, 0.5f}, 14.0f, "#38A8FF");
    Shine(set, LightKind::Lamp, {1.1f, 1.3f, 0.5f}, 14.0f, "#F0389E");
    SceneObject& stage = world.Create("Stage", &set);
    stage.SetPosition({0.0f, 0.0f, -0.5f});
    stage.SetRotation(Quaternion::FromEuler({0.0f, 173.0f, 0.0f}));
    stage.SetLocalScale(Vector3::ONE * 0.9f);
    auto& camera = world.Create<Camera>("Camera", &set);
    camera.Clear = CameraClear::Color;
    camera.Background = Color::CLEAR;
    camera.FieldOfView = 8.4f; // The picture reaches from the chest to the highest hair.
    camera.Owner()->SetPosition({0.0f, 1.185f, -6.1f});
    photographer.LookThrough(camera);
    bool isWritten = true;
    for (const std::string& name : photographer.Ordered(studio.Source.Packaged, BOWLERS, TEMPLATE)) {
        SceneObject& bowler = Instantiate(*world.Content().LoadTemplate(BOWLERS + name + TEMPLATE), &stage);
        isWritten &= photographer.Take(PICTURES + name + ".png");
        bowler.DestroyNow();
    }
    set.DestroyNow();
    return isWritten;
}

/// Takes pictures of the gear in the studio. Each item fits into a cube of a metre that stands on the floor.
bool TakeGear(ContentStudio& studio, const Photographer& photographer)
{
    const std::string GEAR = "Gear/", PICTURES = "Assets/AssetBundles/Textures/Items/Equip/ItmIcons/";
    World& world = studio.World;
    SceneObject& set = world.Create("Set");
    Shine(set, LightKind::Sun, {}, 1.4f, "#FFF0DC");
    Shine(set, LightKind::Lamp, {-1.1f, 1.0f, 0.6f}, 7.0f, "#38A8FF");
    Shine(set, LightKind::Lamp, {1.1f, 1.0f, 0.6f}, 7.0f, "#F0389E");
    auto& camera = world.Create<Camera>("Camera", &set);
    camera.Clear = CameraClear::Color;
    camera.Background = Color::CLEAR;
    camera.FieldOfView = 9.6f;
    camera.Owner()->SetRotation(Quaternion::FromEuler({14.0f, 0.0f, 0.0f}));
    camera.Owner()->SetPosition(Vector3{0.0f, 0.5f, 0.0f} - camera.Owner()->Forward() * 7.0f);
    photographer.LookThrough(camera);
    bool isWritten = true;
    for (const std::string& name : photographer.Ordered(studio.Source.Studio, GEAR)) {
        SceneObject& item = Instantiate(*world.Content().LoadTemplate(GEAR + name));
        isWritten &= photographer.Take(PICTURES + name + ".png");
        item.DestroyNow();
    }
    set.DestroyNow();
    return isWritten;
}

/// Lays the ground on which toys throw their shadows.
MeshRenderer& AddGround(World& world)
{
    auto& ground = world.Create<MeshRenderer>("Ground");
    ground.Mesh = std::make_shared<Mesh>();
    ground.Mesh->Parts.emplace_back().Form = MeshForm::Floor;
    ground.Mesh->Parts[0].Size = {12.0f, 1.0f, 18.0f};
    ground.Mesh->OnLoaded();
    ground.SetSharedMaterial(std::make_shared<Material>("Lit"));
    ground.SharedMaterial()->SetColor(Material::MAIN_COLOR, Color::Parse("#B0B0B0").value());
    return ground;
}

/// Darkens what is clear in the picture of a toy by as much as the toy darkens the ground.
void AddShadow(Texture& picture, const Texture& shadedGround, const Texture& bareGround)
{
    constexpr int LEAST = 5; ///< A difference of less than this, of 255, is no shadow.
    constexpr std::array<uint8_t, 3> NIGHT{8, 8, 30};
    const auto light = [](const Texture& ground, size_t at) {
        return ground.Pixels()[at] + ground.Pixels()[at + 1] + ground.Pixels()[at + 2];
    };
    const auto isSeen = [](const Texture& shown, size_t at) { return shown.Pixels()[at + 3] > 0; };
    std::vector<uint8_t>& pixels = picture.ChangePixels();
    for (size_t i = 0; i < pixels.size(); i += 4) {
        if (isSeen(picture, i) || !isSeen(bareGround, i))
            continue;
        const int taken = 255 - 255 * light(shadedGround, i) / std::max(light(bareGround, i), 1);
        if (taken <= LEAST)
            continue;
        std::ranges::copy(NIGHT, &pixels[i]);
        pixels[i + 3] = static_cast<uint8_t>(taken);
    }
}

/// Takes pictures of the toys in a folder of the studio, from above at this angle, with their shadows. Tells for each
/// where in its picture it stands.
bool TakeToys(ContentStudio& studio, const Order& order, const std::string& folder, float degrees)
{
    constexpr int WIDTH = 960, HEIGHT = 720; ///< The picture is larger than any of the toys needs.
    constexpr float PIXELS_PER_METRE = 158.0f;
    World& world = studio.World;
    SceneObject& set = world.Create("Set");
    const Light& sun = Shine(set, LightKind::Sun, {}, 1.3f, "#FFF0DC");
    // The sun stands high, so that shadows are short.
    sun.Owner()->SetRotation(Quaternion::FromEuler({60.0f, 32.0f, 0.0f}));
    Shine(set, LightKind::Lamp, {-1.5f, 1.4f, 0.2f}, 6.0f, "#38A8FF");
    Shine(set, LightKind::Lamp, {1.5f, 1.4f, -0.6f}, 7.0f, "#F0389E");
    auto& camera = world.Create<Camera>("Camera", &set);
    camera.Clear = CameraClear::Color;
    camera.Background = Color::CLEAR;
    camera.IsOrthographic = true;
    camera.OrthographicSize = HEIGHT * 0.5f / PIXELS_PER_METRE;
    camera.Owner()->SetRotation(Quaternion::FromEuler({degrees, 0.0f, 0.0f}));
    camera.Owner()->SetPosition(Vector3{0.0f, 1.2f, 0.0f} - camera.Owner()->Forward() * 10.0f);
    const Photographer photographer(world, order, WIDTH, HEIGHT);
    photographer.LookThrough(camera);
    const Vector3 foot = camera.WorldToScreenPoint(Vector3::ZERO) / SAMPLES;

    SceneObject& ground = *AddGround(world).Owner();
    const auto bareGround = photographer.Look();
    bool isWritten = true;
    for (const std::string& name : photographer.Ordered(studio.Source.Studio, folder)) {
        SceneObject& toy = Instantiate(*world.Content().LoadTemplate(folder + name));
        const auto shadedGround = photographer.Look();
        ground.SetActive(false);
        const auto picture = photographer.Look();
        ground.SetActive(true);
        toy.DestroyNow();
        AddShadow(*picture, *shadedGround, *bareGround);
        const Texture whole = Shrink(*picture);
        const Area seen = SeenPartOf(whole);
        isWritten &= photographer.Save(Cut(whole, seen), "Assets/AssetBundles/Textures/" + folder + name + ".png");
        std::printf("    %d x %d, stands at %.0f, %.0f\n", seen.Right - seen.Left, seen.Top - seen.Foot,
                    foot.x - static_cast<float>(seen.Left), foot.y - static_cast<float>(seen.Foot));
    }
    ground.DestroyNow();
    set.DestroyNow();
    return isWritten;
}

} // namespace

int main(int count, char** arguments)
{
    if (count != 2 && count != 3) {
        std::fputs(HELP, stderr);
        return 2;
    }
    ContentStudio studio(arguments[1]);
    const auto display = Display::OpenHidden(SIZE, SIZE);
    if (!display)
        return 1;
    const Order order{arguments[1], count == 3 ? arguments[2] : ""};
    const Photographer photographer(studio.World, order);
    const bool isWritten = TakeBoxes(studio, photographer) && TakeBowlers(studio, photographer)
        && TakeGear(studio, photographer) && TakeToys(studio, order, "Road/", 36.0f)
        && TakeToys(studio, order, "Towers/", 14.0f) && TakeToys(studio, order, "Look/", 14.0f);
    return isWritten ? 0 : 1;
}
