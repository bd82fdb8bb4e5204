/*
 * Follows a text from its tags to what is seen. RichText::Parse makes letters that point to shared
 * styles, TextLayout sets letters into lines, Font has a glyph for each code, and Label shows the
 * result as quads in the draw list. A visible letter is one quad of four corners and a blank has
 * none, so the tests count quads to learn how many letters are shown. Places are in the label's
 * own units, with y growing upwards, and leave some room because quads reach a little beyond the
 * rectangle.
 */
#include "engine/ui/Label.h"

#include <algorithm>
#include <map>

#include "engine/ui/DistanceField.h"
#include "engine/ui/RichText.h"
#include "engine/ui/TextLayout.h"
#include "engine/ui/UiTweens.h"
#include "tests/engine/ui/UiTest.h"

using namespace Engine;

namespace {

// Cuts each code to one byte, so it suits only texts of plain ASCII letters.
std::string Letters(const RichText& text)
{
    std::string letters;
    for (const TextLetter& letter : text.Letters)
        letters += static_cast<char>(letter.Code);
    return letters;
}

/// Gives the quads of an item, each by its lowest and highest corner.
std::vector<Rect> Quads(const DrawItem& item)
{
    // Relies on four corners in a row for each letter, with the first and the third opposite each
    // other.
    std::vector<Rect> quads;
    const auto& corners = item.Mesh->Vertices;
    for (size_t i = 0; i + 4 <= corners.size(); i += 4)
        quads.push_back(Rect::FromCorners(corners[i].Position, corners[i + 2].Position));
    return quads;
}

struct Notices final : Object {
    int Count = 0;
    void Hear(Label&) { ++Count; }
};

} // namespace

TEST(RichText, TakesOutTagsThatItKnows)
{
    struct Case {
        const char* Text;
        const char* Letters;
        int At;
        TextStyle Style; ///< The style of the letter at this place.
    };
    // Starts from a default style, so a case names just what differs and the checks below also
    // find changes that nobody wanted.
    const auto style = [](auto change) {
        TextStyle made;
        change(made);
        return made;
    };
    const Case cases[] = {
        {"a<b>b</b>c", "abc", 1, style([](TextStyle& s) { s.IsBold = true; })},
        {"a<b>b</b>c", "abc", 2, {}},
        {"<b><i>x</b>y</i>", "xy", 1, style([](TextStyle& s) { s.IsItalic = true; })},
        {"a<br>b<BR/>c", "a\nb\nc", 4, {}},
        {"<color=#FF0000><color=\"blue\">x</color>y</color>", "xy", 1,
         style([](TextStyle& s) { s.Color = Color::RED; })},
        {"<size=44>x</size>", "x", 0, style([](TextStyle& s) { s.Size = 44; })},
        {"<size=75%><voffset=-0.1em>x", "x", 0,
         style([](TextStyle& s) { s.SizeShare = 0.75f, s.OffsetShare = -0.1f; })},
        {"<link=\"1\">x</link>", "x", 0, style([](TextStyle& s) { s.Link = 0; })},
        {"1 < 2 > 0 <3", "1 < 2 > 0 <3", 2, {}},
        {"</b><nick><color=nope>x<size=big>", "</b><nick><color=nope>x<size=big>", 0, {}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.Text);
        const RichText text = RichText::Parse(c.Text);
        // Stops this case before the letter is looked up by its place, which might not exist if
        // the letters differ.
        ASSERT_EQ(Letters(text), c.Letters);
        const TextStyle& found = text.Styles[text.Letters[c.At].Style];
        EXPECT_EQ(found.IsBold, c.Style.IsBold);
        EXPECT_EQ(found.IsItalic, c.Style.IsItalic);
        EXPECT_EQ(found.Color, c.Style.Color);
        EXPECT_EQ(found.Size, c.Style.Size);
        EXPECT_EQ(found.SizeShare, c.Style.SizeShare);
        EXPECT_EQ(found.OffsetShare, c.Style.OffsetShare);
        EXPECT_EQ(found.Link, c.Style.Link);
    }
}

