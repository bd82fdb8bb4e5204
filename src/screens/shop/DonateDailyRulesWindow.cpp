/*
 * Fills a rules window with two localized texts, both built with the number of days from
 * DonateDailyConfig.
 */
#include "screens/shop/DonateDailyRulesWindow.h"

#include "core/data/ConfigLocator.h"
#include "core/data/Localization.h"
#include "engine/ui/Label.h"
#include "model/events/DonateDaily.h"
#include "ui/widgets/UIButton.h"

using Client::Localization;
using Orvel::Vesk::Serializer::Prototypes::Messages::DonateDaily::DonateDailyConfig;

namespace UISystem {

void DonateDailyRulesWindowController::OnWindowDidShow()
{
    DonateDailyRulesWindowView& view = *LocalView();
    // The close buttons are set up before the config is checked, so the window can be left even
    // when there is none and the labels keep the text they had.
    CloseWith({view.BtnClose, view.BtnCloseBack});
    const auto config = Client::ConfigLocator::GetTypedConfig<DonateDailyConfig>();
    if (!config)
        return;
    view.LblEnjoy->SetText(Localization::Format("PaidCalendarRulesEnjoy", config->DaysLength));
    view.LblExtention->SetText(Localization::Format("PaidCalendarRulesProlongation", config->DaysLength));
}

} // namespace UISystem
