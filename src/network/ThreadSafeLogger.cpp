#include "network/ThreadSafeLogger.h"

#include "foundation/Logger.h"
#include "network/CordelSchedule.h"

namespace Network {

void ThreadSafeLogger::Post(std::string line)
{
    CordelSchedule::ExecuteInMainThread([line = std::move(line)] { Logger::Global().Log(line); });
}

} // namespace Network
