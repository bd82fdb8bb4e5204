/*
 * Lets up to three flights follow one another over the menu and closes the window after the last.
 * Setup and OnWindowDidShow may come in either order; the later one finds both ready and calls
 * Check, which hides the window if there is nothing new to show. Each flight method first
 * subscribes to its flow, so that its threshold or end brings the next step, and then calls Play.
 * _next holds only the step after the latest flight, while _counters stays until the window hides,
 * because flights overlap.
 */
#include "screens/match/result/MatchResultFlowController.h"

#include <algorithm>
#include <functional>

#include "core/data/PlayerData.h"
#include "core/data/VocabularyKeys.h"
#include "engine/base/Clock.h"
#include "engine/motion/ObjectTweens.h"
#include "foundation/Director.h"
#include "foundation/PlayerStorage.h"
#include "ui/widgets/ItemFlow.h"
#include "ui/windows/UIUtils.h"
#include "ui/windows/WindowsPool.h"

using Engine::SceneObject;
using Shared::Messages::MatchCompleted;

namespace UISystem {

namespace {

/// Makes a handler that has the counter jump with each arrival.
std::function<void(float)> JumpAt(const Engine::Ref<Engine::Label>& label)
{
    constexpr float SECONDS = 0.2f;
    constexpr float LARGE = 1.12f;
    // The handler keeps the progress it saw last, so the counter jumps only when progress has
    // grown: 0.2, 0.2, 0.5 gives two jumps, not three. Without a label there is no counter and
    // nothing jumps.
    return [counter = Engine::Ref(label ? label->Owner()->Parent() : nullptr), last = 0.0f](float progress) mutable {
        if (counter && progress > last)
            Engine::ScaleTo(*counter, 1.0f, SECONDS)->From({LARGE, LARGE, LARGE});
        last = progress;
    };
}

/// Gives the part of an arriving amount that is still on its way.
template <class T>
T Flying(T amount, float progress)
{
    // The cast cuts off the fraction: 30 at progress 0.25 gives 22.5, so 22 are still on their
    // way. At progress 1 nothing is left.
    return static_cast<T>((1.0f - progress) * static_cast<float>(amount));
}

} // namespace

MatchResultFlowController::MatchResultFlowController(Client::IPlayerData& playerData,
                                                     const MetaMenuObjectProvider& objectProvider)
    : _playerData(playerData)
    , _objectProvider(objectProvider)
{
}

void MatchResultFlowController::Setup(const SceneObject& start, const SceneObject& followersTarget,
                                      Engine::Action<> callback)
{
    _startTransform = start;
    _followersTransform = followersTarget;
    _callback = std::move(callback);
    if (IsActive())
        Check();
}

void MatchResultFlowController::OnWindowDidShow()
{
    for (const auto& flow : {LocalView()->SoftCurrencyFlow, LocalView()->RatingFlow, LocalView()->FollowersFlow})
        flow->Owner()->SetActive(false);
    if (_startTransform && _followersTransform)
        Check();
}

void MatchResultFlowController::OnWindowWillHide()
{
    // FlyFollowers may still be waiting for its frame; left scheduled, it would start a flight in
    // a hidden window.
    Director::Instance().StateScheduler().Unschedule({*this, &MatchResultFlowController::FlyFollowers});
    _next.Clear();
    _counters.Clear();
}

void MatchResultFlowController::OnWindowDidHide()
{
    // Without a flight, or when it was cut short, nothing else would tell the counters what the player has now.
    if (_objectProvider.LblRating)
        _objectProvider.LblRating->SetText(std::to_string(_playerData.Rating().Get()));
    if (const auto counters = WindowsPool::Instance().GetActiveController<IMoneyCounters>())
        counters->ShowCollected();
    // The member is emptied before the call, so the callback runs once and may itself call Setup
    // without its new callback being lost.
    std::exchange(_callback, {})();
}

bool MatchResultFlowController::IsWon() const
{
    // Check has to have set _lastMatchData. A win without rewards answers false, which is why
    // FlyRating and FlySilver can read Rewards without a check of their own.
    return _lastMatchData->State == MatchCompleted::CompletedState::Win && _lastMatchData->Rewards;
}

void MatchResultFlowController::Check()
{
    using Client::Vocabulary::LAST_SHOWED_MATCH_GUID;
    _lastMatchData = _playerData.LastMatchData().LastMatchCompleted().Get();
    const std::string match = _lastMatchData ? _lastMatchData->MatchId.ToString() : std::string();
    if (!_lastMatchData || PlayerStorage::GetString(LAST_SHOWED_MATCH_GUID) == match)
        return HideWindow();
    // The id is stored before anything flies, so a flight that is cut short is not repeated next
    // time.
    PlayerStorage::SetString(LAST_SHOWED_MATCH_GUID, match);
    _returnedSilver = std::exchange(_playerData.LastMatchData().ReturnedSilver, 0);
    if (_lastMatchData->Rewards && _lastMatchData->Rewards->AddFollowers > 0)
        // The followers wait for the end of this frame, when the menu is laid out.
        Director::Instance().StateScheduler().Schedule({*this, &MatchResultFlowController::FlyFollowers},
                                                       Engine::Clock::DeltaTime());
    else if (_returnedSilver > 0)
        FlySilver();
    else
        HideWindow();
}

void MatchResultFlowController::Play(CoinFlow& flow, FlowType type, const SceneObject* target)
{
    const MatchResultFlowView& view = *LocalView();
    Fly(flow, type, PlaceInFlow(_startTransform.Get(), view), PlaceInFlow(target, view));
}

// Each next flight starts when most of the one before is well on its way.

void MatchResultFlowController::FlyFollowers()
{
    CoinFlow& flow = *LocalView()->FollowersFlow;
    // A flight with a successor hands over at its threshold; the last one waits for its end, since
    // hiding the window at the threshold would cut it short.
    if (IsWon())
        _next.Add(flow.OnFlowReachThreshold, {*this, &MatchResultFlowController::FlyRating});
    else if (_returnedSilver > 0)
        _next.Add(flow.OnFlowReachThreshold, {*this, &MatchResultFlowController::FlySilver});
    else
        _next.Add(flow.OnFlowEnded, {*this, &MatchResultFlowController::HideWindow});
    Play(flow, FlowType::Followers, _followersTransform.Get());
}

void MatchResultFlowController::FlyRating()
{
    _next.Clear();
    CoinFlow& flow = *LocalView()->RatingFlow;
    _counters.Add(flow.OnFlowCompletionProgressUpdated, [this](float progress) {
        // The player's data already hold the new total, so the part on its way is taken off: a
        // rating of 530 with 30 added shows 508 at progress 0.25 and 530 at the end.
        const int32_t flying = Flying(_lastMatchData->Rewards->AddRating, progress);
        if (_objectProvider.LblRating)
            _objectProvider.LblRating->SetText(std::to_string(std::max(_playerData.Rating().Get() - flying, 0)));
    });
    _counters.Add(flow.OnFlowCompletionProgressUpdated, JumpAt(_objectProvider.LblRating));
    _next.Add(flow.OnFlowReachThreshold, {*this, &MatchResultFlowController::FlySilver});
    Play(flow, FlowType::Rating, _objectProvider.RatingRoot ? _objectProvider.RatingRoot->Owner() : nullptr);
}

void MatchResultFlowController::FlySilver()
{
    _next.Clear();
    CoinFlow& flow = *LocalView()->SoftCurrencyFlow;
    const uint64_t added = IsWon() ? _lastMatchData->Rewards->AddSilver : _returnedSilver;
    _counters.Add(flow.OnFlowCompletionProgressUpdated, [this, added](float progress) {
        // Silver is unsigned, so no more is taken off than there is: with 100 owned and 120 on the
        // way it shows 0 instead of wrapping round to a huge number.
        const uint64_t silver = _playerData.CurrenrySilver().Get();
        if (_objectProvider.LblSilver)
            _objectProvider.LblSilver->SetText(
                UIUtils::CurrencyFormat(silver - std::min(silver, Flying(added, progress))));
    });
    _counters.Add(flow.OnFlowCompletionProgressUpdated, JumpAt(_objectProvider.LblSilver));
    _next.Add(flow.OnFlowEnded, {*this, &MatchResultFlowController::HideWindow});
    Play(flow, FlowType::Silver, _objectProvider.SilverCoinRoot ? _objectProvider.SilverCoinRoot->Owner() : nullptr);
}

} // namespace UISystem
