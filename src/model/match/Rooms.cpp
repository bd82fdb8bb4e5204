/*
 * Looks up rooms and their pin layout sequences, and checks the configured sequences before use.
 * The lookups differ in how they treat an unknown id: some answer null, one fails and one falls
 * back to another room.
 */
#include "model/match/Rooms.h"

#include "engine/base/Format.h"
#include "model/match/Constants.h"

namespace Shared::Messages::Configs {

std::shared_ptr<PinLayoutSequence> RoomGame::GetPinLayoutSequence(const Text& sequenceId) const
{
    return GetBy(Sequences, &PinLayoutSequence::Id, sequenceId);
}

bool RoomGame::ContainsSequence(const Text& sequenceId) const
{
    return FindBy(Sequences, &PinLayoutSequence::Id, sequenceId) != nullptr;
}

std::shared_ptr<RoomGame> RoomsConfig::GetRoomData(int32_t id) const
{
    return FindBy(RoomsGame, &RoomGame::RoomId, id);
}

std::shared_ptr<RoomGame> RoomsConfig::GetRoomDataOfFirst(int32_t id) const
{
    const auto isWanted = [id](const RoomGame& room) { return room.RoomId == id; };
    // The candidates all have the same id, so `greater_equal` lets a later one replace an earlier
    // one.
    if (auto last = FindBest(RoomsGame, &RoomGame::RoomId, std::greater_equal<>(), isWanted))
        return last;
    return FindFirst(RoomsGame, [](const RoomGame&) { return true; });
}

bool RoomsConfig::IsValid(IConfigProvider&, std::string& errorMessage)
{
    errorMessage.clear();
    for (const auto& room : RoomsGame) {
        if (!room)
            continue;
        for (const auto& sequence : room->Sequences) {
            if (!sequence || sequence->Layouts.Count() >= Constants::PIN_LAYOUT_MAX_COUNT)
                continue;
            // All short sequences are gathered into one message, such as "Fix pin layout
            // sequences: Room_1_Sequence_a, Room_2_Sequence_b". Missing rooms and sequences are
            // passed over.
            errorMessage += errorMessage.empty() ? "Fix pin layout sequences: " : ", ";
            errorMessage += Engine::Format("Room_{0}_Sequence_{1}", room->RoomId, sequence->Id);
        }
    }
    return errorMessage.empty();
}

} // namespace Shared::Messages::Configs
