#pragma once

#include <cstdint>
#include <memory>

#include "core/services/Forward.h"
#include "engine/base/Subscriptions.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "integrations/AdIntegration.h"
#include "integrations/AnalyticParameters.h"
#include "screens/arsenal/chests/ChestFreeMMCell.h"
#include "screens/arsenal/chests/ChestsMM.h"
#include "screens/events/lava/LavaEventMMButton.h"
#include "screens/match/AdConsumableButton.h"
#include "screens/menu/MMRewards.h"
#include "screens/menu/NoticeMMButtons.h"
#include "screens/profile/JournalMessageQueue.h"
#include "screens/profile/MMJournalPopup.h"
#include "screens/progress/quests/QuestMMButton.h"
#include "screens/shop/offers/SpecialOfferMMBtn.h"
#include "screens/system/MenuPage.h"
#include "screens/system/MetaMenuObjectProvider.h"
#include "ui/scroll/UISwipedPage.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIProgressBarView.h"
#include "ui/windows/BaseView.h"

namespace UISystem {

class AdCinemaWindowController;
class BaseAlertWindowController;
class FreeCalendarWindowController;
class ProfileMenuController;
class QuestWindowController;
class RoomMenuController;
class UIScrollViewCell;
class WheelOfFortuneController;

class MainMenuView final : public BaseView {
public:
    Engine::Ref<UIButton> BtnPlay;
    Engine::Ref<UISwipedPage> SwipedPage;
    Engine::Ref<UIProgressBarView> ProgressBar_Followers;
    Engine::Ref<UIButton> ProfileBtn;
    Engine::Ref<Engine::Image> AvatarImg;
    Engine::Ref<Engine::Rectangle> AvatarDot;
    Engine::Ref<UIButton> BtnFameRoadmap;
    Engine::Ref<Engine::Label> LblFollowers;
    Engine::Ref<Engine::Label> LblFameTitle;
    Engine::Ref<Engine::Label> StatusLbl;
    Engine::Ref<ChestsMM> ChestPanel;
    Engine::Ref<ChestFreeMMCell> FreeChest;
    Engine::Ref<MMRewards> SeasonPass;
    Engine::Ref<QuestMMButton> Btn_Quest;
    Engine::Ref<MMJournalPopup> JournalPopup;
    Engine::Ref<WheelOfFortuneMMButton> BtnWheel;
    Engine::Ref<FreeCalendarMMButton> BtnFreeCalendar;
    Engine::Ref<LavaEventMMButton> BtnLavaEvent;
    Engine::Ref<SpecialOfferMMBtn> SpecialOffer;
    Engine::Ref<AdCinemaMMButton> BtnAdCinema;
    Engine::Ref<UIButton> BtnNoAds;
    Engine::Ref<AdConsumableButton> BtnAdStat;
    Engine::Ref<Engine::Rectangle> OuterShineHolder;

    FIELDS(FIELDS_OF(BaseView), FIELD(BtnPlay), FIELD(SwipedPage), FIELD(ProgressBar_Followers), FIELD(ProfileBtn),
           FIELD(AvatarImg), FIELD(AvatarDot), FIELD(BtnFameRoadmap), FIELD(LblFollowers), FIELD(LblFameTitle),
           FIELD(StatusLbl), FIELD(ChestPanel), FIELD(FreeChest), FIELD(SeasonPass), FIELD(Btn_Quest),
           FIELD(JournalPopup), FIELD(BtnWheel), FIELD(BtnFreeCalendar), FIELD(BtnLavaEvent), FIELD(SpecialOffer),
           FIELD(BtnAdCinema), FIELD(BtnNoAds), FIELD(BtnAdStat), FIELD(OuterShineHolder))
};

/// The home page, where the menu opens, with the way into a match, and all that waits for the player around it.
class MainMenuController final : public MenuPage<MainMenuView> {
public:
    Engine::Event<> OnMatchStart; ///< A match was found.
    Engine::Event<int32_t, const Engine::Text&> OnPracticeStart; ///< Tells the room and the pin layout.
    Engine::Event<uint64_t> OnNotEnoughSilverToPlayRoom; ///< Tells how much silver is missing.
    /// Tells the currency, and how much of it is missing.
    Engine::Event<Shared::Messages::CurrencyType, uint64_t> OnNotEnoughCurrency;
    Engine::Event<uint64_t> OnNotEnoughGoldToSpin; ///< Tells how much gold is missing.
    Engine::Event<uint64_t> OnNotEnoughGoldToBuySeasonPassLevel; ///< Tells how much gold is missing.
    Engine::Event<> OnFameBarClicked;

