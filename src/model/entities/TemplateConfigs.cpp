/*
 * Indexes the boosters, not the packs, by type; a changed list needs another call.
 */
#include "model/entities/TemplateConfigs.h"

namespace Shared::Messages::Configs {

void ConsumableBoostersConfig::BuildIndex()
{
    BoostersByType = IndexBy(ConsumableTemplates, &Entities::Templates::ConsumableBoosterTemplate::ConsumableType);
}

} // namespace Shared::Messages::Configs
