/*
 * Supplies the wire layer with the parts of a recorded replay, as plain records without numbers.
 */
#include "model/match/RecordedReplay.h"
#include "wire/families/Families.h"

using namespace Shared::Messages;

Wire::Rows Wire::ReplayTypes()
{
    // RecordedReplay is written with its scope because the using directive does not open
    // ReplayRecording.
    static constexpr Row ROWS[] = {
        Record<ReplayBallList>(),  Record<ReplayCommand>(),   Record<ReplayCommandList>(),
        Record<ReplayFrame>(),     Record<ReplayFrameList>(), Record<ReplayPositionData>(),
        Record<ReplaySoundData>(), Record<ReplayTurnData>(),  Record<ReplayRecording::RecordedReplay>(),
    };
    return ROWS;
}
