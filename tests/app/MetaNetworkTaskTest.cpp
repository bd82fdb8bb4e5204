#include "app/MetaNetworkTask.h"

#include "core/data/PlayerData.h"
#include "integrations/FBIntegration.h"
#include "model/profile/ProfileData.h"
#include "model/session/SessionMessages.h"
#include "model/shop/InventoryMessages.h"
#include "network/NetworkLayer.h"
#include "tests/app/CoreLoopTest.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Models;

namespace {

/// The services of the client without a scene, a server or a picture.
struct Services {
    TestLog Log;
    Engine::World World;
    Client::CoreLoop::CoreLoopStateMachine Machine;

    const Client::PlayerData& Player() const { return Machine.PlayerData(); }
    template <class T>
    void Receive(const std::shared_ptr<T>& message)
    {
        Machine.NetworkLayer().OnReceve(message);
    }
};

std::shared_ptr<PurchaseItemResponse> Purchase(uint64_t silverLeft)
{
    const auto wallet = std::make_shared<PlayerSharedWallet>();
    wallet->Silver = silverLeft;
    const auto response = std::make_shared<PurchaseItemResponse>();
    response->ChangedComponents = {wallet};
    return response;
}

std::shared_ptr<PlayerSharedInfo> Info(ProfileMode mode)
{
    const auto info = std::make_shared<PlayerSharedInfo>();
    info->ProfileMode = mode;
    return info;
}

} // namespace

TEST(MetaNetworkTask, MergesAnAnswerBeforeAnybodyElseHearsOfIt)
{
    Services services;
    services.Receive(std::make_shared<AuthMessageResponse>()); // An answer without a player has nothing to take over.
    uint64_t seen = 0;
    services.Machine.NetworkLayer().RegisterHandler<PurchaseItemResponse>(
        [&](const auto&) { seen = services.Player().CurrenrySilver().Get(); });
    services.Receive(Purchase(70));
    EXPECT_EQ(seen, 70u);
}

TEST(MetaNetworkTask, ChangesNothingForAnError)
{
    Services services;
    services.Receive(Purchase(70));
    const auto failed = Purchase(0);
    failed->Error = std::make_shared<BaseError>(ErrorType::NotEnoughSilver);
    failed->Error->Message = "too poor";
    services.Receive(failed);
    EXPECT_EQ(services.Player().CurrenrySilver().Get(), 70u);
    const std::string line = "Shared.Messages.PurchaseItemResponse: Error: NotEnoughSilver:too poor";
    EXPECT_NE(services.Log.Text().find(line), std::string::npos) << services.Log.Text();
}

TEST(MetaNetworkTask, FollowsTheFirstProfileModeOfAnAnswer)
{
    Services services;
    DebugMode& mode = ProjectConfiguration::Instance().UserDebugMode;
    const auto response = Purchase(1);
    response->ChangedComponents = {Info(ProfileMode::Debug), Info(ProfileMode::Normal)};
    services.Receive(response);
    EXPECT_EQ(mode, DebugMode::developer);
    response->ChangedComponents = {Info(static_cast<ProfileMode>(7)), Info(ProfileMode::Normal)};
    services.Receive(response);
    EXPECT_EQ(mode, DebugMode::developer);
    response->ChangedComponents = {Info(ProfileMode::Normal)};
    services.Receive(response);
    EXPECT_EQ(mode, DebugMode::user);
}

TEST(MetaNetworkTask, KeepsTheFirstSocialToken)
{
    Services services;
    const auto response = std::make_shared<GetPlayerTokensResponse>();
    for (const auto& [type, id] :
         {std::pair(TokenType::Device, "phone"), {TokenType::Facebook, "first"}, {TokenType::Facebook, "second"}}) {
        const auto token = std::make_shared<AuthToken>();
        token->AuthTokenType = type;
        token->AuthTokenId = id;
        response->Tokens.push_back(token);
    }
    services.Receive(response);
    EXPECT_EQ(services.Machine.FBIntegration().FBToken(), "first");
}

TEST(MetaNetworkTask, LeavesTheNickAloneWithoutANewOne)
{
    Services services;
    const auto response = std::make_shared<NickAvatarResponse>();
    response->Nick = "Ann";
    response->Avatar = "avatar_1";
    services.Receive(response);
    response->Nick = "";
    response->Avatar = "avatar_2";
    services.Receive(response);
    EXPECT_EQ(services.Player().Nick().Get(), "Ann");
    EXPECT_EQ(services.Player().AvatarID().Get(), "avatar_2");
}
