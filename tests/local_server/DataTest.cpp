#include <set>

#include <gtest/gtest.h>

#include "local_server/GameData.h"
#include "model/ads/AdConfigs.h"
#include "model/chests/ChestConfigs.h"
#include "model/entities/TemplateConfigs.h"
#include "model/fame/FameLevels.h"
#include "wire/Serializer.h"

using namespace Shared::Messages::Configs;
using LocalServer::GameData;
using LocalServer::Json;

namespace {

const GameData& Data() { return *GameData::Load("local_server/data"); }

/// Gives the configs as the client reads them.
struct ClientConfigs final : IValidableConfig::IConfigProvider {
    ClientConfigs()
    {
        const auto serializer = Orvel::Vesk::Serializer::Serializer::Create();
        for (const GameData::Offer& offer : Data().Offers()) {
            const auto* bytes = reinterpret_cast<const uint8_t*>(offer.Bytes.data());
            Configs[offer.Name] = serializer->Decompress<BaseConfig>({bytes, offer.Bytes.size()});
        }
    }
    std::shared_ptr<const BaseConfig> Find(const std::type_info& type) override
    {
        for (const auto& [name, config] : Configs)
            if (const BaseConfig& each = *config; typeid(each) == type)
                return config;
        return nullptr;
    }
    template <class T>
    T& Get()
    {
        return const_cast<T&>(*GetConfig<T>());
    }

    std::map<std::string, std::shared_ptr<BaseConfig>> Configs;
};

/// These members name an item's template.
const std::set<std::string> REFERENCES{
    "AdReward",   "CardPackId", "ChestGroupId",  "ChestId",           "DailyChestId",   "EntityId", "FallbackItem",
    "For",        "FreeReward", "ItemId",        "RewardEnitityId",   "RewardEntityId", "RewardId", "RewardTemplate",
    "TemplateId", "TemplateID", "WeeklyChestId", "SpecialOfferItemId"};

void CheckReferences(const Json& value, const std::string& place)
{
    for (const auto& [name, member] : value.items()) {
        if (member.is_structured()) {
            CheckReferences(member, place + "." + name);
        } else if (REFERENCES.contains(name) && member != "") {
            EXPECT_TRUE(Data().HasTemplate(member)) << place << "." << name << " is " << member;
        }
    }
}

} // namespace

TEST(Data, PassesTheClientsOwnChecks)
{
    ClientConfigs configs;
    for (const auto& [name, config] : configs.Configs) {
        SCOPED_TRACE(name);
        ASSERT_TRUE(config);
        EXPECT_TRUE(config->Validate());
        if (auto* checked = dynamic_cast<IValidableConfig*>(config.get())) {
            std::string error;
            EXPECT_TRUE(checked->IsValid(configs, error)) << error;
        }
    }
    EXPECT_NO_THROW(configs.Get<FameLevelConfig>().BuildIndex());
    EXPECT_NO_THROW(configs.Get<AdPlacementsConfig>().BuildIndex());
    EXPECT_NO_THROW(configs.Get<ConsumableBoostersConfig>().BuildIndex());
    EXPECT_NO_THROW(configs.Get<ChestAdCardsConfig>().BuildIndex());
}

TEST(Data, TheLeaguesTableShowsOnlyBoxesThatAreGiven)
{
    // Boxes go to players who rise, and in the highest league to those who stay.
    for (const Json& league : Data().Config("LeaguesConfig")["LeagueDescriptions"]) {
        const Json& rewarded = league["PromotionRange"] > 0 ? league["PromotionRange"] : league["DemotionRange"];
        for (const Json& reward : league["LeagueRewards"])
            EXPECT_LE(reward["RangeMax"], rewarded) << reward["Id"];
    }
}

TEST(Data, NamesOnlyTemplatesThatExist)
{
    for (const GameData::Offer& offer : Data().Offers())
        CheckReferences(Data().Config(offer.Name), offer.Name);
    CheckReferences(Data().NewPlayer(), "new player");
}
