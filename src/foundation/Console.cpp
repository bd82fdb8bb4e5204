/*
 * Keeps the developers' commands sorted and unique by name, and runs the one whose name begins a
 * typed line. The overlay shares both lists and hands lines to `HandleCommandExecution`, which
 * cuts them into words for the command's `Execute`. Without an overlay, commands are still kept
 * but messages are dropped.
 */
#include "foundation/Console.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Split.h"
#include "engine/base/TypeName.h"
#include "engine/base/Utf.h"

namespace {

/// Sorts names as a dictionary does: "addGold", "AddGold", "AddSilver".
bool ComesBefore(const std::shared_ptr<ConsoleCommandBase>& a, const std::shared_ptr<ConsoleCommandBase>& b)
{
    // Case decides only between names that are otherwise equal; `>` then puts "addGold" first, as
    // 'a' is greater than 'A'.
    const int order = Engine::ToLower(a->Id).compare(Engine::ToLower(b->Id));
    return order != 0 ? order < 0 : a->Id > b->Id;
}

} // namespace

Engine::Delegate<Console::IOverlay*(Engine::SceneObject&)> Console::OverlayProvider;

void ConsoleCommandBase::Execute(const std::vector<std::string>& /*words*/) const
{
    Engine::Log::Warning("Not supported command: {0}", Engine::TypeNameOf(*this));
}

template <class T>
void ConsoleCommandWithArgument<T>::Execute(const std::vector<std::string>& words) const
{
    if (words.size() < 2) {
        Engine::Log::Warning("Invalid argument count!");
        return;
    }
    const std::string& word = words[1];
    if constexpr (std::is_same_v<T, std::string>) {
        Invoke(word);
    } else if constexpr (std::is_same_v<T, int>) {
        if (const std::optional<int> value = Engine::ParseInt(word))
            Invoke(*value);
        else
            Engine::Log::Warning("False int parce!");
    } else {
        // Only digits and dots pass, so "-1.5" and "1e3" are refused before parsing.
        const bool isPlain = word.find_first_not_of("0123456789.") == std::string::npos;
        if (const std::optional<float> value = isPlain ? Engine::ParseFloat(word) : std::nullopt)
            Invoke(*value);
        else
            Engine::Log::Warning("False float parce!");
    }
}

// `Execute` is defined in this file, so other files can link only the types instantiated here.
template class ConsoleCommandWithArgument<int>;
template class ConsoleCommandWithArgument<float>;
template class ConsoleCommandWithArgument<std::string>;

Console::Console(bool isDebug, Engine::SceneObject* rootObject)
    : _overlay(isDebug && rootObject ? OverlayProvider(*rootObject) : nullptr)
{
    if (_overlay)
        _overlay->Setup(_commands, _messages, {*this, &Console::HandleCommandExecution});
}

void Console::AddCommand(std::shared_ptr<ConsoleCommandBase> command)
{
    if (!command)
        return;
    // This keeps names unique: a later command replaces an earlier one of the same name.
    RemoveCommand(command);
    _commands->insert(std::ranges::upper_bound(*_commands, command, ComesBefore), command);
}

void Console::RemoveCommand(const std::shared_ptr<ConsoleCommandBase>& command)
{
    // The name is copied because `command` may refer to an element of this very list, which
    // erasing moves or destroys.
    if (command)
        std::erase_if(*_commands, [id = command->Id](const auto& known) { return known->Id == id; });
}

void Console::ShowMessage(std::string text)
{
    if (_overlay)
        _messages->push_back(std::move(text));
}

void Console::HandleCommandExecution(const std::string& line)
{
    // A name may hold blanks itself.
    const auto found = std::ranges::find_if(*_commands, [&line](const auto& command) {
        return line == command->Id || line.starts_with(command->Id + ' ');
    });
    if (found == _commands->end())
        return;
    const std::shared_ptr<ConsoleCommandBase> command = *found; // The command may remove itself.
    // For "AddGold 5" the rest is " 5", which splits into an empty piece and "5"; the name then
    // takes the empty place.
    const std::vector<std::string_view> pieces = Engine::Split(std::string_view(line).substr(command->Id.size()), ' ');
    std::vector<std::string> words(pieces.begin(), pieces.end());
    words.front() = command->Id;
    command->Execute(words);
}
