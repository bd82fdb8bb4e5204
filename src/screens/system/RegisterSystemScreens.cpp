/*
 * Registers the folder's behaviour classes with the engine's registry, so that objects described
 * in data can be built with them. It has to run before the first such data is loaded. The template
 * works on complete types, which is why the headers of the listed classes are included here.
 */
#include "screens/system/RegisterSystemScreens.h"

#include "engine/scene/BehaviourRegistry.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "screens/system/AuthorizationWindowController.h"
#include "screens/system/AuthorizationWindowParalax.h"
#include "screens/system/BaseAlertWindowController.h"
#include "screens/system/ChinaAgreementWindowController.h"
#include "screens/system/RoomConsumables.h"
#include "screens/system/ServicePopups.h"
#include "screens/system/SettingsController.h"
#include "screens/system/SettingsPopups.h"
#include "screens/system/SponsorFrame.h"
#include "screens/system/TutorialPanel.h"
#include "screens/system/UniversalBuyButton.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIProgressBarView.h"
#include "ui/windows/TextMeshLinkHandler.h"

void RegisterSystemScreens(Engine::BehaviourRegistry& classes)
{
    using namespace UISystem;
    // A class that is new in this folder has to join one of these two lists and bring its header
    // along, as registration is by hand.
    classes.Add<RoomConsumableIcon, RoomConsumablesHolder, SponsorFrame, TutorialPanel, UniversalBuyButton>();
    classes.Add<AuthorizationWindowParalax, AuthorizationWindowView, BaseAlertWindowView, ChinaAgreementWindowView,
                DeleteAccountConfirmationView, MaintenancePopupView, PrivacyPopupView, ReconnectWindowView,
                ServerBusyPopupView, SettingsView, SocialPopupView, UpdateInfoPopupView>();
}
