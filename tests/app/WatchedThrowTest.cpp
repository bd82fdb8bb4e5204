#include "core/local_match/ReplayHelper.h"
#include "core/local_match/TutorialNetworkRouter.h"
#include "lane/ExtraEffectHelper.h"
#include "tests/app/CoreLoopTest.h"
#include "tests/app/PlayedMatch.h"
#include "tools/tour/Player.h"
#include "tools/tour/Tour.h"

using Gameplay::ExtraEffectHelper;
using Gameplay::InGameState;

namespace {

/// What a throw was like for whoever saw it.
struct Seen {
    std::string Pins; ///< The places of the pins that it left.
    std::string Hit; ///< The sound of the first hit.
    std::string Crowd; ///< What the spectators said first.

    bool operator==(const Seen&) const = default;
};
void PrintTo(const Seen& seen, std::ostream* stream)
{
    *stream << "left " << seen.Pins << "with " << seen.Hit << " and " << seen.Crowd;
}

/// Two phones in turn: one throws and records, the other one watches.
class WatchedThrowTest : public MainMenuTest {
protected:
    WatchedThrowTest()
    {
        ExtraEffectHelper::IsFocusEffectDisabled.Set(true); // The effect would aim straight.
    }
    ~WatchedThrowTest() override
    {
        ExtraEffectHelper::IsFocusEffectDisabled.Set(false);
        ReplayHelper::ShouldSaveReplay = false;
        ReplayHelper::DeleteAllReplays();
    }

    /// Pulls and lets go, when the player may throw. Each other ball hits the side, so that some pins are left to hit.
    bool Throw(int number)
    {
        const auto hud = ClientRun::Find<UISystem::InGameController>();
        const auto* lane = Run.Machine->GetCastedRootObject<Gameplay::ObjectHolder>();
        if (!hud || !hud->SlingshotModule().Owner()->IsActive() || !hud->BallSelectMenu().Owner()->IsActive()
            || lane->Ball->ThrowForce() != Engine::Vector3())
            return false;
        Player player(Run.World, "");
        hud->BallSelectMenu().SelectBall(0);
        player.Wait(2.0f); // The camera takes this time to come.
        return LetBallGo(player, "", number % 2 ? 0.0f : 0.9f);
    }

    /// Plays a match against the player of a recording, or alone without one. Gives the throws of one of the two.
    std::vector<Seen> Play(const std::string& recording, bool areOwn)
    {
        const auto router = std::make_shared<Network::TutorialNetworkRouter>(
            Run.Machine->PlayerData(), Tutorial::TutorialStage::Last, Network::NetworkLayer::SerializerInstance(),
            [recording] { return ReplayHelper::LoadRecordedReplay(recording); }, Network::CustomNetworkMode::Debug);
        router->LayoutSequence = "1";
        Run.Machine->NetworkLayer().SetRouter(router);
        Run.Menu().OnMatchStart.Raise();
        EXPECT_TRUE(Run.RunUntil(CoreLoopState::Game)) << Log.Text();

        Engine::Audio::ForgetStarted();
        const PlayedMatch match(Run);
        std::vector<Seen> throws;
        Seen now;
        bool wasTurn = false;
        int own = 0;
        EXPECT_TRUE(Run.Run([&] {
            const bool isTurn = match.Is(InGameState::Turn);
            if (isTurn && match.IsPlayersTurn())
                own += Throw(own);
            for (const auto& sound : Engine::Audio::Started())
                if (now.Crowd.empty() && sound.Clip.starts_with("Sounds/Crowd"))
                    now.Crowd = sound.Clip;
                else if (now.Hit.empty() && sound.Clip.starts_with("Sounds/BallHitPin"))
                    now.Hit = sound.Clip;
            Engine::Audio::ForgetStarted();
            if (wasTurn && match.Is(InGameState::Score)) {
                for (const int32_t pin : match.Match()->Scene().PinHolder->GetPinsUpIndices())
                    now.Pins += std::to_string(pin) + ' ';
                if (match.IsPlayersTurn() == areOwn)
                    throws.push_back(now);
                now = {};
            }
            wasTurn = isTurn;
            return PlayedMatch::IsResultShown();
        })) << Log.Text();
        return throws;
    }
};

} // namespace

TEST_F(WatchedThrowTest, FellsTheSamePinsAsLoudlyAsOnTheThrowersLane)
{
    ReplayHelper::ShouldSaveReplay = true;
    const auto thrown = Play("", /*areOwn=*/true);
    ASSERT_GE(thrown.size(), 6u) << "with a second ball in each frame";
    ReplayHelper::ShouldSaveReplay = false;
    ASSERT_TRUE(PlayedMatch(Run).Leave()) << Log.Text();
    Run.Frames(20);
    const auto recordings = ReplayHelper::GetAllReplayFiles();
    ASSERT_EQ(recordings.size(), 1u);
    EXPECT_EQ(Play(recordings[0], /*areOwn=*/false), thrown);
}
