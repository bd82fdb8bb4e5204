#pragma once

#include <cstdint>
#include <memory>

#include "core/services/Forward.h"
#include "engine/base/Subscriptions.h"
#include "engine/scene/Fields.h"
#include "screens/arsenal/ItemCardData.h"
#include "screens/profile/PlayerProfileDataProvider.h"

namespace Client {
struct LeagueVisualConfigData;
}
namespace Engine {
class Graphic;
class Image;
class Label;
} // namespace Engine

namespace UISystem {

class ChangeAvatarWindowController;
class ProfileFBButton;
class TooltipButton;
class UIButton;
class UIWindowAnimator;

enum class ProfileViewType : int32_t {
    ViewOnly, ///< Anybody's profile can be looked at.
    Changeable, ///< The player's own profile can be changed.
};

/// The data that the panels of a profile are filled from.
struct ProfileContent {
    ProfileViewType ViewType;
    const Client::PlayerProfileDataProvider& Provider;
    Client::CoreLoop::CoreServices& Services;

    const Client::PlayerProfileData& Profile() const { return Provider.Profile(); }
    bool IsChangeable() const { return ViewType == ProfileViewType::Changeable; }
    /// Sends an event of analytics that tells whose profile it is about.
    void Track(std::string_view eventName) const;
};

/// The panel that tells who the player is.
class ProfileMenuContentTopProfile final : public Engine::Behaviour {
public:
    void Setup(const ProfileContent& content);
    void Clear() { _subscriptions.Clear(); }

    FIELDS(FIELD(_btnChangeAvatar), FIELD(_imgAvatar), FIELD(_imgAvatarDot), FIELD(_lblRank), FIELD(_imgLeagueIcon),
           FIELD(_lblLeagueName), FIELD(_btnTooltipLeagues), FIELD(_lblRating), FIELD(_btnTooltipRating),
           FIELD(_lblCharisma), FIELD(_btnTooltipCharisma), FIELD(_imgBack))

private:
    void ShowAvatar(const Engine::Text& avatarId);
    /// Shows the league, or none when this version does not know it and passes null.
    void ShowLeague(const Client::LeagueVisualConfigData* league);
    void ShowFame(int64_t followers);
    void OpenChangeAvatar(const ProfileContent& content);

    /// The button covers the whole picture, and the camera in the picture tells that it can be pressed.
    Engine::Ref<UIButton> _btnChangeAvatar;
    Engine::Ref<Engine::Image> _imgAvatar;
    Engine::Ref<Engine::SceneObject> _imgAvatarDot; ///< There are pictures to choose from.
    Engine::Ref<Engine::Label> _lblRank;
    Engine::Ref<Engine::Image> _imgLeagueIcon;
    Engine::Ref<Engine::Label> _lblLeagueName;
    Engine::Ref<TooltipButton> _btnTooltipLeagues;
    Engine::Ref<Engine::Label> _lblRating;
    Engine::Ref<TooltipButton> _btnTooltipRating;
    Engine::Ref<Engine::Label> _lblCharisma;
    Engine::Ref<TooltipButton> _btnTooltipCharisma;
    Engine::Ref<Engine::Graphic> _imgBack;

    /// The choice of a picture, which is null until it was needed.
    std::shared_ptr<ChangeAvatarWindowController> _changeAvatarWindow;
    Engine::Subscriptions _subscriptions;
};

/// The panel with the sums of the player's matches.
class ProfileMenuContentStatistics final : public Engine::Behaviour {
public:
    void Setup(const ProfileContent& content);
    void Clear() { _subscriptions.Clear(); }

