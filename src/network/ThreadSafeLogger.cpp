#include "network/ThreadSafeLogger.h"

#include "network/CordelSchedule.h"

namespace Network {

void ThreadSafeLogger::Post(void (Logger::*log)(std::string_view) const, std::string line)
{
    CordelSchedule::ExecuteInMainThread([log, line = std::move(line)] { (Logger::Global().*log)(line); });
}

} // namespace Network
