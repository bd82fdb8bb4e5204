/*
 * Passes the button's click on as an event and picks the pictures that tell what waits among the
 * quests. UpdateState has to be called again whenever the module's state changes.
 */
#include "screens/progress/quests/QuestMMButton.h"

#include "screens/progress/QuestModule.h"
#include "ui/widgets/UIButton.h"

namespace UISystem {

void QuestMMButton::OnEnabled()
{
    _subscriptions.Add(_button->Command().OnClick, [this](UIButton&) { OnQuestButtonClicked.Raise(); });
}

void QuestMMButton::UpdateState(const Client::QuestModule& questModule)
{
    const bool isRewardWaiting = questModule.HasAnyCompletedQuests() || questModule.HasAnyRewardForAds();
    // A waiting reward outranks unseen quests, so both together show the checkmark with the yellow
    // tickets.
    const bool isNews = !isRewardWaiting && questModule.HasUnviewedQuests();
    _objCheckmark->SetActive(isRewardWaiting);
    _objCompleteBack->SetActive(isRewardWaiting);
    _objTicketsPurple->SetActive(isNews);
    _objTicketsYellow->SetActive(!isNews);
}

} // namespace UISystem
