#include "engine/scene/FieldTypes.h"

#include <algorithm>

#include "engine/base/Utf.h"

namespace Engine {

std::string Field::NameInFiles() const
{
    return WithUpperFirst(Name.substr(std::min(Name.find_first_not_of('_'), Name.size())));
}

bool Field::IsNamed(std::string_view name) const
{
    if (Name == name)
        return true;
    // Files are read by this question, so it is answered without making the other name.
    const std::string_view bare = Name.substr(std::min(Name.find_first_not_of('_'), Name.size()));
    return bare.size() == name.size() && !bare.empty() && bare.substr(1) == name.substr(1)
        && (bare[0] >= 'a' && bare[0] <= 'z' ? static_cast<char>(bare[0] - 'a' + 'A') : bare[0]) == name[0];
}

} // namespace Engine
