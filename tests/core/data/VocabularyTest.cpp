/*
 * Checks the way from a game value to the text a player reads: `Vocabulary` turns enums and quest
 * ids into terms, and `Localization` looks terms up in a JSON file of languages. The fixture
 * serves that file from memory through the world's content, so a test can replace it without
 * touching the disk. `Localize` ties a label to a term and keeps it up to date when the language
 * changes.
 */
#include "core/data/Vocabulary.h"

#include <gtest/gtest.h>

#include "core/data/GameParameters.h"
#include "core/data/Localization.h"
#include "core/data/Localize.h"
#include "core/data/RegisterGameData.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "engine/scene/Content.h"
#include "engine/scene/World.h"
#include "engine/ui/Label.h"
#include "engine/ui/RegisterUi.h"
#include "foundation/PlayerStorage.h"
#include "foundation/ProjectConfiguration.h"
#include "model/quests/QuestTypes.h"

using namespace Client;
using namespace Shared::Messages::Entities;
using Shared::Messages::Quests::Template::QuestStatAttributeLabel;

namespace {

class Texts : public testing::Test {
protected:
    Texts()
    {
        Engine::Log::SetSink([](const std::string&, const std::string&, Engine::LogType) { });
        // Stored values outlive a fixture, so they are cleared before a test relies on the
        // starting language.
        PlayerStorage::DeleteAll();
        Engine::RegisterUi(World.Classes());
        RegisterGameData(World.Classes());
        World.Content().SetSource(&Files);
        // The order of the languages matters: English comes first, so it is both the starting
        // language and the fallback. German has just one term, which leaves "ButtonNo" to test the
        // fallback.
        Files.Files[Localization::FILE_NAME] = R"({
            "English": {
                "ButtonPlay": "Play", "ButtonNo": "No", "Ball": "Balls", "InventoryBallsCriticalSpeedCha": "{0}%"
            },
            "Deutsch": {"ButtonPlay": "Spielen"}
        })";
    }
    ~Texts() override { Engine::Log::SetSink(nullptr); }

    Engine::MemoryContent Files;
    Engine::World World;
};

} // namespace

TEST_F(Texts, AreInThePlayersLanguage)
{
    auto& label = World.Create<Engine::Label>("Title");
    label.Owner()->AddBehaviour<Localize>().SetTerm("ButtonPlay");
    EXPECT_EQ(label.Text(), "Play");

    EXPECT_EQ(Localization::GetAllLanguages(), (std::vector<std::string>{"English", "Deutsch"}));
    // A language that the file lacks is ignored, and the current one stays.
    Localization::SetCurrentLanguage("Klingon");
    EXPECT_EQ(Localization::CurrentLanguage(), "English");
    Localization::SetCurrentLanguage("Deutsch");
    // The label was given its term before the switch, so the new text shows that it follows the
    // language without a second `SetTerm`.
    EXPECT_EQ(label.Text(), "Spielen");
    EXPECT_EQ(Localization::GetTranslation("ButtonNo"), "No") << "from the first language";
    EXPECT_TRUE(Localization::GetTranslation("Unknown").IsAbsent());
}

TEST_F(Texts, ThatCannotBeReadAreAbsent)
{
    // The term's value is a number where a string is expected, so the lookup has to report it as
    // absent.
    Files.Files[Localization::FILE_NAME] = R"({"English": {"ButtonPlay": 3}})";
    EXPECT_TRUE(Localization::GetTranslation("ButtonPlay").IsAbsent());
    EXPECT_EQ(Localization::CurrentLanguage(), "");
}

TEST_F(Texts, NameWhatIsInTheGame)
{
    EXPECT_STREQ(Vocabulary::GetPlayerStatName(PlayerStatTypes::Stamina), "CommonLuck");
    EXPECT_STREQ(Vocabulary::GetPlayerStatName(PlayerStatTypes::None), "");
    EXPECT_STREQ(Vocabulary::GetRarityName(EntityRarity::Legendary), "RarenessLegendary");
    EXPECT_STREQ(Vocabulary::GetCardPackLocKey(EntityRarity::Legendary), "");
    using Game::Constants::FamePointsValuesTypes;
    EXPECT_STREQ(Vocabulary::GetFPConditionNameByType(FamePointsValuesTypes::Toss), "CommonLoft");
    EXPECT_STREQ(Vocabulary::GetFPConditionNameByType(FamePointsValuesTypes::ThrowResultSuccess), "none");
    EXPECT_STREQ(Vocabulary::GetQuestDescriptionLocKey("QuestsWinsOnTourN"), "QuestsWinGamesInTourN");
    EXPECT_STREQ(Vocabulary::GetQuestDescriptionLocKey("QuestsDaily"), "");
    // The room is the number at the end of the stat's name, so `GamesRoom_12` gives 12. Stats that
    // count games in any room give -1.
    for (const auto& [stat, room] : {std::pair(QuestStatAttributeLabel::GamesRoom_12, 12),
                                     {QuestStatAttributeLabel::GamesWonRoom_7, 7},
                                     {QuestStatAttributeLabel::Games, -1},
                                     {QuestStatAttributeLabel::GamesWon, -1}})
        EXPECT_EQ(Vocabulary::GetQuestRoomForDescriptionByStat(stat), room);
    EXPECT_EQ(Vocabulary::GetTitleForEntityType(EntityType::Ball), "Balls");
    // The parameter is a fraction and the tooltip shows a percentage: 0.1 becomes 10, which fills
    // the "{0}%" of the text above.
    GameParameters::Default().CriticalEffectSpeedIncreasePercent = 0.1f;
    EXPECT_EQ(Vocabulary::GetBallStatTooltipMessage(BallStatTypes::Critical), "10%");

    using Engine::Platform;
    EXPECT_TRUE(Vocabulary::GetConfigPathForEnvironment(Platform::IPhone, BuildEnvironment::Release)
                    .ends_with("/Plugins/IOS/GoogleService-Info_release.plist"));
    EXPECT_EQ(Vocabulary::GetConfigPathForEnvironment(Platform::Linux, BuildEnvironment::Release), "");
}
