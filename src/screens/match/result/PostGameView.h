#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Event.h"
#include "engine/base/Map.h"
#include "engine/base/Subscriptions.h"
#include "match_rules/FrameInfo.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class Animator;
class HsvEffect;
class Image;
class Label;
class Rectangle;
class Sprite;
class VideoPlayer;
} // namespace Engine

class GameObjectStateNotifier;

namespace UISystem {

class InGameEmojiChatOutput;
class InGameEmojiChatPlayerInput;
class PlayerNickname;
class PostGameSilverMultiplier;
class SponsorFrame;
class UIButton;
class UIProgressBarView;

/// The frames of everybody in a match, by the player's id.
using MatchFrameInfos = Engine::Map<Engine::Text, std::vector<Shared::Messages::FrameInfo>>;

/// The panel of one of the two players, with what the match did to their rating.
class PostGameUserPic final : public Engine::Behaviour {
public:
    Engine::Event<const Engine::Text&> OnProfileClick; ///< Tells the player's id.

    /// A rating below 0 is shown as 0. The icon is that of the booster that changed it, if any.
    void Setup(const Engine::Text& playerId, std::string_view name, std::string_view avatarId, int32_t currentRating,
               int32_t previousRating, const std::shared_ptr<Engine::Sprite>& consumableIcon, bool isPremium);

    /// Gives the place over the face for what its player says.
    Engine::Rectangle* EmojiBubbleRoot() const { return _emojiBubbleRoot.Get(); }

    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.Clear(); }

    FIELDS(FIELD(_lblNick), FIELD(_avatar), FIELD(_lblPreviousRating), FIELD(_lblCurrentRating),
           FIELD(_imgConsumables, 1), FIELD(_emojiBubbleRoot), FIELD(_btnProfile), FIELD(_clrMore), FIELD(_clrLess))

private:
    Engine::Ref<PlayerNickname> _lblNick;
    Engine::Ref<Engine::Image> _avatar;
    Engine::Ref<Engine::Label> _lblPreviousRating;
    Engine::Ref<Engine::Label> _lblCurrentRating;
    Engine::List<Engine::Ref<Engine::Image>> _imgConsumables;
    Engine::Ref<Engine::Rectangle> _emojiBubbleRoot;
    Engine::Ref<UIButton> _btnProfile; ///< A panel may have no such button.
    // The colour of a rating that has changed.
    Engine::Color _clrMore{0.36f, 0.94f, 0.56f, 1.0f};
    Engine::Color _clrLess{1.0f, 0.51f, 0.53f, 1.0f};
    Engine::Text _playerId;
    Engine::Subscriptions _subscriptions;
};

/// The score of each frame, a row for the player and one for the opponent.
class PostGameScore final : public Engine::Behaviour {
public:
    void SetThrowInfos(const MatchFrameInfos& throwInfos, const Engine::Text& playerId);

    FIELDS(FIELD(_slots, 3), FIELD(_opponentSlots, 3), FIELD(_playerTotal), FIELD(_opponentTotal))

private:
    Engine::List<Engine::Ref<Engine::Label>> _slots;
    Engine::List<Engine::Ref<Engine::Label>> _opponentSlots;
    Engine::Ref<Engine::Label> _playerTotal;
    Engine::Ref<Engine::Label> _opponentTotal;
};

/// The view's animator shows victory, defeat or draw, and switches the buttons on when everything was seen.
class PostGameView final : public BaseView {
public:
    Engine::Ref<UIButton> BtnMainMenu;
    /// This button takes the place of the other one while more silver is offered.
    Engine::Ref<UIButton> BtnMainMenuSimplified;
    Engine::Ref<Engine::HsvEffect> BtnMainMenuHSVApplier;
    Engine::Ref<GameObjectStateNotifier> BtnMainMenuStateNotifier;
    Engine::Ref<UIButton> BtnUnlockChestNow;
    Engine::Ref<UIButton> BtnLoseAd;
    Engine::Ref<PostGameSilverMultiplier> ObjSilverMultiplier;
    Engine::Ref<InGameEmojiChatPlayerInput> EmojiChatPlayerInput;
    Engine::Ref<InGameEmojiChatOutput> EmojiChatOutput;
    Engine::Ref<UISystem::SponsorFrame> SponsorFrame;

