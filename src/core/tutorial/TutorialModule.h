#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/data/TutorialStage.h"
#include "core/services/Forward.h"
#include "engine/base/Object.h"

namespace Shared::Messages::RewardLine {
struct GiveTutorialWinChestResponse;
}

namespace Tutorial {

/// The one record of a player's way through the first-time tutorial. It remembers the last stage on the device and has
/// the matches of the tutorial answered on the phone.
class TutorialModule final : public Engine::Object {
public:
    /// The silver in the box that the coach gives. It is the player's from the start, but nobody has seen it yet.
    static constexpr uint32_t FIRST_CHEST_SILVER = 1400;

    // These two are for the next match. They are empty when nothing is set.
    static inline std::string ReplayDirectoryPath; ///< The folder with the recorded opponent.
    static inline std::string PredefinedEmojiChatBotProfileId;

    TutorialModule(Client::IPlayerData& playerData, Network::NetworkLayer& networkLayer)
        : _playerData(playerData)
        , _networkLayer(networkLayer)
    {
    }

    /// Called after each login. Goes on after the stage that was completed last.
    void CheckAndStart();
    /// A player who is known to have finished needs no tutorial on a new device.
    void OnAuthorisationCompleted();
    /// Makes the stage after this one the current one, whichever that was.
    void CompleteStage(TutorialStage stage);
    /// Called when the player has done what the stage asked for, and only its end is still shown: a game that is closed
    /// now goes on after it.
    void RememberStage(TutorialStage stage) const;
    /// Answers whether the first half of the third stage is over. The rest of that stage is a prize.
    bool IsComicRead() const;
    void RememberComic() const;
    /// Answers whether the server was asked for the tutorial's box, and has none.
    bool IsChestRefused() const { return _isChestRefused; }
    void Skip() { CompleteStage(TutorialStage::Eight); }

    TutorialStage CurrentTutorialStage() const { return _currentStage; }
    bool IsStageActive(TutorialStage stage) const { return stage == _currentStage; }
    bool IsStageCompleted(TutorialStage stage) const { return stage < _currentStage; }
    bool IsActive() const { return _currentStage != TutorialStage::Empty && _currentStage < TutorialStage::Last; }
    /// Answers whether the stage is one of guided throws.
    bool IsLesson() const
    {
        return IsStageActive(TutorialStage::First) || IsStageActive(TutorialStage::Second)
            || IsStageActive(TutorialStage::Eight);
    }
    /// The answer is also true when the project has the tutorial switched off.
    bool IsEnded() const;

private:
    void ActivateState(TutorialStage stage);
    void ActivateTutorialRouter();
    void DeactivateTutorialRouter();
    void SaveTutorialComplition();
    void OnChestAnswer(const std::shared_ptr<Shared::Messages::RewardLine::GiveTutorialWinChestResponse>& answer);

    bool _isChestRefused = false;
    TutorialStage _lastCompletedStage = TutorialStage::Empty;
    TutorialStage _currentStage = TutorialStage::Empty;
    Client::IPlayerData& _playerData;
    Network::NetworkLayer& _networkLayer;
};

} // namespace Tutorial
