/*
 * Turns throws, effects, ball picks, results and the player's emojis into event types, and raises
 * the id of a trigger when chance allows it. TrySend takes a single event and TrySendFirst a list.
 * Both look up triggers in the config and draw against a chance; on success SendTrigger keeps the
 * id and schedules DeliverTrigger after a random reaction time. While an id is kept, both return
 * at once. SwitchPlayerState has to be up to date before a throw is reported, because it decides
 * whose events are meant.
 */
#include "screens/match/chat/InGameEmojiChatTriggerHelper.h"

#include <algorithm>
#include <optional>

#include "core/data/ConfigLocator.h"
#include "foundation/Director.h"
#include "lane/ExtraEffectHelper.h"
#include "model/match/Constants.h"
#include "screens/match/BallSelectModule.h"
#include "screens/match/chat/IInGameEmojiChatInput.h"

using Client::ConfigLocator;
using Client::ExtraEffectType;
using Gameplay::SlingshotThrowStatus;
using Shared::Messages::FrameInfo;
using Shared::Messages::ThrowInfo;
using Shared::Messages::ThrowResult;
using Shared::Messages::EmojiChat::EmojiConfig;
using Shared::Messages::EmojiChat::EventTrigger;
using enum Shared::Messages::EmojiChat::EventType;

