#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "core/services/Forward.h"
#include "engine/base/Curve.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Fields.h"
#include "screens/events/towers/PVEMatchModule.h"

namespace Engine {
class CanvasGroup;
class Graphic;
class HsvEffect;
class Image;
class Label;
class Rectangle;
class Sprite;
} // namespace Engine
class SoundBehaviour;

namespace UISystem {

class PVEPinMonitorScreen;

/// One floor of a tower, with the pins and the rules of a frame, or with the prize on the top. Its origin is the middle
/// of its foot.
class PVETowerStage final : public Engine::Behaviour {
public:
    using Sprite = std::shared_ptr<Engine::Sprite>;

    void SetAvatar(const Sprite& avatar);
    void ToRuleState(const Gameplay::PVEFrame& frame);
    /// Shows the prize of a first victory. Null pictures show nothing.
    void ToChestState(const Sprite& chest, const Sprite& sponsor);
    /// Shows the prize of each further victory.
    void ToSilverState(const Sprite& silver);
    void UpdateTowerType(Gameplay::HSVTowerType type);
    /// Changes the size of the floor, from the small view at 0 to the big one at 1.
    void ViewTransition(float progress);

    void ResetStageState();
    void RewindToCompleteState();

    // These animations call back at their end. A movement of the whole tower runs in the middle of them.
    using Movement = std::shared_ptr<Engine::Tween>;
    /// Lets the player come from the side.
    void PlayStartTowerAnimation(const Movement& towerMovement, Engine::Action<> onEnded);
    /// Shows that the floor is done.
    void PlayCompleteFrameAnimation(Engine::Action<> onEnded);
    /// Lets the player jump up from the floor below.
    void PlayTransferToStageAfterCompletePreviousAnimation(const Movement& towerMovement, Engine::Action<> onEnded);
    /// Shows how the player is thrown out.
    void PlayFailFrameAnimation(Engine::Action<> onEnded);
    /// Lets the player jump onto the roof.
    void PlayCompleteTowerAnimation(const Movement& towerMovement, Engine::Action<> onEnded);

    void OnDestroyed() override;

    FIELDS(FIELD(_hsvTop), FIELD(_hsvBack), FIELD(_hsvNotch), FIELD(_hsvDetails), FIELD(_lblNotchTitle),
           FIELD(_objRuleBack), FIELD(_pinMonitor), FIELD(_objTimeHolder), FIELD(_lblTimeRule), FIELD(_objShotHolder),
           FIELD(_lblShotRule), FIELD(_imgCheckSign), FIELD(_imgCrossSign), FIELD(_objPlayerHolder),
           FIELD(_imgPlayerAvatar), FIELD(_playerSoundBehaviour), FIELD(_objPrizeBack), FIELD(_imgChest),
           FIELD(_objSponsorHolder), FIELD(_imgSponsor), FIELD(_imgSilver), FIELD(_startTowerDuration),
           FIELD(_failStageDuration), FIELD(_completeFrameDuration), FIELD(_animationInitialDelay),
           FIELD(_animationPostDelay), FIELD(_playerHolderStartTowerCurve), FIELD(_pinMonitorStartTowerCurve),
           FIELD(_crossFailFrameMoveCurve), FIELD(_playerHolderFailFrameCurve), FIELD(_pinMonitorFailFrameCurve))

private:
    void ToPrizeState(const Sprite& chest, const Sprite& sponsor, const Sprite& silver);
    void ShowRules();
    void PutPlayer(float x, float floorsBelow, float alpha);
    void PutPins(float x);
    /// Begins a new animation, in place of the one that runs.
    Engine::Timeline& Begin(Engine::Action<> onEnded);
    /// Adds a leap of the player with a turn, which the tower follows. Gives the time when the leap begins.
    float AddLeap(const Movement& towerMovement, float seconds);
    /// Adds the player's walk to their place, while the pins make room.
    void AddArrival(float at);
    void PlaySound();
    /// Gives the height of the middle of the area in which the player and the signs stand.
    float Middle() const;

