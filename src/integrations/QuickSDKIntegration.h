#pragma once

#include <string>

#include "engine/base/Action.h"

namespace Client {

/// Stands for the publisher's SDK, which this machine does not have: it starts at once and signs everybody in.
class QuickSDKIntegration final : public Engine::Object {
public:
    static QuickSDKIntegration& Instance();

    std::string UserId;     ///< of whoever signs in
    int FailuresToCome = 0; ///< so many of the next calls answer no, as an SDK without a network does

    void Init(const Engine::Action<bool>& callback) { Answer(callback); }
    void Login(const Engine::Action<bool>& callback) { Answer(callback); }

private:
    void Answer(const Engine::Action<bool>& callback);
};

} // namespace Client
