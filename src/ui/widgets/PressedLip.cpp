#include "ui/widgets/PressedLip.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "engine/ui/Box.h"
#include "engine/ui/CanvasGroup.h"

using Engine::BoxShadow;

namespace UISystem {

namespace {

constexpr float LEFT_OF_LIP = 3.0f; ///< The part of the lip that is left in the deepest place.

/// Gives the height of the sharp shadow at a button's foot, inside it or below.
float LipOf(const Engine::Box& box)
{
    const Engine::BoxStyle style = box.Look() ? box.Style().Over(box.Look()->Style) : box.Style();
    float lip = 0.0f;
    for (const BoxShadow& shadow : style.Shadows)
        if (shadow.Blur <= 0.0f)
            lip = std::max(lip, shadow.Inside ? -shadow.Y : shadow.Y);
    return lip;
}

} // namespace

void PressedLip::OnEnabled()
{
    const auto* box = Owner()->FindBehaviour<Engine::Box>();
    _depth = box ? std::max(LipOf(*box) - LEFT_OF_LIP, 0.0f) : 0.0f;
    if (_depth > 0.0f)
        Owner()->GetOrAddBehaviour<Engine::CanvasGroup>().SetShift({0.0f, -_depth});
    GraphicEffect::OnEnabled();
}

void PressedLip::OnDisabled()
{
    if (auto* group = Owner()->FindBehaviour<Engine::CanvasGroup>())
        group->SetShift({});
    GraphicEffect::OnDisabled();
}

void PressedLip::ChangeMesh(Engine::DrawMesh& mesh, const Engine::Rect& /*area*/)
{
    if (!mesh.Box || _depth <= 0.0f)
        return;
    // The foot of the button stays on the ground.
    auto box = std::make_shared<Engine::DrawBox>(*mesh.Box);
    const auto inside = static_cast<size_t>(box->Counts.y);
    for (size_t i = 0; i < static_cast<size_t>(box->Counts.z); ++i) {
        Engine::Vector4& place = box->Shadows[i].Place;
        if (i < inside && place.y >= _depth) {
            place.y -= _depth;
            box->Area.y += _depth;
            box->Area.w -= _depth;
        } else if (i >= inside && place.y < 0.0f) {
            place.y = std::min(place.y + _depth, 0.0f);
        }
    }
    mesh.Box = std::move(box);
}

} // namespace UISystem
