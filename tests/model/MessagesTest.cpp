// These tests are about the envelope of all messages, and about the messages of a session.

#include <gtest/gtest.h>

#include "model/BaseConfig.h"
#include "model/match/MatchMessages.h"
#include "model/player/PlayerComponents.h"
#include "model/player/PlayerSharedModel.h"
#include "model/session/SessionMessages.h"
#include "model/session/TestingMessages.h"

using namespace Shared;
using namespace Shared::Messages;

TEST(BaseMessage, SaysWhatItIs)
{
    SetAdsetRequest request;
    EXPECT_EQ(request.ToString(), "[REQ:-1 Type: SetAdsetRequest]");

    ErrorResponse response(5);
    response.Error = std::make_shared<BaseError>(ErrorType::NotEnoughResources);
    response.Error->Message = "silver";
    EXPECT_EQ(response.ToString(), "ErrorResponse: NotEnoughResources - silver");
    // No name is known for this number, so the number itself has to be printed.
    response.Error->_Type = 77777;
    EXPECT_EQ(response.ToString(), "ErrorResponse: 77777 - silver") << "a code of a newer server";

    AuthMessageRequest login;
    // The first token keeps its default type, which prints as Device, and the second has no
    // platform, so nothing stands before its dash. A line break parts the tokens, and none follows
    // the last.
    login.AuthTokens = {std::make_shared<AuthToken>(), std::make_shared<AuthToken>()};
    login.AuthTokens[0]->Platform = "android";
    login.AuthTokens[1]->AuthTokenType = TokenType::China;
    EXPECT_EQ(login.ToString(), "android-Device\n-China");

    AuthMessageResponse answer;
    // Without a player the answer must still print, with an empty nick and id and a rating of 0.
    // Later the id comes from the model, and the nick and rating from its PlayerSharedInfo
    // component.
    EXPECT_EQ(answer.ToString(), "AuthMessageResponse: nick:  PID:  Login State: InMetaGame Rating: 0 Reason: ");
    const Map<Text, std::shared_ptr<Models::IPlayerSharedComponent>> noComponents = EMPTY;
    answer.Player = std::make_shared<Models::PlayerSharedModel>("p1", noComponents);
    const auto info = std::make_shared<Models::PlayerSharedInfo>();
    info->Nick = "Ann";
    info->Rating = 12;
    answer.Player->SetComponent(info);
    EXPECT_EQ(answer.ToString(), "AuthMessageResponse: nick: Ann PID: p1 Login State: InMetaGame Rating: 12 Reason: ");
}

TEST(BaseMessageHelpers, KnowWhatAMessageBelongsTo)
{
    EXPECT_EQ(BaseMessageHelpers::GetMessageCategory(nullptr), MessageCategory::None);
    const AuthMessageRequest login;
    EXPECT_EQ(BaseMessageHelpers::GetMessageCategory(&login), MessageCategory::Auth);
    const MatchCompleted completed;
    EXPECT_EQ(BaseMessageHelpers::GetMessageCategory(&completed), MessageCategory::Match);
    // Real messages can have no category too, so code that sorts by category has to expect None
    // for more than null.
    const StartMatchResponse started;
    EXPECT_EQ(BaseMessageHelpers::GetMessageCategory(&started), MessageCategory::None);
}

TEST(WarpTimeRequest, ReadsItsSpanFromTheText)
{
    Testing::WarpTimeRequest request;
    // The pair spelled out in the first entry sets the type of the whole list, which lets the
    // others be plain braces. Text that cannot be read and null both give a span of zero, not an
    // exception.
    for (const auto& [text, ticks] : {std::pair<Text, int64_t>("1.00:00:00", TimeSpan::TICKS_PER_DAY),
                                      {"-00:30:00", -30 * TimeSpan::TICKS_PER_MINUTE},
                                      {"tomorrow", 0},
                                      {nullptr, 0}}) {
        request.TimeSpanString = text;
        EXPECT_EQ(request.WarpTimeSpan(), TimeSpan(ticks)) << text.Str();
    }
}

TEST(Guid, ReadsWhatItWrites)
{
    const char* const text = "01234567-89ab-cdef-0123-456789abcdef";
    ASSERT_TRUE(Guid::Parse(text));
    EXPECT_EQ(Guid::Parse(text)->ToString(), text);
    // In turn: nothing at all, a last character that is no hex digit, the right length of 36 with
    // the dashes in the wrong places, and one digit too few.
    for (const char* broken : {"", "01234567-89ab-cdef-0123-456789abcdeg", "0123456789ab-cdef-0123-456789abcdef-",
                               "01234567-89ab-cdef-0123-456789abcde"})
        EXPECT_FALSE(Guid::Parse(broken)) << broken;
}