    FIELDS(FIELD(_lblLifetimeSilver), FIELD(_lblLifetimeFollowers), FIELD(_lblGamesPlayed), FIELD(_lblWinrate),
           FIELD(_lblPerfectGame), FIELD(_lblStrikes), FIELD(_lblSpares), FIELD(_lblMaxWinstreak), FIELD(_lblPins),
           FIELD(_btnGamesPlayed), FIELD(_btnWinrate), FIELD(_btnPerfectGames), FIELD(_btnStrikes), FIELD(_btnSpares),
           FIELD(_btnMaxWinstreak), FIELD(_btnPins), FIELD(_btnLogout), OPTIONAL(_lblFBTitle), OPTIONAL(_btnFB))

private:
    Engine::Ref<Engine::Label> _lblLifetimeSilver;
    Engine::Ref<Engine::Label> _lblLifetimeFollowers;
    Engine::Ref<Engine::Label> _lblGamesPlayed;
    Engine::Ref<Engine::Label> _lblWinrate;
    Engine::Ref<Engine::Label> _lblPerfectGame;
    Engine::Ref<Engine::Label> _lblStrikes;
    Engine::Ref<Engine::Label> _lblSpares;
    Engine::Ref<Engine::Label> _lblMaxWinstreak;
    Engine::Ref<Engine::Label> _lblPins;
    Engine::Ref<UIButton> _btnGamesPlayed;
    Engine::Ref<UIButton> _btnWinrate;
    Engine::Ref<UIButton> _btnPerfectGames;
    Engine::Ref<UIButton> _btnStrikes;
    Engine::Ref<UIButton> _btnSpares;
    Engine::Ref<UIButton> _btnMaxWinstreak;
    Engine::Ref<UIButton> _btnPins;
    Engine::Ref<UIButton> _btnLogout;
    /// The title is hidden, together with its button, while no social network is connected.
    Engine::Ref<Engine::Label> _lblFBTitle;
    Engine::Ref<ProfileFBButton> _btnFB;
    Engine::Subscriptions _subscriptions;
};

/// The cell of a ball or a piece of gear.
class ProfileMenuInventoryCell final : public Engine::Behaviour {
public:
    void Setup(const ItemCardData& cardData);

    FIELDS(FIELD(_imgBack), FIELD(_imgBackCover), FIELD(_objFrame), FIELD(_objBallHolder), FIELD(_imgBallIcon),
           FIELD(_imgGearIcon), FIELD(_epicFX), FIELD(_legendaryFX), FIELD(_lblTitle), FIELD(_lblLevel))

private:
    Engine::Ref<Engine::Image> _imgBack;
    Engine::Ref<Engine::Image> _imgBackCover; ///< The cover of legendary balls that have one.
    Engine::Ref<Engine::SceneObject> _objFrame;
    Engine::Ref<Engine::SceneObject> _objBallHolder;
    Engine::Ref<Engine::Image> _imgBallIcon;
    Engine::Ref<Engine::Image> _imgGearIcon;
    Engine::Ref<Engine::SceneObject> _epicFX;
    Engine::Ref<Engine::SceneObject> _legendaryFX;
    Engine::Ref<Engine::Label> _lblTitle;
    Engine::Ref<Engine::Label> _lblLevel;
};

/// The panel with everything that the player takes into a match. There are cells for as much as that can be.
class ProfileMenuContentInventory final : public Engine::Behaviour {
public:
    void Setup(const ProfileContent& content);

    FIELDS(FIELD(_lblEquipRate), FIELD(_ballCells, 6), FIELD(_gearCells, 6))

private:
    using Cells = Engine::List<Engine::Ref<ProfileMenuInventoryCell>>;

    Engine::Ref<Engine::Label> _lblEquipRate;
    Cells _ballCells;
    Cells _gearCells;
};

/// The panel that tells how many of all items the player has found.
class ProfileMenuContentCollection final : public Engine::Behaviour {
public:
    void Setup(const ProfileContent& content);

    FIELDS(FIELD(_lblCollectedItems), FIELD(_lblCommon), FIELD(_lblRare), FIELD(_lblEpic), FIELD(_lblLegendary))

private:
    Engine::Ref<Engine::Label> _lblCollectedItems;
    Engine::Ref<Engine::Label> _lblCommon;
    Engine::Ref<Engine::Label> _lblRare;
    Engine::Ref<Engine::Label> _lblEpic;
    Engine::Ref<Engine::Label> _lblLegendary;
};

/// The window's frame, which shows whether a profile is the player's own.
class ProfileMenuControlHolder final : public Engine::Behaviour {
public:
    void Setup(ProfileViewType viewType);
    void PlayShowAnimation();
    void ForceEndAnimation();

    FIELDS(FIELD(_objJournalTab), FIELD(_imgProfileTab), FIELD(_windowAnimator))

private:
    Engine::Ref<Engine::SceneObject> _objJournalTab;
    Engine::Ref<Engine::Graphic> _imgProfileTab;
    Engine::Ref<UIWindowAnimator> _windowAnimator;
};

} // namespace UISystem
