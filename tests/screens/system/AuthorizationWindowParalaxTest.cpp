#include "screens/system/AuthorizationWindowParalax.h"

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/device/Gyroscope.h"
#include "engine/scene/ObjectFile.h"
#include "engine/scene/World.h"
#include "engine/ui/RegisterUi.h"
#include "screens/system/RegisterSystemScreens.h"

TEST(AuthorizationWindowParalax, ShiftsWhatIsNearFurther)
{
    struct Case {
        const char* Name;
        float Yaw, Pitch; ///< The angles of the phone.
        float Side, Height; ///< The place to which the layers go, as a share of their way.
    };
    const Case cases[] = {
        {"held as usual", 0.0f, 25.0f, -0.5f, -0.5f},
        {"to the end of the range", 30.0f, 35.0f, -1.0f, -1.0f},
        {"to its other end", -30.0f, 15.0f, 0.0f, 0.0f},
        {"far beyond it", 80.0f, 60.0f, -1.0f, -1.0f},
    };
    for (const auto& [name, yaw, pitch, side, height] : cases) {
        SCOPED_TRACE(name);
        Engine::Clock::Reset();
        Engine::World world;
        Engine::RegisterUi(world.Classes());
        RegisterSystemScreens(world.Classes());
        auto& backdrop = Engine::MakeDefault<UISystem::AuthorizationWindowParalax>();
        const Engine::SceneObject& pin = *backdrop.Owner()->FindChild("TrBluredPin");
        const Engine::SceneObject& people = *backdrop.Owner()->FindChild("TrCharacters");
        const Engine::Vector3 pinAtRest = pin.Position(), peopleAtRest = people.Position();
        EXPECT_TRUE(Engine::Gyro().Enabled);
        Engine::Gyro().Attitude = Engine::Quaternion::FromEuler({pitch, yaw, 0.0f});

        world.Step(0.02f);
        world.Step(0.02f);
        EXPECT_EQ(pin.Position(), pinAtRest) << "the sensor needs a moment";
        for (int i = 0; i < 100; ++i)
            world.Step(0.05f);
        const Engine::Vector3 pinWay = pin.Position() - pinAtRest, peopleWay = people.Position() - peopleAtRest;
        EXPECT_NEAR(pinWay.x, side * 0.8f, 0.01f);
        EXPECT_NEAR(pinWay.y, height * 1.0f, 0.01f);
        EXPECT_NEAR(peopleWay.x, side * 0.2f, 0.01f);
        EXPECT_FLOAT_EQ(peopleWay.y, 0.0f);
        backdrop.Owner()->SetActive(false);
        EXPECT_FALSE(Engine::Gyro().Enabled);
    }
    Engine::Gyro().Attitude = {};
}
