/*
 * Signs a sponsor twice in the same window, first refused and then accepted, and checks that the
 * signing is told for the acceptance alone. The test answers in the server's place, so nothing is
 * decided until it calls Receive.
 */
#include "model/fame/FameMessages.h"
#include "screens/events/sponsors/SponsorSelectWindow.h"
#include "screens/system/BaseAlertWindowController.h"
#include "tests/screens/progress/ProgressTest.h"

using namespace UISystem;
using namespace Shared::Messages::Fame;

namespace {

class SponsorSelectTest : public ProgressTest { };

} // namespace

TEST_F(SponsorSelectTest, ARefusalLeavesTheChoiceOpen)
{
    const TestRouter& server = TakeTheServersPlace();
    const auto choice = std::make_shared<SponsorSelectWindowController>(Services());
    int signings = 0;
    choice->OnSigneed.Add([&] { ++signings; });
    WindowsPool::Instance().ShowWindow(choice, WindowLayer::High);
    // The confirming alert comes up through the first press, so the order of the two counts.
    const auto sign = [&] {
        return Run->Press<SponsorSelectWindowController>("BtnSign")
            && Run->Press<BaseAlertWindowController>("YES, I'M SURE");
    };

    // Takes the id of the latest request, so it has to be called after sign and before the next
    // one.
    const auto answerTo = [&] {
        return std::make_shared<SelectSponsorResponse>(server.All<SelectSponsorRequest>().back()->RequestId);
    };

    ASSERT_TRUE(sign()) << Log.Text();
    const auto answer = answerTo();
    answer->Error = std::make_shared<Shared::Messages::BaseError>(Shared::Messages::ErrorType::MetagameException);
    Receive(answer);
    EXPECT_EQ(signings, 0);

    ASSERT_TRUE(sign()) << "the player may try again";
    EXPECT_EQ(server.All<SelectSponsorRequest>().size(), 2u);
    Receive(answerTo());
    EXPECT_EQ(signings, 1);
}
