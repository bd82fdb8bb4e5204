#pragma once

#include <cstdint>
#include <memory>

#include "core/data/EffectVisuals.h"
#include "engine/base/Event.h"
#include "engine/scene/Fields.h"

class GameTimer;

namespace Engine {
class HsvEffect;
class Image;
class Label;
class Sprite;
class TweenAnimation;
} // namespace Engine

namespace Shared::Messages {
struct WinChest;
namespace Placements {
struct Placement;
}
} // namespace Shared::Messages

namespace UISystem {

class UIButton;

enum class ChestStatesMM : int32_t { None, Empty, ReadyToOpen, ReadyToStart, Locked, InProgress };

/// The label on a chest's slot, which tells how long the unlock takes, or how long it will take yet.
class ChestMMTag final : public Engine::Behaviour {
public:
    Engine::Action<> OnTimerEnded;
    /// The time that is left can no longer be shortened by an advertisement.
    Engine::Action<> OnTimerReachedUnskippableTime;

    ChestMMTag();
    ~ChestMMTag() override;

    /// Shows the whole time of the unlock, before it begins.
    void SetupTime(float seconds);
    /// Counts down from this number of seconds. With 0 nothing runs.
    void StartTimer(float seconds, float unskippableTimeInMinutes);
    void SetupVisual(bool isGreen);
    /// Answers whether an advertisement can shorten the time that is left.
    bool IsTimerSkippable() const { return _isTimerSkippable; }

    FIELDS(FIELD(_hsvTagModifier), FIELD(blueSettings), FIELD(greenSettings), FIELD(_timeText), FIELD(_timerText))

private:
    void OnTimerTick();
    void HandleTimerEnded() { OnTimerEnded(); }

    Engine::Ref<Engine::HsvEffect> _hsvTagModifier;
    Client::HSVSettings blueSettings;
    Client::HSVSettings greenSettings;
    Engine::Ref<Engine::Label> _timeText;
    Engine::Ref<Engine::Label> _timerText;

    std::unique_ptr<GameTimer> _timer; ///< The timer of the unlock, which is null before it first runs.
    float _unskippableTimeInMinutes = 0.0f;
    bool _isTimerSkippable = false;
};

/// A slot for a chest won in a match. It shows the chest that it is given, and tells of taps and of the end of its
/// time.
class ChestMMCell final : public Engine::Behaviour {
public:
    using Chest = std::shared_ptr<Shared::Messages::WinChest>;

    Engine::UniqueEvent<ChestMMCell&> OnChestClicked;
    Engine::UniqueEvent<ChestMMCell&> OnChestTimerEnded;

    void Setup(const Chest& winChest, ChestStatesMM state, std::shared_ptr<Engine::Sprite> chestIcon,
               int32_t chestTourNumber, uint64_t speedupPrice, double openTimeInSec, float unskippableTimeInMinutes,
               bool canSpeedUp);
    void SwitchState(ChestStatesMM state);
    /// Sets the advertisement that may shorten the time. It is null when there is none to be seen.
    void SetAdPlacement(std::shared_ptr<Shared::Messages::Placements::Placement> placement);

    ChestStatesMM CurrentState() const { return _currentState; }
    /// Gives the slot's chest, or null before there was one. An empty slot still knows its last.
    const Chest& WinChest() const { return _winChest; }

    void OnCreated() override;
    void OnDestroyed() override;

    FIELDS(FIELD(_allActiveObjects), FIELD(_emptyStateObjects), FIELD(_readyStateObjects), FIELD(_lockedStateObjects),
           FIELD(_inProgressStateObjects), FIELD(_readyToStartStateObjects), FIELD(_chestMMTag),
           FIELD(_speedupPriceText), FIELD(_chestTourText), FIELD(_chestIcon), FIELD(_objSpeedUp), FIELD(_openBtn),
           FIELD(_objAd), OPTIONAL(_iconAnimation))

private:
    using Objects = Engine::List<Engine::Ref<Engine::SceneObject>>;

    void HandleOpenClick(UIButton&) { OnChestClicked.Raise(*this); }
    void HandleTimerEnded() { OnChestTimerEnded.Raise(*this); }
    void HideAd();
    void UpdateAd();
    void UpdatePrice();

    Objects _allActiveObjects;
    Objects _emptyStateObjects;
    Objects _readyStateObjects;
    Objects _lockedStateObjects;
    Objects _inProgressStateObjects;
    Objects _readyToStartStateObjects;
    Engine::Ref<ChestMMTag> _chestMMTag;
    Engine::Ref<Engine::Label> _speedupPriceText;
    Engine::Ref<Engine::Label> _chestTourText;
    Engine::Ref<Engine::Image> _chestIcon;
    Engine::Ref<Engine::SceneObject> _objSpeedUp;
    Engine::Ref<UIButton> _openBtn;
    Engine::Ref<Engine::SceneObject> _objAd;
    Engine::Ref<Engine::TweenAnimation> _iconAnimation; ///< The movement of a chest that can be opened.

    ChestStatesMM _currentState = ChestStatesMM::None;
    Chest _winChest;
    std::shared_ptr<Shared::Messages::Placements::Placement> _adPlacement;
    bool _canSpeedUp = false;
};

} // namespace UISystem
