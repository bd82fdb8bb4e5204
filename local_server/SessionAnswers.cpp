#include <algorithm>
#include <regex>

#include "engine/base/Utf.h"
#include "local_server/Call.h"
#include "local_server/Items.h"
#include "local_server/Progress.h"

namespace LocalServer {
namespace {

Json Nothing(Call&) { return {}; }

/// Sets the attributes or removes them. The answer holds all attributes that the player has then.
Json SetAttributes(Call& call)
{
    const Json& command = call.Request["Command"];
    if (command != "Get") {
        Json& values = call.Player.Change("PlayerAttributes")["Values"];
        for (const Json& attribute : call.Request["Attributes"]["Values"]) {
            std::erase_if(values.get_ref<Json::array_t&>(),
                          [&](const Json& value) { return value["Name"] == attribute["Name"]; });
            if (command == "Set")
                values.push_back(attribute);
        }
    }
    return {{"Command", command}, {"Attributes", call.Player.See("PlayerAttributes")}};
}

void CheckName(const Call& call, const std::string& nick)
{
    const Json& rules = call.Data.Config("PlayerNameSettings");
    const auto isLetter = [](char c) { return (c & 0xc0) != 0x80; }; // Further bytes of a letter in UTF-8 do not count.
    const auto length = std::ranges::count_if(nick, isLetter);
    if (length < rules["MinLength"])
        throw Refusal(ErrorType::PlayerNameTooShort, "The name is too short");
    if (length > rules["MaxLength"])
        throw Refusal(ErrorType::PlayerNameTooLong, "The name is too long");
    const bool isSeen = Engine::OneLine(nick) == nick && nick.find_first_not_of(' ') != std::string::npos;
    if (!isSeen || !std::regex_match(nick, std::regex(rules["PatternString"].get<std::string>())))
        throw Refusal(ErrorType::PlayerNameInvalidSymbols, "The name has forbidden characters");
    if (call.Player.See("PlayerSharedStat").value("NickChangesCount", 0) >= rules["MaxChangeCount"])
        throw Refusal(ErrorType::MetagameException, "The name was changed often enough");
}

Json SetNickAndAvatar(Call& call)
{
    const Json& command = call.Request["Command"];
    Json answer{{"Command", command}};
    Json& avatar = call.Player.Notes()["Avatar"];
    if (avatar.is_null())
        avatar = "avatar_1";
    if (command != "Set")
        return {{"Command", command}, {"Nick", call.Player.See("PlayerSharedInfo")["Nick"]}, {"Avatar", avatar}};
    if (call.Request["Nick"].is_string()) {
        const std::string nick = call.Request["Nick"];
        CheckName(call, nick);
        answer["Nick"] = call.Player.Change("PlayerSharedInfo")["Nick"] = nick;
        Add(call.Player.Change("PlayerSharedStat")["NickChangesCount"], 1);
    }
    if (call.Request["Avatar"].is_string() && call.Request["Avatar"] != "")
        answer["Avatar"] = avatar = call.Request["Avatar"];
    return answer;
}

/// Resets the player. The name and the avatar stay.
Json Wipe(Call& call)
{
    const Json nick = call.Player.See("PlayerSharedInfo")["Nick"];
    const Json avatar = call.Player.Notes()["Avatar"];
    const bool isNewcomer = call.Player.Notes().value("IsNewcomer", false);
    call.Player.Reset(call.Data.NewPlayer());
    call.Player.Change("PlayerSharedInfo")["Nick"] = nick;
    call.Player.Notes()["Avatar"] = avatar;
    Begin(call, isNewcomer);
    call.Player.TakeChanges();
    return {{"Player", call.Player.Model()}};
}

} // namespace

Answers SessionAnswers()
{
    return {
        {"GetPlayerTokensRequest", [](Call&) { return Json{{"Tokens", Json::array()}}; }},
        {"PlayerAttributesRequest", &SetAttributes},
        {"NickAvatarRequest", &SetNickAndAvatar},
        {"WipePlayerRequest", &Wipe},
        {"SetPlayerSourceRequest", &Nothing},
        {"SendClientInfoRequest", &Nothing},
        {"SetAdsetRequest", &Nothing},
    };
}

} // namespace LocalServer
