#include <fstream>
#include <string>

#include <gtest/gtest.h>

#include "tests/wire/ReadAnything.h"
#include "tests/wire/WireSamples.h"

// These inputs once led a fuzzer into every corner of the reader.
TEST(Corpus, GivesValuesOrCleanErrors)
{
    std::ifstream file("tests/wire/corpus/frames.txt");
    ASSERT_TRUE(file) << "run the tests from the project's root";
    int inputs = 0;
    for (std::string line; std::getline(file, line); ++inputs)
        EXPECT_NO_THROW(ReadAnything(FromHex(line))) << line;
    EXPECT_GT(inputs, 100);
}
