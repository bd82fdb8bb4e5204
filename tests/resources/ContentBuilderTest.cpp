/*
 * Runs the steps of the content builder: reading a source, making media, adding default views,
 * recording a match, checking and writing. Most tests fill a small ContentSource in memory, spoil
 * or extend one thing, and look at the bytes, the error text or the fault lines that follow. The
 * last two read the game's real content folder instead, so a change to the content itself can make
 * them fail. Checks of content need a World whose class registry knows the behaviours that the
 * content names.
 */
#include <filesystem>

#include <gtest/gtest.h>

#include "app/GameClasses.h"
#include "engine/device/Files.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/scene/Content.h"
#include "engine/scene/Fields.h"
#include "engine/scene/World.h"
#include "match_rules/Replays.h"
#include "model/match/RecordedReplay.h"
#include "tests/foundation/TemporaryFolder.h"
#include "tools/content_builder/CheckContent.h"
#include "tools/content_builder/CoachMatch.h"
#include "tools/content_builder/DefaultViews.h"
#include "tools/content_builder/MakeMedia.h"
#include "tools/content_builder/WriteContent.h"
#include "wire/Serializer.h"

namespace fs = std::filesystem;

namespace {

// A view with a single reference, registered but without a drawn template. Through FIELDS the
// builder can see _title and give it an object.
class ShopView final : public Engine::Behaviour {
public:
    Engine::Ref<Engine::SceneObject> _title;
    FIELDS(FIELD(_title))
};

// Maps each file's path within the folder to its bytes, so that two folders compare equal wherever
// they lie. Empty folders make no difference.
std::map<std::string, std::string> Bytes(const std::string& folder)
{
    std::map<std::string, std::string> bytes;
    for (const auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file())
            bytes[fs::relative(entry.path(), folder)] = Engine::ReadFile(entry.path()).value();
    return bytes;
}

} // namespace

TEST(ContentBuilder, PacksTheSameBytesAgain)
{
    const TemporaryFolder first, second;
    ContentSource source;
    source.Plan.Packages = {{"game", {"Assets/"}}};
    source.Packaged = {{"Assets/a", "1"}, {"Assets/b", "2"}};
    source.Archives = {{"texts", {{"a.txt", "3"}}}};
    WriteContent(source, first.Path);
    // A leftover that the first folder lacks. The results can be equal only if WriteContent()
    // removes it, and if nothing that changes between runs, such as a time, gets into the files.
    Engine::WriteFile(second.Path + "/ResourcesBuild/AssetBundles/Windows/old", "left over");
    WriteContent(source, second.Path);
    EXPECT_EQ(Bytes(first.Path), Bytes(second.Path));
}

TEST(MadeMedia, MakesOnlyWhatIsNew)
{
    const TemporaryFolder folder;
    // Plays one run of the program "maker" and returns the sources that were really painted. Each
    // picture must be right whether it was painted or kept.
    const auto build = [&](const std::string& maker, std::initializer_list<const char*> sources) {
        std::string made;
        MadeMedia media(folder.Path, maker);
        for (const char* source : sources) {
            // The comma notes the source first and then returns the picture, so "made" grows only
            // when Make() calls this.
            const auto make = [&] { return made += source, std::string("picture of ") + source; };
            EXPECT_EQ(media.Make(source, make), std::string("picture of ") + source);
        }
        media.Finish();
        return made;
    };
    EXPECT_EQ(build("1", {"a", "b"}), "ab");
    EXPECT_EQ(build("1", {"a", "c"}), "c");
    // The second run did not ask for "b", so its picture is gone. Left are those of "a" and "c",
    // and the note of the maker.
    EXPECT_EQ(Bytes(folder.Path).size(), 3u) << "two pictures, and who made them";
    EXPECT_EQ(build("2", {"a", "c"}), "ac") << "another program may paint otherwise";
    const auto fail = [] { return std::string("made again"); };
    // LeftIn() needs no maker, and must find the kept picture without calling the function.
    EXPECT_EQ(MadeMedia::LeftIn(folder.Path).Make("a", fail), "picture of a");
}

