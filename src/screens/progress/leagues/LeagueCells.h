#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/Subscriptions.h"
#include "engine/base/Text.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/ui/Box.h"
#include "engine/ui/GraphicEffect.h"
#include "ui/scroll/UIScrollViewCell.h"

namespace Engine {
class Image;
class Label;
} // namespace Engine
namespace Shared::Messages::Leagues {
struct RatingSlot;
}

// These are the rows of the league's table and of the ladder of leagues.

namespace UISystem {

class PlayerNickname;
class UIButton;

/// The row of one place of the table, with the player who holds it.
class LeaguePlayerCell final : public UIScrollViewCell {
public:
    struct Place {
        int32_t Position = 0; ///< The place, counted from 1.
        Engine::Text ChestId = ""; ///< The chest that this place wins.
        std::string ChestIconPath;
        bool IsPromoted = false;
        bool IsDemoted = false;
        bool IsFirst = false;
        bool IsLast = false;
    };

    Engine::Event<const Engine::Text&> OnChestIconClicked; ///< Tells the id of the chest's template.
    Engine::Event<const Engine::Text&> OnProfileClicked; ///< Tells the player's id.

    void Setup(const Shared::Messages::Leagues::RatingSlot& slot, const Place& place, bool isPlayer, bool isPremium);
    /// Updates the rank only.
    void UpdateForPosition(int32_t position);
    void UdpateChestIcon(const std::string& path);
    void UpdateEarnedSoft(int64_t earnedSoft);

    /// Gives the part of the row that moves when players change places.
    Engine::Rectangle& GetContent() const { return *_objContent; }
    const std::string& ChestIconPath() const { return _chestIconPath; }
    const Engine::Text& PlayerId() const { return _playerId; }
    int64_t EarnedSoft() const { return _earnedSoft; }

    void ShowView(int priority) override;
    void HideView() override;

    FIELDS(FIELDS_OF(UIScrollViewCell), FIELD(_objContent), FIELD(_gradientBack), FIELD(_normalGradient),
           FIELD(_playerGradient), FIELD(_btnChest), FIELD(_imgChest), FIELD(_imgMedal), FIELD(_lblRank),
           FIELD(_btnProfile), FIELD(_imgAvatar), FIELD(_nickname), FIELD(_lblSilver), FIELD(_zoneHighlight),
           FIELD(_zoneRoundedHighlight), FIELD(_promotionGradient), FIELD(_demotionGradient))

private:
    static constexpr const char* GOLD_RANK_ICON_PATH = "Assets/AssetBundles/Textures/UI/League/ICN_medal_gold.png";
    static constexpr const char* SILVER_RANK_ICON_PATH = "Assets/AssetBundles/Textures/UI/League/ICN_medal_silver.png";
    static constexpr const char* BRONZE_RANK_ICON_PATH = "Assets/AssetBundles/Textures/UI/League/ICN_medal_bronze.png";

    void ShowZone(const Place& place);

    Engine::Ref<Engine::Rectangle> _objContent;
    Engine::Ref<Engine::Box> _gradientBack;
    std::shared_ptr<Engine::BoxLook> _normalGradient;
    std::shared_ptr<Engine::BoxLook> _playerGradient;
    Engine::Ref<UIButton> _btnChest;
    Engine::Ref<Engine::Image> _imgChest;
    Engine::Ref<Engine::Image> _imgMedal;
    Engine::Ref<Engine::Label> _lblRank;
    Engine::Ref<UIButton> _btnProfile;
    Engine::Ref<Engine::Image> _imgAvatar;
    Engine::Ref<PlayerNickname> _nickname;
    Engine::Ref<Engine::Label> _lblSilver;
    Engine::Ref<Engine::Box> _zoneHighlight; ///< The highlight joins the rows of a zone.
    Engine::Ref<Engine::Box> _zoneRoundedHighlight;
    std::shared_ptr<Engine::BoxLook> _promotionGradient;
    std::shared_ptr<Engine::BoxLook> _demotionGradient;

    Engine::Text _chestId = "";
    std::string _chestIconPath;
    Engine::Text _playerId = "";
    int64_t _earnedSoft = 0;
    Engine::Subscriptions _subscriptions;
};

/// The heading that tells where the players who rise end, or where those who fall begin.
class LeagueZoneCell final : public UIScrollViewCell {
public:
    void SetupPromotion();
    void SetupDemotion();

    FIELDS(FIELDS_OF(UIScrollViewCell), FIELD(_promotionArrows), FIELD(_demotionArrows), FIELD(_imgBack),
           FIELD(_lblTitle), FIELD(_promotionGradient), FIELD(_demotionGradient))

private:
    void Show(bool isPromotion);

    Engine::Ref<Engine::SceneObject> _promotionArrows;
    Engine::Ref<Engine::SceneObject> _demotionArrows;
    Engine::Ref<Engine::Box> _imgBack;
    Engine::Ref<Engine::Label> _lblTitle;
    std::shared_ptr<Engine::BoxLook> _promotionGradient;
    std::shared_ptr<Engine::BoxLook> _demotionGradient;
};

/// The row of one league in the ladder.
class LeagueInfoCell final : public UIScrollViewCell {
public:
    void Setup(std::string_view name, const std::string& iconPath, float cardsMultiplier, bool isPlayersLeague,
               bool isNextLeague);

    /// Lets the league look like any other, until the animation begins.
    void PrepareForPromotionAnimation();
    /// Lets the league light up.
    void RunPromotionAnimation(Engine::Action<> callback);

    void HideView() override;

    FIELDS(FIELDS_OF(UIScrollViewCell), FIELD(_gradientBack), FIELD(_normalGradient), FIELD(_playerGradient),
           FIELD(_lblName), FIELD(_imgIcon), FIELD(_lblCardBonus), FIELD(_objMotivatingPhrase),
           FIELD(_transitionEffect), FIELD(_shineEffect), FIELD(_iconTween))

private:
    void OnTransitionEnded();
    void OnIconTweenCompleted();
    void SwitchEffects(bool isOn);

    Engine::Ref<Engine::Box> _gradientBack;
    std::shared_ptr<Engine::BoxLook> _normalGradient;
    std::shared_ptr<Engine::BoxLook> _playerGradient;
    Engine::Ref<Engine::Label> _lblName;
    Engine::Ref<Engine::Image> _imgIcon;
    Engine::Ref<Engine::Label> _lblCardBonus;
    Engine::Ref<Engine::SceneObject> _objMotivatingPhrase;
    Engine::Ref<Engine::TransitionEffect> _transitionEffect;
    Engine::Ref<Engine::ShineEffect> _shineEffect;
    Engine::Ref<Engine::TweenAnimation> _iconTween;

    Engine::Action<> _promotionCallback;
};

} // namespace UISystem
