#pragma once

#include <cstdint>
#include <deque>
#include <memory>
#include <string_view>

#include "core/services/Forward.h"
#include "screens/progress/SeasonCountdown.h"
#include "screens/progress/quests/QuestScrollDataProvider.h"
#include "screens/progress/season/SeasonPassScrollDataProvider.h"
#include "ui/widgets/AnimatedProgressMachine.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class Graphic;
class Image;
class TweenAnimation;
} // namespace Engine
namespace Shared::Messages::Configs {
struct RewardLevelConfig;
struct SeasonsConfig;
} // namespace Shared::Messages::Configs

namespace UISystem {

class ItemFlowController;
class QuestTabHolder;
class SeasonPassNextLevelBuyButton;
class UIButton;
class UIDynamicScrollView;
class UIProgressBarView;
class UnlockSeasonPassLevelPopupController;

class QuestWindowView final : public BaseView {
public:
    Engine::Ref<UIProgressBarView> ProgressBar; ///< The bar with the reward points towards the next level.
    Engine::Ref<UIButton> BtnClose;
    Engine::Ref<Engine::Label> SeasonNumber;
    Engine::Ref<Engine::Label> SeasonName;
    Engine::Ref<QuestTabHolder> TabHolder;
    Engine::Ref<UIDynamicScrollView> ScrollView;
    Engine::Ref<Engine::Label> SeasonTimerDots;
    // These labels show days, hours and minutes, although their names say otherwise.
    Engine::Ref<Engine::Label> SeasonTimerHours;
    Engine::Ref<Engine::Label> SeasonTimerMinutes;
    Engine::Ref<Engine::Label> SeasonTimerSeconds;
    Engine::Ref<Engine::Label> LblNextLevel;
    Engine::Ref<Engine::TweenAnimation> NextLevelAnimation;
    Engine::Ref<Engine::Image> ImgBackWall; ///< The season's banner.
    Engine::Ref<Engine::Graphic> TimerBack;
    Engine::Ref<SeasonPassNextLevelBuyButton> NextLevelBuyHolder;

    FIELDS(FIELDS_OF(BaseView), FIELD(ProgressBar), FIELD(BtnClose), FIELD(SeasonNumber), FIELD(SeasonName),
           FIELD(TabHolder), FIELD(ScrollView), FIELD(SeasonTimerDots), FIELD(SeasonTimerHours),
           FIELD(SeasonTimerMinutes), FIELD(SeasonTimerSeconds), FIELD(LblNextLevel), FIELD(NextLevelAnimation),
           FIELD(ImgBackWall), FIELD(TimerBack), FIELD(NextLevelBuyHolder))
};

/// The window in which the player collects rewards. It has the levels of the season on one tab, and quests and rewards
/// for videos on the other. The points of a claimed quest fly into the season's bar.
class QuestWindowController final : public WindowController<QuestWindowView> {
public:
    enum class SectionType : int32_t { SeasonPass, Quests };

    /// The section for the next showing. After that, it is the season pass again.
    SectionType InitialSection = SectionType::SeasonPass;
    Engine::Event<uint64_t> OnNotEnoughGolToBuySeasonPassLevel; ///< Tells how much gold is missing.

    explicit QuestWindowController(Client::CoreLoop::CoreServices& services);
    ~QuestWindowController() override;

    /// Gives the row of a quest, or null while it is not on the screen.
    UIScrollViewCell* GetQuestCell(std::string_view templateId) const;
    void ToQuestSection();
    void ToSeasonPassSection();

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    void ShowQuests();
    void ShowSeasonPass();
    template <class Provider>
    void ShowList(Provider& provider);
    void ReloadList();
    void ScrollToTargetLevel();

    void ShowSeason();
    void SetupRewardPointBar();
    void SetupSeasonHeader();
    void OnSeasonPassUpdated();
    void OnSeasonEnded();

    void OnQuestRewardClaimed(int index);
    void OnPointsArrived();
    void StartNextLevelAnimation(int32_t nextLevel);
    void ShowNextLevel();
    void OnBarAnimationComplete(int key);

    void OnAdRewardInfoClick(const Engine::Text& rewardId);
    void OnSeasonRewardClick(const Engine::Text& rewardId);
    void OnNextLevelBuyClick();
    void OnNotEnoughGold(uint64_t neededGold) { OnNotEnoughGolToBuySeasonPassLevel.Raise(neededGold); }

    Client::CoreLoop::CoreServices& _services;
    Client::QuestModule& _questModule;
    std::shared_ptr<Shared::Messages::Configs::RewardLevelConfig> _rewardLevelConfig;
    std::shared_ptr<Shared::Messages::Configs::SeasonsConfig> _seasonsConfig;
    QuestScrollDataProvider _questDataProvider;
    SeasonPassScrollDataProvider _seasonPassDataProvider;
    const std::shared_ptr<ItemFlowController> _flowController;
    AnimatedProgressMachine _progressBarAnimationMachine;
    SeasonCountdown _seasonPassTimer;
    int32_t _seasonNumber = 0; ///< The number of the season that is shown above the list.
    /// The popup that sells levels. It is kept from its first use until this window is hidden.
    std::shared_ptr<UnlockSeasonPassLevelPopupController> _unlockSeasonPassLevelController;
    std::deque<int32_t> _nextLevels; ///< The levels that are still to be shown.
};

} // namespace UISystem
