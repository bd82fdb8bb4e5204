#include "integrations/FBIntegration.h"

#include "foundation/PlayerStorage.h"

namespace Client {

namespace {

constexpr const char* TOKEN_KEY = "fbToken";

} // namespace

std::string FBIntegration::FBToken() const
{
    return PlayerStorage::GetString(TOKEN_KEY);
}

void FBIntegration::SetFBToken(std::string_view token)
{
    if (token != FBToken())
        PlayerStorage::SetString(TOKEN_KEY, token);
}

} // namespace Client
