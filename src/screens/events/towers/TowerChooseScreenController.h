#pragma once

#include <array>
#include <memory>

#include "core/services/Forward.h"
#include "engine/base/Gradient.h"
#include "model/fame/FameLevels.h"
#include "model/fame/Towers.h"
#include "screens/events/towers/PVETower.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/BaseController.h"

namespace Engine {
class GradientEffect;
}

namespace UISystem {

/// The button that lies over a tower that may be chosen, or is locked.
class TowerSelectButton final : public UIButton {
public:
    void SetActive(bool isActive);

    FIELDS(FIELDS_OF(UIButton), FIELD(_objectsForLockedState))

private:
    Engine::List<Engine::Ref<Engine::SceneObject>> _objectsForLockedState;
};

/// The frame behind the chosen tower, which has its height and colour.
class TowerSelector final : public Engine::Behaviour {
public:
    /// Moves the frame to a tower. The order counts from 1, and the floors are those without the prize.
    void SetupSelector(int order, int stageCount);
    /// Forgets the choice, so that the next one is shown in any case.
    void Forget() { _currentSelected = NONE; }

    FIELDS(FIELD(_rectTransform), FIELD(_imgFill), FIELD(_gradient), FIELD(_gradientTower1), FIELD(_gradientTower2),
           FIELD(_gradientTower3), FIELD(_towerYPos), FIELD(_tower1XPos), FIELD(_tower2XPos), FIELD(_tower3XPos),
           FIELD(_topOffset))

private:
    static constexpr int NONE = -1;

    Engine::Ref<Engine::Rectangle> _rectTransform;
    Engine::Ref<Engine::Image> _imgFill;
    Engine::Ref<Engine::GradientEffect> _gradient;
    Engine::Gradient _gradientTower1;
    Engine::Gradient _gradientTower2;
    Engine::Gradient _gradientTower3;
    float _towerYPos = 0.0f;
    float _tower1XPos = -346.0f;
    float _tower2XPos = 0.0f;
    float _tower3XPos = 346.0f;
    float _topOffset = 200.0f;

    int _currentSelected = NONE;
    float _initialHeight = -1.0f; ///< The frame's own height, which is below 0 before it was measured.
};

class TowerChooseScreenView final : public BaseView {
public:
    Engine::Ref<PVETower> _pVETower1;
    Engine::Ref<PVETower> _pVETower2;
    Engine::Ref<PVETower> _pVETower3;
    Engine::Ref<TowerSelectButton> _btnTower1;
    Engine::Ref<TowerSelectButton> _btnTower2;
    Engine::Ref<TowerSelectButton> _btnTower3;
    Engine::Ref<TowerSelector> _selector;
    Engine::Ref<Engine::Label> _lblActivityName;
    Engine::Ref<UIButton> _btnPlay;
    Engine::Ref<UIButton> _btnBack;
    Engine::Ref<UIButton> _btnDebugUnlockAll;

    FIELDS(FIELDS_OF(BaseView), FIELD(_pVETower1), FIELD(_pVETower2), FIELD(_pVETower3), FIELD(_btnTower1),
           FIELD(_btnTower2), FIELD(_btnTower3), FIELD(_selector), FIELD(_lblActivityName), FIELD(_btnPlay),
           FIELD(_btnBack), FIELD(_btnDebugUnlockAll))
};

/// Shows the three towers of a fame step. Each opens with the victory over the one before it.
class TowerChooseScreenController final : public WindowController<TowerChooseScreenView> {
public:
    /// Tells the fame level, the fame step and the tower.
    Engine::Event<int32_t, const Engine::Text&, const Engine::Text&> OnPlayClicked;

    TowerChooseScreenController(Client::CoreLoop::CoreServices& services,
                                std::shared_ptr<Shared::Messages::Configs::FameStep> fameStep, int32_t fameLvlID);

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    static constexpr int TOWERS = 3;
    using Towers = std::array<std::shared_ptr<Shared::Messages::Configs::PVELevel>, TOWERS>;

    Towers FindTowers() const;
    void SetupTowers();
    void Select(int tower);
    void UnlockAll();

    Client::CoreLoop::CoreServices& _services;
    const std::shared_ptr<Shared::Messages::Configs::FameStep> _fameStep;
    const int32_t _fameLvlID;
    const std::shared_ptr<Shared::Messages::Configs::PVELevelConfig> _pVELevelConfig;
    const Towers _towers; ///< The towers of the step. Each is null where the configs have none.
    Engine::Text _selectedPVELevelID = "";
};

class PVERulesWindowView final : public BaseView {
public:
    Engine::Ref<UIButton> _btnClose;
    Engine::Ref<UIButton> _btnCloseBack; ///< The dark area around the panel.

    FIELDS(FIELDS_OF(BaseView), FIELD(_btnClose), FIELD(_btnCloseBack))
};

/// Explains how towers are played.
class PVERulesWindowController final : public WindowController<PVERulesWindowView> {
protected:
    void OnWindowDidShow() override;
};

} // namespace UISystem
