#include "screens/arsenal/chests/ChestFreeMMCell.h"

#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "engine/base/Clock.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/picture/Material.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/Director.h"
#include "integrations/AdIntegration.h"
#include "integrations/ClientAnalytic.h"
#include "model/chests/ChestMessages.h"
#include "model/chests/WinChests.h"
#include "model/entities/Entities.h"
#include "network/NetworkLayer.h"
#include "screens/arsenal/ChestOpenHelper.h"
#include "screens/system/CountdownText.h"
#include "ui/widgets/UIButton.h"

using namespace Shared::Messages::MainMenuChests;

namespace UISystem {

namespace {

constexpr float GRAYSCALE_OF_WAITING = 0.781f;

void Animate(const Engine::Ref<Engine::TweenAnimation>& animation, bool isPlaying)
{
    if (animation)
        isPlaying ? animation->Play() : animation->Pause();
}

} // namespace

void ChestFreeMMCell::OnCreated() { _openBtn->Command().OnClick.Add({*this, &ChestFreeMMCell::HandleOpenClick}); }

void ChestFreeMMCell::OnDestroyed()
{
    _timer.reset();
    if (Director::HasInstance())
        Director::Instance().StateScheduler().UnscheduleAllByTarget(this);
}

void ChestFreeMMCell::Show(Client::CoreLoop::CoreServices& services)
{
    Hide();
    _services = &services;
    if (!_timer) {
        _timer = std::make_unique<GameTimer>(Director::Instance().StateScheduler());
        _timer->Extention.OnTick.Add({*this, &ChestFreeMMCell::OnTimerTick});
        _timer->OnTimerEnded.Add({*this, &ChestFreeMMCell::OnTimerEnded});
    }
    _claim = std::make_unique<Client::PendingRequest<ClaimResponse>>(
        services.NetworkLayer(),
        Engine::Action<const std::shared_ptr<ClaimResponse>&>(*this, &ChestFreeMMCell::OnClaimed));
    SwitchState(FreeChestStatesMM::None);
    Bind(_subscriptions, services.PlayerData().MainMenuChest(), {*this, &ChestFreeMMCell::OnChestChanged});
    Client::AdIntegration& ads = services.AdIntegration();
    for (auto* change : {&ads.AdForPlacementLoaded, &ads.AdRewardForPlacementFailed, &ads.AdRewardForPlacementHidden})
        _subscriptions.Add(*change, {*this, &ChestFreeMMCell::OnAdChanged});
    _subscriptions.Add(ads.AdRewardForPlacementReceived, {*this, &ChestFreeMMCell::OnAdReward});
}

void ChestFreeMMCell::Hide()
{
    _subscriptions.Clear();
    _claim.reset();
}

// --- What it shows

void ChestFreeMMCell::OnChestChanged(const Chest& chest)
{
    if (!chest || _claim->IsWaiting()) // What the server tells before its answer is older than the claim.
        return;
    const Engine::DateTime now = Engine::Clock::UtcNow();
    const bool isForAd = _services->AdIntegration().CanOfferReward(PlacementId::AdMMChest);
    const FreeChestStatesMM state = chest->Opened(now) ? FreeChestStatesMM::ReadyToOpen
        : isForAd                                      ? FreeChestStatesMM::Ad
                                                       : FreeChestStatesMM::InProgress;
    _chest = chest;
    if (state == FreeChestStatesMM::InProgress) {
        _timer->Reset();
        _timer->StartInRealTime(static_cast<float>((chest->OpenDate() - now).TotalSeconds()));
    }
    SwitchState(state);
}

void ChestFreeMMCell::SwitchState(FreeChestStatesMM state)
{
    struct Look {
        FreeChestStatesMM State;
        Objects ChestFreeMMCell::* Shown;
    };
    constexpr Look LOOKS[] = {
        {FreeChestStatesMM::ReadyToOpen, &ChestFreeMMCell::_readyToOpenObjects},
        {FreeChestStatesMM::InProgress, &ChestFreeMMCell::_inProgressStateObjects},
        {FreeChestStatesMM::Ad, &ChestFreeMMCell::_adStateObjects},
    };
    for (const auto& object : _allActiveObjects)
        if (object)
            object->SetActive(false);
    _currentState = state;
    const auto look = std::ranges::find(LOOKS, state, &Look::State);
    if (look != std::end(LOOKS))
        for (const auto& object : this->*look->Shown)
            if (object)
                object->SetActive(true);
    const bool isWaiting = state == FreeChestStatesMM::InProgress || state == FreeChestStatesMM::None;
    _openBtn->Owner()->SetActive(!isWaiting);
    SetGray(isWaiting);
    Animate(_iconAnimation, state == FreeChestStatesMM::ReadyToOpen);
    Animate(_adIconAnimation, state == FreeChestStatesMM::Ad);
}

void ChestFreeMMCell::SetGray(bool isGray)
{
    if (!_grayscaleMaterial) {
        _grayscaleMaterial = std::make_shared<Engine::Material>("Custom/SH_UIGrayscale");
        _chestIcon->SetMaterial(_grayscaleMaterial);
    }
    _grayscaleMaterial->SetFloat("_GrayscaleAmount", isGray ? GRAYSCALE_OF_WAITING : 0.0f);
    for (const auto& object : _readyToOpenObjects)
        if (object)
            Engine::GrayEffect::Switch(*object, isGray);
}

void ChestFreeMMCell::OnTimerTick() { _timerText->SetText(CountdownText::Short(_timer->Extention)); }

void ChestFreeMMCell::OnTimerEnded()
{
    SwitchState(FreeChestStatesMM::ReadyToOpen);
    OnChestTimerEnded.Raise(*this);
}

// --- Opening it

void ChestFreeMMCell::HandleOpenClick(UIButton& button)
{
    Client::AnalyticParameters parameters;
    parameters.Set("mm_free_chest_button_state", Engine::Format("{0}", _currentState));
    _services->ClientAnalytic().TrackEvent("mm_free_chest", parameters);
    if (_currentState == FreeChestStatesMM::Ad) {
        button.Owner()->SetActive(false);
        if (!_services->AdIntegration().TryShowRewardedVideo(PlacementId::AdMMChest))
            UpdateChest();
    } else if (_currentState == FreeChestStatesMM::ReadyToOpen) {
        button.Owner()->SetActive(false);
        SetGray(true); // The colours come back with the answer.
        Animate(_iconAnimation, /*isPlaying=*/false);
        OnChestClicked.Raise(*this);
        _claim->Send(std::make_shared<ClaimMainMenuChestRewardRequest>());
    }
}

void ChestFreeMMCell::OnClaimed(const std::shared_ptr<ClaimResponse>& response)
{
    if (!response) {
        UpdateChest();
        return;
    }
    SwitchState(FreeChestStatesMM::None);
    _services->NetworkLayer().Ask<GetMainMenuChestRequest>();
}

void ChestFreeMMCell::OnAdReward(PlacementId placement, const Reward& reward)
{
    if (placement != PlacementId::AdMMChest)
        return;
    if (std::dynamic_pointer_cast<Shared::Messages::Entities::ChestItem>(reward))
        ChestOpenHelper(*_services).OpenReward(reward, "ad_mm");
    UpdateChest();
}

} // namespace UISystem
