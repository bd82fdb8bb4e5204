/*
 * Prepares a match against an opponent, whether new or resumed, and starts its first turn.
 * Entering spawns the pins, shows and connects the screen, then sets up chat, rack and players
 * from the match module's data before recording begins. The end of the introduction calls
 * StartGame, which opens the chat input and schedules the first turn a moment later. Leaving the
 * state cancels whatever it still has scheduled.
 */
#include "core/data/PlayerData.h"
#include "core/data/constants/Player.h"
#include "core/tutorial/TutorialModule.h"
#include "foundation/Director.h"
#include "match/MatchSetup.h"
#include "match/states/GameStates.h"
#include "match_rules/ScoreSheet.h"
#include "model/match/Constants.h"
#include "screens/match/chat/InGameEmojiChatBotOpponentInput.h"
#include "ui/windows/WindowsPool.h"

using Network::CustomNetworkMode;
using namespace UISystem;

namespace Gameplay {

void ReadyGameState::OnEnter()
{
    ObjectHolder& scene = _context.Scene();
    scene.PinHolder->SpawnPins(Shared::Messages::Constants::PIN_COUNT);
    scene.Ball->ResetBall();
    // Needs the spawned pins, so it follows SpawnPins; the recording itself begins only once the
    // rack and the players are set up.
    RecordBallAndPins(scene, *_context.ReplayObjectProvider());

    WindowsPool::Instance().ShowWindow(_context.Window(), WindowLayer::Default);
    PrepareScreen(_context.InGameController(), _context.ExtraEffectHelper());
    _context.Connect();
    _context.InGameController().FrameMonitor().Animator().IsLocked = true;
    _context.InGameController().SlingshotModule().SwitchSpinControl(
        _context.Services().TutorialModule().IsStageCompleted(Tutorial::TutorialStage::Eight));
    SetupChat();
    SetupPins();
    SetupPlayers();
    _context.BeginRecording();

    // Throw data already there means that a running match is being resumed, and the introduction
    // is told so. StartGame is its callback in both cases, as nothing else here starts the match.
    const bool isFirstTurn = !_context.ClientMatchModule().GetPlayerThrowData();
    scene.GameAnimationController->Setup(scene, scene.PindeckGlowBlink.Get());
    scene.GameAnimationController->PlayIntro(isFirstTurn, {*this, &ReadyGameState::StartGame}, /*concrete=*/-1);
}

void ReadyGameState::SetupChat()
{
    using Tutorial::TutorialModule;
    InGameController& hud = _context.InGameController();
    hud.InGameChatPlayerInput().Init(&hud.SlingshotModule());
    hud.InGameChatOutput().Init(hud.PlayerMonitor().GetPlayerEmojiBubbleRoot(),
                                hud.PlayerMonitor().GetOpponentEmojiBubbleRoot());

    auto triggers = std::make_unique<InGameEmojiChatTriggerHelper>(hud.SlingshotModule(), _context.ExtraEffectHelper(),
                                                                   _context.BallSelectModule());
    InGameEmojiChatModule& chat = _context.InGameEmojiChatModule();
    const CustomNetworkMode mode = _context.ClientMatchModule().CustomNetworkMode;
    const TutorialModule& tutorial = _context.Services().TutorialModule();
    // The chat is off in practice and in lessons. A tutorial match counts as a lesson while one is
    // running or while the fifth stage is active; any other tutorial match keeps its chat.
    const bool isLesson = mode == CustomNetworkMode::Tutorial
        && (tutorial.IsLesson() || tutorial.IsStageActive(Tutorial::TutorialStage::Fifth));
    const bool isEnabled = mode != CustomNetworkMode::Practice && !isLesson;
    // The opponent's input must be built before the triggers are moved into the chat below, since
    // the move leaves the local pointer null. The object itself stays at its address, so a
    // reference to it remains valid. A predefined bot profile takes precedence over the selected
    // one.
    chat.SetOpponentInput(std::make_unique<InGameEmojiChatBotOpponentInput>(
        *triggers,
        TutorialModule::PredefinedEmojiChatBotProfileId.empty()
            ? InGameEmojiChatModule::SelectedBotProfileId
            : Engine::Text(TutorialModule::PredefinedEmojiChatBotProfileId)));
    chat.SetTriggerHelper(std::move(triggers));
    chat.SetPlayerInput(hud.InGameChatPlayerInput());
    chat.Output = hud.InGameChatOutput();
    chat.Prepare();
    chat.ToIngameState();
    // Input stays closed during the introduction and is opened by StartGame. Whether the chat is
    // enabled at all is a separate switch.
    chat.SwitchInput(false);
    chat.SwitchEnabled(isEnabled);
}

void ReadyGameState::SetupPins()
{
    const PlayerFrameData next = _context.ClientMatchModule().GetNextThrowData();
    const auto player = _context.ClientMatchModule().GetPlayerMatchData(_context.LocalPlayerId());
    Shared::List<int32_t> standing;
    // Each link of the chain may be null, and the list then stays empty. Otherwise it holds the
    // pins that stood at the start of the last throw on the local player's sheet.
    if (player && player->MetaData && player->MetaData->MatchData)
        standing = Shared::Messages::ScoreSheet(*player->MetaData->MatchData).GetLastThrow().StartPinsUp;
    // The rack and the monitor get the same layout and the same pins, so that the screen agrees
    // with the lane.
    _context.Scene().PinHolder->SetUpRack(next.PinLayout, standing);
    PinMonitorScreen& monitor = _context.InGameController().PinMonitor();
    monitor.SetupPinLayout(_context.PinLayoutName(next.PinLayout), next.PinLayout, /*isPlayer=*/false);
    monitor.SetupPins(standing);
}

void ReadyGameState::SetupPlayers()
{
    InGameController& hud = _context.InGameController();
    Client::IPlayerData& playerData = _context.Services().PlayerData();
    const auto& players = _context.ClientMatchModule().GetPlayers();
    std::shared_ptr<Shared::Messages::ShortPlayerData> opponent;
    // Takes the first player with data, and replaces the choice only while it is the local player.
    // With the local player first and a rival second, the rival wins; with the rival first, the
    // choice stays. If only the local player has data, they stand on both sides.
    for (const auto& player : players)
        if (player->MetaData && player->MetaData->PlayerData
            && (!opponent || opponent->PlayerId == _context.LocalPlayerId()))
            opponent = player->MetaData->PlayerData;
    // Without any player data an empty record stands in, so that the reads below need no null
    // checks.
    if (!opponent)
        opponent = std::make_shared<Shared::Messages::ShortPlayerData>();

    const std::string nick = Game::Constants::NickOrDefault(opponent->Nick);
    const bool isPractice = _context.ClientMatchModule().CustomNetworkMode == CustomNetworkMode::Practice;
    hud.FrameMonitor().SwitchPracticePlate(isPractice);
    hud.PlayerMonitor().SwitchPractice(isPractice);
    hud.PlayerMonitor().SetupPlayersData(
        {_context.LocalPlayerId().Str(), playerData.Nick().Get().Str(), playerData.AvatarID().Get().Str(),
         playerData.IsPremiumAcive().Get()},
        {opponent->PlayerId.Str(), nick, opponent->Avatar.Str(), opponent->PaidRewardLineUnlocked},
        _context.FamepointsModule().MaxRoomFollowers());
    _context.FamepointsModule().ShouldShow = !isPractice;
    hud.GameplayFamePointModule().Clear();
    hud.GameplayFamePointModule().SetMaxFP(_context.FamepointsModule().MaxRoomFollowers());
    // Practice hides the points whatever the room says; in other modes the room decides.
    hud.GameplayFamePointModule().SwitchState(!isPractice && _context.RoomData().ShowFollowerScoring);
    hud.TurnNotifier().SetupNicks(playerData.Nick().Get(), nick);
}

void ReadyGameState::StartGame()
{
    constexpr float DELAY_BEFORE_FIRST_TURN = 0.3f;
    if (_context.CurrentStateType() != InGameState::Ready)
        return; // A player who leaves during the intro sees it to its end.
    _context.InGameEmojiChatModule().TriggerHelper()->OnGameStarted();
    _context.InGameController().StartGame();
    _context.InGameEmojiChatModule().SwitchInput(true);
    _context.MatchSubject().OnMatchStart();
    // Leaves 0.3 seconds between the opened screen and the first turn. OnExit cancels the call if
    // the player leaves within that time.
    Director::Instance().StateScheduler().Schedule({*this, &ReadyGameState::BeginFirstTurn}, DELAY_BEFORE_FIRST_TURN);
}

void ReadyGameState::BeginFirstTurn()
{
    // A player who signs in after the last throw may come before the server has heard that it was the last.
    if (_context.ClientMatchModule().IsMatchCompleted())
        _context.ClientMatchModule().SendMatchResult();
    _context.OnTurnEnded();
}

// Without this a pending BeginFirstTurn would still run after the state was left and push the
// match on.
void ReadyGameState::OnExit() { Director::Instance().StateScheduler().UnscheduleAllByTarget(this); }

} // namespace Gameplay
