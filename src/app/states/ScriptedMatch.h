#pragma once

#include <memory>

#include "app/states/ScriptedGameState.h"
#include "lane/ExtraEffectHelper.h"
#include "lane/ObjectHolder.h"
#include "match/events/EventContexts.h"
#include "match/events/GameplayEventData.h"
#include "match/turn/PlayerControllWrapper.h"
#include "match_rules/ScoreSheet.h"
#include "match_rules/replayer/ReplayObjectProvider.h"
#include "model/match/MatchMessages.h"
#include "model/match/PlayerMatchData.h"
#include "model/match/Rooms.h"
#include "screens/match/InGameController.h"
#include "screens/match/chat/InGameEmojiChatModule.h"

namespace Client::CoreLoop {

/// The parts of a match whose throws are led by the tutorial or by an experiment.
struct ScriptedGameState::Match {
    using Consumables = Engine::List<Shared::Messages::Configs::ConsumableType>;

    Match(const CoreServices& context, Gameplay::ObjectHolder& scene, std::shared_ptr<UISystem::InGameController> hud,
          const Consumables& consumables, std::shared_ptr<Shared::Messages::Configs::RoomGame> room)
        : Scene(scene)
        , Hud(std::move(hud))
        , EmojiChat(context.ClientAnalytic())
        , EffectHelper(context.PlayerData(), consumables)
        , Room(std::move(room))
    {
    }

    Gameplay::ObjectHolder& Scene;
    std::shared_ptr<UISystem::InGameController> Hud;
    UISystem::InGameEmojiChatModule EmojiChat;
    Gameplay::ExtraEffectHelper EffectHelper;
    std::shared_ptr<Shared::Messages::Configs::RoomGame> Room; ///< The room is never null.

    Gameplay::TurnContext TurnContext;
    Gameplay::GameAnalyticContext AnalyticContext;
    Gameplay::PhysicSubject PhysicSubject;
    Gameplay::MatchSubject MatchSubject;
    std::shared_ptr<Shared::Messages::MatchData> Score = Shared::Messages::ScoreSheet::Create();
    UISystem::BallSelectModule BallSelect;
    std::shared_ptr<Replayer::ReplayObjectProvider> ReplayObjects = std::make_shared<Replayer::ReplayObjectProvider>();
    std::shared_ptr<Gameplay::GameplayEventSystem> Events;
    std::unique_ptr<Gameplay::PlayerControllWrapper> PlayerControl;
};

} // namespace Client::CoreLoop
