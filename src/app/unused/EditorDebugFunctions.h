#pragma once

#include "app/CoreLoopStateMachine.h"

namespace Client::CoreLoop {

/// Watches keys with which a developer cuts the line and opens windows that are hard to come by.
class EditorDebugFunctions final : public IMonoState {
public:
    explicit EditorDebugFunctions(CoreLoopStateMachine& coreLoop);

    void Update(float deltaTime) override;
    void FixedUpdate(float /*fixedDeltaTime*/) override { }
    void HandleBackAction() override { }

private:
    void ShowWinners(const std::vector<std::string>& otherWinners);
    void ShowOffer(const char* reward);

    CoreLoopStateMachine& _coreLoop;
    Logger _logger;
};

} // namespace Client::CoreLoop
