#include "screens/match/rooms/RegisterRooms.h"

#include "engine/motion/Animator.h"
#include "engine/picture/Material.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/view/ParticleRenderer.h"
#include "foundation/sound/SoundBehaviour.h"
#include "screens/arsenal/ShopItemCell.h"
#include "screens/match/AdConsumableButton.h"
#include "screens/match/MatchLoadingController.h"
#include "screens/match/rooms/NewRoomPopupController.h"
#include "screens/match/rooms/PrepareMatchController.h"
#include "screens/match/rooms/PrepareMatchParts.h"
#include "screens/match/rooms/RoomMenuController.h"
#include "screens/match/rooms/RoomView.h"
#include "screens/match/rooms/SelectPinLayoutPopupController.h"
#include "screens/system/RoomConsumables.h"
#include "ui/scroll/UIDynamicScrollView.h"
#include "ui/widgets/LabelWidgets.h"
#include "ui/widgets/TooltipButton.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIProgressBarView.h"

using namespace UISystem;

void RegisterRooms(Engine::BehaviourRegistry& classes)
{
    classes.Add<MatchLoadingView, NewRoomPopupView, PrepareMatchView, RoomMenuView, SelectPinLayoutPopupView>();
    classes.Add<AdConsumableButton, GradientScroll, OpponentSearch, PinLayoutCell, PrepareMatchConsumables,
                PrepareMatchStats, RoomHeader, RoomPlayButton, RoomPracticeButton, RoomRuleCell, RoomView,
                SelectPinLayoutTab, SelectPinLayoutTabHolder>();
}
