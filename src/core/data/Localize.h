#pragma once

#include "engine/base/Subscriptions.h"
#include "engine/scene/Fields.h"

namespace Client {

/// Gives the label on the same object its text, which is the one of this key in the player's language.
class Localize final : public Engine::Behaviour {
public:
    void SetTerm(Engine::Text term);

    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.Clear(); }

    FIELDS(FIELD(_term))

private:
    void Apply();

    Engine::Text _term;
    Engine::Subscriptions _subscriptions;
};

} // namespace Client
