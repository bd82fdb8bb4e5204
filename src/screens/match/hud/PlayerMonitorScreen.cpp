#include "screens/match/hud/PlayerMonitorScreen.h"

#include <algorithm>

#include "core/data/ItemVisuals.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/ProgressVisuals.h"
#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/BindType.h"
#include "foundation/Director.h"
#include "foundation/sound/SoundBehaviour.h"
#include "lane/ExtraEffectHelper.h"
#include "ui/widgets/LabelWidgets.h"
#include "ui/widgets/UIButton.h"

using Client::ExtraEffectType;
using Client::LocalConfigHolder;
using Engine::Color;
using Shared::Messages::Configs::ConsumableType;

namespace UISystem {

namespace {

constexpr float CRITICAL_TIME = 7.0f; ///< The seconds before the end of a turn from which on time is short.
constexpr Color RUNNING = Color::FromBytes(0x62, 0xE5, 0x8C);
constexpr Color IDLE = RUNNING.WithAlpha(0.0f);
constexpr Color CRITICAL = Color::FromBytes(0xF2, 0x54, 0x5B);
constexpr float PASSIVE_SCALE = 0.8f;
constexpr float PASSIVE_ALPHA = 0.25f;

} // namespace

// --- Signs

bool PlayerMonitorExtraEffectHolder::IsShown(const Icon& icon) const
{
    return std::ranges::count(_turnIcons, icon) + std::ranges::count(_matchIcons, icon) > 0;
}

int PlayerMonitorExtraEffectHolder::FindFreeSlot() const
{
    for (int i = static_cast<int>(_matchIcons.size()); i < _slots.Count(); ++i)
        if (!_slots[static_cast<size_t>(i)]->Owner()->IsActiveSelf())
            return i;
    return -1;
}

void PlayerMonitorExtraEffectHolder::Put(int slot, const Icon& icon)
{
    Engine::Image& image = *_slots[static_cast<size_t>(slot)];
    image.SetSprite(icon);
    image.Owner()->SetActive(true);
}

void PlayerMonitorExtraEffectHolder::AddTurnExtraEffect(const Icon& icon)
{
    const int slot = FindFreeSlot();
    if (!icon || slot < 0 || IsShown(icon))
        return;
    Put(slot, icon);
    _turnIcons.push_back(icon);
}

void PlayerMonitorExtraEffectHolder::AddMatchExtraEffect(const Icon& icon)
{
    const int slot = FindFreeSlot();
    if (!icon || slot < 0 || IsShown(icon))
        return;
    Put(slot, icon);
    // The signs of the match go in front of those of the turn, in the list and on the screen.
    const auto place = static_cast<ptrdiff_t>(_matchIcons.size());
    _slots[static_cast<size_t>(slot)]->Owner()->SetSiblingIndex(static_cast<int>(place));
    std::rotate(_slots.begin() + place, _slots.begin() + slot, _slots.begin() + slot + 1);
    _matchIcons.push_back(icon);
}

void PlayerMonitorExtraEffectHolder::ClearTurnEffects()
{
    for (size_t i = _matchIcons.size(); i < _slots.size(); ++i)
        _slots[i]->Owner()->SetActive(false);
    _turnIcons.clear();
}

void PlayerMonitorExtraEffectHolder::ClearAllEffects()
{
    _matchIcons.clear();
    ClearTurnEffects();
}

// --- One player

void PlayerMonitorSlot::OnEnabled()
{
    if (_btnProfile)
        _subscriptions.Add(_btnProfile->Command().OnClick, [this](UIButton&) { OnProfileClick.Raise(_playerId); });
}

void PlayerMonitorSlot::OnDisabled() { _subscriptions.Clear(); }

void PlayerMonitorSlot::SetupPlayer(std::string playerId, std::string_view nick, int overallRating,
                                    std::string_view avatarID, bool isPremium)
{
    _playerId = std::move(playerId);
    _nick->Setup(nick, isPremium);
    if (_overallFameLbl)
        _overallFameLbl->SetText(std::to_string(overallRating));
    if (const auto* avatar = LocalConfigHolder::Default().VisualPlayerConfig->GetAvatarData(avatarID))
        _avatar->SetSprite(avatar->AvatarTexture);
}

void PlayerMonitorSlot::SetFame(int fame)
{
    if (_fameLbl)
        _fameLbl->SetText(std::to_string(fame));
}

void PlayerMonitorSlot::SwitchFame(bool isShown)
{
    if (_objFameHolder)
        _objFameHolder->SetActive(isShown);
}

void PlayerMonitorSlot::SwitchActiveState(bool isActive)
{
    StopSound();
    if (_timerLbl)
        _timerLbl->Owner()->SetActive(isActive);
    if (_extraEffectHolder)
        _extraEffectHolder->ClearTurnEffects();
    Owner()->SetLocalScale(Engine::Vector3::ONE * (isActive ? 1.0f : PASSIVE_SCALE));
    _canvasGroup->SetAlpha(isActive ? 1.0f : PASSIVE_ALPHA);
    if (!isActive)
        StopTimer();
}

void PlayerMonitorSlot::StartTimer(float time)
{
    _time = _timeToEnd = time;
    _shownSeconds = -1;
    _colorChanged = false;
    ShowTime();
    SetTimerColor(RUNNING);
    if (time > 0.0f)
        Director::Instance().StateScheduler().ScheduleUpdate({*this, &PlayerMonitorSlot::Tick}, 0.0f);
}

void PlayerMonitorSlot::RestartTimer()
{
    if (_timeToEnd > 0.0f)
        StartTimer(_time);
}

void PlayerMonitorSlot::Tick()
{
    if (static_cast<int>(_timeToEnd) != _shownSeconds)
        ShowTime();
    if (_timeToEnd <= 0.0f) {
        if (_soundBehaviour)
            _soundBehaviour->Play(SoundTypes::TurnTimeEnd);
        StopTimer();
        return;
    }
    if (_timeToEnd <= CRITICAL_TIME && !_colorChanged) {
        _colorChanged = true;
        SetTimerColor(CRITICAL);
        if (_soundBehaviour)
            _soundBehaviour->Play(SoundTypes::TurnTimeEnding, /*loop=*/true);
    }
    _timeToEnd -= Engine::Clock::DeltaTime();
    _objTimer->SetFillAmount(_timeToEnd / _time);
}

void PlayerMonitorSlot::ShowTime()
{
    _shownSeconds = static_cast<int>(_timeToEnd);
    if (_timerLbl)
        _timerLbl->SetText(Engine::Format("00:{0:00}", std::max(_timeToEnd, 0.0f)));
}

void PlayerMonitorSlot::SetTimerColor(Color color)
{
    _objTimer->SetColor(color);
    _objTimerBack->SetColor(color);
}

void PlayerMonitorSlot::StopTimer()
{
    SetTimerColor(IDLE);
    _objTimer->SetFillAmount(1.0f);
    Director::Instance().StateScheduler().Unschedule({*this, &PlayerMonitorSlot::Tick});
    ShowTime();
}

void PlayerMonitorSlot::StopSound()
{
    if (_soundBehaviour)
        _soundBehaviour->Stop();
}

// --- Both

void PlayerMonitorScreen::OnEnabled()
{
    for (const auto& slot : {_playerSlot, _opponentSlot})
        _slotSubscriptions.Add(slot->OnProfileClick, [this](const std::string& id) { OnProfileClick.Raise(id); });
}

void PlayerMonitorScreen::SwitchState(bool isEnabled)
{
    Owner()->SetActive(isEnabled);
    _effectSubscriptions.Clear();
    if (isEnabled)
        BindEffects();
}

void PlayerMonitorScreen::SetExtraEffectHelper(Gameplay::ExtraEffectHelper& extraEffectHelper)
{
    _effectSubscriptions.Clear();
    _extraEffectHelper = extraEffectHelper;
    if (Owner()->IsActive())
        BindEffects();
}

void PlayerMonitorScreen::BindEffects()
{
    if (!_extraEffectHelper)
        return;
    Bind(_effectSubscriptions, _extraEffectHelper->EffectType(), {*this, &PlayerMonitorScreen::OnEffect});
    Bind(_effectSubscriptions, _extraEffectHelper->IsBallBlasterActive(), {*this, &PlayerMonitorScreen::OnBallBlaster});
}

void PlayerMonitorScreen::OnEffect(const ExtraEffectType& type)
{
    PlayerMonitorExtraEffectHolder* holder = _playerSlot->ExtraEffectHolder();
    if (type == ExtraEffectType::None || !_isPlayerTurn || !holder)
        return;
    if (const auto* setup = LocalConfigHolder::Default().VisualItemsConfig->GetSetupForExtraEffect(type))
        holder->AddTurnExtraEffect(setup->Icon);
}

void PlayerMonitorScreen::OnBallBlaster(const bool& isActive)
{
    PlayerMonitorExtraEffectHolder* holder = _playerSlot->ExtraEffectHolder();
    if (!isActive || !_isPlayerTurn || !holder)
        return;
    const auto* data =
        LocalConfigHolder::Default().VisualConsumablesConfig->GetDataForType(ConsumableType::BallBlaster);
    if (data)
        holder->AddMatchExtraEffect(data->SmallIcon);
}

void PlayerMonitorScreen::SwitchPractice(bool isPractice)
{
    _playerSlot->SwitchFame(!isPractice);
    _opponentSlot->SwitchFame(!isPractice);
    _opponentSlot->Owner()->SetActive(!isPractice);
}

void PlayerMonitorScreen::SetupPlayersData(const Player& player, const Player& opponent, int maxRoomFame)
{
    _playerSlot->SetupPlayer(player.Id, player.Nick, maxRoomFame, player.Avatar, player.IsPremium);
    _opponentSlot->SetupPlayer(opponent.Id, opponent.Nick, maxRoomFame, opponent.Avatar, opponent.IsPremium);
}

void PlayerMonitorScreen::SwitchTurn(bool isPlayer, float turnTime)
{
    _isPlayerTurn = isPlayer;
    _playerSlot->SwitchActiveState(isPlayer);
    _opponentSlot->SwitchActiveState(!isPlayer);
    (isPlayer ? _playerSlot : _opponentSlot)->StartTimer(turnTime);
}

void PlayerMonitorScreen::StopTimer()
{
    for (const auto& slot : {_opponentSlot, _playerSlot}) {
        slot->StopTimer();
        slot->StopSound();
    }
}

} // namespace UISystem
