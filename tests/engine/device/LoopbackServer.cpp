/*
 * Runs a small HTTP or HTTPS server on a thread of its own. The constructor prepares the
 * certificate, if one is wanted, and then starts Serve, which takes one client at a time: it reads
 * the request, records it, asks the answer function and writes the result. The recorded requests
 * are shared with the test under a mutex. The destructor sets a flag, wakes the thread with a
 * connection and joins it before anything is torn down.
 */
#include "tests/engine/device/LoopbackServer.h"

#include <cstdio>
#include <cstdlib>
#include <optional>
#include <thread>
#include <unistd.h>

#include <boost/asio/buffer.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl/context.hpp>
#include <boost/asio/ssl/stream.hpp>
#include <boost/asio/write.hpp>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/x509v3.h>

namespace asio = boost::asio;
using asio::ip::tcp;

// The loop comes first because the acceptor is built on it and must be destroyed before it. Port 0
// lets the system choose a free port, and the acceptor listens as soon as it exists, so clients
// may connect even before the thread runs.
struct LoopbackServer::Connections {
    asio::io_context Loop;
    tcp::acceptor Acceptor{Loop, tcp::endpoint(asio::ip::address_v4::loopback(), 0)};
    std::optional<asio::ssl::context> Security;
    std::atomic<bool> Ending = false;
    std::thread Thread;
};

namespace {

/// Writes a file with a fresh key and a certificate for "localhost" that is signed with the same key.
std::string MakeCertificateFile()
{
    char path[] = "/tmp/loopback_certificate_XXXXXX";
    // mkstemp creates the file and writes its real name over the X's in the path, which is why the
    // path can serve as a unique name below. The stream owns the descriptor from here on.
    std::FILE* file = fdopen(mkstemp(path), "w");
    EVP_PKEY* key = EVP_EC_gen("P-256");
    X509* certificate = X509_new();
    // Versions count from zero, so 2 means version 3, the one that allows extensions.
    X509_set_version(certificate, 2);
    ASN1_INTEGER_set(X509_get_serialNumber(certificate), 1);
    // Valid from an hour ago until an hour from now.
    X509_gmtime_adj(X509_getm_notBefore(certificate), -3600);
    X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
    X509_set_pubkey(certificate, key);
    X509_NAME* name = X509_get_subject_name(certificate);
    // Each certificate has a name of its own, as two trusted ones of one name would be taken for each other.
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>(path), -1, -1, 0);
    // Issuer and subject are the same, as the certificate signs itself.
    X509_set_issuer_name(certificate, name);
    X509_EXTENSION* names = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "DNS:localhost");
    X509_add_ext(certificate, names, -1);
    // The signature covers all fields above, so it has to come after them.
    X509_sign(certificate, key, EVP_sha256());
    PEM_write_PrivateKey(file, key, nullptr, nullptr, 0, nullptr, nullptr);
    PEM_write_X509(file, certificate);
    X509_EXTENSION_free(names);
    X509_free(certificate);
    EVP_PKEY_free(key);
    std::fclose(file);
    return path;
}

/// Reads the head of a request, and as much body as it announces.
template <class Stream>
std::string ReadRequest(Stream& stream)
{
    std::string request;
    // Stays at the largest value until the head is complete, so the loop reads on whatever the
    // size.
    size_t expected = std::string::npos;
    while (request.size() < expected) {
        char block[4096];
        boost::system::error_code error;
        const size_t length = stream.read_some(asio::buffer(block), error);
        if (error)
            return request;
        request.append(block, length);
        const size_t headEnd = request.find("\r\n\r\n");
        if (headEnd == std::string::npos)
            continue;
        // The comparison below ignores a match in the body, and also no match, as npos is larger
        // than every position. With the head ending at 100 and 7 bytes announced, 100 + 4 + 7 =
        // 111 bytes are expected; without the header, 104. The 16 skips the header's name, colon
        // and space.
        const size_t announced = request.find("Content-Length: ");
        expected =
            headEnd + 4 + (announced < headEnd ? std::strtoul(request.c_str() + announced + 16, nullptr, 10) : 0);
    }
    return request;
}

} // namespace

LoopbackServer::LoopbackServer(Answer answer, Security security)
    : _answer(std::move(answer))
    , _connections(std::make_unique<Connections>())
{
    if (security == Security::OwnCertificate) {
        _certificateFile = MakeCertificateFile();
        auto& context = _connections->Security.emplace(asio::ssl::context::tls_server);
        context.use_certificate_chain_file(_certificateFile);
        context.use_private_key_file(_certificateFile, asio::ssl::context::pem);
    }
    // Comes last, as the thread reads the members set above without a lock.
    _connections->Thread = std::thread([this] { Serve(); });
}

LoopbackServer::~LoopbackServer()
{
    // Must be set before the connection below, or the thread could take that for a client and wait
    // for its request. If the thread is still busy with a client, the join waits until that one is
    // done.
    _connections->Ending = true;
    // This connection wakes the thread that waits for a client.
    tcp::socket last(_connections->Loop);
    last.connect(_connections->Acceptor.local_endpoint());
    _connections->Thread.join();
    if (!_certificateFile.empty())
        unlink(_certificateFile.c_str());
}

void LoopbackServer::Serve()
{
    const auto converse = [this](auto& stream) {
        const std::string request = ReadRequest(stream);
        {
            // The request is recorded before it is answered, so a client that has its answer can
            // count on finding it in Requests(). The lock is released before the answer function
            // runs.
            const std::lock_guard lock(_mutex);
            _requests.push_back(request);
        }
        boost::system::error_code error;
        const std::string answer = _answer(request);
        asio::write(stream, asio::buffer(answer), error);
        char rest[16];
        // Blocks until the client sends more or closes its end. A client that does neither would
        // also hold up the destructor.
        if (answer.empty())
            stream.read_some(asio::buffer(rest), error);
    };
    while (true) {
        // Lives for one round of the loop, so leaving the round closes the connection.
        tcp::socket socket(_connections->Loop);
        _connections->Acceptor.accept(socket);
        if (_connections->Ending)
            return;
        if (!_connections->Security) {
            converse(socket);
            continue;
        }
        boost::system::error_code error;
        asio::ssl::stream<tcp::socket> stream(std::move(socket), *_connections->Security);
        stream.handshake(asio::ssl::stream_base::server, error);
        // A client that rejects the certificate fails here and leaves no recorded request.
        if (!error)
            converse(stream);
    }
}

std::string LoopbackServer::Address(const std::string& path) const
{
    return (_connections->Security ? "https://localhost:" : "http://localhost:")
        + std::to_string(_connections->Acceptor.local_endpoint().port()) + path;
}

std::vector<std::string> LoopbackServer::Requests() const
{
    const std::lock_guard lock(_mutex);
    return _requests;
}

// Each of the given headers must end with its own line break, as the one added after them is the
// empty line that ends the head.
std::string LoopbackServer::Ok(const std::string& body, const std::string& headers)
{
    return "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n" + headers + "\r\n" + body;
}
