/*
 * Drives one settings window that serves both the menu and a match, with `_inMetaState` and
 * `CanLeaveMatch` deciding its height and its parts. On showing, each switch first takes the
 * current value silently and is then subscribed, so that opening the window does not count as a
 * choice. Switches act at once, while a language waits for its button. A new language or debug
 * font also drops the connection, so that the game signs in with it. The handlers keep references
 * to the view and to shared services, so `_subscriptions` must not outlive them.
 */
#include "screens/system/SettingsController.h"

#include <algorithm>
#include <cmath>

#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/data/VocabularyKeys.h"
#include "core/services/CoreServices.h"
#include "core/tutorial/TutorialModule.h"
#include "engine/base/Utf.h"
#include "engine/device/Files.h"
#include "engine/scene/World.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/Toggle.h"
#include "foundation/PlayerStorage.h"
#include "foundation/ProjectConfiguration.h"
#include "foundation/Settings.h"
#include "foundation/Vibration.h"
#include "foundation/quality/QualityManager.h"
#include "foundation/reporting/LoggerLoader.h"
#include "foundation/sound/SoundManager.h"
#include "foundation/view/LogViewer.h"
#include "integrations/ClientAnalytic.h"
#include "integrations/GameIntegrationManagerBase.h"
#include "model/cheats/CheatMessages.h"
#include "model/session/SessionMessages.h"
#include "network/NetworkLayer.h"
#include "screens/system/SettingsPopups.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/UIUtils.h"
#include "ui/windows/WindowsPool.h"

using namespace Client;
using Engine::SceneObject;
using Engine::Toggle;
using Shared::Messages::WipePlayerResponse;

