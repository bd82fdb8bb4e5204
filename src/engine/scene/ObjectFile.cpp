#include "engine/scene/ObjectFile.h"

#include <algorithm>
#include <deque>
#include <unordered_map>

#include "engine/base/Utf.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/scene/Content.h"
#include "engine/scene/Guarded.h"
#include "engine/scene/Json.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/World.h"

namespace Engine {

namespace {

/// Where in a file a value stands; put into words only when something is wrong there.
struct Place {
    const Place* Outer = nullptr;
    std::string_view Name;
    int Index = -1; ///< in a list
    const SceneObject* Object = nullptr;

    std::string ToString() const
    {
        if (Index >= 0)
            return Format("{0}[{1}]", *Outer, Index);
        std::string text = Outer ? Outer->ToString() + "." : std::string();
        for (const SceneObject* object = Object; object; object = object->Parent())
            text.insert(0, object->Name + (object == Object ? ": " : "/"));
        return text.append(Name);
    }
};

/// `_buyButton` is "BuyButton" in files, as is the child that it refers to by default.
std::string ObjectNameFor(std::string_view field)
{
    field.remove_prefix(std::min(field.find_first_not_of('_'), field.size()));
    return WithUpperFirst(field);
}

/// Files may also write the name as the class does.
bool IsNamed(const Field& field, std::string_view name) { return field.Name == name || ObjectNameFor(field.Name) == name; }

const Json* Member(const Json* object, std::string_view name)
{
    if (!object || !object->is_object())
        return nullptr;
    const auto found = object->find(std::string(name));
    return found == object->end() ? nullptr : &*found;
}

const Json* DataFor(const Field& field, const Json* fields)
{
    const Json* data = Member(fields, field.Name);
    return data ? data : Member(fields, ObjectNameFor(field.Name));
}

/// Makes the objects of one file. Their tree comes first, with all behaviours; then fields are filled, as any of them may
/// refer to any object.
class ObjectReader final {
public:
    explicit ObjectReader(std::string_view fileName) : _fileName(fileName) {}

    /// From the first fault of the text itself on, everything else that is missing only follows from that.
    void ReportFault(const std::string& fault)
    {
        if (!fault.empty())
            Report(fault);
        _silent = !fault.empty();
    }

    /// An object that sleeps until `Finish`. Null when the file has none there.
    SceneObject* ReadRoot(const Json& data, Scene& scene, SceneObject* parent)
    {
        if (!data.is_object()) {
            Report("an object was expected");
            return nullptr;
        }
        SceneObject* copy = CopyTemplate(data, parent, scene);
        SceneObject& root = copy ? *copy : Lifecycle::Current().AddAsleep("Object", parent, scene);
        _roots.push_back(&root);
        ReadInto(root, data, /*isNew=*/!copy, nullptr);
        return &root;
    }

    SceneObject& MakeRoot(const BehaviourClass& type, Scene& scene, SceneObject* parent)
    {
        SceneObject& root
            = Lifecycle::Current().AddAsleep(std::string(ShortName(type.Name())), parent, scene);
        _roots.push_back(&root);
        AddBehaviour(root, type, nullptr, nullptr);
        return root;
    }

    std::shared_ptr<Asset> ReadRootAsset(const Json& data, const AssetClass& type)
    {
        return MakeAsset(type, &data, {}, nullptr);
    }

    void Finish()
    {
        size_t prepared = 0;
        for (size_t filled = 0; filled < _works.size(); ++filled) {
            for (; prepared < _works.size(); ++prepared)
                Prepare(_works[prepared]);
            Fill(_works[filled]);
        }
        // What an asset holds is loaded before the asset itself.
        for (auto work = _works.rbegin(); work != _works.rend(); ++work)
            if (work->Asset)
                Guarded([&] { work->Asset->OnLoaded(); });
        Lifecycle::Current().Wake(_roots);
    }

private:
    /// A behaviour or an asset whose fields are to be filled.
    struct Work {
        Engine::Behaviour* Behaviour = nullptr;
        std::shared_ptr<Engine::Asset> Asset;
        const AssetClass* AssetType = nullptr;
        std::vector<Field> Fields;
        const Json* Data = nullptr; ///< none when the file says nothing about it
        bool IsNew = true;          ///< false for a part of a template, which is complete
        const Work* MadeFor = nullptr;

        Engine::Place Place() const
        {
            if (Behaviour)
                return {nullptr, ShortName(Behaviour->Class()->Name()), -1, Behaviour->Owner()};
            return {nullptr, ShortName(AssetType->Name())};
        }
    };

