#pragma once

#include <cstdint>
#include <deque>
#include <memory>
#include <string>
#include <string_view>

#include "core/data/EffectVisuals.h"
#include "engine/base/Curve.h"
#include "engine/motion/Tween.h"
#include "engine/ui/GraphicEffect.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class Graphic;
class Label;
} // namespace Engine

namespace UISystem {

class UIProgressBarView;

/// Slides the banner into the screen and out again.
class QuestPopupAnimation final : public Engine::Behaviour {
public:
    void StartOpenAnimation(float time, Engine::Action<> onCompleted);
    void StartCloseAnimation(float time, Engine::Action<> onCompleted);
    void Stop();

    void OnCreated() override;

    FIELDS(OPTIONAL(_windowTransform), FIELD(_openAnimationCurve), FIELD(_popopOpenPosition),
           FIELD(_popupClosePosition))

private:
    void Slide(Engine::Vector3 from, Engine::Vector3 to, float time, Engine::Action<> onCompleted);

    Engine::Ref<Engine::Rectangle> _windowTransform; ///< The object's own rectangle is taken where none is named.
    Engine::Curve _openAnimationCurve{{0.0f, 0.0f, 2.0f, 2.0f}, {1.0f, 1.0f}};
    // These are the places of the banner in its parent.
    Engine::Vector3 _popopOpenPosition{0.0f, -86.0f, 0.0f};
    Engine::Vector3 _popupClosePosition{0.0f, 130.0f, 0.0f};

    std::shared_ptr<Engine::ValueTween<Engine::Vector3>> _openCloseTweener; ///< The movement is used for both ways.
};

class QuestPopupView final : public BaseView {
public:
    Engine::Ref<Engine::Label> Title;
    Engine::Ref<Engine::Label> Progress;
    Engine::Ref<UIProgressBarView> Bar;
    Engine::Ref<Engine::SceneObject> BackShine; ///< The shine behind a finished quest.
    Engine::Ref<UISystem::QuestPopupAnimation> QuestPopupAnimation;
    Engine::Ref<Engine::HsvEffect> ProgressBarImgHSV;

    FIELDS(FIELDS_OF(BaseView), FIELD(Title), FIELD(Progress), FIELD(Bar), FIELD(BackShine), FIELD(QuestPopupAnimation),
           FIELD(ProgressBarImgHSV))
};

/// A banner over whatever is on the screen. A quest's bar fills up by its latest progress, and then the banner goes
/// again.
class QuestPopupController final : public WindowController<QuestPopupView> {
public:
    // The seconds in which the banner comes or goes.
    static constexpr float SHOW_HIDE_TIME = 0.2f;
    static constexpr float BEFORE_PROGRESS_TIME = 0.2f;
    static constexpr float PROGRESS_TIME = 0.5f;
    static constexpr float COMPLETEON_TIME = 0.3f;
    static constexpr float STAY_TIME = 1.1f;
    static constexpr float HIDE_DELAY_TIME = 0.4f;

    Engine::Event<> OnHide; ///< Comes however the banner was hidden.

    /// Sets the quest for the next showing.
    void Setup(std::string_view title, int64_t prevValue, int64_t currentValue, int64_t targetValue,
               std::string_view sponsorId);

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;
    void OnWindowDidHide() override { OnHide.Raise(); }

private:
    void Later(void (QuestPopupController::*step)(), float seconds);
    // These steps follow one another.
    void WaitForProgress() { Later(&QuestPopupController::ShowProgress, BEFORE_PROGRESS_TIME); }
    void ShowProgress();
    void OnProgressShown();
    void Stay() { Later(&QuestPopupController::SlideOut, STAY_TIME); }
    void SlideOut();
    void WaitForHide() { Later(&QuestPopupController::HideWindow, HIDE_DELAY_TIME); }

    std::string _titleText;
    std::string _sponsorId;
    int64_t _prevValue = 0;
    int64_t _currentValue = 0;
    int64_t _targetValue = 0;
    Client::HSVSettings _blueImgBarSettings{0.127f, 0.225f, 0.0f, 0.0f}; ///< The colours of a bar that is on its way.
    Client::HSVSettings _greenImgBarSettings{0.127f, 0.0f, 0.0f, 0.0f}; ///< The colours of a complete bar.
};

/// Shows banners one after the other, while the player has time to look at them.
class QuestPopupQueue final : public Engine::Object {
public:
    QuestPopupQueue();

    void Push(std::string_view title, int64_t prevValue, int64_t currentValue, int64_t targetValue,
              std::string_view sponsorId);
    void Start();
    /// Stops the queue. A banner that is on the screen stays to its end.
    void Stop(bool clearQueue);

private:
    struct QuestInfo {
        std::string Title;
        int64_t PrevValue;
        int64_t CurrentValue;
        int64_t TargetValue;
        std::string SponsorId;
    };

    void ShowNext();
    void OnHidden();

    std::deque<QuestInfo> _questInfos; ///< The banners that wait, the oldest first.
    const std::shared_ptr<QuestPopupController> _questPopupController;
    bool _isActive = false;
    bool _isOnScreen = false;
};

} // namespace UISystem
