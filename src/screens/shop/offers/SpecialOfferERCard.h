#pragma once

#include <string>

#include "engine/scene/Fields.h"

namespace Engine {
class Image;
}
namespace Shared::Messages::Entities::Templates {
struct IEntityTemplate;
}

namespace UISystem {

/// Shows the ball or the gear of an offer that was made for the player.
class SpecialOfferERCard final : public Engine::Behaviour {
public:
    /// Shows the item. Without a picture the card is blank.
    void Setup(const Shared::Messages::Entities::Templates::IEntityTemplate& itemTemplate, const std::string& iconPath);

    FIELDS(FIELD(_background), FIELD(_itmIcon), FIELD(_ballIcon), FIELD(_ballIconParent))

private:
    Engine::Ref<Engine::Image> _background;
    Engine::Ref<Engine::Image> _itmIcon;
    Engine::Ref<Engine::Image> _ballIcon;
    Engine::Ref<Engine::SceneObject> _ballIconParent;
};

} // namespace UISystem
