#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>

#include "model/BaseMessage.h"

namespace Network {

/// A failure of the exchange with the server.
class SharedException : public std::runtime_error {
public:
    explicit SharedException(Shared::Messages::ErrorType error, const std::string& message = {}, int32_t rid = -1)
        : std::runtime_error(message)
        , Error(error)
        , Rid(rid)
    {
    }
    SharedException(const Shared::Messages::BaseError& error, int32_t rid)
        : SharedException(error.Type(), error.Message.Str(), rid)
    {
    }

    const Shared::Messages::ErrorType Error;
    const int32_t Rid; ///< The id of the request.
};

/// The line is gone; a silent reconnect may bring it back.
class UnexpectedDisconnectException final : public SharedException {
public:
    UnexpectedDisconnectException()
        : SharedException(Shared::Messages::ErrorType::Disconnected, "Disconnected")
    {
    }
};

/// The version list answered with an HTTP status other than 200.
class WebRequestException final : public std::runtime_error {
public:
    WebRequestException(int32_t responseCode, const std::string& message)
        : std::runtime_error(message)
        , ResponseCode(responseCode)
    {
    }

    const int32_t ResponseCode;
};

} // namespace Network
