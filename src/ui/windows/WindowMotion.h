#pragma once

#include "engine/scene/Fields.h"

// How windows come and go: popups by their `UIWindowAnimator`, pages by their `UIPageAnimator`. Those without either
// are there and gone at once.

namespace UISystem {

class BaseView;

/// On the view of a window that fills the screen. Whenever it is opened, it rises a little into its place.
class UIPageAnimator final : public Engine::Behaviour {
public:
    void OnEnabled() override;

    FIELDS()
};

/// For a window that is about to be switched on, with all that lies around it.
void FadeIn(const BaseView& window);
/// For one that is about to be switched off: only its picture stays a little longer.
void FadeOut(const BaseView& window);

} // namespace UISystem
