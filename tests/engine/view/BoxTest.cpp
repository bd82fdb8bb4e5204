#include "engine/ui/Box.h"

#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Mask.h"
#include "engine/ui/UserInterface.h"
#include "tests/engine/view/ViewTest.h"

using namespace Engine;

/// Pictures of a screen as large as the reference one's tenth, so that a unit is a pixel.
struct BoxTest : PictureTest {
    SceneObject* Root = World.Create<Canvas>("Root").Owner();

    Color Pixel(int x, int y) const
    {
        return Of(*Display->Picture(),
                  {(static_cast<float>(x) + 0.5f) / SIZE, 1.0f - (static_cast<float>(y) + 0.5f) / SIZE});
    }
    SceneObject& Read(std::string_view json) { return *ReadObject(json, "test", *Root); }
};

TEST_F(BoxTest, ItsPartsLieWhereAStyleSheetPutsThem)
{
    Files.Files["look"] = R"({
        "Class": "BoxLook", "Colors": ["#FF0000", "#0000FF"], "Stops": [0.5, 0.5], "Radius": 40,
        "Shadows": [{"Y": -20, "Color": "#00FF00", "Inside": true}, {"Y": 30, "Color": "#FFFFFF"}]
    })";
    SceneObject& object = Read(R"({"Rectangle": {"SizeDelta": [100, 100]}, "Box": {"Look": "look"}})");
    Frame();
    const struct {
        const char* Name;
        int X, Y;
        const char* Seen;
    } places[] = {
        {"above the middle", 100, 60, "red"},
        {"below the middle", 100, 110, "blue"},
        {"the lip", 100, 140, "green"},
        {"the shadow below", 100, 170, "white"},
        {"the upper left corner", 54, 54, "black"},
        {"beside it", 45, 100, "black"},
        {"beyond the shadow", 100, 185, "black"},
    };
    for (const auto& [name, x, y, seen] : places) {
        SCOPED_TRACE(name);
        EXPECT_EQ(Word(Pixel(x, y)), seen);
    }

    // What it says itself comes before the look's values; colours are tinted and turned as a whole.
    Box& box = *object.FindBehaviour<Box>();
    BoxStyle own;
    own.Radius = 0.0f;
    own.Colors = {Color::GREEN};
    box.SetStyle(own);
    HsvEffect& effect = object.AddBehaviour<HsvEffect>();
    effect.TargetColor = Color::GREEN;
    effect.Hue = 1.0f / 3.0f;
    Frame();
    EXPECT_EQ(Word(Pixel(52, 52)), "blue");
    EXPECT_EQ(Word(Pixel(100, 140)), "blue") << "the lip too";
    box.SetColor(Color::BLACK);
    Frame();
    EXPECT_EQ(Word(Pixel(100, 100)), "black");
}

TEST_F(BoxTest, AMaskOfItsShapeHasItsRoundCorners)
{
    Read(R"({
        "Rectangle": {"SizeDelta": [100, 100]}, "Box": {"Radius": 500}, "Mask": {"UsesShape": true, "ShowsShape": false},
        "Children": [{"Rectangle": {"SizeDelta": [150, 150]}, "Image": {"Color": "#FF0000"}}]
    })");
    Frame();
    EXPECT_EQ(Word(Pixel(100, 100)), "red");
    EXPECT_EQ(Word(Pixel(60, 60)), "black");
    EXPECT_EQ(Word(Pixel(40, 100)), "black");
}

TEST_F(BoxTest, AtRestItCostsNoWork)
{
    Read(R"({"Box": {"Colors": ["#FF0000"], "Radius": 10, "Shadows": [{"Blur": 20, "Color": "#00FF00"}]}})");
    Frame();
    const auto before = UserInterface::Current().Work().Meshes;
    Frame();
    EXPECT_EQ(UserInterface::Current().Work().Meshes, before);
}