TEST(RichText, ACoinJoinedToAWhiteSquareIsOneOfSilver)
{
    // Four codes make two letters: U+200D joins the first coin with the square, and the second
    // coin stands alone.
    const RichText coins = RichText::Parse("\U0001FA99\u200D\u2B1C\U0001FA99");
    ASSERT_EQ(coins.Letters.size(), 2u);
    const Glyph& silver = Font::Default()->Find(coins.Letters[0].Code);
    const Glyph& gold = Font::Default()->Find(coins.Letters[1].Code, /*isBold=*/false, /*isPicture=*/true);
    ASSERT_TRUE(silver.Texture && gold.Texture);
    EXPECT_EQ(silver.Place, gold.Place);
    EXPECT_NE(silver.Part, gold.Part) << "they are two pictures";
}

TEST(DistanceField, TellsHowFarTheEdgeIs)
{
    // The letter is a square of 8 pixels, with a line that runs through it and a mark that covers nothing.
    const std::vector<uint8_t> covered(8 * 8, 255);
    const Coverage square{covered.data(), 8, 8, 8, 0, 8};
    // The four sides are followed by two pieces that are no edge. In the row under test they lie
    // nearer to some pixels than the sides do, so counting them would give wrong distances.
    const std::vector<OutlinePiece> outline{{{0, 0}, {0, 8}}, {{0, 8}, {8, 8}}, {{8, 8}, {8, 0}},
                                            {{8, 0}, {0, 0}}, {{2, 4}, {6, 4}}, {{-3, 4}, {-3, 4}}};
    const DistanceField field(square, outline, 4, 0.0f);
    // A spread of 4 is added on both sides: 4 + 8 + 4 = 16.
    ASSERT_EQ(field.Width, 16);
    const auto at = [](const DistanceField& of, int x, int y) { return of.Pixels[y * of.Width + x] / 255.0f; };
    // The letter's edge is at 4 and pixels are measured at their centres, so pixel 3 is 0.5
    // outside and pixel 7 is 3.5 inside. The range from -4 to 4 is stored as 0 to 1, which makes
    // the edge 0.5.
    for (const auto& [x, distance] : std::vector<std::pair<int, float>>{{0, -3.5f}, {3, -0.5f}, {4, 0.5f}, {7, 3.5f}})
        EXPECT_NEAR(at(field, x, 8), 0.5f + distance / 8, 0.01f) << x;
    // Strength moves the edge outwards by 0.5, exactly to the centre of pixel 3.
    EXPECT_NEAR(at(DistanceField(square, outline, 4, 0.5f), 3, 8), 0.5f, 0.01f) << "made stronger";
}

