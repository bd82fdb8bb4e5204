#pragma once

#include <deque>
#include <memory>
#include <string_view>
#include <vector>

#include "core/services/Forward.h"
#include "engine/base/Action.h"
#include "engine/base/Map.h"
#include "engine/base/Text.h"
#include "integrations/AnalyticParameters.h"
#include "model/shop/CurrencyType.h"

namespace Shared::Messages::Entities {
struct BaseEntity;
struct ChestItem;
} // namespace Shared::Messages::Entities

namespace UISystem {

/// The details that belong to the opening of a chest.
struct ChestOpenExtraData {
    Client::AnalyticParameters AnalyticData{}; ///< Without any data, analytics are not told of the opening.
    Engine::Text SelectedSponsorId{}; ///< The sponsor whose picture is on the box of a tower.
    /// The tutorial is told when the chest belongs to one of its stages.
    Tutorial::TutorialModule* TutorialModule = nullptr;
    bool IsTutorialQuest = false;
    bool IsAtResult = false; ///< The match's result waits for this chest. All others are shown in the menu.
};

/// The one way in which the player sees what they got: a chest with its box, or the things alone when the chest has no
/// template, each in its turn (`RewardQueue`). It may offer one more card for an advertisement; the callback comes when
/// the last window is closed.
///
///     ChestOpenHelper(_services).OpenReward(response->Reward, "quest", {*this, &QuestMenu::ShowNext});
class ChestOpenHelper final {
public:
    using BaseEntity = Shared::Messages::Entities::BaseEntity;
    using Chest = std::shared_ptr<Shared::Messages::Entities::ChestItem>;

    explicit ChestOpenHelper(Client::CoreLoop::CoreServices& services)
        : _services(services)
    {
    }

    void OpenChest(const Chest& chestItem, const ChestOpenExtraData& extraData, Engine::Action<> callback = {}) const;
    void OpenChest(const Chest& chestItem, Engine::Action<> callback) const { OpenChest(chestItem, {}, callback); }
    /// Opens the chests one after the other.
    void OpenChests(std::deque<Chest> chestItems, const Engine::Action<>& callback) const;
    /// Shows anything that the server gave. Analytics hear the source of a chest, such as "quest". Without a reward,
    /// the callback comes at once.
    void OpenReward(const std::shared_ptr<BaseEntity>& reward, std::string_view source, Engine::Action<> callback = {},
                    uint32_t count = 1) const;

    // --- Rewards that are no chests, as chests without a template

    /// Makes a chest of a reward. A chest is given back as it is. The count is needed for a plain item, which does not
    /// tell it.
    static Chest CreateChest(const std::shared_ptr<BaseEntity>& reward, uint32_t count = 1);
    static Chest CreateChest(const Engine::Text& entityId, uint32_t count);
    static Chest CreateChest(Engine::Map<Engine::Text, uint32_t> items, uint32_t silver, uint32_t gold);
    /// Puts all rewards into one chest, whose box is that of the first chest among them.
    static Chest CreateChest(const std::vector<std::shared_ptr<BaseEntity>>& entities);
    /// Makes a chest with an amount of silver or gold. It has a box to open when `withTempChest` is set.
    static Chest CreateChestCardForCurrency(uint32_t value, Shared::Messages::CurrencyType currencyType,
                                            bool withTempChest);

    /// Gives the data that analytics hear of an opened chest.
    Client::AnalyticParameters ChestAnalytics(const Engine::Text& templateId, std::string_view source) const;

private:
    Client::CoreLoop::CoreServices& _services;
};

} // namespace UISystem
