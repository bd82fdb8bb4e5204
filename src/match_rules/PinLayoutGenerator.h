#pragma once

#include <memory>

#include "model/match/PlayerMatchData.h"

class ILogger;

namespace Shared::Messages::Configs {
struct PinLayoutConfig;
struct PinLayoutSequence;
struct RoomPinLayout;
} // namespace Shared::Messages::Configs

namespace Shared::Messages {

using MatchPinLayouts = List<std::shared_ptr<MatchPinLayout>>;

/// Makes the pin layouts of a match from a fixed sequence, in its order.
class RandomPinLayoutGenerator final {
public:
    /// Gives the ids of the layouts that a sequence lists, by their order.
    static List<Text> GetLayoutIds(const Configs::PinLayoutSequence& sequence);
    /// Throws `std::out_of_range` when the sequence names a layout that the config does not have.
    static MatchPinLayouts GeneratePinLayouts(const Configs::PinLayoutSequence& sequence,
                                              const Configs::PinLayoutConfig& layoutConfig);
};

/// Draws the pin layouts of a match from a room's candidates, so that their weights come to 50 on average.
class PinLayoutGenerator final {
public:
    /// Throws `std::runtime_error` without candidates.
    static MatchPinLayouts GeneratePinLayouts(const List<std::shared_ptr<Configs::RoomPinLayout>>& pinLayouts,
                                              const Configs::PinLayoutConfig& layoutConfig, const ILogger* logger);
};

} // namespace Shared::Messages
