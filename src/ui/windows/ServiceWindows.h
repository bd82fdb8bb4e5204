#pragma once

#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace UISystem {

/// A window that takes every touch and shows nothing.
class TransparentBlockerWindowView final : public BaseView {
public:
    FIELDS(FIELDS_OF(BaseView))
};
class TransparentBlockerWindowController final : public WindowController<TransparentBlockerWindowView> { };

/// The window that is seen while an answer of the server is awaited. Whoever waits keeps it, and hides it when the
/// answer is there.
class WaitingWindowView final : public BaseView {
public:
    FIELDS(FIELDS_OF(BaseView))
};
class WaitingWindowController final : public WindowController<WaitingWindowView> { };

} // namespace UISystem
