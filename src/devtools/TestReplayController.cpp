/*
 * Fills a developers' window with choices and starts matches from them. The lists are set when the
 * window shows, and a dropdown's index later picks from a vector kept in the same order, or is
 * itself the stage's number. Both ways into a match set a router first and then go through
 * LoadMatch. Most switches write straight to static flags that replays and effects read.
 */
#include "devtools/TestReplayController.h"

#include "core/data/ConfigLocator.h"
#include "core/data/constants/Scenes.h"
#include "core/local_match/ReplayHelper.h"
#include "core/local_match/TutorialNetworkRouter.h"
#include "core/services/CoreServices.h"
#include "core/tutorial/TutorialModule.h"
#include "devtools/ExperimentModule.h"
#include "engine/base/Number.h"
#include "engine/base/TypeName.h"
#include "engine/device/Files.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "lane/ExtraEffectHelper.h"
#include "model/match/EmojiChat.h"
#include "model/match/PlayerMatchData.h"
#include "network/NetworkLayer.h"
#include "resources/ResourceSystem.h"
#include "ui/widgets/UIButton.h"

using Client::ExperimentStage;
using Client::CoreLoop::CoreLoopState;
using Gameplay::ExtraEffectHelper;
using Tutorial::TutorialModule;

namespace UISystem {

void TestReplayController::OnWindowDidShow()
{
    SetupReplays();
    SetupEmojiBots();
    SetupExperimentSteps();
    SetupExtraEffects();

    TestReplayView& view = *LocalView();
    AddButton(*view.Btn_Test, &TestReplayController::TestReplay);
    AddButton(*view.Btn_Clear, &TestReplayController::DeleteReplays);
    AddButton(*view.Btn_Close, &TestReplayController::HideWindow);
    AddButton(*view.BtnUpdateReplay, &TestReplayController::UpdateReplayVersion);
    AddButton(*view.BtnPlayExperiment, &TestReplayController::HandlePlayExperimentClicked);
    // The toggle takes over the flag's current value silently and is subscribed to only then, so
    // opening the window changes no flag. The pointer is copied into the handler because the pair
    // ends with the loop.
    for (const auto& [toggle, flag] : {std::pair(&view.ToggleSaveReplay, &ReplayHelper::ShouldSaveReplay),
                                       {&view.ToggleEndlessTurnTime, &ReplayHelper::EndlessTurnTime},
                                       {&view.ToggleAnimOff, &ReplayHelper::ShouldPlayCharacterAnim}}) {
        (*toggle)->SetOnSilently(*flag);
        _subscriptions.Add((*toggle)->Changed, [flag = flag](bool isOn) { *flag = isOn; });
    }
    // Text that is no number leaves the last valid room in place.
    _subscriptions.Add(view.RoomIDInputField->Changed,
                       [this](const std::string& text) { _roomID = Engine::ParseInt(text).value_or(_roomID); });
    _subscriptions.Add(view.SequenceIdInputField->Changed, [this](const std::string& text) { _sequenceId = text; });
}

void TestReplayController::AddButton(UIButton& button, void (TestReplayController::*reaction)())
{
    _subscriptions.Add(button.Command().OnClick, [this, reaction](UIButton&) { (this->*reaction)(); });
}

// --- The lists to choose from

void TestReplayController::SetupReplays()
{
    _replayFiles = ReplayHelper::GetAllReplayFiles();
    // The empty path at index 0 stands for no stored match. It has to be in this vector as well,
    // since the dropdown's index is used on it directly.
    _replayFiles.insert(_replayFiles.begin(), "");
    std::vector<std::string> names;
    for (const std::string& file : _replayFiles)
        names.push_back(Engine::FileNameWithoutExtension(file));

    LocalView()->Dropdown->SetOptions(std::move(names));
}

void TestReplayController::SetupEmojiBots()
{
    // Both lists start with one entry and grow together, so "Random" belongs to the empty id.
    // Without a config it is the only choice.
    _botProfiles = {""};
    std::vector<std::string> names{"Random"};
    if (const auto config = Client::ConfigLocator::GetTypedConfig<Shared::Messages::EmojiChat::EmojiConfig>())
        for (const auto& profile : config->BotProfiles) {
            _botProfiles.push_back(profile->Id.Str());
            names.push_back(profile->Id.Str());
        }
    LocalView()->EmojiChatDropdown->SetOptions(std::move(names));
}

void TestReplayController::SetupExperimentSteps()
{
    std::vector<std::string> names;
    // The stages are walked by number, so their values must follow each other without gaps and the
    // bound must name the last one. HandlePlayExperimentClicked casts the index back: row 3 is
    // TextSlingshot.
    for (auto stage = ExperimentStage::Empty; stage <= ExperimentStage::TestBackWallAndWallBounciness;
         stage = static_cast<ExperimentStage>(static_cast<int32_t>(stage) + 1))
        names.emplace_back(Engine::EnumName(stage));
    LocalView()->ExperimentDropdown->SetOptions(std::move(names));
}

void TestReplayController::SetupExtraEffects()
{
    TestReplayView& view = *LocalView();
    // The flags say that an effect is disabled while the toggles say that it is on, so the value
    // is turned round both when it is read and when it is written.
    for (const auto& [toggle, isDisabled] : {std::pair(&view.ToggleCritStat, &ExtraEffectHelper::IsCritEffectDisabled),
                                             {&view.ToggleFocusStat, &ExtraEffectHelper::IsFocusEffectDisabled},
                                             {&view.ToggleLuckStat, &ExtraEffectHelper::IsLuckEffectDisabled}}) {
        (*toggle)->SetOnSilently(!isDisabled->Get());
        _subscriptions.Add((*toggle)->Changed, [isDisabled = isDisabled](bool isOn) { isDisabled->Set(!isOn); });
    }
}

void TestReplayController::DeleteReplays()
{
    ReplayHelper::DeleteAllReplays();
    // The list is read again so that no row still points to a deleted file.
    SetupReplays();
}

void TestReplayController::UpdateReplayVersion()
{
    if (const std::string& file = _replayFiles[LocalView()->Dropdown->Index()]; !file.empty())
        ReplayHelper::UpdateReplayVersion(file);
}

// --- Matches

void TestReplayController::TestReplay()
{
    TutorialModule::PredefinedEmojiChatBotProfileId = _botProfiles[LocalView()->EmojiChatDropdown->Index()];
    // The path must be set before Room is called below, as Room reads it. The router's function
    // also reads it, but only when it is run and not when it is made.
    TutorialModule::ReplayDirectoryPath = _replayFiles[LocalView()->Dropdown->Index()];
    const auto router = std::make_shared<Network::TutorialNetworkRouter>(
        _services.PlayerData(), Tutorial::TutorialStage::Last, Network::NetworkLayer::SerializerInstance(),
        [] { return ReplayHelper::LoadRecordedReplay(TutorialModule::ReplayDirectoryPath); },
        Network::CustomNetworkMode::Debug);
    router->GameRoomID = Room();
    router->LayoutSequence = _sequenceId;
    _services.NetworkLayer().SetRouter(router);
    LoadMatch();
}

/// Gives the room that the next match is played in. A stored match is played where it was.
int32_t TestReplayController::Room() const
{
    if (TutorialModule::ReplayDirectoryPath.empty())
        return _roomID;
    const auto record = ReplayHelper::LoadRecordedReplay(TutorialModule::ReplayDirectoryPath);
    // A record may lack its match data or metadata, and then the room typed in the window is used.
    const bool isKnown = record && record->MatchData && record->MatchData->MetaData;
    return isKnown ? record->MatchData->MetaData->RoomId : _roomID;
}

void TestReplayController::HandlePlayExperimentClicked()
{
    const auto stage = static_cast<ExperimentStage>(LocalView()->ExperimentDropdown->Index());
    if (stage == ExperimentStage::Empty)
        return;
    // This sets the router, so it has to happen before the match is loaded.
    _services.ExperimentModule().ActivateState(stage);
    LoadMatch();
}

void TestReplayController::LoadMatch()
{
    ResourceSystem::Instance()->LoadLevel(Game::Constants::MATCH_LOADING_SCENE_NAME, /*additive=*/false);
    _services.SwitchState(CoreLoopState::MatchLoading);
}

} // namespace UISystem
