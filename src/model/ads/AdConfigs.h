#pragma once

#include <cstdint>
#include <memory>
#include <optional>

#include "model/BaseConfig.h"
#include "model/ads/Placements.h"

namespace Shared::Messages::Configs {

struct RemoveAdInApp;

/// The advertising network's unit for a placement.
struct PlacementMapping {
    Text ServiceAdId;
    Placements::Configs::PlacementId PlacementId{};
    PlacementPlatform Platform{};
    PlacementAdType AdType{};

    MEMBERS(MEMBER(ServiceAdId), MEMBER(PlacementId), MEMBER(Platform), MEMBER(AdType))
};

struct PriorityPlacementMapping {
    Text ServiceAdId;
    PlacementPlatform Platform{};
    PlacementAdType AdType{};

    MEMBERS(MEMBER(ServiceAdId), MEMBER(Platform), MEMBER(AdType))
};

struct InterstitialMapping {
    Text InterstitialId;
    PlacementPlatform Platform{};

    MEMBERS(MEMBER(InterstitialId), MEMBER(Platform))
};

/// The part of the advertisements' shows that a segment of players gets.
struct PlacementDryRatio {
    Text RFMLetters;
    float Ratio = 0.0f;

    MEMBERS(MEMBER(RFMLetters), MEMBER(Ratio))
};

struct AdPlacementsConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "AdPlacementsConfig";
    using PlacementsMap =
        Map<Placements::Configs::PlacementId, std::shared_ptr<Placements::Configs::PlacementTemplate>>;

    List<std::shared_ptr<PlacementMapping>> PlacementMappings;
    List<std::shared_ptr<PriorityPlacementMapping>> PriorityPlacementMappings;
    List<std::shared_ptr<RemoveAdInApp>> RemoveAdInApps;
    List<std::shared_ptr<Placements::Configs::PlacementTemplate>> PlacementTemplates = EMPTY;
    List<std::shared_ptr<InterstitialMapping>> InterstitialMappings;
    List<std::shared_ptr<PlacementDryRatio>> PlacementDryRatios = EMPTY;
    Text DefaultRfm = ""; ///< The segment whose remove-ads product serves all segments that have none.
    int32_t TimerTolerance = 0;

    /// Indexes the placements and reads the cooldown times of the daily ones.
    void BuildIndex();
    /// Gives the placements by id. Without an index it makes one, whose daily placements come back at midnight.
    const PlacementsMap& GetPlacementsMap();

    /// Gives the unit of the last mapping that fits, or an empty text.
    Text GetServiceAdByIDandPlatform(Placements::Configs::PlacementId id, PlacementPlatform platform) const;
    /// Gives the unit of the last interstitial that fits, or an empty text.
    Text GetInterstitialIdForPlatform(Placements::Configs::PlacementId id, PlacementPlatform platform) const;
    /// Gives the placement of the first mapping to this unit, or `Undefined`.
    Placements::Configs::PlacementId GetPlacementIdByServiceID(const Text& serviceID) const;

    MEMBERS(MEMBER(PlacementMappings), MEMBER(PriorityPlacementMappings), MEMBER(RemoveAdInApps),
            MEMBER(PlacementTemplates), MEMBER(InterstitialMappings), MEMBER(PlacementDryRatios), MEMBER(DefaultRfm),
            MEMBER(TimerTolerance), MEMBERS_OF(BaseConfig))

private:
    PlacementsMap _placementsMap;
};

/// A reward on the line of those for watched advertisements.
struct AdRewardLineItemTemplate {
    Text Id = "";
    Text RewardId = "";
    int32_t AdsToUnlock = 0;

    MEMBERS(MEMBER(Id), MEMBER(RewardId), MEMBER(AdsToUnlock))
};

struct AdRewardLineConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "AdRewardLineConfig";
    int32_t RewardLineSectionCount = 0; ///< The number of advertisements that fill the whole line.
    List<std::shared_ptr<AdRewardLineItemTemplate>> RewardItems = EMPTY;

    /// Gives the first reward with this id, or null.
    std::shared_ptr<AdRewardLineItemTemplate> GetTemplateById(const Text& id) const
    {
        return FindBy(RewardItems, &AdRewardLineItemTemplate::Id, id);
    }

    MEMBERS(MEMBER(RewardLineSectionCount), MEMBER(RewardItems), MEMBERS_OF(BaseConfig))
};

/// An advertisement can multiply the reward of a won match by one of these factors.
struct AdWinMultiplyersConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "AdWinMultiplyersConfig";
    struct Multiplyer {
        using DeclaredIn = AdWinMultiplyersConfig;

        int32_t Id = 0;
        float Miltiplyer = 0.0f;

        MEMBERS(MEMBER(Id), MEMBER(Miltiplyer))
    };

    List<std::shared_ptr<Multiplyer>> AllowedMultiplyers = EMPTY;

    /// Gives the factor of the first entry with this id.
    std::optional<float> GetMultiplyer(int32_t id) const
    {
        const auto found = FindBy(AllowedMultiplyers, &Multiplyer::Id, id);
        return found ? std::optional(found->Miltiplyer) : std::nullopt;
    }

    MEMBERS(MEMBER(AllowedMultiplyers), MEMBERS_OF(BaseConfig))
};

} // namespace Shared::Messages::Configs
