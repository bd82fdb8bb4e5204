// Prints how every class travels, to hold against a server; `FormatLines` tells the columns.

#include <cstdio>

#include "wire/Registry.h"

int main()
{
    for (const std::string& line : Wire::FormatLines())
        std::puts(line.c_str());
}
