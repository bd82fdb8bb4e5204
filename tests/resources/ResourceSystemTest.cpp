/*
 * Runs the whole resource system on content written for each test, from reading the indexes to
 * loading assets, scenes, atlases, sprites and loose files. A test describes its content in a
 * ContentSource, writes it to the folder of the fixture, starts the system and steps the world
 * until a condition holds. Most loads need a group to be in memory first, so Load comes before the
 * lookups that should succeed. Expected failures are checked through the log, which some tests
 * clear between their steps so that counts cover only what follows.
 */
#include "engine/motion/ClipPlayer.h"
#include "engine/picture/Sprite.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/view/Picture.h"
#include "foundation/Director.h"
#include "resources/bundles/SceneLoadOperation.h"
#include "resources/unused/GameObjectUtils.h"
#include "tests/resources/ResourceTest.h"
#include <algorithm>

using Engine::SceneObject;

namespace {

// An asset with one number, so that a test can tell by its value which file was loaded. The
// fixture registers it with the world.
class Weight final : public Engine::Asset {
public:
    int Grams = 0;
    FIELDS(FIELD(Grams))
};

class Speed final : public Engine::Behaviour {
public:
    float Metres = 0.0f;
    FIELDS(FIELD(Metres))
};

// It is an Object as well, so that a test can pass itself as the owner of a request to the
// asynchronous loader.
class ResourceSystemTest : public ResourceTest, public Engine::Object {
protected:
    ResourceSystemTest() { world.Classes().AddAssets<Weight>(); }

    std::string IndexFile(const std::string& name) const
    {
        return content.Path + "/ResourcesBuild/AssetBundles/Windows/" + name;
    }
};

// Files of one folder must stand together, because Packages compares each folder only with the
// package it made last. This gives package and group "game" at index 0 and "room" at index 1,
// which some tests rely on.
const Files GAME = {
    {"Assets/game/Ball.asset", R"({"Grams": 7000})"},
    {"Assets/game/Pin.asset", R"({"Grams": 1500})"},
    {"Assets/room/Lane.asset", R"({"Grams": 1})"},
};

} // namespace

TEST_F(ResourceSystemTest, LoadsAssetsOfTheGroupsThatAreThere)
{
    ContentSource source = Packages(GAME);
    // The second name only begins like the folder "Weights". It is there to show that
    // LoadAllAssets takes whole folder names, and so finds one asset below.
    source.BuiltIn["Weights/Feather"] = source.BuiltIn["WeightsOfOld"] = R"({"Grams": 1})";
    WriteContent(source, content.Path);
    InstallResources(world);
    ResourceSystem::Initialize("", /*reinit=*/true);
    ResourceSystem& resources = *ResourceSystem::Instance();
    // No frame has passed since Initialize, so the system isn't ready. The two loads log an error
    // each, while asking for availability logs none.
    EXPECT_FALSE(resources.LoadAsset<Weight>("Assets/game/Ball.asset"));
    EXPECT_EQ(resources.LoadBundleBall("game"), nullptr);
    EXPECT_FALSE(resources.IsBundleBallAvailable("game"));
    EXPECT_EQ(Errors(), 2u) << log.Text();
    EXPECT_TRUE(log.Lines.back().Text.find("ResourceSystem is not ready yet") != std::string::npos) << log.Text();
    ASSERT_TRUE(Run([&] { return resources.IsReady(); })) << log.Text();
    EXPECT_EQ(resources.Version(), "1");

    log.Lines.clear();
    // An asset exists as soon as an index lists it, but it can be loaded only when its bundle is
    // in memory.
    EXPECT_TRUE(resources.AssetExists("Assets/game/Ball.asset"));
    EXPECT_FALSE(resources.LoadAsset<Weight>("Assets/game/Ball.asset"));
    EXPECT_FALSE(resources.LoadAsset<Weight>("Assets/game/ball.asset"));
    // An empty path fails silently, which is why three failed loads leave only two lines.
    EXPECT_FALSE(resources.LoadAsset<Weight>(""));
    ASSERT_EQ(log.Lines.size(), 2u) << log.Text();
    EXPECT_TRUE(log.Lines[0].Text.starts_with(
        "Can't load asset Assets/game/Ball.asset because asset bundle game is not in memory "));
    EXPECT_TRUE(log.Lines[1].Text.starts_with(
        "ResourceManager.LoadAsset: asset at Assets/game/ball.asset is not in any bundle"));

    Load(resources, "game");
    EXPECT_EQ(resources.LoadAsset<Weight>("Assets/game/Ball.asset")->Grams, 7000);
    const auto load = resources.LoadAssetAsync<Weight>("Assets/game/Pin.asset");
    // The load is never done within the call itself. It takes at least one step of the world.
    EXPECT_FALSE(load->isDone());
    EXPECT_TRUE(Run([&] { return load->isDone(); }));
    EXPECT_EQ(load->Object()->Grams, 1500);
    EXPECT_EQ(resources.LoadAllAssets<Weight>("Assets/").size(), 2u) << "the room's are not in memory";
    EXPECT_EQ(resources.LoadingProgress().Status, "Done");
    EXPECT_EQ(resources.LoadingProgress().TotalBundlesCount, 0);

    EXPECT_TRUE(resources.AssetExists("Greeting")) << "built in";
    EXPECT_FALSE(resources.AssetExists("Farewell"));
    EXPECT_EQ(resources.LoadAllAssets<Weight>("Weights").size(), 1u);
    // Without reinit the running system stays as it is, and the new address is ignored.
    ResourceSystem::Initialize("http://elsewhere", /*reinit=*/false);
    EXPECT_EQ(ResourceSystem::Instance(), &resources);
}

