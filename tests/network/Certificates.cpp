#include "tests/network/Certificates.h"

#include <cstdio>

#include <openssl/pem.h>
#include <openssl/x509v3.h>

Certificate::Certificate(const std::string& name)
    : Certificate(name, "basicConstraints", "critical,CA:TRUE", nullptr)
{
}

Certificate::Certificate(const std::string& name, const std::string& places, const Certificate& authority)
    : Certificate(name, "subjectAltName", places, &authority)
{
}

Certificate::Certificate(const std::string& name, const std::string& extension, const std::string& value,
                         const Certificate* authority)
{
    constexpr long HOUR = 3600;
    X509* certificate = _certificate.get();
    const Certificate& issuer = authority ? *authority : *this;
    X509_set_version(certificate, 2);
    ASN1_INTEGER_set(X509_get_serialNumber(certificate), std::hash<std::string>()(name) >> 33);
    X509_gmtime_adj(X509_getm_notBefore(certificate), -HOUR);
    X509_gmtime_adj(X509_getm_notAfter(certificate), HOUR);
    X509_set_pubkey(certificate, _key.get());
    // Two authorities of one name would be taken for each other.
    const std::string unique = name + _folder.Path.substr(_folder.Path.rfind('.'));
    X509_NAME_add_entry_by_txt(X509_get_subject_name(certificate), "CN", MBSTRING_ASC,
                               reinterpret_cast<const unsigned char*>(unique.c_str()), -1, -1, 0);
    X509_set_issuer_name(certificate, X509_get_subject_name(issuer._certificate.get()));
    X509_EXTENSION* added = X509V3_EXT_conf(nullptr, nullptr, extension.c_str(), value.c_str());
    X509_add_ext(certificate, added, -1);
    X509_EXTENSION_free(added);
    X509_sign(certificate, issuer._key.get(), EVP_sha256());

    std::FILE* file = std::fopen(File.c_str(), "w");
    PEM_write_X509(file, certificate);
    std::fclose(file);
    file = std::fopen(KeyFile.c_str(), "w");
    PEM_write_PrivateKey(file, _key.get(), nullptr, nullptr, 0, nullptr, nullptr);
    std::fclose(file);
}