namespace UISystem {

using EventType = Shared::Messages::EmojiChat::EventType;

namespace {

/// Gives the same event about the opponent. The events of both sides stand in the same order.
constexpr EventType OfOpponent(EventType type)
{
    // The gap between the two strike events is added to the given type. Each event that EventsOf
    // can give therefore needs its counterpart at this same distance in the enum.
    constexpr int32_t DISTANCE = static_cast<int32_t>(opp_strike) - static_cast<int32_t>(player_strike);
    return static_cast<EventType>(static_cast<int32_t>(type) + DISTANCE);
}
// This checks two pairs when compiling. The other pairs rest on the order of the enum alone, so a
// new event has to go to the same place on both sides.
static_assert(OfOpponent(player_open) == opp_open && OfOpponent(player_1_pin) == opp_1_pin);

struct ChatAnswer {
    std::string_view EmojiId;
    EventType InGame;
    EventType AfterMatch;
};
// An id has to match exactly, and an emoji that is not in this table sets off nothing.
constexpr ChatAnswer CHAT_ANSWERS[] = {
    {"emoji_angry", chat_angry, post_chat_angry},    {"emoji_cool", chat_cool, post_chat_cool},
    {"emoji_cry", chat_cry, post_chat_cry},          {"emoji_lol", chat_lol, post_chat_lol},
    {"emoji_thanks", chat_thanks, post_chat_thanks}, {"emoji_nice_shot", chat_ns, post_chat_ns},
    {"emoji_good_game", chat_gg, post_chat_gg},      {"emoji_good_luck", chat_gl, post_chat_gl},
    {"emoji_hello", chat_hello, post_chat_hello},    {"emoji_oops", chat_oops, post_chat_oops},
};

struct FramesSummary {
    ThrowResult LastResult = ThrowResult::None;
    int StrikesInRow = 0; ///< The strikes up to the last throw, across frames.
    int32_t PinsStanding = 0;
};

// Goes through the throws in order and overwrites as it goes, so what remains describes the last
// one that counted.
FramesSummary Summarize(const std::vector<FrameInfo>& frames)
{
    FramesSummary summary;
    for (const FrameInfo& frame : frames) {
        int32_t standing = Shared::Messages::Constants::PIN_COUNT;
        for (const ThrowInfo& made : frame.ThrowInfos()) {
            if (made.Type != ThrowInfo::ThrowScoreType::CurrentFrame)
                continue;
            // A throw without a result keeps the earlier result here, but still ends the row of
            // strikes below.
            if (made.Result != ThrowResult::None)
                summary.LastResult = made.Result;
            summary.StrikesInRow = made.Result == ThrowResult::Strike ? summary.StrikesInRow + 1 : 0;
            // If PIN_COUNT is 10, throws of 7 and 2 leave 3 pins and then 1. A throw that takes
            // all that stand puts up a full set, so a further throw in the same frame counts from
            // 10 again, and a cleared lane reads as 10, not 0.
            standing = made.Score == standing ? Shared::Messages::Constants::PIN_COUNT : standing - made.Score;
            // Written only for a throw that counts, so later frames without one do not wipe the
            // value.
            summary.PinsStanding = standing;
        }
    }
    return summary;
}

/// Gives the events that may answer the last throw, as events of the player's own throws.
std::vector<EventType> EventsOf(const FramesSummary& frames)
{
    std::vector<EventType> events;
    // One throw can give several events, and TrySendFirst picks among them. The third strike in a
    // row gives player_3_strike and player_strike; a fourth gives the same two.
    if (frames.PinsStanding == 1)
        events.push_back(player_1_pin);
    if (frames.StrikesInRow >= 2)
        events.push_back(frames.StrikesInRow == 2 ? player_2_strike : player_3_strike);
    switch (frames.LastResult) {
    case ThrowResult::Strike:
        events.push_back(player_strike);
        break;
    case ThrowResult::Spare:
        events.push_back(player_spare);
        break;
    case ThrowResult::SpareAfterSplit:
        events.insert(events.end(), {player_spare, player_split_converted});
        break;
    case ThrowResult::Split:
        events.push_back(player_split);
        break;
    case ThrowResult::Open:
        events.push_back(player_open);
        break;
    case ThrowResult::AnyPin:
        events.push_back(player_nice);
        break;
    case ThrowResult::OpenMiss:
    case ThrowResult::Miss:
        events.push_back(player_miss);
        break;
    case ThrowResult::None:
        break;
    }
    return events;
}

void AddScoreEvents(std::vector<EventType>& events, int32_t score, EventType of90, EventType of70, EventType of30)
{
    if (score == 90)
        events.push_back(of90);
    // The bounds overlap on purpose of the list: 90 gives both of90 and of70, 75 gives of70, 50
    // gives nothing, and 30 gives of30.
    if (score >= 70)
        events.push_back(of70);
    if (score <= 30)
        events.push_back(of30);
}

} // namespace

void TellChatRule(std::string text)
{
    Logger::Global().LogInfo("{0}", text);
    Director::Instance().Console().ShowMessage(std::move(text));
}

InGameEmojiChatTriggerHelper::InGameEmojiChatTriggerHelper(Gameplay::ISlingshot& slingshot,
                                                           Gameplay::ExtraEffectHelper& extraEffectHelper,
                                                           BallSelectModule& ballSelectModule)
    : _config(ConfigLocator::BorrowTypedConfig<EmojiConfig>())
    , _slingshot(slingshot)
    , _extraEffectHelper(extraEffectHelper)
    , _ballSelectModule(ballSelectModule)
{
    // An empty config stands in for an absent one, so the other methods can use it without a
    // check.
    if (!_config)
        _config = std::make_shared<EmojiConfig>();
}

void InGameEmojiChatTriggerHelper::Setup(IInGameEmojiChatInput& playerEmojiInput)
{
    // Clearing first lets Setup run again without hearing every source twice.
    Clear();
    if (_slingshot)
        Bind(_subscriptions, _slingshot->ThrowStatus(), {*this, &InGameEmojiChatTriggerHelper::OnThrowStatusChanged},
             /*silent=*/true);
    if (_extraEffectHelper)
        Bind(_subscriptions, _extraEffectHelper->EffectType(),
             {*this, &InGameEmojiChatTriggerHelper::OnExtraEffectChanged}, /*silent=*/true);
    if (_ballSelectModule)
        _subscriptions.Add(_ballSelectModule->OnBallSelected, {*this, &InGameEmojiChatTriggerHelper::OnBallSelected});
    _subscriptions.Add(playerEmojiInput.OnEmojiClicked, {*this, &InGameEmojiChatTriggerHelper::OnPlayerEmojiClicked});
}

void InGameEmojiChatTriggerHelper::Clear()
{
    _subscriptions.Clear();
    // The id has to go together with its timer. If it stayed, no delivery would ever empty it, and
    // TrySend and TrySendFirst would refuse every later event.
    _delayedTrigger = {};
    Director::Instance().StateScheduler().UnscheduleAllByTarget(this);
}

// --- Chance and delay

void InGameEmojiChatTriggerHelper::TrySend(EventType type)
{
    const Trigger trigger = _config->GetTrigger(type);
    if (!_delayedTrigger.empty() || !trigger)
        return;
    const float drawn = Engine::Random::Shared().Value();
    // With a chance of 0.4, a draw of 0.3 succeeds and one of 0.5 fails.
    const bool isSuccess = drawn <= trigger->TriggerChance;
    TellChatRule(Engine::Format("Trigger: {0}, Check chance: {1}, Is Success: {2}", trigger->Id, drawn, isSuccess));
    if (isSuccess)
        SendTrigger(*trigger);
}

void InGameEmojiChatTriggerHelper::TrySendFirst(const std::vector<EventType>& types)
{
    if (!_delayedTrigger.empty())
        return;
    const float drawn = Engine::Random::Shared().Value();
    std::vector<Trigger> triggers;
    for (const EventType type : types)
        if (Trigger trigger = _config->GetTrigger(type))
            triggers.push_back(std::move(trigger));
    // The lowest Priority number comes first. Equal ones keep the order in which the caller listed
    // them, so the order in EventsOf and OnGameResultShowed settles ties.
    std::ranges::stable_sort(triggers, {}, &EventTrigger::Priority);

    std::string ids;
    for (const Trigger& trigger : triggers)
        ids += (ids.empty() ? "" : ",") + trigger->Id.Str();
    // There is one draw for the whole list, held against the first trigger alone. If that fails,
    // the less important ones get no try of their own.
    const bool isSuccess = !triggers.empty() && drawn <= triggers.front()->TriggerChance;
    TellChatRule(Engine::Format("Triggers: {0}, Check chance: {1}, is Success: {2}", ids, drawn, isSuccess));
    if (isSuccess)
        SendTrigger(*triggers.front());
}

void InGameEmojiChatTriggerHelper::SendTrigger(const EventTrigger& trigger)
{
    // From here until the delivery this id blocks all other events, however important they are.
    _delayedTrigger = trigger.Id;
    Director::Instance().StateScheduler().Schedule(
        {*this, &InGameEmojiChatTriggerHelper::DeliverTrigger},
        Engine::Random::Shared().Range(trigger.MinReactionTime, trigger.MaxReactionTime));
}

void InGameEmojiChatTriggerHelper::DeliverTrigger()
{
    // The id is taken out before the event is raised, so a listener can already set off the next
    // trigger.
    const Engine::Text trigger = std::exchange(_delayedTrigger, {});
    OnEventTriggered.Raise(trigger);
}

// --- What happens in the match

void InGameEmojiChatTriggerHelper::SwitchPlayerState(bool isPlayerTurn)
{
    _isPlayerTurn = isPlayerTurn;
    if (!isPlayerTurn)
        return;
    // Both the count and the wait of 15 seconds start afresh with the player's turn. The
    // opponent's turn leaves them alone.
    _ballChangeCount = 0;
    Director::Instance().StateScheduler().Schedule({*this, &InGameEmojiChatTriggerHelper::OnLongTurn},
                                                   PLAYER_TURN_DURATION_WAITING);
}

void InGameEmojiChatTriggerHelper::OnThrowStatusChanged(const SlingshotThrowStatus& status)
{
    // Any change of the status ends the wait for a long turn, even one that sends no event itself.
    Director::Instance().StateScheduler().Unschedule({*this, &InGameEmojiChatTriggerHelper::OnLongTurn});
    switch (status) {
    case SlingshotThrowStatus::Good:
        return TrySend(_isPlayerTurn ? player_good : opp_good);
    case SlingshotThrowStatus::Nice:
        return TrySend(_isPlayerTurn ? player_great : opp_great);
    case SlingshotThrowStatus::Perfect:
        return TrySend(_isPlayerTurn ? player_perfect : opp_perfect);
    }
}

void InGameEmojiChatTriggerHelper::OnExtraEffectChanged(const ExtraEffectType& type)
{
    if (!_isPlayerTurn)
        return;
    if (type == ExtraEffectType::Luck)
        TrySend(player_luck);
    else if (type == ExtraEffectType::Focus)
        TrySend(player_focus);
    else if (type == ExtraEffectType::Critical)
        TrySend(player_crit);
}

void InGameEmojiChatTriggerHelper::OnBallSelected(const Engine::Text& ballId)
{
    // The count rises only for a real pick in the player's turn. The first pick stays silent,
    // while the second and each later one try again.
    if (_isPlayerTurn && !ballId.empty() && ++_ballChangeCount >= MIN_BALL_CHANGE_COUNT)
        TrySend(player_ball_change);
}

void InGameEmojiChatTriggerHelper::OnThrowEnded(const FrameInfos& infos, const Engine::Text& playerId)
{
    // In the player's turn this finds the entry under playerId, otherwise the first entry under
    // another id. The turn must therefore not have switched yet when the throw is reported.
    const auto thrower =
        std::ranges::find_if(infos, [&](const auto& entry) { return (entry.first == playerId) == _isPlayerTurn; });
    if (thrower == infos.end())
        return;
    std::vector<EventType> events = EventsOf(Summarize((*thrower).second));
    // EventsOf speaks of the player's throws, so for the opponent each event is swapped for its
    // counterpart in place.
    if (!_isPlayerTurn)
        std::ranges::transform(events, events.begin(), OfOpponent);
    TrySendFirst(events);
}

void InGameEmojiChatTriggerHelper::OnGameResultShowed(CompletedState gameResult, int32_t playerScore,
                                                      int32_t opponentScore)
{
    std::vector<EventType> events;
    if (gameResult == CompletedState::Win)
        events.push_back(post_player_win);
    else if (gameResult == CompletedState::Loose)
        events.push_back(post_player_lose);
    // A win by 75 to 20 lists post_player_win, post_player_70 and post_opp_30, of which at most
    // one is sent.
    AddScoreEvents(events, playerScore, post_player_90, post_player_70, post_player_30);
    AddScoreEvents(events, opponentScore, post_opp_90, post_opp_70, post_opp_30);
    TrySendFirst(events);
}

void InGameEmojiChatTriggerHelper::OnPlayerEmojiClicked(const Engine::Text& emojiId)
{
    const auto answer = std::ranges::find(CHAT_ANSWERS, std::string_view(emojiId), &ChatAnswer::EmojiId);
    // The same emoji leads to a different event after the match, as ToIngameState and
    // ToPostgameState have set it.
    if (answer != std::end(CHAT_ANSWERS))
        TrySend(_isIngame ? answer->InGame : answer->AfterMatch);
}

} // namespace UISystem
