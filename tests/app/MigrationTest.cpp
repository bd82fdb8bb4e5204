#include "app/Migration.h"

#include <gtest/gtest.h>

#include "foundation/PlayerStorage.h"
#include "tests/foundation/TestLog.h"

namespace {

struct MigrationCase {
    const char* Name;
    int32_t Version; ///< The stored version, or 0 for none.
    bool IsNewPlayer;
    const char* Step; ///< The step of the tutorial that was completed last.
    int32_t Lesson; ///< The stage of the first lesson in the arsenal.

    const char* StepAfter;
    int32_t LessonAfter;
    int32_t VersionAfter;
};

constexpr const char* LESSON_KEY = "CONTEXT_TUTORIAL_CURRENT_STAGE_1";

} // namespace

TEST(Migration, BringsStoredSettingsUpToDate)
{
    const MigrationCase cases[] = {
        {"an old player comes back", 0, false, "Six", 0, "Six", 3, 5},
        {"a stage is gone", 0, false, "Fourth", 0, "Third", 3, 5},
        {"a new player keeps the lessons", 0, true, "", 1, "", 1, 5},
        {"a lesson has lost its end", 0, true, "First", 2, "First", 3, 5},
        {"only what is missing", 3, false, "Fifth", 1, "Six", 1, 5},
        {"no stage of this name", 0, true, "Nonsense", 0, "Nonsense", 0, 5},
        {"up to date", 5, false, "Fifth", 2, "Fifth", 2, 5},
        {"from a later version", 7, false, "Fifth", 2, "Fifth", 2, 7},
    };
    for (const MigrationCase& c : cases) {
        SCOPED_TRACE(c.Name);
        const TestLog log;
        PlayerStorage::DeleteAll();
        if (c.Version)
            PlayerStorage::SetInt("DATA_VERSION", c.Version);
        PlayerStorage::SetString("LastTutorialStep", c.Step);
        PlayerStorage::SetInt(LESSON_KEY, c.Lesson);
        Client::Migration(c.IsNewPlayer).TryMakeMigration();
        EXPECT_EQ(PlayerStorage::GetString("LastTutorialStep"), c.StepAfter);
        EXPECT_EQ(PlayerStorage::GetInt(LESSON_KEY), c.LessonAfter);
        EXPECT_EQ(PlayerStorage::GetInt("DATA_VERSION"), c.VersionAfter);
        EXPECT_EQ(Client::Migration::IsMigrationDone(), c.VersionAfter == 5);
    }
}
