/*
 * Opens each packaged window prefab under the root panel, steps a world by hand and checks what
 * comes out. FaultsOf opens a window, fills its labels and gathers what WindowFaults, the work
 * counters and the log say against it, while PlacesIn measures where its rectangles lie after a
 * change of screen. The fixture gives each test its own copy of the shared content, extended by a
 * made-up language with longer texts. Screen size and language are global, so the tests set them
 * before they open a window. The last test turns the checks on small faulty windows, to show that
 * they can fail.
 */
#include <algorithm>
#include <cmath>
#include <map>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/GameClasses.h"
#include "core/data/Localization.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Utf.h"
#include "engine/device/Files.h"
#include "engine/scene/Json.h"
#include "engine/scene/ObjectFile.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Screen.h"
#include "engine/ui/UserInterface.h"
#include "tests/content/windows/WindowFaults.h"
#include "tools/content_builder/MakeMedia.h"
#include "tools/content_builder/SourceContent.h"
#include "ui/windows/BaseView.h"

using namespace Engine;
using Client::Localization;
using testing::PrintToString;

namespace {

// The key under which the fixture adds its made-up language. FaultsOf compares the current
// language with it to decide whether the example texts of a template need translating too.
constexpr const char* LONG_LANGUAGE = "Loongish";

/// Doubles every vowel, which makes a text a third longer, as it is in many languages. Tags and places for values stay.
std::string InLoongish(std::string_view text)
{
    // "<b>Game</b> {0}" becomes "<b>Gaamee</b> {0}". Bytes that are not ASCII vowels are copied as
    // they are, so letters of several bytes stay whole.
    std::string result;
    char closing = 0;
    for (const char letter : text) {
        result += letter;
        // While a tag or a place is open, only its own closing sign matters, so a brace within a
        // tag starts nothing new and no vowel in it is doubled. If the sign never comes, the rest
        // of the text stays as it was.
        if (letter == closing)
            closing = 0;
        else if (!closing && (letter == '<' || letter == '{'))
            closing = letter == '<' ? '>' : '}';
        else if (!closing && std::string_view("aeiouAEIOU").find(letter) != std::string_view::npos)
            result += letter;
    }
    return result;
}

/// Gives the content with its pictures and sounds. They take seconds to make, so all tests share them.
const ContentSource& GameContent()
{
    // Made at the first call and kept until the program ends. It is const because a change by one
    // test would reach those after it.
    static const ContentSource content = [] {
        ContentSource source = ContentSource::Read("content");
        MakeMedia(source);
        return source;
    }();
    return content;
}

/// Gives each test the game's classes and content, with one more language.
class WindowsTest : public testing::Test {
protected:
    WindowsTest()
    {
        RegisterGameClasses(World.Classes());
        // This is a copy, so the language added below and the pictures that a test adds stay with
        // this test.
        Source = GameContent();
        std::string& file = Source.BuiltIn.at(Localization::FILE_NAME);
        Json languages = Json::parse(file);
        Json longTexts;
        // The first language of the file is the model for the long one, so both have the same
        // keys. A value that is no text would make get throw.
        for (const auto& [key, text] : languages.front().items()) {
            longTexts[key] = InLoongish(text.get<std::string>());
            // Capitals let Translate find a text however the template writes it. Where two keys
            // have texts that differ only in case, the later one stays, which is as long as the
            // other.
            _longTexts[ToUpper(text.get<std::string>())] = longTexts[key];
        }
        languages[LONG_LANGUAGE] = std::move(longTexts);
        file = languages.dump();
        // This waits until the new language is in the file. EachFaultIsFound adds a picture to
        // Source after this point and expects it to be found, so the content must go on reading
        // from Source itself.
        Content.emplace(Source, World);
        // Types from Assert upwards in the order of LogType are kept for FaultsOf, and lower ones
        // are dropped.
        Log::SetSink([this](const std::string& message, const std::string&, LogType type) {
            if (type >= LogType::Assert)
                _logged.push_back(message);
        });
    }
    // The sink holds this test and writes to _logged, which is destroyed before Content and World.
    // A line logged while those two are taken down would otherwise go to a dead list.
    ~WindowsTest() override { Log::SetSink({}); }

