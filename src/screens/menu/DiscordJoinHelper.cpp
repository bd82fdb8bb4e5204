#include "screens/menu/DiscordJoinHelper.h"

#include <algorithm>

#include "core/data/PlayerData.h"
#include "core/data/ShortStat.h"
#include "core/data/VocabularyKeys.h"
#include "core/services/CoreServices.h"
#include "foundation/Director.h"
#include "foundation/PlayerStorage.h"
#include "foundation/ProjectConfiguration.h"
#include "integrations/ClientAnalytic.h"
#include "network/NetworkLayer.h"
#include "screens/arsenal/ChestOpenHelper.h"
#include "screens/menu/MenuPopups.h"
#include "ui/windows/ServiceWindows.h"
#include "ui/windows/WindowsPool.h"

using namespace Orvel::Vesk::Serializer::Prototypes::Messages::RewardableEvents;
using namespace UISystem;
using Shared::Messages::MatchCompleted;

namespace Client {

namespace {

/// The popup comes after one of these matches. After the last one it also comes when the match was lost.
constexpr uint32_t CHECKED_GAMES[] = {11, 13, 14};

bool HasPressedJoin() { return PlayerStorage::GetBool(Vocabulary::DISCORD_JOIN_PRESS_BUTTON_VALUE); }

template <class Request>
std::shared_ptr<Request> ForJoining()
{
    const auto request = std::make_shared<Request>();
    request->EventId = RewardableEventType::JoinDiscord;
    return request;
}

} // namespace

DiscordJoinHelper::DiscordJoinHelper(CoreLoop::CoreServices& services)
    : _services(services)
    , _report(services.NetworkLayer(), {*this, &DiscordJoinHelper::OnReported})
    , _claim(services.NetworkLayer(), {*this, &DiscordJoinHelper::OnRewarded})
{
    for (Engine::Event<>* late : {&_report.OnLate, &_claim.OnLate})
        late->Add({*this, &DiscordJoinHelper::OnFlowEnded});
}

DiscordJoinHelper::~DiscordJoinHelper()
{
    StopListening();
    WindowsPool::Instance().HideWindow(_waitingController);
}

bool DiscordJoinHelper::CanShowPopupOrReward() const
{
    return ProjectConfiguration::Instance().StaticData().BuildStore != BuildStore::China
        && (ShouldShowJoinPopup() || CanShowRewardForJoin());
}

bool DiscordJoinHelper::ShouldShowJoinPopup() const
{
    const IPlayerData& player = _services.PlayerData();
    const auto& match = player.LastMatchData().LastMatchCompleted().Get();
    const uint32_t matches = ShortStatOf(player).TotalMatches;
    return match && std::ranges::find(CHECKED_GAMES, matches) != std::end(CHECKED_GAMES)
        && !PlayerStorage::GetBool(Vocabulary::DISCORD_JOIN_POPUP_SHOWED_VALUE)
        && (match->State == MatchCompleted::CompletedState::Win || matches == *std::rbegin(CHECKED_GAMES));
}

bool DiscordJoinHelper::CanShowRewardForJoin() const
{
    const EventRewardsData& events = _services.PlayerData().EventRewardsData();
    return HasPressedJoin()
        && !(events.HasRewardForEventId(RewardableEventType::JoinDiscord)
             && events.IsRewardGiverForEventId(RewardableEventType::JoinDiscord));
}

// --- The invitation

void DiscordJoinHelper::StartDiscordFlow(Engine::Action<> callback)
{
    _flowCallback = std::move(callback);
    if (!ShouldShowJoinPopup())
        return CheckForReward();
    _services.ClientAnalytic().TrackEvent("join_discord_popup_show");
    Director::Instance().OnApplicationPauseChanged.Add({*this, &DiscordJoinHelper::OnPauseChanged});
    const auto popup = std::make_shared<DiscordJoinPopupController>(_services);
    WindowsPool::Instance().ShowWindow(popup, WindowLayer::High);
    popup->OnWindowWasHidden.Add({*this, &DiscordJoinHelper::OnPopupHidden});
    PlayerStorage::SetBool(Vocabulary::DISCORD_JOIN_POPUP_SHOWED_VALUE, true);
}

/// Ends the invitation, unless the player is on the way to the chat server, which leads out of the game and back.
void DiscordJoinHelper::OnPopupHidden(BaseController& /*popup*/)
{
    if (!HasPressedJoin())
        OnFlowEnded();
}

void DiscordJoinHelper::OnPauseChanged(bool isPaused)
{
    _isAppPaused = isPaused;
    CheckForReward();
}

// --- The reward

void DiscordJoinHelper::CheckForReward()
{
    if (_isAppPaused || _isRewardFlowStarted)
        return;
    _isRewardFlowStarted = true;
    Director::Instance().OnApplicationPauseChanged.Remove({*this, &DiscordJoinHelper::OnPauseChanged});
    if (!CanShowRewardForJoin())
        return OnFlowEnded();

    if (_services.PlayerData().EventRewardsData().HasRewardForEventId(RewardableEventType::JoinDiscord)) {
        ShowWaiting();
        _claim.Send(ForJoining<GetEventRewardRequest>());
    } else if (!std::exchange(_isJoinReported, true)) {
        ShowWaiting();
        _report.Send(ForJoining<OnRewardableEventRequest>());
    } else {
        OnFlowEnded(); // The server took the report, and knows of no join all the same.
    }
}

void DiscordJoinHelper::ShowWaiting()
{
    if (_waitingController)
        return;
    _waitingController = std::make_shared<WaitingWindowController>();
    WindowsPool::Instance().ShowWindow(_waitingController, WindowLayer::System);
}

void DiscordJoinHelper::OnReported(const std::shared_ptr<Reported>& response)
{
    _isRewardFlowStarted = false;
    if (!response || response->Error)
        OnFlowEnded();
    else
        CheckForReward();
}

void DiscordJoinHelper::OnRewarded(const std::shared_ptr<Rewarded>& response)
{
    WindowsPool::Instance().HideWindow(_waitingController);
    if (!response || response->Error)
        return OnFlowEnded();
    ChestOpenHelper(_services).OpenChest(ChestOpenHelper::CreateChest(response->Rewards.Items()),
                                         {*this, &DiscordJoinHelper::OnFlowEnded});
}

void DiscordJoinHelper::StopListening()
{
    if (Director::HasInstance())
        Director::Instance().OnApplicationPauseChanged.Remove({*this, &DiscordJoinHelper::OnPauseChanged});
}

void DiscordJoinHelper::OnFlowEnded()
{
    StopListening();
    WindowsPool::Instance().HideWindow(std::exchange(_waitingController, nullptr));
    const Engine::Action<> callback = std::exchange(_flowCallback, {});
    callback();
}

} // namespace Client
