// This program prints how every class travels, to compare it with a server. `FormatLines` tells the columns.

#include <cstdio>

#include "wire/Registry.h"

int main()
{
    for (const std::string& line : Wire::FormatLines())
        std::puts(line.c_str());
}
