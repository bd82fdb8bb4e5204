#pragma once

#include <memory>

#include "core/data/Localization.h"
#include "core/services/CoreServices.h"
#include "integrations/ClientAnalytic.h"
#include "tutorial/TutorialRectMask.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"
#include "ui/windows/UIWindowAnimator.h"
#include "ui/windows/WindowsPool.h"

namespace UISystem {
class MetaMenuHolder;
}

namespace Tutorial {

/// The words and signs that explain a control.
struct Hint {
    const char* Text = ""; ///< The key of the text. An empty one says nothing.
    TutorialRectMask::TooltipPosition Side = TutorialRectMask::TooltipPosition::Top;
    bool ShowsHand = true;
    float UnlockDelay = 0.0f; ///< seconds
};

/// A window over all others that leads the player through them. Its lessons are routines that read from top to bottom;
/// they end with the window.
template <class ViewClass>
class GuidedWindow : public UISystem::WindowController<ViewClass> {
public:
    GuidedWindow(Client::CoreLoop::CoreServices& services, UISystem::MetaMenuHolder& metaMenuHolder)
        : _services(services)
        , _metaMenuHolder(metaMenuHolder)
    {
    }

protected:
    void OnWindowWillHide() override
    {
        if (!this->LocalView())
            return;
        Mask().Hide();
        this->LocalView()->StopRoutines();
    }

    /// Runs a lesson. A lesson that waits for an answer or a window that does not come must not lock the player out for
    /// ever.
    void Lead(Engine::Routine lesson)
    {
        this->LocalView()->StartRoutine(EndWhenStuck());
        this->LocalView()->StartRoutine(std::move(lesson)); // The lesson may end at once.
    }
    virtual void EndLesson() = 0;

    void Track(const char* event) const { _services.ClientAnalytic().TrackEvent(event); }

    TutorialRectMask& Mask() const { return *this->LocalView()->TutorialRectMask; }

    /// Lights a control up until the player has tapped it. From then on nothing can be touched until the next step.
    Engine::Routine Tap(Engine::Rectangle& target, Hint hint = {})
    {
        Mask().RunShowAnimation(Client::Localization::GetTranslation(hint.Text), hint.Side, target, hint.ShowsHand,
                                hint.UnlockDelay);
        const auto isTapped = [this] { return Mask().IsTapped(); };
        co_await Engine::Until{isTapped};
        Mask().BlockInputs();
    }

    /// Lights up a control that may yet have to appear: `find` is called in each frame until the control is there.
    template <class FindControl>
    Engine::Routine TapWhenThere(FindControl find, Hint hint = {})
    {
        static_assert(std::is_trivially_destructible_v<FindControl>, "see Routine");
        const auto isThere = [&find] { return find() != nullptr && find()->Owner()->IsActive(); };
        co_await Engine::Until{isThere};
        co_await Tap(Engine::Rectangle::Of(*find()->Owner()), hint);
    }

    /// Waits until a window of this kind lies on top and has opened.
    template <class Window>
    Engine::Routine Opened(std::shared_ptr<Window>& window)
    {
        const auto isOpen = [&window] {
            window = UISystem::WindowsPool::Instance().template GetActiveController<Window>();
            if (!window || !window->View())
                return false;
            const auto* animator = window->View()->Owner()->template FindOnDescendants<UISystem::UIWindowAnimator>();
            return !animator || animator->IsTweenerCompleted();
        };
        co_await Engine::Until{isOpen};
    }

    Client::CoreLoop::CoreServices& _services;
    UISystem::MetaMenuHolder& _metaMenuHolder;

private:
    Engine::Routine EndWhenStuck()
    {
        constexpr float PATIENCE = 10.0f; ///< seconds
        const auto isStuck = [this] { return Mask().LockedTime() > PATIENCE; };
        co_await Engine::Until{isStuck};
        EndLesson();
    }
};

} // namespace Tutorial
