#include "screens/arsenal/chests/ChestsMM.h"

#include <algorithm>

#include "core/data/ConfigLocator.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "core/tutorial/TutorialModule.h"
#include "engine/base/Format.h"
#include "engine/base/TimeHelper.h"
#include "integrations/AdIntegration.h"
#include "integrations/ClientAnalytic.h"
#include "model/chests/ChestMessages.h"
#include "model/chests/WinChests.h"
#include "network/NetworkLayer.h"
#include "screens/arsenal/ItemCardVisuals.h"
#include "screens/arsenal/buy/ShopBuyWindow.h"
#include "ui/windows/WindowsPool.h"

using namespace Shared::Messages::RewardLine;
using PlacementId = Shared::Messages::Placements::Configs::PlacementId;
using Shared::Messages::Configs::WinChestsConfig;

namespace UISystem {

void ChestsMM::Setup(Client::CoreLoop::CoreServices& services, const MetaMenuObjectProvider& objectProvider)
{
    Destroy();
    _services = &services;
    const auto listen = [&]<class Response>(std::type_identity<Response>) {
        services.NetworkLayer().RegisterHandler<Response>({*this, &ChestsMM::OnAnswer<Response>});
    };
    listen(std::type_identity<ClaimWinChestRewardResponse>());
    listen(std::type_identity<UnlockChestWithHardResponse>());
    listen(std::type_identity<StartWinChestUnlockResponse>());
    listen(std::type_identity<Shared::Messages::ErrorResponse>());
    _chestInfoPopup = std::make_shared<ShopBuyWindowController>(services, &objectProvider);
    _subscriptions.Add(_chestInfoPopup->OnNotEnoughCurrency,
                       [this](auto currency, uint64_t missing) { OnNotEnoughCurrency.Raise(currency, missing); });
    _subscriptions.Add(_chestInfoPopup->OnChestWillInProgress, [this](const Chest& chest) {
        _begun.insert(chest->Id.Str());
        UpdateSlots();
    });
    _subscriptions.Add(_chestInfoPopup->OnChestWillOpen, [this](const Chest& chest) {
        _opened.insert(chest->Id.Str());
        UpdateSlots();
    });
    for (const auto& cell : _chestList) {
        _subscriptions.Add(cell->OnChestClicked, {*this, &ChestsMM::OnChestClicked});
        _subscriptions.Add(cell->OnChestTimerEnded, [this](ChestMMCell&) { UpdateSlots(); });
    }
    Bind(_subscriptions, services.PlayerData().WinChestList(), [this](const auto&) { UpdateSlots(); });
    _subscriptions.Add(services.PlayerData().AdPlacementData().OnPlacementUpdated, {*this, &ChestsMM::UpdateAds});
    _subscriptions.Add(services.AdIntegration().AdForPlacementLoaded, [this](PlacementId placement) {
        if (placement == PlacementId::SkipWinChestTimer)
            UpdateAds();
    });
}

void ChestsMM::Destroy()
{
    _subscriptions.Clear();
    if (_services)
        _services->NetworkLayer().UnRegisterAllHandlers(this);
}

ChestMMCell* ChestsMM::GetChestMMCell(int index) const
{
    return index >= 0 && index < static_cast<int>(_chestList.size()) ? _chestList[static_cast<size_t>(index)].Get()
                                                                     : nullptr;
}

bool ChestsMM::HasFreeSlot() const
{
    return std::ranges::any_of(_chestList,
                               [](const auto& cell) { return cell->CurrentState() == ChestStatesMM::Empty; });
}

// --- The slots

void ChestsMM::UpdateSlots()
{
    const auto& chests = _services->PlayerData().WinChestList().Get();
    const int32_t now = TimeHelper::UnixNow();
    const bool isAnyInProgress = std::ranges::any_of(chests, [&](const Chest& chest) {
        return !_opened.contains(chest->Id.Str())
            && (chest->StartTimestamp ? !chest->Opened(now) : _begun.contains(chest->Id.Str()));
    });
    for (const auto& cell : _chestList)
        cell->SwitchState(ChestStatesMM::Empty);
    for (const Chest& chest : chests)
        if (_opened.contains(chest->Id.Str()))
            continue;
        else if (ChestMMCell* own = GetChestMMCell(chest->Order))
            UpdateSlot(*own, chest, isAnyInProgress);
        else if (ChestMMCell* first = GetChestMMCell(0))
            UpdateSlot(*first, chest, isAnyInProgress);
    UpdateAds();
}

void ChestsMM::UpdateSlot(ChestMMCell& cell, const Chest& chest, bool isAnyInProgress)
{
    const int32_t now = TimeHelper::UnixNow();
    ChestStatesMM state = isAnyInProgress ? ChestStatesMM::Locked : ChestStatesMM::ReadyToStart;
    double secondsLeft = 0.0;
    if (chest->StartTimestamp && chest->Opened(now)) {
        state = ChestStatesMM::ReadyToOpen;
    } else if (chest->StartTimestamp) {
        state = ChestStatesMM::InProgress;
        secondsLeft = chest->OpenDate().value_or(now) - now;
    } else if (_begun.contains(chest->Id.Str())) {
        state = ChestStatesMM::InProgress;
    }

    const auto icon =
        LoadItemSprite(_services->TemplateHolder().GetLook(chest->RewardTemplateId, chest->RoomId).IconPath);
    const auto config = Client::ConfigLocator::GetTypedConfig<WinChestsConfig>();
    cell.Setup(chest, state, icon, chest->RoomId, chest->GetUnlockPrice(now), secondsLeft,
               config ? static_cast<float>(config->UnskippableTimeInMinutes) : 0.0f,
               !_services->TutorialModule().IsStageActive(Tutorial::TutorialStage::Six));
}

void ChestsMM::UpdateAds()
{
    const auto placement = _services->AdIntegration().IsRewardAvalible(PlacementId::SkipWinChestTimer)
        ? _services->PlayerData().AdPlacementData().GetPlacement(PlacementId::SkipWinChestTimer)
        : nullptr;
    for (const auto& cell : _chestList)
        cell->SetAdPlacement(placement);
}

// --- Opening them

void ChestsMM::OnChestClicked(ChestMMCell& cell)
{
    const Chest chest = cell.WinChest();
    const auto slot = std::ranges::find(_chestList, &cell, [](const auto& other) { return other.Get(); });
    _services->ClientAnalytic().TrackEvent(
        "mm_chest_slot_tap",
        {{"chest_template_id", chest->RewardTemplateId.Str()},
         {"winchest_slot_number", static_cast<int32_t>(slot - _chestList.begin()) + 1},
         {"winchest_slot_state", Engine::Format("{0}", cell.CurrentState())}});
    if (cell.CurrentState() == ChestStatesMM::ReadyToOpen) {
        const auto request = std::make_shared<ClaimWinChestRewardRequest>();
        request->WinChestId = chest->Id;
        _services->NetworkLayer().Send(request);
        _opened.insert(chest->Id.Str());
        UpdateSlots();
    } else if (cell.CurrentState() >= ChestStatesMM::ReadyToStart) {
        ShowInfo(cell);
    }
}

void ChestsMM::ShowInfo(const ChestMMCell& cell)
{
    using PopupState = ShopBuyWindowController::PopupState;
    static_assert(
        static_cast<int>(PopupState::MainMenuChestReadyToStart) == static_cast<int>(ChestStatesMM::ReadyToStart)
        && static_cast<int>(PopupState::MainMenuChestInProgress) == static_cast<int>(ChestStatesMM::InProgress));
    const Client::EntityTemplatesHolder& templates = _services->TemplateHolder();
    const Chest chest = cell.WinChest();
    const auto chestTemplate =
        templates.GetTemplateById(templates.GetChestFromGroup(chest->RewardTemplateId, chest->RoomId));
    if (!chestTemplate)
        return;
    WindowsPool::Instance().ShowWindow(_chestInfoPopup, WindowLayer::High);
    _chestInfoPopup->Setup(chestTemplate, nullptr, chest, chest->RoomId, static_cast<PopupState>(cell.CurrentState()));
}

template <class Response>
void ChestsMM::OnAnswer(const std::shared_ptr<Response>& response)
{
    if (response->Error || std::is_same_v<Response, Shared::Messages::ErrorResponse>) {
        // The server may have broken down at one of these chests, so those that were not opened are shown again.
        _opened.clear();
        _begun.clear();
        UpdateSlots();
    }
    // After a refusal, too: the server may no longer have the chest.
    if constexpr (std::is_base_of_v<Shared::Messages::RewardResponse, Response>)
        _services->NetworkLayer().Ask<GetWinChestsRequest>();
}

} // namespace UISystem
