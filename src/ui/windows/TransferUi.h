#pragma once

#include "engine/base/Action.h"
#include "engine/scene/Fields.h"

namespace Engine {
class RawImage;
}

namespace UISystem {

/// Covers the screen with its own last picture while scenes change behind it. Stays when they do.
class TransferUi final : public Engine::Behaviour {
public:
    /// Calls back at the end of this frame, when the cover is up. Asked twice in a frame, it calls the latter only.
    void Show(Engine::Action<> callback = {});
    void Hide();

    void OnCreated() override;

private:
    Engine::Routine Cover();

    Engine::Ref<Engine::RawImage> _image;
    Engine::Action<> _onShowCallback;
};

} // namespace UISystem
