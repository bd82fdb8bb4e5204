#pragma once

#include "engine/scene/Behaviour.h"
#include "engine/scene/Fields.h"
#include "ui/widgets/UIButton.h"

/// Switches for developers whether the opponent's throws are shown.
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
