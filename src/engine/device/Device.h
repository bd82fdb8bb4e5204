#pragma once

#include <cstdint>
#include <string>

namespace Engine {

enum class Platform { Android, IPhone, Windows, Mac, Linux };

enum class GraphicsApi { OpenGlCore, OpenGlEs2, OpenGlEs3, Metal, Vulkan, Direct3D };

enum class Reachability { None, CarrierNetwork, LocalNetwork };

/// What the program knows of the machine it runs on. Every value may be set, to stand on another machine for a test.
struct DeviceInfo {
    Engine::Platform Platform = Engine::Platform::Linux;
    bool IsEditor = false; ///< runs inside the developers' tools
    std::string UniqueId; ///< stays the same from run to run
    std::string Model;
    std::string OperatingSystem; ///< in words, such as "Android OS 10 / API-29 (QKQ1)"
    std::string Language = "en"; ///< two letters, lower case
    std::string Country = "US"; ///< two letters, upper case
    Engine::Reachability Reachability = Engine::Reachability::LocalNetwork;

    int ProcessorCount = 1;
    int ProcessorFrequency = 0; ///< MHz, 0 when unknown
    int SystemMemorySize = 0; ///< megabytes

    std::string GraphicsName; ///< known once there is a window, like the rest below
    int GraphicsId = 0;
    Engine::GraphicsApi GraphicsApi = Engine::GraphicsApi::OpenGlCore;
    std::string GraphicsVersion;
    int GraphicsMemorySize = 0; ///< megabytes
    bool GraphicsMultiThreaded = false;
    bool SupportsEtc2Textures = false;

    /// The real machine. Its unique id is made at the first run and kept in the persistent folder.
    static DeviceInfo OfThisMachine();
};

/// The one record that everybody reads: this machine's, unless somebody set another.
DeviceInfo& Device();

} // namespace Engine