TEST_F(ResourceSystemTest, LoadsGroupsInTheirOrderAndDropsHopelessOnes)
{
    ContentSource source = Packages(GAME);
    source.Plan.Groups.push_back({.Name = "EMPTY"});
    // ALL brings "game" along through its dependencies, and the group without any files must not
    // hold it up.
    source.Plan.Groups.push_back({.Name = "ALL", .Dependencies = {"game", "EMPTY"}, .AssetBundles = {"room"}});
    WriteContent(source, content.Path);
    ResourceSystem& resources = Start();
    std::string order;
    // The letter is copied because the returned function outlives this call. The string is
    // referenced and belongs to the test.
    const auto note = [&order](char letter) { return [&order, letter] { order += letter; }; };
    resources.LoadBundleBalls({"ALL"}, note('a'));
    resources.LoadBundleBall("NONE", note('n'));
    resources.LoadBundleBalls({}, note('e'));
    EXPECT_TRUE(Run([&] { return order.size() == 3; })) << order;
    // The unknown group is given up first, yet its callback still runs, so nobody waits for it
    // forever. The empty list has nothing to load but keeps its place behind ALL.
    EXPECT_EQ(order, "nae");
    EXPECT_TRUE(resources.IsBundleBallAvailable("ALL"));
    EXPECT_TRUE(resources.IsBundleBallAvailable("game"));
    EXPECT_FALSE(resources.IsBundleBallAvailable("NONE"));
    EXPECT_EQ(Errors(), 1u) << log.Text();
}

TEST_F(ResourceSystemTest, KeepsCopiesOfItsIndexesWhileTheyAreGood)
{
    WriteContent(Packages(GAME), content.Path);
    // Returns the seconds on the engine's clock from the start until the system is ready.
    const auto start = [this] {
        const double begin = Engine::Clock::Time();
        Start();
        return Engine::Clock::Time() - begin;
    };
    // The device is empty at first, so the indexes have to be fetched. Later starts find the
    // copies and skip that wait.
    EXPECT_GT(start(), 3.0) << "an index is fetched some time after its stamp";
    const std::string copy = Engine::Folders().Persistent + "/RuntimeAssetBundlesInfo.json";
    EXPECT_EQ(Engine::ReadFile(copy), Engine::ReadFile(IndexFile("RuntimeAssetBundlesInfo.json")));
    // Frames pass while the disk is waited for, so a busy machine makes any one start longer.
    EXPECT_LT(std::min({start(), start(), start()}), 3.0f);

    // A copy that can't be parsed costs one error, and is then fetched again and overwritten.
    Engine::WriteFile(copy, "{ damaged");
    log.Lines.clear();
    start();
    EXPECT_EQ(Errors(), 1u) << log.Text();
    EXPECT_EQ(Engine::ReadFile(copy), Engine::ReadFile(IndexFile("RuntimeAssetBundlesInfo.json")));

    // Changed content makes the copy outdated, so the next start must take the new version and not
    // the good but old file.
    ContentSource update = Packages(GAME);
    update.Plan.Version = "2";
    WriteContent(update, content.Path);
    start();
    EXPECT_EQ(ResourceSystem::Instance()->Version(), "2");

    Engine::DeleteFile(copy);
    // A folder in the place of the file makes saving fail. The start must still succeed with what
    // it fetched, and only the log tells of it.
    Engine::CreateFolder(copy); // Nothing can be written there.
    log.Lines.clear();
    start();
    EXPECT_EQ(ResourceSystem::Instance()->Version(), "2");
    EXPECT_TRUE(log.Text().find("SaveToLocal " + copy) != std::string::npos) << log.Text();
}