TEST_F(UiTest, TextsAreSetIntoTheirRectangle)
{
    Label& label = Make<Label>("Text", {100, 100, 300, 200});
    label.SetFontSize(30);
    label.SetText("one two three four five six seven");
    label.SetAlignment(TextSide::Left, TextHeight::Top);
    Frame();
    std::vector<Rect> quads = Quads(UserInterface::Current().Draw().Items.at(0));
    ASSERT_EQ(quads.size(), 27u) << "a letter each, none for blanks";
    EXPECT_GT(quads[0].Max().y, 165) << "the first line stands at the top";
    EXPECT_LT(quads[26].Max().y, quads[0].y + 10) << "the last word stands in a lower line";
    EXPECT_TRUE(std::ranges::all_of(quads, [](const Rect& quad) { return quad.x > -10 && quad.Max().x < 310; }));

    label.SetAlignment(TextSide::Right, TextHeight::Bottom);
    quads = Quads(UserInterface::Current().Draw().Items.at(0));
    EXPECT_LT(quads[26].y, 10);
    EXPECT_GT(quads[26].Max().x, 290);

    // So wide a line holds everything, which gives the height of a single line to compare with.
    const Vector2 one = label.TextSize(10'000);
    EXPECT_NEAR(label.TextSize(300).y, one.y * 2, 0.01f);
    label.SetText("Donaudampfschifffahrtsgesellschaftskapitän");
    EXPECT_GE(label.TextSize(300).y, one.y * 2 - 0.01f) << "a word longer than the line is broken";
    // These 16 letters have no blanks and need about 480 units at this size, so the line must
    // break between them.
    label.SetText("\u4e00\u4e8c\u4e09\u56db\u4e94\u516d\u4e03\u516b\u4e5d\u5341\u4e00\u4e8c\u4e09\u56db\u4e94\u516d");
    EXPECT_GE(label.TextSize(300).y, one.y * 2 - 0.01f);
}

TEST_F(UiTest, NoWordStandsAloneBelowTheOthers)
{
    Label& label = Make<Label>("Text", {0, 0, 300, 200});
    label.SetFontSize(30);
    label.SetAlignment(TextSide::Left, TextHeight::Top);
    const auto endsOfLines = [&](const char* text) {
        label.SetText(text);
        std::map<float, float> ends; ///< The ends of the lines, by how far each line is down.
        // Keeps the furthest caret of each line. The height is negated so that the map, which
        // sorts upwards, has the top line first and the last line at its end.
        for (int letter = 0; letter < label.LetterCount(); ++letter) {
            const Rect caret = label.CaretAt(letter);
            ends[-caret.y] = std::max(ends[-caret.y], caret.x);
        }
        return ends;
    };
    const auto ends = endsOfLines("Who gets across shares the gold.");
    ASSERT_EQ(ends.size(), 2u);
    // Filling the first line as far as possible would leave a short rest; the words are shared out
    // so that the last line has at least 0.7 of the first.
    EXPECT_GT(ends.rbegin()->second, ends.begin()->second * 0.7f);
    // Evening out the lines must not move a break inside a word, so the first line ends where it
    // does without the second word.
    EXPECT_EQ(endsOfLines("Donaudampfschifffahrtsgesellschaft is").begin()->second,
              endsOfLines("Donaudampfschifffahrtsgesellschaft").begin()->second)
        << "a long word is broken where it must be";
    EXPECT_GE(endsOfLines("Lightweight-throw luck").begin()->second, endsOfLines("Lightweight-throw").begin()->second)
        << "a word that fits is not parted at its hyphen";
}

TEST_F(UiTest, LongTextsAreCutOrGoOnElsewhere)
{
    Label& label = Make<Label>("Text", {0, 0, 200, 40});
    label.SetFontSize(30);
    label.SetText("one two three four five six seven");
    const auto seen = [&](Label& of) {
        size_t count = 0;
        for (const DrawItem& item : UserInterface::Current().Draw().Items)
            if (item.ToWorld == of.Owner()->ToWorld())
                count += item.Mesh->Vertices.size() / 4;
        return count;
    };
    EXPECT_EQ(seen(label), 27u);
    label.SetOverflow(TextOverflow::Cut);
    const size_t first = seen(label);
    EXPECT_LT(first, 15u);
    label.SetOverflow(TextOverflow::Ellipsis);
    // The ellipsis adds one quad at most, and letters may have to make room for it.
    EXPECT_LE(seen(label), first + 1);

    SceneObject& pair = Read(R"({"Children": [
        {"Name": "A", "Label": {"Text": "one two three four five six seven", "FontSize": 30, "Overflow": "Linked",
                                "LinkedLabel": "../B"}},
        {"Name": "B", "Label": {"FontSize": 30}}]})");
    auto& a = *pair.Children()[0]->FindBehaviour<Label>();
    auto& b = *pair.Children()[1]->FindBehaviour<Label>();
    a.Rectangle().SetSize({200, 40});
    b.Rectangle().SetSize({200, 400});
    // Moves B away from A, so that the count can tell them apart.
    b.Rectangle().SetAnchoredPosition({300, 0});
    Frame();
    // A has the size and text of the cut label above, so it shows as many letters, and B gets
    // exactly the rest of the 27.
    EXPECT_EQ(seen(a), first);
    EXPECT_EQ(seen(b), 27 - first);
    a.SetText("one");
    Frame();
    EXPECT_EQ(seen(b), 0u);
}

TEST_F(UiTest, ArabicLettersJoinAndRunFromRightToLeft)
{
    Font& font = *Font::Default();
    const TextFormat format{&font, 40.0f};
    // The text holds the same name twice, in Latin and in Arabic letters.
    TextLayout layout(RichText::Plain("Ali \u0639\u0644\u064A"), format, 1000.0f);
    const auto& letters = layout.Letters;
    // Letters keep the order in which they are read, and only their places are turned around. The
    // Arabic ones are 4 to 6, after "Ali" and a blank, and stand right of the Latin ones.
    EXPECT_GT(letters[4].X, letters[5].X);
    EXPECT_GT(letters[5].X, letters[6].X);
    EXPECT_GT(letters[6].X, letters[2].X);
    // The forms that the letters take at the beginning, in the middle and at the end of a word.
    constexpr char32_t JOINED[] = {0xFECB, 0xFEE0, 0xFEF2};
    for (size_t i = 0; i < 3; ++i)
        EXPECT_EQ(letters[4 + i].Glyph, &font.Find(JOINED[i]));

    // What does not fit is left out at the word's end, which is its left side.
    layout.CutLetters(layout.Lines[0].Width - 1.0f, &font.Find(U'\u2026'), /*isMissing=*/false);
    EXPECT_EQ(letters[6].Glyph, &font.Find(U'\u2026'));
    EXPECT_LT(letters[6].X, letters[5].X);
}

