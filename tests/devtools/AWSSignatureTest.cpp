#include "devtools/AWSSignature.h"

#include <gtest/gtest.h>

using namespace Client;

/// These are the examples that the scheme's own description works out.
TEST(AWSSignature, IsThatOfThePublishedExamples)
{
    const Engine::DateTime time(2013, 5, 24);
    const std::string none = AWSHash("");
    const std::string body = AWSHash("Welcome to Amazon S3.");
    const std::pair host("host", "examplebucket.s3.amazonaws.com");
    const std::pair date("x-amz-date", AWSTime(time));
    struct Case {
        AWSRequest Request;
        const char* Signature;
    };
    const Case cases[] = {
        {{"GET", "/test.txt", "", {host, {"range", "bytes=0-9"}, {"x-amz-content-sha256", none}, date}, none},
         "f0e8bdb87c964420e857bd35b5d6ed310bd44f0170aba48dd91039c6036bdb41"},
        {{"PUT",
          "/test%24file.text",
          "",
          {{"x-amz-storage-class", "REDUCED_REDUNDANCY"},
           {"date", "Fri, 24 May 2013 00:00:00 GMT"},
           host,
           {"x-amz-content-sha256", body},
           date},
          body},
         "98ad721746da40c64f1a55b78f14c238d841ea1380cd77a1b5971af0ece108bd"},
        {{"GET", "/", "max-keys=2&prefix=J", {host, {"x-amz-content-sha256", none}, date}, none},
         "34b48302e7b5fa45bde8084f4b7868a86f0a534bc59db6670ed5711ef69dc6f7"},
    };
    const AWSSigner signer{"AKIAIOSFODNN7EXAMPLE", "wJalrXUtnFEMI/K7MDENG/bPxRfiCYEXAMPLEKEY", "us-east-1", "s3"};
    for (const auto& [request, signature] : cases) {
        const std::string authorization = signer.Sign(request, time);
        EXPECT_TRUE(authorization.ends_with(std::string(",Signature=") + signature)) << authorization;
        EXPECT_TRUE(authorization.starts_with(
            "AWS4-HMAC-SHA256 Credential=AKIAIOSFODNN7EXAMPLE/20130524/us-east-1/s3/aws4_request,SignedHeaders="));
    }
}
