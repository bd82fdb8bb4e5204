#pragma once

#include <string>

#include "core/services/Forward.h"
#include "engine/base/Subscriptions.h"
#include "engine/base/Text.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class Graphic;
class Label;
class TextInput;
} // namespace Engine

namespace UISystem {

class UIButton;

class ChangeNameWindowView final : public BaseView {
public:
    Engine::Ref<UIButton> BtnChange;
    Engine::Ref<UIButton> BtnCancel;
    Engine::Ref<Engine::TextInput> NameInputField;
    Engine::Ref<Engine::Graphic> ImgRedFrame;
    Engine::Ref<Engine::Label> LblNameDescription;
    Engine::Ref<Engine::SceneObject> ObjErrorHolder; ///< The error takes the description's place.
    Engine::Ref<Engine::Label> LblErrorDescription;

    FIELDS(FIELDS_OF(BaseView), FIELD(BtnChange), FIELD(BtnCancel), FIELD(NameInputField), FIELD(ImgRedFrame),
           FIELD(LblNameDescription), FIELD(ObjErrorHolder), FIELD(LblErrorDescription))
};

/// The window in which the player types a new name, is asked once more, and hears whether the server takes it.
class ChangeNameWindowController final : public WindowController<ChangeNameWindowView> {
public:
    ChangeNameWindowController(Engine::Text currentNick, Client::CoreLoop::CoreServices& services)
        : _currentNick(std::move(currentNick))
        , _services(services)
    {
    }

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    void PrepareInput();
    void ShowRefusal(bool isRefused);
    void SetWaiting(bool isWaiting);
    void HandleChangeNameClicked();
    void HandleAlertChangeClicked();
    void HandleNameChanged(const Engine::Text& nick);
    void HandleNameChangeFailed();

    const Engine::Text _currentNick;
    Client::CoreLoop::CoreServices& _services;
    std::shared_ptr<BaseController> _alert; ///< The question, while it is open.
    Engine::Subscriptions _answer; ///< The subscriptions while an answer is awaited.
    bool _isWaiting = false; ///< An answer is awaited. Until then, nothing else can be sent.
};

} // namespace UISystem