TEST_F(UiTest, ALabelFindsTheLargestSizeAtWhichAllFits)
{
    Label& label = Make<Label>("Text", {0, 0, 200, 60});
    label.SetFindsSize(true);
    label.SetMaxFontSize(50);
    label.SetText("ok");
    Frame();
    EXPECT_EQ(label.FontSize(), 50);
    label.SetText("a text of several words");
    Frame();
    // Two lines must share a height of 60, so the size has to be below 30.
    EXPECT_LT(label.FontSize(), 30);
    for (const Rect& quad : Quads(UserInterface::Current().Draw().Items.at(0)))
        EXPECT_TRUE(quad.y > -10 && quad.Max().y < 70) << quad.y;
}

TEST_F(UiTest, NewTextsAreToldOnce)
{
    Notices notices;
    Label::TextChanged().Add({notices, &Notices::Hear});
    Label& label = Make<Label>("Text", {0, 0, 200, 60});
    label.SetText("one");
    // Setting a text only marks it; listeners hear of it when the frame sets it, however many
    // changes came before.
    EXPECT_EQ(notices.Count, 0) << "in the frame's own time";
    Frame(3);
    EXPECT_EQ(notices.Count, 1);
    label.SetText("one");
    label.SetColor(Color::RED);
    label.SetFontSize(12);
    Frame(3);
    EXPECT_EQ(notices.Count, 1) << "it is the same text";
    label.SetText("two");
    // Rebuild does not wait for the frame, and the frame must then not tell the same text again.
    label.Rebuild();
    EXPECT_EQ(notices.Count, 2);
    Frame(3);
    EXPECT_EQ(notices.Count, 2) << "told inside the call";

    // A listener may change the text again.
    Action<Label&> correct = [](Label& changed) { changed.SetText("three"); };
    Label::TextChanged().Add(correct);
    label.SetText("four");
    Frame();
    EXPECT_EQ(label.Text(), "three");
    // "four" is the third notice, and the listener's "three" the fourth. Setting "three" once more
    // changes nothing, which ends the chain.
    EXPECT_EQ(notices.Count, 4);
    // The event is shared by all labels and outlives this test, so a listener left in it would
    // change the texts of later ones.
    Label::TextChanged().Remove(correct);
}

TEST_F(UiTest, LinksAreFoundUnderThePointer)
{
    Label& label = Make<Label>("Text", {100, 100, 400, 100});
    label.SetAlignment(TextSide::Left, TextHeight::Middle);
    label.SetText("see <link=\"terms\">here</link>");
    // Tags do not count as letters, so 4 is the h of "here". Adding 100 turns the label's units
    // into those of the pointer.
    const float start = label.CaretAt(4).x + 100;
    EXPECT_EQ(label.LinkAt({start + 5, 150}, nullptr), "terms");
    EXPECT_FALSE(label.LinkAt({start - 15, 150}, nullptr));
    // This point is inside the rectangle but above the line of text, so it hits no link.
    EXPECT_FALSE(label.LinkAt({start + 5, 195}, nullptr));
}

TEST_F(UiTest, TextsAreTypedOutWithoutTheirTags)
{
    Label& label = Make<Label>("Text", {0, 0, 900, 60});
    const auto tween = TypeText(label, "<b>ab</b>cd", 1.0f);
    const auto seen = [&] {
        const DrawList& list = UserInterface::Current().Draw();
        // While no letter is shown there is no item at all.
        return list.Items.empty() ? 0 : list.Items[0].Mesh->Vertices.size() / 4;
    };
    World.Step(0.0f);
    EXPECT_EQ(seen(), 0u);
    // Four letters in one second make 0.55 * 4 = 2.2, of which two are whole. Counting the tag's
    // signs as well would give another number.
    World.Step(0.55f);
    EXPECT_EQ(seen(), 2u);
    tween->Complete();
    EXPECT_EQ(seen(), 4u);
}

