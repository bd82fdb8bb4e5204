#pragma once

namespace UISystem {

/// Lists and pages reckon with frames of a sixtieth of a second, however long the real ones are.
inline constexpr float FRAMES_A_SECOND = 60.0f;

} // namespace UISystem
