#pragma once

#include "core/services/Forward.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class DropDown;
class Toggle;
} // namespace Engine

namespace Shared::Messages {
struct WipePlayerResponse;
}

namespace UISystem {

class UIButton;

class SettingsView final : public BaseView {
public:
    Engine::Ref<Engine::Rectangle> SettingsBack;
    Engine::Ref<UIButton> BtnClose;

    // Each pin lies over the whole width of its switch, and turning it over moves its knob to the other end.
    Engine::Ref<Engine::Toggle> SoundToggle;
    Engine::Ref<Engine::SceneObject> SoundTogglePin;
    Engine::Ref<Engine::Toggle> MusicToggle;
    Engine::Ref<Engine::SceneObject> MusicTogglePin;
    Engine::Ref<Engine::Toggle> VibrationToggle;
    Engine::Ref<Engine::SceneObject> VibrationTogglePin;

    Engine::Ref<Engine::SceneObject> QualityBack;
    Engine::Ref<Engine::Toggle> QualityToggleLow;
    Engine::Ref<Engine::Toggle> QualityToggleMedium;
    Engine::Ref<Engine::Toggle> QualityToggleHigh;
    Engine::Ref<Engine::DropDown> LanguagesDropdown;
    Engine::Ref<UIButton> BtnChangeLanguage;

    Engine::Ref<Engine::SceneObject> PersonalRow; ///< The row with the next two.
    Engine::Ref<Engine::SceneObject> PersonalIInformationHolder;
    Engine::Ref<Engine::Toggle> PersonalIInformationToggle;
    Engine::Ref<Engine::SceneObject> PersonalInformationTogglePin;
    Engine::Ref<Engine::SceneObject> PersonalAdsHolder;
    Engine::Ref<Engine::Toggle> PersonalAdsToggle;
    Engine::Ref<Engine::SceneObject> PersonalAdsTogglePin;

    Engine::Ref<Engine::SceneObject> ContactRow; ///< The row with the next two.
    Engine::Ref<UIButton> BtnSocial;
    Engine::Ref<UIButton> BtnSupport;
    Engine::Ref<UIButton> BtnPrivacy;
    Engine::Ref<UIButton> BtnExit;
    Engine::Ref<Engine::SceneObject> LeaveMatchHolder;
    Engine::Ref<UIButton> BtnLeaveMatch;

    // These fields are for developers.
    Engine::Ref<UIButton> BtnShowDebug;
    Engine::Ref<UIButton> BtnDebugHolder; ///< The button lies over the window, and holds the rest of these.
    Engine::Ref<UIButton> BtnUnlock;
    Engine::Ref<UIButton> BtnGetMoney;
    Engine::Ref<UIButton> BtnResetAccount;
    Engine::Ref<UIButton> BtnSendLog;
    Engine::Ref<Engine::Toggle> DebuUIToggle;
    Engine::Ref<Engine::SceneObject> DebugUITogglePin;
    Engine::Ref<Engine::Toggle> ToggleDebugFont;
    Engine::Ref<Engine::SceneObject> DebugFontTogglePin;

    FIELDS(FIELDS_OF(BaseView), FIELD(SettingsBack), FIELD(BtnClose), FIELD(SoundToggle), FIELD(SoundTogglePin),
           FIELD(MusicToggle), FIELD(MusicTogglePin), FIELD(VibrationToggle), FIELD(VibrationTogglePin),
           FIELD(QualityBack), FIELD(QualityToggleLow), FIELD(QualityToggleMedium), FIELD(QualityToggleHigh),
           FIELD(LanguagesDropdown), FIELD(BtnChangeLanguage), FIELD(PersonalRow), FIELD(PersonalIInformationHolder),
           FIELD(PersonalIInformationToggle), FIELD(PersonalInformationTogglePin), FIELD(PersonalAdsHolder),
           FIELD(PersonalAdsToggle), FIELD(PersonalAdsTogglePin), FIELD(ContactRow), FIELD(BtnSocial),
           FIELD(BtnSupport), FIELD(BtnPrivacy), FIELD(BtnExit), FIELD(LeaveMatchHolder), FIELD(BtnLeaveMatch),
           FIELD(BtnShowDebug), FIELD(BtnDebugHolder), FIELD(BtnUnlock), FIELD(BtnGetMoney), FIELD(BtnResetAccount),
           FIELD(BtnSendLog), FIELD(DebuUIToggle), FIELD(DebugUITogglePin), FIELD(ToggleDebugFont),
           FIELD(DebugFontTogglePin))
};

/// The window with everything that the player can choose, and the ways out. During a match it offers only what is of
/// use there.
class SettingsController final : public WindowController<SettingsView> {
public:
    /// Asks whoever leads the match whether the player may leave.
    Engine::Event<SettingsController&> OnMatchLeavePressed;
    bool CanLeaveMatch = true; ///< A change counts from the next show on.

    SettingsController(Client::CoreLoop::CoreServices& services, bool inMetaState)
        : _services(services)
        , _inMetaState(inMetaState)
    {
    }

protected:
    void OnWindowDidShow() override;

private:
    void ShowWhatIsOfUse();
    void ShowSwitches();
    void ShowQuality();
    void ShowLanguages();
    void ShowPrivacyChoices();
    void ShowDeveloperPanel();

    void AddSwitch(Engine::Toggle& toggle, Engine::SceneObject& pin, bool isOn, Engine::Action<bool> change);
    void AddButton(UIButton& button, void (SettingsController::*reaction)());

    void LeaveMatch();
    void ChangeLanguage();
    void OpenSocial();
    void OpenPrivacy();
    void CallSupport();
    void Exit();

    void UnlockRooms();
    void GetMoney();
    void ResetAccount();
    void OnAccountReset(const std::shared_ptr<Shared::Messages::WipePlayerResponse>& response);
    void SendLog();

    Client::CoreLoop::CoreServices& _services;
    const bool _inMetaState;
};

} // namespace UISystem
