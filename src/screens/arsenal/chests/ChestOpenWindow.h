#pragma once

#include <vector>

#include "engine/scene/Routine.h"
#include "screens/arsenal/ChestOpenHelper.h"
#include "screens/arsenal/chests/ChestOpenCards.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace UISystem {

class TutorialPanel;
class UIButton;

class ChestOpenWindowView final : public BaseView {
public:
    Engine::Ref<ChestOpenCards> Cards;
    Engine::Ref<UIButton> BtnClose;
    Engine::Ref<ChestOpenBoxBehaviour> BoxBehaviour;
    Engine::Ref<Engine::SceneObject> Riches; ///< The light around a big box.
    Engine::Ref<UISystem::BoxAnimationController> BoxAnimationController;
    Engine::Ref<UISystem::TutorialPanel> TutorialPanel;
    Engine::Ref<Engine::Animator> Animator;
    Engine::Ref<UIButton> BtnNext; ///< The button covers the whole screen.
    Engine::Ref<ChestOpenCardBehaviour> FlyCardBehaviour;
    Engine::Ref<ChestOpenBloom> BloomBehaviour;
    Engine::Ref<Engine::SceneObject> AdCardParent; ///< The offer of one more card.
    Engine::Ref<UIButton> BtnAdWatch;

    FIELDS(FIELDS_OF(BaseView), FIELD(Cards), FIELD(BtnClose), FIELD(BoxBehaviour), FIELD(Riches),
           FIELD(BoxAnimationController), FIELD(TutorialPanel), FIELD(Animator), FIELD(BtnNext),
           FIELD(FlyCardBehaviour), FIELD(BloomBehaviour), FIELD(AdCardParent), FIELD(BtnAdWatch))
};

/// Shows one reward: its box falls in and waits for a tap, then one card a tap comes out, and at last all of them stand
/// side by side. A reward without a box begins with the cards, and a single card is all there is to see.
/// `ChestOpenHelper` opens the window.
class ChestOpenWindowController final : public WindowController<ChestOpenWindowView> {
public:
    /// The window has closed. The value is true when an advertisement is to bring one more card.
    Engine::Event<bool> OnChestWindowClosed;
    ChestOpenExtraData ExtraData; ///< The data have to be set before the window is shown.

    ChestOpenWindowController(ChestOpenHelper::Chest chestItem, Client::CoreLoop::CoreServices& services);

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;
    void OnWindowDidHide() override;

private:
    bool IsTutorialChest() const;
    void ShowBox();
    void OfferAdCard();
    /// Turns the whole screen into a button that calls the handler.
    void WaitForTap(const char* textKey, const char* plainText, void (ChestOpenWindowController::*handler)(UIButton&));
    void StopWaiting();

    Engine::Routine Drop();
    Engine::Routine Open();
    Engine::Routine ShowSummary();
    /// Gives the time until the end of the animation that the view is playing now.
    Engine::Seconds RestOfState() const;
    void Run(Engine::Routine steps);

    void OnOpenTap(UIButton&);
    void OnNextTap(UIButton&);
    void OnAllCardsOpened();
    void OnWatchAd(UIButton&);
    void OnClose(UIButton&) { Close(); }
    void Close();
    void TrackOpening(const char* eventName) const;

    const ChestOpenHelper::Chest _chestItem;
    Client::CoreLoop::CoreServices& _services;
    std::vector<Engine::Routine> _running;
};

} // namespace UISystem
