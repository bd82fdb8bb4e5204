#pragma once

#include <memory>
#include <optional>

#include "core/services/Forward.h"
#include "engine/ui/Image.h"
#include "model/entities/EntityType.h"
#include "ui/widgets/UIButton.h"

namespace UISystem {

/// Offers a booster for watching an advertisement.
class AdConsumableButton final : public Engine::Behaviour {
public:
    UIButton& Button() const { return *_button; }
    void SetIcon(std::shared_ptr<Engine::Sprite> icon) { _imgIcon->SetSprite(std::move(icon)); }

    FIELDS(FIELD(_imgIcon), FIELD(_button))

private:
    Engine::Ref<Engine::Image> _imgIcon;
    Engine::Ref<UIButton> _button;
};

/// Finds the booster that an advertisement gives now. There is none while the player has one for the first throw.
std::optional<Shared::Messages::Configs::ConsumableType> FindAdConsumable(Client::CoreLoop::CoreServices& services);

} // namespace UISystem
