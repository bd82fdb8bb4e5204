#pragma once

#include <cstdint>

#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

class SoundBehaviour;
namespace Engine {
class GrayEffect;
class Image;
class Label;
class ParticleRenderer;
} // namespace Engine

namespace UISystem {

class UIButton;

class NewRoomPopupView final : public BaseView {
public:
    Engine::Ref<UIButton> _closeButton;
    Engine::Ref<Engine::Image> _imgRoom;
    Engine::Ref<Engine::GrayEffect> _imgRoomEffect;
    Engine::Ref<Engine::ParticleRenderer> _newRoomRenderer; ///< The effect that throws the room's picture about.
    Engine::Ref<Engine::SceneObject> _newRoomFX;
    Engine::Ref<Engine::Label> _lblMessage;
    Engine::Ref<SoundBehaviour> _soundHolder;

    FIELDS(FIELDS_OF(BaseView), FIELD(_closeButton), FIELD(_imgRoom), FIELD(_imgRoomEffect), FIELD(_newRoomRenderer),
           FIELD(_newRoomFX), FIELD(_lblMessage), FIELD(_soundHolder))
};

/// Celebrates the room that the last match has opened. Its picture is grey at first.
class NewRoomPopupController final : public WindowController<NewRoomPopupView> {
public:
    explicit NewRoomPopupController(int32_t roomId)
        : _roomId(roomId)
    {
    }

protected:
    void OnWindowDidShow() override;

private:
    void SetupFXIcons();
    void PlaySound();
    void ShowFX();
    void ColorizeRoomIcon();
    void OnFXEnded();

    const int32_t _roomId;
};

} // namespace UISystem
