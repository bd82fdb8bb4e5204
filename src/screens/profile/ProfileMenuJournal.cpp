/*
 * Shows the journal page of a profile: a scrolling list of news and a phrase typed out letter by
 * letter. The list is the data source and delegate of its scroll view, which asks it for the
 * number of cells and has it fill them. A tap goes from the cell's button to the list, which
 * tracks it and may raise its own event with the player. The list takes its journal before or
 * after it is enabled, but the phrase must be chosen before it is first enabled.
 */
#include "screens/profile/ProfileMenuJournal.h"

#include "core/data/LocalConfigHolder.h"
#include "core/data/Localization.h"
#include "core/data/ProgressVisuals.h"
#include "core/data/Vocabulary.h"
#include "engine/base/Clock.h"
#include "engine/base/Utf.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "integrations/ClientAnalytic.h"
#include "model/match/ShortPlayerData.h"
#include "ui/scroll/UIDynamicScrollView.h"
#include "ui/widgets/UIButton.h"

using Client::JournalNews;
using Client::JournalNewsType;

namespace UISystem {

// --- A piece of news

void ProfileMenuJournalCellView::Setup(const JournalNews& news)
{
    constexpr float TITLE_CLAMPED_LEFT_OFFSET = 185.0f; ///< The title's left edge beside a face.
    constexpr float TITLE_EXTENDED_LEFT_OFFSET = 27.0f;
    _news = news;
    const bool hasPlayer = news.PlayerData != nullptr;
    _objAvatarHolder->SetActive(hasPlayer);
    if (hasPlayer)
        _imgAvatar->SetSprite(
            Client::LocalConfigHolder::Default().VisualPlayerConfig->GetAvatarTexture(news.PlayerData->Avatar));
    _lblTitle->SetText(news.Message);
    Engine::Rectangle& title = _lblTitle->Rectangle();
    // Only the left edge moves, and the vertical offset is read back and kept. Without a face
    // beside it, the title starts at 27 instead of 185.
    title.SetOffsetMin({hasPlayer ? TITLE_CLAMPED_LEFT_OFFSET : TITLE_EXTENDED_LEFT_OFFSET, title.OffsetMin().y});

    // Looks are counted from GlobalStatistic, so that type takes entry 0 and the next value entry
    // 1. A type below it gives a negative number; that, or one past the end of the list, hides the
    // gradient.
    const int look = static_cast<int>(news.Type) - static_cast<int>(JournalNewsType::GlobalStatistic);
    const bool hasLook = look >= 0 && look < _gradientDataList.Count();
    _objGradientHolder->SetActive(hasLook);
    if (hasLook) {
        _gradient->SetLook(_gradientDataList[static_cast<size_t>(look)].Gradient);
        _imgPattern->SetSprite(_gradientDataList[static_cast<size_t>(look)].Pattern);
    }
}

void ProfileMenuJournalCellView::ShowView(int priority)
{
    UIScrollViewCell::ShowView(priority);
    _subscriptions.Clear();
    // The listeners get a copy, so the news they handle stays the same even if Setup gives this
    // cell another piece meanwhile.
    _subscriptions.Add(_btnProfile->Command().OnClick,
                       [this](UIButton&) { OnProfileClicked.Raise(JournalNews(_news)); });
}

void ProfileMenuJournalCellView::HideView()
{
    _subscriptions.Clear();
    UIScrollViewCell::HideView();
}

// --- All of them

void ProfileMenuJournal::Setup(Client::JournalModule& journal, Client::ClientAnalytic& clientAnalytic)
{
    Clear();
    _journal = journal;
    _clientAnalytic = clientAnalytic;
    _subscriptions.Add(journal.OnNewsUpdated, {*this, &ProfileMenuJournal::ResetScroll});
    ResetScroll();
}

void ProfileMenuJournal::Clear()
{
    _subscriptions.Clear();
    _journal = nullptr;
}

void ProfileMenuJournal::OnEnabled()
{
    _journalScroll->Setup(*this, *this);
    _journalScroll->ResetScroll();
}

void ProfileMenuJournal::OnDisabled()
{
    if (_journalScroll)
        _journalScroll->Clear();
}

void ProfileMenuJournal::ResetScroll()
{
    // A disabled list can skip this, as OnEnabled resets the scroll itself and so picks up the
    // news of that time.
    if (IsRunning())
        _journalScroll->ResetScroll();
}

int ProfileMenuJournal::GetCellsCount() { return _journal ? static_cast<int>(_journal->News().size()) : 0; }

void ProfileMenuJournal::UpdateCellAtIndex(UIScrollViewCell& cell, int index)
{
    dynamic_cast<ProfileMenuJournalCellView&>(cell).Setup(_journal->News()[static_cast<size_t>(index)]);
}

void ProfileMenuJournal::CellWillDraw(UIScrollViewCell& cell)
{
    cell.Handlers.Add(dynamic_cast<ProfileMenuJournalCellView&>(cell).OnProfileClicked,
                      {*this, &ProfileMenuJournal::HandleProfileClicked});
}

void ProfileMenuJournal::HandleProfileClicked(const JournalNews& news)
{
    const auto player = news.PlayerData;
    if (_clientAnalytic)
        _clientAnalytic->TrackEvent(
            "journal_news_tap",
            {{"journal_news_id", news.NewsId.Str()}, {"journal_user_id", player ? player->PlayerId.Str() : "-"}});
    // Fake news is tracked like the rest, but opens no profile even when it names a player.
    if (player && news.Type != JournalNewsType::FakeNews)
        OnJournalProfileClicked.Raise(*player);
}

// --- The phrase

void ProfileMenuContentTopJournal::Setup()
{
    if (_isPhrasePlayed)
        return;
    const auto phrase = Client::Localization::GetTranslation(Client::Vocabulary::GetRandomProfileJournalPhrase());
    _generatedMessage = '"' + phrase.Str() + '"';
    _lblPhrase->SetText(_generatedMessage);
}

void ProfileMenuContentTopJournal::OnEnabled()
{
    if (_isPhrasePlayed)
        return;
    _isPhrasePlayed = true;
    StartRoutine(Type(static_cast<int>(Engine::Utf16Length(_generatedMessage))));
}

void ProfileMenuContentTopJournal::OnDisabled()
{
    // A page hidden in the middle of the phrase would otherwise come back cut short, since
    // OnEnabled does not type it a second time.
    if (_lblPhrase)
        _lblPhrase->SetShownLetters(-1);
}

// The count follows the clock and not the frames, so a slow frame skips ahead: after 0.32 s at
// 0.05 s a letter, 6 letters are shown. The final -1 lifts the limit.
Engine::Routine ProfileMenuContentTopJournal::Type(int letters)
{
    const double start = Engine::Clock::Time();
    for (int shown = 0; shown < letters;
         shown = static_cast<int>((Engine::Clock::Time() - start) / SECONDS_PER_LETTER)) {
        _lblPhrase->SetShownLetters(shown);
        co_await Engine::NextFrame{};
    }
    _lblPhrase->SetShownLetters(-1);
}

} // namespace UISystem
