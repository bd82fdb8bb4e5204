#include "app/Migration.h"

#include "core/data/VocabularyKeys.h"
#include "core/tutorial/ContextLessons.h"
#include "core/tutorial/TutorialModule.h"
#include "foundation/Logger.h"
#include "foundation/PlayerStorage.h"

using Tutorial::TutorialModule;
using Tutorial::TutorialStage;

namespace Client {

namespace ContextLessons = Tutorial::ContextLessons;

namespace {

/// Moves the stored stage of the tutorial when it is this one or a later one. The tutorial lost a stage and later got
/// another, which changed the numbers.
void RenumberTutorial(TutorialStage from, int32_t change)
{
    const auto stage = Engine::EnumByName<TutorialStage>(PlayerStorage::GetString(Vocabulary::LAST_TUTORIAL_STEP));
    if (!stage || *stage < TutorialStage::First || *stage > TutorialStage::Eight)
        return;
    const auto renumbered = *stage < from ? *stage : static_cast<TutorialStage>(static_cast<int32_t>(*stage) + change);
    PlayerStorage::SetString(Vocabulary::LAST_TUTORIAL_STEP, Engine::EnumName(renumbered), /*saveImmediately=*/true);
}

} // namespace

bool Migration::IsMigrationDone() { return PlayerStorage::GetInt(DATA_VERSION_KEY, BASE_VERSION) == DATA_VERSION; }

void Migration::TryMakeMigration()
{
    const int32_t version = PlayerStorage::GetInt(DATA_VERSION_KEY, BASE_VERSION);
    if (version >= DATA_VERSION)
        return;
    Logger::Global().LogInfo("Migration from version {0} to version {1}", version, DATA_VERSION);
    for (int32_t step = version + 1; step <= DATA_VERSION; ++step)
        RunStep(step);
    PlayerStorage::SetInt(DATA_VERSION_KEY, DATA_VERSION, /*saveImmediately=*/true);
    Logger::Global().LogInfo("Data migration complete. Data version = {0}", DATA_VERSION);
}

void Migration::RunStep(int32_t step) const
{
    switch (step) {
    case 2:
        RenumberTutorial(TutorialStage::Fourth, -1);
        break;
    case 3:
        if (!_isNewPlayer)
            for (const int lesson : ContextLessons::ALL)
                ContextLessons::End(lesson);
        break;
    case 4:
        RenumberTutorial(TutorialStage::Fifth, 1);
        break;
    case 5:
        for (const int lesson : ContextLessons::ALL)
            if (ContextLessons::StageOf(lesson) == 2)
                ContextLessons::End(lesson);
        break;
    // The first step once skipped a running tutorial. None runs before the stored settings are up to date.
    default:
        break;
    }
}

} // namespace Client