    /// Lists the faults of a window that is shown alone, with the texts of its template, until it has opened. Lines
    /// that were logged since the last call count too, such as those about missing pictures and classes.
    std::vector<std::string> FaultsOf(const SceneObject& original, const std::map<std::string, std::string>& data = {})
    {
        SceneObject& interface = Instantiate(*World.Content().LoadTemplate("UI/RootUIPanel"));
        SceneObject& window = Instantiate(original, interface.FindChild("RootUIPanel"));
        // The small windows of EachFaultIsFound have no view and are simply there once they are
        // instantiated.
        if (auto* view = window.FindBehaviour<UISystem::BaseView>())
            view->ShowView(100);
        if (Localization::CurrentLanguage() == LONG_LANGUAGE)
            Translate(window);
        std::vector<std::string> missing;
        for (const auto& [name, text] : data) {
            bool isThere = false;
            // A name fits the label's own object or its parent, so "BtnSilver" also reaches a
            // label that lies directly in the button. Each label that fits gets the text.
            for (Label* label : window.AllOnDescendants<Label>())
                if (label->Owner()->Name == name
                    || (label->Owner()->Parent() && label->Owner()->Parent()->Name == name)) {
                    label->SetText(text);
                    isThere = true;
                }
            // A name without a label counts as a fault. If an object is renamed, the test fails
            // instead of quietly leaving its text unchecked.
            if (!isThere)
                missing.push_back(name + " is no text");
        }
        // Thirty frames are one second of game time, in which the window opens and lays out the
        // new texts before it is judged.
        Run(30);
        std::vector<std::string> faults = WindowFaults(window);
        // The comma runs two more seconds only if the window was busy at the first look, and then
        // the second look decides. A window at rest costs just three more frames.
        if (IsAtWork() && (Run(60), IsAtWork())) // Some windows take longer to open.
            faults.emplace_back("is laid out or set in every frame");
        // The window goes before the log is emptied, so lines logged by its destruction still
        // count for it and not for the next window. It also must not stay in the world beside the
        // next one.
        interface.DestroyNow();
        std::ranges::move(missing, std::back_inserter(faults));
        std::ranges::move(std::exchange(_logged, {}), std::back_inserter(faults));
        return faults;
    }

    // PHONE has the width of the design and is the screen the others are measured against. TALL is
    // longer at the same width, and WIDE is broader for its height.
    static constexpr std::pair<int, int> PHONE{1080, 1920}, TALL{1080, 2340}, WIDE{1536, 2048};

    /// An object as it lies on a screen.
    struct Place {
        std::string Name;
        Rect Area; ///< The area in pixels.
        bool IsSeen; ///< Whether the whole object is seen.

        // Compares exactly, which works because PlacesIn rounds areas to whole pixels.
        bool operator==(const Place&) const = default;
    };
    // GoogleTest finds this function by the type of its argument and uses it in failures, where it
    // would otherwise print raw bytes.
    friend void PrintTo(const Place& place, std::ostream* out)
    {
        *out << place.Name << ' ' << place.Area.x << ' ' << place.Area.y << ' ' << place.Area.width << " x "
             << place.Area.height << '\n';
    }

    /// Gives the places of all objects on the second screen when the window was opened on the first.
    std::vector<Place> PlacesIn(const SceneObject& original, std::pair<int, int> openedOn, std::pair<int, int> seenOn)
    {
        Screen::SetSize(openedOn.first, openedOn.second);
        SceneObject& interface = Instantiate(*World.Content().LoadTemplate("UI/RootUIPanel"));
        SceneObject& window = Instantiate(original, interface.FindChild("RootUIPanel"));
        // Half a second lets the window open on the first screen. After the change, three frames
        // are enough for layouts to follow, and a window that needs longer shows up as a
        // difference.
        Run(15);
        Screen::SetSize(seenOn.first, seenOn.second);
        Run(3);
        std::vector<Place> places;
        // The list follows the order of the objects in the window, so the lists of two calls can
        // be compared entry by entry.
        for (const Rectangle* rectangle : window.AllOnDescendants<Rectangle>()) {
            const SceneObject& object = *rectangle->Owner();
            const Canvas* canvas = Canvas::Of(object);
            const auto corners = rectangle->WorldCorners();
            const Vector2 min = WorldToScreenPoint(canvas->Camera(), corners[0]);
            const Vector2 max = WorldToScreenPoint(canvas->Camera(), corners[2]);
            const auto* graphic = object.FindBehaviour<Graphic>();
            // The size is rounded from the exact corners and not from the rounded ones. A left
            // edge at 0.4 and a right edge at 1079.6 give x 0 and width 1079, which is one reason
            // why comparisons with a screen need some tolerance.
            places.push_back(
                {Format("{0}/{1}", object.Parent()->Name, object.Name),
                 {std::round(min.x), std::round(min.y), std::round(max.x - min.x), std::round(max.y - min.y)},
                 graphic && graphic->IsEnabled() && object.IsActive() && !object.FindOnAncestors<Mask>()});
        }
        interface.DestroyNow();
        return places;
    }

