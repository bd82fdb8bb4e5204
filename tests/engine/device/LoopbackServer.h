#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

/// A web server on this machine. It answers each request with whatever text the test gives it, one after another, and
/// closes the connection; an empty answer keeps the client waiting until it gives up.
class LoopbackServer final {
public:
    using Answer = std::function<std::string(const std::string& request)>;
    enum class Security { Plain, OwnCertificate };

    explicit LoopbackServer(Answer answer, Security security = Security::Plain);
    ~LoopbackServer();

    /// Gives "http://localhost:port" and the path.
    std::string Address(const std::string& path = "/") const;
    /// Gives everything that clients sent, as it came.
    std::vector<std::string> Requests() const;
    /// Gives the file with the certificate that the server made for itself.
    const std::string& CertificateFile() const { return _certificateFile; }

    static std::string Ok(const std::string& body, const std::string& headers = {});

private:
    struct Connections;

    void Serve();

    Answer _answer;
    std::string _certificateFile;
    mutable std::mutex _mutex;
    std::vector<std::string> _requests;
    std::unique_ptr<Connections> _connections;
};
