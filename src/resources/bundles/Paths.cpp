#include "resources/bundles/Paths.h"

#include <filesystem>

#include "engine/device/Files.h"
#include "engine/device/WebAddress.h"

namespace AssetBundles {

namespace {

constexpr std::string_view FILE_SCHEME = "file://";

} // namespace

std::string Paths::HostPlatformName = "Windows";

std::string Paths::GetPlatformName()
{
    const Engine::Text name = GetPlatformForAssetBundles(Engine::Device().Platform);
    return name.IsAbsent() ? HostPlatformName : name.Str();
}

Engine::Text Paths::GetPlatformForAssetBundles(Engine::Platform platform)
{
    switch (platform) {
    case Engine::Platform::Mac:
        return "OSX";
    case Engine::Platform::Windows:
        return "Windows";
    case Engine::Platform::IPhone:
        return "iOS";
    case Engine::Platform::Android:
        return "Android";
    default:
        return nullptr;
    }
}

std::string Paths::GetPartialPathToResource(std::string_view name, ResourceFileType type)
{
    return type == ResourceFileType::Archive ? InArchives(name) + ".zip" : InAssetBundles(name);
}

bool Paths::StaysInFolder(std::string_view name)
{
    // A zero byte would end the name for the system, and turn "..\0x" into "..".
    if (name.find('\0') != std::string_view::npos)
        return false;
    while (true) {
        const size_t end = name.find_first_of("/\\");
        const std::string_view step = name.substr(0, end);
        if (step.empty() || step == "." || step == "..")
            return false;
        if (end == std::string_view::npos)
            return true;
        name.remove_prefix(end + 1);
    }
}

std::string Paths::AddressOfFile(const std::string& path)
{
    std::string address(FILE_SCHEME);
    for (const char letter : std::filesystem::absolute(path).string())
        address += letter == '/' ? "/" : Engine::EscapeForAddress(std::string_view(&letter, 1));
    return address;
}

std::string Paths::FileOfAddress(std::string_view address)
{
    return address.starts_with(FILE_SCHEME) ? Engine::Unescape(address.substr(FILE_SCHEME.size())) : std::string();
}

ContentAddresses::ContentAddresses(std::string_view URL)
{
    const size_t length = URL.find_last_not_of("/\\");
    m_BaseRemoteURL = URL.substr(0, length == std::string_view::npos ? 0 : length + 1);
    const std::string& folder = Engine::Folders().BuiltInContent;
    // On such phones the folder is an address itself.
    const bool isAddress = Engine::Device().Platform == Engine::Platform::Android;
    m_BaseLocalURL = Join(isAddress ? folder : Paths::AddressOfFile(folder), Paths::RESOURCES_BUILD_PATH);
    m_BaseLocalPath = Join(Engine::Folders().ApplicationData + "!assets", Paths::RESOURCES_BUILD_PATH);
}

} // namespace AssetBundles
