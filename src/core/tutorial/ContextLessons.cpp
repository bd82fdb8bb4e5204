/*
 * Keeps each lesson's stage as a number in the phone's storage, under a key made from the lesson's
 * number.
 */
#include "core/tutorial/ContextLessons.h"

#include <algorithm>

#include "core/data/VocabularyKeys.h"
#include "engine/base/Format.h"
#include "foundation/PlayerStorage.h"

namespace Tutorial::ContextLessons {

namespace {

constexpr int32_t LAST_STAGE = 3;

std::string KeyOf(int lesson)
{
    return Engine::Format(Client::Vocabulary::CONTEXT_TUTORIAL_CURRENT_STAGE_FORMAT, lesson);
}

} // namespace

int32_t StageOf(int lesson) { return PlayerStorage::GetInt(KeyOf(lesson)); }

void SetStage(int lesson, int32_t stage) { PlayerStorage::SetInt(KeyOf(lesson), stage); }

void End(int lesson) { SetStage(lesson, LAST_STAGE); }

bool AreOver()
{
    // The comparison is exact: stages 3 and 2 give false, and so would a stored 4.
    return std::ranges::all_of(ALL, [](int lesson) { return StageOf(lesson) == LAST_STAGE; });
}

} // namespace Tutorial::ContextLessons
