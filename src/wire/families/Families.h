#pragma once

#include <vector>

#include "wire/Family.h"

namespace Wire {

// Each stands in the source of its name.
Rows SessionTypes();
Rows TestingTypes();
Rows MatchTypes();
Rows ReplayTypes();

/// The tables of all families.
std::vector<Rows> AllFamilies();

} // namespace Wire
