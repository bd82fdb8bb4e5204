/*
 * Turns the quality of a throw into followers, as a forecast while the player aims and as a count
 * for the throw made. The constructor derives the limits from the room's audience and the player's
 * charisma. OnThrowStart ties the slingshot and the spin to the forecast, and OnThrowEnd cuts
 * these ties. The count takes its own path: CalculateFPValue gives the share of one side,
 * AddThrowFP notes it in a row, and FinalizeFamePoints multiplies the sum in the shared turn
 * context. Rows and sum are kept apart, and AddThrowFP leaves the sum alone.
 */
#include "match/FamepointsModule.h"

#include <algorithm>
#include <cmath>

#include "core/data/ConfigLocator.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "engine/base/Number.h"
#include "lane/Ball.h"
#include "match/TurnContext.h"
#include "model/fame/FameLevels.h"
#include "model/match/Rooms.h"
#include "screens/match/InGameController.h"

using Client::ConfigLocator;
using Client::Localization;
using Shared::Messages::ThrowResult;
using Shared::Messages::Configs::FamePointsConfig;

namespace Gameplay {

FamepointsModule::FamepointsModule(Client::IPlayerData& playerData, TurnContext& turnContext,
                                   const Shared::Messages::Configs::RoomGame& room)
    : _playerData(playerData)
    , _turnContext(turnContext)
    , _famePointsConfig(ConfigLocator::BorrowTypedConfig<FamePointsConfig>())
    , _maxSpin(room.MaxSpinFP)
{
    // The other methods use the config without a null check, so a default one stands in when none
    // is found.
    if (!_famePointsConfig)
        _famePointsConfig = std::make_shared<FamePointsConfig>();
    const float charisma = playerData.PlayerItemStats().Charisma().Get();
    const auto audience = static_cast<float>(room.Audience);
    // Charisma works as a percentage on top of the audience: 400 seats with a charisma of 10 give
    // 440 followers.
    const float followers = charisma * audience / 100.0f + audience;
    _maxRoomFollowers = Engine::ToInt(followers);
    // This is the limit before the result multiplies it. With 440 followers and a strike modifier
    // of 2 it is 440 / 2 / 4 = 55, so four full strikes bring 4 * 55 * 2 = 440. Without a positive
    // modifier it stays 0, and so does each value from CalculateFPValue.
    if (_famePointsConfig->StrikeModifier > 0.0f)
        _maxThrowFollowers = Engine::ToInt(followers / _famePointsConfig->StrikeModifier / THROWS_TO_FULL_HOUSE);
}

// --- While the player aims

void FamepointsModule::OnThrowStart(UISystem::InGameController& hud, const Ball& ball)
{
    // The rows and subscriptions of the throw before go first, else its values would be added to
    // and its handlers would run twice.
    _fpThrowValues.clear();
    _aim.Clear();
    _subscriptions.Clear();
    _prediction = hud.FamePointFXHolder();
    _prediction->Setup(*ball.Owner());
    _prediction->ResetScores();
    _prediction->Clear();
    // The forecast is reset even when it is hidden. Only the subscriptions are left out, and the
    // count of the throw does not depend on them.
    if (!ShouldShow)
        return;
    ISlingshot& slingshot = hud.SlingshotModule();
    Bind(_aim, slingshot.SpeedProgress(), {*this, &FamepointsModule::OnTossProgressChanged}, /*silent=*/true);
    // The power falls back to 0 when the ball has left, and its followers are to stay with it.
    _subscriptions.Add(slingshot.OnAimEnded, [this, &slingshot] {
        OnTossProgressChanged(slingshot.SpeedProgress().Get());
        _aim.Clear();
    });
    Bind(_subscriptions, slingshot.ThrowStatus(), {*this, &FamepointsModule::OnAccuracyProgressChanged},
         /*silent=*/true);
    Bind(_subscriptions, _playerData.BallModel().Spin, {*this, &FamepointsModule::OnSpinChanged}, /*silent=*/true);
    _subscriptions.Add(hud.BallSelectMenu().OnBallSelectChanged, [this](bool) {
        if (_prediction)
            _prediction->ResetScores();
    });
}

void FamepointsModule::OnThrowEnd()
{
    _aim.Clear();
    _subscriptions.Clear();
    StopPrediction();
}

void FamepointsModule::StopPrediction()
{
    if (_prediction)
        _prediction->StopEmittion();
}

void FamepointsModule::OnTossProgressChanged(const float& progress)
{
    ShowPrediction(FamePointsValuesTypes::Toss, progress);
}

void FamepointsModule::OnAccuracyProgressChanged(const SlingshotThrowStatus& status)
{
    // The forecast takes a share from 0 to 1, while the accuracy is on a scale of 100: Nice is 50
    // and becomes 0.5.
    ShowPrediction(FamePointsValuesTypes::Accuracy, GetAccurancyProgress(status) / FULL_CONDITION);
}

void FamepointsModule::OnSpinChanged(const int32_t& spin)
{
    // The check keeps a room without spin from dividing by 0. Both directions count alike: a spin
    // of -30 with a limit of 60 shows 0.5.
    if (_maxSpin > 0)
        ShowPrediction(FamePointsValuesTypes::Spin, static_cast<float>(std::abs(spin)) / static_cast<float>(_maxSpin));
}

void FamepointsModule::ShowPrediction(FamePointsValuesTypes type, float share)
{
    if (_prediction)
        _prediction->ShowPredictedFP(type, share);
}

// --- What the throw brings

int32_t FamepointsModule::CalculateFPValue(FamePointsValuesTypes type, float conditionValue) const
{
    int32_t percent = 0;
    float scale = FULL_CONDITION;
    switch (type) {
    case FamePointsValuesTypes::Toss:
        percent = _famePointsConfig->TossFamePoints;
        break;
    case FamePointsValuesTypes::Accuracy:
        percent = _famePointsConfig->AccuracyFamePoints;
        break;
    case FamePointsValuesTypes::Spin:
        percent = _famePointsConfig->SpinFamePoints;
        // Spin is measured against the room's limit, not against 100.
        scale = static_cast<float>(_maxSpin);
        break;
    default:
        return 0;
    }
    // A room whose spin limit is 0 brings nothing for spin, and the division below is never
    // reached.
    if (scale <= 0.0f)
        return 0;
    // The share is capped at 1, and a fraction of a follower is rounded up. With a condition of
    // 50, a percentage of 40 and a limit of 54 this is 0.5 * 0.4 * 54 = 10.8, which gives 11.
    return Engine::ToInt(std::ceil(std::min(conditionValue / scale, 1.0f) * (static_cast<float>(percent) / 100.0f)
                                   * static_cast<float>(_maxThrowFollowers)));
}

float FamepointsModule::GetAccurancyProgress(SlingshotThrowStatus status)
{
    switch (status) {
    case SlingshotThrowStatus::Perfect:
        return FULL_CONDITION;
    case SlingshotThrowStatus::Nice:
        return FULL_CONDITION * 0.5f;
    // Good is the lowest step on this scale and brings nothing, like a status that is not listed.
    case SlingshotThrowStatus::Good:
        break;
    }
    return 0.0f;
}

void FamepointsModule::AddThrowFP(FamePointsValuesTypes type, int32_t value, std::string_view descriptionText)
{
    // A side that brought nothing gets no row, but the result keeps its row at 0, so that its text
    // is still there to show.
    const bool isResult =
        type == FamePointsValuesTypes::ThrowResultSuccess || type == FamePointsValuesTypes::ThrowResultFail;
    if (type == FamePointsValuesTypes::None || (value == 0 && !isResult))
        return;
    ThrowFPDescription& description = _fpThrowValues[type];
    description.DescriptionText = descriptionText;
    // A second call for the same type adds to the row, and its text replaces the earlier one.
    description.FPValue += value;
}

// Multiplies the sum in place, so it may run only once a throw, after the sides are in the sum: 40
// at a modifier of 2 become 80, and a second call would make 160.
void FamepointsModule::FinalizeFamePoints(ThrowResult throwResult)
{
    const FamePointsConfig& config = *_famePointsConfig;
    const auto praise = [](float multiplier, const char* term) {
        return Engine::Format("x{0} {1}!", multiplier, Localization::GetTranslation(term));
    };
    float multiplier = 1.0f;
    auto type = FamePointsValuesTypes::ThrowResultSuccess;
    std::string text;
    switch (throwResult) {
    case ThrowResult::Strike:
        // The modifier is set inside the argument, so the text and the sum use the same number.
        text = praise(multiplier = config.StrikeModifier, "FxResultStrike");
        break;
    case ThrowResult::Spare:
        text = praise(multiplier = config.SpareModifier, "FxResultSpare");
        break;
    case ThrowResult::SpareAfterSplit:
        text = praise(multiplier = config.SplitSpareModifier, "FxResultSpare");
        break;
    case ThrowResult::Split:
    case ThrowResult::AnyPin:
        text = praise(multiplier = config.OpenModifier, "FxResultNice");
        break;
    case ThrowResult::Open:
        text = praise(multiplier = config.OpenModifier, "FxResultOpen");
        break;
    case ThrowResult::OpenMiss:
    case ThrowResult::Miss:
        multiplier = config.MissModifier;
        type = FamePointsValuesTypes::ThrowResultFail;
        text = Engine::Format("{0}!", Localization::GetTranslation("FxResultMiss"));
        break;
    // An unlisted result keeps the modifier 1 and an empty text: the sum stays as it is, and a row
    // of 0 is added.
    default:
        break;
    }
    const int32_t famePoints = _turnContext.FamePoints;
    const int32_t multiplied = Engine::ToInt(multiplier * static_cast<float>(famePoints));
    // The row holds only what the result adds: 40 for a sum that goes from 40 to 80. A modifier
    // below 1 lowers the sum, but the row stops at 0.
    AddThrowFP(type, std::max(multiplied - famePoints, 0), text);
    _turnContext.FamePoints = multiplied;
}

} // namespace Gameplay
