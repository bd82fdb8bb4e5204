/*
 * Looks up a room's drop table and throws instead of returning nothing.
 */
#include "model/events/WheelOfFortune.h"

namespace Shared::Messages::WheelOfFortune {

const List<std::shared_ptr<SpinnerTemplate::SpinnerDropTable>>& SpinnerTemplate::GetDropTableByRoom(int32_t room) const
{
    const auto found = FindBy(ItemsDropTable, &RoomSpinnerDropTable::Room, room);
    if (!found || found->ItemsDropTable.IsAbsent())
        throw std::out_of_range(Engine::Format("Spinner droptable not found for {0}", room));
    // The reference points into the template's own row, so it must not outlive that row.
    return found->ItemsDropTable;
}

} // namespace Shared::Messages::WheelOfFortune
