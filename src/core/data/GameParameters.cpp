/*
 * Carries the server's throwing values into the sheet and picks the aim's colour. ApplyConfig
 * changes the object it is called on, while GetColorForAimProgress reads the one that Default
 * returns.
 */
#include "core/data/GameParameters.h"

#include "core/data/SharedAsset.h"
#include "foundation/Logger.h"
#include "model/match/MatchTuning.h"

namespace Client {

GameParameters& GameParameters::Default() { return SharedAsset<GameParameters>(); }

void GameParameters::ApplyConfig(const Shared::Messages::Configs::GameParametersConfig* config)
{
    // Without a config the sheet keeps the values it had, and the call only leaves a warning.
    if (!config) {
        Logger::Global().LogWarning("Game parameters config is NULL !");
        return;
    }
    // The values are copied one by one, so a new server value needs its own line here. The aim's
    // swing to either side, the ball's mass and both colours are not among them and stay as they
    // are.
    AimNormalSpeedSnapAngle = config->AimNormalSpeedSnapAngle;
    AimOverpowerSpeedSnapAngle = config->AimOverpowerSpeedSnapAngle;
    ThrowNiceStatusClampAngle = config->ThrowNiceStatusClampAngle;
    ThrowMappedDirectionAngle = config->ThrowMappedDirectionAngle;
    AimMinAngleSpeed = config->AimMinAngleSpeed;
    AimMaxNormalAngleSpeed = config->AimMaxNormalAngleSpeed;
    AimMaxOverpowerAngleSpeed = config->AimMaxOverpowerAngleSpeed;
    AimProgressToOverpower = config->AimProgressToOverpower;
    AimOverpowerMaxMultiplier = config->AimOverpowerMaxMultiplier;
    ThrowMinSpeed = config->ThrowMinSpeed;
    FamePointMinSpeed = config->FamePointMinSpeed;
    SkipOpponentReplay = config->SkipOpponentReplay;
    PinMass = config->PinMass;
    CriticalEffectSpeedIncreasePercent = config->CriticalEffectSpeedIncreasePercent;
    AimMinPinWeightMultiplier = config->AimMinPinWeightMultiplier;
    AimMaxNormalPinWeightMultiplier = config->AimMaxNormalPinWeightMultiplier;
    AimMaxOverpowerPinWeightMultiplier = config->AimMaxOverpowerPinWeightMultiplier;
}

Engine::Color GameParameters::GetColorForAimProgress(float progress)
{
    const GameParameters& parameters = Default();
    // The border belongs to overpower: 0.99 still gives the normal colour, and exactly 1.0 the
    // other.
    return progress < 1.0f ? parameters.AimNormalColor : parameters.AimOverpowerColor;
}

} // namespace Client
