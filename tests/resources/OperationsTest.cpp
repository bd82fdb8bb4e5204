/*
 * Drives the operation queue and single operations by hand, where each call of Update is one pass,
 * so the tests decide exactly how far the work gets. Work appends its letter to a string of the
 * test when it starts, and comparing that string shows which operations started and in which
 * order. The tests cover priorities, the limit on concurrent work, failures, cancelling and
 * dependencies.
 */
#include <stdexcept>

#include <gtest/gtest.h>

#include "resources/OperationQueue.h"
#include "tests/foundation/TestLog.h"

using Client::Operation;
using Client::OperationState;

namespace {

/// An operation that takes several updates, and notes its start.
class Work final : public Operation {
public:
    // The operation finishes in its update number "updates", so 2 takes two of them, while 0 and 1
    // both finish in the first. A negative count makes every update throw.
    Work(std::string& order, char letter, int updates = 1, int32_t priority = LAST_PRIORITY)
        : _order(order)
        , _letter(letter)
        , _updates(updates)
        , _priority(priority)
    {
    }
    int32_t Priority() const override { return _priority; }
    void Update() override
    {
        if (_updates < 0)
            throw std::runtime_error("no luck");
        if (--_updates <= 0)
            Finish();
    }

protected:
    void OnStart() override { _order += _letter; }

private:
    // Only a reference is held, so the string has to outlive the operation. The tests declare it
    // before the queue for that reason.
    std::string& _order;
    char _letter;
    int _updates;
    int32_t _priority;
};

} // namespace

TEST(OperationQueue, RunsTheLowestPriorityFirstAndNeverInterrupts)
{
    std::string order;
    OperationQueue queue;
    // Both have the same default priority and share one level, hence the count of 1.
    queue.AddOperation({std::make_shared<Work>(order, 'a', 2), std::make_shared<Work>(order, 'b')});
    EXPECT_EQ(queue.Count(), 1u) << "levels, not operations";
    queue.Update();
    // Priority 50 opens a second level that goes ahead of b, although b was added earlier, but a
    // keeps its place until it has ended.
    queue.AddOperation(std::make_shared<Work>(order, 'c', 1, 50));
    EXPECT_EQ(queue.Count(), 2u);
    queue.Update(); // Operation a ends, and gives its place away only in the next pass.
    EXPECT_EQ(order, "a");
    queue.Update();
    queue.Update();
    EXPECT_EQ(order, "acb");
    EXPECT_EQ(queue.Count(), 0u);

    // With two places d and e start in the same pass, and f has to wait.
    queue.MaxConcurrentOperations = 2;
    queue.AddOperation(
        {std::make_shared<Work>(order, 'd'), std::make_shared<Work>(order, 'e'), std::make_shared<Work>(order, 'f')});
    queue.Update();
    EXPECT_EQ(order, "acbde");
}

TEST(OperationQueue, OutlivesFailuresAndCancelledWork)
{
    TestLog log;
    std::string order;
    OperationQueue queue;
    const auto failing = std::make_shared<Work>(order, 'a', -1);
    const auto waiting = std::make_shared<Work>(order, 'b');
    const auto last = std::make_shared<Work>(order, 'c');
    // The dependency ends by being cancelled, not by succeeding, and that is enough to let c run.
    last->AddDependency(failing);
    int ends = 0;
    failing->OnComplete.Add([&](Operation&) { ++ends; });
    queue.AddOperation({failing, waiting, last});
    // Cancelled before its start, b never adds its letter and logs nothing.
    waiting->Cancel();
    for (int i = 0; i < 3; ++i)
        queue.Update();
    EXPECT_TRUE(failing->IsCancelled());
    // A second cancel must not raise OnComplete again, so the number of ends stays 1.
    failing->Cancel();
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(failing->Progress(), 0.0f);
    EXPECT_EQ(last->State(), OperationState::Finished) << "one that was cancelled holds nobody up";
    EXPECT_EQ(order, "ac");
    EXPECT_EQ(queue.Count(), 0u);
    ASSERT_EQ(log.Lines.size(), 1u);
    EXPECT_TRUE(log.Lines[0].Text.starts_with("Exception during update of operation ")) << log.Text();
    EXPECT_TRUE(log.Lines[0].Text.ends_with(": no luck")) << log.Text();

    const auto foreign = std::make_shared<Work>(order, 'd');
    queue.AddOperation(foreign);
    // The operation is started and finished outside the queue, which then has to drop it instead
    // of waiting for it.
    foreign->Start();
    foreign->Update();
    queue.Update();
    EXPECT_EQ(queue.Count(), 0u) << "a loading screen has done it itself";
}

TEST(Operation, TakesNoDependencyWhileItRuns)
{
    Operation operation;
    operation.SetName("one");
    operation.Start();
    const auto other = std::make_shared<Operation>();
    other->SetName("other");
    try {
        operation.AddDependency(other);
        // FAIL returns from the test instead of throwing a logic_error, so the handler below can't
        // hide a missing exception.
        FAIL();
    } catch (const std::logic_error& error) {
        EXPECT_STREQ(error.what(), "Can't add dependency other to one in Executing state");
    }
    operation.Update();
    EXPECT_EQ(operation.Progress(), 1.0f);
}
