/*
 * Starts another program, passes its output on line by line and waits for its exit code.
 * ExternalProcessManager gathers the settings in a ProcessStartInfo through chained calls, and
 * ToolUtils uses it to find where a tool is installed. Run blocks until every redirected channel
 * has closed and the program has ended, so handlers are called on the caller's thread and are
 * finished when it returns.
 */
#include "foundation/unused/ExternalProcessManager.h"

#include <algorithm>
#include <cctype>
#include <cerrno>
#include <filesystem>
#include <stdexcept>
#include <system_error>

#include <fcntl.h>
#include <poll.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/base/Format.h"

extern char** environ;

namespace {

/// What a program writes on one of its channels, cut into lines.
class LineReader final {
public:
    LineReader(posix_spawn_file_actions_t& actions, int channel, const OutputHandler& handler)
        : _handler(handler)
    {
        // Without a handler no pipe is made: the program writes to our own channel, and the reader
        // counts as closed from the start.
        if (!handler)
            return;
        // The flag closes both ends in the started program, while the copy that dup2 puts on the
        // channel stays open. Other programs started meanwhile do not inherit the writing end
        // either, which would delay the end of the output.
        if (pipe2(_ends, O_CLOEXEC) != 0)
            throw std::system_error(errno, std::generic_category(), "Could not open a pipe");
        posix_spawn_file_actions_adddup2(&actions, _ends[1], channel);
    }
    // A copy would close the same descriptors a second time.
    LineReader(const LineReader&) = delete;
    LineReader& operator=(const LineReader&) = delete;
    ~LineReader()
    {
        Close(_ends[0]);
        Close(_ends[1]);
    }

    /// Our own copy of the program's end: as long as it is open, so is the channel.
    void CloseProgramsEnd() { Close(_ends[1]); }
    bool IsOpen() const { return _ends[0] >= 0; }
    pollfd Waiting() const { return {_ends[0], POLLIN, 0}; }

    void Read()
    {
        char part[4096];
        const ssize_t length = read(_ends[0], part, sizeof part);
        if (length < 0 && errno == EINTR)
            return;
        if (length > 0)
            _rest.append(part, static_cast<size_t>(length));
        // Only complete lines are handed on. With "ab" left over and "c\nde" arriving, the handler
        // gets "abc" and "de" waits for the next read.
        size_t from = 0;
        for (size_t end = 0; (end = _rest.find('\n', from)) != std::string::npos; from = end + 1)
            _handler(_rest.substr(from, end - from));
        _rest.erase(0, from);
        // Zero means the program's end is closed, and below zero the read failed. Either way a
        // last line without a line break is still delivered.
        if (length <= 0) {
            if (!_rest.empty())
                _handler(_rest);
            Close(_ends[0]);
        }
    }

private:
    static void Close(int& file)
    {
        if (file >= 0)
            close(file);
        file = -1;
    }

    // Only a reference, so the handler must outlive the reader.
    const OutputHandler& _handler;
    int _ends[2] = {-1, -1}; ///< The first end is for reading, the second for writing.
    std::string _rest;
};

} // namespace

