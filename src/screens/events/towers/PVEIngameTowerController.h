#pragma once

#include <memory>

#include "core/services/Forward.h"
#include "engine/motion/Tween.h"
#include "foundation/ConsoleCommands.h"
#include "integrations/AnalyticParameters.h"
#include "model/ads/Placements.h"
#include "screens/events/towers/PVETower.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"
#include "ui/windows/UIWindowAnimator.h"

namespace Shared::Messages::Entities {
struct BaseEntity;
}

namespace UISystem {

class PVEIngameTowerView final : public BaseView {
public:
    Engine::Ref<PVETower> _pVETower;
    Engine::Ref<UIWindowAnimator> _windowAnimator;
    Engine::Ref<Engine::CanvasGroup> _objCompleted;
    Engine::Ref<Engine::CanvasGroup> _objFailed;
    Engine::Ref<Engine::CanvasGroup> _objSilverHolder;
    Engine::Ref<Engine::Label> _lblSilver;
    Engine::Ref<Engine::CanvasGroup> _objMatchPointHolder;
    Engine::Ref<Engine::Label> _lblmatchPoint;
    Engine::Ref<Engine::CanvasGroup> _objButtonHolder;
    Engine::Ref<UIButton> _btnCollect;
    Engine::Ref<Engine::CanvasGroup> _btnCollectCanvasGroup;
    Engine::Ref<UIButton> _btnAdReward;
    Engine::Ref<Engine::CanvasGroup> _btnAdRewardCanvasGroup;
    Engine::Ref<Engine::SceneObject> _objAdShineHolder;
    Engine::Ref<Engine::SceneObject> _objAdGrayscaled;
    Engine::Ref<Engine::SceneObject> _fX_PVETowerTop;
    Engine::Ref<Engine::SceneObject> _fX_Fireworks;
    Engine::Ref<Engine::CanvasGroup> _objLoseButtonHolder;
    Engine::Ref<UIButton> _btnContinue;
    Engine::Ref<Engine::CanvasGroup> _btnContinueCanvasGroup;
    Engine::Ref<UIButton> _btnLoseAdReward;
    Engine::Ref<Engine::CanvasGroup> _btnLoseAdRewardCanvasGroup;
    Engine::Ref<Engine::Label> _lblAdLoseSilver;
    Engine::Ref<Engine::Label> _lblAdLoseMatchPoint;
    Engine::Ref<SoundBehaviour> _objCompletedSoundBehaviour;
    Engine::Ref<SoundBehaviour> _objFailedSoundBehaviour;
    Engine::Ref<SoundBehaviour> _objButtonHolderSoundBehaviour;
    Engine::Ref<SoundBehaviour> _objLoseButtonHolderSoundBehaviour;

    FIELDS(FIELDS_OF(BaseView), FIELD(_pVETower), FIELD(_windowAnimator), FIELD(_objCompleted), FIELD(_objFailed),
           FIELD(_objSilverHolder), FIELD(_lblSilver), FIELD(_objMatchPointHolder), FIELD(_lblmatchPoint),
           FIELD(_objButtonHolder), FIELD(_btnCollect), FIELD(_btnCollectCanvasGroup), FIELD(_btnAdReward),
           FIELD(_btnAdRewardCanvasGroup), FIELD(_objAdShineHolder), FIELD(_objAdGrayscaled), FIELD(_fX_PVETowerTop),
           FIELD(_fX_Fireworks), FIELD(_objLoseButtonHolder), FIELD(_btnContinue), FIELD(_btnContinueCanvasGroup),
           FIELD(_btnLoseAdReward), FIELD(_btnLoseAdRewardCanvasGroup), FIELD(_lblAdLoseSilver),
           FIELD(_lblAdLoseMatchPoint), FIELD(_objCompletedSoundBehaviour), FIELD(_objFailedSoundBehaviour),
           FIELD(_objButtonHolderSoundBehaviour), FIELD(_objLoseButtonHolderSoundBehaviour))
};

/// The window with the tower between the floors of a match, and at its end, with the prizes or the consolation for a
/// video. A step that is asked for while the window still opens waits for that.
class PVEIngameTowerController final : public WindowController<PVEIngameTowerView> {
public:
    /// Is called once: a movement is over, or the player has chosen to go on.
    Engine::Action<> OnAnimationEnded;

    PVEIngameTowerController(Client::CoreLoop::CoreServices& services, Gameplay::PVEMatchModule& matchModule);

    void SetupTower();
    void StartTower();
    // Shows that a floor was won. The numbers are those of the floors won so far.
    void CompleteFrame(int completedFrames);
    void FailFrame(int completedFrames, bool isLeaved);
    void RewindTower(int completedFrames);
    void CompleteTower();
    /// Offers something for a video. It may only be called at the end.
    void ShowAdOnLose();
    void ResetTower();

    /// Answers whether a video was watched since the window was last shown.
    bool IsAdOnWinWatched() const { return _isAdOnWinWatched; }
    bool IsAdOnLoseWatched() const { return _isAdOnLoseWatched; }

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    using PlacementId = Shared::Messages::Placements::Configs::PlacementId;

    void WhenOpen(Engine::Action<> step);
    void OnOpened();
    void End();
    /// Hides everything but the tower.
    void HideEnd();

    void ShowFailed();
    void ShowReward();
    void EnableRewardButtons();
    void UpdateAdButton();
    void SwitchLoseButtons(bool isEnabled);

    void WatchAdOrEnd(PlacementId placement);
    void OnAdReward(PlacementId placement);
    void OnAdEnded(PlacementId placement);
    void OnCollect();
    void OnContinue();
    void OnWinAd();
    void OnLoseAd();
    void Track(const char* event, Client::AnalyticParameters more = {});
    void TrackFrame(const char* result, int frame, const char* loseReason);

    Client::CoreLoop::CoreServices& _services;
    Gameplay::PVEMatchModule& _matchModule;
    Engine::Action<> _delayedAction;
    std::shared_ptr<Engine::Timeline> _timeline; ///< The movement of stamps and buttons.
    bool _isAdOnWinWatched = false;
    bool _isAdOnLoseWatched = false;
    ConsoleCommands _commands;
};

} // namespace UISystem
