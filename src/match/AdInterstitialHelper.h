#pragma once

#include "core/services/Forward.h"
#include "engine/base/Subscriptions.h"
#include "integrations/AdIntegration.h"

namespace Gameplay {

/// Shows the advertisement between a match and the menu. Nothing is shown until a provider has one.
class AdInterstitialHelper final : public Engine::Object {
public:
    Engine::Event<> OnInterstitialFlowEnded;

    explicit AdInterstitialHelper(Client::AdIntegration& ads)
        : _ads(ads)
    {
    }

    /// Answers whether an advertisement has begun. Its end is told.
    bool TryShowInterstitial(Client::AdIntegration::PlacementId placement);

private:
    void EndFlow();

    Client::AdIntegration& _ads;
    Engine::Subscriptions _subscriptions;
};

} // namespace Gameplay
