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

/// "48s", or "1:30" from a minute on.
std::string TowerTimeText(int32_t minutes, int32_t seconds);

/// A diagram of a floor's pins with their kinds, and what is left of its throws and its time.
class PVEPinMonitorScreen final : public Engine::Behaviour {
public:
    /// Shows its time from now on; null: the rule's.
    void SetFrameTimer(GameTimer* frameTimer);
    void SetupFrameRules(const Shared::Messages::Configs::PVEFrame& frame, int frameCompletedThrows);
    /// Makes markers when there are too few.
    void SetupPinLayout(const Gameplay::FramePins& pins);
    /// The pins that stand, by their places in the layout; absent: all.
    void SetupPins(const Engine::List<int32_t>& upIndices);
    // A ghost is a ring.
    void SubscribeOnPinStateChange(Gameplay::PinBehaviourModule& pinBehaviours);
    void UnsubscribeFromPinStateChange() { _pinSubscriptions.Clear(); }

    void OnDestroyed() override;

    FIELDS(FIELD(_pins, 10), FIELD(_pinRootRT), OPTIONAL(_objShotRuleHolder), OPTIONAL(_lblShotCount),
           OPTIONAL(_objTimerRuleHolder), OPTIONAL(_lblTimer), FIELD(_binPinScale), FIELD(_smallPinScale),
           FIELD(_downPinColor))

private:
    void ShowTime();
    /// A floor often has pins in few rows. Right and left they stay as on the lane.
    void CentreRows();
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

/// The player of a tower, with the sponsor who pays for it.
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
    /// A new throw.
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
