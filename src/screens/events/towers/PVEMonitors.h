#pragma once

#include <string>
#include <string_view>

#include "core/data/StatTypes.h"
#include "engine/base/Color.h"
#include "engine/base/Subscriptions.h"
#include "engine/scene/Fields.h"
#include "model/fame/Towers.h"

namespace Engine {
class Circle;
class HsvEffect;
class Image;
class Label;
class Rectangle;
} // namespace Engine
namespace Gameplay {
class ExtraEffectHelper;
class PinBehaviourModule;
struct FramePins;
} // namespace Gameplay
class GameTimer;

namespace UISystem {

class PlayerMonitorExtraEffectHolder;

/// Writes a time as "48s", or as "1:30" from a minute on.
std::string TowerTimeText(int32_t minutes, int32_t seconds);

/// A diagram of a floor's pins with their kinds, which also shows the throws and the time that are left.
class PVEPinMonitorScreen final : public Engine::Behaviour {
public:
    /// Shows the time of a timer from now on. Without a timer, it shows the time that the floor's rule gives.
    void SetFrameTimer(GameTimer* frameTimer);
    void SetupFrameRules(const Shared::Messages::Configs::PVEFrame& frame, int frameCompletedThrows);
    /// Shows the pins, and makes markers when there are too few.
    void SetupPinLayout(const Gameplay::FramePins& pins);
    /// Shows the pins that stand, by their places in the layout. Without a list, all of them stand.
    void SetupPins(const Engine::List<int32_t>& upIndices);
    // Follows the states of the pins. A ghost is shown as a ring.
    void SubscribeOnPinStateChange(Gameplay::PinBehaviourModule& pinBehaviours);
    void UnsubscribeFromPinStateChange() { _pinSubscriptions.Clear(); }

    void OnDestroyed() override;

    FIELDS(FIELD(_pins, 10), FIELD(_pinRootRT), OPTIONAL(_objShotRuleHolder), OPTIONAL(_lblShotCount),
           OPTIONAL(_objTimerRuleHolder), OPTIONAL(_lblTimer), FIELD(_binPinScale), FIELD(_smallPinScale),
           FIELD(_downPinColor))

private:
    void ShowTime();
    void OnPinStateChanged(int pinIndex, bool isSolid);

    Engine::List<Engine::Ref<Engine::Circle>> _pins;
    Engine::Ref<Engine::Rectangle> _pinRootRT;
    Engine::Ref<Engine::SceneObject> _objShotRuleHolder;
    Engine::Ref<Engine::Label> _lblShotCount;
    Engine::Ref<Engine::SceneObject> _objTimerRuleHolder;
    Engine::Ref<Engine::Label> _lblTimer;
    Engine::Vector3 _binPinScale{1.4f, 1.4f, 1.0f};
    Engine::Vector3 _smallPinScale{0.65f, 0.65f, 1.0f};
    Engine::Color _downPinColor = Engine::Color::FromBytes(58, 20, 103);

    Engine::Ref<GameTimer> _frameTimer;
    Engine::Subscriptions _timerSubscriptions;
    Engine::Subscriptions _pinSubscriptions;
};

/// The panel with the player of a tower, and the sponsor who pays for it.
class PVEPlayerMonitorSlot final : public Engine::Behaviour {
public:
    void SetupPlayer(std::string_view nick, std::string_view avatarID, const Engine::Text& sponsorId);
    void ShowExtraEffect(Client::ExtraEffectType type);
    void ResetState();

    FIELDS(FIELD(_avatar), FIELD(_imgSponsor), FIELD(_hsvSponsorFrame), FIELD(_nick), OPTIONAL(_extraEffectHolder))

private:
    Engine::Ref<Engine::Image> _avatar;
    Engine::Ref<Engine::Image> _imgSponsor;
    Engine::Ref<Engine::HsvEffect> _hsvSponsorFrame;
    Engine::Ref<Engine::Label> _nick;
    Engine::Ref<PlayerMonitorExtraEffectHolder> _extraEffectHolder;
};

class PVEPlayerMonitorScreen final : public Engine::Behaviour {
public:
    void SwitchState(bool isEnabled);
    void SetExtraEffectHelper(Gameplay::ExtraEffectHelper& extraEffectHelper);
    void SetupPlayersData(std::string_view nick, std::string_view avatarID, const Engine::Text& sponsorId)
    {
        _playerSlot->SetupPlayer(nick, avatarID, sponsorId);
    }
    /// Prepares the panel for a new throw.
    void ResetState() { _playerSlot->ResetState(); }

    FIELDS(FIELD(_playerSlot))

private:
    void Bind();
    void OnEffect(const Client::ExtraEffectType& type);

    Engine::Ref<PVEPlayerMonitorSlot> _playerSlot;
    Engine::Ref<Gameplay::ExtraEffectHelper> _extraEffectHelper;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