    Engine::Ref<Engine::HsvEffect> _hsvTop;
    Engine::Ref<Engine::HsvEffect> _hsvBack;
    Engine::Ref<Engine::HsvEffect> _hsvNotch;
    Engine::List<Engine::Ref<Engine::HsvEffect>> _hsvDetails;
    Engine::Ref<Engine::Label> _lblNotchTitle;
    Engine::Ref<Engine::SceneObject> _objRuleBack;
    Engine::Ref<PVEPinMonitorScreen> _pinMonitor;
    Engine::Ref<Engine::SceneObject> _objTimeHolder;
    Engine::Ref<Engine::Label> _lblTimeRule;
    Engine::Ref<Engine::SceneObject> _objShotHolder;
    Engine::Ref<Engine::Label> _lblShotRule;
    Engine::Ref<Engine::CanvasGroup> _imgCheckSign;
    Engine::Ref<Engine::SceneObject> _imgCrossSign;
    Engine::Ref<Engine::CanvasGroup> _objPlayerHolder;
    Engine::Ref<Engine::Image> _imgPlayerAvatar;
    Engine::Ref<SoundBehaviour> _playerSoundBehaviour;
    Engine::Ref<Engine::SceneObject> _objPrizeBack;
    Engine::Ref<Engine::Image> _imgChest;
    Engine::Ref<Engine::SceneObject> _objSponsorHolder;
    Engine::Ref<Engine::Image> _imgSponsor;
    Engine::Ref<Engine::Image> _imgSilver;

    // These durations are in seconds.
    float _startTowerDuration = 0.6f;
    float _failStageDuration = 1.0f;
    float _completeFrameDuration = 0.3f;
    float _animationInitialDelay = 0.5f;
    float _animationPostDelay = 1.0f;
    Engine::Curve _playerHolderStartTowerCurve;
    Engine::Curve _pinMonitorStartTowerCurve;
    Engine::Curve _crossFailFrameMoveCurve;
    Engine::Curve _playerHolderFailFrameCurve;
    Engine::Curve _pinMonitorFailFrameCurve;

    float _view = 1.0f; ///< The present view, from small at 0 to big at 1.
    std::shared_ptr<Engine::Timeline> _timeline; ///< The latest animation.
};

/// A tower with as many floors as its level has frames, and one with the prize.
class PVETower final : public Engine::Behaviour {
public:
    void SetupTower(Client::CoreLoop::CoreServices& services, const Shared::Messages::Configs::PVELevel& level,
                    int32_t fameLevelId, bool isFirstPlay, std::string_view title);
    void UpdateTowerType(Gameplay::HSVTowerType type);
    /// Sets the place to which the current floor is brought.
    void SetScreenCenterWorldPosition(Engine::Vector3 position);

    /// Changes the size of the tower: the small view at 0 shows large pins without rules, and the big one at 1 shows
    /// all of it.
    void ViewTransition(float progress);
    void ToSmallView() { ViewTransition(0.0f); }
    void ToBigView() { ViewTransition(1.0f); }
    void ResetTowerState();
    /// Removes the floors. The next setup makes them anew.
    void ClearStages();

    // These animations call back at their end, and each replaces the one before. The number is that of the floors won.
    void PlayStartTowerAnimation(Engine::Action<> onEnded);
    void PlayCompleteFrameAnimation(int completedFrames, Engine::Action<> onEnded);
    void PlayFailFrameAnimation(int completedFrames, Engine::Action<> onEnded);
    /// Shows the victory. The effects run while the tower becomes small.
    void PlayCompleteTowerAnimation(std::shared_ptr<Engine::Timeline> effects, Engine::Action<> onEnded);
    void PlayRewindTowerAnimation(int completedFrames, Engine::Action<> onEnded);

    static Engine::Vector3 GetStageCenterLocalPosition(int stage);

    FIELDS(FIELD(_hsvStairs), FIELD(_imgStairFiller), FIELD(_dummyTowerStage), FIELD(_objTitleHolder),
           FIELD(_lblTowerTitle))

private:
    void GenerateStages(int count);
    PVETowerStage& Stage(int index) const;
    // Gives the tower's height with this floor in the middle of the screen.
    float HeightAtStage(int stage) const;
    void PutAtStage(int stage) const;
    std::shared_ptr<Engine::Tween> MoveToStage(int stage) const;
    void PlayTransitionToSmallViewOnComplete();
    /// Counts an animation that has ended, as all of them must have.
    void OnStageEnded();
    void End();

    Engine::List<Engine::Ref<Engine::HsvEffect>> _hsvStairs;
    Engine::Ref<Engine::Graphic> _imgStairFiller;
    Engine::Ref<PVETowerStage> _dummyTowerStage; ///< The other floors are copies of this one.
    Engine::Ref<Engine::SceneObject> _objTitleHolder;
    Engine::Ref<Engine::Label> _lblTowerTitle;

    std::vector<Engine::Ref<PVETowerStage>> _stages; ///< The list also has the floors that a higher tower has left.
    int _stageCount = 0; ///< The number of the level's floors, which are the first in the list.
    float _localScreenCenterPosition = 0.0f; ///< The height of the screen's middle, in the space of the tower's parent.
    int _waitedCallbackCount = 0;
    bool _shrinksAtEnd = false;
    std::shared_ptr<Engine::Timeline> _completeFXSequence;
    Engine::Action<> _currentAnimationEndCallback;
};

} // namespace UISystem
