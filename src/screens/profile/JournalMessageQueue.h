#pragma once

#include <queue>

#include "core/services/Forward.h"
#include "engine/base/Ref.h"
#include "engine/base/Subscriptions.h"
#include "screens/profile/JournalModule.h"

namespace UISystem {

class MMJournalPopup;

/// Shows news on the home page, one piece after the other.
class JournalMessageQueue final : public Engine::Object {
public:
    explicit JournalMessageQueue(Client::ClientAnalytic& clientAnalytic)
        : _clientAnalytic(clientAnalytic)
    {
    }

    /// Sets the popup that shows the news from now on.
    void Setup(MMJournalPopup& journalPopup);
    void Start();
    void Stop(bool clear);
    void Push(Client::JournalNews news);

private:
    void ShowNext();
    void OnPopupHidden();

    Client::ClientAnalytic& _clientAnalytic;
    Engine::Ref<MMJournalPopup> _journalPopup;
    std::queue<Client::JournalNews> _messages;
    bool _isActive = false;
    bool _isOnScreen = false;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
