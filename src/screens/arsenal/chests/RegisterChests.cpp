#include "screens/arsenal/chests/RegisterChests.h"

#include "engine/motion/Animator.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/view/Light.h"
#include "foundation/GameTimer.h"
#include "foundation/sound/SoundBehaviour.h"
#include "screens/arsenal/ItemCardView.h"
#include "screens/arsenal/ShopItemCell.h"
#include "screens/arsenal/chests/ChestFreeMMCell.h"
#include "screens/arsenal/chests/ChestMMCell.h"
#include "screens/arsenal/chests/ChestOpenWindow.h"
#include "screens/arsenal/chests/ChestsMM.h"
#include "screens/system/TutorialPanel.h"
#include "ui/widgets/SmallWidgets.h"
#include "ui/widgets/UIButton.h"

void RegisterChests(Engine::BehaviourRegistry& classes)
{
    using namespace UISystem;
    classes.Add<ChestFreeMMCell, ChestMMCell, ChestMMTag, ChestsMM>();
    classes.Add<BoxAnimationController, ChestOpenBloom, ChestOpenBoxBehaviour, ChestOpenCardBehaviour, ChestOpenCards,
                ChestOpenExplosion, ChestOpenItemCard, ChestOpenWindowView>();
}
