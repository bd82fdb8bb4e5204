#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Engine {

enum class WebResult {
    InProgress,
    Success,
    ConnectionError, ///< There is no answer: no network, no such host, refused, bad certificate, timed out or cut off.
    ProtocolError, ///< The answer has a status of 400 or more.
};

/// Fields and files that are sent as one form, in order of adding.
class WebForm final {
public:
    WebForm();
    void AddField(std::string_view name, std::string_view value);
    void AddFile(std::string_view name, std::string_view fileName, std::string_view content,
                 std::string_view contentType = "application/octet-stream");

private:
    friend class WebRequest;

    std::string _boundary; ///< A line that no part of the form holds.
    std::string _parts;
};

/// One HTTP exchange. It is made, started and asked on the main thread; a worker does the rest. A request that is let
/// go of while it runs is cancelled. Addresses may be http, https (the server's certificate is checked) and file.
class WebRequest final {
public:
    explicit WebRequest(std::string_view address, std::string_view method = "GET");
    WebRequest(WebRequest&&) noexcept;
    WebRequest& operator=(WebRequest&&) noexcept;
    ~WebRequest();

    static WebRequest Get(std::string_view address) { return WebRequest(address); }
    static WebRequest Post(std::string_view address, std::string_view body, std::string_view contentType);
    static WebRequest Post(std::string_view address, const WebForm& form);

    void SetHeader(std::string_view name, std::string_view value);
    void SetBody(std::string_view body);
    /// Sets the time for the whole exchange. 0 waits for ever.
    void SetTimeOut(float seconds);

    void Send();
    /// Sends a request that nobody waits for, and lets it end on its own.
    void SendAndForget() &&;
    /// Stands still until the answer is there. It is for tools, and never for the inside of a frame.
    void Wait();
    void Cancel();

    bool IsDone() const { return Result() != WebResult::InProgress; }
    WebResult Result() const;
    /// Gives the share of the body that arrived, from 0 to 1.
    float Progress() const;
    const std::string& Address() const;

    // --- The answer, once it is there
    int Status() const; ///< Gives the status, or 0 when no answer came.
    const std::string& Body() const; ///< Gives the body, also of an answer with an error status.
    const std::string& Error() const; ///< Gives the error, which is empty after a success.
    std::string_view Header(std::string_view name) const;

    /// Trusts the certificates of a PEM file besides the system's.
    static void TrustCertificates(std::string pemFile);
    /// Gives the paths of all files that `TrustCertificates` took, for others who open secure lines. Any thread may
    /// ask.
    static std::vector<std::string> TrustedCertificates();

private:
    struct Exchange;
    class Conversation;
    std::shared_ptr<Exchange> _exchange;
};

} // namespace Engine
