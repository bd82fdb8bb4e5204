/*
 * Runs the Director and its schedulers, coroutines, console and loader inside a real world,
 * together with the base classes for singletons and for holders that belong to a scene. Each test
 * gets a new world, whose frames pass only when the test steps it. Callbacks write into local
 * strings and counters, which the expectations then compare.
 */
#include "foundation/Director.h"

#include <string>
#include <vector>

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/scene/World.h"
#include "foundation/MonoSingleton.h"
#include "foundation/MultiSceneObjectHolder.h"
#include "tests/foundation/TestLog.h"

using Engine::Clock;
using Engine::Scene;
using Engine::SceneObject;
using Engine::World;

namespace {

class DirectorTest : public testing::Test {
protected:
    // The clock is shared by the whole program, so without this a test would start at the time the
    // previous one reached.
    DirectorTest() { Clock::Reset(); }

    void Run(int frames, float seconds = 0.1f)
    {
        for (int i = 0; i < frames; ++i)
            world.Step(seconds);
    }

    World world;
};

// Counts once when it starts and once for each frame it is resumed. It never ends by itself and
// holds a reference, so the counter must outlive it.
Engine::Routine CountFrames(int& frames)
{
    while (true) {
        ++frames;
        co_await Engine::NextFrame{};
    }
}

} // namespace

TEST_F(DirectorTest, RunsItsSchedulersThroughSceneChanges)
{
    Director& director = Director::Instance();
    std::string order;
    director.StateScheduler().ScheduleUpdate([&] { order += 's'; }, 0.1f);
    director.GlobalScheduler().ScheduleUpdate([&] { order += 'g'; }, 0.1f);
    int steps = 0;
    director.GlobalScheduler().ScheduleFixedUpdate([&] { ++steps; }, 0.0f);
    world.DefineScene("Next", [](Scene&) { });
    world.LoadScene("Next");
    Run(4);
    EXPECT_EQ(world.ActiveScene().Name(), "Next");
    // The global scheduler runs before the state one, although the state callback was scheduled
    // first.
    EXPECT_TRUE(order.starts_with("gsgs")) << order;
    // More than 20 steps in 4 frames means that fixed updates run several times a frame, and that
    // loading the scene did not end them.
    EXPECT_GT(steps, 20);
}

TEST_F(DirectorTest, TellsFocusAndPause)
{
    std::string told;
    Director::Instance().OnApplicationFocusChanged.Add([&](bool focused) { told += focused ? "f1 " : "f0 "; });
    Director::Instance().OnApplicationPauseChanged.Add([&](bool paused) { told += paused ? "p1 " : "p0 "; });
    world.SetFocused(false);
    world.SetPaused(true);
    // Both handlers are called within the setters, as no frame is stepped here.
    EXPECT_EQ(told, "f0 p1 ");
}

TEST_F(DirectorTest, StandsStillOnceItsHelperIsGone)
{
    Director& director = Director::Instance();
    int frames = 0;
    int calls = 0;
    Engine::Routine routine = director.StartCoroutine(CountFrames(frames));
    director.GlobalScheduler().ScheduleUpdate([&] { ++calls; }, 0.05f);
    Run(2);
    director.StopCoroutine(routine);
    const int framesAtStop = frames;
    EXPECT_GT(framesAtStop, 1);

    // The Director is driven by a scene object of this name. Once that is destroyed the Director
    // itself still exists, but its schedulers get no more calls and a coroutine started on it
    // comes back not running.
    world.FindObject("Director")->DestroyNow();
    const int callsAtEnd = calls;
    Run(3);
    EXPECT_EQ(frames, framesAtStop);
    EXPECT_EQ(calls, callsAtEnd);
    EXPECT_TRUE(Director::HasInstance());
    EXPECT_FALSE(Director::Instance().StartCoroutine(CountFrames(frames)).IsRunning());
}

