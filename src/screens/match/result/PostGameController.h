#pragma once

#include <cstdint>
#include <memory>

#include "core/services/Forward.h"
#include "core/services/PendingRequest.h"
#include "integrations/AnalyticParameters.h"
#include "model/ads/Placements.h"
#include "model/match/MatchMessages.h"
#include "model/match/PlayerMatchData.h"
#include "screens/match/result/PostGameView.h"
#include "ui/windows/BaseController.h"

namespace Shared::Messages {
namespace Configs {
struct RoomGame;
}
namespace Entities {
struct BaseEntity;
}
namespace RewardLine {
struct UnlockChestWithHardResponse;
}
} // namespace Shared::Messages

namespace UISystem {

class InGameEmojiChatModule;
class ProfileMenuController;

/// The facts about a match that the window tells besides the server's result.
struct PostGameMatch {
    MatchFrameInfos FrameInfos;
    Engine::List<std::shared_ptr<Shared::Messages::PlayerMatchData>> Players;
    bool IsOfServer = true; ///< The server answered the match, and not the phone itself.
    Client::AnalyticParameters Throws; ///< Analytics are told these with the result.
    int32_t LastUnlockedRoom = 0; ///< The last room that was unlocked before the match.
    /// The match's chat, which goes on here. It is null for a match without one.
    InGameEmojiChatModule* Chat = nullptr;
};

/// Closes a match against another player: who won, what it brought, and the way back to the menu. It fills itself from
/// the server's `MatchCompleted` in the player's data, also when that comes after the window.
///
///     _postGame = std::make_shared<PostGameController>(services, PostGameMatch{
///         matchModule.GetMatchFrameInfos(), matchModule.GetPlayers(), /*IsOfServer=*/mode ==
///         CustomNetworkMode::None});
///     _subscriptions.Add(_postGame->OnContinueClick, {*this, &EndGameState::OnContinue});
///     WindowsPool::Instance().ShowWindow(_postGame, WindowLayer::Default);
///
/// Whoever showed it hides it.
class PostGameController final : public WindowController<PostGameView> {
public:
    /// Comes once for each time that the window is shown. It tells whether no advertisement may follow, and whether one
    /// was watched.
    Engine::Event<bool, bool> OnContinueClick;

    PostGameController(Client::CoreLoop::CoreServices& services, PostGameMatch match);

    /// Gives the result as the player is told it: the scores decide where the phone itself answered the match.
    Shared::Messages::MatchCompleted Judge(const Shared::Messages::MatchCompleted& result) const;

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    using MatchCompleted = Shared::Messages::MatchCompleted;
    using RoomGame = Shared::Messages::Configs::RoomGame;
    using PlacementId = Shared::Messages::Placements::Configs::PlacementId;
    struct Scores {
        int32_t Player = 0;
        int32_t Opponent = 0;

        MatchCompleted::CompletedState State() const;
    };

    void OnMatchCompleted(const std::shared_ptr<MatchCompleted>& result);
    void ShowPlayers(const MatchCompleted& result, const RoomGame& room);
    void ShowRewards(const MatchCompleted& result, const RoomGame& room);
    void ShowState(const MatchCompleted& result);
    void ShowChest(const Engine::Text& chestId);
    /// Shows what comes after a match that was not won: the box that is promised in any case, or the next one to win.
    void ShowNextChest(const Engine::Text& promisedId);
    void ShowSponsor();
    void TellResult(const MatchCompleted& result);
    void OnContinueClicked();
    void Continue(bool shouldSkipInterstitial, bool isAdWatched);

    // --- What the player may do besides going on

    void StartChat();
    void StartProfiles();
    void AllowProfiles() { _canShowProfile = true; }
    void OnProfileClick(const Engine::Text& playerId);
    void StartOffers();
    void UpdateOffers();
    void OnAdLoaded(PlacementId placement);
    void OnAdReward(PlacementId placement, const std::shared_ptr<Shared::Messages::Entities::BaseEntity>&);
    void OnMultiplySilver(int segment);
    void OnLoseAdClick(UIButton&);
    bool HasNoFreeSlot() const;
    void OnUnlockChestClick(UIButton&);
    void OnChestUnlocked(const std::shared_ptr<Shared::Messages::RewardLine::UnlockChestWithHardResponse>& response);
    void OnContinueShown();

    const Engine::Text& LocalId() const;
    Scores CountScores() const;
    /// Finds the local player, or the first other one. The answer is null when there is none.
    std::shared_ptr<Shared::Messages::MatchMetaData> FindPlayer(bool isLocal) const;
    std::shared_ptr<Shared::Messages::ShortPlayerData> Opponent() const;
    /// Sends an event about the room that was played, with the player's stats.
    void TellOfRoom(const char* event) const;

    Client::CoreLoop::CoreServices& _services;
    const PostGameMatch _match;
    bool _hasContinued = false;
    bool _canShowProfile = false; ///< Profiles can be opened once the result was seen.
    /// The window with a player's profile, which is null before it is first needed.
    std::shared_ptr<ProfileMenuController> _profileController;
    Client::PendingRequest<Shared::Messages::RewardLine::UnlockChestWithHardResponse> _unlock;
    uint64_t _returnedSoft = 0; ///< The silver that a video gives back after a defeat.
    float _factor = 1.0f; ///< The factor by which a video multiplies the silver that was won.
};

} // namespace UISystem
