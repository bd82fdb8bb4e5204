#include "foundation/FiniteStateMachine.h"

#include <gtest/gtest.h>

#include "tests/foundation/TestLog.h"

namespace Bowling {

enum class TurnState { Init, Throw, Result };

struct Machine final : FiniteStateMachine<TurnState> {
    std::string Calls;
};

/// Writes down its calls, with the name that the machine has at that moment.
struct State : BaseState<Machine, TurnState> {
    State(Machine& machine, char name)
        : BaseState(machine)
        , Name(name)
    {
    }

    void ReInit() override { Note("init"); }
    void OnEnter() override { Note("enter"); }
    void Execute(float deltaTime) override { Note(deltaTime == 0.5f ? "run" : "?"); }
    void OnExit() override { Note("exit"); }
    void Note(const std::string& call)
    {
        _context.Calls += Name + call + std::to_string(static_cast<int>(_context.CurrentStateType())) + ' ';
    }

    char Name;
};

struct ThrowState final : State, IParametrizedState<int> {
    using State::State;
    void SetParameters(int parameters) override { Note("set" + std::to_string(parameters) + "@"); }
};

class FiniteStateMachineTest : public testing::Test {
protected:
    FiniteStateMachineTest()
    {
        machine.AddState(TurnState::Init, std::make_unique<State>(machine, 'I'));
        machine.AddState(TurnState::Throw, std::make_unique<ThrowState>(machine, 'T'));
        machine.StateWillChange.Add([this](TurnState from, TurnState to) {
            machine.Calls += std::to_string(static_cast<int>(from)) + ">" + std::to_string(static_cast<int>(to)) + ' ';
        });
        machine.StateChanged.Add(
            [this](TurnState now) { machine.Calls += "=" + std::to_string(static_cast<int>(now)); });
    }

    std::string TakeCalls() { return std::exchange(machine.Calls, {}); }

    TestLog log;
    Machine machine;
};

} // namespace Bowling

using namespace Bowling;

TEST_F(FiniteStateMachineTest, SwitchesInOneOrder)
{
    machine.SwitchState(TurnState::Init);
    EXPECT_EQ(TakeCalls(), "") << "the first name counts as current before there is a state";
    machine.SetStartState(TurnState::Init);
    EXPECT_EQ(TakeCalls(), "Ienter0 ");
    machine.SwitchState(TurnState::Throw);
    EXPECT_EQ(TakeCalls(), "Iexit0 0>1 Tinit0 Tenter1 =1");
    machine.SwitchState(TurnState::Throw);
    EXPECT_EQ(TakeCalls(), "");
    machine.SwitchState(TurnState::Throw, /*force=*/true);
    EXPECT_EQ(TakeCalls(), "Texit1 1>1 Tinit1 Tenter1 =1");
    EXPECT_EQ(log.Text(), "");
}

TEST_F(FiniteStateMachineTest, HandsParametersToTheStateBeforeItIsEntered)
{
    machine.LogEnabled = true;
    machine.SetStartState(TurnState::Init);
    TakeCalls();
    machine.SwitchStateWithParameters(TurnState::Throw, 7);
    EXPECT_EQ(TakeCalls(), "Iexit0 0>1 Tinit1 Tset7@1 Tenter1 =1");
    machine.SwitchStateWithParameters(TurnState::Throw, 8);
    EXPECT_EQ(TakeCalls(), "");
    EXPECT_THROW(machine.SwitchStateWithParameters(TurnState::Init, 9), std::invalid_argument);
    EXPECT_EQ(TakeCalls(), "Texit1 1>0 Iinit0 ");

    ASSERT_EQ(log.Lines.size(), 2u);
    EXPECT_TRUE(log.Lines[0].Text.starts_with(
        "<b>[Machine]</b><i><b>Bowling.Machine: Transition Init -> Throw (7)</b></i>\nBuildVersion: "));
    EXPECT_NE(log.Lines[1].Text.find("Trying switch to same state, switch disabled Throw"), std::string::npos);
}

TEST_F(FiniteStateMachineTest, StaysWhereItIsWhenTheNextStateIsUnknown)
{
    machine.SetStartState(TurnState::Init);
    TakeCalls();
    machine.SwitchState(TurnState::Result);
    EXPECT_EQ(TakeCalls(), "");
    EXPECT_EQ(machine.CurrentStateType(), TurnState::Init);
    ASSERT_EQ(log.Lines.size(), 1u);
    EXPECT_NE(
        log.Lines[0].Text.find("FiniteStateMachine.GetState: fsm Bowling.Machine don't have state with name: Result"),
        std::string::npos);
    EXPECT_THROW(machine.SetStartState(TurnState::Result), std::out_of_range);
    EXPECT_THROW(machine.AddState(TurnState::Init, std::make_unique<State>(machine, 'X')), std::invalid_argument);
}

TEST_F(FiniteStateMachineTest, AFrozenMachineHoldsBackUpdatesOnly)
{
    machine.SetStartState(TurnState::Init);
    machine.Execute(0.5f);
    machine.IsFrozen = true;
    machine.Execute(0.5f);
    machine.SwitchState(TurnState::Throw);
    EXPECT_EQ(TakeCalls(), "Ienter0 Irun0 Iexit0 0>1 Tinit0 Tenter1 =1");
}
