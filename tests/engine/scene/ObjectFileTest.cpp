/*
 * Reads JSON text into scene objects, behaviours and assets, and compares the outcome with the
 * fields that the classes declare through FIELDS. A small set of shop classes stands in for game
 * code; the fixture registers them and serves files from memory. Tests then go through LoadScene,
 * Content().Load, MakeDefault or ReadObject and follow the resulting references. Faults in a text
 * do not stop the reading but arrive as log lines, which OneLine hands out and clears, so a test
 * has to ask for them after each step it wants to judge.
 */
#include "engine/scene/ObjectFile.h"

#include <gtest/gtest.h>

#include "engine/scene/BehaviourRegistry.h"
#include "engine/scene/Content.h"
#include "tests/engine/scene/Recorder.h"

namespace Engine {
namespace {

enum class Look { Plain, Golden };

struct Label : Behaviour {
    Text Words = "-";
    Color Ink = Color::WHITE;

    // The scale is set by code alone, so a test can tell from it that OnDefault has run.
    void OnDefault() override { Owner()->SetLocalScale({2, 1, 1}); }

    FIELDS(FIELD(Words), FIELD(Ink))
};

// Press is pure, so no object of this class can exist. A missing button has to be made from a
// registered class that derives from it, which here is Button.
struct BaseButton : Behaviour {
    Ref<Label> Title;
    virtual void Press() = 0;
    FIELDS(FIELD(Title))
};
struct Button final : BaseButton {
    Look Style = Look::Plain;
    void Press() override { }
    // The base class's fields must be named too, or Title would be unknown to files and defaults.
    FIELDS(FIELD(Style), FIELDS_OF(BaseButton))
};

struct ShopStyle : Asset {
    float Speed = 1.0f;
    List<int> Prices;
    FIELDS(FIELD(Speed), FIELD(Prices))
};

// It cannot be built itself, so a file has to name a deriving class under "Class".
struct Rule : Asset {
    virtual int Price() const = 0;
};
struct FixedPrice final : Rule {
    // Files may write the key as "Price", without the underscore and with a capital. The 1 remains
    // when the key is absent.
    int _price = 1;
    int Price() const override { return _price; }
    FIELDS(FIELD(_price))
};
struct PriceList final : Asset {
    std::vector<std::shared_ptr<Rule>> Rules;
    FIELDS(FIELD(Rules))
};

// Read accepts any bytes, so one file can be loaded both as this class and as Icon. Neither is
// registered with the world.
struct Picture final : Asset {
    bool Read(std::string_view) override { return true; }
};
struct Icon final : Asset {
    bool Read(std::string_view) override { return true; }
};

struct Shop;
struct Cell : Behaviour {
    // When a shop makes its cell by default, this is expected to lead back to that shop.
    Ref<Shop> Home;
    Ref<Label> Price;
    FIELDS(FIELD(Home), FIELD(Price))
};

// This is neither a behaviour nor an asset, which shows that plain structs with FIELDS can be
// nested in lists and can hold references themselves.
struct Offer {
    int Price = 5;
    Ref<Label> Tag;
    FIELDS(FIELD(Price), FIELD(Tag))
};

struct Shop : Behaviour {
    // The 3 is the number of stars made when nothing is given. TEMPLATE marks _cell as an object
    // to copy from, which is kept inactive.
    FIELDS(FIELD(_buyButton), FIELD(_stars, 3), FIELD(_offers), FIELD(_hint), TEMPLATE(_cell), FIELD(_style),
           FIELD(_place), FIELD(_fade), FIELD(_any))

    Ref<BaseButton> _buyButton;
    List<Ref<Label>> _stars;
    std::vector<Offer> _offers;
    Ref<SceneObject> _hint;
    Ref<Cell> _cell;
    std::shared_ptr<ShopStyle> _style;
    Vector3 _place;
    Curve _fade;
    // Any behaviour fits here, so a path can add a class after a colon to say which one is meant.
    Ref<Behaviour> _any;
};

struct ObjectFiles : testing::Test, WorldFixture {
    MemoryContent Files;

    ObjectFiles()
    {
        // Class names in the files are looked up among these, so they must be registered before
        // anything is read.
        World.Classes().Add<Label, Button, Cell, Shop>();
        World.Classes().AddAssets<ShopStyle, FixedPrice, PriceList>();
        World.Content().SetSource(&Files);
        Files.Files["ui/Cell.json"] = R"({"Name": "Cell", "Cell": {"Price": {"Label": {"Words": "10"}}}})";
        Files.Files["ui/Button.json"] = R"({"Name": "Button", "Button": {"Style": "Golden"}})";
        Files.Files["Style.json"] = R"({"Speed": 2.5, "Prices": [1, 2]})";
    }

