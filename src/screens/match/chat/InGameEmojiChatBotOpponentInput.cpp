/*
 * Turns the trigger helper's events into emojis of a bot opponent. The constructor looks up the
 * bot's profile and `Prepare` subscribes to the helper. Each trigger then looks for a matching
 * reaction, from which one emoji is picked by chance, tracked and raised to the listeners, and the
 * bot falls silent for a fixed delay. That delay and the bot's departure after the match both run
 * on the state scheduler, from which `Clear` removes them.
 */
#include "screens/match/chat/InGameEmojiChatBotOpponentInput.h"

#include <algorithm>

#include "core/data/ConfigLocator.h"
#include "core/data/constants/Chat.h"
#include "engine/base/Random.h"
#include "foundation/Director.h"
#include "integrations/ClientAnalytic.h"
#include "screens/match/chat/InGameEmojiChatTriggerHelper.h"

using Client::ConfigLocator;
using Shared::Messages::EmojiChat::EmojiConfig;

namespace UISystem {

InGameEmojiChatBotOpponentInput::InGameEmojiChatBotOpponentInput(InGameEmojiChatTriggerHelper& triggerHelper,
                                                                 const Engine::Text& botProfileId)
    : _triggerHelper(triggerHelper)
{
    // An empty id leaves the profile null, as does an id that the config doesn't know, and
    // `HandleEventTrigger` answers nothing without a profile.
    if (botProfileId.empty()) {
        TellChatRule("None chat bot selected");
        return;
    }
    if (const auto config = ConfigLocator::BorrowTypedConfig<EmojiConfig>()) {
        const auto profile =
            std::ranges::find_if(config->BotProfiles, [&](const auto& known) { return known->Id == botProfileId; });
        if (profile != config->BotProfiles.end())
            _botProfile = *profile;
    }
    TellChatRule(Engine::Format("Selected chat bot: {0}", botProfileId));
}

void InGameEmojiChatBotOpponentInput::Prepare(Client::ClientAnalytic& analytic)
{
    // Preparing twice must not subscribe twice, or the bot would hear each trigger two times.
    _subscriptions.Clear();
    _analytic = analytic;
    if (_triggerHelper)
        _subscriptions.Add(_triggerHelper->OnEventTriggered,
                           {*this, &InGameEmojiChatBotOpponentInput::HandleEventTrigger});
}

void InGameEmojiChatBotOpponentInput::Clear()
{
    _subscriptions.Clear();
    // A planned `Leave` is dropped here too, so a bot that is cleared before it left does not
    // count as gone.
    Director::Instance().StateScheduler().UnscheduleAllByTarget(this);
    _isLockedAfterEmojiSended = false; // The call that would have unlocked it later was unscheduled just now.
}

void InGameEmojiChatBotOpponentInput::ToPostgameState()
{
    constexpr float EARLIEST_LEAVE = 5.0f;
    constexpr float LATEST_LEAVE = 30.0f;
    _isIngame = false;
    // The delay is drawn between 5 and 30. Until it is over the bot still answers, now with
    // "postmatch" as the source of its emojis.
    Director::Instance().StateScheduler().Schedule({*this, &InGameEmojiChatBotOpponentInput::Leave},
                                                   Engine::Random::Shared().Range(EARLIEST_LEAVE, LATEST_LEAVE));
}

void InGameEmojiChatBotOpponentInput::Leave()
{
    _isOppLeft = true;
    TellChatRule("Bot left game");
}

void InGameEmojiChatBotOpponentInput::HandleEventTrigger(const Engine::Text& triggerId)
{
    // Triggers that come during the pause are dropped and not kept for later.
    if (_isLockedAfterEmojiSended || _isOppLeft || !_botProfile)
        return;
    const auto reaction = std::ranges::find_if(
        _botProfile->Reactions, [&](const auto& known) { return known && known->TriggerId == triggerId; });
    // A reaction without emojis counts as none, since there would be nothing to pick from. The bot
    // isn't locked by this, so it can answer the very next trigger.
    if (reaction == _botProfile->Reactions.end() || (*reaction)->AvailableEmojis.empty())
        return TellChatRule(Engine::Format("[{0}] has no reaction on trigger: {1}", _botProfile->Id, triggerId));

    const Engine::Text emojiId = Engine::Random::Shared().Pick((*reaction)->AvailableEmojis);
    _analytic->TrackEvent("emoji_received",
                          {{"emoji_profile_id", _botProfile->Id.Str()},
                           {"emoji_trigger_id", triggerId.Str()},
                           {"emoji_id", emojiId.Str()},
                           {"emoji_source", EmojiSource(_isIngame)}});
    OnEmojiClicked.Raise(emojiId);
    TellChatRule(Engine::Format("[{0}] reacted on trigger: {1} with emoji: {2}", _botProfile->Id, triggerId, emojiId));
    _isLockedAfterEmojiSended = true;
    Director::Instance().StateScheduler().Schedule({*this, &InGameEmojiChatBotOpponentInput::UnlockAfterEmoji},
                                                   Game::Constants::DELAY_AFTER_EMOJI_SENDED);
}

} // namespace UISystem
