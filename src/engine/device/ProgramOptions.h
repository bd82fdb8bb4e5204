#pragma once

#include <string>
#include <string_view>

namespace Engine {

/// Thrown by whoever reads a program's options.
struct WrongOption {
    std::string_view Name;
    std::string_view Trouble = "is no option, or what belongs behind it is missing or wrong";
};

/// Writes the text and ends the program when it was asked for with "--help" or "-h".
void AnswerHelp(int count, char** arguments, std::string_view help);
/// Says what is wrong, and ends the program.
[[noreturn]] void RefuseOption(const char* program, const WrongOption& wrong);

/// Gives the options as `read` understands them. The program ends here when they only ask for help, or are wrong.
template <class Read>
auto ReadProgramOptions(int count, char** arguments, std::string_view help, Read read)
{
    AnswerHelp(count, arguments, help);
    try {
        return read(count, arguments);
    } catch (const WrongOption& wrong) {
        RefuseOption(arguments[0], wrong);
    }
}

} // namespace Engine
