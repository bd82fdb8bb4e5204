/*
 * Gathers the tables into one list. A new table must be called here as well as declared in the
 * header to be part of it.
 */
#include "wire/families/Families.h"

std::vector<Wire::Rows> Wire::AllFamilies()
{
    return {
        SessionTypes(),     TestingTypes(),      MatchTypes(),    ReplayTypes(),  QuestTypes(),
        SeasonTypes(),      ChestMessageTypes(), AdTypes(),       EventTypes(),   SegmentTypes(),
        CheatTypes(),       ItemTypes(),         TemplateTypes(), PlayerTypes(),  ShopTypes(),
        MatchConfigTypes(), FameTypes(),         LeagueTypes(),   ProfileTypes(),
    };
}
