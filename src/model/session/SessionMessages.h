#pragma once

#include <cstdint>
#include <memory>

#include "model/BaseMessage.h"

namespace Shared::Messages {

namespace Models {
struct PlayerAttributes;
struct PlayerSharedModel;
} // namespace Models

/// Kinds of identity that an account can hold.
enum class TokenType : uint8_t { Device, Facebook, AppleId, GooglePlayId, China };

struct AuthToken {
    Text Platform;
    Text AuthTokenId; ///< The token itself.
    TokenType AuthTokenType{};

    MEMBERS(MEMBER(Platform), MEMBER(AuthTokenId), MEMBER(AuthTokenType))
};

/// The server's record of a checked token.
struct ValidatedTokenInfo {
    Text ProfileId;
    Text ProfileVersion;
    Messages::TokenType TokenType{};
    Text Token;
};

/// Signs in with every identity that the phone holds.
struct AuthMessageRequest : BaseMessage {
    Map<Text, Text> Parameters = EMPTY;
    List<std::shared_ptr<AuthToken>> AuthTokens;
    bool StartReplaySession = false;
    Text Version; ///< The server's version, as the query for versions has chosen it.

    CATEGORY(Auth)
    std::string ToString() const override;
    MEMBERS(MEMBER(Parameters), MEMBER(AuthTokens), MEMBER(StartReplaySession), MEMBER(Version),
            MEMBERS_OF(BaseMessage))
};

struct AuthMessageResponse : BaseMessage {
    RESPONSE(AuthMessageResponse)
    std::shared_ptr<Models::PlayerSharedModel> Player;
    Text FailReason; ///< The text is absent or empty when the player is signed in.

    std::string ToString() const override;
    MEMBERS(MEMBER(Player), MEMBER(FailReason), MEMBERS_OF(BaseMessage))
};

struct SendClientInfoRequest : BaseMessage {
    Text CurrentQuality;
    Text Platform;
    Text Adset;
    Text Country;
    Text AdId;
    Text Store; ///< One of the `StoreNames`.

    CATEGORY(Meta)
    MEMBERS(MEMBER(CurrentQuality), MEMBER(Platform), MEMBER(Adset), MEMBER(Country), MEMBER(AdId), MEMBER(Store),
            MEMBERS_OF(BaseMessage))
};
struct SendClientInfoResponse : BaseMessage {
    RESPONSE(SendClientInfoResponse)
};

struct SetAdsetRequest : BaseMessage {
    Text Adset;

    CATEGORY(Meta)
    MEMBERS(MEMBER(Adset), MEMBERS_OF(BaseMessage))
};
struct SetAdsetResponse : BaseMessage {
    RESPONSE(SetAdsetResponse)
};

struct SetPlayerSourceRequest : BaseMessage {
    Text Source; ///< The place that the installation came from.

    CATEGORY(Meta)
    MEMBERS(MEMBER(Source), MEMBERS_OF(BaseMessage))
};
struct SetPlayerSourceResponse : BaseMessage {
    RESPONSE(SetPlayerSourceResponse)
};

struct PlayerAttributesRequest : BaseMessage {
    Operation Command{};
    std::shared_ptr<Models::PlayerAttributes> Attributes;

    CATEGORY(Meta)
    MEMBERS(MEMBER(Command), MEMBER(Attributes), MEMBERS_OF(BaseMessage))
};
struct PlayerAttributesResponse : BaseMessage {
    RESPONSE(PlayerAttributesResponse)
    Operation Command{};
    std::shared_ptr<Models::PlayerAttributes> Attributes;

    MEMBERS(MEMBER(Command), MEMBER(Attributes), MEMBERS_OF(BaseMessage))
};

/// A config that the server offers.
struct ConfigAnnounceEntity {
    Text ConfigName;
    Text Hash;

    MEMBERS(MEMBER(ConfigName), MEMBER(Hash))
};

struct ConfigListEntity {
    Text ConfigName;
    Text Hash;
    Bytes ConfigData; ///< One written config, kept as it is in the client's cache.

    MEMBERS(MEMBER(ConfigName), MEMBER(Hash), MEMBER(ConfigData))
};

struct ConfigAnnounceRequest : BaseMessage {
    CATEGORY(Meta)
};
struct ConfigAnnounceResponse : BaseMessage {
    RESPONSE(ConfigAnnounceResponse)
    List<std::shared_ptr<ConfigAnnounceEntity>> Configs;

    MEMBERS(MEMBER(Configs), MEMBERS_OF(BaseMessage))
};

struct ConfigListRequest : BaseMessage {
    List<Text> ConfigNames;

    CATEGORY(Meta)
    MEMBERS(MEMBER(ConfigNames), MEMBERS_OF(BaseMessage))
};
struct ConfigListResponse : BaseMessage {
    RESPONSE(ConfigListResponse)
    List<std::shared_ptr<ConfigListEntity>> Configs;

    MEMBERS(MEMBER(Configs), MEMBERS_OF(BaseMessage))
};

/// Deletes the account's progress.
struct WipePlayerRequest : BaseMessage {
    CATEGORY(Meta)
};
struct WipePlayerResponse : BaseMessage {
    RESPONSE(WipePlayerResponse)
    std::shared_ptr<Models::PlayerSharedModel> Player; ///< The fresh player.

    MEMBERS(MEMBER(Player), MEMBERS_OF(BaseMessage))
};

/// A server version that a client may connect to.
struct VersionInfo {
    Text Version;

    MEMBERS(MEMBER(Version))
};
struct VersionList {
    List<std::shared_ptr<VersionInfo>> Versions;

    MEMBERS(MEMBER(Versions))
};

} // namespace Shared::Messages

/// Asks which identities the account holds.
struct GetPlayerTokensRequest : Shared::Messages::BaseMessage {
    Engine::Text Version;

    CATEGORY(Meta)
    MEMBERS(MEMBER(Version), MEMBERS_OF(BaseMessage))
};
struct GetPlayerTokensResponse : Shared::Messages::BaseMessage {
    RESPONSE(GetPlayerTokensResponse)
    Engine::List<std::shared_ptr<Shared::Messages::AuthToken>> Tokens;

    MEMBERS(MEMBER(Tokens), MEMBERS_OF(BaseMessage))
};

/// Exchanged between servers; the client never builds one.
struct HandleLoginRequest : Shared::Messages::BaseMessage {
    RESPONSE(HandleLoginRequest)
    bool ExistingUser = false;
    Engine::Map<Engine::Text, Engine::Text> Parameters = Engine::EMPTY;

    MEMBERS(MEMBER(ExistingUser), MEMBER(Parameters), MEMBERS_OF(BaseMessage))
};

/// The names of player attributes.
struct DefaultPlayerAttributes {
    static constexpr const char* AB_TEST_GROUP = "AB_TEST_GROUP";
    static constexpr const char* USER_RECOVERED = "USER_RECOVERED";
    static constexpr const char* NO_NEED_RECOVER = "NO_NEED_RECOVER";
    static constexpr const char* AD_WATCH_COUNT = "AD_WATCH_COUNT";
    static constexpr const char* USER_AD_SET = "USER_AD_SET";
};

namespace Orvel::Vesk::Serializer::Prototypes::Messages {

/// The store that a build was made for.
struct StoreNames {
    static constexpr const char* Undefined = "-";
    static constexpr const char* Android = "android";
    static constexpr const char* Ios = "ios";
    static constexpr const char* Amazon = "amazon";
    static constexpr const char* EGS = "EGS";
    static constexpr const char* China = "China";
};

} // namespace Orvel::Vesk::Serializer::Prototypes::Messages
