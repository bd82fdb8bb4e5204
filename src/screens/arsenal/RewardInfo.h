#pragma once

#include "core/services/Forward.h"
#include "engine/base/Text.h"
#include "screens/arsenal/ItemCardData.h"
#include "ui/windows/BaseController.h"

namespace UISystem {

/// Makes the card of a ball or of gear as a reward: the player's own, or one as it would be. It is there to be looked
/// at.
ItemCard MakePreviewCard(Client::CoreLoop::CoreServices& services,
                         const std::shared_ptr<ItemCardData::BaseEntityTemplate>& itemTemplate, bool isNew = false);

/// Opens the window that tells what a reward is, by its template. Nothing opens for currency and cards, which explain
/// themselves.
void ShowRewardInfo(Client::CoreLoop::CoreServices& services, const Engine::Text& rewardId, WindowLayer layer);

} // namespace UISystem
