/*
 * Relays commands from senders to receivers. It hooks one handler into each sender's event and
 * remembers the event, not the sender, so that it can unhook later.
 */
#include "match_rules/replayer/ReplayCommandProvider.h"

#include <algorithm>

namespace Replayer {

void ReplayCommandProvider::AddSender(IReplayCommandSender& sender)
{
    // Adding a sender again changes nothing, so its event has one entry here.
    if (std::ranges::count(_senders, &sender.OnCommandSended) > 0)
        return;
    sender.OnCommandSended.Add(Handler());
    _senders.emplace_back(sender.OnCommandSended);
}

void ReplayCommandProvider::RemoveSender(IReplayCommandSender& sender)
{
    if (std::erase(_senders, &sender.OnCommandSended) > 0)
        sender.OnCommandSended.Remove(Handler());
}

void ReplayCommandProvider::AddReceiver(IReplayCommandReceiver& receiver)
{
    if (!_receivers.Contains(&receiver))
        _receivers.push_back(&receiver);
}

void ReplayCommandProvider::RemoveReceiver(IReplayCommandReceiver& receiver) { _receivers.Remove(&receiver); }

void ReplayCommandProvider::Clear()
{
    // The reference is empty once its sender has ended, and then there is nothing to unhook.
    for (const auto& sender : _senders)
        if (sender)
            sender->Remove(Handler());
    _senders.clear();
    _receivers.clear();
}

void ReplayCommandProvider::HandleUICommandSended(const ReplayCommand& command)
{
    // A command may end the turn, which clears the lists.
    const auto receivers = _receivers;
    // This walks the copy, so a receiver added during the round does not get this command.
    for (IReplayCommandReceiver* receiver : receivers)
        receiver->ApplyCommand(command);
}

} // namespace Replayer
