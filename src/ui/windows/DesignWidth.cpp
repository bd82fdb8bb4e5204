#include "ui/windows/DesignWidth.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"

using namespace Engine;

namespace UISystem {

void DesignWidth::Fit()
{
    Rectangle& rectangle = Rectangle::Of(*Owner());
    const Rectangle* parent = rectangle.Parent();
    if (!parent || parent->Width() <= 0.0f || _width <= 0.0f)
        return;
    const Vector2 room = parent->Size();
    const float scale = std::min(room.x / _width, 1.0f);
    Owner()->SetLocalScale({scale, scale, 1.0f});
    // Between the parent's corners, it hears of each change of the parent's size.
    rectangle.SetAnchors({0.0f, 0.0f}, {1.0f, 1.0f});
    rectangle.SetSizeDelta(room / scale - room);
}

} // namespace UISystem
