#include "ui/windows/TextMeshLinkHandler.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"

namespace UISystem {

void TextMeshLinkHandler::OnPointerClick(Engine::PointerEvent& event)
{
    Engine::Label* label = _textComponent ? _textComponent.Get() : Owner()->FindBehaviour<Engine::Label>();
    if (!label)
        return;
    if (const auto link = label->LinkAt(event.Position, event.PressCamera.Get()))
        OnLinkClick(*link);
}

} // namespace UISystem
