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

/// Short lessons for the first time that something in the arsenal makes sense: the first ball that can be raised, and
/// the first new shoes. After each comes an item for an advertisement, where there is one. One for each visit.
class ContextTutorialHelper final : public Engine::Object {
public:
    Engine::Event<> OnContextTutorialStageEnded;

    ContextTutorialHelper(Client::CoreLoop::CoreServices& services, UISystem::MetaMenuHolder& metaMenuHolder);
    ~ContextTutorialHelper();

    /// Whether a lesson or an offer began. One that had begun in an earlier visit goes on all the same.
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
    void ShowWhenFree();

    Client::CoreLoop::CoreServices& _services;
    UISystem::MetaMenuHolder& _metaMenuHolder;
    std::shared_ptr<UISystem::ContextTutorialController> _contextTutorialController; ///< while a lesson runs
    bool _wasChestOpened = false;
    Engine::Subscriptions _inventory;
    Engine::Subscriptions _focus;
};

} // namespace Tutorial
