/*
 * Keeps the graphics level as one number in the player's storage and tells the delegate when a new
 * level is set.
 */
#include "integrations/QualityManager.h"

#include "foundation/PlayerStorage.h"

namespace Client::Quality {

namespace {

constexpr const char* OVERALL_KEY = "defaultOverall";

} // namespace

LevelOfQuality QualityManager::Quality() const
{
    return static_cast<LevelOfQuality>(
        PlayerStorage::GetInt(OVERALL_KEY, static_cast<int32_t>(LevelOfQuality::High)));
}

void QualityManager::SetQuality(LevelOfQuality level)
{
    // With nothing stored, `Quality` answers High, so comparing levels alone would drop a first
    // choice of High: it must still be saved and announced.
    if (PlayerStorage::HasKey(OVERALL_KEY) && Quality() == level)
        return;
    PlayerStorage::SetInt(OVERALL_KEY, static_cast<int32_t>(level), /*saveImmediately=*/true);
    OnShouldChangeQuality(level);
}

void QualityManager::Reset(bool resetPrefs)
{
    if (resetPrefs)
        PlayerStorage::DeleteKey(OVERALL_KEY);
}

QualityManager& QualityManagerSource::Instance()
{
    static QualityManager instance;
    return instance;
}

} // namespace Client::Quality