    std::string OneLine()
    {
        std::string lines;
        // Taking the lines out empties the log, so each call returns only what is new. Every line
        // ends in a line break, which makes a second, unexpected line visible in a comparison.
        for (const std::string& line : std::exchange(Logged, {}))
            lines += line + "\n";
        return lines;
    }
};

TEST_F(ObjectFiles, FillAWholeScene)
{
    // References appear in each form: a path, an id, an object written in place, a file and null.
    // "#star" is used before the object with that id appears in the text, so references can only
    // be resolved once the whole tree has been read.
    Files.Files["scenes/Shop.json"] = R"([
        {
            "Name": "Shop", "Position": [0, 1, 0], "Rotation": [0, 90, 0], "Scale": 2, "Layer": "UI",
            "Shop": {
                "BuyButton": "Panel/Buy",
                "_stars": [{}, "#star", {"Position": [5, 0, 0], "Label": {"Ink": "#FF0000"}}],
                "_offers": [{"Price": 7}, {"Tag": null}],
                "Hint": null,
                "Enabled": true,
                "_cell": "ui/Cell.json",
                "_style": "Style.json",
                "_place": [1, 2, 3],
                "_fade": [[0, 0], [1, 1]],
                "_any": "/Shop/Panel/Buy:Button"
            },
            "Children": [{
                "Name": "Panel",
                "Children": [
                    {"Name": "Buy", "Template": "ui/Button.json",
                     "Children": [{"Name": "Title", "Label": {"Words": "BUY"}}]},
                    {"Name": "Star", "Id": "star", "Active": false, "Label": {}}
                ]
            }]
        },
        {"Name": "Light"}
    ])";
    World.LoadScene("Shop");
    World.Step(0.01f);
    EXPECT_EQ(OneLine(), "");

    auto& shop = *World.FindBehaviour<Shop>();
    SceneObject& root = *shop.Owner();
    EXPECT_EQ(World.ActiveScene().Roots().size(), 2u);
    // A turn of 90 degrees about the y axis takes forward to right.
    EXPECT_EQ(root.Forward(), Vector3::RIGHT);
    EXPECT_EQ(root.FindChild("Panel")->Position(), Vector3(0, 1, 0));

    const auto* buy = dynamic_cast<Button*>(shop._buyButton.Get());
    ASSERT_TRUE(buy);
    EXPECT_EQ(buy->Owner(), root.FindChild("Panel/Buy"));
    EXPECT_EQ(buy->Style, Look::Golden);
    // No text sets the Title field. The child named "Title" is found by the field's name.
    EXPECT_EQ(buy->Title->Words, "BUY");
    EXPECT_EQ(buy->Title->Owner()->Parent(), buy->Owner());
    EXPECT_EQ(shop._any.Get(), buy);

    ASSERT_EQ(shop._stars.size(), 3u);
    // The empty entry makes a new object, named after the field and its index: _stars and 0 become
    // "Stars0".
    EXPECT_EQ(shop._stars[0]->Owner(), root.FindChild("Stars0"));
    EXPECT_EQ(shop._stars[1]->Owner(), root.FindChild("Panel/Star"));
    EXPECT_FALSE(shop._stars[1]->Owner()->IsActive());
    EXPECT_EQ(shop._stars[2]->Ink, Color::RED);
    // The text gives only a position and a colour, so this scale comes from OnDefault.
    EXPECT_EQ(shop._stars[2]->Owner()->LocalScale(), Vector3(2, 1, 1));

    ASSERT_EQ(shop._offers.size(), 2u);
    EXPECT_EQ(shop._offers[0].Price, 7);
    // Within a list of structs the name is joined from list, index and field.
    EXPECT_EQ(shop._offers[0].Tag->Owner(), root.FindChild("Offers0Tag"));
    // A null in the text is a decision and stays empty, unlike the missing Tag of the first offer.
    EXPECT_FALSE(shop._offers[1].Tag);
    EXPECT_FALSE(shop._hint);

