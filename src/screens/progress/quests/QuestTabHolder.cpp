#include "screens/progress/quests/QuestTabHolder.h"

#include "engine/ui/Label.h"
#include "ui/widgets/UIButton.h"

namespace UISystem {

namespace {

void ShowTitle(Engine::Label& title, bool isSelected)
{
    const float size =
        isSelected ? QuestTabHolder::SELECTED_SECTION_TITLE_FONT_SIZE : QuestTabHolder::SECTION_TITLE_FONT_SIZE;
    if (title.FindsSize())
        title.SetMaxFontSize(size);
    else
        title.SetFontSize(size);
    title.SetAlignment(Engine::TextSide::Center, isSelected ? Engine::TextHeight::Middle : Engine::TextHeight::Top);
}

} // namespace

void QuestTabHolder::OnEnabled()
{
    _subscriptions.Add(_btnSeasonPassSection->Command().OnClick,
                       [this](UIButton&) { ToSeasonPassSection(/*withNotify=*/true); });
    _subscriptions.Add(_btnQuestsSection->Command().OnClick,
                       [this](UIButton&) { ToQuestsSection(/*withNotify=*/true); });
}

void QuestTabHolder::ToSeasonPassSection(bool withNotify)
{
    ShowSelected(/*isSeasonPass=*/true);
    if (withNotify)
        OnSeasonPassSectionClicked.Raise();
}

void QuestTabHolder::ToQuestsSection(bool withNotify)
{
    ShowSelected(/*isSeasonPass=*/false);
    if (withNotify)
        OnQuestsSectionClicked.Raise();
}

void QuestTabHolder::ShowSelected(bool isSeasonPass)
{
    (isSeasonPass ? _objSeasonPassSectionHolder : _objQuestsSectionHolder)->MakeLastSibling();
    ShowTitle(*_lblSeasonPassSection, isSeasonPass);
    ShowTitle(*_lblQuestsSection, !isSeasonPass);
    _btnSeasonPassSection->Owner()->SetLocalScale({1.0f, isSeasonPass ? 1.0f : 0.9f, 1.0f});
    _btnQuestsSection->Owner()->SetLocalScale({1.0f, isSeasonPass ? 0.96f : 1.0f, 1.0f});
    _btnSeasonPassSection->SetState(isSeasonPass ? ButtonState::Selected : ButtonState::Normal);
    _btnQuestsSection->SetState(isSeasonPass ? ButtonState::Normal : ButtonState::Selected);
    _ojbButtonHolder->SetActive(isSeasonPass);
    _objToggleHolder->SetHeight(isSeasonPass ? 197.0f : 79.0f);
    _objScrollMaskedRoot->SetOffsetMax({_objScrollMaskedRoot->OffsetMax().x, isSeasonPass ? -353.0f : -235.0f});
}

void QuestTabHolder::SwitchSeasonPassPurchaseStatus(bool isPurchased) { _objPremiumPurchased->SetActive(isPurchased); }

} // namespace UISystem
