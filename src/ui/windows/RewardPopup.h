#pragma once

#include "ui/widgets/UIButton.h"
#include "ui/windows/BaseController.h"

namespace UISystem {

/// A popup that hands over a reward.
class RewardPopupView final : public BaseView {
public:
    Engine::Ref<UIButton> BtnClose;

    FIELDS(FIELDS_OF(BaseView), FIELD(BtnClose))
};

class RewardPopupController final : public WindowController<RewardPopupView> {
protected:
    void OnWindowDidShow() override { CloseWith({LocalView()->BtnClose}); }
};

} // namespace UISystem