TEST(ContentBuilder, RefusesPlansThatCannotWork)
{
    const TemporaryFolder folder;
    ContentSource good;
    good.Plan.Packages = {{"game", {"Assets/"}}};
    good.Plan.Groups = {{.Name = "FULLGAME", .AssetBundles = {"game"}}};
    good.Packaged = {{"Assets/a", "1"}};
    // Applies one change to a copy of the good plan and returns the complaint, or an empty text if
    // the plan is accepted. Other kinds of exception pass through and fail the test.
    const auto fault = [&](auto change) -> std::string {
        ContentSource source = good;
        change(source);
        try {
            WriteContent(source, folder.Path);
            return {};
        } catch (const std::runtime_error& error) {
            return error.what();
        }
    };
    // The unchanged plan must pass, or the complaints below could have another cause.
    EXPECT_EQ(fault([](ContentSource&) { }), "");
    // The only package takes paths that begin with "Assets/", which this one does not.
    EXPECT_EQ(fault([](auto& source) { source.Packaged["Scenes/Game"] = "[]"; }), "No package holds Scenes/Game");
    EXPECT_EQ(fault([](auto& source) { source.Plan.Groups[0].AssetBundles.push_back("game"); }),
              "The group FULLGAME names game twice");
    EXPECT_EQ(fault([](auto& source) { source.Plan.Groups[0].Archives.push_back("texts"); }),
              "The group FULLGAME names texts, which does not exist");
    // A group may need only groups listed before it. That rules out itself and any circle.
    EXPECT_EQ(fault([](auto& source) { source.Plan.Groups[0].Dependencies = {"FULLGAME"}; }),
              "The group FULLGAME needs FULLGAME, which does not stand above it");
}

TEST(ContentBuilder, NamesTheFileThatIsDamaged)
{
    const TemporaryFolder folder;
    const auto complaint = [](auto step) -> std::string {
        try {
            step();
            return {};
        } catch (const std::exception& error) {
            return error.what();
        }
    };
    ContentSource source;
    source.Packaged["Assets/Gong.wav"] = R"({"Tones": [[440]]})";
    EXPECT_TRUE(complaint([&] { MakeMedia(source); }).starts_with("Assets/Gong.wav: "));

    const std::string plan = folder.Path + "/Packages.json";
    const std::string recipes = folder.Path + "/Recipes/New.json";
    // The recipe is valid JSON but no usable recipe. It lies there from the start, so the first
    // complaint about the plan shows that the plan is read first.
    Engine::WriteFile(recipes, R"([{"File": {}}])");
    Engine::WriteFile(plan, "{");
    EXPECT_TRUE(complaint([&] { ContentSource::Read(folder.Path); }).starts_with(plan + ": "));
    // With a readable plan, reading gets as far as the recipe and names that instead.
    Engine::WriteFile(plan, "{}");
    EXPECT_TRUE(complaint([&] { ContentSource::Read(folder.Path); }).starts_with(recipes + ": "));

    Engine::World world;
    // The colon after "Length" is missing, so the class that follows cannot be read either. The
    // check must still report the file, once, and not throw.
    source.Packaged = {{"Assets/Lane.asset", R"({"Length" 18, "Class": "Lane"})"}};
    const ContentFaults faults = CheckContent(source, world);
    ASSERT_EQ(faults.Lines.size(), 1u) << "though its class cannot be told";
    EXPECT_TRUE(faults.Lines[0].starts_with("Assets/Lane.asset: ")) << faults.Lines[0];
}

TEST(ContentBuilder, FindsTextsThatNobodyShouldSeeOrEverSees)
{
    // Counts the faults of a panel with one label. The text is inserted as it is, so it must not
    // contain quotes. "more" lands behind the label's closing brace, beside "Label", and therefore
    // has to begin with a comma.
    const auto faultsOf = [](const std::string& name, const std::string& text, const char* more = "") {
        Engine::World world;
        RegisterGameClasses(world.Classes());
        ContentSource source;
        source.Packaged["Assets/Panel.prefab"] = Engine::Format(
            R"({"Name": "Panel", "Children": [{"Name": "{0}", "Rectangle": {}, "Label": {"Text": "{1}"}{2}}]})", name,
            text, more);
        return CheckContent(source, world).Lines.size();
    };
    EXPECT_EQ(faultsOf("Title", "Play", R"(, "Localize": "ButtonPlay")"), 1u) << "the key's text takes its place";
    EXPECT_EQ(faultsOf("Title", "", R"(, "Localize": "ButtonPlay")"), 0u);
    // These look like a running countdown that someone typed in, and are faults under any name of
    // the label.
    for (const char* text : {"04 : 12 : 33", "00:17", "2h 14m", "48s"})
        EXPECT_EQ(faultsOf("Label", text), 1u) << text;
    // A bare number is a fault only because of the label's name: the "7" below passes under
    // "Label".
    EXPECT_EQ(faultsOf("LblTimerDigits", "18"), 1u);
    // Zeros, counts and names with numbers may well be meant as they stand.
    for (const char* text : {"00 : 00 : 00", "0h", "31/50", "x3", "7", "Tour 3"})
        EXPECT_EQ(faultsOf("Label", text), 0u) << text;
}

