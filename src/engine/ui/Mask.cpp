/*
 * Enters a mask in its object's rectangle while it runs, and reports each change to the user
 * interface.
 */
#include "engine/ui/Mask.h"

#include "engine/ui/Rectangle.h"
#include "engine/ui/UserInterface.h"

namespace Engine {

void Mask::OnEnabled()
{
    Rectangle::Of(*Owner()).Parts.Mask = this;
    UserInterface::OnStructureChanged();
}

void Mask::OnDisabled()
{
    Rectangle::Of(*Owner()).Parts.Mask = nullptr;
    UserInterface::OnStructureChanged();
}

} // namespace Engine
