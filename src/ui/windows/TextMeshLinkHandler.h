#pragma once

#include <string>

#include "engine/base/Action.h"
#include "engine/scene/Fields.h"
#include "engine/ui/PointerEvents.h"

namespace Engine {
class Label;
}

namespace UISystem {

/// Tells which link of the label on its object was tapped.
class TextMeshLinkHandler final : public Engine::Behaviour, public Engine::IPointerClick {
public:
    Engine::Action<const std::string&> OnLinkClick; ///< Tells the link's id.

    void OnPointerClick(Engine::PointerEvent& event) override;

    FIELDS(OPTIONAL(_textComponent))

private:
    Engine::Ref<Engine::Label> _textComponent;
};

} // namespace UISystem
