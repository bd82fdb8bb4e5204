#include "foundation/LimitedSizeDictionary.h"

#include <string>
#include <utility>
#include <vector>

#include <gtest/gtest.h>

namespace {

std::string Keys(const LimitedSizeDictionary<char, int>& dictionary)
{
    std::string keys;
    for (const auto& [key, value] : dictionary)
        keys += key;
    std::sort(keys.begin(), keys.end());
    return keys;
}

} // namespace

TEST(LimitedSizeDictionary, DropsWhatWasAddedFirst)
{
    LimitedSizeDictionary<char, int> dictionary(2);
    dictionary.Add('a', 1);
    dictionary.Add('b', 2);
    dictionary.Add('c', 3);
    EXPECT_EQ(dictionary['b'], 2);
    EXPECT_THROW(dictionary.Add('b', 4), std::invalid_argument);
    dictionary.Add('d', 4);
    EXPECT_EQ(Keys(dictionary), "cd");

    EXPECT_TRUE(dictionary.Remove('c'));
    EXPECT_FALSE(dictionary.Remove('c'));
    dictionary.Add('e', 5);
    EXPECT_EQ(Keys(dictionary), "de");
    EXPECT_TRUE(dictionary.Contains('d', 5));
    EXPECT_THROW(dictionary['c'], std::out_of_range);

    std::vector<std::pair<char, int>> copy(3);
    EXPECT_THROW(dictionary.CopyTo(copy, 2), std::out_of_range);
    dictionary.CopyTo(copy, 1);
    std::sort(copy.begin() + 1, copy.end());
    EXPECT_EQ(copy, (std::vector<std::pair<char, int>>{{}, {'d', 4}, {'e', 5}}));
}

TEST(LimitedSizeDictionary, NeverDropsAKeyThatWasSetDirectly)
{
    LimitedSizeDictionary<char, int> dictionary(1);
    dictionary.Add('a', 1);
    dictionary.Set('x', 0);
    dictionary.Set('a', 2);
    EXPECT_EQ(dictionary.Count(), 2);
    dictionary.Add('b', 1);
    EXPECT_EQ(Keys(dictionary), "bx");
}
