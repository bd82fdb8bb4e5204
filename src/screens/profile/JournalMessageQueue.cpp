/*
 * Shows queued news in a popup, one piece at a time. Start, Push and the hiding of the popup all
 * lead to ShowNext, which acts only if the queue is active, the popup is set and free, and news is
 * waiting. News pushed before Start is kept until then.
 */
#include "screens/profile/JournalMessageQueue.h"

#include "integrations/ClientAnalytic.h"
#include "model/match/ShortPlayerData.h"
#include "screens/profile/MMJournalPopup.h"

namespace UISystem {

void JournalMessageQueue::Setup(MMJournalPopup& journalPopup)
{
    _journalPopup = journalPopup;
    // The new popup counts as free, and the old one is no longer listened to.
    _isOnScreen = false;
    _subscriptions.Clear();
    _subscriptions.Add(journalPopup.OnHide, {*this, &JournalMessageQueue::OnPopupHidden});
}

void JournalMessageQueue::Start()
{
    _isActive = true;
    ShowNext();
}

// Leaves a popup that is already open alone. Without clear, the rest waits for the next Start.
void JournalMessageQueue::Stop(bool clear)
{
    _isActive = false;
    if (clear)
        _messages = {};
}

void JournalMessageQueue::Push(Client::JournalNews news)
{
    _messages.push(std::move(news));
    ShowNext();
}

void JournalMessageQueue::ShowNext()
{
    if (!_isActive || _isOnScreen || _messages.empty() || !_journalPopup)
        return;
    const Client::JournalNews news = std::move(_messages.front());
    _messages.pop();
    // Set before Show, so that a popup which hides at once can still reset it.
    _isOnScreen = true;
    _journalPopup->Show(news.Message);
    _clientAnalytic.TrackEvent("mm_gotNews",
                               {{"journal_news_id", news.NewsId.Str()},
                                {"journal_user_id", news.PlayerData ? news.PlayerData->PlayerId.Str() : "-"}});
}

void JournalMessageQueue::OnPopupHidden()
{
    _isOnScreen = false;
    ShowNext();
}

} // namespace UISystem
