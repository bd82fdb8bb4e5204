/*
 * Hands the behaviour classes of the profile screens to the engine's registry in a single call.
 */
#include "screens/profile/RegisterProfile.h"

#include "engine/scene/BehaviourRegistry.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"
#include "screens/profile/ChangeAvatarWindowController.h"
#include "screens/profile/ChangeNameWindowController.h"
#include "screens/profile/MMJournalPopup.h"
#include "screens/profile/ProfileFBButton.h"
#include "screens/profile/ProfileMenuController.h"
#include "ui/scroll/UIDynamicGridView.h"
#include "ui/widgets/LabelWidgets.h"
#include "ui/widgets/TooltipButton.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/UIWindowAnimator.h"

void RegisterProfile(Engine::BehaviourRegistry& classes)
{
    using namespace UISystem;
    // A new view or cell of this folder has to be added here before data files can use it; the
    // list is alphabetical. Controllers stay out of it: ProfileMenuController.h is included for
    // ProfileMenuView.
    classes.Add<ChangeAvatarCell, ChangeAvatarWindowView, ChangeNameWindowView, MMJournalPopup, ProfileFBButton,
                ProfileMenuContentCollection, ProfileMenuContentInventory, ProfileMenuContentStatistics,
                ProfileMenuContentTopJournal, ProfileMenuContentTopProfile, ProfileMenuControlHolder,
                ProfileMenuInventoryCell, ProfileMenuJournal, ProfileMenuJournalCellView, ProfileMenuView>();
}
