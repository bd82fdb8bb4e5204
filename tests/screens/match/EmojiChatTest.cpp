/*
 * Runs the chat of a match with a real bot opponent and checks what moves the bot, when the
 * bubbles show and when the player may speak. The configuration made here removes chance, and the
 * fixture joins the player's input, the bot, the triggers and the bubbles in one module. A game
 * event or a clicked emoji goes in at one end, the trigger helper picks an event for the bot, and
 * after the reaction time it is recorded and may lead to an answer. The tests let time pass
 * themselves, so waiting times decide what they see.
 */
#include <algorithm>

#include "core/data/EntityTemplatesHolder.h"
#include "core/data/PlayerData.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/scene/ObjectFile.h"
#include "engine/ui/Rectangle.h"
#include "foundation/Settings.h"
#include "integrations/ClientAnalytic.h"
#include "integrations/FBIntegration.h"
#include "lane/ExtraEffectHelper.h"
#include "lane/RegisterMatchScene.h"
#include "lane/control/SlingshotModule.h"
#include "network/NetworkLayer.h"
#include "screens/match/BallSelectModule.h"
#include "screens/match/RegisterMatchScreens.h"
#include "screens/match/chat/InGameEmojiChatBotOpponentInput.h"
#include "screens/match/chat/InGameEmojiChatModule.h"
#include "screens/match/famepoints/RegisterFamePoints.h"
#include "tests/core/data/TestConfigs.h"
#include "tests/ui/UiKitTest.h"
#include "ui/widgets/UIButton.h"

using namespace UISystem;
using namespace Shared::Messages;
using namespace Shared::Messages::EmojiChat;
using CompletedState = MatchCompleted::CompletedState;

namespace {

/// Makes a chat in which every event moves the bot for certain, after a second. The rarer events come first.
std::shared_ptr<EmojiConfig> Chat()
{
    auto config = std::make_shared<EmojiConfig>();
    const auto profile = std::make_shared<BotProfile>();
    profile->Id = "parrot";
    for (int32_t event = 0; event <= static_cast<int32_t>(EventType::post_chat_oops); ++event) {
        const auto trigger = std::make_shared<EventTrigger>();
        // The id is the event's number as text, which lets the fixture turn a triggered id back
        // into the event.
        trigger->Id = std::to_string(event);
        trigger->Event = static_cast<EventType>(event);
        trigger->TriggerChance = 1.0f;
        // Each event has a priority of its own, so the choice is settled when several fit the same
        // throw.
        trigger->Priority = -event;
        // Equal bounds leave no room for a random delay.
        trigger->MinReactionTime = trigger->MaxReactionTime = 1.0f;
        config->EventTriggers.push_back(trigger);
    }
    // The bot has a single reaction, thanks for a good luck wish. Other events are still triggered
    // but give it nothing to say.
    const auto reaction = std::make_shared<BotReaction>();
    reaction->TriggerId = std::to_string(static_cast<int32_t>(EventType::chat_gl));
    reaction->AvailableEmojis = {"emoji_thanks"};
    profile->Reactions = {reaction};
    config->BotProfiles = {profile};
    for (const char* id : {"emoji_good_luck", "emoji_thanks", "emoji_timer"}) {
        const auto emoji = std::make_shared<Emoji>();
        emoji->Id = id;
        emoji->Message = id;
        config->Emojis.push_back(emoji);
    }
    return config;
}

class EmojiChatTest : public UiKitTest {
protected:
    EmojiChatTest()
    {
        // The classes are registered first, as the default objects below are built from them.
        RegisterMatchScene(World.Classes());
        RegisterFamePoints(World.Classes());
        RegisterMatchScreens(World.Classes());
        Slingshot = &Engine::MakeDefault<Gameplay::SlingshotModule>(Panel->Owner());
        Input = &Engine::MakeDefault<InGameEmojiChatPlayerInput>(Panel->Owner());
        Bubbles = &Engine::MakeDefault<InGameEmojiChatOutput>(Panel->Owner());
        PlayerBubble = Bubbles->Owner()->FindChild("PlayerBubble");
        OpponentBubble = Bubbles->Owner()->FindChild("OppBubble");
        PlayerBubble->SetActive(false);
        OpponentBubble->SetActive(false);
        // Both bubbles get the panel as their face here. The test of the moving face calls Init
        // again with its own.
        Bubbles->Init(&Engine::Rectangle::Of(*Panel->Owner()), &Engine::Rectangle::Of(*Panel->Owner()));

        auto triggers = std::make_unique<InGameEmojiChatTriggerHelper>(*Slingshot, Effects, Balls);
        // Listens before the helper is handed to the module, so that no event is missed.
        triggers->OnEventTriggered.Add([this](const Engine::Text& id) { Triggered.push_back(std::stoi(id.Str())); });
        // The bot refers to the helper itself and not to the pointer, so the reference still holds
        // after the move into the module.
        auto bot = std::make_unique<InGameEmojiChatBotOpponentInput>(*triggers, "parrot");
        Module.SetTriggerHelper(std::move(triggers));
        Module.SetPlayerInput(*Input);
        Module.SetOpponentInput(std::move(bot));
        Module.Output = *Bubbles;
        // Comes last, when the module has its triggers, both inputs and its output.
        Module.Prepare();
    }

