#pragma once

#include <cstdint>
#include <memory>

#include "core/services/Forward.h"
#include "engine/base/Subscriptions.h"
#include "screens/profile/PlayerProfileDataProvider.h"
#include "screens/profile/ProfileMenuContent.h"
#include "screens/profile/ProfileMenuJournal.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace UISystem {

class PlayerNickname;
class UITabHolder;

class ProfileMenuView final : public BaseView {
public:
    Engine::Ref<UIButton> BtnClose;
    Engine::Ref<UITabHolder> TopTabHolder; ///< The upper halves of the pages: the profile and the journal.
    Engine::Ref<UITabHolder> BottomHolder; ///< The lower halves of the pages: the profile and the journal.
    Engine::Ref<ProfileMenuControlHolder> ControlHolder;
    Engine::Ref<Engine::SceneObject> ImgJournalBadge; ///< There is unseen news.

    Engine::Ref<PlayerNickname> LblName;
    Engine::Ref<UIButton> BtnChangeName;
    Engine::Ref<Engine::Label> LblProfileViewCount;
    Engine::Ref<ProfileMenuContentTopProfile> ProfileContent;
    Engine::Ref<UITabHolder> ProfileTabHolder; ///< The tabs of the next three panels.
    Engine::Ref<ProfileMenuContentStatistics> ObjContentStatistic;
    Engine::Ref<ProfileMenuContentInventory> ObjContentInventory;
    Engine::Ref<ProfileMenuContentCollection> ObjContentCollection;

    Engine::Ref<ProfileMenuContentTopJournal> ProfileJoyrnal;
    Engine::Ref<ProfileMenuJournal> JournalHolder;

    FIELDS(FIELDS_OF(BaseView), FIELD(BtnClose), FIELD(TopTabHolder), FIELD(BottomHolder), FIELD(ControlHolder),
           FIELD(ImgJournalBadge), FIELD(LblName), FIELD(BtnChangeName), FIELD(LblProfileViewCount),
           FIELD(ProfileContent), FIELD(ProfileTabHolder), FIELD(ObjContentStatistic), FIELD(ObjContentInventory),
           FIELD(ObjContentCollection), FIELD(ProfileJoyrnal), FIELD(JournalHolder))
};

/// The window with a player's profile. Whoever opens it shows it first and then says whose profile it is:
///
///     WindowsPool::Instance().ShowWindow(_profileController, WindowLayer::High);
///     _profileController->ShowProfile(*player, ProfileShowSource::league, ProfileViewType::ViewOnly);
class ProfileMenuController final : public WindowController<ProfileMenuView> {
public:
    using ProfileViewType = UISystem::ProfileViewType;
    /// The part of the game from which a profile was opened, as analytics call it.
    enum class ProfileShowSource : int32_t { none = -1, mm, league, ingame, postmatch, journal };

    explicit ProfileMenuController(Client::CoreLoop::CoreServices& services);

    /// Shows the player's own profile. The id alone is not enough for anybody else's.
    void ShowProfile(const Engine::Text& playerId, ProfileShowSource showSource, ProfileViewType viewType);
    void ShowProfile(const Shared::Messages::ShortPlayerData& shortPlayerData, ProfileShowSource showSource,
                     ProfileViewType viewType);

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    void ShowContents(ProfileShowSource showSource, ProfileViewType viewType);
    void ShowNick(const Engine::Text& nick);
    void ShowChangeNameButton();
    void ClearContents();

    void OnNewsViewed(const bool& hasUnviewedNews);
    void OnPageClicked(int page);
    void OnSectionClicked(int section);
    void OpenChangeName();
    void OpenJournalProfile(const Shared::Messages::ShortPlayerData& player);
    void Close();
    void SwitchToPage(int page);

    Client::CoreLoop::CoreServices& _services;
    Client::PlayerProfileDataProvider _playerProfileDataProvider;
    ProfileViewType _profileViewType = ProfileViewType::ViewOnly;
    /// The player to whom the way back leads. It is empty when it leads out of the window.
    Engine::Text _previousProfilePlayerId = "";
    Engine::Subscriptions _contents; ///< The subscriptions to the profile that is shown.
};

} // namespace UISystem
