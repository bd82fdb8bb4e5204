#include "engine/scene/ObjectFile.h"

#include <algorithm>
#include <deque>
#include <optional>
#include <unordered_map>
#include <unordered_set>

#include "engine/scene/BehaviourRegistry.h"
#include "engine/scene/Content.h"
#include "engine/scene/Guarded.h"
#include "engine/scene/Json.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/World.h"

namespace Engine {

namespace {

/// This is far more than any screen holds. Without a limit, classes that refer to each other in many ways would have no
/// end of defaults.
constexpr size_t MAX_DEFAULTS = 20'000;

/// The place of a value: the object, its behaviour, a field of it, an item of the field. It is put into words only when
/// needed.
struct Place {
    const Place* Outer = nullptr;
    std::string_view Name;
    int Index = -1; ///< The index of an item in its field, or -1.
    const SceneObject* Object = nullptr; ///< The object is set at the outermost place.

    std::string ToString() const
    {
        if (Index >= 0)
            return Format("{0}[{1}]", *Outer, Index);
        std::string text = Outer ? Outer->ToString() + "." : std::string();
        for (const SceneObject* object = Object; object; object = object->Parent())
            text.insert(0, object->Name + (object == Object ? ": " : "/"));
        return text.append(Name);
    }

    /// Gives the name of the child that a field refers to by default: "BuyButton", "Stars2", "Offers0Title".
    std::string ChildName() const
    {
        const std::string outer = Outer ? Outer->ChildName() : std::string();
        return Index >= 0 ? outer + std::to_string(Index) : Outer ? outer + Field{.Name = Name}.NameInFiles() : outer;
    }
};

const Json* Member(const Json* object, std::string_view name)
{
    if (!object || !object->is_object())
        return nullptr;
    const auto found = object->find(name);
    return found == object->end() ? nullptr : &*found;
}

const Json* DataFor(const Field& field, const Json* fields)
{
    if (!fields || !fields->is_object())
        return nullptr;
    const auto& members = fields->get_ref<const Json::object_t&>();
    const auto found = std::ranges::find_if(members, [&](const auto& member) { return field.IsNamed(member.first); });
    return found == members.end() ? nullptr : &found->second;
}

Field ItemOf(const Field& list, size_t i)
{
    return {list.Name, list.Type->At(list.Member, i), list.Type->Item, 0, list.IsTemplate, list.IsOptional};
}

/// Makes the objects of one file. The tree comes first, with all behaviours; then fields are filled, as any of them may
/// refer to any object.
class ObjectReader final {
public:
    explicit ObjectReader(std::string_view fileName)
        : _fileName(fileName)
    {
    }

    /// Reports a fault in the text itself. Parts that are missing after it only follow from it, so nothing is said of
    /// them.
    void ReportFault(const std::string& fault)
    {
        if (!fault.empty())
            Report("{0}", fault);
        _isSilent = !fault.empty();
    }

    /// Has missing parts reported. Authors draw templates whole, but leave most of a scene to defaults.
    void ReportMissingParts() { _reportsMissingParts = true; }

    /// Makes a root, which sleeps until `Finish`. The answer is null when the file has none there.
    SceneObject* ReadRoot(const Json& data, Scene& scene, SceneObject* parent)
    {
        if (!data.is_object()) {
            Report("an object was expected");
            return nullptr;
        }
        SceneObject* copy = CopyTemplate(data, scene, parent);
        SceneObject& root = copy ? *copy : _lifecycle.AddAsleep("Object", parent, scene);
        _roots.push_back(&root);
        ReadInto(root, data, /*isNew=*/!copy, nullptr);
        return &root;
    }

    SceneObject& MakeRoot(const BehaviourClass& type, Scene& scene, SceneObject* parent)
    {
        SceneObject& root = _lifecycle.AddAsleep(std::string(ShortName(type.Name())), parent, scene);
        _roots.push_back(&root);
        AddBehaviour(root, type, nullptr, nullptr);
        return root;
    }