TEST_F(DirectorTest, ItsConsoleRunsCommandLines)
{
    TestLog log;
    Console& console = Director::Instance().Console();
    std::string run;
    console.AddCommand(std::make_shared<ConsoleCommand>("AddGold", "", [&] { run += "old "; }));
    // A command added under a name already in use replaces the former one, so "old " must never
    // show up.
    console.AddCommand(std::make_shared<ConsoleCommandWithArgument<int>>(
        "AddGold", "", [&](int amount) { run += std::to_string(amount) + ' '; }));
    console.AddCommand(std::make_shared<ConsoleCommandWithArgument<float>>("Speed", "", [&](float) { run += "s "; }));
    console.AddCommand(std::make_shared<ConsoleCommandWithArgument<std::string>>(
        "Say", "", [&](std::string word) { run += word + ' '; }));
    // Words after the first argument are ignored, which is why "AddGold -5 7" gives -5 and "Say a
    // b" gives a. An unknown command and an empty line do nothing and log nothing.
    for (const char* line : {"AddGold 5", "AddGold -5 7", "Speed 0.5", "Say a b", "Unknown", ""})
        console.HandleCommandExecution(line);
    EXPECT_EQ(run, "5 -5 s a ");
    EXPECT_EQ(log.Text(), "");

    // Each line logs one message. The double space makes an empty first argument, which fails as a
    // number rather than as a wrong count. A float is refused with a minus sign, though an int may
    // have one, and with a decimal comma.
    for (const char* line : {"AddGold", "AddGold  5", "AddGold five", "Speed -1", "Speed 0,5"})
        console.HandleCommandExecution(line);
    EXPECT_EQ(log.Text(),
              "Invalid argument count!\nFalse int parce!\nFalse int parce!\nFalse float parce!\n"
              "False float parce!\n");

    run.clear();
    // Removal goes by name: this is a new object of another type than the command it takes away.
    console.RemoveCommand(std::make_shared<ConsoleCommand>("AddGold", "", nullptr));
    console.HandleCommandExecution("AddGold 5");
    EXPECT_EQ(run, "");
}

namespace {

struct Speaker final : MonoSingleton<Speaker> {
    void Init() override { ++Inits; }
    int Inits = 0;
};

struct Pool final : MultiSceneObjectHolder<Pool> {
    ~Pool() override { ++Ended; }
    // Static, so that it can still be read after the holders it counts are gone.
    static inline int Ended = 0;

protected:
    // Adds a question mark if the holder already knows its scene. The test expects plain "A", so
    // Scene() must still be null while this runs.
    void InitByScene(Engine::Scene& scene) override { Name = scene.Name() + (Scene() ? "?" : ""); }

public:
    std::string Name;
};

} // namespace

TEST_F(DirectorTest, ASingletonIsFoundOrMadeAndStays)
{
    EXPECT_FALSE(Speaker::Exists());
    Speaker& onScene = world.Create<Speaker>("Placed");
    EXPECT_EQ(Speaker::Instance(), &onScene);
    EXPECT_EQ(Speaker::Instance()->Inits, 1);

    world.DefineScene("Next", [](Scene&) { });
    world.LoadScene("Next");
    Run(3);
    // The singleton outlives the scene it was created in.
    EXPECT_EQ(Speaker::Instance(), &onScene);

    onScene.Owner()->DestroyNow();
    EXPECT_FALSE(Speaker::Exists());
    // Exists only looks, while Instance makes a new singleton if there is none. The new one counts
    // its own Init, hence 1 and not 2.
    EXPECT_EQ(Speaker::Instance()->Inits, 1);
    EXPECT_TRUE(Speaker::Instance()->Owner()->Name.ends_with("Speaker"));
    world.Quit();
    EXPECT_FALSE(Speaker::Exists());
}

TEST_F(DirectorTest, AHolderLivesAsLongAsItsScene)
{
    for (const char* name : {"A", "B"}) {
        world.DefineScene(name, [](Scene&) { });
        world.LoadScene(name, Engine::LoadMode::Additive);
        // Gives the load time to finish, since the results of FindScene are dereferenced unchecked
        // below.
        Run(3);
    }
    Pool& a = Pool::InstanceForScene(*world.FindScene("A"));
    Pool& b = Pool::InstanceForScene(*world.FindScene("B"));
    EXPECT_EQ(a.Name, "A");
    EXPECT_EQ(&Pool::InstanceForScene(*world.FindScene("A")), &a);
    world.UnloadScene("A");
    Run(3);
    // Unloading A ends its holder alone; the one of B stays the same object.
    EXPECT_EQ(Pool::Ended, 1);
    EXPECT_EQ(&Pool::InstanceForScene(*world.FindScene("B")), &b);
    EXPECT_EQ(Pool::InstanceForCurrentScene().Scene(), &world.ActiveScene());
}

