/*
 * Describes an arsenal preset response as the base message's text followed by the number of
 * presets.
 */
#include "model/shop/InventoryMessages.h"

#include "engine/base/Format.h"

namespace Shared::Messages {

std::string ArsenalPresetResponse::ToString() const
{
    return Engine::Format("{0}[{1} items]", BaseMessage::ToString(), Preset.size());
}

} // namespace Shared::Messages
