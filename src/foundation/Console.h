#pragma once

#include <deque>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/base/Action.h"

namespace Engine {
class SceneObject;
}

/// A command that developers can call by name.
class ConsoleCommandBase {
public:
    const std::string Id;
    const std::string Description;
    /// Gives the value behind the command as text. A command that has one can be watched.
    Engine::Delegate<std::string()> ToString;

    virtual ~ConsoleCommandBase() = default;

    /// Tells the input field how the command is called.
    virtual std::string Format() const { return Id; }
    virtual bool CanBeExecuted() const { return false; }
    /// Runs it with the words of a command line, its own name first.
    virtual void Execute(const std::vector<std::string>& words) const;

protected:
    ConsoleCommandBase(std::string id, std::string description)
        : Id(std::move(id))
        , Description(std::move(description))
    {
    }
};

class ConsoleCommand final : public ConsoleCommandBase {
public:
    ConsoleCommand(std::string id, std::string description, Engine::Action<> command)
        : ConsoleCommandBase(std::move(id), std::move(description))
        , _command(std::move(command))
    {
    }

    bool CanBeExecuted() const override { return static_cast<bool>(_command); }
    void Execute(const std::vector<std::string>& /*words*/) const override { Invoke(); }
    void Invoke() const { _command(); }

private:
    Engine::Action<> _command;
};

/// A command that takes one word after its name: an int, a float or a std::string.
template <class T>
class ConsoleCommandWithArgument final : public ConsoleCommandBase {
    static_assert(std::is_same_v<T, int> || std::is_same_v<T, float> || std::is_same_v<T, std::string>);

public:
    ConsoleCommandWithArgument(std::string id, std::string description, Engine::Action<T> command)
        : ConsoleCommandBase(std::move(id), std::move(description))
        , _command(std::move(command))
    {
    }

    std::string Format() const override { return Id + " <value>"; }
    bool CanBeExecuted() const override { return static_cast<bool>(_command); }
    void Execute(const std::vector<std::string>& words) const override;
    void Invoke(T argument) const { _command(std::move(argument)); }

private:
    Engine::Action<T> _command;
};

/// Holds the developers' commands and messages. Modules add commands while they live; the latest of a name counts.
class Console final : public Engine::Object {
public:
    using Commands = std::vector<std::shared_ptr<ConsoleCommandBase>>;
    using Messages = std::deque<std::string>;

    /// Shows the console on the screen and takes its command lines there. The developers' tools bring one.
    class IOverlay {
    public:
        /// Both lists remain the console's own.
        virtual void Setup(std::shared_ptr<Commands> commands, std::shared_ptr<Messages> messages,
                           Engine::Action<const std::string&> onCommand) = 0;

    protected:
        ~IOverlay() = default;
    };
    /// Finds or makes the overlay on an object. Without this function no console has one.
    static Engine::Delegate<IOverlay*(Engine::SceneObject&)> OverlayProvider;

    /// With `isDebug` the console has an overlay on the object.
    Console(bool isDebug, Engine::SceneObject* rootObject);

    void AddCommand(std::shared_ptr<ConsoleCommandBase> command);
    /// Removes the command of that name, even if it is another object.
    void RemoveCommand(const std::shared_ptr<ConsoleCommandBase>& command);
    void ShowMessage(std::string text);
    void HandleCommandExecution(const std::string& line);

private:
    const std::shared_ptr<Commands> _commands = std::make_shared<Commands>(); ///< The commands are sorted by name.
    const std::shared_ptr<Messages> _messages = std::make_shared<Messages>();
    IOverlay* _overlay = nullptr;
};
