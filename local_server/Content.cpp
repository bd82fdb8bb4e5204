#include "local_server/Content.h"

#include <map>
#include <mutex>
#include <stdexcept>

#include "engine/device/Files.h"

namespace LocalServer {

const Json& Content(const std::string& path)
{
    static std::mutex mutex;
    static std::map<std::string, Json> files;
    const std::lock_guard lock(mutex);
    Json& file = files[path];
    if (file.is_null()) {
        const auto text = Engine::ReadFile("content/" + path);
        if (!text)
            throw std::runtime_error("There is no content/" + path);
        file = Json::parse(*text);
    }
    return file;
}

} // namespace LocalServer
