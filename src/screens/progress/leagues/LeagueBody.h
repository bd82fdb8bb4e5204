#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/services/Forward.h"
#include "engine/base/Subscriptions.h"
#include "engine/base/Text.h"
#include "engine/scene/Fields.h"
#include "screens/progress/SeasonCountdown.h"
#include "screens/progress/leagues/LeagueInfoDataProvider.h"
#include "screens/progress/leagues/LeaguePlayerCellMover.h"
#include "screens/progress/leagues/LeaguePlayerDataProvider.h"

class SoundBehaviour;
namespace Engine {
class Image;
class Label;
} // namespace Engine
namespace Shared::Messages {
struct LeagueChanges;
}

namespace UISystem {

class ProfileMenuController;
class UIButton;

/// The league's table, or the ladder of all leagues in its place. The page of the menu and the popup share it. While
/// the player's row is out of sight, a copy of it is docked on the side where it is.
class LeagueBody final : public Engine::Behaviour {
public:
    Engine::Event<> OnLeagueTimerEnded;

    /// Sets the table up. Analytics hear of the source.
    void Setup(Client::CoreLoop::CoreServices& services, std::string source);
    void Clear();
    bool IsSetUp() const { return _lists != nullptr; }

    // --- The season that is shown

    void ToCurrentLeague();
    void ToPreviousLeague();

    // --- The list that is shown. The first two also tell whether the table is still on its way.

    void SwitchToPlayerLayout();
    void SwitchToLeagueLayout();
    void ToPlayerLayout();
    void ToLeagueLayout();

    // --- The player's move after a match

    /// Shows the table with one player at another place, counted from 0.
    void MovePlayerCell(int fromPlace, int toPlace);
    void ResetMovedCell() { MovePlayerCell(-1, -1); }
    /// Shows the player's move at once, or as soon as the table is there.
    void RunPlayerProgress(std::shared_ptr<Shared::Messages::LeagueChanges> changes, Engine::SceneObject* blocker);

    // --- The way up to another league

    void PrepareForLeaguePromotion(Engine::SceneObject* blocker);
    void RunLeaguePromotion();

    FIELDS(FIELD(_scrollView), FIELD(_movedContentHolder), FIELD(_playerLayoutObjects), FIELD(_leagueLayoutObjects),
           FIELD(_btnLeagues), FIELD(_btnPlayers), FIELD(_objWaiting), FIELD(_soundBehaviour), FIELD(_imgLeagueIcon),
           FIELD(_lblLeagueName), FIELD(_lblTimerDots), FIELD(_lblTimerDigits, 3), FIELD(_objCurrentLeagueHolder),
           FIELD(_objPreviousLeagueHolder), FIELD(_playerCell), FIELD(_objCurrentLeagueInfoHolder),
           FIELD(_objPromotedLeagueInfoHolder))

private:
    /// The lists, which live from a setup to the next clearing.
    struct Lists {
        explicit Lists(Client::CoreLoop::CoreServices& services, const LeagueBody& body)
            : Players(services)
            , Leagues(services)
            , Mover(Players, *body._scrollView, *body._movedContentHolder)
        {
        }
        LeaguePlayerDataProvider Players;
        LeagueInfoDataProvider Leagues;
        LeaguePlayerCellMover Mover;
        SeasonCountdown Timer;
    };

    void ShowSeason(bool isCurrent);
    void ShowHeader();
    /// Shows a list, from the place where it should begin.
    template <class Provider>
    void ShowList(Provider& provider, bool isFromBottom);
    /// Updates the table, whose season may end while it is open.
    void OnLeaguesChanged();
    bool IsTableComplete() const;
    void OnRatingUpdated(bool isCurrentLeague, bool isComplete);
    void RunDelayedPlayerMoveAnimation();
    LeagueInfoCell* PlayersLeagueCell() const;
    void ReleaseBlocker();

    void OnLeaguesClick();
    void OnPlayersClick();
    void OnChestClick(const Engine::Text& chestId);
    void OnProfileClick(const Engine::Text& playerId);
    void OnPlayerCellVisibilityChanged(bool isVisible, int row);

    Engine::Ref<UIDynamicScrollView> _scrollView;
    Engine::Ref<Engine::SceneObject> _movedContentHolder;
    Engine::List<Engine::Ref<Engine::SceneObject>> _playerLayoutObjects;
    Engine::List<Engine::Ref<Engine::SceneObject>> _leagueLayoutObjects;
    Engine::Ref<UIButton> _btnLeagues; ///< The button leads to the ladder.
    Engine::Ref<UIButton> _btnPlayers; ///< The button leads back to the table.
    Engine::Ref<Engine::SceneObject> _objWaiting;
    Engine::Ref<SoundBehaviour> _soundBehaviour;
    Engine::Ref<Engine::Image> _imgLeagueIcon;
    Engine::Ref<Engine::Label> _lblLeagueName;
    Engine::Ref<Engine::Label> _lblTimerDots;
    Engine::List<Engine::Ref<Engine::Label>> _lblTimerDigits; ///< The labels of the days, hours and minutes.
    Engine::Ref<Engine::SceneObject> _objCurrentLeagueHolder;
    Engine::Ref<Engine::SceneObject> _objPreviousLeagueHolder;
    Engine::Ref<LeaguePlayerCell> _playerCell; ///< The docked copy of the player's row.
    Engine::Ref<Engine::SceneObject> _objCurrentLeagueInfoHolder;
    Engine::Ref<Engine::SceneObject> _objPromotedLeagueInfoHolder;

    Client::CoreLoop::CoreServices* _services = nullptr; ///< The services, which are null before the setup.
    std::string _leagueSource;
    std::unique_ptr<Lists> _lists;
    /// The window with a player's profile, which is null until it was needed.
    std::shared_ptr<ProfileMenuController> _profileController;
    bool _isPlayerLayout = false;
    bool _isCurrentLeague = true;
    Engine::Text _playerLeagueId = "";
    int32_t _playerLeagueVersion = -1;
    /// The changes for a move that waits for the table.
    std::shared_ptr<Shared::Messages::LeagueChanges> _leaguePostmatchChanges;
    Engine::Ref<Engine::SceneObject> _objBlocker;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
