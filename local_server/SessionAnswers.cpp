#include "local_server/Call.h"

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

} // namespace

Answers SessionAnswers()
{
    return {
        {"GetPlayerTokensRequest", [](Call&) { return Json{{"Tokens", Json::array()}}; }},
        {"PlayerAttributesRequest", &SetAttributes},
        {"NickAvatarRequest", &SetNickAndAvatar},
        {"SetPlayerSourceRequest", &Nothing},
        {"SendClientInfoRequest", &Nothing},
        {"SetAdsetRequest", &Nothing},
        {"GetSpinnerItemsRequest", [](Call&) { return Json{{"SpinnerType", "None"}, {"Items", Json::array()}}; }},
        {"GetWinChestsRequest", [](Call&) { return Json{{"Chests", Json::array()}}; }},
        {"GetMainMenuChestRequest", &Nothing},
        {"GetCurrentOneTimeOfferRequest", &Nothing},
        {"CheckQuestsRequest", [](Call&) { return Json{{"Quests", Json::array()}}; }},
        {"GetSeasonPassRequest", &Nothing},
        {"GetPlayerShopRequest", [](Call&) { return Json{{"ShopData", Json::object()}}; }},
        {"GetProfileFeedRequest", [](Call&) { return Json{{"Events", Json::array()}, {"Feed", Json::array()}}; }},
        {"GetRatingRequest",
         [](Call& call) { return Json{{"Slots", Json::array()}, {"Page", call.Request.value("Page", 0)}}; }},
    };
}

} // namespace LocalServer
