/*
 * Shows either the table of players in one league season or the list of all leagues, both in one
 * scroll view. Setup wires the events and picks the current season, and a layout switch then fills
 * the matching provider and draws it. The league id and version decide which table is shown, and
 * updates from the league module and player data redraw it. Moves after a match wait until the
 * current table is complete, while a promotion plays on the league list.
 */
#include "screens/progress/leagues/LeagueBody.h"

#include "core/data/DisplayData.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/sound/SoundBehaviour.h"
#include "integrations/ClientAnalytic.h"
#include "model/leagues/LeagueMessages.h"
#include "model/leagues/LeagueSeason.h"
#include "model/match/MatchMessages.h"
#include "resources/ResourceSystem.h"
#include "screens/arsenal/RewardInfo.h"
#include "screens/profile/ProfileMenuController.h"
#include "screens/progress/LeagueModule.h"
#include "ui/scroll/UIDynamicScrollView.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/WindowsPool.h"

using Client::Localization;
using Engine::SceneObject;
using Engine::Text;
using Shared::Messages::LeagueChanges;

namespace UISystem {

namespace {

/// The number of rows that are seen, from the first that exists. Later rows lie below the screen.
constexpr int ROWS_ON_SCREEN = 4;

void SwitchAll(const Engine::List<Engine::Ref<SceneObject>>& objects, bool isOn)
{
    for (const auto& object : objects)
        object->SetActive(isOn);
}

} // namespace

void LeagueBody::Setup(Client::CoreLoop::CoreServices& services, std::string source)
{
    // Drops the subscriptions, lists and blocker of an earlier Setup, so calling it again does not
    // make handlers run twice.
    Clear();
    _services = &services;
    _leagueSource = std::move(source);
    _isPlayerLayout = false;
    _lists = std::make_unique<Lists>(services, *this);
    _subscriptions.Add(_lists->Players.OnChestIconClicked, {*this, &LeagueBody::OnChestClick});
    _subscriptions.Add(_lists->Players.OnProfileClicked, {*this, &LeagueBody::OnProfileClick});
    _subscriptions.Add(_playerCell->OnChestIconClicked, {*this, &LeagueBody::OnChestClick});
    _subscriptions.Add(_playerCell->OnProfileClicked, {*this, &LeagueBody::OnProfileClick});
    _subscriptions.Add(_lists->Players.OnPlayerCellVisibilityChanged,
                       {*this, &LeagueBody::OnPlayerCellVisibilityChanged});
    _subscriptions.Add(_lists->Timer.OnEnded, [this] { OnLeagueTimerEnded.Raise(); });
    _subscriptions.Add(_btnLeagues->Command().OnClick, [this](UIButton&) { OnLeaguesClick(); });
    _subscriptions.Add(_btnPlayers->Command().OnClick, [this](UIButton&) { OnPlayersClick(); });
    const Client::LeagueModule& module = services.LeagueModule();
    Bind(
        _subscriptions, module.CurrentLeagueRatingUpdated,
        [this](const bool& isComplete) { OnRatingUpdated(/*isCurrentLeague=*/true, isComplete); }, /*silent=*/true);
    Bind(
        _subscriptions, module.PreviousLeagueRatingUpdated,
        [this](const bool& isComplete) { OnRatingUpdated(/*isCurrentLeague=*/false, isComplete); }, /*silent=*/true);
    Bind(_subscriptions, services.PlayerData().Leagues(), [this](const auto&) { OnLeaguesChanged(); }, /*silent=*/true);
    _imgLeagueIcon->Owner()->SetActive(false);
    // This picks only the id and version. Nothing is drawn until one of the layout switches is
    // called.
    ToCurrentLeague();
    if (_playerLeagueId.empty()) {
        Logger::Global().LogError("Current league is empty!!!!!");
        _playerLeagueId = "non";
        _playerLeagueVersion = 0;
    }
}

// The order matters: handlers go first so that none runs during the teardown, and the mover and
// scroll view let go of their cells before the lists that provide them are destroyed. The checks
// allow a call before any Setup.
void LeagueBody::Clear()
{
    _subscriptions.Clear();
    _playerLeagueId = "";
    _playerLeagueVersion = -1;
    _leaguePostmatchChanges.reset();
    ReleaseBlocker();
    if (_imgLeagueIcon)
        _imgLeagueIcon->Owner()->SetActive(false);
    if (_lists)
        _lists->Mover.Clear();
    if (_scrollView)
        _scrollView->Clear();
    _lists.reset();
}

void LeagueBody::ReleaseBlocker()
{
    if (_objBlocker)
        _objBlocker->SetActive(false);
    _objBlocker = nullptr;
}

// --- The season

void LeagueBody::ToCurrentLeague() { ShowSeason(/*isCurrent=*/true); }

void LeagueBody::ToPreviousLeague() { ShowSeason(/*isCurrent=*/false); }

// Chooses the season whose table is meant, without drawing it; a layout switch has to follow.
// Without info for that season, the id and version stay as they were.
void LeagueBody::ShowSeason(bool isCurrent)
{
    if (!_services)
        return;
    _isCurrentLeague = isCurrent;
    const auto& leagues = _services->PlayerData().Leagues().Get();
    const auto info = !leagues ? nullptr : isCurrent ? leagues->CurrentLeagueInfo : leagues->PreviousLeagueInfo;
    if (!info)
        return;
    _playerLeagueId = info->LeagueId;
    // Missing version info gives 0, which differs from the -1 that Clear sets.
    _playerLeagueVersion = info->VersionInfo ? info->VersionInfo->Version : 0;
}

void LeagueBody::OnLeaguesChanged()
{
    // The old values are copied before ShowSeason overwrites them. The table is rebuilt only if
    // one differs, for example when version 7 becomes 8; otherwise the player's scroll position is
    // left alone.
    const Text league = _playerLeagueId;
    const int32_t season = _playerLeagueVersion;
    ShowSeason(_isCurrentLeague);
    if (_isPlayerLayout && (league != _playerLeagueId || season != _playerLeagueVersion))
        SwitchToPlayerLayout();
}

bool LeagueBody::IsTableComplete() const
{
    const Client::LeagueModule& module = _services->LeagueModule();
    return (_isCurrentLeague ? module.CurrentLeagueRatingUpdated : module.PreviousLeagueRatingUpdated).Get();
}

void LeagueBody::OnRatingUpdated(bool isCurrentLeague, bool isComplete)
{
    // News about the season that is not on screen changes nothing here. An incomplete table only
    // brings up the waiting sign, and the rows stay until the complete one arrives.
    if (_isPlayerLayout && _isCurrentLeague == isCurrentLeague) {
        if (isComplete)
            ToPlayerLayout();
        else
            _objWaiting->SetActive(true);
    }
    // This comes after the redraw above, so the move plays on the fresh rows.
    if (isCurrentLeague && isComplete && _leaguePostmatchChanges)
        RunDelayedPlayerMoveAnimation();
}

// --- The two lists

void LeagueBody::SwitchToPlayerLayout()
{
    // There are no lists before Setup or after Clear, so the switch does nothing then.
    if (_lists)
        ToPlayerLayout();
}

void LeagueBody::SwitchToLeagueLayout()
{
    if (_lists)
        ToLeagueLayout();
}

void LeagueBody::ToPlayerLayout()
{
    _isPlayerLayout = true;
    _objWaiting->SetActive(!IsTableComplete());
    // The pinned copy of the player's row starts hidden. OnPlayerCellVisibilityChanged shows it
    // when the real row is out of sight.
    _playerCell->Owner()->SetActive(false);
    SwitchAll(_leagueLayoutObjects, false);
    SwitchAll(_playerLayoutObjects, true);
    _objPreviousLeagueHolder->SetActive(!_isCurrentLeague);
    ShowHeader();
    _lists->Leagues.Clear();
    // Init has to come before ShowList, which asks the provider for the row to scroll to.
    _lists->Players.Init(_playerLeagueId, _playerLeagueVersion);
    _lists->Players.SetupPlayerCell(*_playerCell);
    ShowList(_lists->Players, /*isFromBottom=*/false);
}

void LeagueBody::ShowHeader()
{
    if (const Client::LeagueVisualConfigData* visual =
            _services->TemplateHolder().GetVisualLeagueData(_playerLeagueId)) {
        _imgLeagueIcon->SetSprite(ResourceSystem::Instance()->LoadAsset<Engine::Sprite>(
            Client::EntityTemplatesHolder::GetPathToLeagueIcon(visual->Icon)));
        _imgLeagueIcon->Owner()->SetActive(true);
        _lblLeagueName->SetText(Localization::GetTranslation(visual->Name));
    }
    const auto& leagues = _services->PlayerData().Leagues().Get();
    const auto info = _isCurrentLeague && leagues ? leagues->CurrentLeagueInfo : nullptr;
    // An end of 0 has long passed, so Start answers false and the holder is hidden. That is the
    // case for the previous season and for missing info.
    _objCurrentLeagueHolder->SetActive(
        _lists->Timer.Start(info && info->VersionInfo ? info->VersionInfo->ExpireTimestamp : 0,
                            {_lblTimerDigits[0], _lblTimerDigits[1], _lblTimerDigits[2]}));
}

void LeagueBody::ToLeagueLayout()
{
    _isPlayerLayout = false;
    _objWaiting->SetActive(false);
    _playerCell->Owner()->SetActive(false);
    SwitchAll(_playerLayoutObjects, false);
    SwitchAll(_leagueLayoutObjects, true);
    // These two lines undo the swap made by PrepareForLeaguePromotion, so that method has to be
    // called after this layout is shown, not before.
    _objCurrentLeagueInfoHolder->SetActive(true);
    _objPromotedLeagueInfoHolder->SetActive(false);
    _lists->Players.Clear();
    _lists->Leagues.Init(_playerLeagueId);
    ShowList(_lists->Leagues, /*isFromBottom=*/true);
}

// Rebuilds the scroll view from one provider, which serves as both arguments of Setup. The
// direction is set and old cells are cleared before the new ones are made, and the view then jumps
// to the target row without animation.
template <class Provider>
void LeagueBody::ShowList(Provider& provider, bool isFromBottom)
{
    using Direction = UIScrollView::VerticalDirection;
    _scrollView->SetScrollVerticalDirection(isFromBottom ? Direction::BottomToTop : Direction::TopToBottom);
    _scrollView->Clear();
    _scrollView->Setup(provider, provider);
    _scrollView->ResetScroll();
    _scrollView->ScrollToIndex(provider.GetTargetCellIndex(), /*animated=*/false);
}

void LeagueBody::OnLeaguesClick()
{
    _services->ClientAnalytic().TrackEvent("leagues_view_all_leagues", {{"league_source", _leagueSource}});
    SwitchToLeagueLayout();
}

void LeagueBody::OnPlayersClick()
{
    _services->ClientAnalytic().TrackEvent("leagues_back_to_leaderboard", {{"league_source", _leagueSource}});
    SwitchToPlayerLayout();
}

// --- The player's move after a match

void LeagueBody::MovePlayerCell(int fromPlace, int toPlace)
{
    // The player rows exist only in the player layout, as the other layout clears their provider.
    if (!_isPlayerLayout || !_lists)
        return;
    _lists->Players.MovePlayerCell(fromPlace, toPlace);
    // The target row has moved with the player, so the view jumps to it again.
    _scrollView->ResetScroll();
    _scrollView->ScrollToIndex(_lists->Players.GetTargetCellIndex(), /*animated=*/false);
}

// Stores the changes and the blocker. The move starts at once if the current season's table is
// complete; otherwise OnRatingUpdated starts it when the table has come.
void LeagueBody::RunPlayerProgress(std::shared_ptr<LeagueChanges> changes, SceneObject* blocker)
{
    if (!_lists)
        return;
    _leaguePostmatchChanges = std::move(changes);
    _objBlocker = blocker;
    if (_services->LeagueModule().CurrentLeagueRatingUpdated.Get())
        RunDelayedPlayerMoveAnimation();
}

void LeagueBody::RunDelayedPlayerMoveAnimation()
{
    // Taking the changes out of the member makes the move play once, even if the table is reported
    // complete again.
    const auto changes = std::exchange(_leaguePostmatchChanges, nullptr);
    SceneObject* blocker = _objBlocker.Get();
    _objBlocker = nullptr;
    if (!changes || !_isPlayerLayout)
        return;
    _lists->Mover.RunPlayerMoveAnimation(*changes, blocker);
    _soundBehaviour->Play(SoundTypes::ItemUpgrade);
}

// --- The way up

LeagueInfoCell* LeagueBody::PlayersLeagueCell() const
{
    // The result is null when the scroll view has no cell for that index or the cell is of another
    // class, so callers check it.
    return dynamic_cast<LeagueInfoCell*>(_scrollView->GetCellForIndex(_lists->Leagues.GetPlayerCellIndex()));
}

// First half of the promotion. The blocker is switched on here and stays until RunLeaguePromotion
// has finished or Clear is called, so the second half should follow.
void LeagueBody::PrepareForLeaguePromotion(SceneObject* blocker)
{
    if (!_lists)
        return;
    _objBlocker = blocker;
    _objCurrentLeagueInfoHolder->SetActive(false);
    _objPromotedLeagueInfoHolder->SetActive(true);
    if (blocker)
        blocker->SetActive(true);
    if (LeagueInfoCell* cell = PlayersLeagueCell())
        cell->PrepareForPromotionAnimation();
}

void LeagueBody::RunLeaguePromotion()
{
    // Without a cell there is no animation whose end could release the blocker, so it is released
    // right away.
    LeagueInfoCell* cell = _lists ? PlayersLeagueCell() : nullptr;
    if (cell)
        cell->RunPromotionAnimation({*this, &LeagueBody::ReleaseBlocker});
    else
        ReleaseBlocker();
}

// --- What the player presses and sees of the rows

void LeagueBody::OnChestClick(const Text& chestId)
{
    _services->ClientAnalytic().TrackEvent("leagues_leaderboard_chest_tap", {{"league_source", _leagueSource}});
    ShowRewardInfo(*_services, chestId, WindowLayer::High);
}

void LeagueBody::OnProfileClick(const Text& playerId)
{
    const Client::LeagueModule& module = _services->LeagueModule();
    const int32_t place = module.GetLeagueRatingSlotIndexForPlayerId(_playerLeagueId, _playerLeagueVersion, playerId);
    // The index starts at 0 and the tracked position at 1, so index 0 is reported as 1. The event
    // is sent even when no profile can be shown.
    _services->ClientAnalytic().TrackEvent("leagues_leaderboard_player_tap",
                                           {{"league_source", _leagueSource}, {"league_selected_position", place + 1}});
    const auto slot = module.GetLeagueRatingSlotByIndex(_playerLeagueId, _playerLeagueVersion, place);
    if (!slot || !slot->Profile)
        return;
    // The controller is made on the first press and reused for later ones.
    if (!_profileController)
        _profileController = std::make_shared<ProfileMenuController>(*_services);
    WindowsPool::Instance().ShowWindow(_profileController, WindowLayer::High);
    _profileController->ShowProfile(*slot->Profile, ProfileMenuController::ProfileShowSource::league,
                                    ProfileViewType::ViewOnly);
}

void LeagueBody::OnPlayerCellVisibilityChanged(bool isVisible, int row)
{
    // A negative row keeps the pinned cell hidden, as does the league layout.
    const bool isOutOfSight = _isPlayerLayout && !isVisible && row >= 0;
    _playerCell->Owner()->SetActive(isOutOfSight);
    if (!isOutOfSight)
        return;
    // The value 0 pins the cell to the bottom edge and 1 to the top. With a first row of 10, row
    // 15 is beyond 14 and goes to the bottom, while row 3 goes to the top.
    const float side = row > _scrollView->Index() + ROWS_ON_SCREEN ? 0.0f : 1.0f;
    Engine::Rectangle& rectangle = Engine::Rectangle::Of(*_playerCell->Owner());
    // Both vertical anchors get the same value so the cell does not stretch, and the horizontal
    // ones are kept.
    rectangle.SetAnchors({rectangle.AnchorMin().x, side}, {rectangle.AnchorMax().x, side});
    rectangle.SetAnchoredPosition({0.0f, 0.0f});
}

} // namespace UISystem
