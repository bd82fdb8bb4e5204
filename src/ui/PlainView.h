#pragma once

#include "engine/base/Ref.h"
#include "engine/scene/Behaviour.h"

namespace Engine {
class Image;
}

namespace UISystem {

class BaseController;
struct WindowContent;

/// How any window looks: a panel in the middle of the screen with what there is of title, text, bar and buttons. Ends
/// its window when the scene goes.
class PlainView final : public Engine::Behaviour {
public:
    void Show(BaseController& controller, const WindowContent& content);
    void SetProgress(float progress);

    void OnDestroyed() override;

private:
    Engine::Ref<BaseController> _controller;
    Engine::Ref<Engine::Image> _bar;
};

} // namespace UISystem
