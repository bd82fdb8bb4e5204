#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/services/Forward.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class DropDown;
class TextInput;
class Toggle;
} // namespace Engine

namespace UISystem {

class UIButton;

class TestReplayView final : public BaseView {
public:
    Engine::Ref<UIButton> Btn_Test;
    Engine::Ref<UIButton> Btn_Clear;
    Engine::Ref<Engine::DropDown> Dropdown; ///< The list of stored matches.
    Engine::Ref<Engine::Toggle> ToggleSaveReplay;
    Engine::Ref<Engine::Toggle> ToggleEndlessTurnTime;
    Engine::Ref<Engine::Toggle> ToggleAnimOff; ///< The bowler moves while this is on.
    Engine::Ref<UIButton> Btn_Close;
    Engine::Ref<Engine::TextInput> RoomIDInputField;
    Engine::Ref<UIButton> BtnUpdateReplay;
    Engine::Ref<Engine::TextInput> SequenceIdInputField;
    Engine::Ref<Engine::DropDown> EmojiChatDropdown;
    Engine::Ref<Engine::DropDown> ExperimentDropdown;
    Engine::Ref<UIButton> BtnPlayExperiment;
    Engine::Ref<Engine::Toggle> ToggleCritStat;
    Engine::Ref<Engine::Toggle> ToggleFocusStat;
    Engine::Ref<Engine::Toggle> ToggleLuckStat;

    FIELDS(FIELDS_OF(BaseView), FIELD(Btn_Test), FIELD(Btn_Clear), FIELD(Dropdown), FIELD(ToggleSaveReplay),
           FIELD(ToggleEndlessTurnTime), FIELD(ToggleAnimOff), FIELD(Btn_Close), FIELD(RoomIDInputField),
           FIELD(BtnUpdateReplay), FIELD(SequenceIdInputField), FIELD(EmojiChatDropdown), FIELD(ExperimentDropdown),
           FIELD(BtnPlayExperiment), FIELD(ToggleCritStat), FIELD(ToggleFocusStat), FIELD(ToggleLuckStat))
};

/// The window from which developers play against a stored match, alone in any room, or one of the experiments. The
/// server knows of none of these matches. Switches keep their state until the game ends.
class TestReplayController final : public WindowController<TestReplayView> {
public:
    explicit TestReplayController(Client::CoreLoop::CoreServices& services)
        : _services(services)
    {
    }

protected:
    void OnWindowDidShow() override;

private:
    void SetupReplays();
    void SetupEmojiBots();
    void SetupExperimentSteps();
    void SetupExtraEffects();
    void AddButton(UIButton& button, void (TestReplayController::*reaction)());

    void TestReplay();
    void DeleteReplays();
    void UpdateReplayVersion();
    void HandlePlayExperimentClicked();
    void LoadMatch();
    int32_t Room() const;

    Client::CoreLoop::CoreServices& _services;
    std::vector<std::string> _replayFiles; ///< The files in the order of the list. The first entry stands for no match.
    /// The profiles in the order of the list. With the first entry the match picks one.
    std::vector<std::string> _botProfiles;
    int32_t _roomID = 1;
    std::string _sequenceId;
};

} // namespace UISystem
