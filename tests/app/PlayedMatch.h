#pragma once

#include <chrono>
#include <map>
#include <set>
#include <thread>

#include "app/states/MatchState.h"
#include "core/data/PlayerData.h"
#include "engine/device/Audio.h"
#include "match/GameStateMachine.h"
#include "match_rules/ScoreSheet.h"
#include "model/match/Constants.h"
#include "model/match/MatchMessages.h"
#include "screens/match/result/PostGameController.h"
#include "screens/match/rooms/NewRoomPopupController.h"
#include "tests/app/TryToThrow.h"
#include "tests/match_rules/Matches.h"
#include "ui/widgets/UIButton.h"

/// Plays matches against the server's players, and compares what the phone shows with what the server counts.
class PlayedMatch final : public Engine::Object {
public:
    using Text = Shared::Text;
    using InGameState = Gameplay::InGameState;

    explicit PlayedMatch(ClientRun& run)
        : _run(run)
    {
        // This handler is registered before that of the match, which then takes over the server's answer.
        _run.Machine->NetworkLayer().RegisterHandler<Shared::Messages::MatchSyncResponse>(
            {*this, &PlayedMatch::OnSync});
    }
    ~PlayedMatch() { _run.Machine->NetworkLayer().UnRegisterAllHandlers(this); }

    bool DoesThrow = true; ///< Whether the player throws. If not, he lets his time run out.
    /// Whether the player waits with his throw until the server has sent the opponent's next one.
    bool DoesWait = true;
    int Throws = 0; ///< The throws of the player.
    int Turns = 0; ///< The turns that the server has confirmed.
    int OpponentsTurns = 0; ///< The opponent's turns among the confirmed ones.
    /// Waits until the server has heard of everything that was played. Moments are short, so the match stands still
    /// meanwhile.
    bool WaitUntilConfirmed()
    {
        StandStillUntil([this] { return _shown.empty(); });
        return _shown.empty();
    }
    std::string WrongSheets; ///< The turns after which the phone and the server counted differently.
    std::string WrongPictures; ///< The turns that showed other pins, or another ball, than were counted.
    std::string Repeated; ///< The turns that were played once more.
    std::string Silent; ///< The turns in which the ball was not heard to roll.
    std::string TakenBack; ///< The followers that were counted after a throw, and missing in the next turn.

    /// Leaves the menu for a match in the first room.
    bool Start()
    {
        const auto request = std::make_shared<Shared::Messages::StartMatchRequest>();
        request->RoomID = 1;
        _run.Machine->NetworkLayer().Send(request);
        _run.Menu().OnMatchStart.Raise();
        return _run.RunUntil(CoreLoopState::Game);
    }

    /// Gives the match, or null outside of one.
    Gameplay::GameStateMachine* Match() const
    {
        const auto* state = dynamic_cast<Client::CoreLoop::MatchState*>(_run.Machine->CoreLoopState());
        return state ? dynamic_cast<Gameplay::GameStateMachine*>(state->Match()) : nullptr;
    }
    bool Is(InGameState state) const { return Match() && Match()->CurrentStateType() == state; }
    /// Answers whether the present throw, or else the last one, is the player's.
    bool IsPlayersTurn() const
    {
        const auto& match = Match()->ClientMatchModule();
        const auto last = match.GetPlayerThrowData();
        const Text& id = Match()->LocalPlayerId();
        return Is(InGameState::Turn) ? match.GetNextThrowData().PlayerID == id : last && last->PlayerID == id;
    }

    /// Answers whether the opponent's next frame is here. Turns take only milliseconds in tests, and the server would
    /// be late with it.
    bool HasOpponentsNextFrame() const
    {
        const auto& match = Match()->ClientMatchModule();
        const auto last = match.GetPlayerThrowData();
        const int32_t frame = match.GetNextThrowData().Frame;
        for (const auto& player : match.GetPlayers()) {
            const Text& id = player->MetaData->PlayerData->PlayerId;
            const int32_t next = last && last->PlayerID == id ? last->Frame + 1 : frame;
            if (id != Match()->LocalPlayerId() && next <= Shared::Messages::Constants::FRAME_COUNT
                && !match.GetReplayFor({id, next, 1, {}, 0}))
                return false;
        }
        return true;
    }
    /// Does what a player does in a frame, and throws when he may.
    void Play()
    {
        if (DoesWait && Is(InGameState::Turn) && !IsPlayersTurn())
            StandStillUntil([this] { return !Match() || !IsReplayAwaited(); });
        if (Is(InGameState::Turn) && ShownFollowers() < _followers)
            TakenBack += Engine::Format("{0} of {1}\n", _followers - ShownFollowers(), _followers);
        if (Is(InGameState::Turn))
            _followers = ShownFollowers();
        if (DoesThrow && Is(InGameState::Turn) && IsPlayersTurn() && (!DoesWait || HasOpponentsNextFrame()))
            Throws += TryToThrow(_run);
        if (_watched.Get() != Match() && Match()) {
            _watched = *Match();
            _watched->StateChanged.Add({*this, &PlayedMatch::OnStateChanged});
            if (DoesWait)
                WaitForOpponent();
        }
    }
    template <class Condition>
    bool PlayUntil(Condition isDone)
    {
        return _run.Run([&] {
            if (!isDone())
                Play();
            return isDone();
        });
    }