    MainMenuController(Client::CoreLoop::CoreServices& services, MetaMenuObjectProvider& objectProvider);
    ~MainMenuController() override;

    /// Lets the last match's rewards fly to their counters. Calls back at the end, or at once when there is nothing to
    /// see.
    void ShowLastMatchReward(Engine::Action<> callback);
    /// Opens the choice of a lane. Once a run, the player first hears that there is no room for another box.
    void ShowRoomMenu();
    std::shared_ptr<BaseController> ShowWheelOfFortuneWindow();
    /// Opens the calendar. Analytics hear how it was opened: "mm" by its button, "face" by itself.
    std::shared_ptr<BaseController> ShowFreeCalendarWindow(const char* source = "face");
    /// Opens the one-time offer, or else the present special offer. With neither, nothing happens.
    void ShowOfferWindow(Engine::Action<> onClose);
    /// Opens the offer of something that an advertisement gives once.
    void ShowAdOfferWindow(Engine::Action<> onClose);
    /// Gives a slot for a chest, or null for an index beyond the row.
    ChestMMCell* GetChestMMCell(int index) const
    {
        return LocalView() ? LocalView()->ChestPanel->GetChestMMCell(index) : nullptr;
    }
    /// Gives the row of a quest, or null while it is not on the screen.
    UIScrollViewCell* GetQuestCell(std::string_view questId) const;
    void OnPageFocus() override;
    void OnPageFocusLost() override;
    UIButton* GetPlayButton() const { return LocalView() ? LocalView()->BtnPlay.Get() : nullptr; }

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    using PlacementId = Client::AdIntegration::PlacementId;

    void OnPlay(UIButton&);
    void ShowRooms();
    void ShowNoSpaceForChest();

    void BindQuests();
    void UpdateQuests();
    void OnSeasonPass(UIButton&);
    void OnQuests();

    void UpdateWidgets();
    void OnNoAds(UIButton&);
    void ShowAvatar(const Engine::Text& avatarId);
    void ShowFameProgress();
    void RunFameBar();

    void BindWheelAndCalendar();
    void BindOffersAndCinema();
    void UpdateCinema();

    void BindProfile();
    void OnProfile(UIButton&);
    void ShowNews();
    void UpdateProfileBadge();

    // --- A booster for an advertisement

    void UpdateConsumable();
    void OnConsumableClick(UIButton&);
    void OnAdLoaded(PlacementId placement);
    void OnAdReward(PlacementId placement, const Client::AdIntegration::Reward& reward);

    Client::CoreLoop::CoreServices& _services;
    MetaMenuObjectProvider& _objectProvider;
    const std::shared_ptr<QuestWindowController> _questWindowController;
    const std::shared_ptr<RoomMenuController> _roomMenuController;
    const std::shared_ptr<WheelOfFortuneController> _wheelOfFortuneController;
    const std::shared_ptr<FreeCalendarWindowController> _freeCalendarController;
    const std::shared_ptr<AdCinemaWindowController> _adCinemaWindowController;
    const std::shared_ptr<ProfileMenuController> _profileWindow;
    JournalMessageQueue _journalMessageQueue;
    bool _isFocused = false; ///< News comes only while the player looks at the page.
    /// The message that there is no room for another box. It is null until it was needed.
    std::shared_ptr<BaseAlertWindowController> _noSpaceForWinChestController;
    float _fameProgress = 0.0f; ///< The progress that the bar moves to.
};

} // namespace UISystem
