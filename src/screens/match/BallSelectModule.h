/*
 * Keeps the choice of a ball for a throw as a list and an index into it, and answers through
 * IBallChoice which ball was taken. The menu, the lane ball and the effects belong to others and
 * are reached through references that Init and Setup fill in.
 */
#pragma once

#include <memory>

#include "core/data/StatTypes.h"
#include "screens/match/hud/BallSelectMenu.h"

namespace Shared::Messages::Configs {
struct CurveData;
struct StatConversionConfig;
} // namespace Shared::Messages::Configs

namespace UISystem {

class IInGameController;

/// Offers balls for each throw, and puts the chosen one on the lane.
class BallSelectModule final : public Gameplay::IBallChoice {
public:
    using BallItems = BallSelectMenu::Balls;

    // The handlers are bound to this object and must not be called once it is gone.
    ~BallSelectModule() override { _subscriptions.Clear(); }

    void Init(Client::IPlayerData& playerData, Gameplay::Ball& ball);
    /// The curve leads from a ball's power to its mass in the room. Without a curve balls have their usual weights.
    void Setup(BallSelectMenu& ballSelectMenu, const Client::EntityTemplatesHolder& templateHolder,
               IInGameController& inGameController, Gameplay::ExtraEffectHelper& extraEffectHelper,
               std::shared_ptr<Shared::Messages::Configs::CurveData> ballCurveData);
    void SetupBallForThrow(BallItems ballItems, bool isPlayerTurn);
    // Goes through the menu and leaves the index alone, which changes when the menu raises
    // BallChanged. It needs Setup to have run.
    void SelectBall(int ballIndex) { _presetMonitor->SelectBall(ballIndex); }
    std::shared_ptr<MatchBallState> GetLastSelectedBall() const override;

private:
    static constexpr int NONE = -1;

    void ClearChoice();
    void HandleBallSelected(int index);
    float MassOf(int32_t power, const Shared::Messages::Configs::StatConversionConfig& conversion) const;
    void ChangedBallSelectMenu(bool isShown);
    void HandleRollEnded(bool isRollOut);
    void OnExtraEffectChanged(const Client::ExtraEffectType& type);
    void OnBallBlasterActiveChanged(const bool& isActive);
    bool IsCritical(const MatchBallState& ball) const;

    Engine::Ref<BallSelectMenu> _presetMonitor;
    // Not owned, like the template holder below, so both must outlive their use here.
    Client::IPlayerData* _playerData = nullptr;
    Engine::Ref<Gameplay::Ball> _ball;
    const Client::EntityTemplatesHolder* _templateHolder = nullptr;
    Engine::Ref<Gameplay::ExtraEffectHelper> _extraEffectHelper;
    std::shared_ptr<Shared::Messages::Configs::CurveData> _ballCurveData;
    // Either NONE or a position in _ballItems, which GetLastSelectedBall reads without a further
    // check.
    int _lastSelectedIndex = NONE;
    BallItems _ballItems = Engine::EMPTY;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
