/*
 * Puts a module's kept commands into the director's current console and takes them out again by
 * name.
 */
#include "foundation/ConsoleCommands.h"

#include "foundation/Director.h"

void ConsoleCommands::AddToConsole() const
{
    for (const auto& command : _commands)
        Director::Instance().Console().AddCommand(command);
}

void ConsoleCommands::RemoveFromConsole() const
{
    // Asking for `Instance` would make a director just to leave it.
    if (!Director::HasInstance())
        return;
    for (const auto& command : _commands)
        Director::Instance().Console().RemoveCommand(command);
}
