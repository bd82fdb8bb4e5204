/*
 * Brings both players' score rows up to date and reports once when all of it has come to rest.
 * Apply() either fills the rows at once or, for the last update, animates the player's row. Slots
 * pass their points through the callback from CountInto() to the sum's label. _waitingCounter
 * holds the number of things still under way: each is added before it starts and taken off in
 * Finish(), which raises OnScoreAnimationEnded at zero.
 */
#include "screens/match/hud/FrameMonitorScreen.h"

#include "engine/scene/SceneObject.h"
#include "foundation/sound/SoundBehaviour.h"

using Shared::Messages::FrameInfo;
using ScoreType = Shared::Messages::ThrowInfo::ThrowScoreType;

namespace UISystem {

void FrameMonitorScreen::SwitchState(bool isEnabled) { _animator->Owner()->SetActive(isEnabled); }

void FrameMonitorScreen::SwitchPracticePlate(bool isEnabled) { _objPracticePlate->SetActive(isEnabled); }

void FrameMonitorScreen::ClearMonitor()
{
    for (const Slots* row : {&_slots, &_opponentSlots})
        for (const auto& slot : *row) {
            slot->SetInfo(FrameInfo(), false, /*animated=*/false);
            slot->ShouldShowAllResults = slot == row->Items().back();
        }
    _playerTotalScore->Clear();
    _opponentTotalScore->Clear();
    // Forgets what was still under way without raising OnScoreAnimationEnded. Finish() ignores
    // ends that come in while the counter is 0.
    _waitingCounter = 0;
}

void FrameMonitorScreen::Apply(const FrameInfos& infos, std::string_view playerId, bool isLast)
{
    // This wait, and the one for each row, keep the counter above zero while slots are still being
    // started. Otherwise a part that ends at once could raise the event too early.
    ++_waitingCounter;
    for (const auto& [id, frames] : infos) {
        const bool isPlayer = id == playerId;
        const Slots& row = isPlayer ? _slots : _opponentSlots;
        FrameMonitorTotalScoreLabel& total = isPlayer ? *_playerTotalScore : *_opponentTotalScore;
        ++_waitingCounter;
        if (isLast)
            UpdateRow(row, total, frames, /*animated=*/isPlayer);
        else
            FillRow(row, total, frames);
        Finish();
    }
    Finish();
}

void FrameMonitorScreen::FillRow(const Slots& slots, FrameMonitorTotalScoreLabel& total, const Frames& frames)
{
    for (size_t i = 0; i < slots.size(); ++i) {
        if (i >= frames.size() || !frames[i].IsValid()) {
            slots[i]->SetInfo(FrameInfo(), false, /*animated=*/false);
            continue;
        }
        // The number of steps is limited, as a frame that contradicts what was shown would go on for ever.
        for (int made = 0; made <= FrameInfo::MAX_THROW_SCORE_COUNT; ++made) {
            ++_waitingCounter;
            // One call may add only one part of a frame's points, so it is repeated until the slot
            // answers that nothing was added.
            if (slots[i]->SetInfo(frames[i], false, /*animated=*/false, CountInto(total)).Type == ScoreType::None)
                break;
        }
    }
}

void FrameMonitorScreen::UpdateRow(const Slots& slots, FrameMonitorTotalScoreLabel& total, const Frames& frames,
                                   bool animated)
{
    bool previousHasExtraScore = false;
    for (size_t i = 0; i < slots.size(); ++i) {
        if (i >= frames.size() || !frames[i].IsValid()) {
            slots[i]->SetInfo(FrameInfo(), false, /*animated=*/false);
            continue;
        }
        ++_waitingCounter;
        const auto added = slots[i]->SetInfo(frames[i], previousHasExtraScore, animated, CountInto(total));
        // The next slot learns whether this one has just received extra points.
        previousHasExtraScore =
            added.Type == ScoreType::ExtraFromNextOneFrame || added.Type == ScoreType::ExtraFromNextSecondFrame;
    }
}

FrameMonitorSlot::EndCallback FrameMonitorScreen::CountInto(FrameMonitorTotalScoreLabel& total)
{
    return [self = Engine::Ref(this), label = Engine::Ref(&total)](int score, bool animated) {
        if (!self || !label)
            return;
        // The handler must be there before IncrementBy(), which raises the event within the call
        // when nothing is animated.
        label->OnIncrementEnded.Add(self->CountedHandler(*label));
        label->IncrementBy(score, animated);
        if (score > 0 && animated)
            self->_scoreSound->Play(SoundTypes::AddTotalScore);
    };
}

Engine::Action<> FrameMonitorScreen::CountedHandler(const FrameMonitorTotalScoreLabel& total)
{
    if (_playerTotalScore == &total)
        return {*this, &FrameMonitorScreen::OnPlayerCounted};
    return {*this, &FrameMonitorScreen::OnOpponentCounted};
}

void FrameMonitorScreen::HandleTotalScoreIncrementEnded(FrameMonitorTotalScoreLabel& total)
{
    // Each handler serves one count. If it stayed, the next count would take off more waits than
    // were added.
    total.OnIncrementEnded.Remove(CountedHandler(total));
    Finish();
}

void FrameMonitorScreen::Finish()
{
    if (_waitingCounter > 0 && --_waitingCounter == 0)
        OnScoreAnimationEnded.Raise();
}

void FrameMonitorScreen::ForceEnd()
{
    // The slots come first, so that points they hand over while finishing are in the sums before
    // those are forced to their end.
    for (const Slots* row : {&_slots, &_opponentSlots})
        for (const auto& slot : *row)
            slot->ForceFinish();
    _playerTotalScore->ForceEnd();
    _opponentTotalScore->ForceEnd();
}

} // namespace UISystem
