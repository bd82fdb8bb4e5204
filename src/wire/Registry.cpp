/*
 * Fills the tables of all records once, finds them by class, and describes them as text. The first
 * request for the registry runs every row's registration and then indexes the classes, with roots
 * of families and creatable records in separate lists. The text functions read the finished tables
 * to name classes and kinds and to list how each record travels.
 */
#include "wire/Registry.h"

#include "engine/base/Format.h"
#include "wire/families/Families.h"

namespace Wire {

const Registry& Registry::Instance()
{
    // The language runs this once, even when several threads come first together. A row's Register
    // must not ask for the instance, since entering the initialization again from within is
    // undefined.
    static const Registry registry;
    return registry;
}

// As this is noexcept, an exception during registration, such as AddCase's for a code taken twice,
// ends the program.
Registry::Registry() noexcept
{
    for (const Rows& rows : AllFamilies()) {
        for (const Row& row : rows) {
            // Registering comes first, because the descriptions are empty before it and the lines
            // below read Class and Create from them.
            row.Register(row.Code);
            // Many rows share a root, but only the first insertion succeeds, so it is listed once.
            // Both lists use the same index, so a class enters only the one where it is met first.
            if (row.Root && _recordOfClass.emplace(*row.Root->Class, row.Root).second)
                _families.push_back(row.Root);
            if (row.Type->Create && _recordOfClass.emplace(*row.Type->Class, row.Type).second)
                _records.push_back(row.Type);
        }
    }
}

const RecordType* Registry::FindRecord(const std::type_info& type) const
{
    const auto found = _recordOfClass.find(type);
    return found == _recordOfClass.end() ? nullptr : found->second;
}

std::string ShortName(const RecordType& record)
{
    // The name of the outermost class begins after the last dot; the classes inside it follow behind plus signs.
    const std::string& fullName = *record.FullName;
    // Dots within template arguments must not count, so the search for the last dot starts at the
    // '<'. "Shared.Box<Engine.Text>" becomes "Box<string>", and "Shared.Quest+Line" becomes
    // "Quest::Line".
    const size_t arguments = fullName.find('<');
    const size_t dot = fullName.rfind('.', arguments);
    std::string name = dot == std::string::npos ? fullName : fullName.substr(dot + 1);
    for (size_t plus = name.find('+'); plus != std::string::npos; plus = name.find('+'))
        name.replace(plus, 1, "::");
    if (const size_t text = name.find("Engine.Text"); text != std::string::npos)
        name.replace(text, std::string_view("Engine.Text").size(), "string");
    return name;
}

// Containers are spelled out recursively: a map from U32 to lists of texts gives
// "dict(u32;list(str))". Records give only their name and not their members, so a class that
// contains itself does not recurse forever.
std::string KindName(const ValueType& type)
{
    const auto of = [](const char* outer, const std::string& inner) { return outer + ('(' + inner + ')'); };
    switch (type.Kind) {
    case Kind::Bool:
        return "bool";
    case Kind::U8:
        return "u8";
    case Kind::U16:
        return "u16";
    case Kind::U32:
        return "u32";
    case Kind::U64:
        return "u64";
    case Kind::I32:
        return "i32";
    case Kind::I64:
        return "i64";
    case Kind::F32:
        return "f32";
    case Kind::F64:
        return "f64";
    case Kind::Enum:
        return "enum";
    case Kind::Enum8:
        return "enum8";
    case Kind::Text:
        return "str";
    case Kind::Bytes:
        return "bin";
    case Kind::Date:
        return "date";
    case Kind::Span:
        return "span";
    case Kind::Guid:
        return "guid";
    case Kind::Record:
    case Kind::Pointer:
        // ShortName reads FullName without a check, so a class that was not registered must be
        // caught here.
        if (!type.Record->FullName)
            return "obj(?)";
        return of(type.Record->IsFamily() ? "union" : "obj", ShortName(*type.Record));
    case Kind::Optional:
        return of("opt", KindName(*type.Element));
    case Kind::List:
        return of("list", KindName(*type.Element));
    case Kind::Set:
        return of("set", KindName(*type.Element));
    case Kind::Queue:
        return of("queue", KindName(*type.Element));
    case Kind::Map:
        return of("dict", KindName(*type.Key) + ';' + KindName(*type.Element));
    }
    return {};
}

std::vector<std::string> FormatLines()
{
    std::vector<std::string> lines;
    for (const RecordType* record : Registry::Instance().Records()) {
        std::string members;
        for (const Member& member : record->Members) {
            if (!members.empty())
                members += ',';
            members.append(member.Name).append(":").append(KindName(*member.Type));
        }
        const auto add = [&](const std::string& family, const std::string& code) {
            lines.push_back(Engine::Format("{0}\t{1}\t{2}\t{3}\t{4}\t{5}", ShortName(*record), family, code,
                                           record->ByIndex ? "array" : "map", record->BuiltLast ? "last" : "first",
                                           members));
        };
        // A record gets one line for each family that knows it. If the count has not grown, it
        // belongs to none and gets a single line with dashes, such as Quest, -, -, map, first,
        // Id:u32 with tabs between the fields.
        const size_t before = lines.size();
        for (const RecordType* family : Registry::Instance().Families())
            if (const RecordType::Case* found = family->FindCase(*record->Class))
                add(ShortName(*family), std::to_string(found->Code));
        if (lines.size() == before)
            add("-", "-");
    }
    return lines;
}

} // namespace Wire
