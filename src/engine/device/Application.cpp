#include "engine/device/Application.h"

#include <algorithm>
#include <spawn.h>
#include <string_view>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

#include "engine/base/Log.h"

namespace Engine {

namespace {

/// Only these kinds of addresses are opened. Others start programs or open files, and some addresses come from the
/// server.
constexpr std::string_view OPENED_KINDS[] = {"https://", "http://", "mailto:"};

bool OpenOnDesktop(const std::string& address)
{
    if (std::none_of(std::begin(OPENED_KINDS), std::end(OPENED_KINDS),
                     [&](std::string_view kind) { return address.starts_with(kind); }))
        return false;
    std::string program = "xdg-open";
    std::string argument = address;
    char* arguments[] = {program.data(), argument.data(), nullptr};
    pid_t process = 0;
    if (posix_spawnp(&process, program.c_str(), nullptr, nullptr, arguments, environ) != 0)
        return false;
    // On some desktops the opener stays for as long as the browser does.
    std::thread([process] { waitpid(process, nullptr, 0); }).detach();
    return true;
}

} // namespace

bool Application::OpenAddress(const std::string& address)
{
    OpenedAddresses.push_back(address);
    const bool opened = AddressOpener ? AddressOpener(address) : OpenOnDesktop(address);
    if (!opened)
        Log::Warning("Nothing opens the address {0}", address);
    return opened;
}

Application& App()
{
    static Application application{.Version = PROJECT_VERSION};
    return application;
}

} // namespace Engine
