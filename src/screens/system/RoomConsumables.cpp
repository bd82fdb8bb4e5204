/*
 * Fills a row of booster icons from a list and passes clicks upwards: a button click becomes the
 * icon's event with its type, and the holder raises it again as its own. Listeners therefore need
 * only the holder, whichever icons are in use.
 */
#include "screens/system/RoomConsumables.h"

#include <algorithm>
#include <string>

#include "core/data/ItemVisuals.h"
#include "core/data/LocalConfigHolder.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/UIButton.h"

using Shared::Messages::Entities::Consumable;

namespace UISystem {

void RoomConsumableIcon::SetConsumable(const Consumable& consumable)
{
    const auto* visual = Client::LocalConfigHolder::Default().VisualConsumablesConfig->GetDataForType(consumable.Type);
    _type = consumable.Type;
    _imgIcon->SetSprite(visual ? visual->SmallIcon : nullptr);
    // A count of 99 is written in full, while 100 and more become "99+".
    _lblCount->SetText(consumable.Count < 100 ? std::to_string(consumable.Count) : "99+");
}

void RoomConsumableIcon::OnEnabled()
{
    if (_button)
        _subscriptions.Add(_button->Command().OnClick, [this](UIButton&) { OnConsumableIconClick.Raise(_type); });
}

void RoomConsumablesHolder::OnEnabled()
{
    for (const auto& icon : _consumables)
        _subscriptions.Add(icon->OnConsumableIconClick, [this](auto type) { OnConsumableIconClick.Raise(type); });
}

void RoomConsumablesHolder::Setup(const Engine::List<Consumable>& consumables, bool showsZero)
{
    // All icons are hidden first, so none stays visible from a longer list.
    Clear();
    auto icon = _consumables.begin();
    for (size_t i = 0; i < std::min(consumables.size(), _consumables.size()); ++i) {
        if (consumables[i].Count <= 0 && !showsZero)
            continue;
        (*icon)->SetConsumable(consumables[i]);
        (*icon)->Owner()->SetActive(true);
        // Only a shown booster uses up an icon, so counts 3, 0 and 5 without `showsZero` fill the
        // first two icons with 3 and 5.
        ++icon;
    }
}

void RoomConsumablesHolder::Clear()
{
    for (const auto& icon : _consumables)
        icon->Owner()->SetActive(false);
}

} // namespace UISystem
