/*
 * Turns the ids of equipped gear and racked balls into totals that are published as bindable
 * values. UpdateStats makes one pass over each list: ForEachParam resolves an id to an owned item,
 * then to its template, then to the parameters of its level, and a lambda adds these up. Each call
 * computes the sums afresh and replaces all the values, including a speed set through
 * SetPlayerSpeed.
 */
#include "core/data/PlayerItemStats.h"

#include <algorithm>

#include "core/data/EntityTemplatesHolder.h"
#include "core/data/constants/Stats.h"
#include "model/entities/Entities.h"
#include "model/entities/Templates.h"

using namespace Shared::Messages::Entities;
using namespace Shared::Messages::Entities::Templates;

namespace Client {
namespace {

/// Visits the parameters of each owned item at its level, if they are of class Param.
template <class Param, class Function>
void ForEachParam(const Engine::List<Engine::Text>& ids,
                  const Shared::Messages::Models::PlayerSharedInventory& inventory,
                  const EntityTemplatesHolder& templates, const Function& function)
{
    // Ids are not checked for duplicates, so an id that is listed twice counts twice.
    for (const Engine::Text& id : ids) {
        const auto item = std::dynamic_pointer_cast<BaseParametrizedEntity>(inventory.GetArsenalItem(id));
        // The template is looked up only for a found item, because the call dereferences it.
        const auto itemTemplate = item ? templates.GetTemplateOf(*item) : nullptr;
        if (!itemTemplate)
            continue;
        // The cast also yields null when GetParams returns null, so one test covers both an
        // unknown level and parameters of another class.
        if (const auto* param = dynamic_cast<const Param*>(item->GetParams(*itemTemplate)))
            function(*param);
    }
}

} // namespace

void PlayerItemStats::UpdateStats(const Engine::List<Engine::Text>& arsenal, const Engine::List<Engine::Text>& rackspot,
                                  const Shared::Messages::Models::PlayerSharedInventory& sharedInventory,
                                  const EntityTemplatesHolder& templateHolder)
{
    _equipRate.Set(sharedInventory.EquipRate);
    _charisma.Set(sharedInventory.Charisma);

    // Serves only as the accumulator, which relies on these five fields starting at zero.
    EquipLevelParam gear;
    ForEachParam<EquipLevelParam>(arsenal, sharedInventory, templateHolder, [&](const EquipLevelParam& param) {
        gear.Accuracy += param.Accuracy;
        gear.Speed += param.Speed;
        gear.Loft += param.Loft;
        gear.Stamina += param.Stamina;
        gear.Concentration += param.Concentration;
    });
    _accuracyStat.Set(gear.Accuracy);
    _loftStat.Set(gear.Loft);
    _speedStat.Set(gear.Speed);
    _staminaStat.Set(gear.Stamina);
    _concentrationStat.Set(gear.Concentration);
    // The cap applies to the total alone. With a cap of 100, accuracy 130 and speed 40 add 140
    // here, while the accuracy stat still shows 130.
    int32_t total = 0;
    for (const int32_t stat : {gear.Accuracy, gear.Loft, gear.Speed, gear.Stamina, gear.Concentration})
        total += std::min(stat, Game::Constants::MAX_STAT_VALUE);
    _totalStats.Set(total);

    int32_t power = 0, trajectory = 0, spin = 0, critical = 0;
    ForEachParam<BallLevelParam>(rackspot, sharedInventory, templateHolder, [&](const BallLevelParam& param) {
        // The cast is made per ball, so fractions are lost before the sum: 6.9 and 7.9 give 13,
        // not 14.
        power += static_cast<int32_t>(param.Weight);
        trajectory += param.Trajectory;
        spin += param.Spin;
        critical += param.Critical;
    });
    _powerStat.Set(power);
    _trajectoryStat.Set(trajectory);
    _spinStat.Set(spin);
    _criticalStat.Set(critical);
}

} // namespace Client