    Engine::Ref<PostGameUserPic> UserPanelPlayer;
    Engine::Ref<PostGameUserPic> UserPanelOpponent;
    Engine::Ref<PostGameScore> ScorePanel;
    Engine::Ref<Engine::Label> LblMessage; ///< A kind word about the result.

    Engine::Ref<Engine::Label> AllPrizeCashLbl; ///< The silver that was played for.
    Engine::Ref<Engine::Label> PrizeBonusWithFollowers; ///< The silver of the prize with what the followers bring.
    Engine::Ref<Engine::Label> FollowersPrizeCashLbl;
    /// The silver that a draw gives back, or that the coach gives in any case.
    Engine::Ref<Engine::SceneObject> SilverWithoutVictory;
    Engine::Ref<Engine::Label> LblSilverWithoutVictory;
    Engine::Ref<Engine::SceneObject> Followers; ///< The followers are hidden where nobody counts them.
    /// The followers that were won, and how many there were to be won.
    Engine::Ref<Engine::Label> PlayeFollowersResult;
    Engine::Ref<UIProgressBarView> FamePointsBar;
    Engine::Ref<Engine::Label> LblRewardPoints;

    /// The next box, when the match is not won, and how the player gets it.
    Engine::Ref<Engine::Image> NextChestImg;
    Engine::Ref<Engine::Label> LblNextChest;
    Engine::Ref<Engine::SceneObject> NewOwnedChestHolder;
    Engine::Ref<Engine::Image> ChestImg;
    /// The offer that is shown when the chest found no free slot.
    Engine::Ref<Engine::SceneObject> NoSpaceForChestHolder;
    Engine::Ref<Engine::Image> NoSpaceChestImg;
    Engine::Ref<Engine::Label> LblGoldForChestUnlock;
    Engine::Ref<Engine::SceneObject> CurrencyBlock; ///< The money that the player has to pay for the chest.
    Engine::Ref<Engine::Label> LblCurrencyGold;
    Engine::Ref<Engine::Label> LblCurrencySilver;
    Engine::Ref<Engine::Label> LblSilverFromAd;

    Engine::Ref<Engine::VideoPlayer> Loser; ///< The player's bowler after a defeat.

    Engine::Ref<Engine::Animator> PostGameViewAnimator;

    FIELDS(FIELDS_OF(BaseView), FIELD(BtnMainMenu), FIELD(BtnMainMenuSimplified), FIELD(BtnMainMenuHSVApplier),
           FIELD(BtnMainMenuStateNotifier), FIELD(BtnUnlockChestNow), FIELD(BtnLoseAd), FIELD(ObjSilverMultiplier),
           FIELD(EmojiChatPlayerInput), FIELD(EmojiChatOutput), FIELD(SponsorFrame), FIELD(NoSpaceForChestHolder),
           FIELD(NoSpaceChestImg), FIELD(LblGoldForChestUnlock), FIELD(CurrencyBlock), FIELD(LblCurrencyGold),
           FIELD(LblCurrencySilver), FIELD(LblSilverFromAd), FIELD(UserPanelPlayer), FIELD(UserPanelOpponent),
           FIELD(ScorePanel), FIELD(LblMessage), FIELD(AllPrizeCashLbl), FIELD(PrizeBonusWithFollowers),
           FIELD(FollowersPrizeCashLbl), FIELD(SilverWithoutVictory), FIELD(LblSilverWithoutVictory), FIELD(Followers),
           FIELD(PlayeFollowersResult), FIELD(FamePointsBar), FIELD(LblRewardPoints), FIELD(NextChestImg),
           FIELD(LblNextChest), FIELD(NewOwnedChestHolder), FIELD(ChestImg), FIELD(Loser), FIELD(PostGameViewAnimator))
};

} // namespace UISystem
