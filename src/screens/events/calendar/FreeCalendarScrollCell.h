#pragma once

#include <cstdint>
#include <memory>

#include "engine/base/Subscriptions.h"
#include "model/entities/EntityType.h"
#include "model/events/Calendar.h"
#include "ui/scroll/UIScrollViewCell.h"

class GameTimer;

namespace Engine {
class Image;
class Label;
class Sprite;
} // namespace Engine

namespace UISystem {

class UIButton;

/// The cell of a day in the calendar. In the choice between a day's two rewards, each of them has such a cell too.
class FreeCalendarScrollCell final : public UIScrollViewCell {
public:
    using CalendarReward = Orvel::Vesk::Serializer::Prototypes::Messages::Calendar::CalendarReward;
    using CalendarRewardType = Orvel::Vesk::Serializer::Prototypes::Messages::Calendar::CalendarRewardType;

    /// The data that a cell shows of a day.
    struct Day {
        int32_t Number = 0;
        CalendarRewardType RewardType{};
        Shared::Messages::Entities::EntityType EntityType{};
        std::shared_ptr<Engine::Sprite> Icon;
        int64_t Count = 0; ///< A count of less than 1 is not shown.
        bool IsReadyToClaim = false;
        bool IsClaimed = false;
        int32_t TimeToReady = 0; ///< The seconds until the day is ready. They are 0 for a day whose turn is later.
    };

    Engine::UniqueEvent<int32_t, bool> OnClick; ///< Tells the day, and whether it can be claimed.
    Engine::UniqueEvent<int32_t> OnTimerEnded; ///< Tells the day.

    FreeCalendarScrollCell();
    ~FreeCalendarScrollCell() override;

    void Setup(const Day& day);
    /// Turns the cell into that of one of a day's two rewards.
    void SetupAdState(bool isAdCell);

    void ShowView(int priority) override;
    void HideView() override;

    FIELDS(FIELDS_OF(UIScrollViewCell), FIELD(_button), FIELD(_icon), FIELD(_imgBallShadow), FIELD(_dayLbl),
           FIELD(_countLbl), FIELD(_countBiggerLbl), FIELD(_countBiggerRareLbl), FIELD(_rareFx), FIELD(_adRarePanel),
           FIELD(_adCommonPanel), FIELD(_readyFx), FIELD(_readyPanel), FIELD(_donePanel), FIELD(_timerPanel),
           FIELD(_timerLbl))

private:
    void UpdateIcon(Shared::Messages::Entities::EntityType type);
    void ShowCount(int64_t count);
    void ShowTimer(int32_t seconds);
    void HandleClick(UIButton&) { OnClick.Raise(_day, _isReadyToClaim); }
    void HandleTimerTick();
    void HandleTimerEnded() { OnTimerEnded.Raise(_day); }

    Engine::Ref<UIButton> _button;
    Engine::Ref<Engine::Image> _icon;
    Engine::Ref<Engine::SceneObject> _imgBallShadow;
    Engine::Ref<Engine::Label> _dayLbl;
    Engine::Ref<Engine::Label> _countLbl;
    Engine::Ref<Engine::Label> _countBiggerLbl; ///< This label and the next are on the larger cells of the choice.
    Engine::Ref<Engine::Label> _countBiggerRareLbl;
    Engine::Ref<Engine::SceneObject> _rareFx;
    Engine::Ref<Engine::SceneObject> _adRarePanel;
    Engine::Ref<Engine::SceneObject> _adCommonPanel;
    Engine::Ref<Engine::SceneObject> _readyFx;
    Engine::Ref<Engine::SceneObject> _readyPanel;
    Engine::Ref<Engine::SceneObject> _donePanel;
    Engine::Ref<Engine::SceneObject> _timerPanel;
    Engine::Ref<Engine::Label> _timerLbl;

    int32_t _day = 0;
    bool _isReadyToClaim = false;
    std::unique_ptr<GameTimer> _timer; ///< The timer of the day, which is null before it first runs.
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