    template <class... Args>
    void Report(std::string_view what, const Args&... arguments)
    {
        if (!_silent)
            Log::Error("{0}: {1}", _fileName, Format(what, arguments...));
    }

    // --- The tree

    SceneObject* CopyTemplate(const Json& data, SceneObject* parent, Scene& scene)
    {
        const Json* path = Member(&data, "Template");
        if (!path)
            return nullptr;
        const SceneObject* original
            = path->is_string() ? World::Current().Content().LoadTemplate(path->get<std::string>()) : nullptr;
        if (!original) {
            Report("there is no template {0}", path->dump());
            return nullptr;
        }
        return &Lifecycle::Current().CopyAsleep(*original, parent, scene);
    }

    /// Makes an object as the data says, or changes one that is there already.
    void ReadInto(SceneObject& object, const Json& data, bool isNew, const Work* madeFor)
    {
        if (const Json* name = Member(&data, "Name"))
            ReadValue(*name, object.Name, {nullptr, "Name", -1, &object});
        for (const auto& [key, value] : data.items()) {
            const Place place{nullptr, key, -1, &object};
            if (key == "Name" || key == "Template" || key == "Children")
                continue;
            if (!ReadProperty(object, key, value, place))
                ReadBehaviours(object, key, value, place, isNew, madeFor);
        }
        // Last: behaviours may have brought children of their own, which the file changes.
        if (const Json* children = Member(&data, "Children"))
            ReadChildren(object, *children, isNew, madeFor);
    }

    bool ReadProperty(SceneObject& object, std::string_view key, const Json& value, const Place& place)
    {
        if (key == "Position") {
            Vector3 position = object.LocalPosition();
            ReadValue(value, position, place);
            object.SetLocalPosition(position);
        } else if (key == "Rotation") {
            Quaternion rotation = object.LocalRotation();
            ReadValue(value, rotation, place);
            object.SetLocalRotation(rotation);
        } else if (key == "Scale") {
            Vector3 scale = object.LocalScale();
            ReadValue(value, scale, place);
            object.SetLocalScale(scale);
        } else if (key == "Active") {
            bool active = object.IsActiveSelf();
            ReadValue(value, active, place);
            object.SetActive(active);
        } else if (key == "Tag") {
            ReadValue(value, object.Tag, place);
        } else if (key == "Layer") {
            std::string layer;
            ReadValue(value, layer, place);
            object.Layer = LayerNumber(layer);
        } else if (key == "Id") {
            std::string id;
            ReadValue(value, id, place);
            if (!_ids.emplace(id, &object).second)
                Report("{0}: \"{1}\" is taken", place, id);
        } else {
            return false;
        }
        return true;
    }

    void ReadBehaviours(SceneObject& object, std::string_view name, const Json& data, const Place& place, bool isNew,
                        const Work* madeFor)
    {
        const auto* entry = World::Current().Classes().Find(name);
        if (!entry)
            return Report("{0}: there is no such class", place);
        // A list where the object has several of one class.
        const size_t count = data.is_array() ? data.size() : 1;
        std::vector<Behaviour*> present = object.Behaviours();
        std::erase_if(present, [&](const Behaviour* behaviour) { return behaviour->Class() != entry->Class; });
        for (size_t i = 0; i < count; ++i) {
            const Json& fields = data.is_array() ? data[i] : data;
            if (!fields.is_object())
                Report("{0}: its fields were expected", place);
            if (i < present.size())
                AddWork(*present[i], &fields, isNew, madeFor);
            else
                AddBehaviour(object, *entry->Class, &fields, madeFor);
        }
    }

    void ReadChildren(SceneObject& object, const Json& children, bool isNew, const Work* madeFor)
    {
        const Place place{nullptr, "Children", -1, &object};
        if (!children.is_array())
            return Report("{0}: a list was expected", place);
        std::vector<SceneObject*> present = object.Children();
        for (const Json& data : children) {
            if (!data.is_object()) {
                Report("{0}: an object was expected", place);
                continue;
            }
            const Json* name = Member(&data, "Name");
            const auto known = std::ranges::find_if(
                present, [&](const SceneObject* child) { return name && name->is_string() && *name == child->Name; });
            if (known != present.end() && !data.contains("Template")) {
                ReadInto(**known, data, isNew, madeFor);
                present.erase(known);
            } else {
                AddObject(data, "Object", &object, madeFor);
            }
        }
    }

