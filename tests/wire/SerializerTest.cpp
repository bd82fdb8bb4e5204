/*
 * Checks whole messages, from their exact bytes to the stream that carries them. The helpers read
 * and write by the type of `BaseMessage`, so every message passes through its family and bears a
 * code. Expected bytes are written as hex with the names in quotes, which `FromHex` turns into
 * bytes. The later tests use the `Serializer`, which adds the stream and compression, and the
 * helpers of `Records.h`.
 */
#include "wire/Serializer.h"

#include <gtest/gtest.h>

#include "model/entities/Entities.h"
#include "model/player/PlayerComponents.h"
#include "model/player/PlayerSharedModel.h"
#include "model/session/SessionMessages.h"
#include "model/session/TestingMessages.h"
#include "tests/wire/WireSamples.h"
#include "wire/Records.h"

using namespace Shared::Messages;
using Orvel::Vesk::Serializer::Serializer;

namespace {

std::vector<uint8_t> WrittenMessage(const BaseMessage& message)
{
    // The type must be the family's root and not the message's own class, or the code in front
    // would be missing.
    return Written(Wire::TypeOf(typeid(BaseMessage)), &message);
}

std::shared_ptr<BaseMessage> ReadMessage(const std::string& hex)
{
    return ReadFrom<BaseMessage>(FromHex(hex), Wire::TypeOf(typeid(BaseMessage)));
}

// The four members that follow `RequestId` in a message, all nil. A message that sets one of them
// cannot use this text.
const std::string NO_ENVELOPE = "a4 \"Hash\" c0 a5 \"Error\" c0 b0 \"ReproduceContext\" c0 ad \"ConfigVersion\" c0";

} // namespace

TEST(Messages, BeginWithTheirCodeAndEndWithTheEnvelope)
{
    WipePlayerRequest request;
    request.RequestId = 7;
    const std::vector<uint8_t> bytes = WrittenMessage(request);
    // The code 23 (17) is written as a full 32-bit number (d2), though one byte would hold it; the
    // tests below show that short codes are read too. 85 counts `RequestId` and the four members
    // of the envelope.
    EXPECT_EQ(Hex(bytes), Hex(FromHex("92 d2 00 00 00 17 85 a9 \"RequestId\" 07" + NO_ENVELOPE)));
    EXPECT_EQ(bytes.size(), 64u);
}

TEST(Messages, WithoutARequestIdAreNewRequestsOrAnswersToNone)
{
    // An empty map names no member, so each keeps what the constructor gave it: -1 for this
    // request, 0 for the message with code 2 below. The same holds for `Parameters`, present by
    // default and absent when nil is sent.
    const auto request = std::dynamic_pointer_cast<AuthMessageRequest>(ReadMessage("92 01 80"));
    ASSERT_TRUE(request);
    EXPECT_EQ(request->RequestId, -1);
    EXPECT_FALSE(request->Parameters.IsAbsent());
    EXPECT_TRUE(request->AuthTokens.IsAbsent());
    EXPECT_EQ(ReadMessage("92 02 80")->RequestId, 0);
    EXPECT_TRUE(std::dynamic_pointer_cast<AuthMessageRequest>(ReadMessage("92 01 81 aa \"Parameters\" c0"))
                    ->Parameters.IsAbsent());
}

TEST(Messages, CarryAReproduceContextOfAnyClass)
{
    const auto contextOf = [](const std::string& context) {
        return ReadMessage("92 18 81 b0 \"ReproduceContext\"" + context)->ReproduceContext;
    };
    const auto known = std::dynamic_pointer_cast<Testing::AuthorizationReproduceContext>(
        contextOf("92 02 82 a4 \"Seed\" 05 ab \"AbTestGroup\" 06"));
    ASSERT_TRUE(known);
    EXPECT_EQ(known->Seed, 5);
    EXPECT_EQ(known->AbTestGroup, 6);
    // A code that no class has gives null instead of an error, and the reader skips its body.
    EXPECT_FALSE(contextOf("92 07 81 a1 \"x\" 90"));
    // A family's value is an array of two. Here 93 announces three, which is an error even though
    // the code 1 comes first.
    EXPECT_EQ(ErrorOf(FromHex("92 18 81 b0 \"ReproduceContext\" 93 01 80 c0"), Wire::TypeOf(typeid(BaseMessage))),
              "Invalid Union data was detected. Type:global::Shared.Messages.Testing.BaseReproduceContext");
}

