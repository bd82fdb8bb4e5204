#pragma once

#include <cstdint>
#include <memory>

#include "model/BaseConfig.h"
#include "model/BaseMessage.h"

namespace Shared::Messages {

/// Asks for new recommended cards once the time of the old ones has run out.
struct CheckRecommendationsRequest : BaseMessage {
    CATEGORY(Meta)
};
struct CheckRecommendationsResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

namespace Configs {

struct EntityRecommendation {
    Text EntityId = "";
    int32_t Quantity = 0;
    float WorthFactor = 0.0f;

    MEMBERS(MEMBER(EntityId), MEMBER(Quantity), MEMBER(WorthFactor))
};

/// The server picks the cards that the store recommends from this.
struct RecommendationConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "RecommendationConfig";
    int32_t CooldownHrs = 0;
    int32_t StartPrice = 0;
    float NewFactor = 0.0f;
    float OrderFactor = 0.0f;
    List<std::shared_ptr<EntityRecommendation>> Entities = EMPTY;

    RecommendationConfig() { ConfigTarget = ConfigTarget::ServerOnly; }

    /// Adds the entities to the index. It fails at one that is there already, so call it once.
    void BuildCache()
    {
        for (const auto& entity : Entities)
            if (entity)
                AddNew(_entitiesDictionary, entity->EntityId, entity);
    }
    /// The answer is null for an unknown template, and before the index was built.
    std::shared_ptr<EntityRecommendation> GetRecommendationByEnityTemplateId(const Text& templateId) const
    {
        return _entitiesDictionary.Get(templateId);
    }

    MEMBERS(MEMBER(CooldownHrs), MEMBER(StartPrice), MEMBER(NewFactor), MEMBER(OrderFactor), MEMBER(Entities),
            MEMBERS_OF(BaseConfig))

private:
    Map<Text, std::shared_ptr<EntityRecommendation>> _entitiesDictionary = EMPTY;
};

} // namespace Configs
} // namespace Shared::Messages