int ProcessStartInfo::Run() const
{
    // The first argument is by custom the program's own name, and a null pointer ends the list.
    // The pointers lead into this object's strings, which must stay unchanged until the program is
    // started.
    std::vector<char*> arguments{const_cast<char*>(FileName.c_str())};
    for (const std::string& argument : Arguments)
        arguments.push_back(const_cast<char*>(argument.c_str()));
    arguments.push_back(nullptr);

    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    LineReader output(actions, STDOUT_FILENO, OutputHandler);
    LineReader errors(actions, STDERR_FILENO, ErrorHandler);
    if (!WorkingDirectory.empty())
        posix_spawn_file_actions_addchdir_np(&actions, WorkingDirectory.c_str());
    pid_t process = 0;
    // Searches PATH when the name has no slash. The error comes back as the result, not through
    // errno.
    const int error = posix_spawnp(&process, FileName.c_str(), &actions, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    if (error != 0)
        throw std::system_error(error, std::generic_category(), "Could not run " + FileName);

    // If our copies stayed open, the reads would never see the end and the loop below would wait
    // forever.
    output.CloseProgramsEnd();
    errors.CloseProgramsEnd();
    // Both channels are watched together; reading one to its end first could leave the program
    // stuck on the other's full pipe.
    while (output.IsOpen() || errors.IsOpen()) {
        pollfd waiting[] = {output.Waiting(), errors.Waiting()}; // A closed channel is passed over.
        // Waits without a time limit. If a signal interrupts it, both results are still 0 and the
        // loop simply goes round again.
        poll(waiting, 2, -1);
        if (waiting[0].revents)
            output.Read();
        if (waiting[1].revents)
            errors.Read();
    }
    int status = 0;
    while (waitpid(process, &status, 0) < 0 && errno == EINTR) { }
    // An exit with 3 gives 3; a program ended by a signal gives -1.
    return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
}

ExternalProcessManager& ExternalProcessManager::AsAbsolutePath()
{
    // Resolved against our current folder, so a bare name loses the search through PATH: in /work,
    // "tool" becomes "/work/tool".
    _info.FileName = std::filesystem::absolute(_info.FileName).string();
    return *this;
}

ExternalProcessManager& ExternalProcessManager::SetWorkingDirectory(const std::string& workingDirectory)
{
    if (!std::filesystem::is_directory(workingDirectory))
        throw std::invalid_argument(Engine::Format("There is no folder {0}", workingDirectory));
    _info.WorkingDirectory = workingDirectory;
    return *this;
}

ExternalProcessManager& ExternalProcessManager::AddArgument(std::string arg)
{
    _info.Arguments.push_back(std::move(arg));
    return *this;
}

ExternalProcessManager& ExternalProcessManager::AddArguments(const std::vector<std::string>& args)
{
    _info.Arguments.insert(_info.Arguments.end(), args.begin(), args.end());
    return *this;
}

ExternalProcessManager& ExternalProcessManager::ClearArguments()
{
    _info.Arguments.clear();
    return *this;
}

ExternalProcessManager& ExternalProcessManager::RedirectOutputHandler(OutputHandler outputHandler)
{
    _info.OutputHandler = std::move(outputHandler);
    return *this;
}

ExternalProcessManager& ExternalProcessManager::RedirectErrorHandler(OutputHandler errorHandler)
{
    _info.ErrorHandler = std::move(errorHandler);
    return *this;
}

bool ToolUtils::TryGetTool(const std::string& name, std::string& executablePath)
{
    // A leading dash would be read as an option, and a slash would make it a path. "clang++"
    // passes; "-a" and "../x" throw.
    const bool isFileName = !name.empty() && name.front() != '-' && std::ranges::all_of(name, [](unsigned char letter) {
        return std::isalnum(letter) || letter == '.' || letter == '_' || letter == '-' || letter == '+';
    });
    if (!isFileName)
        throw std::invalid_argument(Engine::Format("{0} is no name of a tool", name));
    return TryGetPlatformTool("which", {}, name, executablePath);
}

bool ToolUtils::TryGetPlatformTool(const std::string& command, const std::vector<std::string>& addArgs,
                                   const std::string& tool, std::string& executablePath)
{
    std::vector<std::string> lines;
    ExternalProcessManager(command)
        .AddArguments(addArgs)
        .AddArgument(tool)
        .RedirectOutputHandler([&lines](const std::string& line) {
            const size_t from = line.find_first_not_of(" \t\r");
            if (from == std::string::npos)
                return;
            // Cuts blanks off both ends: for "  /bin/x\r" it starts at 2, the last letter is at 7,
            // and 6 characters remain.
            const std::string trimmed = line.substr(from, line.find_last_not_of(" \t\r") + 1 - from);
            if (std::ranges::find(lines, trimmed) == lines.end())
                lines.push_back(trimmed);
        })
        .Create()
        .Run();
    // Of several different lines the last one wins. Whether the tool was found depends on there
    // being a line, not on the exit code.
    executablePath = lines.empty() ? std::string() : lines.back();
    return !lines.empty();
}
