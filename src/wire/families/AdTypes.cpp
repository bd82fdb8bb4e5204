/*
 * Lists the classes that travel for ads: placements, the reward line, the cinema and one-time
 * offers. Message and Config rows give a class its code, while Record rows name classes that have
 * none. The two kinds of code are numbered apart: 71 is AdWinMultiplyersConfig here and also a
 * message in ChestMessageTypes.
 */
#include "model/ads/AdConfigs.h"
#include "model/ads/AdMessages.h"
#include "model/ads/Cinema.h"
#include "model/ads/OneTimeAdOffers.h"
#include "model/entities/Entities.h"
#include "model/shop/Shop.h"
#include "wire/families/Families.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Cinema;
using namespace Shared::Messages::Configs;
using namespace Shared::Messages::MainMenuChests;
using namespace Shared::Messages::OneTimeAdOffers::Requests;

Wire::Rows Wire::AdTypes()
{
    // The rows are constants and need no code to run before their first use. A class declared
    // inside another has its own row, apart from the outer one. Two of them are called
    // RarityCount; they are told apart by the outer class, CinemaItemRarityCounts or
    // OneTimeAdNewItemCardsTemplate, which ShortName puts in front.
    static constexpr Row ROWS[] = {
        Record<Placements::Placement>(),
        Record<AdRewardLineItem>(),
        Message<AdPlacementRewardReceivedResponse>(141),
        Message<ClaimAdRewardLineItemRequest>(142),
        Message<ClaimAdRewardLineItemResponse>(143),
        Message<GetActualPlacementsRequest>(144),
        Message<GetActualPlacementsResponse>(145),
        Message<OnAdPlacementViewedRequest>(164),
        Message<OnAdPlacementViewedResponse>(165),

        Config<AdPlacementsConfig>(58),
        Record<Placements::Configs::PlacementTemplate>(),
        Record<PlacementMapping>(),
        Record<PriorityPlacementMapping>(),
        Record<InterstitialMapping>(),
        Record<PlacementDryRatio>(),
        Config<AdRewardLineConfig>(59),
        Record<AdRewardLineItemTemplate>(),
        Config<AdWinMultiplyersConfig>(71),
        Record<AdWinMultiplyersConfig::Multiplyer>(),

        Record<CinemaAd>(),
        Message<CheckCinemaRequest>(176),
        Message<CheckCinemaResponse>(177),
        Message<SetCinemaViewIntentRequest>(178),
        Message<SetCinemaViewIntentResponse>(179),
        Config<CinemaConfig>(74),
        Record<CinemaAdTemplate>(),
        Record<CinemaItemRarityCounts>(),
        Record<CinemaItemRarityCounts::RarityCount>(),
        Record<CinemaItemWeights>(),
        Record<CinemaItemWeights::ItemWithWeight>(),

        Record<OneTimeAdOffer>(),
        Message<DiscardOneTimeAdOfferRequest>(174),
        Message<DiscardOneTimeAdOfferResponse>(175),
        Message<BuyAdOneTimeOfferRequest>(222),
        Message<BuyAdOneTimeOfferResponse>(223),
        Config<OneTimeAdOffersConfig>(70),
        Record<OneTimeAdOfferTemplate>(),
        Record<OneTimeAdNewItemCardsTemplate>(),
        Record<OneTimeAdNewItemCardsTemplate::RarityCount>(),
    };
    return ROWS;
}
