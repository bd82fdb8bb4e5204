#include "app/GameFolders.h"

#include <cerrno>
#include <cstdlib>
#include <filesystem>
#include <string>
#include <system_error>

#include "engine/device/Files.h"

using Engine::Folders;

namespace {

void UseFolders(const std::string& persistent)
{
    const std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path().string();
    Folders() = {persistent, program, program + "/content"};
}

} // namespace

void UsePlayersFolders()
{
    const char* dataHome = std::getenv("XDG_DATA_HOME");
    const char* home = std::getenv("HOME");
    const std::string data = dataHome && *dataHome ? dataHome : std::string(home ? home : ".") + "/.local/share";
    UseFolders(data + "/bowling");
}

NewPhone::NewPhone()
{
    std::string phone = std::filesystem::temp_directory_path() / "bowling.XXXXXX";
    if (!mkdtemp(phone.data()))
        throw std::system_error(errno, std::generic_category(), phone);
    UseFolders(phone);
}

NewPhone::~NewPhone() { Engine::DeleteFolder(Folders().Persistent); }