    void Wait(float seconds)
    {
        for (float passed = 0.0f; passed < seconds; passed += 0.05f)
            World.Step(0.05f);
    }
    /// Gives the events that move the bot within two seconds.
    std::vector<EventType> Triggers()
    {
        // Drops what earlier steps triggered, so the result covers just the two seconds that
        // follow. They leave room for the reaction time of one second.
        Triggered.clear();
        Wait(2.0f);
        std::vector<EventType> events;
        for (const int event : Triggered)
            events.push_back(static_cast<EventType>(event));
        return events;
    }
    Engine::SceneObject* ChatButton() const { return Input->Owner()->FindChild("BtnChat"); }

    // Declared before the templates and the player, so the chat's configuration is in place when
    // they are made and goes after them.
    TestConfigs Configs{{Chat()}};
    Client::EntityTemplatesHolder Templates;
    Client::PlayerData Player{Templates};
    Network::NetworkLayer Network;
    Client::FBIntegration Facebook;
    Client::ClientAnalytic Analytic{Player, Facebook, Network};
    Gameplay::ExtraEffectHelper Effects{Player, {}};
    BallSelectModule Balls;
    // The module owns the trigger helper made with Effects and Balls. Declared after them, it is
    // destroyed before them.
    InGameEmojiChatModule Module{Analytic};
    Gameplay::SlingshotModule* Slingshot;
    InGameEmojiChatPlayerInput* Input;
    InGameEmojiChatOutput* Bubbles;
    Engine::SceneObject* PlayerBubble;
    Engine::SceneObject* OpponentBubble;
    std::vector<int> Triggered;
};

} // namespace

TEST_F(EmojiChatTest, AThrowIsAnsweredByWhatIsMostWorthAWord)
{
    using enum ThrowResult;
    using enum EventType;
    struct Throw {
        int32_t Pins;
        ThrowResult Result;
    };
    struct Case {
        const char* Name;
        std::vector<std::vector<Throw>> Frames;
        EventType OfPlayer;
        EventType OfOpponent;
    };
    // The later an event stands in the bot's list, the more it counts here.
    const Case cases[] = {
        {"one strike", {{{10, Strike}}}, player_strike, opp_strike},
        {"two in a row", {{{10, Strike}}, {{10, Strike}}}, player_2_strike, opp_2_strike},
        {"four in a row",
         {{{10, Strike}}, {{10, Strike}}, {{10, Strike}}, {{10, Strike}}},
         player_3_strike,
         opp_3_strike},
        {"a row that broke", {{{10, Strike}}, {{10, Strike}}, {{8, AnyPin}}}, player_nice, opp_nice},
        {"a spare after a split", {{{8, Split}, {2, SpareAfterSplit}}}, player_split_converted, opp_split_converted},
        {"one pin left", {{{6, Split}, {3, Open}}}, player_open, opp_open},
        {"nothing hit", {{{0, Miss}}}, player_miss, opp_miss},
    };
    for (const auto& [name, frames, ofPlayer, ofOpponent] : cases) {
        SCOPED_TRACE(name);
        std::vector<FrameInfo> infos;
        for (const auto& frame : frames) {
            infos.emplace_back();
            for (const auto& [pins, result] : frame)
                infos.back().AddThrowScore(pins, ThrowInfo::ThrowScoreType::CurrentFrame, result);
        }
        for (const bool isPlayerTurn : {true, false}) {
            // The same frames are played once by each side while the other has none, which tells
            // the player's event from the opponent's.
            InGameEmojiChatTriggerHelper::FrameInfos match;
            match.Set("me", isPlayerTurn ? infos : std::vector<FrameInfo>());
            match.Set("rival", isPlayerTurn ? std::vector<FrameInfo>() : infos);
            Module.SwitchPlayerState(isPlayerTurn);
            Module.TriggerHelper()->OnThrowEnded(match, "me");
            // Compares the whole list, so a throw that moved the bot twice would fail here.
            EXPECT_EQ(Triggers(), std::vector{isPlayerTurn ? ofPlayer : ofOpponent});
        }
    }
}

TEST_F(EmojiChatTest, WhileOneAnswerWaitsTheOthersAreLost)
{
    // The start of the game takes the bot's one second of reaction, and the result shown at the
    // same moment finds it busy and is dropped.
    Module.TriggerHelper()->OnGameStarted();
    Module.TriggerHelper()->OnGameResultShowed(CompletedState::Draw, 90, 31);
    EXPECT_EQ(Triggers(), std::vector{EventType::game_start});
    // The same result comes again when nothing is pending, and now it counts, with the player's 90
    // points deciding the event.
    Module.TriggerHelper()->OnGameResultShowed(CompletedState::Draw, 90, 31);
    EXPECT_EQ(Triggers(), std::vector{EventType::post_player_90});
}

