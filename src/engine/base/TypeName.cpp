#include "engine/base/TypeName.h"

#include <cstdlib>
#include <cxxabi.h>
#include <memory>
#include <mutex>
#include <typeindex>
#include <unordered_map>

namespace Engine {

namespace {

void ReplaceAll(std::string& text, std::string_view from, std::string_view to)
{
    for (size_t place = text.find(from); place != std::string::npos; place = text.find(from, place + to.size()))
        text.replace(place, from.size(), to);
}

std::string Dotted(std::string name)
{
    for (const std::string_view unnamed : {"{anonymous}::", "(anonymous namespace)::"})
        ReplaceAll(name, unnamed, "");
    ReplaceAll(name, "::", ".");
    return name;
}

/// Gives what the compiler writes between the '=' behind this parameter's name and the end of the list of parameters.
std::string_view ParameterIn(std::string_view signature, std::string_view parameter)
{
    const size_t start = signature.find(parameter) + parameter.size();
    size_t end = signature.rfind(']');
    // GCC also explains at the end what `std::string_view` is.
    if (const size_t next = signature.rfind("; std::"); next != std::string_view::npos && next > start)
        end = next;
    return signature.substr(start, end - start);
}

} // namespace

std::string Detail::TypeNameFromSignature(std::string_view signature, const std::string* outer)
{
    std::string name = Dotted(std::string(ParameterIn(signature, "T = ")));
    // Classes derived from the nested one inherit its `DeclaredIn` but live elsewhere.
    if (outer) {
        std::string prefix = *outer + '.';
        ReplaceAll(prefix, "+", ".");
        if (name.starts_with(prefix))
            name.replace(0, prefix.size(), *outer + '+');
    }
    return name;
}

const std::string& Detail::TypeNameFromInfo(const std::type_info& type)
{
    static std::mutex mutex;
    static std::unordered_map<std::type_index, std::string> names;
    const std::lock_guard lock(mutex);
    std::string& name = names[type];
    if (name.empty()) {
        int status = 0;
        const std::unique_ptr<char, decltype(&std::free)> readable(
            abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), &std::free);
        name = Dotted(readable ? readable.get() : type.name());
    }
    return name;
}

std::string_view Detail::NameInSignature(std::string_view signature, size_t place)
{
    // GCC writes "... VALUES = {A::B::First, A::B::Second, (A::B)2}", and Clang "<...>". The last one has no name.
    std::string_view list = ParameterIn(signature, "VALUES = ");
    list = list.substr(1, list.size() - 2);
    for (; place > 0; --place) {
        const size_t comma = list.find(", ");
        if (comma == std::string_view::npos)
            return {};
        list.remove_prefix(comma + 2);
    }
    const std::string_view value = list.substr(0, list.find(", "));
    const std::string_view name = value.substr(value.find_last_of(":)") + 1);
    return name.find_first_of("-0123456789") == 0 ? std::string_view() : name;
}

std::string_view ShortName(std::string_view fullName)
{
    // A template's arguments have dots of their own.
    const size_t place = fullName.substr(0, fullName.find('<')).find_last_of(".+");
    return place == std::string_view::npos ? fullName : fullName.substr(place + 1);
}

} // namespace Engine
