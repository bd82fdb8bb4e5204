/*
 * Receives typed server answers and writes what they bring into PlayerData. Start registers a
 * Handle for each listed answer class. Handle drops failed answers and passes the others to Apply,
 * which takes over ChangedComponents or, in its specializations, stores other parts of the answer.
 * Player components also run through UpdateProfileMode, which sets the debug mode and raises
 * OnDebugModeUpdated. In the other direction, OnAdSetChanged tells the server of a new ad set.
 * Start has to run before Stop, as both work through the same stored pointers.
 */
#include "app/MetaNetworkTask.h"

#include "core/data/PlayerData.h"
#include "core/data/VocabularyKeys.h"
#include "core/data/constants/Player.h"
#include "core/services/FailedAnswer.h"
#include "core/services/SetPlayerAttribute.h"
#include "foundation/Logger.h"
#include "foundation/ProjectConfiguration.h"
#include "integrations/FBIntegration.h"
#include "integrations/GameIntegrationManagerBase.h"
#include "model/ads/AdMessages.h"
#include "model/ads/Cinema.h"
#include "model/cheats/CheatMessages.h"
#include "model/chests/ChestMessages.h"
#include "model/events/Calendar.h"
#include "model/events/DonateDaily.h"
#include "model/events/LavaEvent.h"
#include "model/events/RewardableEvents.h"
#include "model/events/WheelOfFortune.h"
#include "model/fame/FameMessages.h"
#include "model/leagues/LeagueMessages.h"
#include "model/profile/ProfileData.h"
#include "model/profile/ProfileFeed.h"
#include "model/quests/QuestMessages.h"
#include "model/season/SeasonMessages.h"
#include "model/session/SessionMessages.h"
#include "model/shop/InventoryMessages.h"
#include "model/shop/Recommendations.h"
#include "model/shop/Shop.h"
#include "network/NetworkLayer.h"

using namespace Orvel::Vesk::Serializer::Prototypes::Messages::Calendar;
using namespace Orvel::Vesk::Serializer::Prototypes::Messages::DonateDaily;
using namespace Orvel::Vesk::Serializer::Prototypes::Messages::LavaEvent;
using namespace Orvel::Vesk::Serializer::Prototypes::Messages::RewardableEvents;
using namespace Shared::Messages;
using namespace Shared::Messages::Cinema;
using namespace Shared::Messages::Fame;
using namespace Shared::Messages::Leagues;
using namespace Shared::Messages::MainMenuChests;
using namespace Shared::Messages::NewsFeed::Requests;
using namespace Shared::Messages::Quests;
using namespace Shared::Messages::RewardLine;
using namespace Shared::Messages::WheelOfFortune::Requests;
using Shared::Messages::Models::PlayerSharedInfo;
using Shared::Messages::Models::PlayerSharedModel;
using Shared::Messages::Models::ProfileMode;
using Shared::Messages::Models::Attributes::StringAttribute;

