#include "foundation/utilities/Extensions.h"

#include <stdexcept>

#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/base/Split.h"

Engine::Color ColorExtensions::ParseColor(std::string_view aCol)
{
    Engine::Color color;
    float* const components[] = {&color.r, &color.g, &color.b, &color.a};
    const std::vector<std::string_view> pieces = Engine::Split(aCol, ',');
    for (size_t i = 0; i < pieces.size(); ++i) {
        const std::optional<float> value = Engine::ParseFloat(pieces[i]);
        if (!value || i == std::size(components))
            throw std::invalid_argument(Engine::Format("{0} is no colour", aCol));
        *components[i] = *value;
    }
    return color;
}
