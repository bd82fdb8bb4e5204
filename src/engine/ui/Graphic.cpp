#include "engine/ui/Graphic.h"

#include <algorithm>

#include "engine/ui/Canvas.h"
#include "engine/ui/DrawOrder.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/UserInterface.h"

namespace Engine {

namespace {

/// Answers whether there is a canvas above a running graphic. The rectangles above know theirs, which is much cheaper
/// than to look through all behaviours.
bool IsOnCanvas(SceneObject* object)
{
    for (; object; object = object->Parent())
        if (const Rectangle* rectangle = Rectangle::Find(*object); rectangle && rectangle->Parts.Canvas)
            return true;
    return false;
}

} // namespace

void Graphic::SetColor(Engine::Color color)
{
    _color = color;
    OnColorChanged();
}

Engine::Canvas* Graphic::Canvas() const { return Canvas::Of(*Owner()); }

void Graphic::MarkShape()
{
    _hasOldMeshes = true;
    if (!IsRunning())
        for (DrawMesh& mesh : _meshes) // The meshes are only made anew when the graphic is seen again.
            mesh.Texture = nullptr;
}

void Graphic::UpdateMeshes()
{
    _hasOldMeshes = false;
    _meshes.clear();
    ++UserInterface::Current().CountWork().Meshes;
    FillMeshes(_meshes);
    const Engine::Rectangle& rectangle = Rectangle();
    for (GraphicEffect* effect : rectangle.Parts.Effects)
        for (DrawMesh& mesh : _meshes)
            effect->ChangeMesh(mesh, rectangle.Area());
    OnMeshesMade();
}

void Graphic::OnCreated() { Rectangle(); }

void Graphic::OnEnabled()
{
    // The graphics are listed in the order in which they stand on the object, whichever was switched on first.
    std::vector<Graphic*>& graphics = Rectangle().Parts.Graphics;
    graphics.clear();
    for (Behaviour* behaviour : Owner()->Behaviours())
        if (auto* graphic = dynamic_cast<Graphic*>(behaviour); graphic && graphic->IsRunning())
            graphics.push_back(graphic);
    UpdateStanding();
    MarkShape();
    UserInterface::OnStructureChanged();
}

void Graphic::OnDisabled()
{
    std::erase(Rectangle().Parts.Graphics, this);
    UpdateStanding();
    UserInterface::OnStructureChanged();
}

void Graphic::OnParentChanged() { UpdateStanding(); }

void Graphic::UpdateStanding()
{
    const bool isLoose = IsRunning() && !IsOnCanvas(Owner());
    if (isLoose == _isLoose)
        return;
    _isLoose = isLoose;
    DrawOrder& order = UserInterface::Current().Order();
    if (isLoose)
        order.AddLoose(*this);
    else
        order.RemoveLoose(*this);
}

void Graphic::OnAnimated()
{
    OnColorChanged();
    MarkShape();
}

} // namespace Engine
