#pragma once

#include "local_server/Call.h"
#include "local_server/Progress.h"

namespace LocalServer {

/// A player whose requests are answered without a phone, a line and a file.
struct ServedPlayer {
    static constexpr int64_t MONDAY = 1798416000; ///< The first second of 2026-12-28, on which weeks begin.

    ServedPlayer() { Owner.Reset(Data.NewPlayer()); }

    /// Throws a `Refusal` where the player would be told of one, and leaves everything as it was.
    Json Ask(const Answers& answers, const char* name, Json request = Json::object())
    {
        Request = std::move(request);
        Served.Pushes.clear();
        const Player before = Owner;
        try {
            return answers.at(name)(Served);
        } catch (const Refusal&) {
            Owner = before;
            throw;
        }
    }
    const Json& Record(const std::string& id) const { return *Data.FindTemplate(id).Record; }
    /// Gives the player all items at their highest level.
    void CompleteArsenal()
    {
        Json& arsenal = Owner.Change("PlayerSharedInventory")["Arsenal"];
        for (const Json& row : Record("shop_big_chest_room_12")["RarityDropTable"])
            if (!FindOrNull(arsenal, "TemplateId", row["EntityId"]))
                arsenal.push_back({{"TemplateId", row["EntityId"]}, {"CardsCount", 0}});
        for (Json& item : arsenal)
            item["Level"] = Record(item["TemplateId"])["LevelParams"].back()["Level"];
    }

    const GameData& Data = *GameData::Load("local_server/data");
    Player Owner{{{"PlayerId", "owner"}}};
    Json Request;
    int64_t TimeWarp = 0;
    std::mt19937 Random;
    Call Served{Data, Owner, Request, /*Now=*/0, TimeWarp, Random, /*Events=*/true, /*SeasonPass=*/false, {}};
};

} // namespace LocalServer
