#pragma once

#include <memory>
#include <string>

#include <openssl/evp.h>
#include <openssl/x509.h>

#include "tests/foundation/TemporaryFolder.h"

/// A certificate and its key, in files that are removed with it.
class Certificate final {
    const TemporaryFolder _folder;

public:
    /// Makes an authority that signs other certificates.
    explicit Certificate(const std::string& name);
    /// Makes the certificate of a server at these places, such as "IP:127.0.0.1".
    Certificate(const std::string& name, const std::string& places, const Certificate& authority);

    const std::string File = _folder.Path + "/certificate.pem";
    const std::string KeyFile = _folder.Path + "/certificate.key";

private:
    Certificate(const std::string& name, const std::string& extension, const std::string& value,
                const Certificate* authority);

    std::unique_ptr<EVP_PKEY, void (*)(EVP_PKEY*)> _key{EVP_EC_gen("P-256"), &EVP_PKEY_free};
    std::unique_ptr<X509, void (*)(X509*)> _certificate{X509_new(), &X509_free};
};