TEST_F(ResourceSystemTest, LoadsTheRestWhenAPackageIsDamaged)
{
    WriteContent(Packages(GAME), content.Path);
    // Cuts the package to its first 50 bytes, while its entry in the indexes stays.
    Engine::WriteFile(IndexFile("game"), Engine::ReadFile(IndexFile("game"))->substr(0, 50));
    Engine::WriteFile(IndexFile("BundleInfoIndex.json"), "[");
    ResourceSystem& resources = Start();
    // The damaged BundleInfoIndex costs this one error but doesn't keep the system from becoming
    // ready. The package is noticed only when its group is loaded.
    EXPECT_EQ(Errors(), 1u) << log.Text();
    // Load returns although the group fails, because the callback comes in either case.
    Load(resources, "game");
    EXPECT_FALSE(resources.IsBundleBallAvailable("game"));
    EXPECT_EQ(Errors(), 2u) << log.Text();
    Load(resources, "room");
    EXPECT_TRUE(resources.LoadAsset<Weight>("Assets/room/Lane.asset"));
}

TEST_F(ResourceSystemTest, LoadsScenesWithTheirGroups)
{
    ContentSource source = Packages(GAME);
    source.Packaged["Scenes/Lane"] = R"([{"Name": "Gutter"}])";
    // A packaged file needs a package that holds it, and "Assets/room/" doesn't cover this path.
    source.Plan.Packages[1].Holds.push_back("Scenes/Lane");
    source.BuiltIn["Scenes/Menu"] = R"([{"Name": "Door"}])";
    WriteContent(source, content.Path);
    ResourceSystem& resources = Start();
    // The name may carry the folder "Assets/" and an extension, and still finds the built-in
    // "Scenes/Menu".
    resources.LoadLevel("Assets/Scenes/Menu.json", /*additive=*/false);
    EXPECT_TRUE(Run([&] { return world.FindObject("Door"); }));

    // The second argument names the group that is loaded before the scene. No call of Load is
    // needed for "room".
    SceneLoadOperation lane("Lane", "room");
    SceneLoadOperation none("None", "");
    EXPECT_EQ(lane.Progress(), 0.0f);
    lane.Start();
    none.Start();
    // One update is enough to end an operation whose scene doesn't exist.
    none.Update();
    EXPECT_TRUE(none.IsComplete()) << "no loading screen waits for it";
    // No queue drives these operations, so the test has to update them itself. Progress reaches
    // 0.9 and stays short of completion until activation is allowed.
    EXPECT_TRUE(Run([&] {
        lane.Update();
        return lane.Progress() >= 0.9f;
    }));
    world.Step(0.1f);
    EXPECT_FALSE(world.FindObject("Gutter")) << "it waits for its activation";
    lane.SetAllowSceneActivation(true);
    EXPECT_TRUE(Run([&] {
        lane.Update();
        return lane.IsComplete();
    }));
    EXPECT_TRUE(world.FindObject("Gutter"));
    // The scene was added to the world, so the objects of the earlier one are still there.
    EXPECT_TRUE(world.FindObject("Door"));
    resources.UnloadLevel("Lane");
    EXPECT_TRUE(Run([&] { return !world.FindObject("Gutter"); }));
}

TEST_F(ResourceSystemTest, HelpsWithSceneObjects)
{
    SceneObject& root = world.Create("Root");
    SceneObject& title = world.Create("Title", &world.Create("Panel", &root));
    EXPECT_EQ(GameObjectUtils::GetGameObjectPath(title), "/Root/Panel/Title");
    // The search goes from the object up through its parents. Nothing plays clips yet, so there is
    // no root, and adding a player to the topmost object changes the answer.
    EXPECT_EQ(GameObjectUtils::GetGameObjectAnimationRoot(title).Root, nullptr);
    root.AddBehaviour<Engine::ClipPlayer>();
    EXPECT_EQ(GameObjectUtils::GetGameObjectAnimationRoot(title).Root, &root);

    world.Classes().Add<Speed, Engine::ClipPlayer>();
    auto& speed = GameObjectUtils::CreateOrGetSingletonBehaviour<Speed>();
    // The name matters only when the behaviour is created. An existing one is returned whatever
    // name is asked for.
    EXPECT_EQ(&GameObjectUtils::CreateOrGetSingletonBehaviour<Speed>("Other"), &speed);
    EXPECT_EQ(speed.Owner()->Name, "Speed");
    speed.Metres = 7.0f;
    auto& copy = root.AddBehaviour<Speed>();
    // The target comes first and the source second.
    GameObjectUtils::CopyComponentValues(copy, speed);
    EXPECT_EQ(copy.Metres, 7.0f);
    // The first behaviour of the root is the clip player, and values can't be copied between
    // different classes.
    EXPECT_THROW(GameObjectUtils::CopyComponentValues(*root.Behaviours()[0], speed), std::invalid_argument);
}