    SceneObject& AddObject(const Json& data, std::string name, SceneObject* parent, const Work* madeFor)
    {
        World& world = World::Current();
        Scene& scene = parent ? parent->Scene() : world.TemplateScene();
        SceneObject* copy = CopyTemplate(data, parent, scene);
        SceneObject& object = copy ? *copy : Lifecycle::Current().AddAsleep(std::move(name), parent, scene);
        Lifecycle::Current().Wake({&object}); // with its parent
        ReadInto(object, data, /*isNew=*/!copy, madeFor);
        return object;
    }

    Behaviour& AddBehaviour(SceneObject& object, const BehaviourClass& type, const Json* data, const Work* madeFor)
    {
        Behaviour& behaviour = object.AddBehaviour(type);
        Guarded([&] { behaviour.OnDefault(); });
        AddWork(behaviour, data, /*isNew=*/true, madeFor);
        return behaviour;
    }

    void AddWork(Behaviour& behaviour, const Json* data, bool isNew, const Work* madeFor)
    {
        Work& work = _works.emplace_back();
        work.Behaviour = &behaviour;
        work.Data = data;
        work.IsNew = isNew;
        work.MadeFor = madeFor;
        work.Fields = World::Current().Classes().FieldsOf(behaviour);
    }

    // --- What fields refer to

    void Prepare(const Work& work)
    {
        for (const Field& field : work.Fields)
            Prepare(field, DataFor(field, work.Data), ObjectNameFor(field.Name), work);
    }

    /// Gives lists their length, and makes the objects and assets that a field describes or that nobody speaks of.
    void Prepare(const Field& field, const Json* data, const std::string& name, const Work& work)
    {
        const FieldType& type = *field.Type;
        switch (type.Kind) {
        case FieldKind::List: {
            const size_t given = data && data->is_array() ? data->size() : 0;
            const size_t wanted = work.IsNew ? std::max(given, field.Length) : given;
            if (type.Resize && (data ? wanted > 0 : wanted > type.Count(field.Member)))
                type.Resize(field.Member, wanted);
            for (size_t i = 0; i < type.Count(field.Member); ++i)
                Prepare({field.Name, type.At(field.Member, i), type.Item, 0, field.IsTemplate},
                        i < given ? &(*data)[i] : nullptr, name + std::to_string(i), work);
            break;
        }
        case FieldKind::Record:
            for (const Field& member : type.FieldsOf(field.Member))
                Prepare(member, DataFor(member, data), name + ObjectNameFor(member.Name), work);
            break;
        case FieldKind::Object:
        case FieldKind::Behaviour:
            if (data ? data->is_object() : work.IsNew && !Referred(field))
                PrepareReference(field, data, name, work);
            break;
        case FieldKind::Asset:
            if (data ? data->is_object() : work.IsNew && World::Current().Classes().FindAsset(*type.AssetType))
                if (const auto asset = MakeAsset(*type.AssetType, data, name, &work))
                    type.SetAsset(field.Member, asset);
            break;
        default: break;
        }
    }

    static SceneObject* Referred(const Field& field)
    {
        if (field.Type->Kind == FieldKind::Object)
            return static_cast<Ref<SceneObject>*>(field.Member)->Get();
        const Behaviour* behaviour = field.Type->GetBehaviour(field.Member);
        return behaviour ? behaviour->Owner() : nullptr;
    }

    void PrepareReference(const Field& field, const Json* data, const std::string& name, const Work& work)
    {
        const FieldType& type = *field.Type;
        if (!work.Behaviour)
            return; // an asset has no place in a tree
        const bool isBehaviour = type.Kind == FieldKind::Behaviour;
        const BehaviourClass* wanted = isBehaviour ? World::Current().Classes().FindUsable(type) : nullptr;
        if (isBehaviour && !data) {
            if (!wanted)
                return;
            // A cell that knows its list means the list that it was made for. One that knows a neighbour has none.
            for (const Work* made = &work; made; made = made->MadeFor)
                if (made->Behaviour && type.Accepts(made->Behaviour)) {
                    if (made != &work)
                        type.SetBehaviour(field.Member, made->Behaviour);
                    return;
                }
        }

        static const Json nothing = Json::object();
        SceneObject* parent = field.IsTemplate ? nullptr : work.Behaviour->Owner();
        SceneObject* object = Referred(field);
        if (!object && parent)
            object = parent->FindChild(name);
        if (!object)
            object = &AddObject(data ? *data : nothing, name, parent, &work);
        else if (data)
            ReadInto(*object, *data, work.IsNew, &work);

        if (!isBehaviour) {
            *static_cast<Ref<SceneObject>*>(field.Member) = object;
            return;
        }
        const auto& behaviours = object->Behaviours();
        const auto fitting = std::ranges::find_if(behaviours, [&](const Behaviour* b) { return type.Accepts(b); });
        if (fitting != behaviours.end())
            type.SetBehaviour(field.Member, *fitting);
        else if (wanted)
            type.SetBehaviour(field.Member, &AddBehaviour(*object, *wanted, nullptr, &work));
    }