TEST_F(EmojiChatTest, ABubbleGoesWithTheFaceThatSpeaks)
{
    auto& face = World.Create<Engine::Rectangle>("Face", Panel->Owner());
    Bubbles->Init(&face, &face);
    Bubbles->ShowPlayerEmoji("emoji_good_luck");
    // Moves the face after the bubble has been shown, so a position taken once at the start would
    // no longer match.
    face.SetAnchoredPosition({0.0f, 300.0f}); // The head of the screen comes down.
    Wait(0.2f);
    EXPECT_EQ(PlayerBubble->Position(), face.WorldCenter());
}

TEST_F(EmojiChatTest, ThePlayerSpeaksTheBotAnswersAndBothRest)
{
    const auto say = [this](const char* id) {
        // Raises the panel's event directly, which gets past the chat button even while it is
        // disabled.
        Input->Owner()->FindOnDescendants<InGameEmojiChatPanel>()->OnEmojiClicked.Raise(id);
    };
    say("emoji_good_luck");
    Wait(0.2f);
    EXPECT_TRUE(PlayerBubble->IsActive());
    EXPECT_FALSE(OpponentBubble->IsActive());
    // The button rests from the first message on, which keeps the player from flooding the chat.
    EXPECT_FALSE(ChatButton()->FindBehaviour<UIButton>()->Enable());
    // About 1.4 seconds have passed since the wish, more than the bot's reaction time of one
    // second.
    Wait(1.2f);
    EXPECT_TRUE(OpponentBubble->IsActive()) << "the bot thanks";
    say("emoji_good_luck"); // The bot is silent, as only a machine would answer this fast.
    Wait(2.5f);
    EXPECT_FALSE(PlayerBubble->IsActive());
    // Both wishes of the player count as sent, while the bot answered the first alone.
    EXPECT_EQ(Module.EmojiIngameSended, 2);
    EXPECT_EQ(Module.EmojiIngameReceived, 1);
    // The button stays disabled longer than the bubble stays visible, so it is checked after a
    // further wait.
    Wait(0.7f);
    EXPECT_TRUE(ChatButton()->FindBehaviour<UIButton>()->Enable());
}

TEST_F(EmojiChatTest, OffersWhatThereIsAndClosesOnce)
{
    auto& panel = *Input->Owner()->FindOnDescendants<InGameEmojiChatPanel>();
    const auto offered = [&] {
        const auto buttons = panel.Owner()->AllOnDescendants<InGameEmojiChatButton>();
        // Asks for the button's own state, which does not depend on whether the panel around it is
        // shown.
        return std::ranges::count_if(buttons, [](const auto* button) { return button->Owner()->IsActiveSelf(); });
    };
    Module.SwitchInput(true);
    // The second id is not in the configuration, so one button is offered for two ids.
    panel.SetupEmojis({"emoji_thanks", "emoji_unknown"}, {});
    panel.ShowPanel();
    EXPECT_EQ(offered(), 1);
    Wait(0.3f);
    // Hiding again must not start the closing anew. The four calls lie 0.05 seconds apart, and
    // shortly after the last the panel has to be gone.
    for (int i = 0; i < 4; ++i) { // Each change of the turn closes the panel.
        panel.HidePanel();
        Wait(0.05f);
    }
    Wait(0.05f);
    EXPECT_FALSE(panel.Owner()->IsActive());
}

TEST_F(EmojiChatTest, IsThereOnlyWhileThePlayerMaySpeak)
{
    // Several conditions act on the button at once, and the test changes them one by one to show
    // that each can hide it alone.
    const auto isThere = [this] { return ChatButton()->IsActiveSelf(); };
    Module.SwitchInput(true);
    EXPECT_TRUE(isThere());
    Module.OnTurnNotifierLabelChanged(true);
    EXPECT_FALSE(isThere()) << "the banner covers the screen";
    Module.OnTurnNotifierLabelChanged(false);
    Module.OnBallSelectMenuSwitched(true);
    EXPECT_FALSE(isThere()) << "the balls lie there";
    Module.OnBallSelectMenuSwitched(false);
    EXPECT_TRUE(isThere());
    Settings::IsChatEnabled().Set(false);
    EXPECT_FALSE(isThere());
    // The setting is not part of the fixture and would stay off for the tests that follow.
    Settings::IsChatEnabled().Set(true);

    // Enabling the chat does not undo the locked input, and unlocking the input does not undo the
    // disabled chat. Both have to agree before the button shows.
    Module.SwitchInput(false);
    Module.SwitchEnabled(true);
    EXPECT_FALSE(isThere()) << "what was locked stays so";
    Module.SwitchEnabled(false);
    Module.SwitchInput(true);
    EXPECT_FALSE(isThere()) << "alone on the lane there is nobody to talk to";
}
