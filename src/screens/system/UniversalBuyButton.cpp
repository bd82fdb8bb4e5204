/*
 * Writes a price and switches the two currency icons to match.
 */
#include "screens/system/UniversalBuyButton.h"

#include "engine/ui/Label.h"

using Shared::Messages::CurrencyType;

namespace UISystem {

void ShowCurrency(CurrencyType currency, Engine::SceneObject& silver, Engine::SceneObject& gold)
{
    // Past this check the two tests below exclude each other, so one icon goes on and the other
    // off.
    if (currency != CurrencyType::Silver && currency != CurrencyType::Gold)
        return;
    silver.SetActive(currency == CurrencyType::Silver);
    gold.SetActive(currency == CurrencyType::Gold);
}

void UniversalBuyButton::Setup(std::string_view price, CurrencyType currencyType)
{
    _price->SetText(price);
    ShowCurrency(currencyType, *_silverIcon, *_goldIcon);
}

} // namespace UISystem
