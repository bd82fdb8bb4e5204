#include "match/AdInterstitialHelper.h"

#include "core/data/VocabularyKeys.h"
#include "foundation/PlayerStorage.h"

namespace Gameplay {

bool AdInterstitialHelper::TryShowInterstitial(Client::AdIntegration::PlacementId placement)
{
    using Client::Vocabulary::AD_INTERSTITIAL_SHOW_COUNT;
    _subscriptions.Clear();
    _subscriptions.Add(_ads.InterstitialHidden, {*this, &AdInterstitialHelper::EndFlow});
    if (!_ads.TryShowInterstitial(placement)) {
        _subscriptions.Clear();
        return false;
    }
    PlayerStorage::SetInt(AD_INTERSTITIAL_SHOW_COUNT, PlayerStorage::GetInt(AD_INTERSTITIAL_SHOW_COUNT) + 1);
    return true;
}

void AdInterstitialHelper::EndFlow()
{
    _subscriptions.Clear();
    OnInterstitialFlowEnded.Raise();
}

} // namespace Gameplay
