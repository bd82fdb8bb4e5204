#pragma once

#include "engine/scene/Fields.h"

// Windows come and go in three ways: popups by their `UIWindowAnimator`, pages by their `UIPageAnimator`, and all
// others at once.

namespace UISystem {

class BaseView;

/// The motion of a window that fills the screen. Whenever it is opened, it rises a little into its place.
class UIPageAnimator final : public Engine::Behaviour {
public:
    void OnEnabled() override;

    FIELDS()
};

/// Fades a window in that is about to be switched on, with everything around it.
void FadeIn(const BaseView& window);
/// Fades a window out that is about to be switched off. Only its picture stays a little longer.
void FadeOut(const BaseView& window);

} // namespace UISystem
