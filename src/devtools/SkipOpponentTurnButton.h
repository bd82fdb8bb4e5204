#pragma once

#include "engine/scene/Behaviour.h"
#include "engine/scene/Fields.h"
#include "ui/widgets/UIButton.h"

/// For developers: switches on and off that the opponent's throws are shown.
class SkipOpponentTurnButton final : public Engine::Behaviour {
public:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void HandleClick(UISystem::UIButton& button);

    Engine::Ref<UISystem::UIButton> _button;

public:
    FIELDS(FIELD(_button))
};
