#pragma once

#include <string>
#include <string_view>

#include "engine/base/Action.h"

namespace Client {

/// The login with a social network. This client has none, but it keeps the token of the server's account.
class FBIntegration final : public Engine::Object {
public:
    bool IsLoggedIn() const { return false; }
    void Login(const Engine::Action<bool>& callback) { callback(false); }

    std::string FBToken() const;
    void SetFBToken(std::string_view token);
};

} // namespace Client
