#pragma once

#include <memory>
#include <string>
#include <vector>

#include "app/CoreLoopStateMachine.h"
#include "integrations/AdIntegration.h"
#include "integrations/ClientAnalytic.h"
#include "model/ads/AdMessages.h"
#include "network/NetworkLayer.h"

/// Advertisements that have a video for every place. It is watched to its end at once, and the server pays for it.
class ScriptedAds final : public Client::AdIntegration {
public:
    /// The ways in which a video can end.
    enum class Way { Watched, Refused, Failed, Closed };

    bool IsOpen = true; ///< Whether there are any advertisements.
    Way Next = Way::Watched;
    std::vector<PlacementId> Watched;

    /// Replaces the client's own advertisements, before the menu is there.
    static std::shared_ptr<ScriptedAds> Install(Client::CoreLoop::CoreLoopStateMachine& machine)
    {
        struct Services : Client::CoreLoop::CoreServices {
            static auto Ads() { return &Services::_adIntegration; }
        };
        const auto ads = std::make_shared<ScriptedAds>(machine);
        machine.*Services::Ads() = ads;
        return ads;
    }

    explicit ScriptedAds(Client::CoreLoop::CoreServices& services)
        : AdIntegration(services.NetworkLayer(), services.ClientAnalytic(), services.PlayerData())
        , _network(services.NetworkLayer())
    {
        _network.RegisterHandler<Response>({*this, &ScriptedAds::OnPaid});
    }

    bool HasProvider() const override { return IsOpen; }
    bool IsRewardAvalible(PlacementId) const override { return IsOpen; }
    bool TryShowRewardedVideo(PlacementId placement, const std::string& payload) override
    {
        if (Next == Way::Refused)
            return false;
        _shown = placement;
        if (Next == Way::Watched) {
            Watched.push_back(placement);
            const auto request = std::make_shared<Shared::Messages::MainMenuChests::OnAdPlacementViewedRequest>();
            request->Placement = placement;
            request->Payload = payload;
            _network.Send(request);
        }
        return true;
    }
    bool TryShowAdForPlacement(PlacementId placement, const std::string& payload) override
    {
        return TryShowRewardedVideo(placement, payload);
    }
    /// Ends a video that brings nothing. Other videos end with the server's answer.
    void End()
    {
        if (Next == Way::Failed)
            AdRewardForPlacementFailed.Raise(_shown);
        else if (Next == Way::Closed)
            AdRewardForPlacementHidden.Raise(_shown);
    }

private:
    using Response = Shared::Messages::MainMenuChests::OnAdPlacementViewedResponse;

    void OnPaid(const std::shared_ptr<Response>& response)
    {
        if (response->Error)
            AdRewardForPlacementFailed.Raise(_shown);
        else
            AdRewardForPlacementReceived.Raise(_shown, response->Reward);
        AdRewardForPlacementHidden.Raise(_shown);
    }

    Network::NetworkLayer& _network;
    PlacementId _shown = PlacementId::Undefined;
};