    std::shared_ptr<Asset> ReadRootAsset(const Json& data, const AssetClass& type)
    {
        if (!data.is_object())
            Report("fields were expected");
        return MakeAsset(type, &data, {nullptr, ShortName(type.Name())}, nullptr);
    }

    void Finish()
    {
        size_t prepared = 0;
        for (size_t filled = 0; filled < _works.size(); ++filled) {
            for (; prepared < _works.size(); ++prepared)
                Prepare(_works[prepared]);
            Fill(_works[filled]);
        }
        if (!_missingParts.empty() && !_hasFaults)
            Report("it lacks {0}", _missingParts);
        // Assets that an asset holds are loaded before the asset itself.
        for (auto work = _works.rbegin(); work != _works.rend(); ++work)
            if (work->Asset)
                Guarded([&] { work->Asset->OnLoaded(); });
        _lifecycle.Wake(_roots);
    }

private:
    /// A behaviour or an asset whose fields are to be filled.
    struct Work {
        Engine::Behaviour* Behaviour = nullptr;
        std::shared_ptr<Engine::Asset> Asset;
        const AssetClass* AssetType = nullptr;
        std::vector<Field> Fields;
        const Json* Data = nullptr; ///< The data is null when the file says nothing about it.
        bool IsNew = true; ///< This is false for a part of a template, which is complete.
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
        _hasFaults = true;
        if (!_isSilent)
            Log::Error("{0}: {1}", _fileName, Format(what, arguments...));
    }

    template <class T>
    std::optional<T> Read(const Json& value, const Place& place)
    {
        T read{};
        if (ReadValue(value, FieldTypeOf<T>(), &read))
            return read;
        Report("{0}: {1} is no {2}", place, value.dump(), TypeName<T>());
        return std::nullopt;
    }

    // --- The tree

    SceneObject* CopyTemplate(const Json& data, Scene& scene, SceneObject* parent)
    {
        const Json* path = Member(&data, "Template");
        if (!path)
            return nullptr;
        if (path->is_string())
            if (const SceneObject* original = _content.LoadTemplate(path->get<std::string>()))
                return &_lifecycle.CopyAsleep(*original, parent, scene);
        Report("{0}: there is no {1}", Place{nullptr, "Template", -1, parent}, path->dump());
        return nullptr;
    }

    /// Makes an object as the data says, or changes one that is there already.
    void ReadInto(SceneObject& object, const Json& data, bool isNew, const Work* madeFor)
    {
        if (const Json* name = Member(&data, "Name"))
            object.Name = Read<std::string>(*name, {nullptr, "Name", -1, &object}).value_or(object.Name);
        for (const auto& [key, value] : data.items()) {
            const Place place{nullptr, key, -1, &object};
            if (key == "Name" || key == "Template" || key == "Children")
                continue;
            if (!ReadProperty(object, key, value, place))
                ReadBehaviours(object, key, value, place, isNew, madeFor);
        }
        // Children come last: behaviours may have brought some of their own, which the file changes.
        if (const Json* children = Member(&data, "Children"))
            ReadChildren(object, *children, isNew, madeFor);
    }

    bool ReadProperty(SceneObject& object, std::string_view key, const Json& value, const Place& place)
    {
        if (key == "Position")
            object.SetLocalPosition(Read<Vector3>(value, place).value_or(object.LocalPosition()));
        else if (key == "Rotation")
            object.SetLocalRotation(Read<Quaternion>(value, place).value_or(object.LocalRotation()));
        else if (key == "Scale")
            object.SetLocalScale(Read<Vector3>(value, place).value_or(object.LocalScale()));
        else if (key == "Active")
            object.SetActive(Read<bool>(value, place).value_or(true));
        else if (key == "Tag")
            object.Tag = Read<std::string>(value, place).value_or(object.Tag);
        else if (key == "Layer")
            object.Layer = LayerNumber(Read<std::string>(value, place).value_or(LayerName(object.Layer)));
        else if (key == "Id")
            _ids.emplace(Read<std::string>(value, place).value_or(std::string()), &object);
        else
            return false;
        return true;
    }