TEST(Serializer, ReadsAStreamMessageByMessage)
{
    const auto serializer = Serializer::Create();
    SendClientInfoRequest first;
    first.RequestId = 1;
    // Long enough to be compressed, while the null behind it is a single byte, so the stream mixes
    // framed and plain values.
    first.Country = std::string(100'000, 'x');
    ErrorResponse second(2);
    second.Error = std::make_shared<BaseError>(ErrorType::MatchAlreadyEnded);

    ByteStream stream;
    serializer->Serialize(stream, &first);
    serializer->Serialize(stream, nullptr);
    serializer->Serialize(stream, &second);
    EXPECT_TRUE(Wire::AreEqual<BaseMessage>(serializer->Deserialize(stream).get(), &first));
    // A null that was written comes back as null, whereas the end of the stream throws below, so
    // the two can be told apart.
    EXPECT_EQ(serializer->Deserialize(stream), nullptr);
    const auto error = serializer->Deserialize(stream);
    ASSERT_TRUE(error);
    EXPECT_EQ(error->Error->Type(), ErrorType::MatchAlreadyEnded);
    // Each call has to stop right behind its own message; a byte too many or too few would spoil
    // the next one.
    EXPECT_EQ(stream.Position, stream.Bytes.size());
    EXPECT_THROW(serializer->Deserialize(stream), SerializationError);
}

TEST(Serializer, CompressesRecordsOfAnyClassThatTravels)
{
    const auto serializer = Serializer::Create();
    AuthToken token;
    token.AuthTokenId = "id";
    token.AuthTokenType = TokenType::China;
    const auto copy = serializer->Decompress<AuthToken>(serializer->Compress(token));
    EXPECT_TRUE(Wire::AreEqual(copy.get(), &token)) << Wire::ToText(*copy);
    // Null is one byte, too short for a frame, so it stays plain nil.
    EXPECT_EQ(Hex(serializer->Compress(std::shared_ptr<AuthToken>())), "c0");

    // A class that the registry does not know is refused while the program runs, not by the
    // compiler.
    struct Stranger { };
    EXPECT_THROW(serializer->Compress(Stranger()), SerializationError);
}

TEST(Records, ReadWellInALog)
{
    AuthMessageRequest request;
    request.Parameters = {{"Store", "ios"}};
    request.AuthTokens = {nullptr, std::make_shared<AuthToken>()};
    // A class's own members come before those of its base. Texts are quoted, enums show their
    // names, and absent texts and null records both read as null.
    EXPECT_EQ(Wire::ToText(request),
              "AuthMessageRequest{Parameters: {\"Store\": \"ios\"}, AuthTokens: [null, AuthToken{Platform: null, "
              "AuthTokenId: null, AuthTokenType: Device}], StartReplaySession: false, Version: null, RequestId: -1, "
              "Hash: null, Error: null, ReproduceContext: null, ConfigVersion: null}");
}

TEST(Records, ListsLoseWhatIsEmptyUnlessItsPlaceCounts)
{
    const auto inventory = std::make_shared<Models::PlayerSharedInventory>();
    inventory->Arsenal = {nullptr, std::make_shared<Entities::BallItem>(), nullptr};
    inventory->Presets = {nullptr, std::make_shared<Entities::ArsenalPreset>()};
    Models::PlayerSharedModel model;
    model.SetComponent(inventory);
    // Clears the nulls out of the lists and returns the names of those that lost any. The model
    // shares the inventory with this test, so the change shows in `inventory` too.
    EXPECT_EQ(Wire::DropEmptyRecords(model), "PlayerSharedInventory.Arsenal");
    EXPECT_EQ(inventory->Arsenal.size(), 1u);
    // Dropping the null in front would move the second preset from place 1 to 0, and a stored
    // number would then mean another one.
    EXPECT_EQ(inventory->Presets.size(), 2u) << "the active one is known by its number";
    // A second run finds nothing left to drop, and the nulls that stay in `Presets` are not
    // reported.
    EXPECT_EQ(Wire::DropEmptyRecords(model), "");
}