    static bool IsResultShown()
    {
        const auto result = ClientRun::Find<UISystem::PostGameController>();
        return result && result->LocalView()->BtnMainMenu->Enable();
    }
    /// Tells where the shown result of the server differs from what was played. The text is empty when it does not.
    std::string WrongResult() const
    {
        const auto result = _run.Machine->PlayerData().LastMatchData().LastMatchCompleted().Get();
        int score = 0;
        int opponentsScore = 0;
        for (const auto& [player, frames] : Match()->ClientMatchModule().GetMatchFrameInfos())
            for (const auto& frame : frames)
                (player == Match()->LocalPlayerId() ? score : opponentsScore) += frame.FullScore();
        if (result->Score == score && result->Opponent->Score == opponentsScore && result->TotalThrows == Throws)
            return "";
        return Engine::Format("{0}:{1} with {2} throws counted, {3}:{4} with {5} played", result->Score,
                              result->Opponent->Score, result->TotalThrows, score, opponentsScore, Throws);
    }
    /// Goes from the result back to the menu, past the windows that it has opened.
    bool Leave()
    {
        UISystem::UIButton& menu = *ClientRun::Find<UISystem::PostGameController>()->LocalView()->BtnMainMenu;
        menu.Command().HandleClick(menu);
        return ReachMenu();
    }
    bool ReachMenu()
    {
        return _run.Run([&] {
            if (const auto room = ClientRun::Find<UISystem::NewRoomPopupController>())
                UISystem::WindowsPool::Instance().HideWindow(room);
            return _run.Machine->CurrentStateType() == CoreLoopState::MainMenu;
        });
    }

private:
    using Turn = std::tuple<Text, int32_t, int32_t>;
    struct Shown {
        Gameplay::ClientMatchModule::FrameInfos Sheets;
        Shared::List<int32_t> Pins;
        Text Ball; ///< The ball of the throw, or none when the time ran out before.
    };

    bool IsReplayAwaited() const
    {
        const auto& match = Match()->ClientMatchModule();
        return match.IsReplayAwaited(match.GetNextThrowData());
    }
    void WaitForOpponent()
    {
        StandStillUntil([this] { return !Match() || HasOpponentsNextFrame(); });
    }
    /// Stops the match until `isDone` says so, for some seconds at most.
    template <class Condition>
    void StandStillUntil(Condition isDone)
    {
        using namespace std::chrono;
        const auto end = steady_clock::now() + seconds(5);
        while (!isDone() && steady_clock::now() < end) {
            _run.World.Step(0.0f);
            std::this_thread::sleep_for(milliseconds(1));
        }
    }

    using Counter = UISystem::GameplayFamePointCounter;
    Counter& Followers() const
    {
        return *Match()->InGameController().GameplayFamePointModule().Owner()->FindOnDescendants<Counter>();
    }
    int ShownFollowers() const
    {
        return std::stoi(Followers().Owner()->FindChild("LblCurrentFP")->FindBehaviour<Engine::Label>()->Text());
    }
    void OnFollowersCounted()
    {
        if (Match()) // A line that broke may have ended it.
            _followers = ShownFollowers();
    }

    /// Notes what a throw has left, as it is over and the pins still stand there.
    void OnStateChanged(InGameState state)
    {
        if (state == InGameState::Ready)
            Followers().OnFPAnimationEnded.Add({*this, &PlayedMatch::OnFollowersCounted});
        if (state != InGameState::Score)
            return;
        const auto& match = Match()->ClientMatchModule();
        const auto turn = match.GetPlayerThrowData();
        if (!turn)
            return;
        if (!_played.emplace(turn->PlayerID, turn->Frame, turn->Throw).second)
            Repeated += Engine::Format("{0} {1}.{2}\n", turn->PlayerID, turn->Frame, turn->Throw);
        if (!ClientRun::WasHeard("Sounds/BallRollOnLane"))
            Silent += Engine::Format("{0} {1}.{2}\n", turn->PlayerID, turn->Frame, turn->Throw);
        Engine::Audio::ForgetStarted();
        const auto ball = Match()->BallSelectModule().GetLastSelectedBall();
        _shown[{turn->PlayerID, turn->Frame, turn->Throw}] = {match.GetMatchFrameInfos(),
                                                              Match()->Scene().PinHolder->GetPinsUpIndices(),
                                                              ball ? ball->BallTemplateId : Text("none")};
    }

