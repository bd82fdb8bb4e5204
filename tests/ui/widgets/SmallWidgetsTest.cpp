/*
 * Tries small widgets one by one. The validator is called directly; the others are read from JSON
 * under the panel, and the typed text is moved on with World.Step. The last test makes the
 * registered UISystem classes with their defaults and lets the log judge them.
 */
#include "ui/widgets/SmallWidgets.h"

#include "engine/motion/Animator.h"
#include "engine/picture/Material.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/scene/ObjectFile.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "tests/ui/UiKitTest.h"
#include "ui/unused/SceneBehaviours.h"
#include "ui/unused/SmallWidgets.h"
#include "ui/widgets/LabelWidgets.h"

using namespace UISystem;

namespace {

class SmallWidgetsTest : public UiKitTest {
protected:
    Engine::SceneObject& Read(const char* json) { return *Engine::ReadObject(json, "test", *Panel->Owner()); }
};

TEST_F(SmallWidgetsTest, LetsOnlyKnownLettersIntoNames)
{
    // The raw string keeps both backslashes and JSON turns each pair into one, so the pattern
    // receives them as escapes.
    Files.Files["Names"] =
        R"({"Class": "ChineseInputValidator", "CharacterLimit": 3, "RegexValue": "[A-Z\\u4E00-\\u9FFF]"})";
    const auto validator = World.Content().Load<Engine::TextValidator>("Names");
    ASSERT_TRUE(validator);
    // Letters are counted, not bytes: AB and 球 make three and pass, although they take five bytes
    // in UTF-8, while A球B is full. An Accepted of 0 means refused, and the caret then stays at 1.
    struct {
        const char* Text;
        char32_t Typed, Accepted;
    } cases[] = {{"", U'A', U'A'}, {"AB", U'球', U'球'}, {"", U'a', 0}, {"", U'🎳', 0}, {"A球B", U'A', 0}};
    for (const auto& [text, typed, accepted] : cases) {
        int caret = 1;
        EXPECT_EQ(validator->Validate(text, caret, typed), accepted) << text;
        EXPECT_EQ(caret, accepted ? 2 : 1) << text;
    }
}

TEST_F(SmallWidgetsTest, TypesItsTextAnewEachTimeItAppears)
{
    Engine::SceneObject& object = Read(R"({"Name": "Story", "Label": "Ten pins.", "TextTyping": {"Txt": "."}})");
    const auto& label = *object.FindBehaviour<Engine::Label>();
    int ended = 0;
    object.FindBehaviour<TextTyping>()->OnPrintEnded.Add([&] { ++ended; });
    EXPECT_EQ(label.ShownLetters(), 1);
    for (int i = 0; i < 4; ++i)
        World.Step(0.04f);
    // One letter for each 0.04 s after the first. Hidden here, the run does not count as ended,
    // and the next one begins at one letter.
    EXPECT_EQ(label.ShownLetters(), 5);
    object.SetActive(false);
    object.SetActive(true);
    EXPECT_EQ(label.ShownLetters(), 1);
    for (int i = 0; i < 10; ++i)
        World.Step(0.04f);
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(label.Text(), "Ten pins.");
    object.SetActive(false);
    object.SetActive(true);
    World.Step(0.4f);
    EXPECT_EQ(ended, 2) << "a slow phone types as fast";
    EXPECT_EQ(label.ShownLetters(), -1) << "all of them";
}

TEST_F(SmallWidgetsTest, TurnsHuesTheShorterWay)
{
    Engine::SceneObject& object = Read(
        R"({"Name": "Tint", "Image": {}, "HsvEffect": {"TargetColor": "#FF9900"}, "HSVApplier": {"TargetColor": "#FF0099"}})");
    // The hues are 0.1 and 0.9 of the circle. Going up takes 0.8, going down across zero 0.2,
    // hence -0.2.
    object.FindBehaviour<HSVApplier>()->ApplyTargetColor();
    EXPECT_NEAR(object.FindBehaviour<Engine::HsvEffect>()->Hue, -0.2f, 0.001f);
}

TEST_F(SmallWidgetsTest, AnyClassWorksAsItIsDeclared)
{
    for (const auto& entry : World.Classes().Behaviours())
        if (entry.Class->Name().starts_with("UISystem::") || entry.Class->Name().starts_with("UISystem."))
            Engine::MakeDefault(*entry.Class, Panel->Owner());
    // Gives delayed work of the new objects 0.9 s to run before the log is read; warnings are
    // allowed.
    for (int i = 0; i < 3; ++i)
        World.Step(0.3f);
    for (const auto& line : Log.Lines)
        EXPECT_TRUE(line.Type == Engine::LogType::Plain || line.Type == Engine::LogType::Warning) << line.Text;
}

} // namespace
