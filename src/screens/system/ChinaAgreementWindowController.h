#pragma once

#include <string>

#include "engine/base/Action.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class Graphic;
class Label;
class ScrollView;
class Toggle;
} // namespace Engine

namespace UISystem {

class TextMeshLinkHandler;
class UIButton;

class ChinaAgreementWindowView final : public BaseView {
public:
    Engine::Ref<TextMeshLinkHandler> TextLinkHandler; ///< The text names the two documents.
    Engine::Ref<Engine::Toggle> ToggleAgree;
    Engine::Ref<Engine::Graphic> ImgCheckboxBack;
    Engine::Ref<Engine::Label> LblAgree;
    Engine::Ref<UIButton> BtnPlay;
    Engine::Ref<UIButton> BtnCadpa; ///< The button tells for which age the game is.

    Engine::Ref<UIButton> BtnAgeGradeHolder; ///< The button lies over the window and tells more about the age.

    Engine::Ref<Engine::SceneObject> AgreementHolder; ///< The holder of the document that is read.
    Engine::Ref<Engine::ScrollView> ScrollView;
    Engine::Ref<Engine::Label> LblTextAgreement;
    Engine::Ref<Engine::SceneObject> AnimWaiting;
    Engine::Ref<Engine::SceneObject> FailureHolder; ///< The message that the text did not come.
    Engine::Ref<Engine::SceneObject> ChooseButtonHolder; ///< The holder of the next three buttons.
    Engine::Ref<UIButton> BtnAgree;
    Engine::Ref<UIButton> BtnTryAgain; ///< This button takes the other one's place while there is nothing to agree to.
    Engine::Ref<UIButton> BtnRefuse;
    Engine::Ref<UIButton> BtnClose;

    FIELDS(FIELDS_OF(BaseView), FIELD(TextLinkHandler), FIELD(ToggleAgree), FIELD(ImgCheckboxBack), FIELD(LblAgree),
           FIELD(BtnPlay), FIELD(BtnCadpa), FIELD(BtnAgeGradeHolder), FIELD(AgreementHolder), FIELD(ScrollView),
           FIELD(LblTextAgreement), FIELD(AnimWaiting), FIELD(FailureHolder), FIELD(ChooseButtonHolder),
           FIELD(BtnAgree), FIELD(BtnTryAgain), FIELD(BtnRefuse), FIELD(BtnClose))
};

/// The window in which players have to read and accept the publisher's two documents before they can play, the privacy
/// policy first.
class ChinaAgreementWindowController final : public WindowController<ChinaAgreementWindowView> {
public:
    /// The documents are pages of the game's own server.
    static std::string PRIVACY_AGREEMENT_URL();
    static std::string USER_AGREEMENT_URL();

    ChinaAgreementWindowController(Engine::Action<> acceptCallback, Engine::Action<> refuseCallback);

protected:
    void OnWindowDidShow() override;

private:
    /// One of the publisher's pages. Its text is there once it was loaded.
    struct Document {
        std::string Address;
        std::string Text{};
        bool IsAgreed = false;
    };

    void Show(Document& document);
    void ShowText(Document& document, const std::string& text);
    void HandleLinkClick(const std::string& linkID);
    void Agree();
    /// Closes the window. The callback is copied, as it outlives the window.
    void Close(Engine::Action<> callback);

    const Engine::Action<> _acceptCallback;
    const Engine::Action<> _refuseCallback;
    Document _privacyAgreement;
    Document _userAgreement;
    Document* _shown = nullptr; ///< The document that is shown or still being loaded.
};

} // namespace UISystem
