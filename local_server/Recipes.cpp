/*
 * Turns a short recipe into full JSON by walking it recursively with a stack of variables. Write
 * sends a value on by its shape. Repeat pushes one variable, steps its Place through the values
 * and calls itself for the next, until the innermost call writes one copy of the object. Text,
 * Rise and From read the current Place of the variables on the stack. The stack belongs to one
 * call of Expand, so nothing is kept between recipes.
 */
#include "local_server/Recipes.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <sstream>
#include <stdexcept>

namespace LocalServer {
namespace {

constexpr const char* REPEAT = "$repeat";
constexpr const char* RISE = "$rise";
constexpr const char* FROM = "$from";

/// A repeated name, or several names whose values come together.
struct Variable {
    std::vector<std::string> Names;
    Json Values;
    size_t Place = 0;

    const Json& Value(size_t name) const { return Names.size() == 1 ? Values[Place] : Values[Place].at(name); }
};
using Variables = std::vector<Variable>;

std::vector<std::string> Words(const std::string& text)
{
    std::istringstream stream(text);
    return {std::istream_iterator<std::string>(stream), {}};
}

// [1, 3] gives 1, 2 and 3, and [3, 1] gives no value, so its object is not written at all.
Json ValuesOf(const Json& written)
{
    if (written.size() != 2 || !written[0].is_number_integer() || !written[1].is_number_integer())
        return written;
    Json values = Json::array();
    for (int value = written[0]; value <= written[1]; ++value)
        values.push_back(value);
    return values;
}

Json Text(std::string text, const Variables& variables)
{
    for (const Variable& variable : variables) {
        for (size_t name = 0; name < variable.Names.size(); ++name) {
            const std::string mark = "{" + variable.Names[name] + "}";
            const Json& value = variable.Value(name);
            // A text that is nothing but the mark takes over the value with its type: "{room}"
            // becomes the number 3, while "room_{room}" becomes the text "room_3".
            if (text == mark)
                return value;
            const std::string written = value.is_string() ? value.get<std::string>() : value.dump();
            // The search goes on behind the inserted text, so a value that holds its own mark does
            // not loop forever.
            for (size_t at = text.find(mark); at != std::string::npos; at = text.find(mark, at + written.size()))
                text.replace(at, mark.size(), written);
        }
    }
    return text;
}

Json Write(const Json& recipe, Variables& variables);

/// Finds the variable that a number depends on, and the place of its name.
std::pair<const Variable&, size_t> Named(const Json& written, const Variables& variables)
{
    for (const Variable& variable : variables)
        if (const auto name = std::ranges::find(variable.Names, written[1].get<std::string>());
            name != variable.Names.end())
            return {variable, static_cast<size_t>(name - variable.Names.begin())};
    throw std::runtime_error("A number depends on an unknown variable: " + written.dump());
}

Json From(const Json& written, Variables& variables)
{
    const auto [variable, name] = Named(written, variables);
    return variable.Value(name) >= written.at(2) ? Write(written.at(3), variables) : Json(0);
}

Json Rise(const Json& written, Variables& variables)
{
    const Json from = Write(written.at(2), variables);
    const Json to = Write(written.at(3), variables);
    // Looked up after both ends are written, because a repetition inside them can grow the vector
    // and move the variable.
    const Variable& variable = Named(written, variables).first;
    // The place counts, not the value. Twelve values make 11 steps, so from 100 to 1200 the second
    // one gives 100 + 1100 / 11 = 200. A single value gives the first end, and the lower bound
    // keeps it from dividing by zero.
    const double steps = std::max<double>(1.0, static_cast<double>(variable.Values.size()) - 1.0);
    const double part = static_cast<double>(variable.Place) / steps;
    const double value = from.get<double>() + (to.get<double>() - from.get<double>()) * part;
    return from.is_number_integer() && to.is_number_integer() ? Json(std::llround(value)) : Json(value);
}

void Repeat(const Json& recipe, Json::const_iterator next, Json::const_iterator end, Variables& variables, Json& list)
{
    if (next == end) {
        Json once = recipe;
        once.erase(REPEAT);
        list.push_back(Write(once, variables));
        return;
    }
    const size_t mine = variables.size();
    // The values may name variables of the repetitions around this one.
    const Json values = Write(next.value(), variables);
    variables.push_back({Words(next.key()), ValuesOf(values)});
    const size_t count = variables[mine].Values.size();
    for (size_t place = 0; place < count; ++place) {
        // Reached by index, since the deeper calls push onto the vector and may move its elements.
        variables[mine].Place = place;
        Repeat(recipe, std::next(next), end, variables, list);
    }
    variables.pop_back();
}

Json Write(const Json& recipe, Variables& variables)
{
    if (recipe.is_string())
        return Text(recipe, variables);
    if (recipe.is_object()) {
        Json object = Json::object();
        for (const auto& [name, value] : recipe.items())
            object[Text(name, variables).get<std::string>()] = Write(value, variables);
        return object;
    }
    if (!recipe.is_array())
        return recipe;
    if (recipe.size() == 4 && recipe[0] == RISE)
        return Rise(recipe, variables);
    if (recipe.size() == 4 && recipe[0] == FROM)
        return From(recipe, variables);
    Json list = Json::array();
    for (const Json& element : recipe) {
        // Only an element of a list is repeated: its copies go into this same list, between its
        // neighbours.
        if (element.is_object() && element.contains(REPEAT))
            Repeat(element, element[REPEAT].cbegin(), element[REPEAT].cend(), variables, list);
        else
            list.push_back(Write(element, variables));
    }
    return list;
}

} // namespace

Json Expand(const Json& recipe)
{
    Variables variables;
    return Write(recipe, variables);
}

std::string ExpandText(std::string file)
{
    // The word is looked for without parsing, so a file without it may hold anything. A file with
    // it loses its comments and layout, and throws if it cannot be parsed.
    if (file.find(std::string("\"") + REPEAT + "\"") == std::string::npos)
        return file;
    return Expand(Json::parse(file, nullptr, /*allow_exceptions=*/true, /*ignore_comments=*/true)).dump();
}

} // namespace LocalServer
