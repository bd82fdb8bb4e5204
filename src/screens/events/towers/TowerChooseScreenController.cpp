/*
 * Runs the screen where the player picks one of up to three towers of a fame step. The constructor
 * looks up the levels, and showing the window connects the buttons, fills the towers and selects
 * one of them. Select keeps the level's id, which the play button later raises, and moves the
 * selection frame behind the tower. Towers are numbered from 1 in the orders and selections, but
 * from 0 in the arrays.
 */
#include "screens/events/towers/TowerChooseScreenController.h"

#include "core/data/ConfigLocator.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/data/ProgressVisuals.h"
#include "core/data/VocabularyKeys.h"
#include "core/data/constants/Towers.h"
#include "core/services/CoreServices.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/UiTweens.h"
#include "foundation/ProjectConfiguration.h"
#include "screens/events/PlayerFame.h"
#include "ui/windows/WindowsPool.h"

using namespace Game::Constants;
using Client::Localization;
using Shared::Messages::Configs::PVELevelConfig;

namespace UISystem {

// --- The buttons over the towers

void TowerSelectButton::SetActive(bool isActive)
{
    SetEnable(isActive);
    for (const auto& object : _objectsForLockedState)
        object->SetActive(!isActive);
}

// --- The frame behind them

void TowerSelector::SetupSelector(int order, int stageCount)
{
    constexpr float FILL_SECONDS = 0.15f;
    // Choosing the same tower again changes nothing, so the fill does not start over.
    if (order == _currentSelected)
        return;
    // A negative value means that the height has not been measured yet. It has to be read before
    // the first SetHeight, as later places are counted from it.
    if (_initialHeight < 0.0f)
        _initialHeight = _rectTransform->Height();
    // The added 1 is the prize floor, so 3 frames count as 4 floors. The floors and stairs are
    // scaled to the small view, while the offset on top is added unscaled.
    const float height = (static_cast<float>(stageCount + 1) * PVE_TOWER_STAGE_HEIGHT + PVE_TOWER_STAIRS_HEIGHT)
            * PVE_TOWER_SMALL_SIZE_SCALE
        + _topOffset;
    _rectTransform->SetHeight(height);

    struct Look {
        const Engine::Gradient& Colors;
        float X;
    };
    const Look looks[] = {
        {_gradientTower1, _tower1XPos}, {_gradientTower2, _tower2XPos}, {_gradientTower3, _tower3XPos}};
    // An order outside 1 to 3 keeps the old colours and place. Otherwise half of the extra height
    // goes into the position: a frame that is 100 higher than at first moves up by 50.
    if (order >= 1 && order <= 3) {
        const Look& look = looks[order - 1];
        _gradient->SetGradient(look.Colors);
        // The frame grows from its foot.
        _rectTransform->SetAnchoredPosition({look.X, (height - _initialHeight) * 0.5f + _towerYPos});
    }
    _imgFill->SetFillAmount(0.0f);
    Engine::FillTo(*_imgFill, 1.0f, FILL_SECONDS);
    _currentSelected = order;
}

// --- The screen

TowerChooseScreenController::TowerChooseScreenController(Client::CoreLoop::CoreServices& services,
                                                         std::shared_ptr<Shared::Messages::Configs::FameStep> fameStep,
                                                         int32_t fameLvlID)
    : _services(services)
    , _fameStep(std::move(fameStep))
    , _fameLvlID(fameLvlID)
    , _pVELevelConfig(Client::ConfigLocator::BorrowTypedConfig<PVELevelConfig>())
    , _towers(FindTowers())
{
}

// The constructor calls this in its initialiser list, so _fameStep and _pVELevelConfig have to be
// declared before _towers in the class. Without a config or levels, the entries stay null, and the
// other methods check for that.
TowerChooseScreenController::Towers TowerChooseScreenController::FindTowers() const
{
    Towers towers;
    if (_pVELevelConfig && !_fameStep->PVELevels.empty())
        for (int i = 0; i < TOWERS; ++i)
            towers[static_cast<size_t>(i)] = _pVELevelConfig->GetPveLevel(_fameStep->GetLvlIDByOrder(i + 1));
    return towers;
}

void TowerChooseScreenController::OnWindowDidShow()
{
    const TowerChooseScreenView& view = *LocalView();
    CloseWith({view._btnBack});
    // The selected id is read at the click, not when the handler is added, so the latest choice
    // counts.
    _subscriptions.Add(view._btnPlay->Command().OnClick, [this](UIButton&) {
        OnPlayClicked.Raise(_fameLvlID, _fameStep->FameStepId, _selectedPVELevelID);
    });
    SetupTowers();
    // Each handler keeps its own copy of the counter, so the three buttons select 1, 2 and 3.
    for (int i = 0; TowerSelectButton * button : {view._btnTower1.Get(), view._btnTower2.Get(), view._btnTower3.Get()})
        _subscriptions.Add(button->Command().OnClick, [this, tower = ++i](UIButton&) { Select(tower); });

    const bool isForDevelopers = ProjectConfiguration::Instance().UserDebugUIEnable;
    view._btnDebugUnlockAll->Owner()->SetActive(isForDevelopers);
    if (isForDevelopers)
        _subscriptions.Add(view._btnDebugUnlockAll->Command().OnClick, [this](UIButton&) { UnlockAll(); });

    const auto* level = Client::LocalConfigHolder::Default().VisualFameLevelConfig->GetFameLvlData(_fameLvlID);
    const auto* step = level ? level->GetStepData(_fameStep->FameStepId) : nullptr;
    view._lblActivityName->SetText(step ? Localization::GetTranslation(step->Title).Str() : std::string());
}

// The listeners leave with the window, so they have to be added again before it is next used.
void TowerChooseScreenController::OnWindowWillHide() { OnPlayClicked.Clear(); }

void TowerChooseScreenController::SetupTowers()
{
    using namespace Client::Vocabulary;
    using namespace Client::PlayerFame;
    const TowerChooseScreenView& view = *LocalView();
    const auto progress = FindStep(_services.PlayerData(), _fameLvlID, _fameStep->FameStepId);
    struct Row {
        PVETower& Tower;
        TowerSelectButton& Button;
        Key Title;
    };
    const Row rows[TOWERS] = {{*view._pVETower1, *view._btnTower1, PVE_TOWER_1_NAME_LOC_KEY},
                              {*view._pVETower2, *view._btnTower2, PVE_TOWER_2_NAME_LOC_KEY},
                              {*view._pVETower3, *view._btnTower3, PVE_TOWER_3_NAME_LOC_KEY}};
    // The first tower is open from the start, and each later one opens when the one before it is
    // won. If only the first is won, the second is open, the third is locked and next ends as 2. A
    // missing level counts as not won and locks the tower after it.
    bool isOpen = true;
    int next = 1;
    for (int i = 0; i < TOWERS; ++i) {
        const auto& [tower, button, title] = rows[i];
        const auto& level = _towers[static_cast<size_t>(i)];
        tower.Owner()->SetActive(level != nullptr);
        const bool isWon = level && IsTowerWon(progress, level->PVELevelId);
        button.SetActive(level && isOpen);
        if (level && isOpen)
            next = i + 1;
        isOpen = isWon;
        if (!level)
            continue;
        // The order matters: the floors must exist before they are coloured, and their signs must
        // be cleared before the small view decides whether to show the pins. A tower that is
        // already won shows silver instead of the chest.
        tower.SetupTower(_services, *level, _fameLvlID, !isWon, Localization::GetTranslation(title));
        tower.UpdateTowerType(static_cast<Gameplay::HSVTowerType>(i + 1));
        tower.ResetTowerState();
        tower.ToSmallView();
    }
    // This comes before Select because SetupSelector returns early for the order that it already
    // shows.
    view._selector->Forget();
    Select(next);
}

void TowerChooseScreenController::Select(int tower)
{
    const auto& level = _towers[static_cast<size_t>(tower - 1)];
    // A tower without a level leaves the earlier selection and the frame as they are.
    if (!level)
        return;
    _selectedPVELevelID = level->PVELevelId;
    LocalView()->_selector->SetupSelector(tower, level->Frames.Count());
}

void TowerChooseScreenController::UnlockAll()
{
    // Only the buttons change here. The player's progress stays the same, and the next SetupTowers
    // locks them by that progress again.
    LocalView()->_btnTower2->SetActive(true);
    LocalView()->_btnTower3->SetActive(true);
}

// --- The rules

void PVERulesWindowController::OnWindowDidShow() { CloseWith({LocalView()->_btnClose, LocalView()->_btnCloseBack}); }

} // namespace UISystem
