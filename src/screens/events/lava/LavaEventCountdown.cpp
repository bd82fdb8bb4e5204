#include "screens/events/lava/LavaEventCountdown.h"

#include "core/data/PlayerData.h"
#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "foundation/Director.h"

namespace UISystem {

LavaEventCountdown::LavaEventCountdown()
    : _timer(Director::Instance().StateScheduler())
{
    _timer.Extention.OnTick.Add({*this, &LavaEventCountdown::ShowTimeLeft});
    _timer.OnTimerEnded.Add({*this, &LavaEventCountdown::Restart});
}

void LavaEventCountdown::Start(const Client::IPlayerData& playerData, Engine::Label& label)
{
    _playerData = &playerData;
    _label = label;
    _subscriptions.Clear();
    Bind(_subscriptions, playerData.LavaEvent(), [this](const auto&) { Restart(); });
}

void LavaEventCountdown::Stop()
{
    _subscriptions.Clear();
    _timer.Reset();
}

void LavaEventCountdown::Restart()
{
    const auto& event = _playerData->LavaEvent().Get();
    if (!_timer.StartUntil(event ? event->EndTimestamp : 0))
        ShowTimeLeft(); // There is no time left.
}

void LavaEventCountdown::ShowTimeLeft()
{
    const GameTimerExtention& time = _timer.Extention;
    if (_label)
        _label->SetText(Engine::Format("{0:00} : {1:00} : {2:00}", time.HoursLeft, time.MinutesLeft, time.SecondsLeft));
}

} // namespace UISystem