    std::shared_ptr<Asset> MakeAsset(const AssetClass& type, const Json* data, std::string name, const Work* madeFor)
    {
        const auto* entry = World::Current().Classes().FindAsset(type);
        if (const Json* named = Member(data, "Class")) {
            entry = named->is_string() ? World::Current().Classes().FindAsset(named->get<std::string>()) : nullptr;
            if (!entry)
                Report("there is no class {0}", named->dump());
        }
        for (const Work* made = madeFor; made && !data; made = made->MadeFor)
            if (made->AssetType == &type)
                return nullptr; // the next of a chain
        if (!entry || !entry->Class->Create)
            return nullptr;
        Work& work = _works.emplace_back();
        work.Asset = entry->Class->Create();
        work.Asset->Name = std::move(name);
        work.AssetType = entry->Class;
        work.Data = data;
        work.MadeFor = madeFor;
        work.Fields = entry->FieldsOf(*work.Asset);
        return work.Asset;
    }

    // --- Values

    void Fill(const Work& work)
    {
        if (!work.Data || !work.Data->is_object())
            return;
        Fill(work.Fields, *work.Data, work.Place(), work);
    }

    void Fill(const std::vector<Field>& fields, const Json& data, const Place& outer, const Work& work)
    {
        for (const auto& [name, value] : data.items()) {
            const Place place{&outer, name};
            const auto field = std::ranges::find_if(fields, [&](const Field& f) { return IsNamed(f, name); });
            if (field != fields.end())
                Fill(*field, value, place, work);
            else if (name == "Enabled" && work.Behaviour)
                ReadEnabled(*work.Behaviour, value, place);
            else if (name != "Class" || !work.Asset)
                Report("{0}: there is no such field", place);
        }
    }

    void ReadEnabled(Behaviour& behaviour, const Json& value, const Place& place)
    {
        bool enabled = behaviour.IsEnabled();
        ReadValue(value, enabled, place);
        behaviour.SetEnabled(enabled);
    }

    void Fill(const Field& field, const Json& value, const Place& place, const Work& work)
    {
        const FieldType& type = *field.Type;
        switch (type.Kind) {
        case FieldKind::List:
            if (!value.is_array())
                return Report("{0}: a list was expected", place);
            if (const size_t most = field.Length ? field.Length : type.Resize ? value.size() : type.Count(field.Member);
                value.size() > most)
                Report("{0}: {1} items were expected, not {2}", place, most, value.size());
            for (size_t i = 0; i < std::min(value.size(), type.Count(field.Member)); ++i)
                Fill({field.Name, type.At(field.Member, i), type.Item, 0, field.IsTemplate}, value[i],
                     {&place, {}, static_cast<int>(i)}, work);
            break;
        case FieldKind::Record:
            if (!value.is_object())
                return Report("{0}: fields were expected", place);
            Fill(type.FieldsOf(field.Member), value, place, work);
            break;
        case FieldKind::Object:
        case FieldKind::Behaviour: FillReference(field, value, place, work); break;
        case FieldKind::Asset: FillAsset(field, value, place); break;
        default: FillValue(field, value, place); break;
        }
    }

    template <class T>
    void ReadValue(const Json& value, T& member, const Place& place)
    {
        FillValue({{}, &member, &FieldTypeOf<T>()}, value, place);
    }

    void FillReference(const Field& field, const Json& value, const Place& place, const Work& work)
    {
        if (value.is_object())
            return;
        const FieldType& type = *field.Type;
        if (value.is_null()) {
            if (type.Kind == FieldKind::Object)
                *static_cast<Ref<SceneObject>*>(field.Member) = nullptr;
            else
                type.SetBehaviour(field.Member, nullptr);
            return;
        }
        if (value.is_string() && SetReference(field, value.get<std::string>(), work))
            return;
        Report("{0}: {1} leads to no {2}", place, value.dump(), ShortName(type.Name()));
        // Whoever uses the field finds at least the default.
        Prepare(field, nullptr, ObjectNameFor(field.Name), work);
    }

