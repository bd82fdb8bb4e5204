#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/base/Text.h"
#include "engine/device/Device.h"

namespace AssetBundles {

enum class ResourceFileType : int32_t {
    AssetBundle, ///< A content package.
    Archive, ///< A zip archive of loose files.
};

/// The places of content below its root folder, which are the same on this machine and on a server.
class Paths final {
public:
    static constexpr const char* RESOURCES_BUILD_PATH = "ResourcesBuild";

    /// A machine that the game is not made for uses this platform's content. It is one of the four names below.
    static std::string HostPlatformName;
    static std::string GetPlatformName();
    /// Gives "OSX", "Windows", "iOS" or "Android", and nothing for any other platform.
    static Engine::Text GetPlatformForAssetBundles(Engine::Platform platform);

    static std::string InAssetBundles(std::string_view name)
    {
        return "AssetBundles/" + GetPlatformName() + '/' + std::string(name);
    }
    static std::string InArchives(std::string_view name) { return "Archives/" + std::string(name); }
    static std::string GetPartialPathToResource(std::string_view name, ResourceFileType type);

    /// Answers whether a name that is joined to a folder means something below it. Names from outside are asked this
    /// before anything is read, written or deleted by them.
    static bool StaysInFolder(std::string_view name);

    static std::string AddressOfFile(const std::string& path);
    /// The answer is empty when the address is not that of a local file.
    static std::string FileOfAddress(std::string_view address);
};

/// The addresses of the content, which came with the application or lies on a server.
class ContentAddresses final {
public:
    /// An address that is empty, or nothing but slashes, means the content that came with the application.
    explicit ContentAddresses(std::string_view URL);
    bool IsLocal() const { return m_BaseRemoteURL.empty(); }

    std::string LocalURL(std::string_view path) const { return Join(m_BaseLocalURL, path); }
    /// Gives the path to which some systems unpack the application's content. Where there is no such file, it has its
    /// address only.
    std::string LocalPath(std::string_view path) const { return Join(m_BaseLocalPath, path); }
    std::string RemoteURL(std::string_view path) const { return Join(m_BaseRemoteURL, path); }
    /// Gives the local or the remote address, whichever content is used.
    std::string RelativeURL(std::string_view path) const { return IsLocal() ? LocalURL(path) : RemoteURL(path); }

private:
    static std::string Join(std::string base, std::string_view path) { return (base += '/').append(path); }

    std::string m_BaseRemoteURL;
    std::string m_BaseLocalURL;
    std::string m_BaseLocalPath;
};

} // namespace AssetBundles
