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
    Engine::Ref<UITabHolder> TopTabHolder; ///< profile, journal; the upper half of each page
    Engine::Ref<UITabHolder> BottomHolder; ///< the same, the lower half
    Engine::Ref<ProfileMenuControlHolder> ControlHolder;
    Engine::Ref<Engine::SceneObject> ImgJournalBadge; ///< there is unseen news

    Engine::Ref<PlayerNickname> LblName;
    Engine::Ref<UIButton> BtnChangeName;
    Engine::Ref<Engine::Label> LblProfileViewCount;
    Engine::Ref<ProfileMenuContentTopProfile> ProfileContent;
    Engine::Ref<UITabHolder> ProfileTabHolder; ///< of the next three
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

/// A player's profile. Whoever opens the window shows it first and then says whose:
///
///     WindowsPool::Instance().ShowWindow(_profileController, WindowLayer::High);
///     _profileController->ShowProfile(*player, ProfileShowSource::league, ProfileViewType::ViewOnly);
class ProfileMenuController final : public WindowController<ProfileMenuView> {
public:
    using ProfileViewType = UISystem::ProfileViewType;
    /// From where it was opened, as analytics call it.
    enum class ProfileShowSource : int32_t { none = -1, mm, league, ingame, postmatch, journal };

    explicit ProfileMenuController(Client::CoreLoop::CoreServices& services);

    /// The player's own; no other has only an id.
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
    Engine::Text _previousProfilePlayerId = ""; ///< to whom the way back leads; empty when it leads out
    Engine::Subscriptions _contents; ///< of the profile that is shown
};

} // namespace UISystem
