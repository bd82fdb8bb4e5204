/*
 * Leads the player through two documents before the play button can appear. Showing the window
 * resets the controls and opens the privacy text; agreeing to it opens the user agreement, and
 * agreeing to that unlocks the toggle, which shows the play button. Show() prepares the panel and
 * loads the text if there is none yet, and ShowText() fills it in. Refusing and playing both end
 * in Close(), each with its own callback.
 */
#include "screens/system/ChinaAgreementWindowController.h"

#include <regex>
#include <utility>

#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "foundation/Director.h"
#include "foundation/ProjectConfiguration.h"
#include "network/ServerAddress.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/DocumentPage.h"
#include "ui/windows/TextMeshLinkHandler.h"

namespace UISystem {

namespace {

constexpr const char* USER_AGREEMENT_LINK_ID = "1";
constexpr const char* PRIVACY_AGREEMENT_LINK_ID = "2";

std::string PublishersPage(Engine::Text ConfigurationData::* address)
{
    const ConfigurationData& data = ProjectConfiguration::Instance().StaticData();
    const std::string& page = (data.*address).Str();
    // An entry that starts with a slash is a path on the configured server and is joined to its
    // address; any other is used as it stands.
    return page.starts_with('/') ? Network::PageAddress(data.ServerAdress, page) : page;
}

/// Makes the text's headings stand out, the page's own most of all.
std::string SetOff(const std::string& text)
{
    // Only a bold passage at the start counts as the title. It keeps its bold tags, so the
    // replacement below colours it as well.
    const std::string titled = std::regex_replace(text, std::regex("^<b>(.*?)</b>"), "<size=46><b>$1</b></size>",
                                                  std::regex_constants::format_first_only);
    // The shortest match is taken, so two bold passages on one line are coloured apart, without
    // the text between them.
    return std::regex_replace(titled, std::regex("<b>(.*?)</b>"), "<b><color=#FFFFFF>$1</color></b>");
}

} // namespace

std::string ChinaAgreementWindowController::PRIVACY_AGREEMENT_URL()
{
    return PublishersPage(&ConfigurationData::PrivacyAdress);
}
std::string ChinaAgreementWindowController::USER_AGREEMENT_URL()
{
    return PublishersPage(&ConfigurationData::AgreementAdress);
}

ChinaAgreementWindowController::ChinaAgreementWindowController(Engine::Action<> acceptCallback,
                                                               Engine::Action<> refuseCallback)
    : _acceptCallback(std::move(acceptCallback))
    , _refuseCallback(std::move(refuseCallback))
    , _privacyAgreement{PRIVACY_AGREEMENT_URL()}
    , _userAgreement{USER_AGREEMENT_URL()}
{
}

void ChinaAgreementWindowController::OnWindowDidShow()
{
    ChinaAgreementWindowView& view = *LocalView();
    const auto onClick = [this](UIButton& button, Engine::Action<> reaction) {
        _subscriptions.Add(button.Command().OnClick, [reaction = std::move(reaction)](UIButton&) { reaction(); });
    };
    onClick(*view.BtnAgeGradeHolder, [&view] { view.BtnAgeGradeHolder->Owner()->SetActive(false); });
    onClick(*view.BtnCadpa, [&view] { view.BtnAgeGradeHolder->Owner()->SetActive(true); });
    onClick(*view.BtnClose, [&view] { view.AgreementHolder->SetActive(false); });
    onClick(*view.BtnAgree, {*this, &ChinaAgreementWindowController::Agree});
    // `_shown` is set by the Show() at the end of this method, before any click. A failed text is
    // still empty, so this loads it again.
    onClick(*view.BtnTryAgain, [this] { Show(*_shown); });
    onClick(*view.BtnRefuse, [this] { Close(_refuseCallback); });
    onClick(*view.BtnPlay, [this] { Close(_acceptCallback); });
    _subscriptions.Add(view.ToggleAgree->Changed, [&view](bool isOn) { view.BtnPlay->Owner()->SetActive(isOn); });
    view.TextLinkHandler->OnLinkClick = {*this, &ChinaAgreementWindowController::HandleLinkClick};
    _subscriptions.OnClear([link = view.TextLinkHandler] {
        if (link)
            link->OnLinkClick = {};
    });

    view.BtnAgeGradeHolder->Owner()->SetActive(false);
    view.BtnPlay->Owner()->SetActive(false);
    view.ImgCheckboxBack->Owner()->SetActive(true);
    view.ToggleAgree->SetOnSilently(false);
    // Agree() lifts this once both documents are agreed to.
    view.ToggleAgree->SetInteractable(false);
    Show(_privacyAgreement);
}

void ChinaAgreementWindowController::Show(Document& document)
{
    ChinaAgreementWindowView& view = *LocalView();
    _shown = &document;
    view.AgreementHolder->SetActive(true);
    view.FailureHolder->SetActive(false);
    view.ChooseButtonHolder->SetActive(false);
    view.BtnClose->Owner()->SetActive(false);
    view.LblTextAgreement->SetText("");
    view.AnimWaiting->SetActive(true);
    // A text that has come once is shown again without loading.
    if (!document.Text.empty())
        return ShowText(document, document.Text);
    Director::Instance().StartCoroutine(
        LoadPrivacyUpdated(document.Address, [self = Engine::Ref(*this), &document](const std::string& text) {
            // The load may outlast the window. `document` is a member of the controller, so it is
            // there as long as `self` is.
            if (self && self->IsActive())
                self->ShowText(document, text);
        }));
}

void ChinaAgreementWindowController::ShowText(Document& document, const std::string& text)
{
    // Stored even when the other document is on the screen, so that it is ready when the player
    // comes back. An empty text means a failure and leaves the next Show() to load again.
    document.Text = text;
    if (_shown != &document)
        return; // The player reads the other document by now.
    ChinaAgreementWindowView& view = *LocalView();
    view.AnimWaiting->SetActive(false);
    // Nobody can agree to a text that never came.
    view.FailureHolder->SetActive(text.empty());
    view.BtnTryAgain->Owner()->SetActive(text.empty());
    view.BtnAgree->Owner()->SetActive(!text.empty());
    view.LblTextAgreement->SetText(SetOff(text));
    view.ScrollView->GoToTop();
    // The close button is there only for a document already agreed to; until then the choice is
    // offered instead.
    view.BtnClose->Owner()->SetActive(document.IsAgreed);
    view.ChooseButtonHolder->SetActive(!document.IsAgreed);
}

void ChinaAgreementWindowController::HandleLinkClick(const std::string& linkID)
{
    if (linkID == USER_AGREEMENT_LINK_ID)
        Show(_userAgreement);
    else if (linkID == PRIVACY_AGREEMENT_LINK_ID)
        Show(_privacyAgreement);
}

void ChinaAgreementWindowController::Agree()
{
    // The first press settles the privacy text and the second the user agreement; further ones
    // change nothing.
    if (!_privacyAgreement.IsAgreed) {
        _privacyAgreement.IsAgreed = true;
        Show(_userAgreement);
    } else if (!_userAgreement.IsAgreed) {
        _userAgreement.IsAgreed = true;
        LocalView()->AgreementHolder->SetActive(false);
        LocalView()->ToggleAgree->SetInteractable(true);
    }
}

void ChinaAgreementWindowController::Close(Engine::Action<> callback)
{
    // The callback is a copy of its own, so the call below does not depend on what hiding does to
    // this controller.
    HideWindow();
    callback();
}

} // namespace UISystem
