#pragma once

#include <memory>

#include "model/match/Replay.h"

namespace Shared::Messages {

class ISerializer;

/// The rules' work on the replay of one throw.
namespace Replays {

/// These give the pins that stood when the ball was released, and when the throw was over, as places in the pin layout.
/// Without a readable last frame the throw hit nothing; without a first one either, all pins stand.
List<int32_t> GetStartPinsUnIndices(const ReplayTurnData& replay);
List<int32_t> GetEndPinsUpIndices(const ReplayTurnData& replay);

/// Gives the physics steps that lie between two of the replay's frames, which is at least 1 whatever a peer wrote.
int32_t StepsPerFrame(const ReplayTurnData& replay);

/// Answers whether the pins can be read from the replay, and everything in it can be played.
bool Validate(const ReplayTurnData& replay);

/// Thins the frames out: the first, every N-th and the last stay. The sounds of a frame that goes move to the next that
/// stays.
void Compress(ReplayTurnData& replay);
/// Gives a copy with only what decides the throw's result: its first and its last frame.
std::shared_ptr<ReplayTurnData> GetStrippedData(const ReplayTurnData& replay);

/// Packs commands and frames for the way; the replay stays readable.
void SerializeInternals(ReplayTurnData& replay, const ISerializer& compressor);
/// Unpacks commands and frames. The answer is false when they cannot be unpacked or played: the replay is then empty,
/// and counts as invalid.
bool DeserializeInternals(ReplayTurnData& replay, const ISerializer& compressor);

} // namespace Replays

} // namespace Shared::Messages
