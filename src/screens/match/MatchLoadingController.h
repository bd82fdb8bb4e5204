#pragma once

#include "screens/match/rooms/TipsUtil.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class Label;
}

namespace UISystem {

class UIProgressBarView;

/// The view that is seen while a match is being loaded.
class MatchLoadingView final : public BaseView {
public:
    Engine::Ref<UIProgressBarView> _loadingBar;
    Engine::Ref<Engine::Label> _tipsText;

    FIELDS(FIELDS_OF(BaseView), FIELD(_loadingBar), FIELD(_tipsText))
};

class MatchLoadingController final : public WindowController<MatchLoadingView> {
public:
    /// Shows how much is loaded, from 0 to 1. Nothing happens before the window is shown.
    void UpdateLoadingProgress(float fraction);

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    void NewTipChoosen(const char* tip);

    TipsUtil _tipsUtil;
};

} // namespace UISystem
