#include "match_rules/replayer/ReplayCommandProvider.h"

namespace Replayer {

void ReplayCommandProvider::AddSender(IReplayCommandSender& sender)
{
    if (_senders.Contains(&sender))
        return;
    sender.OnCommandSended.Add(Handler());
    _senders.push_back(&sender);
}

void ReplayCommandProvider::RemoveSender(IReplayCommandSender& sender)
{
    if (_senders.Remove(&sender))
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
    for (IReplayCommandSender* sender : _senders)
        sender->OnCommandSended.Remove(Handler());
    _senders.clear();
    _receivers.clear();
}

void ReplayCommandProvider::HandleUICommandSended(const ReplayCommand& command)
{
    // A command may end the turn, which clears the lists.
    const auto receivers = _receivers;
    for (IReplayCommandReceiver* receiver : receivers)
        receiver->ApplyCommand(command);
}

} // namespace Replayer