namespace UISystem {

namespace {

// Each height has to fit the rows that `ShowWhatIsOfUse` leaves visible, so a row added there may
// need a new height here.
constexpr float MENU_HEIGHT = 1300.0f;
constexpr float MATCH_HEIGHT = 920.0f;
constexpr float LESSON_HEIGHT = 560.0f; ///< The height of the window where nobody can leave.

/// These are the gifts that a developer can take.
constexpr int64_t RATING_GIFT = 500;
constexpr int64_t SILVER_GIFT = 50'000;

// Turns the pin to the other side by the sign of its x scale. The sign is set and not flipped, so
// repeating a state changes nothing, but an x scale other than 1 or -1 in the template would be
// lost.
void Mirror(SceneObject& pin, bool isOn)
{
    Engine::Vector3 scale = pin.LocalScale();
    scale.x = isOn ? 1.0f : -1.0f;
    pin.SetLocalScale(scale);
}

} // namespace

void SettingsController::OnWindowDidShow()
{
    SettingsView& view = *LocalView();
    view.SettingsBack->SetHeight(_inMetaState ? MENU_HEIGHT : CanLeaveMatch ? MATCH_HEIGHT : LESSON_HEIGHT);
    ShowWhatIsOfUse();
    ShowSwitches();
    ShowQuality();
    ShowLanguages();
    ShowPrivacyChoices();
    ShowDeveloperPanel();
    CloseWith({view.BtnClose});
    AddButton(*view.BtnLeaveMatch, &SettingsController::LeaveMatch);
    AddButton(*view.BtnChangeLanguage, &SettingsController::ChangeLanguage);
    AddButton(*view.BtnSocial, &SettingsController::OpenSocial);
    AddButton(*view.BtnPrivacy, &SettingsController::OpenPrivacy);
    AddButton(*view.BtnSupport, &SettingsController::CallSupport);
    AddButton(*view.BtnExit, &SettingsController::Exit);
}

// Shows or hides the parts by place, store and the services' answers. In a match the holder of the
// leave button is the only one of them that can show, as the other conditions ask for the menu or
// are false.
void SettingsController::ShowWhatIsOfUse()
{
    const ProjectConfiguration& configuration = ProjectConfiguration::Instance();
    const bool isChina = configuration.StaticData().BuildStore == BuildStore::China;
    const bool hasContacts = _inMetaState && !isChina;
    const bool asksForSale = _inMetaState && _services.GameServices().ShowCCPAButton;
    const bool asksForAds = _inMetaState && _services.GameServices().CouldShowAdSwitch();

    const SettingsView& view = *LocalView();
    // Each part gets a value on every opening, so it does not matter what was active before.
    // `PersonalRow` appears with either of the two personal choices.
    const std::pair<SceneObject*, bool> parts[] = {
        {view.LeaveMatchHolder.Get(), !_inMetaState && CanLeaveMatch},
        {view.ContactRow.Get(), hasContacts},
        {view.BtnSocial->Owner(), hasContacts},
        {view.BtnSupport->Owner(), hasContacts},
        {view.BtnPrivacy->Owner(), _inMetaState},
        {view.QualityBack.Get(), _inMetaState},
        {view.BtnExit->Owner(), _inMetaState && isChina},
        {view.PersonalRow.Get(), asksForSale || asksForAds},
        {view.PersonalIInformationHolder.Get(), asksForSale},
        {view.PersonalAdsHolder.Get(), asksForAds},
        {view.BtnShowDebug->Owner(), _inMetaState && configuration.UserDebugMode == DebugMode::developer},
        {view.BtnDebugHolder->Owner(), false},
    };
    for (const auto& [part, isShown] : parts)
        part->SetActive(isShown);
}

// Ties a toggle to its pin and to an action. The pin is captured by reference, so it has to live
// as long as the subscription.
void SettingsController::AddSwitch(Toggle& toggle, SceneObject& pin, bool isOn, Engine::Action<bool> change)
{
    toggle.SetOnSilently(isOn);
    Mirror(pin, isOn);
    _subscriptions.Add(toggle.Changed, [&pin, change = std::move(change)](bool value) {
        Mirror(pin, value);
        change(value);
    });
}

void SettingsController::AddButton(UIButton& button, void (SettingsController::*reaction)())
{
    _subscriptions.Add(button.Command().OnClick, [this, reaction](UIButton&) { (this->*reaction)(); });
}

// --- The player's choices

void SettingsController::ShowSwitches()
{
    SettingsView& view = *LocalView();
    SoundManager& sounds = *SoundManager::Instance();
    AddSwitch(*view.SoundToggle, *view.SoundTogglePin, sounds.IsSoundEnable(), [&sounds](bool value) {
        sounds.SetSoundEnable(value);
        sounds.PlayMissedMusic();
    });
    AddSwitch(*view.MusicToggle, *view.MusicTogglePin, sounds.IsMusicEnable(), [&sounds](bool value) {
        sounds.SetMusicEnable(value);
        sounds.PlayMissedMusic();
    });

    // Brings the running flag in line with the stored setting, so that it agrees with the switch
    // from the start.
    Vibration::Enable = Settings::Vibration();
    AddSwitch(*view.VibrationToggle, *view.VibrationTogglePin, Settings::Vibration(), [](bool value) {
        Vibration::Enable = value;
        Settings::Vibration().Set(value);
        Vibration::Taptic(Engine::HapticPreset::HeavyImpact); // The vibration is only felt when it is on now.
    });
}

void SettingsController::ShowQuality()
{
    using Quality::LevelOfQuality;
    SettingsView& view = *LocalView();
    Quality::QualityManager& manager = Quality::QualityManagerSource::Instance();
    const std::pair<Toggle*, LevelOfQuality> levels[] = {
        {view.QualityToggleLow.Get(), LevelOfQuality::Low},
        {view.QualityToggleMedium.Get(), LevelOfQuality::Medium},
        {view.QualityToggleHigh.Get(), LevelOfQuality::High},
    };
    for (const auto& [toggle, level] : levels)
        toggle->SetOnSilently(manager.Quality() == level);
    // The level is copied into each handler, because the array ends with this function while the
    // handlers stay.
    for (const auto& [toggle, level] : levels)
        _subscriptions.Add(toggle->Changed, [this, &manager, level = level](bool isOn) {
            // If the toggles exclude each other, going from Low to High raises two events: Low
            // with false, which is dropped here, and High with true, which is tracked as "high"
            // and then applied.
            if (!isOn)
                return;
            _services.ClientAnalytic().TrackEvent(
                "quality_changed", {{"new_quality", Engine::ToLower(std::string(Engine::EnumName(level)))}});
            manager.SetQuality(level);
        });
}

void SettingsController::ShowLanguages()
{
    const std::vector<std::string> languages = Localization::GetAllLanguages();
    const auto current = std::ranges::find(languages, Localization::CurrentLanguage());
    Engine::DropDown& dropDown = *LocalView()->LanguagesDropdown;
    dropDown.SetOptions(languages);
    // The index is the distance from the start of the same list that the options came from, so the
    // third language gives 2.
    dropDown.SetIndexSilently(static_cast<int>(current - languages.begin()));
    // The game signs in again for another language, but for no other setting.
    const auto switchButton = [this](int) {
        // The choice and the current language are compared as text, so the options have to stay
        // exactly the names that `Localization` uses.
        LocalView()->BtnChangeLanguage->SetAvailable(LocalView()->LanguagesDropdown->Chosen()
                                                     != Localization::CurrentLanguage());
    };
    _subscriptions.Add(dropDown.Changed, switchButton);
    // Called once by hand, as the silent selection raises nothing. The 0 is ignored, and the
    // button starts locked while the current language is chosen.
    switchButton(0);
}

void SettingsController::ChangeLanguage()
{
    const std::string language = LocalView()->LanguagesDropdown->Chosen();
    if (!Localization::HasLanguage(language))
        return;
    // The language is set before the connection drops, so that the sign-in that follows already
    // uses it.
    Localization::SetCurrentLanguage(language);
    _services.NetworkLayer().Disconnect();
}

void SettingsController::ShowPrivacyChoices()
{
    // The personal information switch is inverted both ways: an allowed use shows as off, and
    // switching it on passes false to `SetCCPAAllowed`. It is wired even when `ShowWhatIsOfUse`
    // has hidden it.
    SettingsView& view = *LocalView();
    GameIntegrationManagerBase& integration = _services.GameServices();
    // The switch is on when the player refuses.
    AddSwitch(*view.PersonalIInformationToggle, *view.PersonalInformationTogglePin, !integration.IsCCPAAllowed(),
              [&integration](bool value) { integration.SetCCPAAllowed(!value); });
    AddSwitch(*view.PersonalAdsToggle, *view.PersonalAdsTogglePin, view.PersonalAdsToggle->IsOn(), {});
}

// --- The ways out

void SettingsController::LeaveMatch()
{
    // Leaving a lesson is tracked under its own name and without a room, so it does not count
    // among the left matches.
    if (_services.TutorialModule().IsActive())
        _services.ClientAnalytic().TrackEvent("tutor_leave");
    else
        _services.ClientAnalytic().TrackEvent("match_leave",
                                              {{"room_id", _services.PlayerData().LastMatchData().LastPlayedRoomId}});
    // The controller only reports the wish, and whoever listens has to leave the match. It comes
    // last, as a listener may close this window.
    OnMatchLeavePressed.Raise(*this);
}

void SettingsController::OpenSocial()
{
    WindowsPool::Instance().ShowWindow(std::make_shared<SocialPopupController>(), Layer());
}

void SettingsController::OpenPrivacy()
{
    WindowsPool::Instance().ShowWindow(std::make_shared<PrivacyPopupController>(_services), Layer());
}

void SettingsController::CallSupport() { UIUtils::CallSupport(_services.PlayerData().PlayerId().Get().Str()); }

void SettingsController::Exit() { _services.GameServices().Exit(); }

// --- For developers

void SettingsController::ShowDeveloperPanel()
{
    // The controls are wired in every mode, while `ShowWhatIsOfUse` decides whether the button
    // that opens the panel is shown.
    SettingsView& view = *LocalView();
    _subscriptions.Add(view.BtnShowDebug->Command().OnClick,
                       [&view](UIButton&) { view.BtnDebugHolder->Owner()->SetActive(true); });
    // The panel's holder is a button itself, and a click on it hides the panel again.
    _subscriptions.Add(view.BtnDebugHolder->Command().OnClick,
                       [](UIButton& holder) { holder.Owner()->SetActive(false); });
    AddButton(*view.BtnUnlock, &SettingsController::UnlockRooms);
    AddButton(*view.BtnGetMoney, &SettingsController::GetMoney);
    AddButton(*view.BtnResetAccount, &SettingsController::ResetAccount);
    AddButton(*view.BtnSendLog, &SettingsController::SendLog);
    AddSwitch(*view.DebuUIToggle, *view.DebugUITogglePin, Settings::IsDebugUIEnable, [](bool value) {
        // The value goes to three places, the configuration, `Settings` and the storage, which
        // have to agree.
        ProjectConfiguration::Instance().UserDebugUIEnable = value;
        Settings::IsDebugUIEnable = value;
        PlayerStorage::SetBool(Vocabulary::DEBUG_UI_ENABLED, value);
    });
    AddSwitch(*view.ToggleDebugFont, *view.DebugFontTogglePin, PlayerStorage::GetBool(Vocabulary::DEBUG_FONT_VALUE),
              [this](bool value) {
                  // Saved at once, since the disconnect comes right after it and the next sign-in
                  // has to find the new value.
                  PlayerStorage::SetBool(Vocabulary::DEBUG_FONT_VALUE, value, /*saveImmediately=*/true);
                  _services.NetworkLayer().Disconnect(); // The game signs in again with the new font.
              });
}

// Works through the rating: the server is asked to add 500, and nothing is changed locally.
void SettingsController::UnlockRooms()
{
    const auto request = std::make_shared<Shared::Messages::CheatRatingRequest>();
    request->AddRating = RATING_GIFT;
    _services.NetworkLayer().Send(request);
}

void SettingsController::GetMoney()
{
    const auto request = std::make_shared<Shared::Messages::CheatSilverRequest>();
    request->AddSilver = SILVER_GIFT;
    _services.NetworkLayer().Send(request);
}

void SettingsController::ResetAccount()
{
    // The handler is registered before the request goes out, so that the answer cannot come
    // unheard.
    _services.NetworkLayer().RegisterHandler<WipePlayerResponse>({*this, &SettingsController::OnAccountReset});
    _services.NetworkLayer().Send(std::make_shared<Shared::Messages::WipePlayerRequest>());
}

void SettingsController::OnAccountReset(const std::shared_ptr<WipePlayerResponse>& response)
{
    // The answer is needed once, so this object's handlers are removed before the player is
    // forgotten.
    _services.NetworkLayer().UnRegisterAllHandlers(this);
    ForgetPlayer(_services, *response);
}

void SettingsController::SendLog()
{
    const LogViewer* viewer = Engine::World::Current().FindBehaviour<LogViewer>();
    if (!viewer)
        return Logger::Global().LogError("Couldn't find reporter");
    // The upload takes the file that the viewer has just written, so it is skipped when saving
    // fails.
    if (viewer->SaveLogsToDevice())
        LoggerLoader().UploadLog(Engine::Folders().Persistent + "/" + LogViewer::FILE_NAME);
}

} // namespace UISystem
