#include "local_server/Call.h"
#include "local_server/Events.h"
#include "local_server/Progress.h"

namespace LocalServer {
namespace {

Json Nothing(Call&) { return {}; }

/// Takes the attributes over, or removes them; the answer holds all that the player has then.
Json SetAttributes(Call& call)
{
    const Json& command = call.Request.at("Command");
    if (command != "Get") {
        Json& values = call.Player.Change("PlayerAttributes")["Values"];
        for (const Json& attribute : call.Request.at("Attributes").at("Values")) {
            std::erase_if(values.get_ref<Json::array_t&>(),
                          [&](const Json& value) { return value.at("Name") == attribute.at("Name"); });
            if (command == "Set")
                values.push_back(attribute);
        }
    }
    return {{"Command", command}, {"Attributes", call.Player.See("PlayerAttributes")}};
}

Json SetNickAndAvatar(Call& call)
{
    const Json& command = call.Request.at("Command");
    Json answer{{"Command", command}};
    Json& avatar = call.Player.Notes()["Avatar"];
    if (command != "Set")
        return {{"Command", command}, {"Nick", call.Player.See("PlayerSharedInfo")["Nick"]}, {"Avatar", avatar}};
    if (const std::string nick = call.Request["Nick"].is_string() ? call.Request["Nick"] : ""; !nick.empty()) {
        const Json& rules = call.Data.Config("PlayerNameSettings");
        if (nick.size() < rules.at("MinLength"))
            throw Refusal(ErrorType::PlayerNameTooShort, "The name is too short");
        if (nick.size() > rules.at("MaxLength"))
            throw Refusal(ErrorType::PlayerNameTooLong, "The name is too long");
        answer["Nick"] = call.Player.Change("PlayerSharedInfo")["Nick"] = nick;
    }
    if (call.Request["Avatar"].is_string() && call.Request["Avatar"] != "")
        answer["Avatar"] = avatar = call.Request["Avatar"];
    return answer;
}

/// The name and the avatar stay.
Json Wipe(Call& call)
{
    const Json nick = call.Player.See("PlayerSharedInfo")["Nick"];
    const Json avatar = call.Player.Notes()["Avatar"];
    call.Player.Reset(call.Data.NewPlayer());
    call.Player.Change("PlayerSharedInfo")["Nick"] = nick;
    call.Player.Notes()["Avatar"] = avatar;
    RenewProgress(call);
    if (call.Events)
        RenewEvents(call);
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
