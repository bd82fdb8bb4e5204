#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Action.h"

/// Takes one line that a program wrote.
using OutputHandler = Engine::Action<const std::string&>;

/// A program to be run. Its arguments reach it as they are: no shell reads them.
struct ProcessStartInfo {
    std::string FileName;
    std::string WorkingDirectory; ///< An empty folder means the caller's own.
    std::vector<std::string> Arguments;
    ::OutputHandler OutputHandler; ///< Without a handler the output goes where the caller's own goes, and so do errors.
    ::OutputHandler ErrorHandler;

    /// Runs the program to its end, handing over its lines as they come, and answers its exit code. Throws when it
    /// cannot be started.
    int Run() const;
};

/// Puts a program's call together, step by step.
class ExternalProcessManager final {
public:
    explicit ExternalProcessManager(std::string executableFile) { _info.FileName = std::move(executableFile); }

    ExternalProcessManager& AsAbsolutePath();
    /// The folder must exist.
    ExternalProcessManager& SetWorkingDirectory(const std::string& workingDirectory);
    ExternalProcessManager& AddArgument(std::string arg);
    ExternalProcessManager& AddArguments(const std::vector<std::string>& args);
    ExternalProcessManager& ClearArguments();
    ExternalProcessManager& RedirectOutputHandler(OutputHandler outputHandler);
    ExternalProcessManager& RedirectErrorHandler(OutputHandler errorHandler);
    /// Gives the program's call, which is not started yet.
    ProcessStartInfo Create() const { return _info; }

private:
    ProcessStartInfo _info;
};

class ToolUtils final {
public:
    /// Looks for a command-line tool on this machine's search path.
    static bool TryGetTool(const std::string& name, std::string& executablePath);
    /// Gives the last of the different lines that the command answers about the tool.
    static bool TryGetPlatformTool(const std::string& command, const std::vector<std::string>& addArgs,
                                   const std::string& tool, std::string& executablePath);
};
