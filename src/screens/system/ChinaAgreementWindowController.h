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
    Engine::Ref<TextMeshLinkHandler> TextLinkHandler; ///< names the two documents
    Engine::Ref<Engine::Toggle> ToggleAgree;
    Engine::Ref<Engine::Graphic> ImgCheckboxBack;
    Engine::Ref<Engine::Label> LblAgree;
    Engine::Ref<UIButton> BtnPlay;
    Engine::Ref<UIButton> BtnCadpa; ///< from which age on the game is

    Engine::Ref<UIButton> BtnAgeGradeHolder; ///< lies over the window and says more about the age

    Engine::Ref<Engine::SceneObject> AgreementHolder; ///< of the document that is read
    Engine::Ref<Engine::ScrollView> ScrollView;
    Engine::Ref<Engine::Label> LblTextAgreement;
    Engine::Ref<Engine::SceneObject> AnimWaiting;
    Engine::Ref<Engine::SceneObject> FailureHolder; ///< says that the text did not come
    Engine::Ref<Engine::SceneObject> ChooseButtonHolder; ///< of the next three
    Engine::Ref<UIButton> BtnAgree;
    Engine::Ref<UIButton> BtnTryAgain; ///< in its place while there is nothing to agree to
    Engine::Ref<UIButton> BtnRefuse;
    Engine::Ref<UIButton> BtnClose;

    FIELDS(FIELDS_OF(BaseView), FIELD(TextLinkHandler), FIELD(ToggleAgree), FIELD(ImgCheckboxBack), FIELD(LblAgree),
           FIELD(BtnPlay), FIELD(BtnCadpa), FIELD(BtnAgeGradeHolder), FIELD(AgreementHolder), FIELD(ScrollView),
           FIELD(LblTextAgreement), FIELD(AnimWaiting), FIELD(FailureHolder), FIELD(ChooseButtonHolder),
           FIELD(BtnAgree), FIELD(BtnTryAgain), FIELD(BtnRefuse), FIELD(BtnClose))
};

/// Nobody plays before they have read and accepted the publisher's two documents, the privacy policy first.
class ChinaAgreementWindowController final : public WindowController<ChinaAgreementWindowView> {
public:
    /// Pages of the game's own server.
    static std::string PRIVACY_AGREEMENT_URL();
    static std::string USER_AGREEMENT_URL();

    ChinaAgreementWindowController(Engine::Action<> acceptCallback, Engine::Action<> refuseCallback);

protected:
    void OnWindowDidShow() override;

private:
    /// One of the publisher's pages; its text is there once it was loaded.
    struct Document {
        std::string Address;
        std::string Text{};
        bool IsAgreed = false;
    };

    void Show(Document& document);
    void ShowText(Document& document, const std::string& text);
    void HandleLinkClick(const std::string& linkID);
    void Agree();
    /// Takes a copy of the callback: it outlives this window.
    void Close(Engine::Action<> callback);

    const Engine::Action<> _acceptCallback;
    const Engine::Action<> _refuseCallback;
    Document _privacyAgreement;
    Document _userAgreement;
    Document* _shown = nullptr; ///< or still loading
};

} // namespace UISystem