    void OnSync(const std::shared_ptr<Shared::Messages::MatchSyncResponse>& response)
    {
        if (response->Error || !response->PlayerFrameData)
            return;
        const auto& [thrower, frame, number, layout, time] = *response->PlayerFrameData;
        const auto shown = _shown.find({thrower, frame, number});
        if (shown == _shown.end())
            return;
        const Text& me = _run.Machine->PlayerData().PlayerId().Get();
        const auto server = Orvel::Match::MatchModule::Create(*response, {TestMatches::quiet});
        server->ApplySyncMessage(response.get(), me);
        const std::string name = Engine::Format("{0} {1}.{2}: ", thrower, frame, number);
        for (const auto& [player, frames] : server->GetMatchFrameInfosForPlayer(me))
            if (const auto* own = shown->second.Sheets.Find(player); !own || *own != frames)
                WrongSheets += name + "the sheet of " + player.Str() + '\n';
        const Shared::Messages::ScoreSheet sheet(*server->GetPlayerMatchData(thrower)->MetaData->MatchData);
        const auto& throws = server->GetPlayerMatchData(thrower)->MetaData->MatchData->Throws;
        const auto& counted = *throws[static_cast<size_t>(sheet.GetThrowIndex(frame, number))];
        const auto& [sheets, pins, ball] = shown->second;
        if (counted.EndPinsUp != pins || counted.SelectedBall != ball)
            WrongPictures += name
                + Engine::Format("{0} pins and ball {1} shown, {2} and {3} counted\n", pins.Count(), ball,
                                 counted.EndPinsUp.Count(), counted.SelectedBall);
        ++Turns;
        OpponentsTurns += thrower != me;
        _shown.erase(shown);
    }

    ClientRun& _run;
    Engine::Ref<Gameplay::GameStateMachine> _watched;
    std::map<Turn, Shown> _shown; ///< The turns that the server has not confirmed yet.
    std::set<Turn> _played;
    int _followers = 0; ///< The followers that were shown last.
};

/// A moment of a match at which the line may break.
struct LineCut {
    const char* Moment;
    bool (*IsNow)(const PlayedMatch& match);
    bool InPlaceOfAnswer = false; ///< Whether the server hears of the throw while the phone misses the answer.

    static bool IsTurn(const PlayedMatch& match, bool isPlayers, float ballFrom, float ballTo)
    {
        if (!match.Is(Gameplay::InGameState::Turn) || match.IsPlayersTurn() != isPlayers)
            return false;
        const float z = match.Match()->Scene().Ball->Owner()->Position().z;
        return z >= ballFrom && z < ballTo;
    }
    static bool IsCounted(const PlayedMatch& match, bool isPlayers)
    {
        return match.Is(Gameplay::InGameState::Score) && match.IsPlayersTurn() == isPlayers;
    }
};

inline constexpr LineCut LINE_CUTS[] = {
    {"the lane is introduced", [](const auto& match) { return match.Is(Gameplay::InGameState::Ready); }},
    {"the player aims", [](const auto& match) { return LineCut::IsTurn(match, true, -1.0f, 0.1f); }},
    {"the player's ball rolls", [](const auto& match) { return LineCut::IsTurn(match, true, 5.0f, 15.0f); }},
    {"the player's throw is answered", [](const auto& match) { return LineCut::IsTurn(match, true, 15.0f, 30.0f); },
     /*InPlaceOfAnswer=*/true},
    {"the player's throw is shown", [](const auto& match) { return LineCut::IsCounted(match, true); }},
    {"the opponent aims", [](const auto& match) { return LineCut::IsTurn(match, false, -1.0f, 0.1f); }},
    {"the opponent's ball rolls", [](const auto& match) { return LineCut::IsTurn(match, false, 5.0f, 15.0f); }},
    {"the opponent's throw is answered", [](const auto& match) { return LineCut::IsTurn(match, false, 15.0f, 30.0f); },
     /*InPlaceOfAnswer=*/true},
    {"the opponent's throw is shown", [](const auto& match) { return LineCut::IsCounted(match, false); }},
    {"the result is awaited", [](const auto& match) { return match.Is(Gameplay::InGameState::End); }},
};
