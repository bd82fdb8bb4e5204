/*
 * Leads the player from stage to stage. The start takes the last completed stage from the phone
 * and makes the one after it current; completing a stage moves on in the same way and stores what
 * was completed. Each stage entered passes through ActivateState, which routes the network to the
 * tutorial's own router, asks the server for the chest, or restores the normal route. The end is
 * also reported to the server as a player attribute.
 */
#include "core/tutorial/TutorialModule.h"

#include "core/data/PlayerData.h"
#include "core/data/VocabularyKeys.h"
#include "core/data/constants/Player.h"
#include "core/local_match/ReplayHelper.h"
#include "core/local_match/TutorialNetworkRouter.h"
#include "core/services/SetPlayerAttribute.h"
#include "foundation/PlayerStorage.h"
#include "foundation/ProjectConfiguration.h"
#include "model/chests/ChestMessages.h"
#include "network/NetworkLayer.h"

namespace Tutorial {

namespace {

using Client::Vocabulary::LAST_TUTORIAL_STEP;
using Game::Constants::PlayerAttributsName;
using Shared::Messages::Models::Attributes::NumericAttribute;
using namespace Shared::Messages::RewardLine;

constexpr const char* COMIC_READ = "TutorialComicRead"; ///< The key among the phone's settings.
const std::string_view COMPLETE_ATTRIBUTE = Engine::EnumName(PlayerAttributsName::TutorialComplete);

TutorialStage After(TutorialStage stage) { return static_cast<TutorialStage>(static_cast<int32_t>(stage) + 1); }

} // namespace

bool TutorialModule::IsEnded() const
{
    return _currentStage >= TutorialStage::Last || !ProjectConfiguration::Instance().StaticData().IsTutorialOn;
}

void TutorialModule::CheckAndStart()
{
    // A name that this client does not know counts as none: the tutorial then begins anew.
    const auto stored = Engine::EnumByName<TutorialStage>(PlayerStorage::GetString(LAST_TUTORIAL_STEP));
    // A stored Last is cut back to Eight, because one step after Last would be no stage.
    _lastCompletedStage = std::min(stored.value_or(TutorialStage::Empty), TutorialStage::Eight);
    _currentStage = After(_lastCompletedStage);
    ActivateState(_currentStage);
}

void TutorialModule::OnAuthorisationCompleted()
{
    const auto complete = std::dynamic_pointer_cast<NumericAttribute>(_playerData.GetAttribute(COMPLETE_ATTRIBUTE));
    if (complete && complete->Value > 0)
        CompleteStage(TutorialStage::Eight);
    // This also holds when only the phone knows of the end, so the server hears of it at login.
    if (IsEnded())
        SaveTutorialComplition();
}

void TutorialModule::CompleteStage(TutorialStage stage)
{
    _lastCompletedStage = stage;
    if (stage < TutorialStage::Last) {
        // The old router must go before the next stage is activated. Stage Six does not touch the
        // router, so its chest request would otherwise still go to the tutorial's; resetting
        // afterwards would remove a router that was just set.
        DeactivateTutorialRouter();
        _currentStage = After(stage);
        ActivateState(_currentStage);
    } else {
        _currentStage = TutorialStage::Last;
    }
    // With the tutorial switched off this is true after any stage, and the router that
    // ActivateState may just have set is taken away again.
    if (IsEnded()) {
        SaveTutorialComplition();
        DeactivateTutorialRouter();
    }
    RememberStage(_lastCompletedStage);
}

void TutorialModule::RememberStage(TutorialStage stage) const
{
    PlayerStorage::SetString(LAST_TUTORIAL_STEP, Engine::EnumName(stage), /*saveImmediately=*/true);
}

bool TutorialModule::IsComicRead() const { return PlayerStorage::GetBool(COMIC_READ); }

void TutorialModule::RememberComic() const { PlayerStorage::SetBool(COMIC_READ, true, /*saveImmediately=*/true); }

void TutorialModule::ActivateState(TutorialStage stage)
{
    switch (stage) {
    case TutorialStage::First:
    case TutorialStage::Second:
    case TutorialStage::Fifth:
    case TutorialStage::Eight:
        ActivateTutorialRouter();
        break;
    case TutorialStage::Six:
        // A refusal from an earlier request must not stand while the new one is under way.
        _isChestRefused = false;
        _networkLayer.RegisterHandler<GiveTutorialWinChestResponse>({*this, &TutorialModule::OnChestAnswer});
        _networkLayer.Send(std::make_shared<GiveTutorialWinChestRequest>());
        break;
    case TutorialStage::Last:
        break;
    default:
        DeactivateTutorialRouter();
        break;
    }
}

void TutorialModule::OnChestAnswer(const std::shared_ptr<GiveTutorialWinChestResponse>& answer)
{
    // An answer without a chest is no refusal if the player already holds one.
    _isChestRefused = answer->Error || (!answer->WinChest && _playerData.WinChestList().Get().empty());
}

void TutorialModule::ActivateTutorialRouter()
{
    // The loader below captures nothing and reads this path when it is called, so the path has to
    // stay set as long as the router may load the replay.
    ReplayDirectoryPath = ReplayHelper::TUTORIAL_SECOND_STAGE_SLINGSHOT_REPLAY_FOLDER;
    _networkLayer.SetRouter(std::make_shared<Network::TutorialNetworkRouter>(
        _playerData, _currentStage, Network::NetworkLayer::SerializerInstance(),
        [] { return ReplayHelper::LoadRecordedReplay(ReplayDirectoryPath); }, Network::CustomNetworkMode::Tutorial));
}

void TutorialModule::DeactivateTutorialRouter()
{
    ReplayDirectoryPath.clear();
    _networkLayer.ResetRouter();
}

void TutorialModule::SaveTutorialComplition()
{
    Client::SetPlayerAttribute<NumericAttribute>(_networkLayer, COMPLETE_ATTRIBUTE, 1);
}

} // namespace Tutorial
