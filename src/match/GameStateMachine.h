#pragma once

#include <memory>

#include "core/services/CoreServices.h"
#include "foundation/FiniteStateMachine.h"
#include "match/ClientMatchModule.h"
#include "match/FamepointsModule.h"
#include "match/GameAnalyticContext.h"
#include "match/TurnContext.h"
#include "match/events/GameplayEventData.h"
#include "match_rules/replayer/ReplayObjectProvider.h"
#include "model/match/Rooms.h"
#include "physics/ExtraEffectHelper.h"
#include "physics/ObjectHolder.h"
#include "screens/match/BallSelectModule.h"
#include "screens/match/InGameController.h"
#include "screens/match/InGameEmojiChatModule.h"

namespace Gameplay {

enum class InGameState : int32_t {
    Prepair, ///< the lane for predictions is loaded
    Ready, ///< everything is set up, and the lane introduced
    Turn, ///< one throw
    Score, ///< what it has brought
    End,
};

/// A match against another player, from its scene on to the way back to the menu. Practice and the matches that the
/// phone itself answers are played alike.
class GameStateMachine final : public FiniteStateMachine<InGameState> {
public:
    Engine::Event<> OnMainMenuClick; ///< the player leaves the finished match
    Engine::Event<> OnGameEnded;

    GameStateMachine(Client::CoreLoop::CoreServices& services, ObjectHolder& objectHolder,
                     const std::shared_ptr<Shared::Messages::MatchSyncResponse>& matchSyncResponse,
                     std::shared_ptr<UISystem::InGameController> inGameController);

    // --- What the states and the screens of the match share

    Client::CoreLoop::CoreServices& Services() const { return _services; }
    ObjectHolder& Scene() const { return _scene; }
    UISystem::InGameController& InGameController() const { return *_inGameController; }
    const std::shared_ptr<UISystem::InGameController>& Window() const { return _inGameController; }
    Gameplay::MatchSubject& MatchSubject() { return _matchSubject; }
    Gameplay::TurnContext& TurnContext() { return _turnContext; }
    GameAnalyticContext& AnalyticContext() { return _analyticContext; }
    UISystem::BallSelectModule& BallSelectModule() { return _ballSelectModule; }
    Gameplay::ExtraEffectHelper& ExtraEffectHelper() { return _extraEffectHelper; }
    UISystem::InGameEmojiChatModule& InGameEmojiChatModule() { return _emojiChatModule; }
    Gameplay::ClientMatchModule& ClientMatchModule() { return _clientMatchModule; }
    /// Never null: a room that the configs do not know changes nothing.
    const Shared::Messages::Configs::RoomGame& RoomData() const { return *_roomData; }
    Gameplay::FamepointsModule& FamepointsModule() { return _famepointsModule; }
    const std::shared_ptr<Replayer::ReplayObjectProvider>& ReplayObjectProvider() const { return _replayObjects; }
    Gameplay::GameplayEventSystem& GameplayEventSystem() const { return *_eventSystem; }
    void SetGameplayEventSystem(std::shared_ptr<Gameplay::GameplayEventSystem> system);

    const Engine::Text& LocalPlayerId() const;
    /// As shown; empty for a rack without a name.
    static Engine::Text PinLayoutName(const Engine::Text& pinLayout);

    // --- Its way

    void Update(float deltaTime);
    void FixedUpdate(float fixedDeltaTime);
    /// On to the next turn, or to the end.
    void OnTurnEnded();
    void OnMainMenu();
    /// Ends the match wherever it stands.
    void Clear();

private:
    void SkipOppTurn();

    Client::CoreLoop::CoreServices& _services;
    ObjectHolder& _scene;
    std::shared_ptr<UISystem::InGameController> _inGameController;
    std::shared_ptr<Shared::Messages::Configs::RoomGame> _roomData;
    Gameplay::MatchSubject _matchSubject;
    Gameplay::TurnContext _turnContext;
    GameAnalyticContext _analyticContext;
    UISystem::BallSelectModule _ballSelectModule;
    Gameplay::ExtraEffectHelper _extraEffectHelper;
    UISystem::InGameEmojiChatModule _emojiChatModule;
    Gameplay::ClientMatchModule _clientMatchModule;
    Gameplay::FamepointsModule _famepointsModule;
    std::shared_ptr<Replayer::ReplayObjectProvider> _replayObjects = std::make_shared<Replayer::ReplayObjectProvider>();
    std::shared_ptr<Gameplay::GameplayEventSystem> _eventSystem;
};

using GameState = BaseState<GameStateMachine, InGameState>;

} // namespace Gameplay
