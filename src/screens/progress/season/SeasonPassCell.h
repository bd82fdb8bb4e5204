#pragma once

#include <cstdint>
#include <memory>

#include "engine/base/Color.h"
#include "engine/base/Subscriptions.h"
#include "engine/base/Text.h"
#include "engine/ui/Box.h"
#include "engine/ui/GraphicEffect.h"
#include "screens/progress/RewardDescription.h"
#include "ui/scroll/UIScrollViewCell.h"

namespace Engine {
class Image;
class Label;
class ParticleSystem;
} // namespace Engine
namespace Shared::Messages::RewardLine {
enum class RewardStatus : int32_t;
struct RewardSlot;
} // namespace Shared::Messages::RewardLine

namespace UISystem {

class UIButton;

/// The slot of one reward of a level, either the free one or that of the premium line.
class SeasonPassRewardSlot final : public Engine::Behaviour {
public:
    using RewardStatus = Shared::Messages::RewardLine::RewardStatus;

    const Engine::Text& Id() const { return _id; }
    RewardStatus Status() const { return _status; }

    void Setup(const Engine::Text& id, const Client::RewardDescription& reward, RewardStatus status, bool isPremium,
               bool isPurchased);
    void Clear();
    /// Shows that the reward can't be claimed yet.
    void SetWaiting(bool isWaiting);
    void SwitchPremiumPurchase(bool isPurchased);

    FIELDS(FIELD(_lblTitles, 1), FIELD(_lblSubTitles, 1), FIELD(_textHolder), FIELD(_shineRect), FIELD(_selectedHolder),
           FIELD(_icon), FIELD(_ballShadow), FIELD(_doneSign), FIELD(_slotShine), OPTIONAL(_lockedBacking),
           FIELD(_collectButton))

private:
    void UpdateIcon(Shared::Messages::Entities::EntityType type);

    /// All of these labels show the same title.
    Engine::List<Engine::Ref<Engine::Label>> _lblTitles;
    Engine::List<Engine::Ref<Engine::Label>> _lblSubTitles;
    Engine::Ref<Engine::Rectangle> _textHolder;
    Engine::Ref<Engine::Rectangle> _shineRect;
    Engine::Ref<Engine::SceneObject> _selectedHolder; ///< The mark of a reward that waits.
    Engine::Ref<Engine::Image> _icon;
    Engine::Ref<Engine::SceneObject> _ballShadow;
    Engine::Ref<Engine::SceneObject> _doneSign;
    Engine::Ref<Engine::ShineEffect> _slotShine;
    /// The background while the player does not have the premium line.
    Engine::Ref<Engine::SceneObject> _lockedBacking;
    Engine::Ref<Engine::SceneObject> _collectButton;

    Engine::Text _id;
    RewardStatus _status{};
};

/// The button that sells levels for gold. There is one for the whole list, on the lower edge of the player's level.
class SeasonPassNextLevelBuyButton final : public Engine::Behaviour {
public:
    Engine::Event<> OnNextLevelBuyClick;

    void SetTrackedRT(Engine::Rectangle* tracked);
    /// Hides the button when it is on this cell. Without a cell, it is hidden wherever it is.
    void ClearTrackedRT(const Engine::Rectangle* tracked = nullptr);

    void OnEnabled() override;
    void OnDisabled() override;
    void OnAfterLayout() override;

    FIELDS(FIELD(_btnBuy))

private:
    Engine::Ref<UIButton> _btnBuy;
    Engine::Ref<Engine::Rectangle> _trackedRT;
    Engine::Subscriptions _subscriptions;
};

/// The row of one level of the season, with its number on the line that joins the levels, and its two rewards.
class SeasonPassCell final : public UIScrollViewCell {
public:
    using RewardStatus = Shared::Messages::RewardLine::RewardStatus;

    Engine::Event<int32_t> OnFreeRewardCollect; ///< Tells the level, like the next event.
    Engine::Event<int32_t> OnPaidRewardCollect;
    /// Tells the reward's entity, the level, and whether the reward is free.
    Engine::Event<const Engine::Text&, int32_t, bool> OnRewardClick;

    void SetupCell(int32_t rewardLevel, int32_t seasonLevel, bool isLastLevel, bool isPremiumPurchased);
    void SetupFree(const Engine::Text& id, const Client::RewardDescription& reward, RewardStatus status,
                   bool isPurchased);
    void SetupPremium(const Engine::Text& id, const Client::RewardDescription& reward, RewardStatus status,
                      bool isPurchased);
    /// Lets the rewards be touched that are there. None can be claimed before the answer to another claim.
    void SetWaiting(bool isWaiting);
    void SetupNextLevelBuyButton(SeasonPassNextLevelBuyButton& button);
    /// Makes the cell as wide as the list.
    void UpdateCellSize();

    void ShowView(int priority) override;
    void HideView() override;

    FIELDS(FIELDS_OF(UIScrollViewCell), FIELD(_lblLevel), FIELD(_imgBack), FIELD(_normalBack), FIELD(_premiumParticles),
           FIELD(_topLine), FIELD(_highlightedTopLine), FIELD(_bottomLine), FIELD(_highlightedBottomLine),
           FIELD(_middleLine), FIELD(_passedMiddleLine), FIELD(_levelBackNormal), FIELD(_levelBackSelected),
           FIELD(_levelBackClaimed), FIELD(_btnFreePrize), FIELD(_freeSlot), FIELD(_btnPremiumPrize),
           FIELD(_premiumSlot), FIELD(_lockedBackColor))

private:
    void ShowState(int32_t seasonLevel, float topOffset, float bottomOffset);
    void ShowParticles(bool isFirst, bool isLast);
    void HandlePrizeClick(UIButton& button, const SeasonPassRewardSlot& slot, bool isFree);

    Engine::Ref<Engine::Label> _lblLevel;
    Engine::Ref<Engine::Box> _imgBack;
    std::shared_ptr<Engine::BoxLook> _normalBack; ///< The background of levels that are reached.
    Engine::Ref<Engine::ParticleSystem> _premiumParticles;
    Engine::Ref<Engine::SceneObject> _topLine;
    Engine::Ref<Engine::SceneObject> _highlightedTopLine;
    Engine::Ref<Engine::SceneObject> _bottomLine;
    Engine::Ref<Engine::SceneObject> _highlightedBottomLine;
    Engine::Ref<Engine::Rectangle> _middleLine;
    Engine::Ref<Engine::Rectangle> _passedMiddleLine;
    Engine::Ref<Engine::SceneObject> _levelBackNormal;
    Engine::Ref<Engine::SceneObject> _levelBackSelected;
    Engine::Ref<Engine::SceneObject> _levelBackClaimed;
    Engine::Ref<UIButton> _btnFreePrize;
    Engine::Ref<SeasonPassRewardSlot> _freeSlot;
    Engine::Ref<UIButton> _btnPremiumPrize;
    Engine::Ref<SeasonPassRewardSlot> _premiumSlot;
    /// The colour of levels that are still ahead.
    Engine::Color _lockedBackColor{0.227451f, 0.0784314f, 0.4039216f, 1.0f};

    int32_t _rewardLevel = 0;
    /// The button that sells levels, which is null while it is not on this cell.
    Engine::Ref<SeasonPassNextLevelBuyButton> _nextLevelBuyButton;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
