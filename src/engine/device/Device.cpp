/*
 * Gathers the facts of the Linux machine that the program runs on into one shared record. The
 * first call of `Device()` fills it from environment variables, system lists and system calls;
 * later calls give the same record, with whatever was set on it since. The unique id comes from a
 * file in the persistent folder, so `Folders()` must be right before that first call.
 */
#include "engine/device/Device.h"

#include <cstdlib>
#include <fstream>
#include <random>
#include <sys/utsname.h>
#include <unistd.h>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Utf.h"
#include "engine/device/Files.h"

namespace Engine {

namespace {

/// Gives the value behind "name :" or "name=" in one of the system's lists, without quotes.
std::string ValueIn(const char* path, std::string_view name)
{
    std::ifstream lines(path);
    for (std::string line; std::getline(lines, line);) {
        if (!line.starts_with(name))
            continue;
        // The search starts behind the name and skips separators and an opening quote:
        // PRETTY_NAME="Some Linux 1" gives Some Linux 1. With nothing behind them the start is
        // npos, on which `substr` would throw.
        const size_t start = line.find_first_not_of(" \t:=\"", name.size());
        const size_t end = line.find_last_not_of(" \t\"");
        return start == std::string::npos ? std::string() : line.substr(start, end + 1 - start);
    }
    return {};
}

std::string FirstLine(const char* path)
{
    std::string line;
    std::getline(std::ifstream(path), line);
    return line;
}

std::string KeptUniqueId()
{
    const std::string path = Folders().Persistent + "/device_id";
    const auto kept = ReadFile(path);
    // An empty file counts as no id, and is written anew below.
    if (kept && !kept->empty())
        return *kept;
    std::random_device random;
    std::string id;
    for (int i = 0; i < 4; ++i)
        id += Format("{0:x8}", random());
    // The player's account hangs on the id, so one that cannot be read now is not replaced.
    if (kept || IsMissing(path))
        WriteFile(path, id, FileAccess::OwnerOnly);
    else
        Log::Error("The device's id in {0} cannot be read: this run has one of its own", path);
    return id;
}

/// Reads the language and the country: "de_AT.UTF-8" gives "de" and "AT".
void ReadLanguage(DeviceInfo& device)
{
    std::string_view locale;
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* value = std::getenv(name); value && *value && locale.empty())
            locale = value;
    // A locale such as "C" or "de" ends here, and the defaults of `DeviceInfo` stay.
    if (locale.size() < 5 || locale[2] != '_')
        return;
    device.Language = ToLower(locale.substr(0, 2));
    device.Country = ToUpper(locale.substr(3, 2));
}

} // namespace

DeviceInfo DeviceInfo::OfThisMachine()
{
    DeviceInfo device;
    device.UniqueId = KeptUniqueId();
    device.Model = FirstLine("/sys/class/dmi/id/product_name");
    if (device.Model.empty())
        device.Model = "Desktop";
    utsname system{};
    uname(&system);
    device.OperatingSystem =
        Format("{0} {1} {2}", system.sysname, system.release, ValueIn("/etc/os-release", "PRETTY_NAME"));
    ReadLanguage(device);

    constexpr int64_t MEGABYTE = 1024 * 1024;
    device.ProcessorCount = static_cast<int>(sysconf(_SC_NPROCESSORS_ONLN));
    device.ProcessorFrequency = ToInt(ParseDouble(ValueIn("/proc/cpuinfo", "cpu MHz")).value_or(0.0));
    // The product needs 64 bits, as the bytes soon pass the range of an int: 2097152 pages of 4096
    // bytes give 8192 megabytes.
    device.SystemMemorySize = static_cast<int>(sysconf(_SC_PHYS_PAGES) * int64_t(sysconf(_SC_PAGE_SIZE)) / MEGABYTE);
    return device;
}

DeviceInfo& Device()
{
    static DeviceInfo device = DeviceInfo::OfThisMachine();
    return device;
}

} // namespace Engine
