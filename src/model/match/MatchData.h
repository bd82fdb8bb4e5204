#pragma once

#include <cstdint>
#include <memory>

#include "model/Members.h"

namespace Shared::Messages {

/// One throw of the score sheet. Pins are named by their places in the pin layout, 0 to 9.
struct ThrowData {
    List<int32_t> StartPinsUp;
    List<int32_t> EndPinsUp; ///< The list is absent until the throw is made.
    bool IsThrowClosed = false;
    int32_t ThrowIndex = 0; ///< The throw's place in the sheet.
    int32_t FamePoints = 0;
    bool IsPerfect = false; ///< The aim was rated perfect.
    Text SelectedBall; ///< The template id of the ball.
    Text PinLayout;

    /// Counts the pins that were knocked down, and gives -1 until the throw is made.
    int32_t GetScore() const { return EndPinsUp.IsAbsent() ? -1 : StartPinsUp.Count() - EndPinsUp.Count(); }

    MEMBERS_BY_INDEX(MEMBER(StartPinsUp), MEMBER(EndPinsUp), MEMBER(IsThrowClosed), MEMBER(ThrowIndex),
                     MEMBER(FamePoints), MEMBER(IsPerfect), MEMBER(SelectedBall), MEMBER(PinLayout))
};

/// A player's score sheet: every throw in order. Until the match is completed, the last is the one still to be made.
/// Frames and their scores follow from the throws.
struct MatchData {
    List<std::shared_ptr<ThrowData>> Throws = EMPTY;
    bool IsCompleted = false;

    /// Mends what a sender may have left out, and counts the throws on from the first.
    void OnAfterDeserialize();

    MEMBERS_BY_INDEX(MEMBER(Throws), MEMBER(IsCompleted))
};

} // namespace Shared::Messages
