#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "model/BaseConfig.h"

namespace Shared::Messages::EmojiChat {

/// What a bot may answer with an emoji. "player" is the one at this phone, "opp" the bot; "post" comes after the match.
enum class EventType : int32_t {
    game_start,
    player_strike,
    player_2_strike,
    player_3_strike,
    player_spare,
    player_split,
    player_split_converted,
    player_1_pin,
    player_miss,
    player_nice,
    player_open,
    opp_strike,
    opp_2_strike,
    opp_3_strike,
    opp_spare,
    opp_split,
    opp_split_converted,
    opp_1_pin,
    opp_miss,
    opp_nice,
    opp_open,
    player_good,
    player_great,
    player_perfect,
    opp_good,
    opp_great,
    opp_perfect,
    chat_angry,
    chat_cool,
    chat_cry,
    chat_lol,
    chat_thanks,
    chat_ns,
    chat_gg,
    chat_gl,
    chat_hello,
    chat_oops,
    player_luck,
    player_focus,
    player_crit,
    player_ball_change,
    player_long_turn,
    post_player_win,
    post_player_lose,
    post_player_70,
    post_player_90,
    post_opp_70,
    post_opp_90,
    post_player_30,
    post_opp_30,
    post_chat_angry,
    post_chat_cool,
    post_chat_cry,
    post_chat_lol,
    post_chat_thanks,
    post_chat_ns,
    post_chat_gg,
    post_chat_gl,
    post_chat_hello,
    post_chat_oops,
};

/// An emoji or a phrase.
struct Emoji {
    Text Id;
    Text Visual; ///< The icon's name, which may be empty.
    Text Message; ///< The key of the words beside the icon, which may be empty.

    MEMBERS(MEMBER(Id), MEMBER(Visual), MEMBER(Message))
};

/// A bot reacts to an event after this time, with this chance.
struct EventTrigger {
    Text Id;
    EventType Event{};
    float TriggerChance = 0.0f; ///< The chance from 0 to 1.
    int32_t Priority = 0; ///< Where several triggers fall on one moment, only the one with the lowest number counts.
    float MinReactionTime = 0.0f; ///< seconds
    float MaxReactionTime = 0.0f;

    MEMBERS(MEMBER(Id), MEMBER(Event), MEMBER(TriggerChance), MEMBER(Priority), MEMBER(MinReactionTime),
            MEMBER(MaxReactionTime))
};

/// A bot answers a trigger with one of these emojis.
struct BotReaction {
    Text Id;
    Text TriggerId;
    List<Text> AvailableEmojis = EMPTY;
    int32_t ReactionsCount = 0;

    MEMBERS(MEMBER(Id), MEMBER(TriggerId), MEMBER(AvailableEmojis), MEMBER(ReactionsCount))
};

/// The temper of a bot: how it reacts to what.
struct BotProfile {
    Text Id;
    List<std::shared_ptr<BotReaction>> Reactions;

    /// The answer is null when the bot has no reaction to the trigger.
    std::shared_ptr<BotReaction> GetReaction(const EventTrigger& trigger) const;

    MEMBERS(MEMBER(Id), MEMBER(Reactions))
};

struct EmojiConfig : Configs::BaseConfig, Configs::IValidableConfig {
    static constexpr std::string_view SECTION_NAME = "EmojiConfig";
    List<std::shared_ptr<EventTrigger>> EventTriggers = EMPTY;
    List<std::shared_ptr<Emoji>> Emojis = EMPTY;
    List<std::shared_ptr<BotProfile>> BotProfiles = EMPTY;

    /// The answer is null for an unknown emoji.
    std::shared_ptr<Emoji> GetEmoji(const Text& id) const;
    std::shared_ptr<EventTrigger> GetTrigger(EventType eventType) const;
    /// Checks that every reaction names emojis and a trigger of this config.
    bool IsValid(IConfigProvider& configProvider, std::string& errorMessage) override;

    MEMBERS(MEMBER(EventTriggers), MEMBER(Emojis), MEMBER(BotProfiles), MEMBERS_OF(Configs::BaseConfig))
};

} // namespace Shared::Messages::EmojiChat
