#include "screens/arsenal/chests/ChestOpenWindow.h"

#include <algorithm>

#include "core/data/EntityTemplatesHolder.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/data/ProgressVisuals.h"
#include "core/services/CoreServices.h"
#include "core/tutorial/TutorialModule.h"
#include "engine/base/Clock.h"
#include "engine/base/Utf.h"
#include "engine/motion/Animator.h"
#include "engine/picture/BaseCamera.h"
#include "engine/picture/Sprite.h"
#include "foundation/Director.h"
#include "integrations/AdIntegration.h"
#include "integrations/ClientAnalytic.h"
#include "integrations/ClientAnalyticHelper.h"
#include "lane/scene/FastMobileBloom.h"
#include "model/entities/ChestTemplates.h"
#include "model/entities/Entities.h"
#include "screens/system/TutorialPanel.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/UIRootPanel.h"
#include "ui/windows/WindowsPool.h"

using Client::Localization;
using Client::PlacementId;
using Engine::Text;
using Tutorial::TutorialStage;
using namespace Shared::Messages::Entities;
using namespace Shared::Messages::Entities::Templates;

namespace UISystem {

namespace {

constexpr const char* TUTORIAL_TEXT = "Getting <color={0}>SILVER</color>!\nUse it to play matches and\n"
                                      "<color={0}>UPGRADE</color> balls and gear";

} // namespace

ChestOpenWindowController::ChestOpenWindowController(ChestOpenHelper::Chest chestItem,
                                                     Client::CoreLoop::CoreServices& services)
    : _chestItem(std::move(chestItem))
    , _services(services)
{
    // Boosters come last.
    const auto isConsumable = [&](const Text& id) {
        const auto found = services.TemplateHolder().GetTemplateById(id);
        return found
            && (found->Type == EntityType::ConsumableBoosterPack || found->Type == EntityType::ConsumableBooster);
    };
    Engine::Map<Text, uint32_t> sorted(Engine::EMPTY);
    for (const bool consumables : {false, true})
        for (const auto& [id, count] : _chestItem->Items)
            if (isConsumable(id) == consumables)
                sorted.Set(id, count);
    _chestItem->Items = std::move(sorted);
}

// --- Opening and closing the window

void ChestOpenWindowController::OnWindowDidShow()
{
    ChestOpenWindowView& view = *LocalView();
    TrackOpening("chest_open");
    const auto* panel = WindowsPool::Instance().GetUIRootPanel();
    const auto* camera = panel ? panel->UICamera() : nullptr;
    view.BloomBehaviour->SetMobileBloom(camera ? camera->Owner()->FindBehaviour<Gameplay::FastMobileBloom>() : nullptr);

    const ChestContents contents{_chestItem->Items, _chestItem->NewItems, _chestItem->Silver, _chestItem->Gold};
    view.Cards->Setup(contents, /*showCountLabel=*/false, _services);
    view.FlyCardBehaviour->SetupData(contents, /*showCountLabel=*/false, _services);
    _subscriptions.Add(view.FlyCardBehaviour->OnAllCardOpened, {*this, &ChestOpenWindowController::OnAllCardsOpened});
    _subscriptions.Add(view.BtnClose->Command().OnClick, {*this, &ChestOpenWindowController::OnClose});
    Director::Instance().StateScheduler().Schedule({*view.Cards, &ChestOpenCards::ShowAllActiveItemCards},
                                                   Engine::Clock::DeltaTime());
    if (IsTutorialChest())
        view.TutorialPanel->ShowPanel(TUTORIAL_TEXT, /*withContinue=*/false);
    else
        view.TutorialPanel->HidePanel();

    view.AdCardParent->SetActive(false);
    if (!_services.TemplateHolder().GetCastedTemplateById<ChestTemplate>(_chestItem->TemplateId)) {
        WaitForTap("ButtonTapToCollect", "", &ChestOpenWindowController::OnNextTap);
        view.FlyCardBehaviour->ShowCards();
        return;
    }
    ShowBox();
    OfferAdCard();
}

void ChestOpenWindowController::OnWindowWillHide()
{
    for (Engine::Routine& steps : _running)
        Director::Instance().StopCoroutine(steps);
    _running.clear();
    Director::Instance().StateScheduler().UnscheduleAllByTarget(LocalView()->Cards.Get());
    LocalView()->BoxBehaviour->DestroyBox();
    StopWaiting();
}

void ChestOpenWindowController::OnWindowDidHide()
{
    _services.PlayerData().OneTimeOfferData().CanShowOneTimeOffer.Set(true);
}

bool ChestOpenWindowController::IsTutorialChest() const
{
    return ExtraData.TutorialModule && ExtraData.TutorialModule->IsStageActive(TutorialStage::Third);
}

void ChestOpenWindowController::Close()
{
    const auto self = shared_from_this();
    if (IsTutorialChest()) {
        _services.ClientAnalytic().TrackEvent("tutor_5_4");
        ExtraData.TutorialModule->CompleteStage(TutorialStage::Third);
    }
    HideWindow();
    OnChestWindowClosed.Raise(false);
}

void ChestOpenWindowController::TrackOpening(const char* eventName) const
{
    const auto stats = _services.PlayerData().Stats().Get();
    if (!ExtraData.AnalyticData.empty() && !_chestItem->TemplateId.empty()
        && Client::ClientAnalyticHelper::NeedTrackEventForValue(stats ? stats->ChestOrder : 0))
        _services.ClientAnalytic().TrackEvent(eventName, ExtraData.AnalyticData);
}

// --- The box

void ChestOpenWindowController::ShowBox()
{
    using enum ChestVisualTemplate::ChestSize;
    const auto look = _services.TemplateHolder().GetVisualChestData(_chestItem->TemplateId);
    const bool isOfTower = look && look->Size == pve;
    std::shared_ptr<Engine::Sprite> sponsor;
    if (isOfTower && !ExtraData.SelectedSponsorId.empty())
        if (const auto* data =
                Client::LocalConfigHolder::Default().VisualSponsorConfig->GetSponsorData(ExtraData.SelectedSponsorId))
            sponsor = data->Texture;
    ChestOpenWindowView& view = *LocalView();
    view.Riches->SetActive(look && look->Size == big);
    view.BoxBehaviour->Spawn(look ? look->MainTexture : Text(""), isOfTower ? pve : big, sponsor);
    view.BoxAnimationController->SetAnimator(view.BoxBehaviour->BoxAnimator());
    Run(Drop());
}

Engine::Routine ChestOpenWindowController::Drop()
{
    ChestOpenWindowView& view = *LocalView();
    view.BtnNext->Owner()->SetActive(false);
    const Engine::Seconds rest = RestOfState();
    view.Animator->SetTrigger("Drop");
    view.BoxAnimationController->StartDrop();
    co_await rest;
    view.Animator->SetTrigger("Jump");
    WaitForTap("ButtonTapToOpen", "TAP TO OPEN", &ChestOpenWindowController::OnOpenTap);
    view.BoxAnimationController->StartJumping();
}

void ChestOpenWindowController::OnOpenTap(UIButton& /*button*/)
{
    StopWaiting();
    Run(Open());
}

Engine::Routine ChestOpenWindowController::Open()
{
    ChestOpenWindowView& view = *LocalView();
    view.Animator->SetTrigger("Open");
    view.BoxAnimationController->StartOpen();
    co_await Engine::Seconds{1.0f};
    WaitForTap("ButtonTapToCollect", "", &ChestOpenWindowController::OnNextTap);
    view.FlyCardBehaviour->ShowCards();
}

// --- The cards

void ChestOpenWindowController::OnNextTap(UIButton& /*button*/) { LocalView()->FlyCardBehaviour->ToNextCard(); }

void ChestOpenWindowController::OnAllCardsOpened()
{
    LocalView()->FlyCardBehaviour->HideCard();
    StopWaiting();
    if (LocalView()->Cards->TotalCardCount() < 2)
        Close();
    else
        Run(ShowSummary());
}

Engine::Routine ChestOpenWindowController::ShowSummary()
{
    const Engine::Seconds rest = RestOfState();
    LocalView()->Animator->SetTrigger("ShowCards");
    co_await rest;
    TrackOpening("chest_open_summary");
}

// --- One more card

void ChestOpenWindowController::OfferAdCard()
{
    const auto chest = _services.TemplateHolder().GetCastedTemplateById<ChestTemplate>(_chestItem->TemplateId);
    if (IsTutorialChest() || !chest || !chest->GiveAdCard
        || !_services.AdIntegration().CanOfferReward(PlacementId::ChestExtraCard))
        return;
    LocalView()->AdCardParent->SetActive(true);
    _subscriptions.Add(LocalView()->BtnAdWatch->Command().OnClick, {*this, &ChestOpenWindowController::OnWatchAd});
}

void ChestOpenWindowController::OnWatchAd(UIButton& /*button*/)
{
    const auto self = shared_from_this();
    _services.ClientAnalytic().TrackEvent("chest_open_summary_ad_watch");
    HideWindow();
    // Whoever waits for the card hears also of a video that ends at once, and of one that never begins.
    OnChestWindowClosed.Raise(/*isWatchAd=*/true);
    if (!_services.AdIntegration().TryShowRewardedVideo(PlacementId::ChestExtraCard))
        OnChestWindowClosed.Raise(/*isWatchAd=*/false);
}

// --- Steps

void ChestOpenWindowController::WaitForTap(const char* textKey, const char* plainText,
                                           void (ChestOpenWindowController::*handler)(UIButton&))
{
    StopWaiting();
    UIButton& button = *LocalView()->BtnNext;
    const Text text = Localization::GetTranslation(textKey);
    button.Owner()->SetActive(true);
    button.SetText(Engine::ToUpper(text.empty() ? plainText : text.Str()));
    button.Command().OnClick.Add({*this, handler});
}

void ChestOpenWindowController::StopWaiting()
{
    UIButton& button = *LocalView()->BtnNext;
    button.Command().OnClick.RemoveByTarget(this);
    button.Owner()->SetActive(false);
}

Engine::Seconds ChestOpenWindowController::RestOfState() const
{
    const Engine::AnimatorStateInfo state = LocalView()->Animator->CurrentState();
    return {state.Length * (1.0f - std::clamp(state.NormalizedTime, 0.0f, 1.0f))};
}

void ChestOpenWindowController::Run(Engine::Routine steps)
{
    _running.push_back(Director::Instance().StartCoroutine(std::move(steps)));
}

} // namespace UISystem
