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
    ConnectionError, ///< no answer: no network, no such host, refused, bad certificate, timed out, cut off
    ProtocolError, ///< an answer whose status is 400 or more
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

    std::string _boundary; ///< a line that no part holds
    std::string _parts;
};

/// One HTTP exchange. It is made, started and asked on the main thread; a worker does the rest. Letting go of a request
/// that is still running cancels it. Addresses: http, https (the server's certificate is checked) and file.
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
    /// For the whole exchange; 0 waits for ever.
    void SetTimeOut(float seconds);

    void Send();
    /// Lets a request end on its own that nobody waits for.
    void SendAndForget() &&;
    /// Stands still until the answer is there: for tools, never inside a frame.
    void Wait();
    void Cancel();

    bool IsDone() const { return Result() != WebResult::InProgress; }
    WebResult Result() const;
    /// Share of the body that arrived, 0 to 1.
    float Progress() const;
    const std::string& Address() const;

    // The answer, once it is there.
    int Status() const; ///< 0 when none came
    const std::string& Body() const; ///< that of an error status too
    const std::string& Error() const; ///< empty after a success
    std::string_view Header(std::string_view name) const;

    /// Certificates to trust besides the system's: a PEM file.
    static void TrustCertificates(std::string pemFile);
    /// Those files, for whoever else opens secure lines. Any thread.
    static std::vector<std::string> TrustedCertificates();

private:
    struct Exchange;
    class Conversation;
    std::shared_ptr<Exchange> _exchange;
};

} // namespace Engine
