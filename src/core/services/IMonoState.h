#pragma once

/// A state that lives by frames, such as one of the application, or of a turn in a match.
class IMonoState {
public:
    virtual void Update(float deltaTime) = 0;
    /// Takes one physics step.
    virtual void FixedUpdate(float fixedDeltaTime) = 0;
    virtual void HandleBackAction() = 0;
    /// Answers whether the player is stuck without a line to the server.
    virtual bool NeedsLine() const { return true; }

protected:
    ~IMonoState() = default;
};
