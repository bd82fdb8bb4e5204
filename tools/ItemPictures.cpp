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
    "item_pictures CONTENT\n"
    "Photographs the boxes and the bowlers, and puts the pictures that stand for them on cards and buttons into the\n"
    "source of the content; then what stands beside the road of fame.\n";

constexpr int SIZE = 256;
constexpr int SAMPLES = 4; ///< pixels drawn for one of the picture, each way

/// One pixel for many, so that edges have no stairs.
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
                small.push_back(static_cast<uint8_t>(sum[part] / std::max(sum[3], 1)));
            small.push_back(static_cast<uint8_t>(sum[3] / (SAMPLES * SAMPLES)));
        }
    Texture picture;
    picture.SetPixels(width, height, TextureFormat::Color, std::move(small));
    return picture;
}

/// Without the empty rows and columns around it.
Texture Trim(const Texture& picture)
{
    int left = picture.Width(), right = 0, foot = picture.Height(), top = 0;
    const auto pixel = [&](int x, int y) {
        return &picture.Pixels()[4 * static_cast<size_t>(y * picture.Width() + x)];
    };
    for (int y = 0; y < picture.Height(); ++y)
        for (int x = 0; x < picture.Width(); ++x)
            if (pixel(x, y)[3] > 0) {
                left = std::min(left, x);
                right = std::max(right, x + 1);
                foot = std::min(foot, y);
                top = std::max(top, y + 1);
            }
    std::vector<uint8_t> seen;
    for (int y = foot; y < top; ++y)
        seen.insert(seen.end(), pixel(left, y), pixel(left, y) + 4 * (right - left));
    Texture trimmed;
    trimmed.SetPixels(right - left, top - foot, TextureFormat::Color, std::move(seen));
    return trimmed;
}

class Photographer final {
public:
    Photographer(World& world, std::string folder, int width = SIZE, int height = SIZE)
        : _world(world)
        , _folder(std::move(folder))
        , _film(std::make_shared<RenderTexture>(width * SAMPLES, height * SAMPLES))
    {
    }

    void LookThrough(Camera& camera) const { camera.Target = _film; }

    std::shared_ptr<Texture> Look() const
    {
        for (int frame = 0; frame < 3; ++frame)
            _world.Step(0.1f);
        return Graphics::Read(*_film);
    }
    /// False when the file cannot be written.
    bool Save(const Texture& picture, const std::string& path) const
    {
        std::puts(path.c_str());
        return SavePicture(picture, _folder + "/" + path);
    }
    bool Take(const std::string& path) const { return Save(Shrink(*Look()), path); }

private:
    World& _world;
    std::string _folder;
    std::shared_ptr<RenderTexture> _film;
};