    EXPECT_EQ(shop._cell->Price->Words, "10");
    EXPECT_FALSE(shop._cell->Owner()->IsActive());
    // The template itself stays inactive, while a copy under an active parent runs at once.
    Cell& cell = Instantiate(*shop._cell, &root);
    EXPECT_TRUE(cell.IsRunning());
    // The reference inside the copy must lead to the copy's own label, not to the template's.
    EXPECT_EQ(cell.Price->Owner()->Parent(), cell.Owner());

    EXPECT_EQ(shop._style->Speed, 2.5f);
    // Loading the same file again gives the same shared object, not an equal one.
    EXPECT_EQ(shop._style, World.Content().Load<ShopStyle>("Style.json"));
    EXPECT_EQ(shop._style->Prices, List<int>({1, 2}));
    EXPECT_EQ(shop._place, Vector3(1, 2, 3));
    EXPECT_NEAR(shop._fade.Evaluate(0.5f), 0.5f, 1e-6f);
}

TEST_F(ObjectFiles, HoldAssetsOfAnyClassThatDerivesFromTheWantedOne)
{
    // The three entries are an asset written in place, one in a file of its own, and a class that
    // is no asset.
    Files.Files["Prices.json"] = R"({"Rules": [{"Class": "FixedPrice", "Price": 3}, "Rule.json", {"Class": "Label"}]})";
    Files.Files["Rule.json"] = R"({"Class": "FixedPrice"})";
    const auto prices = World.Content().Load<PriceList>("Prices.json");
    ASSERT_TRUE(prices && prices->Rules.size() == 3);
    EXPECT_EQ(prices->Rules[0]->Price(), 3);
    // Rule.json gives no price, so the default of 1 stays.
    EXPECT_EQ(prices->Rules[1]->Price(), 1);
    EXPECT_EQ(prices->Rules[1]->Name, "Rule");
    // The faulty entry becomes null but keeps its place, so the indices of the others do not
    // shift.
    EXPECT_FALSE(prices->Rules[2]);
    EXPECT_EQ(OneLine(), "Prices.json: PriceList.Rules[2]: \"Label\" is no class of assets\n");
    // The file names FixedPrice, which does not derive from ShopStyle, so nothing is returned.
    EXPECT_EQ(World.Content().Load<ShopStyle>("Rule.json"), nullptr);
}

TEST_F(ObjectFiles, GiveOneAssetForEachClassThatTheyAreReadAs)
{
    Files.Files["Pin.png"] = "PNG";
    Files.Files["Rule.json"] = R"({"Class": "FixedPrice"})";
    const auto picture = World.Content().Load<Picture>("Pin.png");
    const auto icon = World.Content().Load<Icon>("Pin.png");
    ASSERT_TRUE(picture && icon);
    EXPECT_EQ(World.Content().Load<Picture>("Pin.png"), picture);
    EXPECT_EQ(World.Content().Load<Icon>("Pin.png"), icon);
    // Asking for the base class gives the same object as asking for the class named in the file.
    EXPECT_EQ(World.Content().Load<FixedPrice>("Rule.json"), World.Content().Load<Rule>("Rule.json"));
}

TEST_F(ObjectFiles, AreNotNeededForACompleteObject)
{
    // Without any text, the shop gets its references, list entries, template and style from the
    // field declarations alone.
    auto& shop = MakeDefault<Shop>();
    EXPECT_EQ(shop.Owner()->Name, "Shop");
    EXPECT_EQ(shop._buyButton->Owner(), shop.Owner()->FindChild("BuyButton"));
    EXPECT_EQ(shop._buyButton->Title->Owner(), shop.Owner()->FindChild("BuyButton/Title"));
    ASSERT_EQ(shop._stars.size(), 3u);
    EXPECT_TRUE(shop._stars[2]->IsRunning());
    EXPECT_TRUE(shop._hint);
    EXPECT_EQ(shop._cell->Home.Get(), &shop);
    EXPECT_FALSE(shop._cell->Owner()->IsActive());
    EXPECT_TRUE(shop._style);
    EXPECT_EQ(OneLine(), "");
}

