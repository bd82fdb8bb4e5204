#include "screens/profile/ProfileMenuController.h"

#include "core/data/ConfigLocator.h"
#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "engine/base/TypeName.h"
#include "engine/base/Utf.h"
#include "engine/ui/Label.h"
#include "integrations/ClientAnalytic.h"
#include "model/profile/PlayerStartup.h"
#include "screens/profile/ChangeNameWindowController.h"
#include "ui/widgets/LabelWidgets.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/WindowsPool.h"

using Engine::Text;
using Shared::Messages::ShortPlayerData;
using Shared::Messages::Configs::PlayerNameSettings;

namespace UISystem {

namespace {

constexpr int PROFILE_PAGE = 0;
constexpr int JOURNAL_PAGE = 1;

} // namespace

ProfileMenuController::ProfileMenuController(Client::CoreLoop::CoreServices& services)
    : _services(services)
    , _playerProfileDataProvider(services.PlayerData())
{
}

void ProfileMenuController::OnWindowDidShow()
{
    ProfileMenuView& view = *LocalView();
    _subscriptions.Add(view.BtnClose->Command().OnClick, [this](UIButton&) { Close(); });
    _subscriptions.Add(view.ProfileTabHolder->OnTabClicked, {*this, &ProfileMenuController::OnSectionClicked});
    _subscriptions.Add(view.TopTabHolder->OnTabClicked, {*this, &ProfileMenuController::OnPageClicked});
    _subscriptions.Add(view.JournalHolder->OnJournalProfileClicked,
                       {*this, &ProfileMenuController::OpenJournalProfile});
    Bind(_subscriptions, _services.JournalModule().HasUnviewedNews(), {*this, &ProfileMenuController::OnNewsViewed});
}

void ProfileMenuController::OnWindowWillHide()
{
    _previousProfilePlayerId = "";
    ClearContents();
    if (ProfileMenuView* view = LocalView())
        view->ProfileJoyrnal->ResetPhare();
}

// --- Whose profile it is

void ProfileMenuController::ShowProfile(const Text& playerId, ProfileShowSource showSource, ProfileViewType viewType)
{
    if (_playerProfileDataProvider.Setup(playerId))
        ShowContents(showSource, viewType);
}

void ProfileMenuController::ShowProfile(const ShortPlayerData& shortPlayerData, ProfileShowSource showSource,
                                        ProfileViewType viewType)
{
    _playerProfileDataProvider.Setup(shortPlayerData);
    ShowContents(showSource, viewType);
}

void ProfileMenuController::ShowContents(ProfileShowSource showSource, ProfileViewType viewType)
{
    _profileViewType = viewType;
    _contents.Clear();
    const Client::PlayerProfileData& profile = _playerProfileDataProvider.Profile();
    const ProfileContent content{viewType, _playerProfileDataProvider, _services};
    ProfileMenuView& view = *LocalView();
    _services.JournalModule().TrackProfileViewing(profile.PlayerID);

    Bind(_contents, _playerProfileDataProvider.Nick(), {*this, &ProfileMenuController::ShowNick});
    view.LblProfileViewCount->SetText(std::to_string(profile.ProfileViews));
    view.ImgJournalBadge->SetActive(content.IsChangeable() && _services.JournalModule().HasUnviewedNews().Get());
    ShowChangeNameButton();
    if (content.IsChangeable()) {
        _contents.Add(view.BtnChangeName->Command().OnClick, [this](UIButton&) { OpenChangeName(); });
        Bind(
            _contents, _services.PlayerData().Stats(), [this](const auto&) { ShowChangeNameButton(); },
            /*silent=*/true);
        view.JournalHolder->Setup(_services.JournalModule(), _services.ClientAnalytic());
    }
    view.ProfileContent->Setup(content);
    view.ProfileJoyrnal->Setup();
    view.ObjContentCollection->Setup(content);
    view.ObjContentInventory->Setup(content);
    view.ObjContentStatistic->Setup(content);
    view.ControlHolder->Setup(viewType);

    if (showSource != ProfileShowSource::none)
        _services.ClientAnalytic().TrackFirstSteps("profile_open",
                                                   {{"profile_player_id", profile.PlayerID.Str()},
                                                    {"profile_source", std::string(Engine::EnumName(showSource))}});
}

void ProfileMenuController::ShowNick(const Text& nick)
{
    std::string shown = nick.Str();
    if (const auto settings = Client::ConfigLocator::GetTypedConfig<PlayerNameSettings>())
        shown = Engine::Utf16Cut(nick.Str(), static_cast<size_t>(settings->MaxLength));
    LocalView()->LblName->Setup(shown, _playerProfileDataProvider.Profile().PaidRewardLineUnlocked);
}

void ProfileMenuController::ShowChangeNameButton()
{
    const auto settings = Client::ConfigLocator::GetTypedConfig<PlayerNameSettings>();
    const auto stats = _services.PlayerData().Stats().Get();
    const bool canChange = settings && stats && stats->NickChangesCount < settings->MaxChangeCount;
    LocalView()->BtnChangeName->Owner()->SetActive(_profileViewType == ProfileViewType::Changeable && canChange);
}

void ProfileMenuController::ClearContents()
{
    _contents.Clear();
    _playerProfileDataProvider.Clear();
    if (ProfileMenuView* view = LocalView()) {
        view->ProfileContent->Clear();
        view->ObjContentStatistic->Clear();
        view->JournalHolder->Clear();
    }
}

// --- The journal

void ProfileMenuController::OnNewsViewed(const bool& hasUnviewedNews)
{
    ProfileMenuView& view = *LocalView();
    view.ImgJournalBadge->SetActive(hasUnviewedNews && _profileViewType == ProfileViewType::Changeable);
    if (hasUnviewedNews && view.TopTabHolder->SelectedTabIndex() == JOURNAL_PAGE)
        _services.JournalModule().MarkAllMessagesAsViewed();
}

void ProfileMenuController::OnPageClicked(int page)
{
    if (page != JOURNAL_PAGE)
        return;
    _services.JournalModule().MarkAllMessagesAsViewed();
    _services.ClientAnalytic().TrackEvent("profile_tab_journal");
}

void ProfileMenuController::SwitchToPage(int page)
{
    LocalView()->TopTabHolder->SwitchToTab(page);
    LocalView()->BottomHolder->SwitchToTab(page);
}

void ProfileMenuController::OpenJournalProfile(const ShortPlayerData& player)
{
    const ShortPlayerData shown = player; // The list that holds this player begins anew.
    _previousProfilePlayerId = _playerProfileDataProvider.Profile().PlayerID;
    ClearContents();
    SwitchToPage(PROFILE_PAGE);
    LocalView()->ControlHolder->PlayShowAnimation();
    ShowProfile(shown, ProfileShowSource::journal, ProfileViewType::ViewOnly);
}

void ProfileMenuController::Close()
{
    if (_previousProfilePlayerId.empty())
        return HideWindow();
    LocalView()->ControlHolder->ForceEndAnimation();
    ClearContents();
    SwitchToPage(JOURNAL_PAGE);
    ShowProfile(std::exchange(_previousProfilePlayerId, ""), ProfileShowSource::none, ProfileViewType::Changeable);
}

// --- The rest

void ProfileMenuController::OnSectionClicked(int section)
{
    constexpr const char* EVENTS[] = {"profile_tab_statistics", "profile_tab_inventory", "profile_tab_collection"};
    if (section >= 0 && section < static_cast<int>(std::size(EVENTS)))
        ProfileContent{_profileViewType, _playerProfileDataProvider, _services}.Track(EVENTS[section]);
}

void ProfileMenuController::OpenChangeName()
{
    _services.ClientAnalytic().TrackEvent("profile_username_edit");
    const auto window = std::make_shared<ChangeNameWindowController>(_services.PlayerData().Nick().Get(), _services);
    WindowsPool::Instance().ShowWindow(window, WindowLayer::High);
}

} // namespace UISystem
