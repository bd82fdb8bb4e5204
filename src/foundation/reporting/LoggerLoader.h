#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/base/Text.h"
#include "engine/device/WebRequest.h"
#include "engine/scene/Behaviour.h"

/// Sends logs to the developers' servers.
class LoggerLoader final : public Engine::Behaviour {
public:
    /// Everything that is known of one error.
    struct LogPayload {
        std::string Condition;
        std::string StackTrace;
        std::string PlayerId;
        std::string DeviceId;
        int64_t Timestamp = 0; ///< Unix seconds

        std::string ToJson() const;
    };

    /// This address takes whole log files of testers.
    static inline std::string LogUploadAdress = "https://localhost/devlogs/upload/";

    /// Makes the batch that carries one error to the log collection.
    static std::string MakeBatch(const LogPayload& payload);
    /// The event is on its way when this returns.
    static Engine::WebRequest SendLogEvent(std::string_view url, std::string_view jsonData);

    /// Sends a log file as a form, and gives the text that is sent. The answer is absent, with a line in the log, when
    /// there is no such file.
    Engine::Text UploadLog(const std::string& path);
};
