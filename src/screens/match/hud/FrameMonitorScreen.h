#pragma once

#include <vector>

#include "engine/base/Map.h"
#include "screens/match/hud/FrameMonitorAnimator.h"
#include "screens/match/hud/FrameMonitorSlot.h"

namespace UISystem {

/// The score sheet of a match: the player's frames above, the opponent's below. It only shows what the rules worked
/// out.
class FrameMonitorScreen final : public Engine::Behaviour {
public:
    /// The frames of each player, by id.
    using FrameInfos = Engine::Map<Engine::Text, std::vector<Shared::Messages::FrameInfo>>;

    Engine::Event<> OnScoreAnimationEnded;

    FrameMonitorAnimator& Animator() const { return *_animator; }
    void SwitchState(bool isEnabled);
    /// Shows or hides the plate that covers the opponent's row in a practice match.
    void SwitchPracticePlate(bool isEnabled);
    void ClearMonitor();
    /// Shows all frames at once, without a movement.
    void SetThrowInfos(const FrameInfos& infos, std::string_view playerId) { Apply(infos, playerId, /*isLast=*/false); }
    /// Counts up the player's latest throw, and shows the others' without a movement.
    void ApplyLastThrowInfos(const FrameInfos& infos, std::string_view playerId)
    {
        Apply(infos, playerId, /*isLast=*/true);
    }
    void ForceEnd();

    FIELDS(FIELD(_animator), FIELD(_slots, 3), FIELD(_opponentSlots, 3), FIELD(_playerTotalScore),
           FIELD(_opponentTotalScore), FIELD(_scoreSound), FIELD(_objPracticePlate))

private:
    using Slots = Engine::List<Engine::Ref<FrameMonitorSlot>>;
    using Frames = std::vector<Shared::Messages::FrameInfo>;

    void Apply(const FrameInfos& infos, std::string_view playerId, bool isLast);
    void FillRow(const Slots& slots, FrameMonitorTotalScoreLabel& total, const Frames& frames);
    void UpdateRow(const Slots& slots, FrameMonitorTotalScoreLabel& total, const Frames& frames, bool animated);
    FrameMonitorSlot::EndCallback CountInto(FrameMonitorTotalScoreLabel& total);
    void HandleTotalScoreIncrementEnded(FrameMonitorTotalScoreLabel& total);
    void Finish();

    Engine::Ref<FrameMonitorAnimator> _animator;
    Slots _slots;
    Slots _opponentSlots;
    Engine::Ref<FrameMonitorTotalScoreLabel> _playerTotalScore;
    Engine::Ref<FrameMonitorTotalScoreLabel> _opponentTotalScore;
    Engine::Ref<SoundBehaviour> _scoreSound;
    Engine::Ref<Engine::SceneObject> _objPracticePlate;
    int _waitingCounter = 0; ///< The number of throws that are still to be shown.
    // One of these is added for each slot whose points are being counted.
    void OnPlayerCounted() { HandleTotalScoreIncrementEnded(*_playerTotalScore); }
    void OnOpponentCounted() { HandleTotalScoreIncrementEnded(*_opponentTotalScore); }
    Engine::Action<> CountedHandler(const FrameMonitorTotalScoreLabel& total);
};

} // namespace UISystem