TEST_F(ObjectFiles, WithFaultsGiveOneLineAndAUsableRest)
{
    struct Fault {
        const char* Shop;
        const char* Line;
    };
    // An expected line consists of the source "F", the name of the object and the path to the
    // fault. The first object has no name and appears as "Object". 3000000000 fails because an int
    // of 32 bits ends at 2147483647.
    const Fault faults[] = {
        {R"({"Shopp": {}, "Shop": {}})", "F: Object: Shopp: there is no such class\n"},
        {R"({"Name": "S", "Shop": {"_speed": 1}})", "F: S: Shop._speed: there is no such field\n"},
        {R"({"Name": "S", "Shop": {"_place": "left"}})", "F: S: Shop._place: \"left\" is no Vector3\n"},
        {R"({"Name": "S", "Shop": {"_offers": [{}, {"Price": 3000000000}]}})",
         "F: S: Shop._offers[1].Price: 3000000000 is no int\n"},
        {R"({"Name": "S", "Shop": {"_offers": 3}})", "F: S: Shop._offers: a list was expected\n"},
        {R"({"Name": "S", "Shop": {"_stars": ["A", {}]}})", "F: S: Shop._stars[0]: \"A\" leads to no Label\n"},
        {R"({"Name": "S", "Shop": {"_buyButton": "../Buy"}})",
         "F: S: Shop._buyButton: \"../Buy\" leads to no BaseButton\n"},
        {R"({"Name": "S", "Shop": {"_cell": "None.json"}})", "F: S: Shop._cell: \"None.json\" leads to no Cell\n"},
        {R"({"Name": "S", "Shop": {"_style": "None.json"}})", "F: S: Shop._style: \"None.json\" is no ShopStyle\n"},
        {R"({"Name": "S", "Shop": [], "Shop": {}, "Children": [3]})", "F: S: Children: an object was expected\n"},
        {R"({"Name": "S", "Position": [1, 2], "Shop": {}})", "F: S: Position: [1,2] is no Vector3\n"},
        {R"({"Name": "S", "Shop": {}, "Children": [{"Template": "None.json"}]})",
         "F: S: Template: there is no \"None.json\"\n"},
    };
    for (const auto& [text, line] : faults) {
        SCOPED_TRACE(text);
        SceneObject* object = ReadObject(text, "F", World.ActiveScene());
        EXPECT_EQ(OneLine(), line);
        ASSERT_TRUE(object && object->FindBehaviour<Shop>());
        // This holds for every fault, even where the reference itself was wrong: "../Buy" leads
        // nowhere, yet a default button with its title takes the place.
        EXPECT_TRUE(object->FindBehaviour<Shop>()->_buyButton->Title);
        EXPECT_TRUE(object->FindBehaviour<Shop>()->_stars[0]);
        // The object goes at once, so the next text starts in an empty scene.
        object->DestroyNow();
    }
}

TEST_F(ObjectFiles, CutAnywhereKeepWhatStandsBeforeTheCut)
{
    const std::string text = R"({"Name": "S", "Shop": {"_place": [1, 2, 3], "_stars": [{"Label": {"Words": "a"}}]},
        "Children": [{"Name": "Panel", "Rotation": [0, 10, 0]}, {"Template": "ui/Button.json"}]})";
    // The length stays below the full size, so the text is incomplete every time; even the longest
    // one lacks its last brace.
    for (size_t length = 0; length < text.size(); ++length) {
        SCOPED_TRACE(text.substr(0, length));
        SceneObject* object = ReadObject(std::string_view(text).substr(0, length), "F", World.ActiveScene());
        // One cut gives one line, however many objects and lists it leaves open.
        EXPECT_EQ(Logged.size(), 1u);
        EXPECT_TRUE(OneLine().starts_with("F: "));
        // From here on the three numbers and their closing bracket lie before the cut, so the
        // field must have been filled.
        if (length > text.find(", \"_stars")) {
            EXPECT_EQ(object->FindBehaviour<Shop>()->_place, Vector3(1, 2, 3));
        }
    }
    // Recursion without a limit on depth would use up the stack on these 100,000 open brackets.
    ReadObject("{\"Children\":" + std::string(100'000, '['), "F", World.ActiveScene());
    EXPECT_EQ(Logged.size(), 1u);
}

TEST_F(ObjectFiles, MayNotHoldThemselves)
{
    Files.Files["A.json"] = R"({"Name": "A", "Children": [{"Template": "A.json"}]})";
    // While A.json is being read it does not count as available to itself. The inner use is
    // reported and the outer object survives, where endless loading would otherwise follow.
    EXPECT_EQ(World.Content().LoadTemplate("A.json")->Name, "A");
    EXPECT_EQ(OneLine(), "A.json: A: Template: there is no \"A.json\"\n");
}

} // namespace
} // namespace Engine
