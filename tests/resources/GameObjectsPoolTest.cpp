/*
 * Checks how the pool lends out scene objects, takes them back and copes with misuse. A returned
 * object is switched off and parked far away under the pool's own object, and the next request for
 * the same path gets it again. The fixture packs a single prefab and loads it, and the tests read
 * the log for complaints. Work that runs over frames, such as an asynchronous spawn, advances when
 * the world is stepped.
 */
#include "resources/GameObjectsPool.h"

#include "foundation/Director.h"
#include "tests/resources/ResourceTest.h"

using Engine::SceneObject;

namespace {

constexpr const char* PIN = "Assets/game/Pin.prefab";

// Counts the calls that the pool makes through the reset interface.
class Marks final : public Engine::Behaviour, public IGameObjectPoolResetable {
public:
    int Resets = 0;
    void Reset() override { ++Resets; }
};

class GameObjectsPoolTest : public ResourceTest {
protected:
    GameObjectsPoolTest()
    {
        WriteContent(Packages({{PIN, R"({"Name": "Pin"})"}}), content.Path);
        Load(Start(), "game");
        // Drops what loading has logged, so that Errors() and the last line concern the test
        // alone.
        log.Lines.clear();
    }

    // Bound before the constructor's body runs, so the pool exists before the package is loaded.
    GameObjectsPool& pool = GameObjectsPool::InstanceForCurrentScene();
};

} // namespace

TEST_F(GameObjectsPoolTest, HandsOutWhatWasGivenBack)
{
    SceneObject* pin = pool.Spawn(PIN, /*active=*/true);
    ASSERT_TRUE(pin);
    // The name must contain a number from 0 to 99. Without any digit, substr() throws and the test
    // fails.
    const int number = std::stoi(pin->Name.substr(pin->Name.find_first_of("0123456789")));
    EXPECT_TRUE(number >= 0 && number < 100) << pin->Name;
    auto& marks = pin->AddBehaviour<Marks>();
    pin->SetLocalPosition({1.0f, 2.0f, 3.0f});

    pool.Despawn(pin);
    EXPECT_FALSE(pin->IsActive());
    // The local position is untouched while the world position is far off, so it is the parent
    // that takes the object out of sight.
    EXPECT_EQ(pin->LocalPosition(), Engine::Vector3(1.0f, 2.0f, 3.0f));
    EXPECT_LT(pin->Position().x, -900.0f) << "out of sight";
    // Accepted twice, the pin would be handed out twice; the two spawns below must give different
    // objects.
    pool.Despawn(pin);
    EXPECT_EQ(Errors(), 1u) << "once is enough";

    EXPECT_EQ(pool.Spawn(PIN, /*active=*/false), pin);
    EXPECT_EQ(marks.Resets, 1);
    EXPECT_FALSE(pin->IsActive());
    EXPECT_NE(pool.Spawn(PIN, /*active=*/true), pin);
}

TEST_F(GameObjectsPoolTest, SurvivesLostAndForeignObjects)
{
    SceneObject* pin = pool.Spawn(PIN, true);
    pool.Despawn(pin);
    // Destroyed behind the pool's back. The next spawn must notice this, log it and make a new
    // object.
    pin->DestroyNow();
    EXPECT_TRUE(pool.Spawn(PIN, true));
    EXPECT_EQ(log.Lines.back().Text, Engine::Format("Object can't be null here but it is {0}", PIN));

    Engine::Ref<SceneObject> stranger = world.Create("Stranger");
    pool.Despawn(stranger.Get());
    EXPECT_EQ(log.Lines.back().Text, "Can't despawn Stranger. It looks like it wasn't created by pool");
    // Unlike Despawn(), this gets rid of a foreign object: the reference is empty after the step.
    GameObjectsPool::SafeDespawn(stranger.Get());
    world.Step(0.1f);
    EXPECT_FALSE(stranger);
    GameObjectsPool::SafeDespawn(nullptr);
    EXPECT_EQ(log.Lines.back().Text, "Can't despawn null object");
    EXPECT_EQ(pool.SpawnAndReturnComponent<Marks>(PIN, /*autoCreate=*/false, true), nullptr);
    EXPECT_TRUE(pool.SpawnAndReturnComponent<Marks>(PIN, /*autoCreate=*/true, true));
}

TEST_F(GameObjectsPoolTest, SpawnsOverFrames)
{
    const auto spawn = pool.SpawnAsync(PIN, false);
    const auto cancelled = pool.SpawnAsync(PIN, true);
    EXPECT_FALSE(spawn->Result());
    EXPECT_TRUE(spawn->MoveNext()) << "the template is on its way";
    // Cancelled while the template is still loading, so no object may appear afterwards.
    cancelled->Cancel();
    world.Step(0.1f);
    EXPECT_FALSE(spawn->MoveNext());
    EXPECT_FALSE(cancelled->MoveNext());
    ASSERT_TRUE(spawn->Result());
    EXPECT_FALSE(spawn->Result()->IsActive());
    EXPECT_FALSE(cancelled->Result());

    pool.Despawn(spawn->Result());
    const auto again = pool.SpawnAsync(PIN, true);
    EXPECT_EQ(again->Result(), spawn->Result()) << "one from the pool is there at once";
    EXPECT_TRUE(again->Result()->IsActive());
    EXPECT_FALSE(again->MoveNext());
    // An unknown path ends at once instead of waiting for a template that never comes.
    EXPECT_FALSE(pool.SpawnAsync("Assets/game/None.prefab", true)->MoveNext());
}

TEST_F(GameObjectsPoolTest, FillsItself)
{
    const auto countFree = [&] {
        // The step lets pending work finish before the free objects, which are the children of the
        // pool's object, are counted.
        world.Step(0.1f);
        return world.FindObject("GameObjectsPool_")->Children().size();
    };
    pool.Preload(PIN, 3);
    EXPECT_EQ(countFree(), 3u);
    // Preload() fills up to a number, so with 3 there a request for 2 adds nothing. PreloadAsync()
    // adds its 2 on top, making 5.
    pool.Preload(PIN, 2);
    EXPECT_EQ(countFree(), 3u);
    Director::Instance().StartCoroutine(pool.PreloadAsync(PIN, 2));
    world.Step(0.1f);
    EXPECT_EQ(countFree(), 5u);
    pool.DeleteFreeObject(PIN, 4);
    EXPECT_EQ(countFree(), 1u);
    // Asking for more than the one that is left is allowed and empties the pool.
    pool.DeleteFreeObject(PIN, 4);
    EXPECT_EQ(countFree(), 0u);
}
