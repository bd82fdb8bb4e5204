#pragma once

#include <array>
#include <optional>
#include <string_view>

#include "engine/base/Ref.h"
#include "engine/scene/Behaviour.h"
#include "engine/scene/SceneObject.h"

namespace Engine {

struct FieldType;

/// Something of a scene object that animations write, by the names that data files use:
///
///     "Active"                                  of the object; on above a half
///     "Position", "Rotation", "Scale"           local; degrees; one number for "Scale" is that of all sides
///     "Image.Color", "Ball.State"               a declared field of a behaviour; "Image.Enabled" its switch
///     "Position.y", "Image.Color.a"             one number of several
class AnimatedValue final {
public:
    static constexpr int MOST_NUMBERS = 4;
    using Numbers = std::array<float, MOST_NUMBERS>;

    /// Below the root by names, "Panel/Icon", or the root itself for an empty path. Nothing, and a line in the log,
    /// when there is no such value.
    static std::optional<AnimatedValue> Find(SceneObject& root, std::string_view path, std::string_view property);

    /// How many numbers it takes.
    int Count() const { return _count; }
    /// Switches and whole numbers are not: they know no half way, and are not read.
    bool IsContinuous() const { return _kind <= Kind::Real; }
    /// Zeroes when what it belongs to was destroyed; writing then does nothing.
    Numbers Read() const;
    /// A weight below 1 goes only so far from what is there.
    void Write(const Numbers& numbers, float weight = 1.0f) const;

    /// Whom to tell that it was written; null for what belongs to the object itself.
    Behaviour* Target() const { return _behaviour.Get(); }

private:
    enum class Kind : unsigned char { Position, Rotation, Scale, Floats, Real, Active, Enabled, Integer, Bool };

    bool IsThere() const { return _object && (_behaviour || !_isOfBehaviour); }
    bool FindOnObject(std::string_view property);
    bool FindField(std::string_view behaviour, std::string_view field);
    /// Only this one of its numbers.
    bool Narrow(std::string_view name);
    Numbers ReadWhole() const;
    void WriteWhole(const Numbers& numbers) const;

    Ref<SceneObject> _object;
    Ref<Behaviour> _behaviour;
    bool _isOfBehaviour = false; ///< else of the object itself
    void* _member = nullptr;
    const FieldType* _type = nullptr;
    Kind _kind = Kind::Active;
    int _first = 0; ///< of the whole's numbers that is meant
    int _count = 1;
    int _wholeCount = 1;
};

} // namespace Engine
