#pragma once

#include <string_view>

#include "engine/scene/Fields.h"
#include "model/shop/CurrencyType.h"

namespace Engine {
class Label;
}

namespace UISystem {

class UIButton;

/// Shows the picture of one of the two currencies. Without a currency the pictures stay as they are.
void ShowCurrency(Shared::Messages::CurrencyType currency, Engine::SceneObject& silver, Engine::SceneObject& gold);

/// A button with a price and the picture of the currency that pays it.
class UniversalBuyButton final : public Engine::Behaviour {
public:
    Engine::Ref<UISystem::UIButton> UIButton; ///< Whoever sells something listens to this button.

    /// Sets the price and its currency. Without a currency the picture stays as it is.
    void Setup(std::string_view price, Shared::Messages::CurrencyType currencyType);

    FIELDS(FIELD(UIButton), FIELD(_price), FIELD(_silverIcon), FIELD(_goldIcon))

private:
    Engine::Ref<Engine::Label> _price;
    Engine::Ref<Engine::SceneObject> _silverIcon;
    Engine::Ref<Engine::SceneObject> _goldIcon;
};

} // namespace UISystem
