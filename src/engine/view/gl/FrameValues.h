#pragma once

#include "engine/base/Matrix.h"
#include "engine/view/gl/GlObject.h"

namespace Engine {

/// What all programs share during a camera's turn. Member for member the block `Frame` of ShaderTexts.cpp.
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

/// Brings them to the card.
class FrameBlock final {
public:
    void Fill(const FrameValues& values);

private:
    GlBuffer _buffer;
};

} // namespace Engine
