#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/data/EffectVisuals.h"
#include "engine/base/Subscriptions.h"
#include "engine/base/Text.h"
#include "engine/ui/GraphicEffect.h"
#include "model/ads/AdConfigs.h"
#include "ui/scroll/UIScrollViewCell.h"

namespace Engine {
class Image;
class Label;
class Sprite;
} // namespace Engine

// These are the rows of the quest list.

namespace UISystem {

class UIButton;
class UIProgressBarView;

/// The heading of a section.
class QuestSectionTitleCell final : public UIScrollViewCell {
public:
    void Setup(std::string_view title, std::string_view message);

    FIELDS(FIELDS_OF(UIScrollViewCell), FIELD(_lblTitle), FIELD(_lblTimer))

private:
    Engine::Ref<Engine::Label> _lblTitle;
    Engine::Ref<Engine::Label> _lblTimer; ///< The time until the section begins anew.
};

class QuestCell final : public UIScrollViewCell {
public:
    static constexpr size_t REWARDS_COUNT = 2;

    struct RewardData {
        int32_t Count = 0;
        std::shared_ptr<Engine::Sprite> Icon;
    };
    struct QuestData {
        Engine::Text Id;
        std::string Title;
        std::string Description;
        int64_t CurrentValue = 0;
        int64_t TargetValue = 0;
        std::vector<RewardData> Rewards;
        bool IsComplete = false; ///< The reward waits.
        bool IsCollected = false;
        bool IsWaiting = false; ///< No reward can be claimed before the answer to another claim.
        bool IsPremium = false;
    };

    Engine::Event<const Engine::Text&> OnQuestCollect; ///< Tells the quest's id, like the next event.
    Engine::Event<const Engine::Text&> OnQuestViewed; ///< Comes when the whole row is on the screen.

    void Setup(const QuestData& quest);
    void SetupProgress(float progress);
    void CheckQuestVisibility();
    /// Gives the object that the tutorial points at.
    Engine::SceneObject* GetButtonTransform() const;

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(FIELDS_OF(UIScrollViewCell), FIELD(_titleLbl), FIELD(_descriptionLbl), FIELD(_questStatusLbl),
           FIELD(_objPremiumHolder), FIELD(_collectBtn), FIELD(_backShineImg), FIELD(_progressBarBackShineImg),
           FIELD(_progressBarImgHSV), FIELD(_blueImgBarSettings), FIELD(_greenImgBarSettings), FIELD(_progressBar),
           FIELD(_reward1Icon), FIELD(_reward1Count), FIELD(_reward2Icon), FIELD(_reward2Count), FIELD(_collectedGO))

private:
    void TintProgress(bool isGreen);

    Engine::Ref<Engine::Label> _titleLbl;
    Engine::Ref<Engine::Label> _descriptionLbl;
    Engine::Ref<Engine::Label> _questStatusLbl;
    Engine::Ref<Engine::SceneObject> _objPremiumHolder;
    Engine::Ref<UIButton> _collectBtn;
    Engine::Ref<Engine::SceneObject> _backShineImg;
    Engine::Ref<Engine::SceneObject> _progressBarBackShineImg;
    Engine::Ref<Engine::HsvEffect> _progressBarImgHSV;
    Client::HSVSettings _blueImgBarSettings;
    Client::HSVSettings _greenImgBarSettings;
    Engine::Ref<UIProgressBarView> _progressBar;
    Engine::Ref<Engine::Image> _reward1Icon;
    Engine::Ref<Engine::Label> _reward1Count;
    Engine::Ref<Engine::Image> _reward2Icon;
    Engine::Ref<Engine::Label> _reward2Count;
    Engine::Ref<Engine::SceneObject> _collectedGO;

    Engine::Text _questID = "";
    Engine::Subscriptions _subscriptions;
};

/// A reward on the bar of watched videos.
class QuestAdReward final : public Engine::Behaviour {
public:
    using Template = Shared::Messages::Configs::AdRewardLineItemTemplate;
    enum class AdRewardState : int32_t { NotReadyForCollect, ReadyForCollect, Collected };
    struct AdRewardData {
        Template Item;
        std::shared_ptr<Engine::Sprite> RewardIcon;
        AdRewardState State{};
    };

    Engine::UniqueEvent<const Engine::Text&> OnRewardCollectClicked; ///< Tells the id of the item's template.
    Engine::UniqueEvent<const Engine::Text&> OnRewardInfoClicked; ///< Tells the id of the reward's template.

    void Setup(const AdRewardData& data);

    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.Clear(); }

    FIELDS(FIELD(_imgChestIcon), FIELD(_rewardShine), FIELD(_collectObjects), FIELD(_btnChest),
           FIELD(_imgPositionBackNormal), FIELD(_imgPositionBackReadyToCollect), FIELD(_imgPositionBackCollected),
           FIELD(_lblPosition))

private:
    void HandleClick();

    Engine::Ref<Engine::Image> _imgChestIcon;
    Engine::Ref<Engine::SceneObject> _rewardShine;
    /// These objects are seen while the reward can be claimed.
    Engine::List<Engine::Ref<Engine::SceneObject>> _collectObjects;
    Engine::Ref<UIButton> _btnChest;
    Engine::Ref<Engine::SceneObject> _imgPositionBackNormal;
    Engine::Ref<Engine::SceneObject> _imgPositionBackReadyToCollect;
    Engine::Ref<Engine::SceneObject> _imgPositionBackCollected;
    Engine::Ref<Engine::Label> _lblPosition;

    Template _item;
    AdRewardState _state{};
    Engine::Subscriptions _subscriptions;
};

/// The row that counts watched videos on a bar, along which their rewards stand.
class QuestAdCell final : public UIScrollViewCell {
public:
    Engine::Event<const Engine::Text&> OnRewardInfoClick; ///< Tells the id of the reward's template.
    Engine::Event<const Engine::Text&> OnRewardCollectClick; ///< Tells the id of the item's template.

    /// Sets the bar. Each section is a video, and the progress goes from 0 to 1.
    void Setup(int32_t sectionCount, float progress, const std::vector<QuestAdReward::AdRewardData>& rewards);

    FIELDS(FIELDS_OF(UIScrollViewCell), FIELD(_progressBar), FIELD(_objDummySeparator), FIELD(_objDummyReward))

private:
    void RaiseInfo(const Engine::Text& id) { OnRewardInfoClick.Raise(id); }
    void RaiseCollect(const Engine::Text& id) { OnRewardCollectClick.Raise(id); }

    Engine::Ref<UIProgressBarView> _progressBar;
    // These two are the originals of the copies on the bar, which are kept for later use.
    Engine::Ref<Engine::SceneObject> _objDummySeparator;
    Engine::Ref<QuestAdReward> _objDummyReward;

    std::vector<Engine::Ref<Engine::SceneObject>> _objSeparators;
    std::vector<Engine::Ref<Engine::SceneObject>> _rewards;
};

} // namespace UISystem
