#include "engine/base/ListExtensions.h"

#include <cstdint>
#include <vector>

#include <gtest/gtest.h>

TEST(ListExtensions, ShufflesAlikeWhereverItRuns)
{
    EXPECT_EQ(ShuffleRandom(0).Next(1000000), 726243);
    EXPECT_EQ(ShuffleRandom(1).Next(1000000), 248668);
    EXPECT_EQ(ShuffleRandom(INT32_MIN).Next(1000000), ShuffleRandom(INT32_MAX).Next(1000000));

    std::vector<int> list{0, 1, 2, 3, 4, 5, 6, 7, 8, 9};
    EXPECT_EQ(&ListExtensions::Shuffle(list, 42), &list);
    EXPECT_EQ(list, (std::vector<int>{9, 0, 4, 2, 5, 7, 3, 8, 1, 6}));
}
