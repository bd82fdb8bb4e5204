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
#include "engine/view/Picture.h"
#include "tools/ContentStudio.h"

using namespace Engine;

namespace {

constexpr const char* HELP =
    "item_pictures CONTENT\n"
    "Photographs the boxes and the bowlers, and puts the pictures that stand for them on cards and buttons into the\n"
    "source of the content.\n";

constexpr int SIZE = 256;
constexpr int SAMPLES = 4; ///< pixels drawn for one of the picture, each way

/// One pixel for many, so that edges have no stairs.
Texture Shrink(const std::vector<uint8_t>& pixels)
{
    std::vector<uint8_t> small;
    for (int y = 0; y < SIZE; ++y)
        for (int x = 0; x < SIZE; ++x) {
            std::array<int, 4> sum{};
            for (int i = 0; i < SAMPLES * SAMPLES; ++i) {
                const int row = y * SAMPLES + i / SAMPLES, column = x * SAMPLES + i % SAMPLES;
                const uint8_t* pixel = &pixels[4 * static_cast<size_t>(row * SIZE * SAMPLES + column)];
                for (size_t part = 0; part < 3; ++part)
                    sum[part] += pixel[part] * pixel[3];
                sum[3] += pixel[3];
            }
            for (size_t part = 0; part < 3; ++part)
                small.push_back(static_cast<uint8_t>(sum[part] / std::max(sum[3], 1)));
            small.push_back(static_cast<uint8_t>(sum[3] / (SAMPLES * SAMPLES)));
        }
    Texture picture;
    picture.SetPixels(SIZE, SIZE, TextureFormat::Color, std::move(small));
    return picture;
}

class Photographer final {
public:
    Photographer(World& world, std::string folder)
        : _world(world)
        , _folder(std::move(folder))
    {
    }

    void LookThrough(Camera& camera) const { camera.Target = _film; }

    /// False when the file cannot be written.
    bool Take(const std::string& path) const
    {
        for (int frame = 0; frame < 3; ++frame)
            _world.Step(0.1f);
        std::puts(path.c_str());
        return SavePicture(Shrink(Graphics::Read(*_film)->Pixels()), _folder + "/" + path);
    }

private:
    World& _world;
    std::string _folder;
    std::shared_ptr<RenderTexture> _film = std::make_shared<RenderTexture>(SIZE * SAMPLES, SIZE* SAMPLES);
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

void Shine(World& world, LightKind kind, Vector3 place, float intensity, std::string_view color)
{
    auto& light = world.Create<Light>("Light");
    light.Owner()->SetPosition(place);
    light.Kind = kind;
    light.Intensity = intensity;
    light.Color = Color::Parse(color).value();
    light.Range = 2.6f;
    light.CastsShadows = kind == LightKind::Sun;
    if (light.CastsShadows)
        light.Owner()->SetRotation(Quaternion::FromEuler({32.0f, 28.0f, 0.0f}));
}

/// The bowlers in the light of the home page.
bool TakeBowlers(ContentStudio& studio, const Photographer& photographer)
{
    constexpr std::string_view BOWLERS = "Assets/AssetBundles/Characters/";
    constexpr std::string_view TEMPLATE = "/Character.prefab";
    constexpr std::string_view PICTURES = "Assets/AssetBundles/Textures/Items/Equip/ItmIcons/";
    World& world = studio.World;
    Shine(world, LightKind::Sun, {}, 1.5f, "#FFE9CC");
    Shine(world, LightKind::Lamp, {-1.1f, 1.3f, 0.5f}, 14.0f, "#38A8FF");
    Shine(world, LightKind::Lamp, {1.1f, 1.3f, 0.5f}, 14.0f, "#F0389E");
    SceneObject& stage = world.Create("Stage");
    stage.SetPosition({0.0f, 0.0f, -0.5f});
    stage.SetRotation(Quaternion::FromEuler({0.0f, 173.0f, 0.0f}));
    stage.SetLocalScale(Vector3::ONE * 0.9f);
    auto& camera = world.Create<Camera>("Camera");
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
    return TakeBoxes(studio, photographer) && TakeBowlers(studio, photographer) ? 0 : 1;
}