    bool SetReference(const Field& field, std::string_view path, const Work& work)
    {
        const size_t colon = path.rfind(':');
        const std::string_view className = colon == path.npos ? std::string_view() : path.substr(colon + 1);
        path = path.substr(0, colon);
        const bool isFile = field.IsTemplate && !path.starts_with('.') && !path.starts_with('#');
        SceneObject* object = isFile ? World::Current().Content().LoadTemplate(path)
                            : work.Behaviour ? Find(path, *work.Behaviour->Owner()) : nullptr;
        if (!object)
            return false;
        if (field.Type->Kind == FieldKind::Object) {
            *static_cast<Ref<SceneObject>*>(field.Member) = object;
            return true;
        }
        return std::ranges::any_of(object->Behaviours(), [&](Behaviour* behaviour) {
            const std::string& name = behaviour->Class()->Name();
            return (className.empty() || className == name || className == ShortName(name))
                && field.Type->SetBehaviour(field.Member, behaviour);
        });
    }

    SceneObject* Find(std::string_view path, SceneObject& from) const
    {
        if (path.starts_with('#')) {
            const auto found = _ids.find(std::string(path.substr(1)));
            return found == _ids.end() ? nullptr : found->second;
        }
        SceneObject* object = &from;
        if (path.starts_with('/')) {
            path.remove_prefix(1);
            const auto root = std::ranges::find(_roots, path.substr(0, path.find('/')), &SceneObject::Name);
            object = root == _roots.end() ? nullptr : *root;
            path = path.find('/') == path.npos ? std::string_view() : path.substr(path.find('/') + 1);
        }
        while (object && !path.empty() && path.starts_with('.')) {
            const std::string_view step = path.substr(0, path.find('/'));
            if (step == "..")
                object = object->Parent();
            path = step.size() == path.size() ? std::string_view() : path.substr(step.size() + 1);
        }
        return object && !path.empty() ? object->FindChild(path) : object;
    }

    void FillAsset(const Field& field, const Json& value, const Place& place)
    {
        const FieldType& type = *field.Type;
        if (value.is_object())
            return;
        std::shared_ptr<Asset> asset;
        if (value.is_string())
            asset = World::Current().Content().Load(value.get<std::string>(), *type.AssetType);
        if ((!asset && !value.is_null()) || !type.SetAsset(field.Member, asset))
            Report("{0}: {1} is no {2}", place, value.dump(), ShortName(type.Name()));
    }

    void FillValue(const Field& field, const Json& value, const Place& place);

