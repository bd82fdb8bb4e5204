// Prints how every class travels, to hold against a server. Columns, parted by tabs: class; family or -; its code there or
// -; map or array; whether a reader makes the object first or last; members in the order in which they are written.

#include <cstdio>
#include <string>

#include "wire/Registry.h"

namespace {

void Print(const Wire::RecordType& record, const std::string& family, const std::string& code)
{
    std::string members;
    for (const Wire::Member& member : record.Members) {
        if (!members.empty())
            members += ',';
        members.append(member.Name).append(":").append(Wire::KindName(*member.Type));
    }
    std::printf("%s\t%s\t%s\t%s\t%s\t%s\n", Wire::ShortName(record).c_str(), family.c_str(), code.c_str(),
                record.ByIndex ? "array" : "map", record.BuiltLast ? "last" : "first", members.c_str());
}

} // namespace

int main()
{
    const Wire::Registry& registry = Wire::Registry::Instance();
    for (const Wire::RecordType* record : registry.Records()) {
        bool coded = false;
        for (const Wire::RecordType* family : registry.Families()) {
            if (const auto* found = family->FindCase(*record->Class)) {
                Print(*record, Wire::ShortName(*family), std::to_string(found->Code));
                coded = true;
            }
        }
        if (!coded)
            Print(*record, "-", "-");
    }
}
