/*
 * Checks how sums are shortened to K and M and how whole sums are grouped.
 */
#include "ui/windows/UIUtils.h"

#include "engine/device/Application.h"
#include "tests/ui/UiKitTest.h"

using UISystem::UIUtils;

TEST(UIUtils, WritesSumsShort)
{
    // Shortening starts at 10 000 and rounds: 99 999 becomes 100K, and 1 240 000 keeps one decimal
    // as 1.2M, while 12 000 000 needs none.
    struct {
        float Sum;
        const char *Short, *Spaced;
    } cases[] = {
        {0.0f, "0", "0"},
        {9'999.0f, "9999", "9999"},
        {10'000.0f, "10K", "10 K"},
        {12'345.0f, "12K", "12 K"},
        {99'999.0f, "100K", "100 K"},
        {100'000.0f, "100K", "100 K"},
        {1'240'000.0f, "1.2M", "1.2 M"},
        {12'000'000.0f, "12M", "12 M"},
    };
    for (const auto& [sum, shortened, spaced] : cases) {
        EXPECT_EQ(UIUtils::KiloFormatWithoutSpace(sum), shortened);
        EXPECT_EQ(UIUtils::KiloFormat(sum), spaced);
    }
    // The sum is rounded to a whole number first, then split into groups of three from the right.
    EXPECT_EQ(UIUtils::CurrencyFormat(1'000.6f), "1 001");
    EXPECT_EQ(UIUtils::CurrencyFormat(uint64_t{1'234'567}), "1 234 567");
}
