/*
 * Finds a bot's emoji answer and checks the config behind it. An event leads to its trigger, the
 * trigger's id to a reaction in the bot's profile, and the reaction's ids to emojis. Validation
 * follows the ids from the reactions back to the config's lists.
 */
#include "model/match/EmojiChat.h"

namespace Shared::Messages::EmojiChat {

std::shared_ptr<BotReaction> BotProfile::GetReaction(const EventTrigger& trigger) const
{
    return FindBy(Reactions, &BotReaction::TriggerId, trigger.Id);
}

std::shared_ptr<Emoji> EmojiConfig::GetEmoji(const Text& id) const { return FindBy(Emojis, &Emoji::Id, id); }

std::shared_ptr<EventTrigger> EmojiConfig::GetTrigger(EventType eventType) const
{
    return FindBy(EventTriggers, &EventTrigger::Event, eventType);
}

static void ReportMissing(const EmojiConfig& config, const BotReaction& reaction, std::string& errorMessage)
{
    std::string missing;
    // Unknown ids are gathered first, so that one line names them all.
    for (const Text& emoji : reaction.AvailableEmojis)
        if (!config.GetEmoji(emoji))
            missing.append(",").append(emoji);
    // Each id was added behind a comma, so substr(1) turns ",a,b" into "a,b".
    if (!missing.empty())
        errorMessage += Engine::Format("Missing emojis in reaction {0}. Add to emoji visual config: {1} \n",
                                       reaction.Id, missing.substr(1));
    if (!FindBy(config.EventTriggers, &EventTrigger::Id, reaction.TriggerId))
        errorMessage += Engine::Format("Missing trigger in reaction {0}. Add to triggers config: {1} \n", reaction.Id,
                                       reaction.TriggerId);
}

bool EmojiConfig::IsValid(IConfigProvider&, std::string& errorMessage)
{
    // The verdict is read from this text, so leftovers from the caller would fail a valid config.
    errorMessage.clear();
    for (const auto& profile : BotProfiles) {
        if (!profile)
            continue;
        // Null reactions, like null profiles, are passed over without a report.
        for (const auto& reaction : profile->Reactions)
            if (reaction)
                ReportMissing(*this, *reaction, errorMessage);
    }
    return errorMessage.empty();
}

} // namespace Shared::Messages::EmojiChat
