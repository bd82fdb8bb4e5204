#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/data/StatTypes.h"
#include "engine/base/Color.h"
#include "engine/base/Event.h"
#include "engine/base/Subscriptions.h"
#include "engine/base/Text.h"
#include "engine/scene/Fields.h"

namespace Engine {
class CanvasGroup;
class Graphic;
class Image;
class Label;
class Rectangle;
class Sprite;
} // namespace Engine
namespace Gameplay {
class ExtraEffectHelper;
}
class SoundBehaviour;

namespace UISystem {

class PlayerNickname;
class UIButton;

/// The small signs of the effects that work for a player. Those of the match are in front, and those of the turn behind
/// them.
class PlayerMonitorExtraEffectHolder final : public Engine::Behaviour {
public:
    using Icon = std::shared_ptr<Engine::Sprite>;

    // Adds a sign, unless it is there already or no place is left.
    void AddTurnExtraEffect(const Icon& icon);
    void AddMatchExtraEffect(const Icon& icon);
    void ClearTurnEffects();
    void ClearAllEffects();

    void OnEnabled() override { ClearAllEffects(); }

    FIELDS(FIELD(_slots, 4))

private:
    bool IsShown(const Icon& icon) const;
    /// Gives the index of a free slot, or -1 when all are in use.
    int FindFreeSlot() const;
    void Put(int slot, const Icon& icon);

    Engine::List<Engine::Ref<Engine::Image>> _slots;
    std::vector<Icon> _turnIcons;
    std::vector<Icon> _matchIcons;
};

/// The panel of one player of the match, with face, name, followers, and the time left of the turn.
class PlayerMonitorSlot final : public Engine::Behaviour {
public:
    Engine::Event<const std::string&> OnProfileClick; ///< Tells the player's id.

    void SetupPlayer(std::string playerId, std::string_view nick, int overallRating, std::string_view avatarID,
                     bool isPremium);
    void SetFame(int fame);
    void SwitchFame(bool isShown);
    /// Shows whether it is the player's turn. Whoever does not play is small and faint.
    void SwitchActiveState(bool isActive);
    void StartTimer(float time);
    void RestartTimer();
    void StopTimer();
    void StopSound();
    PlayerMonitorExtraEffectHolder* ExtraEffectHolder() const { return _extraEffectHolder.Get(); }
    Engine::Rectangle* EmojiBubbleRoot() const { return _emojiBubbleRoot.Get(); }

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(FIELD(_canvasGroup), FIELD(_nick), OPTIONAL(_extraEffectHolder), FIELD(_avatar), FIELD(_objTimer),
           FIELD(_objTimerBack), FIELD(_emojiBubbleRoot), OPTIONAL(_timerLbl), OPTIONAL(_fameLbl),
           OPTIONAL(_overallFameLbl), OPTIONAL(_objFameHolder), OPTIONAL(_soundBehaviour), OPTIONAL(_btnProfile))

private:
    void Tick();
    void ShowTime();
    void SetTimerColor(Engine::Color color);

    Engine::Ref<Engine::CanvasGroup> _canvasGroup;
    Engine::Ref<PlayerNickname> _nick;
    Engine::Ref<PlayerMonitorExtraEffectHolder> _extraEffectHolder;
    Engine::Ref<Engine::Image> _avatar;
    Engine::Ref<Engine::Image> _objTimer;
    Engine::Ref<Engine::Graphic> _objTimerBack;
    Engine::Ref<Engine::Rectangle> _emojiBubbleRoot;
    Engine::Ref<Engine::Label> _timerLbl;
    Engine::Ref<Engine::Label> _fameLbl;
    Engine::Ref<Engine::Label> _overallFameLbl;
    Engine::Ref<Engine::SceneObject> _objFameHolder;
    Engine::Ref<SoundBehaviour> _soundBehaviour;
    Engine::Ref<UIButton> _btnProfile;

    std::string _playerId;
    float _time = 0.0f; ///< The seconds of the whole turn.
    float _timeToEnd = 0.0f;
    int _shownSeconds = -1;
    bool _colorChanged = false;
    Engine::Subscriptions _subscriptions;
};

/// The panels of both players of the match.
class PlayerMonitorScreen final : public Engine::Behaviour {
public:
    struct Player {
        std::string Id;
        std::string Nick;
        std::string Avatar;
        bool IsPremium = false;
    };

    Engine::Event<const std::string&> OnProfileClick;

    void SwitchState(bool isEnabled);
    void SetExtraEffectHelper(Gameplay::ExtraEffectHelper& extraEffectHelper);
    /// Hides the opponent and the followers in a practice match, where the player is alone on the lane.
    void SwitchPractice(bool isPractice);
    void SetupPlayersData(const Player& player, const Player& opponent, int maxRoomFame);
    void SetPlayerFame(int fame) { _playerSlot->SetFame(fame); }
    void SetOpponentFame(int fame) { _opponentSlot->SetFame(fame); }
    void SwitchToPlayer(float turnTime) { SwitchTurn(/*isPlayer=*/true, turnTime); }
    void SwitchToOpponent(float turnTime) { SwitchTurn(/*isPlayer=*/false, turnTime); }
    /// Starts the player's time, as the player may throw from now on.
    void RestartPlayersTimer() { _playerSlot->RestartTimer(); }
    void StopTimer();
    Engine::Rectangle* GetPlayerEmojiBubbleRoot() const { return _playerSlot->EmojiBubbleRoot(); }
    Engine::Rectangle* GetOpponentEmojiBubbleRoot() const { return _opponentSlot->EmojiBubbleRoot(); }

    void OnEnabled() override;
    void OnDisabled() override { _slotSubscriptions.Clear(); }

    FIELDS(FIELD(_playerSlot), FIELD(_opponentSlot))

private:
    void SwitchTurn(bool isPlayer, float turnTime);
    void BindEffects();
    void OnEffect(const Client::ExtraEffectType& type);
    void OnBallBlaster(const bool& isActive);

    Engine::Ref<PlayerMonitorSlot> _playerSlot;
    Engine::Ref<PlayerMonitorSlot> _opponentSlot;
    Engine::Ref<Gameplay::ExtraEffectHelper> _extraEffectHelper;
    Engine::Subscriptions _effectSubscriptions;
    Engine::Subscriptions _slotSubscriptions;
    bool _isPlayerTurn = false;
};

} // namespace UISystem
