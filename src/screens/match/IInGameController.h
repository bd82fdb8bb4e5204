#pragma once

#include <memory>

namespace Engine {
class Texture;
}
namespace Gameplay {
class SlingshotModule;
}

namespace UISystem {

class BallSelectMenu;
class ExtraEffectFXHolder;
class InGameAnimator;

/// The part that the screens of all kinds of matches have in common.
class IInGameController {
public:
    virtual Gameplay::SlingshotModule& SlingshotModule() = 0;
    virtual UISystem::InGameAnimator& InGameAnimator() = 0;
    virtual UISystem::BallSelectMenu& BallSelectMenu() = 0;
    virtual UISystem::ExtraEffectFXHolder& ExtraEffectFXHolder() = 0;
    /// Sets the picture of the pins that fly over the screen.
    virtual void ChangePinFxTexture(const std::shared_ptr<Engine::Texture>& /*texture*/) { }

protected:
    ~IInGameController() = default;
};

} // namespace UISystem