    // Content is built from Source and World, so it is declared after them and goes before them.
    // It is optional because Source must first get its extra language in the constructor's body.
    ContentSource Source;
    Engine::World World;
    std::optional<SourceContent> Content;

private:
    void Run(int frames)
    {
        // A fixed step makes the result independent of how fast the machine is: 30 frames are one
        // second.
        for (int frame = 0; frame < frames; ++frame)
            World.Step(1.0f / 30.0f);
    }
    /// Answers whether layouts or texts are worked out while nothing happens.
    bool IsAtWork()
    {
        // The counters are compared over three frames without input, and a single layout or text
        // worked out in that time is enough for a yes.
        const UiWork before = UserInterface::Current().Work();
        Run(3);
        const UiWork after = UserInterface::Current().Work();
        return after.Layouts + after.Texts > before.Layouts + before.Texts;
    }
    /// Translates the texts that a template holds as examples, as code gives many labels their text.
    void Translate(SceneObject& object)
    {
        // Only a text that equals a known one as a whole is replaced, so names and numbers in the
        // template stay. "SETTINGS" is found even if the language file says "Settings", and then
        // takes the case of the file.
        if (auto* label = object.FindBehaviour<Label>())
            if (const auto text = _longTexts.find(ToUpper(label->Text())); text != _longTexts.end())
                label->SetText(text->second);
        for (SceneObject* child : object.Children())
            Translate(*child);
    }

    std::vector<std::string> _logged;
    std::map<std::string, std::string> _longTexts; ///< The long texts by the English ones in capitals.
};

} // namespace

// Opens each window six times: on three screens, each in the language that was current at the
// start and in the long one.
TEST_F(WindowsTest, FitEveryScreenAndLanguage)
{
    constexpr std::pair<int, int> SCREENS[] = {{1080, 1920}, {1080, 2340}, {1536, 2048}};
    const std::string english = Localization::CurrentLanguage();
    int count = 0;
    for (const auto& [path, file] : Source.Packaged) {
        const std::string name = FileNameWithoutExtension(path);
        if (path.find("/UIView/") == std::string::npos)
            continue;
        const SceneObject* original = World.Content().LoadTemplate(path);
        // An assertion stops the test here, as the template is dereferenced below.
        ASSERT_TRUE(original) << path;
        for (const auto& [width, height] : SCREENS)
            for (const std::string& language : {english, std::string(LONG_LANGUAGE)}) {
                Screen::SetSize(width, height);
                // Only 1080 x 2340 passes, as 2340 is more than 2160. The safe area then runs from
                // 80 to 2220 and leaves 80 pixels free at one end and 120 at the other. It is
                // worked out from the screen's size, so SetSize comes first.
                if (height > 2 * width) // Such a phone has no frame.
                    Screen::SetSafeArea({0.0f, 80.0f, Screen::Size().x, Screen::Size().y - 200.0f});
                // The language is set before the window exists, and FaultsOf reads it again to
                // decide about translating.
                Localization::SetCurrentLanguage(language);
                for (const std::string& fault : FaultsOf(*original))
                    ADD_FAILURE() << name << ": " << fault << " (" << width << " x " << height << ", " << language
                                  << ")";
                ++count;
            }
    }
    // Without this the test would pass if the folder were renamed and no window were found.
    EXPECT_GT(count, 0);
}

// A window that was open while the screen changed must end up just like one that was opened on the
// new screen. Both directions are tried, since a layout may follow growth but not shrinking.
TEST_F(WindowsTest, LieAlikeWhereTheScreenChangedUnderThem)
{
    for (const auto& [path, file] : Source.Packaged)
        if (path.find("/UIView/") != std::string::npos) {
            const SceneObject& original = *World.Content().LoadTemplate(path);
            for (const auto& [from, to] : {std::pair(TALL, WIDE), std::pair(WIDE, TALL)})
                EXPECT_EQ(PlacesIn(original, from, to), PlacesIn(original, to, to)) << FileNameWithoutExtension(path);
        }
}

