#pragma once

#include "core/data/EntityTemplatesHolder.h"
#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "core/tutorial/TutorialModule.h"
#include "integrations/AdIntegration.h"
#include "integrations/ClientAnalytic.h"
#include "integrations/FBIntegration.h"
#include "network/NetworkLayer.h"
#include "screens/arsenal/RewardQueue.h"

/// Advertisements that have a video for every place, and pay as soon as they are asked.
class GenerousAds final : public Client::AdIntegration {
public:
    using AdIntegration::AdIntegration;

    bool IsOpen = true;
    std::vector<std::string> Payloads; ///< The payloads of the videos that were shown.

    bool IsRewardAvalible(PlacementId) const override { return IsOpen; }
    bool TryShowRewardedVideo(PlacementId placement, const std::string& payload) override
    {
        Payloads.push_back(payload);
        AdRewardForPlacementReceived.Raise(placement, nullptr);
        return true;
    }
};

/// The services that the screens around a match use, with the player "me".
class MatchServices final : public Client::CoreLoop::CoreServices {
public:
    MatchServices()
    {
        using namespace Shared::Messages::Models;
        _networkLayer = std::make_shared<Network::NetworkLayer>();
        _templateHolder = std::make_shared<Client::EntityTemplatesHolder>();
        Player = _playerData = std::make_shared<Client::PlayerData>(*_templateHolder);
        _fbIntegration = std::make_shared<Client::FBIntegration>();
        _clientAnalytic = std::make_shared<Client::ClientAnalytic>(*_playerData, *_fbIntegration, *_networkLayer);
        _tutorialModule = std::make_shared<Tutorial::TutorialModule>(*_playerData, *_networkLayer);
        _rewardQueue = std::make_shared<UISystem::RewardQueue>(*this);
        _adIntegration = Ads = std::make_shared<GenerousAds>(*_networkLayer, *_clientAnalytic, *_playerData);

        const auto info = std::make_shared<PlayerSharedInfo>();
        info->Nick = "Robin";
        info->Rating = 100;
        const auto model = std::make_shared<PlayerSharedModel>();
        model->PlayerId = "me";
        model->SetComponent(info);
        Player->SetPlayerModel(model);
    }

    void SwitchState(Client::CoreLoop::CoreLoopState, bool) override { }

    std::shared_ptr<Client::PlayerData> Player;
    std::shared_ptr<GenerousAds> Ads;
};
