#include "screens/system/UniversalBuyButton.h"

#include "engine/ui/Label.h"

using Shared::Messages::CurrencyType;

namespace UISystem {

void UniversalBuyButton::Setup(std::string_view price, CurrencyType currencyType)
{
    _price->SetText(price);
    if (currencyType != CurrencyType::Silver && currencyType != CurrencyType::Gold)
        return;
    _silverIcon->SetActive(currencyType == CurrencyType::Silver);
    _goldIcon->SetActive(currencyType == CurrencyType::Gold);
}

} // namespace UISystem