/// The box that opens, closed and in each of its paints.
bool TakeBoxes(ContentStudio& studio, const Photographer& photographer)
{
    constexpr std::string_view PAINTS = "Assets/AssetBundles/Textures/Items/Chests/ItmTextures/";
    constexpr std::string_view PICTURES = "Assets/AssetBundles/Textures/Items/Chests/ItmIcons/";
    Content& content = studio.World.Content();
    SceneObject& box = Instantiate(*content.LoadTemplate("UI/Chests/Box"));
    box.FindOnDescendants<Animator>()->SetTrigger("Stay");
    Camera& camera = *box.FindOnDescendants<Camera>();
    const Vector3 place = camera.Owner()->LocalPosition();
    camera.Owner()->SetLocalPosition({place.x, 2.9f, place.z});
    camera.FieldOfView = 22.2f; // the closed box fills the picture
    photographer.LookThrough(camera);
    bool isWritten = true;
    for (const auto& [path, file] : studio.Source.Packaged) {
        if (!path.starts_with(PAINTS))
            continue;
        for (const char* material : {"UI/Chests/Paint", "UI/Chests/Metal"})
            content.Load<Material>(material)->SetTexture(Material::MAIN_TEXTURE, content.Load<Texture>(path));
        const std::string name = path.substr(PAINTS.size());
        SceneObject* own = box.FindChild("Hop/Lid/" + name.substr(0, name.rfind('.')));
        if (own)
            own->SetActive(true);
        isWritten &= photographer.Take(std::string(PICTURES) + name);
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

/// The bowlers in the light of the home page.
bool TakeBowlers(ContentStudio& studio, const Photographer& photographer)
{
    constexpr std::string_view BOWLERS = "Assets/AssetBundles/Characters/";
    constexpr std::string_view TEMPLATE = "/Character.prefab";
    constexpr std::string_view PICTURES = "Assets/AssetBundles/Textures/Items/Equip/ItmIcons/";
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
    camera.FieldOfView = 8.4f; // from the chest to the highest hair
    camera.Owner()->SetPosition({0.0f, 1.185f, -6.1f});
    photographer.LookThrough(camera);
    bool isWritten = true;
    for (const auto& [path, file] : studio.Source.Packaged) {
        if (!path.starts_with(BOWLERS) || !path.ends_with(TEMPLATE))
            continue;
        SceneObject& bowler = Instantiate(*world.Content().LoadTemplate(path), &stage);
        const std::string name = path.substr(BOWLERS.size(), path.size() - BOWLERS.size() - TEMPLATE.size());
        isWritten &= photographer.Take(std::string(PICTURES) + name + ".png");
        bowler.DestroyNow();
    }
    set.DestroyNow();
    return isWritten;
}

/// Toys seen from above, with the shadows that they throw on whatever ground the road lies.
bool TakeRoadside(ContentStudio& studio, const std::string& folder)
{
    constexpr std::string_view TOYS = "Assets/AssetBundles/Prefabs/Roadside/";
    constexpr std::string_view PICTURES = "Assets/AssetBundles/Textures/Road/";
    constexpr int WIDTH = 480, HEIGHT = 720; ///< more than any of them needs
    constexpr float PIXELS_PER_METRE = 158.0f;
    World& world = studio.World;
    SceneObject& set = world.Create("Set");
    const Light& sun = Shine(set, LightKind::Sun, {}, 1.3f, "#FFF0DC");
    sun.Owner()->SetRotation(Quaternion::FromEuler({60.0f, 32.0f, 0.0f})); // for short shadows
    Shine(set, LightKind::Lamp, {-1.5f, 1.4f, 0.2f}, 6.0f, "#38A8FF");
    Shine(set, LightKind::Lamp, {1.5f, 1.4f, -0.6f}, 7.0f, "#F0389E");
    auto& camera = world.Create<Camera>("Camera");
    camera.Clear = CameraClear::Color;
    camera.Background = Color::CLEAR;
    camera.IsOrthographic = true;
    camera.OrthographicSize = HEIGHT * 0.5f / PIXELS_PER_METRE;
    camera.Owner()->SetRotation(Quaternion::FromEuler({36.0f, 0.0f, 0.0f}));
    camera.Owner()->SetPosition(Vector3{0.0f, 0.6f, 0.0f} - camera.Owner()->Forward() * 10.0f);
    const Photographer photographer(world, folder, WIDTH, HEIGHT);
    photographer.LookThrough(camera);

    auto& ground = world.Create<MeshRenderer>("Ground");
    ground.Mesh = std::make_shared<Mesh>();
    ground.Mesh->Parts.emplace_back().Form = MeshForm::Floor;
    ground.Mesh->Parts[0].Size = {9.0f, 1.0f, 18.0f};
    ground.Mesh->OnLoaded();
    ground.SetSharedMaterial(std::make_shared<Material>("Lit"));
    ground.SharedMaterial()->SetColor(Material::MAIN_COLOR, Color::Parse("#B0B0B0").value());
    const auto bare = photographer.Look();
    const auto light = [](const Texture& picture, size_t at) {
        return picture.Pixels()[at] + picture.Pixels()[at + 1] + picture.Pixels()[at + 2];
    };
    bool isWritten = true;
    for (const auto& [path, file] : studio.Source.Packaged) {
        if (!path.starts_with(TOYS))
            continue;
        SceneObject& toys = Instantiate(*world.Content().LoadTemplate(path));
        const auto shaded = photographer.Look();
        ground.Owner()->SetActive(false);
        const auto picture = photographer.Look();
        ground.Owner()->SetActive(true);
        toys.DestroyNow();
        std::vector<uint8_t>& pixels = picture->ChangePixels();
        for (size_t i = 0; i < pixels.size(); i += 4) {
            const int share = 255 * light(*shaded, i) / std::max(light(*bare, i), 1);
            if (pixels[i + 3] == 0 && share < 250) {
                pixels[i] = pixels[i + 1] = 8;
                pixels[i + 2] = 30;
                pixels[i + 3] = static_cast<uint8_t>(255 - share);
            }
        }
        const std::string name = path.substr(TOYS.size(), path.find('.') - TOYS.size());
        isWritten &= photographer.Save(Trim(Shrink(*picture)), std::string(PICTURES) + name + ".png");
    }
    return isWritten;
}

} // namespace

int main(int count, char** arguments)
{
    if (count != 2) {
        std::fputs(HELP, stderr);
        return 2;
    }
    ContentStudio studio(arguments[1]);
    const auto display = Display::OpenHidden(SIZE, SIZE);
    if (!display)
        return 1;
    const Photographer photographer(studio.World, arguments[1]);
    const bool isWritten =
        TakeBoxes(studio, photographer) && TakeBowlers(studio, photographer) && TakeRoadside(studio, arguments[1]);
    return isWritten ? 0 : 1;
}
