#include "wire/families/Families.h"

std::vector<Wire::Rows> Wire::AllFamilies()
{
    return {
        SessionTypes(),
        TestingTypes(),
        MatchTypes(),
        ReplayTypes(),
    };
}
