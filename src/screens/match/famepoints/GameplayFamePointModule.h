#pragma once

#include <string>
#include <vector>

#include "engine/base/Map.h"
#include "engine/base/Subscriptions.h"
#include "screens/match/famepoints/GameplayFamePointParts.h"

class SoundBehaviour;

namespace Gameplay {

/// The followers that one side of a throw has brought, in the words that the player reads.
struct ThrowFPDescription {
    std::string DescriptionText;
    int32_t FPValue = 0;
};

} // namespace Gameplay

namespace UISystem {

/// The panel that counts the followers of a match. After each throw of the player it shows where they come from, side
/// by side, and at last whether the result keeps them:
///
///     module->OnAnimationEnded = {*this, &ScoreGameState::OnFamePointsShown};
///     module->ShowFP(famePoints.ThrowValues());
class GameplayFamePointModule final : public Engine::Behaviour {
public:
    using ThrowFamePoints = Engine::Map<FamePointsValuesTypes, Gameplay::ThrowFPDescription>;

    Engine::Action<> OnAnimationEnded;

    /// Prepares the panel for a new match.
    void Clear();
    void SetMaxFP(int32_t count);
    /// Shows the number that the match counts. The bar is moved apart from it.
    void SetCurrentFP(int32_t count) { _fpCounter->SetCurrentFP(count); }
    void SwitchState(bool enabled) { Owner()->SetActive(enabled); }
    /// Shows where a throw's followers come from. A panel that is switched off shows it at once.
    void ShowFP(const ThrowFamePoints& map);

    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.Clear(); }

    FIELDS(FIELD(_fpBar), FIELD(_fpCounter), FIELD(_fpSource), FIELD(_fpResult), FIELD(_fpSound))

private:
    void ShowNext();
    void OnPartEnded();
    void Finish();

    Engine::Ref<GameplayFamePointBar> _fpBar;
    Engine::Ref<GameplayFamePointCounter> _fpCounter;
    Engine::Ref<GameplayFamePointSource> _fpSource;
    Engine::Ref<GameplayFamePointResult> _fpResult;
    Engine::Ref<SoundBehaviour> _fpSound;

    float _maxFP = 0.0f;
    std::vector<std::pair<FamePointsValuesTypes, Gameplay::ThrowFPDescription>> _fpResultMap;
    size_t _next = 0; ///< The place of the next step in the map.
    int _invokeSemaphore = 0; ///< The number of parts that are still showing the current step.
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
