#pragma once

#include <cstdint>
#include <memory>

#include "core/services/Forward.h"
#include "engine/base/Event.h"
#include "engine/base/Subscriptions.h"
#include "model/ads/Placements.h"

namespace UISystem {
class BaseController;
class ContextTutorialController;
class MetaMenuHolder;
} // namespace UISystem

namespace Tutorial {

enum class ContextTutorialStage : int32_t { None, BallUpgradeAndEquip, GearEquip };

/// Gives short lessons for the first time that something in the arsenal makes sense: the first ball that can be raised,
/// and the first new shoes. After each comes an item for an advertisement, where there is one. Each visit makes a new
/// helper.
class ContextTutorialHelper final : public Engine::Object {
public:
    Engine::Event<> OnContextTutorialStageEnded;

    ContextTutorialHelper(Client::CoreLoop::CoreServices& services, UISystem::MetaMenuHolder& metaMenuHolder);
    ~ContextTutorialHelper();

    /// Answers whether a lesson or an offer began. One that had begun in an earlier visit goes on all the same.
    bool TryShowContextTutorial();
    void Clear();

private:
    using PlacementId = Shared::Messages::Placements::Configs::PlacementId;
    enum class Condition : int32_t { None, Running, AdShow, Completed };

    static Condition ConditionOf(ContextTutorialStage stage);
    static void SetCondition(ContextTutorialStage stage, Condition condition);
    bool IsBallReady() const;
    bool IsGearReady() const;
    void Show(ContextTutorialStage stage);
    void OnEnded(ContextTutorialStage stage);
    void ShowAdOfferForStage(ContextTutorialStage stage);
    void OnOfferHidden(UISystem::BaseController& offer);
    void OnInventoryUpdated();
    void OnFocused(const std::shared_ptr<UISystem::BaseController>& window);
    void ShowOnHomePage();

    Client::CoreLoop::CoreServices& _services;
    UISystem::MetaMenuHolder& _metaMenuHolder;
    /// The window that leads through a lesson, while one runs.
    std::shared_ptr<UISystem::ContextTutorialController> _contextTutorialController;
    bool _wasChestOpened = false;
    Engine::Subscriptions _inventory;
    Engine::Subscriptions _focus;
};

} // namespace Tutorial
