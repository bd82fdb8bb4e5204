/*
 * Keeps the practised room in memory for this run, and the mark that practice was ever viewed in
 * the player's storage.
 */
#include "screens/match/PracticeModule.h"

#include "core/data/VocabularyKeys.h"
#include "foundation/PlayerStorage.h"

namespace Client {

void PracticeModule::PlayPracticeInRoom(int32_t roomId)
{
    _hasPracticeInfo = true;
    _roomId = roomId;
}

void PracticeModule::ClearPracticeInfo()
{
    // Both fields change together, so without practice info the room is `NO_ROOM`.
    _hasPracticeInfo = false;
    _roomId = NO_ROOM;
}

bool PracticeModule::IsAnyPracticeViewed() const { return PlayerStorage::GetBool(Vocabulary::PRACTICE_ANY_PRESSED); }

void PracticeModule::SetAnyPracticeViewed(bool isViewed)
{
    PlayerStorage::SetBool(Vocabulary::PRACTICE_ANY_PRESSED, isViewed, /*saveImmediately=*/true);
}

} // namespace Client
