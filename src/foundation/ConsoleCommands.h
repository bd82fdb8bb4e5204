#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "foundation/Console.h"

/// Commands that a module brings to the developers' console while it lives or plays. They leave the console when they
/// are taken away, and with their owner at the latest.
class ConsoleCommands final {
public:
    ConsoleCommands() = default;
    ConsoleCommands(const ConsoleCommands&) = delete;
    ConsoleCommands& operator=(const ConsoleCommands&) = delete;
    ~ConsoleCommands() { RemoveFromConsole(); }

    bool Empty() const { return _commands.empty(); }
    void Add(std::string id, std::string description, Engine::Action<> command,
             Engine::Delegate<std::string()> toString = {})
    {
        Keep(std::make_shared<ConsoleCommand>(std::move(id), std::move(description), std::move(command)),
             std::move(toString));
    }
    template <class T>
    void Add(std::string id, std::string description, Engine::Action<T> command,
             Engine::Delegate<std::string()> toString = {})
    {
        Keep(std::make_shared<ConsoleCommandWithArgument<T>>(std::move(id), std::move(description), std::move(command)),
             std::move(toString));
    }

    /// May be called as often as one likes: the console holds each command once.
    void AddToConsole() const;
    /// The commands are kept for the next time.
    void RemoveFromConsole() const;

private:
    void Keep(std::shared_ptr<ConsoleCommandBase> command, Engine::Delegate<std::string()> toString)
    {
        command->ToString = std::move(toString);
        _commands.push_back(std::move(command));
    }

    std::vector<std::shared_ptr<ConsoleCommandBase>> _commands;
};
