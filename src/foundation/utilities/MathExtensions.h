#pragma once

#include <array>
#include <concepts>
#include <span>
#include <string_view>
#include <type_traits>

#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"

namespace MathExtensions {

class MathExtensionMethods final {
public:
    /// Takes the place of a value between two ends over to two others. Values outside count as the nearer end.
    template <std::floating_point T = float>
    static constexpr T MapValue(std::type_identity_t<T> value, std::type_identity_t<T> fromSource,
                                std::type_identity_t<T> toSource, std::type_identity_t<T> fromTarget,
                                std::type_identity_t<T> toTarget)
    {
        const T held = value < fromSource ? fromSource : value > toSource ? toSource : value;
        return (toTarget - fromTarget) * ((held - fromSource) / (toSource - fromSource)) + fromTarget;
    }
    /// Maps a value along a line through points, whose sources rise. With fewer than two points the value stays as it
    /// is.
    static float MapValue(float value, std::span<const float> sources, std::span<const float> target);

    static constexpr Engine::Vector2 Convert3Dto2DByCut(Engine::Vector3 point3D) { return {point3D.x, point3D.y}; }
    /// Multiplies each component by its share of the angle, in radians. This is no rotation.
    static Engine::Vector2 ConvertVector2ByAngle(Engine::Vector2 baseVector, float angle);

    /// Reads "(1.5, 2, 3)"; anything else is an error.
    static Engine::Vector3 ToVector3(std::string_view from);
    static Engine::Vector2 ToVector2(std::string_view from);
    static Engine::Vector3 FromString(Engine::Vector3 /*value*/, std::string_view from) { return ToVector3(from); }
    static Engine::Vector2 FromString(Engine::Vector2 /*value*/, std::string_view from) { return ToVector2(from); }

    static std::array<float, 3> ToFloatArray(Engine::Vector3 value) { return {value.x, value.y, value.z}; }
    static std::span<float> FillFloatArray(Engine::Vector3 value, std::span<float> outArray);
    static Engine::Vector3 FloatArrayToVector(std::span<const float> array);
    /// The numbers are Euler angles in degrees.
    static Engine::Quaternion FloatArrayToQuaternion(std::span<const float> array);
};

} // namespace MathExtensions
