/*
 * Decides which extra effect a throw gets and holds it for others to observe. For the player,
 * Prepare takes the offered balls, CalculateChances rolls, sends the result as replay commands and
 * applies it, and Clear ends it. For an opponent, ApplyCommand feeds the received commands into
 * the same two setters without a roll. Chances come from the stats and the conversion config
 * unless an override from the console or a switch holds.
 */
#include "lane/ExtraEffectHelper.h"

#include <algorithm>
#include <cmath>

#include "core/data/ConfigLocator.h"
#include "core/data/GameParameters.h"
#include "core/data/PlayerData.h"
#include "core/data/constants/Stats.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "foundation/PlayerStorage.h"
#include "match_rules/StatsConversionHelper.h"
#include "model/entities/Entities.h"
#include "model/entities/Templates.h"
#include "model/match/MatchTuning.h"

namespace Gameplay {

namespace StatsConversionHelper = Shared::Messages::StatsConversionHelper;
using Client::ExtraEffectType;
using Shared::Messages::ReplayCommandSource;
using Shared::Messages::ReplayCommandState;
using Shared::Messages::ReplayCommandType;

BindType<bool> ExtraEffectHelper::IsExtraEffectsDisabled;
BindType<bool> ExtraEffectHelper::IsCritEffectDisabled;
BindType<bool> ExtraEffectHelper::IsFocusEffectDisabled;
BindType<bool> ExtraEffectHelper::IsLuckEffectDisabled;

ExtraEffectHelper::ExtraEffectHelper(Client::IPlayerData& playerData, Engine::List<ConsumableType> activeConsumables)
    : _playerData(playerData)
    , _statConversionConfig(Client::ConfigLocator::BorrowTypedConfig<Shared::Messages::Configs::StatConversionConfig>())
    , _appliedConsumables(std::move(activeConsumables))
{
    // Each switch tells its value at once, and the later one counts.
    Bind(_switches, IsExtraEffectsDisabled, {*this, &ExtraEffectHelper::DisableAll});
    Bind(_switches, IsCritEffectDisabled, {*this, &ExtraEffectHelper::DisableCritical});
    Bind(_switches, IsFocusEffectDisabled, {*this, &ExtraEffectHelper::DisableFocus});
    Bind(_switches, IsLuckEffectDisabled, {*this, &ExtraEffectHelper::DisableLuck});

    _consoleCommands.Add<float>("CriticalChance", "Set chance for critical strike (0.0-1.0), -1 to disable",
                                {*this, &ExtraEffectHelper::OverrideCriticalChance});
    _consoleCommands.Add<float>("FocusChance", "Set chance for focus strike (0.0-1.0), -1 to disable",
                                {*this, &ExtraEffectHelper::OverrideFocusChance});
    _consoleCommands.Add<float>("LuckChance", "Set chance for luck pin action (0.0-1.0), -1 to disable",
                                {*this, &ExtraEffectHelper::OverrideLuckChance});
    _consoleCommands.Add("ResetChance", "Reset chance for all", {*this, &ExtraEffectHelper::ResetOverridedChances});
}

void ExtraEffectHelper::Prepare(BallStates ballStates, int32_t frameNumber, int32_t throwNumber)
{
    // Clear comes first so that nothing of the last throw remains. Overridden chances are not part
    // of it and last until they are changed or reset.
    Clear();
    _consoleCommands.AddToConsole();
    _ballStates = std::move(ballStates);
    _frameNumber = frameNumber;
    _throwNumber = throwNumber;
}

void ExtraEffectHelper::Clear()
{
    _consoleCommands.RemoveFromConsole();
    _effectType.Set(ExtraEffectType::None);
    _isBallBlasterActive.Set(false);
    _ballTemplateId = {};
}

void ExtraEffectHelper::CalculateChances()
{
    const bool isBallBlasterActive = Has(ConsumableType::BallBlaster);
    Send(ReplayCommandType::BallBlaster, {isBallBlasterActive ? 1.0f : 0.0f});
    // This has to be set before the roll, because the critical chance reads the increment that it
    // gives.
    SetBallBlasterEffect(isBallBlasterActive);

    const Rolled rolled = Roll();
    if (rolled.Type != ExtraEffectType::None) {
        constexpr std::array TOTALS{CRITICAL_EFFECT_TOTAL_COUNT, FOCUS_EFFECT_TOTAL_COUNT, LUCK_EFFECT_TOTAL_COUNT};
        // The totals leave out None, hence the minus one. Their order has to follow the enum's:
        // Critical, Focus, Luck.
        const char* total = TOTALS.at(static_cast<size_t>(rolled.Type) - 1);
        PlayerStorage::SetInt(total, PlayerStorage::GetInt(total) + 1);
    }
    // None is sent as well, so the receiver learns that the throw has no effect. Parameters are
    // floats, so type and index are converted here and back in ApplyCommand.
    Send(ReplayCommandType::ExtraEffect, {static_cast<float>(rolled.Type), static_cast<float>(rolled.BallIndex)});
    SetExtraEffect(rolled.Type, rolled.BallIndex);
    // The balls may go only now, as SetExtraEffect looks up the critical one among them. Another
    // throw needs Prepare again to have any.
    _ballStates = {};
}

ExtraEffectHelper::Rolled ExtraEffectHelper::Roll() const
{
    // These consumables settle the first throw without a roll, ahead of critical and of any
    // overridden chance. With both, focus wins.
    if (_frameNumber == 1 && _throwNumber == 1) {
        if (Has(ConsumableType::FirstThrowFocus))
            return {ExtraEffectType::Focus};
        if (Has(ConsumableType::FirstThrowLuck))
            return {ExtraEffectType::Luck};
    }
    // The first success ends the roll, so later effects get only what is left. Two balls at 0.1
    // each give a critical in 0.19 of the throws, and a focus chance of 0.2 then comes to 0.81 *
    // 0.2 = 0.162. An empty place is skipped but still counts in the index.
    for (size_t i = 0; i < _ballStates.size(); ++i)
        if (_ballStates[i] && Happens(CRITICAL, CriticalChanceOf(*_ballStates[i])))
            return {ExtraEffectType::Critical, static_cast<int32_t>(i)};

    const Client::PlayerItemStats& stats = _playerData.PlayerItemStats();
    const auto chance = [this](auto convert, int32_t stat) {
        // Without the config the player's own chance is zero, yet an overridden one still works.
        return _statConversionConfig ? convert(stat, *_statConversionConfig) : 0.0f;
    };
    if (Happens(FOCUS, chance(StatsConversionHelper::ConcentrationStatToFocusChance, stats.ConcentrationStat().Get())))
        return {ExtraEffectType::Focus};
    if (Happens(LUCK, chance(StatsConversionHelper::StaminaStatToLuckChance, stats.StaminaStat().Get())))
        return {ExtraEffectType::Luck};
    return {};
}

bool ExtraEffectHelper::Happens(Effect effect, float ownChance) const
{
    const float overrided = _overridedEffectChances[effect];
    const float chance = overrided >= 0.0f ? overrided : ownChance;
    // The check against zero is needed because a rolled value of exactly 0 would pass the
    // comparison and let a disabled effect happen.
    return chance > 0.0f && Engine::Random::Shared().Value() <= chance;
}

float ExtraEffectHelper::CriticalChanceOf(const IBallChoice::MatchBallState& ball) const
{
    using namespace Shared::Messages::Entities;
    const auto item =
        _playerData.PlayerInventory().GetCastedInventoryItem<BallItem, Templates::BallTemplate>(ball.BallTemplateId);
    const auto* stats = item ? item->EntityTemplate->GetLevelParam(ball.Level) : nullptr;
    // A ball that is not in the inventory, a level without parameters or a missing config all mean
    // no critical chance.
    if (!stats || !_statConversionConfig)
        return 0.0f;
    return StatsConversionHelper::CriticalStatToCriticalChance(stats->Critical + GetBallStatIncrement(),
                                                               *_statConversionConfig);
}

bool ExtraEffectHelper::Has(ConsumableType consumable) const
{
    return std::ranges::find(_appliedConsumables, consumable) != _appliedConsumables.end();
}

void ExtraEffectHelper::Send(ReplayCommandType type, Engine::List<float> parameters)
{
    OnCommandSended.Raise(
        {ReplayCommandSource::ExtraEffectHelper, type, ReplayCommandState::Execute, std::move(parameters)});
}

float ExtraEffectHelper::TryModifyPlayerThrowSpeed(float playerThrowSpeed, std::string_view selectedBallId) const
{
    // The bonus belongs to the one ball that was rolled critical; throwing another of the offered
    // balls leaves the speed as it is.
    if (_effectType.Value() != ExtraEffectType::Critical || _ballTemplateId != selectedBallId)
        return playerThrowSpeed;
    const Client::GameParameters& parameters = Client::GameParameters::Default();
    // The percent is used as a fraction: 0.1 turns 8 metres a second into 8.8.
    const float speed = playerThrowSpeed * (1.0f + parameters.CriticalEffectSpeedIncreasePercent);
    if (!_statConversionConfig)
        return speed;
    // The bonus cannot carry the ball past the speed of the highest stat at full overpower. The
    // limit needs the config, so without it the raised speed is returned as it is.
    return std::min(speed,
                    StatsConversionHelper::SpeedStatToSpeed(Game::Constants::MAX_STAT_VALUE, *_statConversionConfig)
                        * parameters.AimOverpowerMaxMultiplier);
}

int32_t ExtraEffectHelper::GetBallStatIncrement() const
{
    return _isBallBlasterActive.Value() ? Game::Constants::BALL_BLASTER_INCREMENT : 0;
}

void ExtraEffectHelper::SetExtraEffect(ExtraEffectType effectType, int32_t selectedBallIndex)
{
    // An index of -1 becomes a huge number here, so the one comparison turns away negative and too
    // large indices alike. The template's id then stays as it was, which is empty after Clear.
    const auto place = static_cast<size_t>(selectedBallIndex);
    if (place < _ballStates.size() && _ballStates[place])
        _ballTemplateId = _ballStates[place]->BallTemplateId;
    // The type is set last, so whoever is told of the change already finds the ball's id in place.
    _effectType.Set(effectType);
}

void ExtraEffectHelper::OverrideChance(Effect effect, float chance)
{
    // A value of 3 becomes 1 and -5 becomes -1. One such as -0.5 stays, and being below zero it
    // counts as no override too.
    _overridedEffectChances[effect] = std::clamp(chance, NOT_OVERRIDED, 1.0f);
}

void ExtraEffectHelper::DisableAll(const bool& isDisabled)
{
    // Turning the switch off lifts the override of all three effects, including one that was set
    // from the console.
    for (const Effect effect : {CRITICAL, FOCUS, LUCK})
        Disable(effect, isDisabled);
}

void ExtraEffectHelper::ApplyCommand(const Replayer::ReplayCommand& command)
{
    if (command.Source != ReplayCommandSource::ExtraEffectHelper)
        return;
    // The commands that a peer recorded may hold anything.
    const Engine::List<float>& parameters = command.Parameters;
    // One value that is not finite makes the whole command unreadable, so none reaches the
    // conversion to an integer.
    const bool isReadable =
        !parameters.empty() && std::ranges::all_of(parameters, [](float value) { return std::isfinite(value); });
    // The -1 fails the range check below, so an unreadable command ends in the warning.
    const int32_t effect = isReadable ? Engine::ToInt(parameters[0]) : -1;
    if (command.Type == ReplayCommandType::BallBlaster && isReadable)
        SetBallBlasterEffect(parameters[0] > 0.0f);
    else if (command.Type == ReplayCommandType::ExtraEffect && parameters.size() > 1 && effect >= 0
             && effect <= static_cast<int32_t>(ExtraEffectType::Luck))
        SetExtraEffect(static_cast<ExtraEffectType>(effect), Engine::ToInt(parameters[1]));
    else
        Logger::Global().LogWarning("Replayed extra effect {0} cannot be read", static_cast<int32_t>(command.Type));
}

// The totals live in the player storage and not in a helper, so they can be read without one. Only
// the player's own rolls raise them.
int32_t ExtraEffectHelper::CriticalEffectTotalCount() { return PlayerStorage::GetInt(CRITICAL_EFFECT_TOTAL_COUNT); }
int32_t ExtraEffectHelper::FocusEffectTotalCount() { return PlayerStorage::GetInt(FOCUS_EFFECT_TOTAL_COUNT); }
int32_t ExtraEffectHelper::LuckEffectTotalCount() { return PlayerStorage::GetInt(LUCK_EFFECT_TOTAL_COUNT); }

} // namespace Gameplay