namespace {

/// Knows one template, and spawns it some frames after it was asked.
struct Resources final : IAssetSource, IObjectsPool {
    struct Spawning final : ISpawnOperation {
        bool MoveNext() override
        {
            // With Frames at 2 the first call returns true and the second creates the object and
            // returns false. A cancelled operation returns false without creating anything.
            // Callers must stop at the first false, because another call would create a second
            // object.
            if (Cancelled || --Frames > 0)
                return !Cancelled;
            // Any other path finishes as well, but leaves the result null, which is how a missing
            // template looks to the loader.
            if (Path == "Ball")
                Object = &World::Current().Create(Path);
            return false;
        }
        void Cancel() override { Cancelled = true; }
        SceneObject* Result() const override { return Object; }

        std::string Path;
        int Frames = 2;
        bool Cancelled = false;
        SceneObject* Object = nullptr;
    };

    Resources() { Instance = this; }
    // Clears the pointer, as this object lives on a test's stack and later tests would otherwise
    // reach a dead one.
    ~Resources() { Instance = nullptr; }

    IObjectsPool& PoolOf(Scene& scene) override
    {
        PoolScenes += scene.Name() + ' ';
        return *this;
    }
    std::shared_ptr<ISpawnOperation> SpawnAsync(const std::string& path, bool /*active*/) override
    {
        auto operation = std::make_shared<Spawning>();
        operation->Path = path;
        return operation;
    }
    void SafeDespawn(SceneObject* object) override
    {
        // Counted before the null check, so needless despawns of nothing would show up in the
        // total.
        ++Despawned;
        if (object)
            object->DestroyNow();
    }
    std::shared_ptr<ISpriteLoadOperation> LoadSpriteAsync(const std::string&) override { return nullptr; }

    std::string PoolScenes;
    int Despawned = 0;
};

} // namespace

TEST_F(DirectorTest, TheLoaderMergesAndStopsRequestsByHolder)
{
    Resources resources;
    AsyncLoader& loader = Director::Instance().AsyncLoader();
    SceneObject& window = world.Create("Window");
    SceneObject& other = world.Create("Other");

    std::string told;
    const auto request = loader.SpawnObjectAsync("Ball", &window, /*active=*/true);
    // Setting the handler after the request is early enough, because nothing is reported before a
    // frame has run.
    request->completeHandler = [&](const std::string& path, SceneObject* object) {
        told += path + (object ? "+ " : "- ");
    };
    // The same path, holder and active flag give the same request back. A different flag makes a
    // separate one, which has no handler here and so stays silent.
    EXPECT_EQ(loader.SpawnObjectAsync("Ball", &window, true), request);
    EXPECT_NE(loader.SpawnObjectAsync("Ball", &window, false), request);
    loader.SpawnObjectAsync("Missing", &other, true)->completeHandler = request->completeHandler;
    EXPECT_TRUE(loader.HasAnyOperationsForHolder(&window));
    EXPECT_EQ(told, "");
    Run(4);
    EXPECT_EQ(told, "Ball+ Missing- ");
    EXPECT_FALSE(loader.HasAnyOperationsForHolder(&window));
    EXPECT_TRUE(request->spawnedObject);

    const auto stopped = loader.SpawnObjectAsync("Ball", &other, true);
    stopped->completeHandler = request->completeHandler;
    // One frame is too short for the spawn to finish, so the stop meets it halfway and its handler
    // is never called.
    Run(1);
    loader.StopLoadForHolder(&other);
    Run(4);
    EXPECT_EQ(told, "Ball+ Missing- ");

    loader.UnloadForHolder(&other);
    // One request of this holder found no template and the other was stopped, so there is nothing
    // to despawn.
    EXPECT_EQ(resources.Despawned, 0);
    loader.UnloadForHolder(&window);
    // The active and the inactive ball; the merged request counts once.
    EXPECT_EQ(resources.Despawned, 2);
    EXPECT_FALSE(request->spawnedObject);

    // The source returns no operation for sprites. The request is still pending at first and must
    // be gone after two frames instead of waiting forever.
    const auto sprite = loader.LoadSpriteAsync("Star", &window);
    EXPECT_TRUE(loader.HasLoadOperationsForHolder(&window));
    Run(2);
    EXPECT_FALSE(loader.HasLoadOperationsForHolder(&window));
    loader.Reset();
}
