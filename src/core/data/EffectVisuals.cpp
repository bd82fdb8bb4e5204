/*
 * Answers which tint or flying-item settings belong to a type, by searching the configured tables.
 */
#include "core/data/EffectVisuals.h"

#include "model/Lookups.h"

using Shared::Messages::FindBy;

namespace Client {

HSVSettings VisualHSVConfig::GetHSVSettingForButton(HSVButtonType type) const
{
    const HSVButtonData* data = FindBy(_buttonData, &HSVButtonData::Type, type);
    // The Range of 0 given here differs from HSVSettings::Default, which has 0.1.
    return data ? data->Settings : HSVSettings();
}
HSVSettings VisualHSVConfig::GetHSVSettingForTower(HSVTowerType type) const
{
    const HSVTowerData* data = FindBy(_towerData, &HSVTowerData::Type, type);
    return data ? data->Settings : HSVSettings();
}

VisualItemFlowConfig::FlowTypeData VisualItemFlowConfig::DataFor(FlowType type) const
{
    const FlowTypeData* data = FindBy(_flowData, &FlowTypeData::Type, type);
    // Without an entry there is no material, the texture sheet is used, and it runs one cycle.
    return data ? *data : FlowTypeData();
}

} // namespace Client
