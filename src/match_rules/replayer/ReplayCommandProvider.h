#pragma once

#include <vector>

#include "engine/base/Event.h"
#include "engine/base/List.h"
#include "engine/base/Ref.h"
#include "model/match/Replay.h"

namespace Replayer {

using Shared::Messages::ReplayCommand;

struct IReplayCommandSender {
    virtual ~IReplayCommandSender() = default;

    Engine::Event<const ReplayCommand&> OnCommandSended;
};

struct IReplayCommandReceiver {
    virtual ~IReplayCommandReceiver() = default;
    virtual void ApplyCommand(const ReplayCommand& command) = 0;
};

/// Passes every command of any sender to all receivers, in the order in which these were added. Senders may end before
/// it does; receivers are removed before they end.
class ReplayCommandProvider final : public Engine::Object {
public:
    ~ReplayCommandProvider() { Clear(); }

    void AddSender(IReplayCommandSender& sender);
    void RemoveSender(IReplayCommandSender& sender);
    void AddReceiver(IReplayCommandReceiver& receiver);
    void RemoveReceiver(IReplayCommandReceiver& receiver);
    void Clear();

private:
    void HandleUICommandSended(const ReplayCommand& command);
    Engine::Action<const ReplayCommand&> Handler() { return {*this, &ReplayCommandProvider::HandleUICommandSended}; }

    std::vector<Engine::Ref<Engine::Event<const ReplayCommand&>>> _senders; ///< The events that the senders raise.
    Engine::List<IReplayCommandReceiver*> _receivers;
};

} // namespace Replayer
