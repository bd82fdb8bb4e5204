#pragma once

#include <cstdint>

#include "core/data/StatTypes.h"
#include "core/services/Forward.h"
#include "engine/base/Event.h"
#include "engine/base/Subscriptions.h"
#include "engine/scene/Fields.h"
#include "foundation/BindType.h"

namespace Engine {
class Image;
class Label;
} // namespace Engine

namespace UISystem {

class TooltipButton;
class UIProgressBarView;

/// Shows one stat of the player, as a share of the most that counts, with a tooltip that explains it.
class ArsenalStat final : public Engine::Behaviour {
public:
    using PlayerStatTypes = Client::PlayerStatTypes;
    using BallStatTypes = Client::BallStatTypes;

    Engine::Event<PlayerStatTypes> OnGearTooltipClick;
    Engine::Event<BallStatTypes> OnBallTooltipClick;

    /// Follows the value until `Desetup`.
    void SetupBallStat(const IReadOnlyBindType<int32_t>& value, BallStatTypes ballStatTypes);
    void SetupGearStat(const IReadOnlyBindType<int32_t>& value, PlayerStatTypes playerStatTypes);
    void Desetup() { _subscriptions.Clear(); }

    FIELDS(FIELD(_statTitleLbl), FIELD(_statValueLbl), FIELD(_statImg), FIELD(_statProgressbar), FIELD(_tooltipButton))

private:
    void Follow(const IReadOnlyBindType<int32_t>& value, int32_t highest);
    void ShowValue(int32_t value, int32_t previous, int32_t highest);

    Engine::Ref<Engine::Label> _statTitleLbl;
    Engine::Ref<Engine::Label> _statValueLbl;
    Engine::Ref<Engine::Image> _statImg;
    Engine::Ref<UIProgressBarView> _statProgressbar;
    Engine::Ref<TooltipButton> _tooltipButton;
    Engine::Subscriptions _subscriptions;
};

/// Shows the sums of the stats, of the balls in the rack or of the gear that is worn.
class ArsenalPlayerStats final : public Engine::Behaviour {
public:
    void Setup(const Client::PlayerData& playerData, Client::ClientAnalytic& clientAnalytic);
    void ToBallsLayout();
    void ToGearsLayouot();
    void Clear();

    void OnDestroyed() override { Clear(); }

    FIELDS(FIELD(_arsenalStats, 5))

private:
    Engine::List<Engine::Ref<ArsenalStat>> _arsenalStats;
    const Client::PlayerData* _playerData = nullptr; ///< Both pointers are null before `Setup`.
    Client::ClientAnalytic* _clientAnalytic = nullptr;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
