#include "lane/control/PadWheel.h"

#include <algorithm>
#include <cmath>

#include "lane/control/TouchControl.h"

namespace Gameplay {

using Engine::Color;
using Engine::DrawMesh;
using Engine::DrawVertex;
using Engine::Rect;
using Engine::Vector2;

namespace {

/// Adds a stripe whose edges fade over a unit, so that they are smooth.
void AddRib(DrawMesh& mesh, const Rect& area, Color color)
{
    constexpr float EDGE = 1.5f;
    const Rect core{area.x + EDGE, area.y + EDGE, std::max(area.width - 2.0f * EDGE, 0.0f), area.height - 2.0f * EDGE};
    const float x[] = {area.x, core.x, core.Max().x, area.Max().x};
    const float y[] = {area.y, core.y, core.Max().y, area.Max().y};
    const auto corner = [&](size_t column, size_t row) {
        const bool isInside = column % 3 != 0 && row % 3 != 0;
        return DrawVertex{{x[column], y[row]}, {}, Engine::Color32(isInside ? color : color.WithAlpha(0.0f))};
    };
    for (size_t column = 0; column < 3; ++column)
        for (size_t row = 0; row < 3; ++row)
            mesh.AddQuad(corner(column, row), corner(column, row + 1), corner(column + 1, row + 1),
                         corner(column + 1, row));
}

} // namespace

void PadWheel::OnCreated()
{
    Graphic::OnCreated();
    _pad = Owner()->FindOnAncestors<TouchControl>();
}

void PadWheel::OnUpdate()
{
    if (!_pad || _pad->Progress().x == _progress)
        return;
    _progress = _pad->Progress().x;
    MarkShape();
    LightSigns();
}

void PadWheel::LightSigns() const
{
    constexpr float DIM = 0.35f;
    const auto light = [&](const Engine::Ref<Graphic>& sign, float turned) {
        if (sign)
            sign->SetAlpha(std::clamp(1.0f + turned, DIM, 1.0f));
    };
    light(_less, -_progress);
    light(_more, _progress);
}

void PadWheel::FillMeshes(std::vector<DrawMesh>& meshes)
{
    constexpr float RIB_DEGREES = 7.5f;
    constexpr float EDGE_DEGREES = 84.0f; ///< A rib beyond this angle is too thin to be seen.
    constexpr float RIB_WIDTH = 11.0f;
    constexpr float MARK_WIDTH = 14.0f;
    constexpr float MARK_HEIGHT = 10.0f; ///< How much higher the marked rib is than the others.
    constexpr float THINNEST_MARK = 6.0f;
    const Rect area = Rectangle().Area();
    const float radius = area.width * 0.5f;
    const Vector2 middle = area.Center();
    if (radius <= 0.0f)
        return;
    // The touched part of the wheel moves as far as the finger.
    const float way = _pad ? _progress * Engine::Rectangle::Of(*_pad->Owner()).Width() * 0.5f : 0.0f;
    const float turned = way / radius * Engine::RADIANS_TO_DEGREES;

    DrawMesh& mesh = meshes.emplace_back();
    const auto add = [&](float degrees, float width, float thinnest, float height, Engine::Color color) {
        const float radians = degrees * Engine::DEGREES_TO_RADIANS;
        const float seen = std::max(width * std::cos(radians), thinnest);
        AddRib(mesh, {middle.x + radius * std::sin(radians) - seen * 0.5f, middle.y - height * 0.5f, seen, height},
               color);
    };
    const int first = static_cast<int>(std::ceil((-EDGE_DEGREES - turned) / RIB_DEGREES));
    const int last = static_cast<int>(std::floor((EDGE_DEGREES - turned) / RIB_DEGREES));
    for (int rib = first; rib <= last; ++rib) {
        const float degrees = static_cast<float>(rib) * RIB_DEGREES + turned;
        if (rib != 0)
            add(degrees, RIB_WIDTH, 0.0f, area.height,
                _ribColor.WithAlpha(std::cos(degrees * Engine::DEGREES_TO_RADIANS)));
    }
    add(std::clamp(turned, -EDGE_DEGREES, EDGE_DEGREES), MARK_WIDTH, THINNEST_MARK, area.height + MARK_HEIGHT,
        _markColor);
}

} // namespace Gameplay
