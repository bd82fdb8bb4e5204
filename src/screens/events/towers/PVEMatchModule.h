#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/data/EffectVisuals.h"
#include "core/services/Forward.h"
#include "engine/base/Action.h"
#include "foundation/GameTimer.h"
#include "match_rules/BallSelectRuntimePlayerHelper.h"
#include "model/fame/Towers.h"

namespace Gameplay {

using Shared::Messages::Configs::PinType;
using Shared::Messages::Configs::PVEFrame;

/// The colour of a tower, which follows from its place in the fame step.
using HSVTowerType = Client::VisualHSVConfig::HSVTowerType;

/// The pins of a floor. A pin is known by its place in both lists.
struct FramePins {
    std::string Layout; ///< The layout is written as every pin layout.
    Engine::List<PinType> Types = Engine::EMPTY;
};

/// The rules of a tower: all pins of a floor must fall within its throws and its time. Floors that were won stay won
/// when a lost one is played again.
class PVEMatchModule final : public Engine::Object {
public:
    using Balls = Engine::List<std::shared_ptr<Shared::Messages::ShortPlayerData::PlayerRackspotState::MatchBallState>>;

    /// The time ran out, and no ball is on its way.
    Engine::Action<> OnFrameTimerEnded;

    explicit PVEMatchModule(Client::IPlayerData& playerData);
    ~PVEMatchModule() { Clear(); }

    void Setup(int32_t fameLevel, Engine::Text fameStep, std::shared_ptr<Shared::Messages::Configs::PVELevel> pveLevel,
               bool isFirstPlay, HSVTowerType towerType);

    // --- What is played

    /// Gives the level, which is never null after the setup. Its frames are in their order.
    const std::shared_ptr<Shared::Messages::Configs::PVELevel>& PVELevel() const { return _level; }
    int32_t FameLevelId() const { return _fameLevelId; }
    const Engine::Text& FameStepId() const { return _fameStepId; }
    bool IsFirstPlay() const { return _isFirstPlay; } ///< The tower was never won before.
    HSVTowerType TowerType() const { return _towerType; }
    /// Gives the largest number of pins on any floor.
    int MaxPinCount() const { return _maxPinCount; }

    // --- How it stands

    int CompletedFrames() const { return _completedFrames; }
    /// Gives the floor that is played. The answer is null for a tower without floors.
    const std::shared_ptr<PVEFrame>& CurrentFrame() const { return _currentFrame; }
    int FrameCompletedThrows() const { return _frameCompletedThrows; }
    const FramePins& CurrentPins() const { return _framePins; }
    const std::string& FramePinLayout() const { return _framePins.Layout; }
    const Engine::List<PinType>& FramePinTypes() const { return _framePins.Types; }
    const Engine::List<int32_t>& FramePinUpIndices() const { return _framePinUpIndices; }
    int FramePinCount() const { return _framePins.Types.Count(); }
    GameTimer& FrameTimer() { return _frameTimer; }
    /// Gives the balls that the player may choose from.
    Balls GetBallsForThrow() const;

    bool IsFrameCompleted() const;
    bool IsFrameFailed() const;
    /// Answers whether the match was won or lost.
    bool IsMatchCompleted() const;
    bool IsPlayerLeave() const { return _isPlayerLeave; }
    /// Answers whether the match was neither lost nor left.
    bool IsWon() const { return !IsFrameFailed() && !IsPlayerLeave(); }

    // --- The throws, in this order

    /// Begins the next floor when the last one is done.
    void OnTurnStart();
    /// Has to be called when the player may aim.
    void OnThrowStart();
    /// Has to be called when the player has let go of the ball.
    void OnThrowMaked() { _isThrowMaked = true; }
    void OnThrowResultEnd(const Engine::Text& ballId, Engine::List<int32_t> pinUpIndices);

    void OnPlayerLeave() { _isPlayerLeave = true; }
    /// Begins the current floor anew.
    void Reset();
    /// Ends the match.
    void Clear();

    static FramePins GeneratePinDataForFrame(const PVEFrame& frame);

private:
    void SetupBalls();
    void GeneratePinLayoutForCurrentFrame();
    bool IsOutOfThrows() const;
    bool HasTimeLimit() const { return _currentFrame && _currentFrame->FrameTime > 0; }
    void HandleFrameTimerEnded();

    Client::IPlayerData& _playerData;
    std::shared_ptr<Shared::Messages::Configs::PVELevel> _level;
    int32_t _fameLevelId = 0;
    Engine::Text _fameStepId = "";
    bool _isFirstPlay = false;
    HSVTowerType _towerType = HSVTowerType::Blue;
    int _maxPinCount = 0;

    int _completedFrames = 0; ///< The number of floors won, which is also the index of the current one.
    std::shared_ptr<PVEFrame> _currentFrame;
    int _frameCompletedThrows = 0;
    FramePins _framePins;
    Engine::List<int32_t> _framePinUpIndices = Engine::EMPTY;
    GameTimer _frameTimer; ///< The timer runs from the first aim of a floor on, and pauses when the floor is done.
    bool _isThrowMaked = false; ///< A ball was let go since the player could last aim.
    bool _isPlayerLeave = false;
    Shared::Messages::BallSelectRuntimePlayerHelper _ballSelectHelper;
};

} // namespace Gameplay