TEST_F(WindowsTest, FillOtherScreensAndStandInTheirMiddle)
{
    constexpr float TOLERANCE = 3.0f;
    // An area covers the screen if no edge falls short by more than the tolerance. On a width of
    // 1080, a right edge at 1077 still counts and one at 1076 does not.
    const auto covers = [](const Rect& area, std::pair<int, int> screen) {
        return area.x <= TOLERANCE && area.y <= TOLERANCE
            && area.Max().x >= static_cast<float>(screen.first) - TOLERANCE
            && area.Max().y >= static_cast<float>(screen.second) - TOLERANCE;
    };
    // Only the horizontal middle counts, since windows may hang at the top or the bottom.
    const auto isInMiddle = [](const Rect& area, std::pair<int, int> screen) {
        return std::abs(area.Center().x - static_cast<float>(screen.first) * 0.5f) <= TOLERANCE;
    };
    for (const auto& [path, file] : Source.Packaged) {
        if (path.find("/UIView/") == std::string::npos)
            continue;
        const SceneObject& original = *World.Content().LoadTemplate(path);
        const std::vector<Place> designed = PlacesIn(original, PHONE, PHONE);
        for (const auto& screen : {TALL, WIDE}) {
            const std::vector<Place> places = PlacesIn(original, screen, screen);
            // The lists are compared by index below, so they must be equally long.
            ASSERT_EQ(places.size(), designed.size());
            for (size_t i = 0; i < places.size(); ++i) {
                const Rect& area = designed[i].Area;
                if (!designed[i].IsSeen)
                    continue;
                // What fills the design must fill the other screens too. What is wider than half
                // the design and centred must stay centred: an object 600 wide with its middle at
                // 540 must have it at 768 on WIDE. Narrower or off-centre objects are not judged.
                if (covers(area, PHONE)) {
                    EXPECT_TRUE(covers(places[i].Area, screen))
                        << FileNameWithoutExtension(path) << " ends within the screen: " << PrintToString(places[i]);
                } else if (area.width > static_cast<float>(PHONE.first) * 0.5f && isInMiddle(area, PHONE)) {
                    EXPECT_TRUE(isInMiddle(places[i].Area, screen))
                        << FileNameWithoutExtension(path) << " is off-centre: " << PrintToString(places[i]);
                }
            }
        }
    }
}

// Puts the longest values into the named labels and lets FaultsOf report what no longer fits. The
// keys are names of objects in the prefabs.
TEST_F(WindowsTest, OfAMatchHoldTheLongestNamesAndTheLargestSums)
{
    constexpr const char* NAME = "Maximilian-Wolfgang Schwarzman"; // This name has 30 letters.
    constexpr const char* SUM = "9 876 543 210";
    constexpr const char* SHORT_SUM = "9876.5M";
    // The largest signed number of 32 bits.
    constexpr const char* NUMBER = "2147483647";
    const std::pair<const char*, std::map<std::string, std::string>> cases[] = {
        {"RoomView",
         {{"LblPrize", SHORT_SUM},
          {"LblAudience", NUMBER},
          {"WinRatingLbl", "+99999"},
          {"LoseRatingLbl", "-99999"},
          {"LblBet", SHORT_SUM},
          {"LblUnlockCup", NUMBER}}},
        {"PrepareMatchView",
         {{"PlayerNick", NAME},
          {"OpponentNick", NAME},
          {"PrizeBonusText", SUM},
          {"PlayerRating", NUMBER},
          {"OpponentRating", NUMBER},
          {"PlayerERLbl", NUMBER},
          {"OppERLbl", NUMBER}}},
        {"InGameView",
         {{"Nick", NAME},
          {"FameLbl", "99999"},
          {"LbPlayerTurn", std::string(NAME) + ", your turn!"},
          {"LbOpponentTurn", std::string(NAME) + "'s turn"}}},
        {"PostGameView",
         {{"LblNick", NAME},
          {"LblPreviousRating", NUMBER},
          {"LblCurrentRating", NUMBER},
          {"AllPrizeCashLbl", SUM},
          {"PrizeBonusWithFollowers", SUM},
          {"FollowersPrizeCashLbl", SUM},
          {"PlayeFollowersResult", "999999\n9999999"},
          {"LblRewardPoints", "+99999"},
          {"LblCurrencyGold", SUM},
          {"LblCurrencySilver", SUM}}},
        // The player sees these windows after the match.
        {"TopMenuView", {{"RatingTooltipButton", NUMBER}, {"BtnSilver", SUM}, {"BtnGold", SUM}}},
        {"QuestPopupView", {{"Title", NAME}, {"LblProgressText", "2147483647/2147483647"}}},
        {"NewFameLevelWindowView", {{"LblFameLevel", NAME}}},
        {"ProfileMenuView",
         {{"LblName", NAME},
          {"LblRank", NAME},
          {"LblLeagueName", NAME},
          {"LblRating", NUMBER},
          {"LblProfileViewCount", NUMBER}}},
    };
    Screen::SetSize(1080, 1920);
    Localization::SetCurrentLanguage(Localization::GetAllLanguages().front());
    for (const auto& [name, data] : cases) {
        const std::string path = Format("Assets/AssetBundles/Prefabs/UIView/{0}.prefab", name);
        for (const std::string& fault : FaultsOf(*World.Content().LoadTemplate(path), data))
            ADD_FAILURE() << name << ": " << fault;
    }
}

