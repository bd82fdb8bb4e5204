/*
 * Writes the counts and the chance of a new card into the labels, and hides the rows that have
 * nothing to tell.
 */
#include "screens/arsenal/buy/ChestStats.h"

#include <cmath>

#include "engine/base/Format.h"
#include "engine/ui/Label.h"

namespace UISystem {

void ChestStats::Setup(uint32_t totalCount, float newPercent, uint32_t rareCount, uint32_t epicCount,
                       uint32_t legendaryCount, bool needShowNew)
{
    _totalLblCount->SetText(Engine::Format("x{0}", totalCount));
    _newGO->SetActive(needShowNew);
    // The chance is rounded to a whole percent: 0.256 gives 26%, and 0.004 gives 0%.
    if (needShowNew)
        _newCardCount->SetText(Engine::Format("{0}%", static_cast<int32_t>(std::nearbyint(newPercent * 100.0f))));
    const auto show = [](Engine::SceneObject& row, Engine::Label& label, uint32_t count) {
        row.SetActive(count > 0);
        // A hidden row keeps its former text.
        if (count > 0)
            label.SetText(Engine::Format("x{0}", count));
    };
    show(*_rareGO, *_rareCardCount, rareCount);
    show(*_epicGO, *_epicCardCount, epicCount);
    show(*_legendaryGO, *_legendaryCardCount, legendaryCount);
}

} // namespace UISystem
