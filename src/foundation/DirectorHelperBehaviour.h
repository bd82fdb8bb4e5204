#pragma once

#include "engine/scene/Behaviour.h"

/// Hears what the engine tells its helper on the scene.
class IDirectorHelperOwner {
public:
    virtual void OnUpdate() = 0;
    virtual void OnFixedUpdate() = 0;
    virtual void OnDestroyed() = 0;
    virtual void OnFocus(bool focusStatus) = 0;
    virtual void OnPause(bool pauseStatus) = 0;

protected:
    ~IDirectorHelperOwner() = default;
};

/// The director's place on the scene, from which it hears of frames and runs routines.
class DirectorHelperBehaviour final : public Engine::Behaviour {
public:
    IDirectorHelperOwner* HelperOwner = nullptr;

    void OnUpdate() override { Tell(&IDirectorHelperOwner::OnUpdate); }
    void OnFixedUpdate() override { Tell(&IDirectorHelperOwner::OnFixedUpdate); }
    void OnDestroyed() override { Tell(&IDirectorHelperOwner::OnDestroyed); }
    void OnFocus(bool focusStatus) override { Tell(&IDirectorHelperOwner::OnFocus, focusStatus); }
    void OnPause(bool pauseStatus) override { Tell(&IDirectorHelperOwner::OnPause, pauseStatus); }

private:
    template <class... Args>
    void Tell(void (IDirectorHelperOwner::*notice)(Args...), Args... args)
    {
        if (HelperOwner)
            (HelperOwner->*notice)(args...);
    }
};
