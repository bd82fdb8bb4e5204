#pragma once

#include "engine/base/Action.h"
#include "engine/scene/Fields.h"

namespace Engine {
class RawImage;
}

namespace UISystem {

/// Covers the screen with its own last picture while scenes change behind it. The cover stays when they do.
class TransferUi final : public Engine::Behaviour {
public:
    /// Shows the cover, and calls back at the end of this frame, when it is up. When this is called twice in a frame,
    /// only the later callback is called.
    void Show(Engine::Action<> callback = {});
    void Hide();

    void OnCreated() override;

private:
    Engine::Routine Cover();

    Engine::Ref<Engine::RawImage> _image;
    Engine::Action<> _onShowCallback;
};

} // namespace UISystem
