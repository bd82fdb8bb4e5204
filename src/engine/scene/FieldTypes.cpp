#include "engine/scene/FieldTypes.h"

#include <algorithm>

#include "engine/base/Utf.h"

namespace Engine {

std::string Field::NameInFiles() const
{
    return WithUpperFirst(Name.substr(std::min(Name.find_first_not_of('_'), Name.size())));
}

} // namespace Engine