    std::string_view _fileName;
    bool _silent = false;
    std::vector<SceneObject*> _roots;
    std::unordered_map<std::string, SceneObject*> _ids;
    std::deque<Work> _works; ///< they point at each other
};

/// So many numbers in a row, or one for all of them.
bool ReadFloats(const Json& value, float* floats, size_t count)
{
    if (value.is_number()) {
        std::fill_n(floats, count, value.get<float>());
        return true;
    }
    if (!value.is_array() || value.size() != count
        || !std::ranges::all_of(value, [](const Json& item) { return item.is_number(); }))
        return false;
    std::ranges::transform(value, floats, [](const Json& item) { return item.get<float>(); });
    return true;
}

bool ReadColor(const Json& value, Color& color)
{
    if (!value.is_string())
        return ReadFloats(value, &color.r, value.size() == 3 ? 3 : 4);
    const std::optional<Color> parsed = Color::Parse(value.get<std::string>());
    if (parsed)
        color = *parsed;
    return parsed.has_value();
}

bool ReadCurve(const Json& value, Curve& curve)
{
    std::vector<Vector2> points;
    std::vector<CurveKey> keys;
    for (const Json& item : value) {
        CurveKey key;
        if (Vector2 point; item.is_array() && ReadFloats(item, &point.x, 2))
            points.push_back(point);
        else if (item.is_array() && ReadFloats(item, &key.Time, 4))
            keys.push_back(key);
        else
            return false;
    }
    if (!value.is_array() || (!points.empty() && !keys.empty()))
        return false;
    curve = keys.empty() ? Curve::Smooth(std::move(points)) : Curve(std::move(keys));
    return true;
}

bool ReadGradient(const Json& value, Gradient& gradient)
{
    static const Json none = Json::array();
    const Json* colors = Member(&value, "Colors");
    const Json* alphas = Member(&value, "Alphas");
    std::vector<GradientColorKey> colorKeys;
    std::vector<GradientAlphaKey> alphaKeys;
    for (const Json& item : colors ? *colors : none) {
        GradientColorKey key;
        if (!item.is_array() || item.size() != 2 || !ReadColor(item[0], key.Color) || !ReadFloats(item[1], &key.Time, 1))
            return false;
        colorKeys.push_back(key);
    }
    for (const Json& item : alphas ? *alphas : none) {
        GradientAlphaKey key;
        if (!item.is_array() || !ReadFloats(item, &key.Alpha, 2))
            return false;
        alphaKeys.push_back(key);
    }
    if (!value.is_object())
        return false;
    gradient = Gradient(std::move(colorKeys), std::move(alphaKeys));
    return true;
}

bool ReadEnumeration(const FieldType& type, void* member, const Json& value)
{
    if (value.is_string())
        return type.SetByName(member, value.get<std::string>());
    return value.is_number_integer() && type.SetInteger(member, value.get<int64_t>());
}

void ObjectReader::FillValue(const Field& field, const Json& value, const Place& place)
{
    const FieldType& type = *field.Type;
    void* member = field.Member;
    bool isRead = false;
    switch (type.Kind) {
    case FieldKind::Bool:
        if ((isRead = value.is_boolean()))
            *static_cast<bool*>(member) = value.get<bool>();
        break;
    case FieldKind::Integer:
        isRead = value.is_number_integer() && type.SetInteger(member, value.get<int64_t>());
        break;
    case FieldKind::Real:
        if ((isRead = value.is_number()))
            type.SetReal(member, value.get<double>());
        break;
    case FieldKind::Text:
        if ((isRead = value.is_string()))
            type.SetText(member, value.get<std::string>());
        break;
    case FieldKind::Enumeration: isRead = ReadEnumeration(type, member, value); break;
    case FieldKind::Floats: isRead = ReadFloats(value, static_cast<float*>(member), type.FloatCount); break;
    case FieldKind::Rotation: {
        Vector3 degrees;
        if ((isRead = ReadFloats(value, &degrees.x, 3)))
            *static_cast<Quaternion*>(member) = Quaternion::FromEuler(degrees);
        break;
    }
    case FieldKind::Color: isRead = ReadColor(value, *static_cast<Color*>(member)); break;
    case FieldKind::Curve: isRead = ReadCurve(value, *static_cast<Curve*>(member)); break;
    case FieldKind::Gradient: isRead = ReadGradient(value, *static_cast<Gradient*>(member)); break;
    default: break;
    }
    if (!isRead)
        Report("{0}: {1} is no {2}", place, value.dump(), ShortName(type.Name()));
}

SceneObject* ReadObject(std::string_view json, std::string_view fileName, Scene& scene, SceneObject* parent)
{
    const JsonFile file = ReadJson(json);
    ObjectReader reader(fileName);
    reader.ReportFault(file.Fault);
    SceneObject* object = reader.ReadRoot(file.Root, scene, parent);
    reader.Finish();
    return object;
}

} // namespace

SceneObject* ReadObject(std::string_view json, std::string_view fileName, SceneObject& parent)
{
    return ReadObject(json, fileName, parent.Scene(), &parent);
}

SceneObject* ReadObject(std::string_view json, std::string_view fileName, Scene& scene)
{
    return ReadObject(json, fileName, scene, nullptr);
}

void ReadScene(std::string_view json, std::string_view fileName, Scene& scene)
{
    const JsonFile file = ReadJson(json);
    ObjectReader reader(fileName);
    reader.ReportFault(file.Fault);
    if (file.Root.is_array())
        for (const Json& root : file.Root)
            reader.ReadRoot(root, scene, nullptr);
    else
        reader.ReadRoot(file.Root, scene, nullptr);
    reader.Finish();
}

std::shared_ptr<Asset> ReadAsset(std::string_view json, std::string_view fileName, const AssetClass& type)
{
    const JsonFile file = ReadJson(json);
    ObjectReader reader(fileName);
    reader.ReportFault(file.Fault);
    std::shared_ptr<Asset> asset = reader.ReadRootAsset(file.Root, type);
    reader.Finish();
    return asset;
}

SceneObject& MakeDefault(const BehaviourClass& type, SceneObject* parent)
{
    ObjectReader reader(type.Name());
    SceneObject& object = reader.MakeRoot(type, World::Current().ActiveScene(), parent);
    reader.Finish();
    return object;
}

} // namespace Engine