// Tests the checks themselves with windows that have one mistake each, so that a check which no
// longer finds anything is noticed.
TEST_F(WindowsTest, EachFaultIsFound)
{
    struct Case {
        const char* Name;
        const char* Children;
        // Parts of the expected faults in the order in which FaultsOf lists them: those of
        // WindowFaults, then unrest, then what was logged. An empty list demands that nothing is
        // found.
        std::vector<std::string> Faults;
    };
    const Case cases[] = {
        {"all is well", R"({"Name": "Buy", "Template": "UI/Blocks/Button"})", {}},
        {"a text too long",
         R"({"Name": "Title", "Rectangle": {"Width": 60}, "Label": "SETTINGS"})",
         {"Title: \"SETTINGS\""}},
        {"a bare key", R"({"Name": "Title", "Rectangle": {"Width": 500}, "Label": "ButtonPlay"})", {"shows the key"}},
        {"too small for a thumb",
         R"({"Name": "Buy", "Template": "UI/Blocks/Button", "Rectangle": {"Width": 83, "Height": 60}})",
         {"only 83 x 60"}},
        {"off the screen",
         R"({"Name": "Buy", "Template": "UI/Blocks/Button", "Rectangle": {"Left": -50, "Width": 400}})",
         {"leaves the screen"}},
        {"under another",
         R"({"Name": "Buy", "Template": "UI/Blocks/Button"},
            {"Name": "Sell", "Template": "UI/Blocks/Button", "Rectangle": {"X": 150}})",
         {"Buy: is pressed and lies under Sell"}},
        {"a picture that is not there",
         R"({"Name": "Icon", "Image": {"Sprite": "Nowhere.png"}})",
         {"white surface", "Nowhere.png"}},
        {"a damaged picture",
         R"({"Name": "Icon", "Image": {"Sprite": "Damaged.png"}})",
         {"cannot be read", "no Sprite"}},
        {"a text that is never at rest",
         R"({"Name": "Title", "Rectangle": {"Width": 500}, "Label": "SHOP", "ClipPlayer": {"PlayAutomatically": true,
             "Clips": [{"IsLooping": true, "Tracks": [{"Property": "Label.FontSize", "Curves": [[[0, 30], [1, 40]]]}]}]}})",
         {"in every frame"}},
    };
    // These bytes are there but cannot be decoded, unlike "Nowhere.png", which does not exist at
    // all.
    Source.BuiltIn["Damaged.png"] = "no picture";
    Screen::SetSize(1080, 1920);
    Localization::SetCurrentLanguage(Localization::GetAllLanguages().front());
    for (const auto& [name, children, faults] : cases) {
        SCOPED_TRACE(name);
        // Each case gives only the children. The window around them fills its parent and has a
        // canvas of its own.
        const std::string file =
            std::string(R"({"Name": "Window", "Rectangle": {"Fill": 0}, "Canvas": {}, "Children": [)") + children
            + "]}";
        SceneObject* original = ReadObject(file, name, World.TemplateScene());
        std::vector<testing::Matcher<std::string>> expected;
        for (const std::string& fault : faults)
            expected.push_back(testing::HasSubstr(fault));
        // Number and order must match as well, so a second, unexpected fault fails the case too.
        EXPECT_THAT(FaultsOf(*original), testing::ElementsAreArray(expected));
    }
}
