#pragma once

#include "engine/base/Matrix.h"
#include "engine/view/gl/GlObject.h"

namespace Engine {

/// The values that all programs share during a camera's turn. They are, member for member, the block `Frame` of
/// ShaderTexts.cpp.
struct FrameValues {
    Matrix ViewProjection;
    Matrix WorldToShadow;
    Vector4 ShadowBlur;
    Vector4 Eye;
    Vector4 Viewport;
    Vector4 SunWay;
    Vector4 SunColor;
    Vector4 Clock;
};

/// Brings these values to the card.
class FrameBlock final {
public:
    void Fill(const FrameValues& values);

private:
    GlBuffer _buffer;
};

} // namespace Engine
