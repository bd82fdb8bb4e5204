#pragma once

#include <array>
#include <optional>
#include <string_view>

#include "engine/base/Ref.h"
#include "engine/scene/Behaviour.h"
#include "engine/scene/SceneObject.h"

namespace Engine {

struct FieldType;

/// A value of a scene object that animations write, by the names that data files use:
///
///     "Active"                                  the object's switch, which is on above a half
///     "Position", "Rotation", "Scale"           local; degrees; one number for "Scale" is that of all sides
///     "Image.Color", "Ball.State"               a declared field of a behaviour; "Image.Enabled" its switch
///     "Position.y", "Image.Color.a"             one number of several
class AnimatedValue final {
public:
    static constexpr int MOST_NUMBERS = 4;
    using Numbers = std::array<float, MOST_NUMBERS>;

    /// Finds a value below the root by the objects' names, "Panel/Icon", or on the root itself for an empty path. It
    /// gives nothing, and writes a line to the log, when there is no such value.
    static std::optional<AnimatedValue> Find(SceneObject& root, std::string_view path, std::string_view property);

    /// Tells how many numbers the value takes.
    int Count() const { return _count; }
    /// Answers whether the value knows a half way. Switches and whole numbers do not, and are not read.
    bool IsContinuous() const { return _kind <= Kind::Real; }
    /// Gives zeroes when the value's object or behaviour was destroyed. Writing then does nothing.
    Numbers Read() const;
    /// Writes the numbers. A weight below 1 goes only that share of the way from the present value.
    void Write(const Numbers& numbers, float weight = 1.0f) const;

    /// Gives the behaviour to tell that the value was written. It is null for a value of the object itself.
    Behaviour* Target() const { return _behaviour.Get(); }

private:
    enum class Kind : unsigned char { Position, Rotation, Scale, Floats, Real, Active, Enabled, Integer, Bool };

    bool IsThere() const { return _object && (_behaviour || !_isOfBehaviour); }
    bool FindOnObject(std::string_view property);
    bool FindField(std::string_view behaviour, std::string_view field);
    /// Narrows the value to the one of its numbers that has this name.
    bool Narrow(std::string_view name);
    Numbers ReadWhole() const;
    void WriteWhole(const Numbers& numbers) const;

    Ref<SceneObject> _object;
    Ref<Behaviour> _behaviour;
    bool _isOfBehaviour = false; ///< The value belongs to a behaviour, or else to the object itself.
    void* _member = nullptr;
    const FieldType* _type = nullptr;
    Kind _kind = Kind::Active;
    int _first = 0; ///< The place of the first number that is meant among all of the whole value.
    int _count = 1;
    int _wholeCount = 1;
};

} // namespace Engine
