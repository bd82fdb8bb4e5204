/*
 * Connects the reactions to gameplay events with the screen and the rules of a match, in layers
 * that each add what one more kind of match has. The first layer forwards the speed effect, the
 * full-screen effect and the fame point table to the HUD, the next adds the effects of a throw's
 * result, and the last adds fame points, which are stored in the turn context and worked out by
 * the fame point module. A call that no layer overrides ends in the empty default of the base. The
 * contexts hold plain references, so whatever is passed in must outlive them.
 */
#pragma once

#include "match/FamepointsModule.h"
#include "match/TurnContext.h"
#include "match/events/IEventContext.h"
#include "screens/match/InGameController.h"

namespace Gameplay {

/// The reactions of a match that has the effects of a throw, but no results and nobody who looks on: a tower.
class PVEEventContext : public IEventContext {
public:
    PVEEventContext(Gameplay::ObjectHolder& objectHolder, UISystem::IInGameController& inGameController,
                    Client::IPlayerData& playerData)
        : IEventContext(objectHolder, playerData)
        , _hud(inGameController)
    {
    }

    void SwitchFPTableState(bool show) override { _hud.InGameAnimator().SwitchFPTableState(show, /*animated=*/true); }
    void StopFullScreenExtraFX() override { _hud.ExtraEffectFXHolder().StopFullScreenFX(); }
    void PlaySpeedFX(float throwPower) override { _hud.ExtraEffectFXHolder().PlaySpeedFX(throwPower); }
    void StopSpeedFX() override { _hud.ExtraEffectFXHolder().StopSpeedFX(); }

private:
    UISystem::IInGameController& _hud;
};

/// The reactions of a match that guides the player's throws. Their results are shown as well.
class TutorialEventContext : public PVEEventContext {
public:
    // The same controller is kept twice: the base sees only its interface, while the calls added
    // here and in the derived context go through the full type.
    TutorialEventContext(Gameplay::ObjectHolder& objectHolder, UISystem::InGameController& inGameController,
                         Client::IPlayerData& playerData)
        : PVEEventContext(objectHolder, inGameController, playerData)
        , _inGameController(inGameController)
    {
    }

    void PlayThrowResultFX(Shared::Messages::ThrowResult throwResult) override
    {
        _inGameController.GameResultFXHolder().PlayThrowResultFX(throwResult);
    }

protected:
    UISystem::InGameController& _inGameController;
};

/// The reactions of a match against another player.
class EventContext final : public TutorialEventContext {
public:
    EventContext(Gameplay::ObjectHolder& objectHolder, TurnContext& turnContext,
                 UISystem::InGameController& inGameController, FamepointsModule& famepointsModule,
                 Client::IPlayerData& playerData)
        : TutorialEventContext(objectHolder, inGameController, playerData)
        , _turnContext(turnContext)
        , _famepointsModule(famepointsModule)
    {
    }

    int32_t FamePoints() const override { return _turnContext.FamePoints; }
    // Writes the field that FamePoints reads, so a total set by one action is the starting point
    // of the next.
    void SetFamePoints(int32_t famePoints) override { _turnContext.FamePoints = famePoints; }
    void StopFamepointPrediction() override { _famepointsModule.StopPrediction(); }
    int32_t CalculateFamepointValue(FamePointsValuesTypes type, float conditionValue) override
    {
        return _famepointsModule.CalculateFPValue(type, conditionValue);
    }
    float GetFamepointForCurrentThrowStatus() override
    {
        // The throw status is read when the reaction runs, not when the event was raised, so the
        // value follows the slingshot's state at that later moment.
        return FamepointsModule::GetAccurancyProgress(_inGameController.SlingshotModule().ThrowStatus().Get());
    }
    void AddThrowFamepoints(FamePointsValuesTypes type, int32_t value, std::string_view text) override
    {
        _famepointsModule.AddThrowFP(type, value, text);
    }

private:
    TurnContext& _turnContext;
    FamepointsModule& _famepointsModule;
};

} // namespace Gameplay
