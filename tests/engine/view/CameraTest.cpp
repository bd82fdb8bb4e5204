/*
 * Checks where cameras look, which of them counts and how virtual cameras steer the real one,
 * along with the meshes that particles give to a camera. The tests read positions, pixels and
 * vertices straight from the objects and compare no drawn picture. Time moves only by the steps
 * that the tests hand to Frame, so the places halfway through a blend can be worked out
 * beforehand.
 */
#include "engine/view/ParticleRenderer.h"
#include "engine/view/VirtualCamera.h"
#include "tests/engine/view/ViewTest.h"

using namespace Engine;

namespace {

// One case for a camera. Prepare changes a fresh camera, and Place and Pixel then have to lead to
// each other in both directions.
struct Sight {
    const char* Name;
    void (*Prepare)(Camera& camera);
    Vector3 Place;
    Vector3 Pixel; ///< The pixel, with the metres in front of the camera as z.
};

} // namespace

TEST_F(WorldTest, CamerasFindPlacesOnTheScreenAndBack)
{
    // The camera stands 10 m before the origin and its screen is 200 by 200 pixels. Without
    // distances it sees 10 m from top to bottom, so 2.5 m to the right is 50 pixels whatever the
    // depth. With an angle of 90 degrees and a depth of 20 m, half the screen is 20 m, and 5 m to
    // the right is 25 pixels. The picture of 80 by 40 is twice as wide as high and thus shows 10 m
    // to each side. Turned by 90 degrees, the camera has negative z on its right.
    const Sight sights[] = {
        {"the middle", [](Camera&) {}, {0, 0, 0}, {100, 100, 10}},
        {"up and right, without distances", [](Camera&) {}, {2.5f, 5, 30}, {150, 200, 40}},
        {"with distances",
         [](Camera& camera) {
             camera.IsOrthographic = false;
             camera.FieldOfView = 90;
         },
         {5, -10, 10},
         {125, 50, 20}},
        {"in a part of the screen",
         [](Camera& camera) { camera.Viewport = {0.5f, 0, 0.5f, 0.5f}; },
         {0, 0, 0},
         {150, 50, 10}},
        {"on a picture of its own",
         [](Camera& camera) { camera.Target = std::make_shared<RenderTexture>(80, 40); },
         {10, 5, 0},
         {80, 40, 10}},
        {"turned",
         [](Camera& camera) { camera.Owner()->SetRotation(Quaternion::FromEuler({0, 90, 0})); },
         {10, 0, -5},
         {0, 100, 10}},
    };
    for (const auto& [name, prepare, place, pixel] : sights) {
        SCOPED_TRACE(name);
        Camera& camera = AddCamera(name);
        prepare(camera);
        const Vector3 seen = camera.WorldToScreenPoint(place);
        EXPECT_LT((seen - pixel).Length(), 0.01f) << seen.x << ' ' << seen.y << ' ' << seen.z;
        EXPECT_LT((camera.ScreenToWorldPoint(pixel) - place).Length(), 0.001f);
        const Ray ray = camera.ScreenPointToRay(static_cast<Vector2>(pixel));
        // The cross product grows with the distance between the place and the ray, so near zero
        // means that the ray passes through it. The dot product rules out a ray that points the
        // other way.
        EXPECT_LT(Cross(ray.Direction, place - ray.Origin).Length(), 0.001f);
        EXPECT_GT(Dot(ray.Direction, place - ray.Origin), 0.0f);
    }
}

TEST_F(WorldTest, TheMainCameraIsTheTaggedOneAndOrderDecidesWhoDrawsFirst)
{
    Camera& tagged = AddCamera("Tagged");
    EXPECT_EQ(Camera::Main(), Eye);
    tagged.Owner()->Tag = "MainCamera";
    // An order of -1 puts this camera before Eye in the list, and the comparison of the vectors
    // checks that order too.
    tagged.Order = -1.0f;
    EXPECT_EQ(Camera::Main(), &tagged);
    EXPECT_EQ(Camera::All(), (std::vector{&tagged, Eye}));
    // A camera that is switched off leaves the list but its object stays in the world.
    tagged.SetEnabled(false);
    EXPECT_EQ(Camera::All(), std::vector{Eye});
}