TEST(ContentBuilder, WritesTemplatesForViewsThatNobodyHasDrawn)
{
    Engine::World world;
    world.Classes().Add<ShopView>();
    ContentSource source;
    // Holds two mistakes: "Shop" is not a registered class, and ShopView has no field "Size".
    // These are the two faults expected below, so the generated view adds none.
    source.Packaged["Assets/AssetBundles/Prefabs/UIView/OldView.prefab"] = R"({"Shop": {}, "ShopView": {"Size": 1}})";
    AddDefaultViews(source, world.Classes());
    // The view is listed under the name of its controller: ShopView becomes ShopController, while
    // the path keeps the view's name.
    EXPECT_TRUE(source.BuiltIn["UIDataCollector"].find(
                    R"({"Type":"ShopController","Path":"Assets/AssetBundles/Prefabs/UIView/ShopView.prefab"})")
                != std::string::npos)
        << source.BuiltIn["UIDataCollector"];
    const ContentFaults faults = CheckContent(source, world);
    ASSERT_EQ(faults.Lines.size(), 2u) << "of the one that was written wrongly by hand";
    EXPECT_TRUE(faults.Lines[0].starts_with("Assets/AssetBundles/Prefabs/UIView/OldView.prefab: ")) << faults.Lines[0];
    // The world gets to know the source only through CheckContent(), so that call has to come
    // first.
    const Engine::SceneObject* view =
        world.Content().LoadTemplate("Assets/AssetBundles/Prefabs/UIView/ShopView.prefab");
    ASSERT_TRUE(view);
    // The field _title must point to an object named after it, without the underscore and with a
    // capital.
    EXPECT_EQ(view->FindBehaviour<ShopView>()->_title->Name, "Title");
}

TEST(ContentBuilder, RecordsAMatchOfTheCoach)
{
    using namespace Shared::Messages;
    Engine::World world;
    RegisterGameClasses(world.Classes());
    ContentSource source = ContentSource::Read(CONTENT_FOLDER);
    RecordCoachMatch(source, world);
    const std::string& file = source.BuiltIn.at("Replays/TutorialSecondStage/Slingshot");
    const auto recording = Orvel::Vesk::Serializer::Serializer().Decompress<ReplayRecording::RecordedReplay>(
        std::span(reinterpret_cast<const uint8_t*>(file.data()), file.size()));
    ASSERT_TRUE(recording);
    const PlayerMatchData& match = *recording->MatchData;
    EXPECT_EQ(match.Replays.back()->Frame, 3);
    // Together the two limits allow 21 to 26 whole points. A change to the coach's throws or to
    // the scoring must keep the result in that range.
    EXPECT_GT(match.MetaData->Score, 20) << "a coach who can throw";
    EXPECT_LT(match.MetaData->Score, 27) << "and lets beginners win";
    for (const auto& ball : match.MetaData->PlayerData->Rackspot->BallsState)
        EXPECT_EQ(ball->Level, 1) << "as all balls begin";
    for (const auto& replay : match.Replays) {
        EXPECT_TRUE(Replays::DeserializeInternals(*replay, Orvel::Vesk::Serializer::Serializer()));
        // A nearly empty recording could be unpacked just as well; the counts show that each
        // replay holds real play.
        EXPECT_GT(replay->GetFrames().Count(), 100);
        EXPECT_GT(replay->GetCommands().Count(), 20);
    }
}

TEST(ContentBuilder, FindsNoFaultInTheGamesContent)
{
    Engine::World world;
    RegisterGameClasses(world.Classes());
    ContentSource source = ContentSource::Read(CONTENT_FOLDER);
    MakeMedia(source);
    // Both steps add to the source, so they come before the check, which then covers what was
    // generated too.
    AddDefaultViews(source, world.Classes());
    // Comparing with an empty list, instead of asking whether it is empty, makes a failure print
    // the faults.
    EXPECT_EQ(CheckContent(source, world).Lines, std::vector<std::string>());
}
