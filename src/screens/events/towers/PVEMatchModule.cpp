#include "screens/events/towers/PVEMatchModule.h"

#include <algorithm>

#include "core/data/PlayerData.h"
#include "core/local_match/LocalMatchRouter.h"
#include "engine/base/Split.h"
#include "foundation/Director.h"
#include "match_rules/MatchModuleHelper.h"

using Shared::Messages::BallSelectRuntimePlayerHelper;

namespace Gameplay {

PVEMatchModule::PVEMatchModule(Client::IPlayerData& playerData)
    : _playerData(playerData)
    , _frameTimer(Director::Instance().StateScheduler())
{
    _frameTimer.OnTimerEnded.Add({*this, &PVEMatchModule::HandleFrameTimerEnded});
    SetupBalls();
}

void PVEMatchModule::Setup(int32_t fameLevel, Engine::Text fameStep,
                           std::shared_ptr<Shared::Messages::Configs::PVELevel> pveLevel, bool isFirstPlay,
                           HSVTowerType towerType)
{
    _fameLevelId = fameLevel;
    _fameStepId = std::move(fameStep);
    _level = std::move(pveLevel);
    _isFirstPlay = isFirstPlay;
    _towerType = towerType;
    _level->Frames.erase(std::remove(_level->Frames.begin(), _level->Frames.end(), nullptr), _level->Frames.end());
    std::ranges::stable_sort(_level->Frames, {}, [](const auto& frame) { return frame->Order; });
    _completedFrames = 0;
    _isThrowMaked = false;

    _maxPinCount = 0;
    for (const auto& frame : _level->Frames) {
        int pins = 0;
        for (const auto& group : frame->PinLayout)
            pins += static_cast<int>(std::ranges::count_if(Engine::Split(group->Positions, ','),
                                                           [](std::string_view code) { return !code.empty(); }));
        _maxPinCount = std::max(_maxPinCount, pins);
    }
    OnTurnStart();
}

FramePins PVEMatchModule::GeneratePinDataForFrame(const PVEFrame& frame)
{
    FramePins pins;
    for (const auto& group : frame.PinLayout)
        for (const int32_t code : Shared::Messages::MatchModuleHelper::ParcePinLayout(group->Positions)) {
            pins.Layout += (pins.Layout.empty() ? "" : ",") + std::to_string(code);
            pins.Types.push_back(group->PinType);
        }
    return pins;
}

void PVEMatchModule::GeneratePinLayoutForCurrentFrame()
{
    _framePins = GeneratePinDataForFrame(*_currentFrame);
    _framePinUpIndices = Engine::EMPTY;
    for (int i = 0; i < FramePinCount(); ++i)
        _framePinUpIndices.push_back(i);
}

// --- The balls

void PVEMatchModule::SetupBalls()
{
    const Engine::Text& player = _playerData.PlayerId().Get();
    _ballSelectHelper.Setup(player, {{player, Network::RackOf(_playerData)}});
}

PVEMatchModule::Balls PVEMatchModule::GetBallsForThrow() const
{
    const Engine::Text& player = _playerData.PlayerId().Get();
    return BallSelectRuntimePlayerHelper::FindBalls(*_ballSelectHelper.GetDataForID(player),
                                                    _ballSelectHelper.GetBallsForThrow(player));
}

// --- How it stands

bool PVEMatchModule::IsFrameCompleted() const
{
    return _framePinUpIndices.empty() && (!HasTimeLimit() || _frameTimer.IsRunning() || _isThrowMaked);
}

bool PVEMatchModule::IsOutOfThrows() const
{
    return !_framePinUpIndices.empty() && _currentFrame && _currentFrame->ThrowCount > 0
        && _frameCompletedThrows >= _currentFrame->ThrowCount;
}

bool PVEMatchModule::IsFrameFailed() const
{
    if (!HasTimeLimit() || _frameTimer.IsRunning())
        return IsOutOfThrows();
    return !_isThrowMaked || !_framePinUpIndices.empty();
}

bool PVEMatchModule::IsMatchCompleted() const
{
    return IsFrameFailed() || !_level || _completedFrames >= _level->Frames.Count();
}

// --- The throws

void PVEMatchModule::OnTurnStart()
{
    if ((_currentFrame && !IsFrameCompleted()) || _completedFrames >= _level->Frames.Count())
        return;
    _currentFrame = _level->Frames[static_cast<size_t>(_completedFrames)];
    _frameCompletedThrows = 0;
    _frameTimer.Stop();
    GeneratePinLayoutForCurrentFrame();
}

void PVEMatchModule::OnThrowStart()
{
    if (HasTimeLimit() && !_frameTimer.IsRunning())
        _frameTimer.Start(static_cast<float>(_currentFrame->FrameTime));
    _isThrowMaked = false;
}

void PVEMatchModule::OnThrowResultEnd(const Engine::Text& ballId, Engine::List<int32_t> pinUpIndices)
{
    _framePinUpIndices = std::move(pinUpIndices);
    ++_frameCompletedThrows;
    _ballSelectHelper.BallSelected(_playerData.PlayerId().Get(), ballId);
    if (!IsFrameCompleted())
        return;
    _frameTimer.Pause();
    ++_completedFrames;
}

void PVEMatchModule::HandleFrameTimerEnded()
{
    // The throw that is on its way still counts.
    if (_isThrowMaked)
        return;
    const Engine::Action<> ended = OnFrameTimerEnded;
    ended();
}

void PVEMatchModule::Reset()
{
    _frameCompletedThrows = 0;
    _frameTimer.Pause();
    _currentFrame.reset();
    SetupBalls();
    OnTurnStart();
}

void PVEMatchModule::Clear() { _frameTimer.Stop(); }

} // namespace Gameplay