TEST_F(ResourceSystemTest, BringsAnAtlasThatIsNeeded)
{
    ContentSource source = Packages(GAME);
    source.Packaged["Assets/AssetBundles/Atlases/Menu.spriteatlas"] = EncodePicture(Engine::Texture(64, 32));
    // Puts the atlas into the package "game", so it can be found only after that group is loaded.
    source.Plan.Packages[0].Holds.push_back("Assets/AssetBundles/Atlases/");
    WriteContent(source, content.Path);
    std::vector<std::shared_ptr<Engine::Texture>> atlases;
    const auto request = [&](const char* name) {
        // The callback runs within Raise, so the results can be counted right after the requests.
        const auto take = [&](const auto& atlas) { atlases.push_back(atlas); };
        SpriteAtlasLateLoader::AtlasRequested().Raise(name, take);
    };
    ResourceSystem::Initialize("", /*reinit=*/true);
    request("Menu"); // This request comes too early.
    Load(Start(), "game");
    request("Menu");
    request("None");
    // The early request got no answer at all, while the one for an unknown atlas was answered with
    // null. That makes two answers for three requests.
    ASSERT_EQ(atlases.size(), 2u);
    EXPECT_EQ(atlases[0]->Width(), 64);
    EXPECT_EQ(atlases[1], nullptr);
}

TEST_F(ResourceSystemTest, BringsSpritesToTheAsynchronousLoader)
{
    const std::string path = "Assets/game/Icon.png";
    WriteContent(Packages({{path, EncodePicture(Engine::Texture(8, 4))}}), content.Path);
    AsyncLoader& loader = Director::Instance().AsyncLoader();
    Load(Start(), "game");
    std::shared_ptr<Engine::Asset> icon;
    const auto take = [&](const std::string&, const auto& sprite) { icon = sprite; };
    // The handler is set after the call returns, so it relies on the load finishing in a later
    // frame.
    loader.LoadSpriteAsync(path, this)->completeHandler = take;
    EXPECT_TRUE(Run([&] { return icon != nullptr; }));
    // The cast to a reference throws if the loader brought anything but a sprite.
    EXPECT_EQ(dynamic_cast<Engine::Sprite&>(*icon).Size(), (Engine::Vector2{8.0f, 4.0f}));
}

TEST_F(ResourceSystemTest, FindsLooseFiles)
{
    ContentSource source = Packages(GAME);
    source.Archives["texts"] = {{"en/a.txt", "Aim"}, {"en/b.txt", "Bowl"}, {"zh/a.txt", "C"}};
    source.Plan.Groups[0].Archives = {"texts"};
    WriteContent(source, content.Path);
    ResourceSystem& resources = Start();
    // The first part of the path is the archive, the rest is the file in it. No group has to be
    // loaded for this.
    EXPECT_EQ(resources.LoadResourceFile("texts/en/a.txt")->ReadAllText(), "Aim");
    EXPECT_EQ(resources.LoadAllResourceFiles("texts/en/").size(), 2u);
    // A valid path to a missing file still gives an object, whose reading then fails. A path that
    // leads out of the content, or an empty one, gives no object.
    EXPECT_EQ(resources.LoadResourceFile("texts/none.txt")->ReadAllBytes(), std::nullopt);
    EXPECT_EQ(resources.LoadResourceFile("../Resources"), nullptr);
    EXPECT_EQ(resources.LoadResourceFile(""), nullptr);

    const std::string cached = Engine::Folders().Persistent + "/ArchivesCache/texts/en/a.txt";
    // A file in the cache on the device goes before the shipped one, until loading the group that
    // owns the archive brings the shipped text back.
    Engine::WriteFile(cached, "Old");
    EXPECT_EQ(resources.LoadResourceFile("texts/en/a.txt")->ReadAllText(), "Old");
    Load(resources, "game");
    EXPECT_EQ(resources.LoadResourceFile("texts/en/a.txt")->ReadAllText(), "Aim") << "nothing hides the shipped files";

    EXPECT_TRUE(resources.ImportantResourceHash().IsAbsent());
    // This list is static and outlives the test, so it is cleared at the end to keep later tests
    // unaffected.
    ResourceChecker::mControlFiles = {"texts/en/a.txt", "texts/zh/a.txt"};
    ResourceSystem::RefreshImportantResourceHash();
    const Engine::Text hash = resources.ImportantResourceHash();
    EXPECT_EQ(hash.size(), 32u);
    // The same files in another order give another hash, so the order of the list is part of the
    // result.
    std::ranges::reverse(ResourceChecker::mControlFiles);
    ResourceSystem::RefreshImportantResourceHash();
    EXPECT_NE(resources.ImportantResourceHash(), hash);
    // One missing file leaves no hash at all, rather than a hash of the files that were found.
    ResourceChecker::mControlFiles.push_back("texts/none.txt");
    ResourceSystem::RefreshImportantResourceHash();
    EXPECT_TRUE(resources.ImportantResourceHash().IsAbsent());
    ResourceChecker::mControlFiles.clear();
}
