#pragma once

#include <cstdint>
#include <string>

namespace Engine {

enum class Platform { Android, IPhone, Windows, Mac, Linux };

enum class GraphicsApi { OpenGlCore, OpenGlEs2, OpenGlEs3, Metal, Vulkan, Direct3D };

enum class Reachability { None, CarrierNetwork, LocalNetwork };

/// The facts that the program knows of the machine it runs on. Every value may be set, to stand on another machine for
/// a test.
struct DeviceInfo {
    Engine::Platform Platform = Engine::Platform::Linux;
    bool IsEditor = false; ///< The program runs inside the developers' tools.
    std::string UniqueId; ///< The id stays the same from run to run.
    std::string Model;
    std::string OperatingSystem; ///< The system in words, such as "Android OS 10 / API-29 (QKQ1)".
    std::string Language = "en"; ///< Two letters in lower case.
    std::string Country = "US"; ///< Two letters in upper case.
    Engine::Reachability Reachability = Engine::Reachability::LocalNetwork;

    int ProcessorCount = 1;
    int ProcessorFrequency = 0; ///< The frequency in MHz, or 0 when it is unknown.
    int SystemMemorySize = 0; ///< megabytes

    std::string GraphicsName; ///< This name and all below it are known once there is a window.
    int GraphicsId = 0;
    Engine::GraphicsApi GraphicsApi = Engine::GraphicsApi::OpenGlCore;
    std::string GraphicsVersion;
    int GraphicsMemorySize = 0; ///< megabytes
    bool GraphicsMultiThreaded = false;
    bool SupportsEtc2Textures = false;

    /// Reads the values of the real machine. Its unique id is made at the first run and kept in the persistent folder.
    static DeviceInfo OfThisMachine();
};

/// Gives the one record that everybody reads. It tells of this machine, unless somebody set another.
DeviceInfo& Device();

} // namespace Engine