    /// Reads a class with its fields, or with a list of them where the object has several of one class.
    void ReadBehaviours(SceneObject& object, std::string_view name, const Json& data, const Place& place, bool isNew,
                        const Work* madeFor)
    {
        const auto* entry = _classes.Find(name);
        if (!entry)
            return Report("{0}: there is no such class", place);
        std::vector<Behaviour*> present = object.Behaviours();
        std::erase_if(present, [&](const Behaviour* behaviour) { return behaviour->Class() != entry->Class; });
        const bool hasShortForm = _classes.FindLongForm(*entry->Class) != nullptr;
        const bool isList = data.is_array() && !(hasShortForm && !data.empty() && data[0].is_number());
        for (size_t i = 0; i < (isList ? data.size() : 1); ++i) {
            const Json& fields = isList ? data[i] : data;
            if (!fields.is_object() && !hasShortForm)
                Report("{0}: fields were expected", place);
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
        // Each of these children may be meant once. Further entries of the same name are new.
        std::vector<SceneObject*> present = object.Children();
        _drawn.insert(&object);
        for (const Json& data : children) {
            if (!data.is_object()) {
                Report("{0}: an object was expected", place);
                continue;
            }
            const Json* name = Member(&data, "Name");
            const auto known = std::ranges::find_if(
                present, [&](const SceneObject* child) { return name && name->is_string() && *name == child->Name; });
            if (known == present.end() || data.contains("Template")) {
                AddObject(data, {}, &object, madeFor);
            } else {
                ReadInto(**known, data, isNew, madeFor);
                present.erase(known);
            }
        }
    }

    /// Makes an object. Without a parent it is there to be copied.
    SceneObject& AddObject(const Json& data, const std::string& name, SceneObject* parent, const Work* madeFor)
    {
        Scene& scene = parent ? parent->Scene() : World::Current().TemplateScene();
        SceneObject* copy = CopyTemplate(data, scene, parent);
        SceneObject& object = copy ? *copy : _lifecycle.AddAsleep("Object", parent, scene);
        if (!name.empty())
            object.Name = name;
        _lifecycle.Wake({&object}); // The object is not active yet, as the roots still sleep.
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
        work.Fields = _classes.FieldsOf(behaviour);
        work.Data = data;
        work.IsNew = isNew;
        work.MadeFor = madeFor;
    }

    // --- References of fields

    void Prepare(const Work& work)
    {
        const Place place = work.Place();
        for (const Field& field : work.Fields)
            Prepare(field, DataFor(field, work.Data), {&place, field.Name}, work);
    }

    /// Gives lists their length, and makes the objects and assets that a field describes or that nobody speaks of.
    void Prepare(const Field& field, const Json* data, const Place& place, const Work& work)
    {
        const FieldType& type = *field.Type;
        switch (type.Kind) {
        case FieldKind::List: {
            const bool isGiven = data && data->is_array();
            const size_t given = isGiven ? data->size() : 0;
            const size_t count = std::max(work.IsNew ? field.Length : 0, isGiven ? given : type.Count(field.Member));
            if (type.Resize && count != type.Count(field.Member))
                type.Resize(field.Member, count);
            for (size_t i = 0; i < type.Count(field.Member); ++i)
                Prepare(ItemOf(field, i), i < given ? &(*data)[i] : nullptr, {&place, {}, static_cast<int>(i)}, work);
            break;
        }
        case FieldKind::Record:
            for (const Field& member : type.FieldsOf(field.Member))
                Prepare(member, DataFor(member, data), {&place, member.Name}, work);
            break;
        case FieldKind::Object:
        case FieldKind::Behaviour:
            if (data ? data->is_object() : work.IsNew && !field.IsOptional && !Referred(field))
                PrepareReference(field, data, place, work);
            break;
        case FieldKind::Asset:
            if (data ? data->is_object() : work.IsNew && !field.IsOptional && HasDefault(*type.AssetType))
                type.SetAsset(field.Member, MakeAsset(*type.AssetType, data, place, &work));
            break;
        default:
            break;
        }
    }

    /// Answers whether a field that nobody speaks of gets an asset. Plain data has such a default, but a picture is
    /// null.
    bool HasDefault(const AssetClass& type) const { return type.HasDefault && _classes.FindAsset(type); }

    static SceneObject* Referred(const Field& field)
    {
        if (field.Type->Kind == FieldKind::Object)
            return static_cast<Ref<SceneObject>*>(field.Member)->Get();
        const Behaviour* behaviour = field.Type->GetBehaviour(field.Member);
        return behaviour ? behaviour->Owner() : nullptr;
    }

    /// Finds the nearest object of this name below the parent that has what is wanted, or else the child of this name.
    static SceneObject* FindBelow(const SceneObject& parent, const std::string& name, const FieldType& type)
    {
        std::vector<SceneObject*> level = parent.Children();
        while (!level.empty()) {
            std::vector<SceneObject*> next;
            for (SceneObject* object : level) {
                const bool fits = type.Kind == FieldKind::Object
                    || std::ranges::any_of(object->Behaviours(),
                                           [&](const Behaviour* behaviour) { return type.Accepts(behaviour); });
                if (object->Name == name && fits)
                    return object;
                next.insert(next.end(), object->Children().begin(), object->Children().end());
            }
            level = std::move(next);
        }
        return parent.FindChild(name);
    }

    /// Prepares a reference, which gets its default when there is no data.
    void PrepareReference(const Field& field, const Json* data, const Place& place, const Work& work)
    {
        const FieldType& type = *field.Type;
        if (!work.Behaviour)
            return; // An asset has no place in the tree.
        const BehaviourClass* wanted = type.Kind == FieldKind::Behaviour ? _classes.FindUsable(type) : nullptr;
        if (!data && type.Kind == FieldKind::Behaviour && (!wanted || ReferToMaker(field, work)))
            return;
        if (!data && _works.size() > MAX_DEFAULTS)
            return;

        static const Json nothing = Json::object();
        SceneObject* parent = field.IsTemplate ? nullptr : work.Behaviour->Owner();
        SceneObject* object = Referred(field);
        if (!object && parent)
            object = FindBelow(*parent, place.ChildName(), type);
        if (!object && !data && _reportsMissingParts && work.Data && _drawn.contains(parent))
            _missingParts += (_missingParts.empty() ? "" : ", ") + place.ToString();
        if (!object)
            object = &AddObject(data ? *data : nothing, place.ChildName(), parent, &work);
        else if (data)
            ReadInto(*object, *data, work.IsNew, &work);

        if (!SetReference(field, *object, {}) && wanted)
            type.SetBehaviour(field.Member, &AddBehaviour(*object, *wanted, nullptr, &work));
    }

    /// Lets a part refer to the object that it was made for. A cell that knows its list means that very list; one that
    /// knows another cell has none.
    static bool ReferToMaker(const Field& field, const Work& work)
    {
        for (const Work* made = &work; made; made = made->MadeFor)
            if (made->Behaviour && field.Type->Accepts(made->Behaviour)) {
                if (made != &work)
                    field.Type->SetBehaviour(field.Member, made->Behaviour);
                return true;
            }
        return false;
    }

    /// Makes an asset, or its default when there is no data.
    std::shared_ptr<Asset> MakeAsset(const AssetClass& type, const Json* data, const Place& place, const Work* madeFor)
    {
        const Json* name = Member(data, "Class");
        const auto* entry =
            name && name->is_string() ? _classes.FindAsset(name->get<std::string>()) : _classes.FindAsset(type);
        if (!entry || !entry->Class->Create) {
            if (data)
                Report("{0}: {1} is no class of assets", place, name ? name->dump() : type.Name());
            return nullptr;
        }
        for (const Work* made = madeFor; made && !data; made = made->MadeFor)
            if (made->AssetType == entry->Class)
                return nullptr; // The next asset in a chain would be of the same class, so the chain ends here.

        Work& work = _works.emplace_back();
        work.Asset = entry->Class->Create();
        work.Asset->Name = place.ChildName();
        work.AssetType = entry->Class;
        work.Fields = entry->FieldsOf(*work.Asset);
        work.Data = data;
        work.MadeFor = madeFor;
        return work.Asset;
    }

    // --- Values

    void Fill(const Work& work)
    {
        if (!work.Data)
            return;
        const auto toFields = work.Behaviour ? _classes.FindLongForm(*work.Behaviour->Class()) : nullptr;
        const Json longForm = toFields ? toFields(*work.Behaviour, *work.Data) : Json();
        const Json& data = toFields ? longForm : *work.Data;
        if (data.is_object())
            Fill(work.Fields, data, work.Place(), work);
        else if (toFields)
            Report("{0}: {1} says nothing of it", work.Place(), data.dump());
    }

    void Fill(const std::vector<Field>& fields, const Json& data, const Place& outer, const Work& work)
    {
        for (const auto& [name, value] : data.items()) {
            const Place place{&outer, name};
            const auto field = std::ranges::find_if(fields, [&name = name](const Field& f) { return f.IsNamed(name); });
            if (field != fields.end())
                Fill(*field, value, place, work);
            else if (name == "Enabled" && work.Behaviour)
                work.Behaviour->SetEnabled(Read<bool>(value, place).value_or(true));
            else if (name != "Class" || !work.Asset)
                Report("{0}: there is no such field", place);
        }
    }

    void Fill(const Field& field, const Json& value, const Place& place, const Work& work)
    {
        const FieldType& type = *field.Type;
        switch (type.Kind) {
        case FieldKind::List:
            FillList(field, value, place, work);
            break;
        case FieldKind::Record:
            if (value.is_object())
                Fill(type.FieldsOf(field.Member), value, place, work);
            else
                Report("{0}: fields were expected", place);
            break;
        case FieldKind::Object:
        case FieldKind::Behaviour:
            FillReference(field, value, place, work);
            break;
        case FieldKind::Asset:
            FillAsset(field, value, place);
            break;
        default:
            if (!ReadValue(value, type, field.Member))
                Report("{0}: {1} is no {2}", place, value.dump(), ShortName(type.Name()));
        }
    }

    void FillList(const Field& field, const Json& value, const Place& place, const Work& work)
    {
        if (!value.is_array())
            return Report("{0}: a list was expected", place);
        const size_t count = field.Type->Count(field.Member);
        if (const size_t most = field.Length ? field.Length : count; value.size() > most)
            Report("{0}: {1} items were expected, not {2}", place, most, value.size());
        for (size_t i = 0; i < std::min(value.size(), count); ++i)
            Fill(ItemOf(field, i), value[i], {&place, {}, static_cast<int>(i)}, work);
    }

    void FillReference(const Field& field, const Json& value, const Place& place, const Work& work)
    {
        if (value.is_object())
            return; // These objects were made long ago.
        if (value.is_null())
            return Clear(field);
        if (value.is_string()) {
            const std::string text = value.get<std::string>();
            const size_t colon = std::min(text.rfind(':'), text.size());
            SceneObject* object = Find(std::string_view(text).substr(0, colon), field, work);
            if (object && SetReference(field, *object, std::string_view(text).substr(std::min(colon + 1, text.size()))))
                return;
        }
        Report("{0}: {1} leads to no {2}", place, value.dump(), ShortName(field.Type->Name()));
        // Users of the field find at least the default.
        PrepareReference(field, nullptr, place, work);
    }

    static void Clear(const Field& field)
    {
        if (field.Type->Kind == FieldKind::Object)
            *static_cast<Ref<SceneObject>*>(field.Member) = nullptr;
        else
            field.Type->SetBehaviour(field.Member, nullptr);
    }

    /// Refers to the object, or to the first of its behaviours that fits and is of the named class.
    static bool SetReference(const Field& field, SceneObject& object, std::string_view className)
    {
        if (field.Type->Kind == FieldKind::Object) {
            *static_cast<Ref<SceneObject>*>(field.Member) = object;
            return true;
        }
        return std::ranges::any_of(object.Behaviours(), [&](Behaviour* behaviour) {
            const std::string& name = behaviour->Class()->Name();
            return (className.empty() || className == name || className == ShortName(name))
                && field.Type->SetBehaviour(field.Member, behaviour);
        });
    }

    SceneObject* Find(std::string_view path, const Field& field, const Work& work)
    {
        if (path.starts_with('#')) {
            const auto found = _ids.find(std::string(path.substr(1)));
            return found == _ids.end() ? nullptr : found->second;
        }
        if (field.IsTemplate && !path.starts_with('.'))
            return _content.LoadTemplate(path);

        SceneObject* object = work.Behaviour ? work.Behaviour->Owner() : nullptr;
        const auto takeStep = [&path] {
            const std::string_view step = path.substr(0, path.find('/'));
            path.remove_prefix(std::min(step.size() + 1, path.size()));
            return step;
        };
        if (path.starts_with('/')) {
            takeStep();
            const auto root = std::ranges::find(_roots, takeStep(), &SceneObject::Name);
            object = root == _roots.end() ? nullptr : *root;
        }
        while (object && path.starts_with('.'))
            if (takeStep() == "..")
                object = object->Parent();
        return object && !path.empty() ? object->FindChild(path) : object;
    }

    void FillAsset(const Field& field, const Json& value, const Place& place)
    {
        if (value.is_object())
            return; // This asset was made long ago.
        std::shared_ptr<Asset> asset;
        if (value.is_string())
            asset = _content.Load(value.get<std::string>(), *field.Type->AssetType);
        if ((!asset && !value.is_null()) || !field.Type->SetAsset(field.Member, asset))
            Report("{0}: {1} is no {2}", place, value.dump(), ShortName(field.Type->Name()));
    }

    std::string_view _fileName;
    bool _isSilent = false;
    bool _hasFaults = false;
    bool _reportsMissingParts = false;
    std::string _missingParts; ///< The places of missing parts that behaviours need.
    Lifecycle& _lifecycle = Lifecycle::Current();
    BehaviourRegistry& _classes = World::Current().Classes();
    Content& _content = World::Current().Content();
    std::vector<SceneObject*> _roots;
    std::unordered_map<std::string, SceneObject*> _ids;
    std::unordered_set<const SceneObject*> _drawn; ///< The objects whose children the file describes.
    std::deque<Work> _works; ///< The pieces of work point at each other, so they must stay in place.
};

/// Gives the file's value to `read`, which tells the reader what to make of it.
template <class Read>
auto ReadFile(std::string_view json, std::string_view fileName, Read&& read)
{
    const JsonFile file = ReadJson(json);
    ObjectReader reader(fileName);
    reader.ReportFault(file.Fault);
    auto result = read(reader, file.Root);
    reader.Finish();
    return result;
}

} // namespace

SceneObject* ReadObject(std::string_view json, std::string_view fileName, SceneObject& parent)
{
    return ReadFile(json, fileName, [&](ObjectReader& reader, const Json& root) {
        reader.ReportMissingParts();
        return reader.ReadRoot(root, parent.Scene(), &parent);
    });
}

SceneObject* ReadObject(std::string_view json, std::string_view fileName, Scene& scene)
{
    return ReadFile(json, fileName, [&](ObjectReader& reader, const Json& root) {
        reader.ReportMissingParts();
        return reader.ReadRoot(root, scene, nullptr);
    });
}

void ReadScene(std::string_view json, std::string_view fileName, Scene& scene)
{
    ReadFile(json, fileName, [&](ObjectReader& reader, const Json& root) {
        if (!root.is_array())
            return reader.ReadRoot(root, scene, nullptr) != nullptr;
        for (const Json& object : root)
            reader.ReadRoot(object, scene, nullptr);
        return true;
    });
}

std::shared_ptr<Asset> ReadAsset(std::string_view json, std::string_view fileName, const AssetClass& type)
{
    return ReadFile(json, fileName,
                    [&](ObjectReader& reader, const Json& root) { return reader.ReadRootAsset(root, type); });
}

SceneObject& MakeDefault(const BehaviourClass& type, SceneObject* parent)
{
    ObjectReader reader(type.Name());
    SceneObject& object = reader.MakeRoot(type, parent ? parent->Scene() : World::Current().ActiveScene(), parent);
    reader.Finish();
    return object;
}

} // namespace Engine