TEST_F(UiTest, BrokenFontsAndUnknownLettersAreStillSeen)
{
    Files.Files["fonts/Broken.ttf"] = "no font";
    const auto broken = World.Content().Load<Font>("fonts/Broken.ttf");
    // A broken file gives a usable font and one line in the log, never null.
    ASSERT_TRUE(broken);
    EXPECT_EQ(Logged, std::vector<std::string>{"fonts/Broken.ttf is no Font"});
    EXPECT_TRUE(broken->Find(U'A').Texture);
    EXPECT_TRUE(broken->Find(0x10FFFD).Texture) << "a box";

    Files.Files["fonts/Title.json"] = R"({"SystemFont": "NotoSans-Bold"})";
    EXPECT_TRUE(World.Content().Load<Font>("fonts/Title.json")->Has(U'A'));
    // An unknown name falls back to the default font and logs the second line.
    EXPECT_EQ(Font::OfSystem("NoSuchFont"), Font::Default());
    EXPECT_EQ(Logged.size(), 2u);
    EXPECT_GT(Font::Default()->Find(U'm', /*isBold=*/true).Advance, Font::Default()->Find(U'm').Advance);
}

TEST_F(UiTest, AnEmptyTextFitsAnywhere)
{
    Label& label = Make<Label>("Label", {0, 0, 10, 10});
    // The two margins take more than the 10 units there are, so the room for text is less than
    // nothing and not even the ellipsis fits.
    label.SetMargins({20, 0, 20, 0});
    label.SetOverflow(TextOverflow::Ellipsis);
    Frame();
    EXPECT_EQ(label.LetterCount(), 0);
}

TEST_F(UiTest, EveryLetterHasItsFace)
{
    Font& font = *Font::Default();
    // No font has this code, so it gives the box that stands for unknown letters. A letter drawn
    // from the same place would be missing its face.
    const Glyph& box = font.Find(0x10FFFD);
    // The letters are Latin, Cyrillic and Chinese.
    for (const char32_t letter : {U'A', U'\u00DF', U'\u0416', U'\u4F60'})
        EXPECT_NE(font.Find(letter).Part.x, box.Part.x) << static_cast<uint32_t>(letter);
    EXPECT_EQ(font.Find(U'\U0001F600').Texture->Format(), TextureFormat::Color);
    // The heart exists as a letter and as a picture. It is a letter unless the picture is asked
    // for.
    EXPECT_EQ(font.Find(U'\u2764').Texture->Format(), TextureFormat::Alpha);
    EXPECT_EQ(font.Find(U'\u2764', false, /*isPicture=*/true).Texture->Format(), TextureFormat::Color);
    EXPECT_GT(font.Find(U'I', /*isBold=*/true).Place.width, font.Find(U'I').Place.width);

    EXPECT_EQ(RichText::Parse("<sign=home>").Letters[0].Code, Font::Sign("home"));
    // A sign with an unknown name stays in the text as it was written, and its code is 0.
    EXPECT_EQ(Letters(RichText::Parse("<sign=nothing>")), "<sign=nothing>");
    EXPECT_EQ(Font::Sign("nothing"), 0u);

    // A face, its skin and its hair are one letter; two faces are two.
    EXPECT_EQ(RichText::Parse("\U0001F469\U0001F3FC\u200D\U0001F9B0").Letters.size(), 1u);
    EXPECT_EQ(RichText::Parse("\U0001F600\U0001F600").Letters.size(), 2u);
}

TEST_F(UiTest, OutlineAndShadowLieBehindAllLetters)
{
    SceneObject& object = Read(R"({"Label": {
        "Text": "ab", "Capitals": true, "Outline": {"Width": 2, "Color": "#FF0000"}, "Shadow": {"Y": 3, "Color": "#0000FF"}
    }})");
    Frame();
    const DrawList& list = UserInterface::Current().Draw();
    // Shadow, outline and letters are an item each for the whole label. If they were drawn letter
    // by letter, the outline of b could cover the a.
    ASSERT_EQ(list.Items.size(), 3u);
    const auto corner = [&](size_t item) { return list.Items[item].Mesh->Vertices[0]; };
    EXPECT_EQ(corner(0).Color, Color32(0, 0, 255));
    EXPECT_EQ(corner(1).Color, Color32(255, 0, 0));
    EXPECT_EQ(corner(2).Color, Color32(255, 255, 255));
    // A shadow's Y counts downwards, against the direction of the coordinates.
    EXPECT_FLOAT_EQ(corner(0).Position.y, corner(2).Position.y - 3.0f);
    EXPECT_GT(list.Items[1].Mesh->Grown, 0.0f);
    // Capitals change what is drawn and not the text that the label gives back.
    EXPECT_EQ(object.FindBehaviour<Label>()->Text(), "ab");
}
