#include "foundation/utilities/Extensions.h"

#include <algorithm>
#include <stdexcept>

#include "engine/base/Format.h"
#include "engine/base/Number.h"

Engine::Color ColorExtensions::ParseColor(std::string_view aCol)
{
    Engine::Color color;
    float* const components[] = {&color.r, &color.g, &color.b, &color.a};
    size_t i = 0;
    for (size_t from = 0; from <= aCol.size(); ++i) {
        const size_t to = std::min(aCol.find(',', from), aCol.size());
        const std::optional<float> value = Engine::ParseFloat(aCol.substr(from, to - from));
        if (!value || i == std::size(components))
            throw std::invalid_argument(Engine::Format("{0} is no colour", aCol));
        *components[i] = *value;
        from = to + 1;
    }
    return color;
}
