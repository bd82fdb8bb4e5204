/*
 * Binds names from animation data to numbers in the scene, then reads and blends them through one
 * small array. `Find` does the search by name once and keeps what it found: the kind of value, a
 * pointer to the field if it is one, and which numbers are meant. `Read` and `Write` work from
 * that without further searching, and first check that the object or behaviour still exists. Both
 * go through whole values, so that a single number can change while its neighbours stay.
 */
#include "engine/motion/AnimatedValue.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/scene/FieldTypes.h"
#include "engine/scene/World.h"

namespace Engine {

std::optional<AnimatedValue> AnimatedValue::Find(SceneObject& root, std::string_view path, std::string_view property)
{
    AnimatedValue value;
    value._object = path.empty() ? &root : root.FindChild(path);
    if (!value._object) {
        Log::Error("An animation looks for \"{0}\" below {1}", path, root.Name);
        return std::nullopt;
    }
    // Names such as "Position.y" and "Image.Color.a" mean one number of several.
    const size_t dot = property.rfind('.');
    // Without a dot the name means the object itself, otherwise a behaviour and its field.
    // "Image.Color" is split into "Image" and "Color".
    const auto isFound = [&](std::string_view whole) {
        const size_t first = whole.find('.');
        return first == whole.npos ? value.FindOnObject(whole)
                                   : value.FindField(whole.substr(0, first), whole.substr(first + 1));
    };
    // The full name is tried first. For "Image.Color.a" no field "Color.a" turns up, so
    // "Image.Color" is looked for and then narrowed to "a".
    if (isFound(property)
        || (dot != property.npos && isFound(property.substr(0, dot)) && value.Narrow(property.substr(dot + 1))))
        return value;
    Log::Error("An animation looks for \"{0}\" of {1}", property, value._object->Name);
    return std::nullopt;
}

bool AnimatedValue::FindOnObject(std::string_view property)
{
    struct OwnValue {
        std::string_view Name;
        AnimatedValue::Kind Kind;
        int Count;
    };
    static constexpr OwnValue OWN_VALUES[] = {
        {"Active", Kind::Active, 1},
        {"Position", Kind::Position, 3},
        {"Rotation", Kind::Rotation, 3},
        {"Scale", Kind::Scale, 3},
    };
    const auto* found = std::ranges::find(OWN_VALUES, property, &OwnValue::Name);
    if (found == std::end(OWN_VALUES))
        return false;
    _kind = found->Kind;
    // `Narrow` may later lower `_count` to 1, while `_wholeCount` goes on telling how many numbers
    // are stored.
    _count = _wholeCount = found->Count;
    return true;
}

bool AnimatedValue::FindField(std::string_view behaviour, std::string_view name)
{
    const BehaviourRegistry& classes = World::Current().Classes();
    const auto* entry = classes.Find(behaviour);
    // An unknown class name matches no behaviour. If the object has several of the class, the
    // first one is taken.
    const auto owned = std::ranges::find_if(
        _object->Behaviours(), [&](const Behaviour* other) { return entry && other->Class() == entry->Class; });
    if (owned == _object->Behaviours().end())
        return false;
    _behaviour = *owned;
    _isOfBehaviour = true;
    _count = 1;
    // The switch is not a declared field, and its name is taken before the fields are searched.
    if (name == "Enabled") {
        _kind = Kind::Enabled;
        return true;
    }
    const std::vector<Field> fields = classes.FieldsOf(**owned);
    const auto field = std::ranges::find_if(fields, [&](const Field& one) { return one.IsNamed(name); });
    if (field == fields.end())
        return false;
    // Points into the behaviour itself, so it may be used only while `_behaviour` is alive, which
    // `IsThere` checks.
    _member = field->Member;
    _type = field->Type;
    switch (_type->Kind) {
    case FieldKind::Bool:
        _kind = Kind::Bool;
        return true;
    case FieldKind::Integer:
    case FieldKind::Enumeration:
        _kind = Kind::Integer;
        return true;
    case FieldKind::Real:
        _kind = Kind::Real;
        return true;
    case FieldKind::Color:
        _count = 4;
        break;
    case FieldKind::Floats:
        _count = static_cast<int>(_type->FloatCount);
        break;
    default:
        return false;
    }
    _kind = Kind::Floats;
    _wholeCount = _count;
    // Longer rows of floats are refused, as they would not fit into `Numbers`.
    return _count <= MOST_NUMBERS;
}

bool AnimatedValue::Narrow(std::string_view name)
{
    constexpr std::string_view AXES = "xyzw";
    constexpr std::string_view COLORS = "rgba";
    // `find` gives `npos`, the largest number, for a letter it lacks, so the smaller result is the
    // real place. "y" gives 1 and "a" gives 3. An unknown or longer name stays `npos` and fails
    // the check below, as does "z" on a value of two numbers.
    const size_t place = name.size() == 1 ? std::min(AXES.find(name[0]), COLORS.find(name[0])) : name.npos;
    if (place >= static_cast<size_t>(_count))
        return false;
    _first = static_cast<int>(place);
    _count = 1;
    return true;
}

AnimatedValue::Numbers AnimatedValue::ReadWhole() const
{
    const auto fromVector = [](Vector3 v) { return Numbers{v.x, v.y, v.z}; };
    Numbers numbers{};
    switch (_kind) {
    case Kind::Position:
        return fromVector(_object->LocalPosition());
    case Kind::Rotation:
        return fromVector(_object->LocalRotation().Euler());
    case Kind::Scale:
        return fromVector(_object->LocalScale());
    case Kind::Floats:
        std::copy_n(static_cast<const float*>(_member), _wholeCount, numbers.begin());
        break;
    case Kind::Real:
        // Real fields are floats or doubles. The type must be told apart before the untyped
        // pointer is read.
        numbers[0] = _type == &FieldTypeOf<double>() ? static_cast<float>(*static_cast<const double*>(_member))
                                                     : *static_cast<const float*>(_member);
        break;
    // Switches and whole numbers are not read and leave zeroes.
    default:
        break;
    }
    return numbers;
}

void AnimatedValue::WriteWhole(const Numbers& numbers) const
{
    const Vector3 vector(numbers[0], numbers[1], numbers[2]);
    // Exactly 0.5 still means off.
    const bool isOn = numbers[0] > 0.5f;
    switch (_kind) {
    case Kind::Position:
        _object->SetLocalPosition(vector);
        break;
    case Kind::Rotation:
        _object->SetLocalRotation(Quaternion::FromEuler(vector));
        break;
    case Kind::Scale:
        _object->SetLocalScale(vector);
        break;
    case Kind::Floats:
        std::copy_n(numbers.begin(), _wholeCount, static_cast<float*>(_member));
        break;
    case Kind::Real:
        _type->SetReal(_member, numbers[0]);
        break;
    case Kind::Active:
        _object->SetActive(isOn);
        break;
    case Kind::Enabled:
        _behaviour->SetEnabled(isOn);
        break;
    case Kind::Integer:
        // Rounds to the nearest whole number, halves away from zero: 2.5 becomes 3 and -2.5
        // becomes -3.
        _type->SetInteger(_member, std::lround(numbers[0]));
        break;
    case Kind::Bool:
        *static_cast<bool*>(_member) = isOn;
        break;
    }
}

AnimatedValue::Numbers AnimatedValue::Read() const
{
    if (!IsThere())
        return {};
    Numbers numbers = ReadWhole();
    // Brings the meant number to the front. For "Image.Color.a" `_first` is 3, and red, green,
    // blue, alpha become alpha, red, green, blue. Only the first `Count()` numbers are meant for
    // the caller.
    std::rotate(numbers.begin(), numbers.begin() + _first, numbers.end());
    return numbers;
}

void AnimatedValue::Write(const Numbers& numbers, float weight) const
{
    if (!IsThere() || weight <= 0.0f)
        return;
    // Switches and whole numbers have no half way, so any weight above 0 writes them fully. A
    // single number of several must take the longer way even at full weight, or it would overwrite
    // the others.
    if (!IsContinuous() || (weight >= 1.0f && _count == _wholeCount))
        return WriteWhole(numbers);
    // A whole rotation turns along the arc between both orientations. Blending its three angles
    // one by one could take a detour.
    if (_kind == Kind::Rotation && _count == _wholeCount) {
        const Quaternion target = Quaternion::FromEuler({numbers[0], numbers[1], numbers[2]});
        return _object->SetLocalRotation(Slerp(_object->LocalRotation(), target, weight));
    }
    // The numbers that are not meant are written back as read. With "Position.y" at (1, 2, 3), a
    // target of 10 and a weight of 0.25, y becomes 4 and the result is (1, 4, 3).
    Numbers whole = ReadWhole();
    for (int i = 0; i < _count; ++i) {
        float& number = whole[static_cast<size_t>(_first + i)];
        number = Lerp(number, numbers[static_cast<size_t>(i)], weight);
    }
    WriteWhole(whole);
}

} // namespace Engine
