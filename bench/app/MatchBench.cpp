/*
 * Plays matches with a real client against a local server and reports what they cost: memory left
 * behind, waiting, frame times and how the game holds up on a bad line. The replaced `new` and
 * `delete` keep one count of living pieces for the program, which ManyMatches reads. A server has
 * to exist first, since Player installs its client for that server's port; PlayedMatch then drives
 * the client from Start to Leave. Benchmarks that measure the client fork the server into another
 * process, while those that disturb the line keep it in this one, where they can reach it.
 */
#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <malloc.h>
#include <new>
#include <thread>
#include <vector>

#include <benchmark/benchmark.h>

#include "bench/InstalledClient.h"
#include "bench/ServerProcess.h"
#include "engine/base/Clock.h"
#include "engine/device/Files.h"
#include "engine/ui/UserInterface.h"
#include "foundation/PlayerStorage.h"
#include "local_server/GameServer.h"
#include "tests/app/PlayedMatch.h"
#include "tests/foundation/TemporaryFolder.h"
#include "tools/SecondsOfThread.h"

namespace {

// Atomic, as any thread of the program may allocate.
std::atomic<int64_t> living = 0; ///< The pieces of memory that were asked for and not given back.

} // namespace

// Replaces the operator for the program; the default `new[]` ends up here too. Calls to `malloc`
// from C code and over-aligned allocations go past this count. Inlined, the pair would look to GCC
// like a `new` that ends in `free`.
[[gnu::noinline]] void* operator new(size_t size)
{
    ++living;
    if (void* memory = std::malloc(size))
        return memory;
    throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept
{
    // Deleting null is legal and was not counted by `new`, so it must take off 0 instead of 1.
    living -= memory != nullptr;
    std::free(memory);
}
// Forwards to the plain form, so that a piece is taken off the count in one place.
[[gnu::noinline]] void operator delete(void* memory, size_t /*size*/) noexcept { operator delete(memory); }

namespace {

/// Runs an installed client in its main menu.
class Player final {
public:
    // The folders are set first, because InstallClient writes the content and config.xml into
    // them, and the client is made once these are there. Failing to reach the menu does not throw:
    // it leaves IsReady false.
    explicit Player(uint16_t serverPort)
    {
        Engine::Folders().BuiltInContent = _content.Path;
        Engine::Folders().Persistent = _phone.Path;
        PlayerStorage::DeleteAll();
        Engine::Log::SetSink([](const auto&...) { });
        InstallClient(serverPort);
        Run = std::make_unique<ClientRun>();
        IsReady = Run->ReachMainMenu();
        Run->Frames(20);
    }

private:
    // Declared before Run, so these are destroyed after it and the client has its folders until it
    // is gone.
    const TemporaryFolder _content;
    const TemporaryFolder _phone;

public:
    std::unique_ptr<ClientRun> Run;
    bool IsReady = false;
};

/// Plays one match after the other in one process, and measures what each leaves behind, and how fast time runs in it.
void ManyMatches(benchmark::State& state)
{
    // Forked before there is a client, so the server's memory stays out of this process's counts.
    const ServerProcess<LocalServer::GameServer> server;
    Player player(server.Port);
    // The first step that fails ends the chain and makes the answer false. The match is destroyed
    // on return, so its own memory is not counted as left behind.
    const auto playOne = [&] {
        player.Run->Frames(20);
        PlayedMatch match(*player.Run);
        return match.Start() && match.PlayUntil(&PlayedMatch::IsResultShown) && match.WrongSheets.empty()
            && match.WrongPictures.empty() && match.Leave();
    };
    constexpr int WARM_UP = 10; // Rooms, sounds and texts stay loaded after these matches.
    int played = 0;
    int64_t before = 0;
    size_t bytesBefore = 0;
    const double gameStart = Engine::Clock::Time();
    const auto start = std::chrono::steady_clock::now();
    for (auto _ : state) {
        if (!player.IsReady || !playOne()) {
            state.SkipWithError(Engine::Format("Match {0} did not end as it should", played + 1).c_str());
            break;
        }
        // The starting point is taken once, after the tenth match; with 1000 matches the averages
        // below cover the other 990.
        if (++played == WARM_UP) {
            before = living;
            bytesBefore = mallinfo2().uordblks;
        }
        if (played % 50 == 0)
            std::fprintf(stderr, "%d matches, %lld pieces of memory, %zu kB\n", played, static_cast<long long>(living),
                         mallinfo2().uordblks / 1024);
    }
    const std::chrono::duration<double> took = std::chrono::steady_clock::now() - start;
    const double counted = std::max(played - WARM_UP, 1);
    state.counters["pieces of memory left by a match"] = static_cast<double>(living - before) / counted;
    // Both sizes become double before the subtraction, as an unsigned difference would wrap around
    // if less memory were in use than at the start.
    state.counters["bytes left by a match"] =
        (static_cast<double>(mallinfo2().uordblks) - static_cast<double>(bytesBefore)) / counted;
    // Game time divided by real time: 600 seconds of play done in 20 give 30.
    state.counters["times as fast as played by hand"] = (Engine::Clock::Time() - gameStart) / took.count();
}

/// Measures how long players wait after their ball has reached the pins, in the game's time, on average.
void WaitsAfterThrows(benchmark::State& state)
{
    using enum Gameplay::InGameState;
    const ServerProcess<LocalServer::GameServer> server;
    Player player(server.Port);
    double untilWord = 0.0;
    double untilTurn = 0.0;
    int throws = 0;
    for (auto _ : state) {
        PlayedMatch match(*player.Run);
        if (!player.IsReady || !match.Start())
            return state.SkipWithError("The match does not begin");
        double hit = 0.0; ///< The time of the hit, or 0 until there is one.
        double word = 0.0;
        while (!PlayedMatch::IsResultShown()) {
            match.Play();
            // Read before the step, so that entering or leaving Score shows as a difference across
            // this one frame.
            const bool wasScore = match.Is(Score);
            player.Run->World.Step(1.0f / 60.0f);
            std::this_thread::sleep_for(std::chrono::microseconds(200)); // The server needs this time.
            const double now = Engine::Clock::Time();
            // Takes the first frame in which the ball is beyond 18 on the player's own turn; `hit
            // == 0.0` keeps later frames from moving it.
            if (match.Is(Turn) && match.IsPlayersTurn() && hit == 0.0
                && match.Match()->Scene().Ball->Owner()->Position().z > 18.0f)
                hit = now;
            if (hit > 0.0 && match.Is(Score) && !wasScore)
                word = now;
            // A throw counts once Score gives way to the next Turn. Both waits start at the hit:
            // with the hit at 12.0, Score at 13.5 and Turn at 15.0, they are 1.5 and 3.0 seconds.
            // A throw that ends the match has no next turn and is left out.
            if (hit > 0.0 && match.Is(Turn) && wasScore) {
                untilWord += word - hit;
                untilTurn += now - hit;
                ++throws;
                hit = 0.0;
            }
        }
        match.Leave();
    }
    state.counters["seconds from the pins to the word"] = untilWord / std::max(throws, 1);
    state.counters["seconds from the pins to the next turn"] = untilTurn / std::max(throws, 1);
}

/// Plays matches over a line that is silent or slow. Each is played to its end, and server and phone agree on all of
/// it.
void MatchesOnSlowLine(benchmark::State& state)
{
    LocalServer::GameServer server; // The server goes by the game's time.
    Player player(server.Port());
    player.Run->SlowDown(server, {.Most = 4.0f, .FallsSilent = true});
    const auto& stats = player.Run->Machine->PlayerData().Stats();
    int throws = 0;
    int played = 0;
    for (auto _ : state) {
        PlayedMatch match(*player.Run);
        match.DoesWait = false;
        if (!match.Start() || !match.PlayUntil(&PlayedMatch::IsResultShown)) {
            state.SkipWithError(Engine::Format("Match {0} got stuck", played + 1).c_str());
            break;
        }
        const std::string wrong = match.Repeated + match.WrongSheets + match.WrongResult();
        throws += match.Throws;
        // The total is read after leaving and compared with a count from zero: the third match
        // must bring it to exactly 3, so a match that is lost or counted twice stops the run.
        if (!wrong.empty() || !match.Leave() || static_cast<int>(stats.Get()->ShortStat->TotalMatches) != ++played) {
            state.SkipWithError(Engine::Format("Match {0}: {1}", played, wrong).c_str());
            break;
        }
    }
    state.counters["matches counted"] = stats.Get()->ShortStat->TotalMatches;
    state.counters["throws"] = throws;
}

/// Plays a match whose line breaks at one moment, for a blink or until the player has signed in again.
void CutMatch(benchmark::State& state, const LineCut& cut, bool isShort)
{
    LocalServer::GameServer server;
    Player player(server.Port());
    const auto& stats = player.Run->Machine->PlayerData().Stats();
    for (auto _ : state) {
        const int matches = stats.Get()->ShortStat->TotalMatches;
        PlayedMatch match(*player.Run);
        if (!match.Start() || !match.PlayUntil([&] { return cut.IsNow(match); })) {
            state.SkipWithError("The moment does not come");
            break;
        }
        // Forgets the states from before the break, so that the first sign-in is not counted below
        // and an earlier menu is not taken for a return to it.
        player.Run->States.clear();
        // A long break is made by the client's own network layer. A short one comes from the
        // server, either at once or when its next answer is due.
        if (!isShort)
            player.Run->Machine->NetworkLayer().Disconnect();
        else if (cut.InPlaceOfAnswer)
            server.SetFaults({.CutAfterAnswers = 0});
        else
            server.CutLines();
        const auto isInMenu = [&] {
            return !player.Run->States.empty() && player.Run->States.back() == CoreLoopState::MainMenu;
        };
        // Both ends are accepted: the match goes on to its result, or the client lands in the menu
        // again.
        if (!match.PlayUntil([&] { return PlayedMatch::IsResultShown() || isInMenu(); }))
            state.SkipWithError("It got stuck");
        else if (const std::string wrong = match.WrongSheets + match.WrongPictures; !wrong.empty())
            state.SkipWithError(wrong.c_str());
        state.counters["result shown"] = PlayedMatch::IsResultShown();
        state.counters["times signed in"] =
            static_cast<double>(std::ranges::count(player.Run->States, CoreLoopState::Authorization));
        if (PlayedMatch::IsResultShown())
            match.Leave();
        state.counters["matches counted"] = stats.Get()->ShortStat->TotalMatches - matches;
    }
}

/// Does a little work, which is always the same. On a busy machine it takes a hundred times as long now and then, and
/// so does a frame.
class SteadyWork final {
public:
    void Do()
    {
        // Jumps about in 128 MB, so that the work depends on memory as well as on the processor.
        // The unsigned product wraps around by design: from 1, the first step gives 1103527590,
        // which is byte 29785766.
        constexpr int STEPS = 400;
        const double before = SecondsOfThread();
        for (int i = 0; i < STEPS; ++i) {
            _place = _place * 1103515245u + 12345u;
            ++_memory[_place % _memory.size()];
        }
        Longest = std::max(Longest, SecondsOfThread() - before);
    }

    double Longest = 0.0;

private:
    uint32_t _place = 1;
    std::vector<uint8_t> _memory = std::vector<uint8_t>(128 << 20, 1);
};

/// Measures what matches cost this thread besides their drawing, from the lane to the result, and how often the screen
/// is laid out while a ball rolls and nothing but the clock changes.
void FramesOfMatches(benchmark::State& state)
{
    constexpr int MATCHES = 5;
    constexpr float FRAME = 1.0f / 60.0f;
    const ServerProcess<LocalServer::GameServer> server;
    Player player(server.Port);
    std::vector<double> frames;
    std::vector<double> busiest; ///< The busiest frame of each match.
    double opening = 0.0;
    SteadyWork steadyWork;
    int64_t rolling = 0;
    Engine::UiWork work;
    for (auto _ : state) {
        for (int i = 0; i < MATCHES; ++i) {
            player.Run->Frames(20);
            PlayedMatch match(*player.Run);
            if (!player.IsReady || !match.Start())
                return state.SkipWithError("The match does not begin");
            busiest.push_back(0.0);
            while (!PlayedMatch::IsResultShown()) {
                match.Play();
                // A copy, because the counts go on growing during the step and the difference is
                // what matters.
                const Engine::UiWork workBefore = Engine::UserInterface::Current().Work();
                // Read before the step, so the frame that leaves Prepair still counts as opening
                // the lane and stays out of the ordinary frames.
                const bool isLoading = match.Is(PlayedMatch::InGameState::Prepair);
                const double before = SecondsOfThread();
                player.Run->World.Step(FRAME);
                const double took = (SecondsOfThread() - before) * 1000.0;
                if (isLoading) {
                    opening = std::max(opening, took);
                    continue;
                }
                frames.push_back(took);
                busiest.back() = std::max(busiest.back(), took);
                const auto* lane = player.Run->Machine->GetCastedRootObject<Gameplay::ObjectHolder>();
                const float ball = lane ? lane->Ball->Owner()->Position().z : 0.0f;
                // The stretch before the pins. Without a lane the position is 0, which falls
                // outside it.
                if (ball > 6.0f && ball < 16.0f) {
                    const Engine::UiWork& now = Engine::UserInterface::Current().Work();
                    ++rolling;
                    work.Layouts += now.Layouts - workBefore.Layouts;
                    work.Texts += now.Texts - workBefore.Texts;
                }
                // Done outside the timed step, as a yardstick: if this takes long too, a slow
                // frame may be the machine's doing.
                steadyWork.Do();
                std::this_thread::sleep_for(std::chrono::microseconds(200)); // The server needs this time.
            }
            match.Leave();
        }
    }
    // Without frames, the reads from the sorted lists below would go past their ends.
    if (frames.empty())
        return;
    std::ranges::sort(frames);
    std::ranges::sort(busiest);
    state.counters["frame that opens the lane, ms"] = opening;
    state.counters["busiest frame, ms"] = busiest.back();
    state.counters["busiest frame of the calmest match, ms"] = busiest.front();
    state.counters["longest time for next to no work, ms"] = steadyWork.Longest * 1000.0;
    // The index stays below the size: 6000 frames give 5940, and a single one gives 0.
    state.counters["99 of 100 frames, ms"] = frames[frames.size() * 99 / 100];
    state.counters["half of the frames, ms"] = frames[frames.size() / 2];
    state.counters["layouts a frame while the ball rolls"] =
        static_cast<double>(work.Layouts) / static_cast<double>(std::max<int64_t>(rolling, 1));
    state.counters["texts a frame while the ball rolls"] =
        static_cast<double>(work.Texts) / static_cast<double>(std::max<int64_t>(rolling, 1));
}

[[maybe_unused]] const bool ARE_CUTS_REGISTERED = [] {
    // Registered before `main` runs. The benchmark keeps a reference to the cut, which therefore
    // has to outlive this loop, but a copy of `isShort`, which does not.
    for (const bool isShort : {true, false})
        for (const LineCut& cut : LINE_CUTS)
            benchmark::RegisterBenchmark(
                Engine::Format("The line breaks {0} while {1}", isShort ? "shortly" : "for long", cut.Moment).c_str(),
                [&cut, isShort](benchmark::State& state) { CutMatch(state, cut, isShort); })
                ->Iterations(1)
                ->Unit(benchmark::kMillisecond);
    return true;
}();

} // namespace

BENCHMARK(FramesOfMatches)->Iterations(1)->Unit(benchmark::kMillisecond);
// The number of iterations is fixed and must stay well above WARM_UP, or there is nothing to
// average.
BENCHMARK(ManyMatches)->Iterations(1000)->Unit(benchmark::kMillisecond);
BENCHMARK(MatchesOnSlowLine)->Iterations(200)->Unit(benchmark::kMillisecond);
BENCHMARK(WaitsAfterThrows)->Iterations(5)->Unit(benchmark::kMillisecond);
