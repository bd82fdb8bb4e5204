/*
 * Builds a tower from copies of one floor, scales it between a small and a big view, and moves it
 * so that a chosen floor stands at the middle of the screen. SetupTower has to come first, because
 * the other methods index the floors that it makes. Each climb animation stores a single end
 * callback and hands the visible work to one or two floors. Their callbacks lead to End, either
 * directly, through the count in OnStageEnded, or through the shrinking to the small view.
 */
#include "screens/events/towers/PVETower.h"

#include <algorithm>

#include "core/data/EntityTemplatesHolder.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/PlayerData.h"
#include "core/data/ProgressVisuals.h"
#include "core/data/constants/Towers.h"
#include "core/services/CoreServices.h"
#include "engine/base/Easing.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/picture/Sprite.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiTweens.h"
#include "model/entities/ChestTemplates.h"
#include "screens/arsenal/ItemCardVisuals.h"
#include "screens/events/PlayerFame.h"
#include "ui/widgets/HSVHelper.h"

using namespace Game::Constants;
using Client::LocalConfigHolder;
using Engine::Ease;
using Gameplay::HSVTowerType;

namespace UISystem {

namespace {

// PVETowerStage.cpp has a constant of the same name and value, by which the player leaps just
// after the tower has moved. The two have to change together.
constexpr float TOWER_MOVEMENT = 0.2f; ///< seconds

} // namespace

// --- The floors

void PVETower::SetupTower(Client::CoreLoop::CoreServices& services, const Shared::Messages::Configs::PVELevel& level,
                          int32_t fameLevelId, bool isFirstPlay, std::string_view title)
{
    const Client::EntityTemplatesHolder& templates = services.TemplateHolder();
    const LocalConfigHolder& looks = LocalConfigHolder::Default();
    _lblTowerTitle->SetText(title);
    // The extra floor carries the prize: a level with 3 frames gets 4 floors, of which 0 to 2 show
    // rules and 3 is the top.
    GenerateStages(level.Frames.Count() + 1);
    const auto* avatar = looks.VisualPlayerConfig->GetAvatarData(services.PlayerData().AvatarID().Get());
    for (int i = 0; i < _stageCount; ++i) {
        if (avatar)
            Stage(i).SetAvatar(avatar->AvatarTexture);
        if (i < _stageCount - 1)
            Stage(i).ToRuleState(*level.Frames[static_cast<size_t>(i)]);
    }

    PVETowerStage& top = Stage(_stageCount - 1);
    if (!isFirstPlay)
        return top.ToSilverState(LoadItemSprite(templates.GetPathToCurrencyIcon("ICN_coins_silver_2")));
    const auto* sponsor = looks.VisualSponsorConfig->GetSponsorData(
        Client::PlayerFame::SelectedSponsor(services.PlayerData(), fameLevelId));
    // A missing sponsor passes a null picture, which hides the sponsor's place on the floor.
    top.ToChestState(LoadItemSprite(templates.GetLook(level.ChestId).IconPath), sponsor ? sponsor->Texture : nullptr);
}

void PVETower::GenerateStages(int count)
{
    _dummyTowerStage->Owner()->SetActive(false);
    _stageCount = count;
    // Only the lacking floors are copied. If a tower of 6 floors is set up again with 4, the last
    // two stay in the list and are merely switched off below.
    while (static_cast<int>(_stages.size()) < count)
        _stages.push_back(Instantiate(*_dummyTowerStage, _dummyTowerStage->Owner()->Parent()));
    for (int i = 0; i < static_cast<int>(_stages.size()); ++i) {
        Engine::SceneObject& stage = *Stage(i).Owner();
        stage.SetActive(i < count);
        stage.SetLocalPosition({0.0f, PVE_TOWER_STAIRS_HEIGHT + static_cast<float>(i) * PVE_TOWER_STAGE_HEIGHT, 0.0f});
    }
}

PVETowerStage& PVETower::Stage(int index) const
{
    // An index outside the list is moved to its nearest end, so the list must not be empty. The
    // upper end counts the switched-off floors too, not just the first _stageCount.
    return *_stages[static_cast<size_t>(std::clamp(index, 0, static_cast<int>(_stages.size()) - 1))];
}

void PVETower::UpdateTowerType(HSVTowerType type)
{
    constexpr Engine::Color FILLERS[] = {TowerBlueColor, TowerYellowColor, TowerPurpleColor};
    // The colours stand in the order of the enum, counted from Blue. A type outside Blue to Purple
    // leaves the filler's colour as it was.
    if (type >= HSVTowerType::Blue && type <= HSVTowerType::Purple)
        _imgStairFiller->SetColor(FILLERS[static_cast<int>(type) - static_cast<int>(HSVTowerType::Blue)]);
    const auto color = LocalConfigHolder::Default().VisualHSVConfig->GetHSVSettingForTower(type);
    for (const auto& stairs : _hsvStairs)
        HSVHelper::ApplyHSV(*stairs, color);
    for (int i = 0; i < _stageCount; ++i)
        Stage(i).UpdateTowerType(type);
}

void PVETower::ViewTransition(float progress)
{
    // The floors compare this value with exactly 1 to show their full view, so an easing that runs
    // past the ends is cut off here.
    progress = std::clamp(progress, 0.0f, 1.0f);
    Owner()->SetLocalScale(Engine::Vector3::ONE
                           * (PVE_TOWER_SMALL_SIZE_SCALE + (1.0f - PVE_TOWER_SMALL_SIZE_SCALE) * progress));
    // The title belongs to the small half of the transition. SetupTower only sets its text, so a
    // new title shows or hides at the next call of this method.
    _objTitleHolder->SetActive(progress < 0.5f && !_lblTowerTitle->Text().empty());
    for (int i = 0; i < _stageCount; ++i)
        Stage(i).ViewTransition(progress);
}

void PVETower::ResetTowerState()
{
    // This goes through the whole list, including the switched-off floors, so that a floor which a
    // higher tower takes back carries no old signs.
    for (const auto& stage : _stages)
        stage->ResetStageState();
    Owner()->SetLocalPosition({});
    _waitedCallbackCount = 0;
}

void PVETower::ClearStages()
{
    // The list is emptied before the floors are destroyed, so it holds no reference to a floor
    // that is gone.
    for (const auto& stage : std::exchange(_stages, {}))
        stage->Owner()->DestroyNow();
    _stageCount = 0;
}

// --- The climb

Engine::Vector3 PVETower::GetStageCenterLocalPosition(int stage)
{
    return {0.0f, PVE_TOWER_STAIRS_HEIGHT + (static_cast<float>(stage) + 0.5f) * PVE_TOWER_STAGE_HEIGHT, 0.0f};
}

void PVETower::SetScreenCenterWorldPosition(Engine::Vector3 position)
{
    // The tower's local position is counted in its parent's space, so the point is converted to
    // that space. This has to be set before a floor is brought to the middle.
    _localScreenCenterPosition = Owner()->Parent()->ToLocalPoint(position).y;
}

float PVETower::HeightAtStage(int stage) const
{
    // The floor's centre is counted in the tower's own space, so the difference fits a tower at
    // scale 1, which is the big view.
    return _localScreenCenterPosition - GetStageCenterLocalPosition(stage).y;
}

void PVETower::PutAtStage(int stage) const { Owner()->SetLocalPosition({0.0f, HeightAtStage(stage), 0.0f}); }

std::shared_ptr<Engine::Tween> PVETower::MoveToStage(int stage) const
{
    auto movement = Engine::LocalMoveYTo(*Owner(), HeightAtStage(stage), TOWER_MOVEMENT);
    movement->SetEase(Ease::OutExpo);
    return movement;
}

void PVETower::PlayStartTowerAnimation(Engine::Action<> onEnded)
{
    _currentAnimationEndCallback = std::move(onEnded);
    PutAtStage(0);
    Stage(0).PlayStartTowerAnimation(/*towerMovement=*/nullptr, {*this, &PVETower::End});
}

void PVETower::PlayCompleteFrameAnimation(int completedFrames, Engine::Action<> onEnded)
{
    _currentAnimationEndCallback = std::move(onEnded);
    _shrinksAtEnd = false;
    // Two floors play at once, and the callback waits for both. With 3 completed frames, floor 2
    // gets its check sign while the player leaps up to floor 3. The number must be at least 1.
    _waitedCallbackCount = 2;
    Stage(completedFrames - 1).PlayCompleteFrameAnimation({*this, &PVETower::OnStageEnded});
    Stage(completedFrames)
        .PlayTransferToStageAfterCompletePreviousAnimation(MoveToStage(completedFrames),
                                                           {*this, &PVETower::OnStageEnded});
}

void PVETower::PlayFailFrameAnimation(int completedFrames, Engine::Action<> onEnded)
{
    _currentAnimationEndCallback = std::move(onEnded);
    PutAtStage(completedFrames);
    Stage(completedFrames).PlayFailFrameAnimation({*this, &PVETower::PlayTransitionToSmallViewOnComplete});
}

void PVETower::PlayCompleteTowerAnimation(std::shared_ptr<Engine::Timeline> effects, Engine::Action<> onEnded)
{
    _currentAnimationEndCallback = std::move(onEnded);
    _completeFXSequence = std::move(effects);
    _shrinksAtEnd = true;
    _waitedCallbackCount = 2;
    const int top = _stageCount - 1;
    Stage(top - 1).PlayCompleteFrameAnimation({*this, &PVETower::OnStageEnded});
    Stage(top).PlayCompleteTowerAnimation(MoveToStage(top), {*this, &PVETower::OnStageEnded});
}

void PVETower::PlayRewindTowerAnimation(int completedFrames, Engine::Action<> onEnded)
{
    _currentAnimationEndCallback = std::move(onEnded);
    // With 2 completed frames, floors 0 and 1 get their check signs and floor 2 is cleared for the
    // player. This comes before the growth, as the floors look at their signs when the view
    // changes.
    for (int i = 0; i < completedFrames; ++i)
        Stage(i).RewindToCompleteState();
    Stage(completedFrames).ResetStageState();
    const auto growth = MoveToStage(completedFrames);
    // The easing function doubles as a hook for each step: it sets the view and returns the same
    // progress for the movement, so size and height change together. It replaces the easing from
    // MoveToStage.
    growth->SetEase([this](float elapsed, float seconds) {
        const float progress = Engine::Evaluate(Ease::InOutCubic, elapsed / seconds);
        ViewTransition(progress);
        return progress;
    });
    Stage(completedFrames).PlayStartTowerAnimation(growth, {*this, &PVETower::End});
}

void PVETower::OnStageEnded()
{
    if (--_waitedCallbackCount > 0)
        return;
    if (_shrinksAtEnd)
        PlayTransitionToSmallViewOnComplete();
    else
        End();
}

void PVETower::PlayTransitionToSmallViewOnComplete()
{
    const auto shrink = Engine::LocalMoveYTo(*Owner(), 0.0f, TOWER_MOVEMENT);
    // The view runs backwards, from 1 to 0, while the tower's height runs forwards to 0.
    shrink->SetEase([this](float elapsed, float seconds) {
        const float progress = Engine::Evaluate(Ease::InOutCubic, elapsed / seconds);
        ViewTransition(1.0f - progress);
        return progress;
    });
    shrink->OnCompleted({*this, &PVETower::End});
    // Taking the effects out of the member keeps a later shrink, such as the one after a failed
    // frame, from using them again.
    if (const auto effects = std::exchange(_completeFXSequence, nullptr))
        effects->Insert(0.0f, shrink).Play();
}

void PVETower::End()
{
    // The callback leaves the member before it runs, because it may start another animation that
    // stores a new callback there.
    const Engine::Action<> ended = std::exchange(_currentAnimationEndCallback, {});
    ended();
}

} // namespace UISystem