namespace Client::CoreLoop {

// The one gate for errors: each Apply relies on HasFailed having said no and does not check again.
template <class Answer>
void MetaNetworkTask::Handle(const std::shared_ptr<Answer>& answer)
{
    if (!HasFailed(*answer))
        Apply(answer);
}

// The general case compiles only for answers with a ChangedComponents member. An answer without
// one needs its own specialization, which must stand above Start, because C++ wants it declared
// before the use that would instantiate this template.
template <class Answer>
void MetaNetworkTask::Apply(const std::shared_ptr<Answer>& answer)
{
    UpdatePlayerComponents(answer->ChangedComponents);
}

// --- Answers that bring more than changes

template <>
void MetaNetworkTask::Apply(const std::shared_ptr<MatchCompleted>& answer)
{
    // The result goes in before the player, as SetPlayerModel can raise OnDebugModeUpdated and a
    // listener then already finds it. An answer without a player leaves the old model, but its
    // result is stored all the same.
    _playerData->SetLastMatchResult(answer);
    SetPlayerModel(answer->Player);
}

template <>
void MetaNetworkTask::Apply(const std::shared_ptr<AuthMessageResponse>& answer)
{
    if (!answer->Player)
        return; // Without a player the sign-in starts over.
    SetPlayerModel(answer->Player);
    // Mind the negation: the user is reported as new when the lookup of IsNewPlayer yields a false
    // value. The lookup comes after SetPlayerModel, so it runs with this sign-in's model in place.
    const bool isNewUser =
        !_playerData->GetAttribute(Engine::EnumName(Game::Constants::PlayerAttributsName::IsNewPlayer));
    _integration->SetUserID(answer->Player->PlayerId, isNewUser);
}

template <>
void MetaNetworkTask::Apply(const std::shared_ptr<MatchSyncResponse>& answer)
{
    _playerData->SetLastPlayerRoomId(answer->RoomId);
}

template <>
void MetaNetworkTask::Apply(const std::shared_ptr<PlayerAttributesResponse>& answer)
{
    _playerData->SetPlayerAttributes(answer->Attributes);
}

template <>
void MetaNetworkTask::Apply(const std::shared_ptr<ArsenalPresetResponse>& answer)
{
    // This call can raise OnDebugModeUpdated, so a listener of that event still meets the presets
    // from before this answer.
    UpdatePlayerComponents(answer->ChangedComponents);
    _playerData->SetArsenalPresets(answer->ActivePreset, answer->Preset);
}

template <>
void MetaNetworkTask::Apply(const std::shared_ptr<RackspotPresetResponse>& answer)
{
    UpdatePlayerComponents(answer->ChangedComponents);
    _playerData->SetRackspotPreset(answer->Preset);
}

template <>
void MetaNetworkTask::Apply(const std::shared_ptr<UpgradeEntityResponse>& answer)
{
    UpdatePlayerComponents(answer->ChangedComponents);
    _playerData->UpgradeItem(answer->Silver, answer->Gold, answer->Entity);
}

template <>
void MetaNetworkTask::Apply(const std::shared_ptr<NickAvatarResponse>& answer)
{
    // Calls UpdateComponents directly instead of UpdatePlayerComponents, which puts the nick and
    // avatar between the two halves of that method. Whoever hears OnDebugModeUpdated therefore
    // finds the new name and picture already stored.
    _playerData->UpdateComponents(answer->ChangedComponents);
    _playerData->SetPlayerVisual(answer->Nick, answer->Avatar);
    UpdateProfileMode(answer->ChangedComponents);
}

template <>
void MetaNetworkTask::Apply(const std::shared_ptr<GetPlayerTokensResponse>& answer)
{
    // The return leaves the whole method, so the first Facebook token wins. Null entries are
    // skipped, and without such a token the integration is not called.
    for (const auto& token : answer->Tokens)
        if (token && token->AuthTokenType == TokenType::Facebook)
            return _fbIntegration->SetFBToken(token->AuthTokenId);
}

template <>
void MetaNetworkTask::Apply(const std::shared_ptr<GetWinChestsResponse>& answer)
{
    // There is no check for emptiness: an answer without chests hands over an empty list.
    _playerData->SetWinChestList({answer->Chests.begin(), answer->Chests.end()});
}

template <>
void MetaNetworkTask::Apply(const std::shared_ptr<GetCurrentOneTimeOfferResponse>& answer)
{
    _playerData->SetCurrentOneTimeOffer(answer->OneTimeOffer);
}

template <>
void MetaNetworkTask::Apply(const std::shared_ptr<GiveTutorialWinChestResponse>& answer)
{
    // A missing chest leaves the stored list alone instead of handing over a list with a null in
    // it. The changed components are taken over either way.
    if (answer->WinChest)
        _playerData->SetWinChestList({answer->WinChest});
    UpdatePlayerComponents(answer->ChangedComponents);
}

template <>
void MetaNetworkTask::Apply(const std::shared_ptr<GetMainMenuChestResponse>& answer)
{
    _playerData->SetMMChest(answer->Chest);
}

template <>
void MetaNetworkTask::Apply(const std::shared_ptr<GetSpinnerItemsResponse>& answer)
{
    _playerData->SetWheelOfFortuneItems(answer);
}

// --- The list of all answers

template <class... Answers>
void MetaNetworkTask::Register()
{
    (_network->RegisterHandler<Answers>({*this, &MetaNetworkTask::Handle<Answers>}), ...);
}

void MetaNetworkTask::Start(Network::NetworkLayer& network, PlayerData& playerData,
                            GameIntegrationManagerBase& integration, FBIntegration& fbIntegration)
{
    // The pointers are set before anything is registered, because the handlers and OnAdSetChanged
    // use them without a check.
    _network = &network;
    _playerData = &playerData;
    _integration = &integration;
    _fbIntegration = &fbIntegration;
    // The comma fold in Register works from left to right, so this is also the order of
    // registration. An answer class that is not listed here gets no handler from this task, even
    // if it has an Apply of its own.
    Register<MatchCompleted, AuthMessageResponse, MatchSyncResponse, PlayerAttributesResponse, ArsenalPresetResponse,
             RackspotPresetResponse, UpgradeEntityResponse, PurchaseItemResponse, GetQuestRewardResponse,
             GetSeasonPassResponse, GetSeasonPassRewardResponse, ClaimWinChestRewardResponse, NickAvatarResponse,
             UnlockChestWithHardResponse, GetPlayerTokensResponse, CheckRecommendationsResponse,
             BuySilverForGoldResponse, OnAdPlacementViewedResponse, ClaimAdRewardLineItemResponse,
             GetActualPlacementsResponse, GetProfileFeedResponse, GetWinChestsResponse, GetCurrentOneTimeOfferResponse,
             GiveTutorialWinChestResponse, StartWinChestUnlockResponse, GetMainMenuChestResponse,
             ClaimMainMenuChestRewardResponse, UpdateSpecialOffersResponse, GetSpinnerItemsResponse,
             SpinSpinnerResponse, BuySpinnerTicketResponse, PromoteLeagueResponse, SelectSponsorResponse,
             PurchaseSaveProgressResponse, GetPveLevelRewardResponse, GainDailyPVEGoldResponse, CheckCinemaResponse,
             SetCinemaViewIntentResponse, BuyRewardLevelsResponse, StartLavaEventResponse, OnRewardableEventResponse,
             GetEventRewardResponse, ClaimFreeCalendarRewardResponse, RefreshCalendarResponse,
             ClaimDonateDailyRewardResponse, CheatRatingResponse, CheatSilverResponse>();
    _playerData->AdSet().Bind(ValueChangedDelegate<Engine::Text>(*this, &MetaNetworkTask::OnAdSetChanged));
}

void MetaNetworkTask::Stop()
{
    // Removes the handlers by their owner, so the list in Start needs no counterpart here. The
    // delegate for the ad set is built anew from the same object and method as in Start, and the
    // two must stay alike for Detach to find it.
    _network->UnRegisterAllHandlers(this);
    _playerData->AdSet().Detach(ValueChangedDelegate<Engine::Text>(*this, &MetaNetworkTask::OnAdSetChanged));
}

// The usual way for changed components: the data is updated first, so that a listener of
// OnDebugModeUpdated reads the new state.
void MetaNetworkTask::UpdatePlayerComponents(const Components& changedComponents)
{
    _playerData->UpdateComponents(changedComponents);
    UpdateProfileMode(changedComponents);
}

void MetaNetworkTask::SetPlayerModel(const std::shared_ptr<PlayerSharedModel>& model)
{
    // A null model means that the answer brought no player, and the known one stays.
    if (!model)
        return;
    _playerData->SetPlayerModel(model);
    // The model keeps its components by name, while UpdateProfileMode wants a plain list, so only
    // the values are collected.
    Components components;
    for (const auto& [name, component] : model->Components)
        components.push_back(component);
    UpdateProfileMode(components);
}

void MetaNetworkTask::UpdateProfileMode(const Components& changedComponents)
{
    for (const auto& component : changedComponents) {
        // The cast gives null for components of other classes and for null entries, and both are
        // passed over.
        const auto info = std::dynamic_pointer_cast<PlayerSharedInfo>(component);
        if (!info)
            continue;
        // Any other mode leaves the current setting as it is and raises nothing. The setting is
        // written before the event, so listeners can read it from ProjectConfiguration.
        if (info->ProfileMode == ProfileMode::Debug || info->ProfileMode == ProfileMode::Normal) {
            ProjectConfiguration::Instance().UserDebugMode =
                info->ProfileMode == ProfileMode::Debug ? DebugMode::developer : DebugMode::user;
            OnDebugModeUpdated.Raise();
        }
        // The first PlayerSharedInfo decides, whatever its mode. With a list of some other
        // component, an info with Debug and an info with Normal, the result is developer, and the
        // third entry is not looked at.
        return;
    }
}

void MetaNetworkTask::OnAdSetChanged(const Engine::Text& adSet)
{
    // An empty name and NO_ADSET both stand for no choice, and the server hears of neither.
    if (adSet.empty() || adSet == Vocabulary::NO_ADSET)
        return;
    const auto request = std::make_shared<SetAdsetRequest>();
    request->Adset = adSet;
    // The ad set goes out twice: as a request of its own and as the player attribute USER_AD_SET.
    _network->Send(request);
    SetPlayerAttribute<StringAttribute>(*_network, DefaultPlayerAttributes::USER_AD_SET, adSet);
}

} // namespace Client::CoreLoop
