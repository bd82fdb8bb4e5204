#pragma once

#include <algorithm>

#include "ui/windows/PlainWindow.h"

namespace UISystem {

/// Seen while a match is being loaded.
class MatchLoadingController final : public PlainWindow {
public:
    MatchLoadingController() { SetContent({"", "", 0.0f, {}}); }

    void UpdateLoadingProgress(float progress) { SetProgress(std::clamp(progress, 0.0f, 1.0f)); }
    float LoadingProgress() const { return *Content().Progress; }
};

} // namespace UISystem
