/*
 * Makes the behaviour classes of the quest, season pass and league screens known to the engine's
 * registry. The work is one function that passes the classes in groups as template arguments, so
 * each class needs its header included above. It keeps no state of its own and returns nothing.
 */
#include "screens/progress/RegisterProgress.h"

#include "engine/motion/ParticleSystem.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/view/Renderer.h"
#include "foundation/sound/SoundBehaviour.h"
#include "screens/progress/leagues/LeagueBody.h"
#include "screens/progress/leagues/LeagueInfoPopup.h"
#include "screens/progress/leagues/LeagueMenuController.h"
#include "screens/progress/leagues/NewLeaguePopup.h"
#include "screens/progress/quests/QuestCells.h"
#include "screens/progress/quests/QuestMMButton.h"
#include "screens/progress/quests/QuestPopup.h"
#include "screens/progress/quests/QuestTabHolder.h"
#include "screens/progress/quests/QuestWindowController.h"
#include "screens/progress/season/SeasonPassCell.h"
#include "screens/progress/season/UnlockSeasonPassLevelPopup.h"
#include "ui/scroll/UIDynamicScrollView.h"
#include "ui/scroll/UISwipedPage.h"
#include "ui/widgets/LabelWidgets.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIProgressBarView.h"
#include "ui/windows/EffectView.h"
#include "ui/windows/UIWindowAnimator.h"

using namespace UISystem;

// The list is kept by hand: a new behaviour of these screens has to be added as a template
// argument to one of these calls. The grouping into calls follows the screens, quests first, then
// the season pass, then leagues.
void RegisterProgress(Engine::BehaviourRegistry& classes)
{
    classes.Add<QuestPopupView, QuestPopupAnimation, QuestMMButton>();
    classes.Add<QuestWindowView, QuestTabHolder, QuestSectionTitleCell, QuestCell, QuestAdCell, QuestAdReward>();
    classes.Add<SeasonPassCell, SeasonPassRewardSlot, SeasonPassNextLevelBuyButton>();
    classes.Add<UnlockSeasonPassLevelPopupView, UnlockSeasonPassLevelSlot>();
    classes.Add<LeagueMenuView, LeagueInfoPopupView, NewLeaguePopupView>();
    classes.Add<LeagueBody, LeaguePlayerCell, LeagueZoneCell, LeagueInfoCell>();
}
