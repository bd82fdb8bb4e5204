/*
 * Ends the program early: with exit code 0 after a request for help, or with code 2 and a message
 * on the error stream after a wrong option.
 */
#include "engine/device/ProgramOptions.h"

#include <algorithm>
#include <cstdlib>
#include <iostream>

#include "engine/device/Files.h"

namespace Engine {

void AnswerHelp(int count, char** arguments, std::string_view help)
{
    const auto asks = [](std::string_view argument) { return argument == "--help" || argument == "-h"; };
    // The search begins behind the program's own name at index 0.
    if (std::none_of(arguments + 1, arguments + count, asks))
        return;
    std::cout << help << std::flush;
    std::exit(0);
}

void RefuseOption(const char* program, const WrongOption& wrong)
{
    const std::string name = FileName(program);
    std::cerr << name << ": " << wrong.Name << ' ' << wrong.Trouble << ".\n\"" << name << " --help\" lists them all.\n";
    std::exit(2);
}

} // namespace Engine
