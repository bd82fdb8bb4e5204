#pragma once

#include <memory>

#include "core/local_match/ReplayHelper.h"
#include "match/ClientMatchModule.h"
#include "match/FamepointsModule.h"
#include "match/GameAnalyticContext.h"
#include "match/MatchMachine.h"
#include "match_rules/MatchRecording.h"
#include "match_rules/replayer/ReplayObjectProvider.h"
#include "screens/match/InGameController.h"
#include "screens/match/chat/InGameEmojiChatModule.h"

namespace Shared::Messages::Configs {
struct PinLayoutConfig;
}

namespace Gameplay {

/// A match against another player, from its scene on to the way back to the menu. Practice and the matches that the
/// phone itself answers are played alike.
class GameStateMachine final : public MatchMachine {
public:
    Engine::Event<> OnMainMenuClick; ///< The player leaves the finished match.
    Engine::Event<> OnGameEnded;

    GameStateMachine(Client::CoreLoop::CoreServices& services, ObjectHolder& objectHolder,
                     const std::shared_ptr<Shared::Messages::MatchSyncResponse>& matchSyncResponse,
                     std::shared_ptr<UISystem::InGameController> inGameController);

    // --- What the states and the screens of the match share

    UISystem::InGameController& InGameController() const { return *_inGameController; }
    const std::shared_ptr<UISystem::InGameController>& Window() const { return _inGameController; }
    GameAnalyticContext& AnalyticContext() { return _analyticContext; }
    UISystem::InGameEmojiChatModule& InGameEmojiChatModule() { return _emojiChatModule; }
    Gameplay::ClientMatchModule& ClientMatchModule() { return _clientMatchModule; }
    Gameplay::FamepointsModule& FamepointsModule() { return _famepointsModule; }
    const std::shared_ptr<Replayer::ReplayObjectProvider>& ReplayObjectProvider() const { return _replayObjects; }

    const Engine::Text& LocalPlayerId() const;
    /// Gives the name of a rack as it is shown, or an empty text for a rack without a name.
    Engine::Text PinLayoutName(const Engine::Text& pinLayout) const;

    // --- The way of the match

    /// Goes on to the next turn, or to the end.
    void OnTurnEnded();
    void OnMainMenu();
    void Clear() override;

    // --- Recordings of the player's matches, which developers may have kept

    void BeginRecording();
    void RecordThrow(Shared::Messages::ReplayTurnData& replay);
    void SaveRecording();

private:
    void LogOpponentMatchDataInfo(const Shared::Messages::MatchSyncResponse& response) const;
    void HandleMatchLeave();
    void SkipOppTurn();

    std::shared_ptr<UISystem::InGameController> _inGameController;
    GameAnalyticContext _analyticContext;
    UISystem::InGameEmojiChatModule _emojiChatModule;
    Gameplay::ClientMatchModule _clientMatchModule;
    Gameplay::FamepointsModule _famepointsModule;
    std::shared_ptr<Replayer::ReplayObjectProvider> _replayObjects = std::make_shared<Replayer::ReplayObjectProvider>();
    /// This config is null when the server sent none.
    std::shared_ptr<Shared::Messages::Configs::PinLayoutConfig> _pinLayouts;
    ReplayHelperProxy _replayStorage;
    /// The recording of this match, or null when it is not kept.
    std::unique_ptr<Shared::Messages::ReplayRecording::MatchRecording> _recordedReplay;
};

using GameState = BaseState<GameStateMachine, InGameState>;

} // namespace Gameplay