TEST_F(WorldTest, AnAnimatorPicksTheCameraAndTheViewGoesThere)
{
    Files.Files["moves.json"] = R"({"Layers": [{
        "States": [{"Name": "Aim"}, {"Name": "Throw"}],
        "FromAnyState": [{"To": "Throw", "Conditions": [{"Parameter": "Go"}]}]
    }], "Parameters": [{"Name": "Go"}]})";
    // The first state uses the near camera and the second one the far camera, which lies 8 m
    // further along z. Only the change to Throw has a time for blending.
    SceneObject& rig = *ReadObject(R"({
        "Name": "Rig", "Animator": {"Controller": "moves.json"},
        "StateDrivenCamera": {"States": [
            {"State": "Aim", "Camera": "Near"}, {"State": "Throw", "Camera": "Far", "BlendSeconds": 2}
        ]},
        "Children": [
            {"Name": "Near", "Position": [0, 1, 0], "VirtualCamera": {"FieldOfView": 40}},
            {"Name": "Far", "Position": [0, 1, 8], "VirtualCamera": {"FieldOfView": 60}}
        ]
    })",
                                   "rig", World.ActiveScene());
    auto& brain = Eye->Owner()->AddBehaviour<CameraBrain>();
    const auto z = [&] { return Eye->Owner()->Position().z; };
    // A float that holds this many seconds can only step by 0.25, five times the 0.05 used below.
    // Blending must therefore not rest on a float of the whole time.
    Clock::SetTime(30 * 24 * 3600.0); // A game that was open for a month moves as smoothly as on its first day
    Frame();
    // The first camera is taken over at once, with its place and its angle, and exact comparison
    // is right because nothing is blended yet.
    EXPECT_EQ(z(), 0.0f);
    EXPECT_EQ(Eye->FieldOfView, 40.0f);

    // The camera moves aside at 1 m/s, and does not stop dead.
    constexpr float STEP = 0.05f;
    for (int i = 1; i <= 2; ++i) {
        rig.FindChild("Near")->SetPosition({STEP * static_cast<float>(i), 1.0f, 0.0f});
        Frame(STEP);
    }
    rig.FindBehaviour<Animator>()->SetTrigger("Go");
    Frame(STEP);
    // Near stopped at 0.1 and Far has x at zero, yet the view goes on to about 0.15. The speed
    // that it had before the change is carried into the blend.
    EXPECT_NEAR(Eye->Owner()->Position().x, 3.0f * STEP, 0.01f);
    EXPECT_EQ(brain.ActiveCamera()->Live()->Owner()->Name, "Far");
    // With the step before, one of the two seconds has passed, and the view is about halfway along
    // the 8 m. After another second it must be exactly there.
    Frame(1.0f - STEP);
    EXPECT_NEAR(z(), 4.0f, 0.2f);
    Frame(1.0f);
    EXPECT_EQ(z(), 8.0f);
    EXPECT_EQ(Eye->FieldOfView, 60.0f);

    auto& noise = brain.ActiveCamera()->Live()->Owner()->AddBehaviour<CameraNoise>();
    noise.Profile = std::make_shared<NoiseProfile>();
    noise.AmplitudeGain = 100.0f;
    Frame();
    EXPECT_GT((Eye->Owner()->Position() - Vector3(0.0f, 1.0f, 8.0f)).Length(), 0.01f);
    // Shaking is added to the place for each frame and does not pile up. Without amplitude the
    // camera is back at exactly the old place.
    noise.AmplitudeGain = 0.0f;
    Frame();
    EXPECT_EQ(Eye->Owner()->Position(), Vector3(0.0f, 1.0f, 8.0f));
}

TEST_F(WorldTest, ParticlesShowThePicturesOfTheirSheetOneAfterTheOther)
{
    SceneObject& spark = *ReadObject(R"({"ParticleSystem": {"UsesTextureSheet": true},
                                         "ParticleRenderer": {"SheetColumns": 2, "SheetRows": 2}})",
                                     "spark", World.ActiveScene());
    // Gives the texture place of the first vertex, which is the lower left corner of the picture
    // that the particle shows now.
    const auto lowerLeftAfter = [&](float seconds) {
        Frame(seconds);
        return spark.FindBehaviour<ParticleRenderer>()->MeshFor(*Eye)->Vertices[0].Texture;
    };
    // The times add up to 0.1, 0.35 and 0.6, and the results fit a life of one second split among
    // four pictures: 0.35 times 4 is 1.4, which is picture 1. Counting goes from the upper left to
    // the right and then down, while texture places count from below.
    EXPECT_EQ(lowerLeftAfter(0.1f), (Vector2{0.0f, 0.5f})) << "from above";
    EXPECT_EQ(lowerLeftAfter(0.25f), (Vector2{0.5f, 0.5f}));
    EXPECT_EQ(lowerLeftAfter(0.25f), (Vector2{0.0f, 0.0f}));
}

TEST_F(WorldTest, ParticlesFadeInWithTheirWindow)
{
    SceneObject& window = *ReadObject(R"({"CanvasGroup": {"Alpha": 0.2}, "Children": [
                                            {"Name": "Spark", "ParticleSystem": {}, "ParticleRenderer": {}}]})",
                                      "window", World.ActiveScene());
    Frame();
    // The group's alpha of 0.2 times 255 gives 51, although the renderer sits on a child of the
    // group.
    EXPECT_EQ(window.FindChild("Spark")->FindBehaviour<ParticleRenderer>()->MeshFor(*Eye)->Vertices[0].Color.a, 51);
}
