#pragma once

#include <vector>

#include "wire/Family.h"

namespace Wire {

// Each of these functions stands in the source of its name.
Rows SessionTypes();
Rows TestingTypes();
Rows MatchTypes();
Rows ReplayTypes();
Rows QuestTypes();
Rows SeasonTypes();
Rows ChestMessageTypes();
Rows AdTypes();
Rows EventTypes();
Rows SegmentTypes();
Rows CheatTypes();
Rows ItemTypes();
Rows TemplateTypes();
Rows PlayerTypes();
Rows ShopTypes();
Rows MatchConfigTypes();
Rows FameTypes();
Rows LeagueTypes();
Rows ProfileTypes();

/// Gives the tables of all families.
std::vector<Rows> AllFamilies();

} // namespace Wire
