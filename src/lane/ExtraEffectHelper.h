#pragma once

#include <array>
#include <memory>

#include "core/data/StatTypes.h"
#include "core/services/Forward.h"
#include "engine/base/List.h"
#include "engine/base/Text.h"
#include "foundation/BindType.h"
#include "foundation/ConsoleCommands.h"
#include "lane/IBallChoice.h"
#include "match_rules/replayer/ReplayCommandProvider.h"
#include "model/entities/EntityType.h"

namespace Shared::Messages::Configs {
struct StatConversionConfig;
}

namespace Gameplay {

/// The effects that chance adds to a throw: a critical ball is faster, focus steadies the aim, luck may topple one more
/// pin. They are rolled once for each throw of the player; an opponent's throw brings its own by commands.
class ExtraEffectHelper final : public Engine::Object,
                                public Replayer::IReplayCommandSender,
                                public Replayer::IReplayCommandReceiver {
public:
    using ConsumableType = Shared::Messages::Configs::ConsumableType;
    using BallStates = Engine::List<std::shared_ptr<IBallChoice::MatchBallState>>;

    static constexpr const char* CRITICAL_EFFECT_TOTAL_COUNT = "criticalTotalCount";
    static constexpr const char* FOCUS_EFFECT_TOTAL_COUNT = "focusTotalCount";
    static constexpr const char* LUCK_EFFECT_TOTAL_COUNT = "luckTotalCount";

    // The developers' tools switch effects off for all matches.
    static BindType<bool> IsExtraEffectsDisabled;
    static BindType<bool> IsCritEffectDisabled;
    static BindType<bool> IsFocusEffectDisabled;
    static BindType<bool> IsLuckEffectDisabled;

    /// Takes the consumables that the player brought into the match.
    ExtraEffectHelper(Client::IPlayerData& playerData, Engine::List<ConsumableType> activeConsumables);

    const IReadOnlyBindType<Client::ExtraEffectType>& EffectType() const { return _effectType; }
    const IReadOnlyBindType<bool>& IsBallBlasterActive() const { return _isBallBlasterActive; }
    /// Gives the template's id of the critical ball, or an empty text when none is critical.
    const Engine::Text& BallTemplateId() const { return _ballTemplateId; }

    /// Prepares the next throw with the balls that are offered for it. Frame and throw count from 1.
    void Prepare(BallStates ballStates, int32_t frameNumber, int32_t throwNumber);
    void CalculateChances();
    void Clear();

    /// Gives the speed with the critical effect, in metres a second like the speed that comes in.
    float TryModifyPlayerThrowSpeed(float playerThrowSpeed, std::string_view selectedBallId) const;
    /// Gives the points that each stat of the balls gains.
    int32_t GetBallStatIncrement() const;

    void SetBallBlasterEffect(bool isActive) { _isBallBlasterActive.Set(isActive); }
    /// The index is that of the critical ball among the offered ones, or -1 for none.
    void SetExtraEffect(Client::ExtraEffectType effectType, int32_t selectedBallIndex);

    // These chances, from 0 to 1, hold in place of the player's own; a value below 0 brings the player's own back.
    void OverrideCriticalChance(float chance) { OverrideChance(CRITICAL, chance); }
    void OverrideFocusChance(float chance) { OverrideChance(FOCUS, chance); }
    void OverrideLuckChance(float chance) { OverrideChance(LUCK, chance); }
    void ResetOverridedChances() { _overridedEffectChances.fill(NOT_OVERRIDED); }

    void ApplyCommand(const Replayer::ReplayCommand& command) override;

    static int32_t CriticalEffectTotalCount();
    static int32_t FocusEffectTotalCount();
    static int32_t LuckEffectTotalCount();

private:
    enum Effect : size_t { CRITICAL, FOCUS, LUCK, EFFECT_COUNT };
    static constexpr float NOT_OVERRIDED = -1.0f;

    void OverrideChance(Effect effect, float chance);
    void DisableAll(const bool& isDisabled);
    void Disable(Effect effect, bool isDisabled) { OverrideChance(effect, isDisabled ? 0.0f : NOT_OVERRIDED); }
    void DisableCritical(const bool& isDisabled) { Disable(CRITICAL, isDisabled); }
    void DisableFocus(const bool& isDisabled) { Disable(FOCUS, isDisabled); }
    void DisableLuck(const bool& isDisabled) { Disable(LUCK, isDisabled); }

    struct Rolled {
        Client::ExtraEffectType Type{};
        int32_t BallIndex = -1;
    };
    Rolled Roll() const;
    bool Happens(Effect effect, float ownChance) const;
    float CriticalChanceOf(const IBallChoice::MatchBallState& ball) const;
    bool Has(ConsumableType consumable) const;
    void Send(Shared::Messages::ReplayCommandType type, Engine::List<float> parameters);

    Client::IPlayerData& _playerData;
    /// This config is null without a server.
    std::shared_ptr<Shared::Messages::Configs::StatConversionConfig> _statConversionConfig;
    BindType<Client::ExtraEffectType> _effectType;
    BindType<bool> _isBallBlasterActive;
    Engine::Text _ballTemplateId;
    std::array<float, EFFECT_COUNT> _overridedEffectChances{NOT_OVERRIDED, NOT_OVERRIDED, NOT_OVERRIDED};
    Engine::List<ConsumableType> _appliedConsumables;
    BallStates _ballStates; ///< The balls that are offered for the throw, until the effects are rolled.
    int32_t _frameNumber = 0;
    int32_t _throwNumber = 0;
    ConsoleCommands _consoleCommands;
    Engine::Subscriptions _switches;
};

} // namespace Gameplay
