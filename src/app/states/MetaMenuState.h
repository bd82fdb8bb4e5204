#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "app/states/CoreState.h"
#include "engine/base/Subscriptions.h"

namespace UISystem {
class MetaMenuHolder;
}

namespace Client::CoreLoop {

class ArrivalPopups;

/// Runs the main menu. It decides which page the player arrives at, and prepares the way into a match.
class MetaMenuState final : public CoreState {
public:
    explicit MetaMenuState(CoreLoopStateMachine& context);
    ~MetaMenuState() override;

    void OnEnter() override;
    void OnExit() override;
    void Update(float deltaTime) override;

    /// Gives the menu of this visit.
    UISystem::MetaMenuHolder& Menu() const { return *_metaMenuHolder; }

private:
    void SceneLoaded(const std::string& name);
    void Init();
    void RefreshData();
    void TrackLoadingTime();
    void ChooseReturnFlow();

    // These functions lead out of the menu.
    void OnPlayClick();
    void OnPracticePlayClick(int32_t roomId, const Engine::Text& pinLayoutId);
    void OnPVELevelPlayClick(int32_t fameLevel, const Engine::Text& fameStep, const Engine::Text& pveLevel);

    std::vector<std::string> _sceneToLoad;
    // These objects are made anew at each visit.
    std::unique_ptr<UISystem::MetaMenuHolder> _metaMenuHolder;
    std::unique_ptr<ArrivalPopups> _arrivalPopups;
    Engine::Subscriptions _subscriptions;
};

} // namespace Client::CoreLoop
