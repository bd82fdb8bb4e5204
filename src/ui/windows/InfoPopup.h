#pragma once

#include <string_view>
#include <vector>

#include "core/data/EffectVisuals.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class Label;
}

namespace UISystem {

class UIButton;

/// A popup that explains something.
class InfoPopupView final : public BaseView {
public:
    Engine::Ref<Engine::Label> LblTitle;
    Engine::Ref<Engine::Label> LblMessage;
    Engine::Ref<UIButton> BtnClose;

    FIELDS(FIELDS_OF(BaseView), FIELD(LblTitle), FIELD(LblMessage), FIELD(BtnClose))
};

class InfoPopupController final : public WindowController<InfoPopupView> {
public:
    /// Sets the texts by their keys. The popup must be shown already.
    void Setup(std::string_view title, std::string_view message);

protected:
    void OnWindowDidShow() override;
};

/// The buttons of an alert, side by side.
class BaseAlertButtons final : public Engine::Behaviour {
public:
    using HSVButtonType = Client::VisualHSVConfig::HSVButtonType;

    void AddButton(HSVButtonType type, std::string_view text, Engine::Action<> callback = {});
    void Clear();

    /// Removes the buttons, as an alert that is used again starts without any.
    void OnDisabled() override { Clear(); }

    FIELDS(TEMPLATE(_UIButtonPrefab))

private:
    Engine::Ref<UIButton> _UIButtonPrefab;
    std::vector<Engine::Ref<UIButton>> _activeButtons;
};

} // namespace UISystem
