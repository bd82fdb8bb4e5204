#include "screens/match/rooms/PrepareMatchController.h"

#include <algorithm>
#include <string>

#include "core/data/ConfigLocator.h"
#include "core/data/GameConstants.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/PlayerData.h"
#include "core/data/ProgressVisuals.h"
#include "core/services/CoreServices.h"
#include "engine/base/Random.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/Director.h"
#include "foundation/Logger.h"
#include "foundation/Settings.h"
#include "foundation/Vibration.h"
#include "foundation/sound/SoundBehaviour.h"
#include "integrations/ClientAnalytic.h"
#include "model/match/MatchMessages.h"
#include "model/match/Rooms.h"
#include "model/match/ShortPlayerData.h"
#include "network/NetworkLayer.h"
#include "tutorial/TutorialModule.h"
#include "ui/widgets/LabelWidgets.h"
#include "ui/windows/UIUtils.h"

using namespace Shared::Messages;
using Client::ConfigLocator;

namespace UISystem {

namespace {

constexpr float WAITING_TIME_SPREAD = 1.5f; ///< seconds
constexpr float REVEAL_SECONDS = 5.0f;
constexpr float TUTORIAL_REVEAL_SECONDS = 4.0f;

void ShowAvatar(Engine::Image& image, const Engine::Text& avatarId)
{
    const auto* avatar = Client::LocalConfigHolder::Default().VisualPlayerConfig->GetAvatarData(avatarId);
    image.SetSprite(avatar ? avatar->AvatarTexture : nullptr);
}

} // namespace

bool PrepareMatchController::IsTutorialMatch() const
{
    const Tutorial::TutorialModule& tutorial = _services.TutorialModule();
    return tutorial.IsLesson() || tutorial.IsStageActive(Tutorial::TutorialStage::Fifth);
}

void PrepareMatchController::OnWindowDidShow()
{
    PrepareMatchView& view = *LocalView();
    view._objSearch->SetActive(true);
    view._objOpponent->SetActive(false);
    _subscriptions.Add(_tipsUtil.NewTipChoosen, {*this, &PrepareMatchController::NewTipChoosen});
    _tipsUtil.StartTips();

    const auto rooms = ConfigLocator::GetTypedConfig<Configs::RoomsConfig>();
    if (const auto room = rooms ? rooms->GetRoomData(SelectedRoomId) : nullptr)
        view._prizeBonusText->SetText(UIUtils::CurrencyFormat(static_cast<uint64_t>(std::max(room->WinSilver, 0))));
    ConfigLocator::UnloadConfig(rooms);

    const auto& player = _services.PlayerData();
    view._playerRating->SetText(std::to_string(player.Rating().Get()));
    ShowAvatar(*view._playerAvatar, player.AvatarID().Get());
    view._playerNick->Setup(player.Nick().Get(), player.IsPremiumAcive().Get());

    _services.ClientAnalytic().TrackAdjustEvent("level_start", {{"level_line", std::to_string(SelectedRoomId)}});
    Director::Instance().SimpleTimer().StartTimer(TickTimer::TimerType::MatchLoading, /*force=*/true);

    _services.NetworkLayer().RegisterHandler<StartMatchResponse>(
        {*this, &PrepareMatchController::OnMatchFoundResponse});
    const float waiting = IsTutorialMatch() ? TUTORIAL_FAKE_WAITING_TIME : FAKE_WAITING_TIME;
    Director::Instance().StateScheduler().Schedule(
        {*this, &PrepareMatchController::RequestServerMatch},
        Engine::Random::Shared().Range(waiting, waiting + WAITING_TIME_SPREAD));
}

void PrepareMatchController::OnWindowWillHide()
{
    _subscriptions.Clear();
    _tipsUtil.StopTips();
    _services.NetworkLayer().UnRegisterAllHandlers(this);
    Director::Instance().StateScheduler().Unschedule({*this, &PrepareMatchController::RequestServerMatch});
}

void PrepareMatchController::RequestServerMatch()
{
    const auto request = std::make_shared<StartMatchRequest>();
    request->RoomID = SelectedRoomId;
    request->ControlType = Settings::ControlType().Get();
    _services.NetworkLayer().Send(request);
}

void PrepareMatchController::OnMatchFoundResponse(const std::shared_ptr<StartMatchResponse>& response)
{
    Logger::Global().LogInfo("{0}", *response);
    PrepareMatchView* view = LocalView();
    const auto& opponent = response->OpponentPlayerData;
    if (response->Error || !opponent || !view) {
        Logger::Global().LogError("No opponent was found for room {0}", SelectedRoomId);
        OnCancelMatch.Raise();
        return;
    }
    view->_opponentRating->SetText(std::to_string(opponent->Rating));
    view->_opponentNick->Setup(opponent->Nick.empty() ? Game::Constants::DEFAULT_NICK : opponent->Nick.Str(),
                               opponent->PaidRewardLineUnlocked);
    ShowAvatar(*view->_opponentAvatar, opponent->Avatar);
    view->_objSearch->SetActive(false);
    view->_objOpponent->SetActive(true);
    view->_soundBehaviour->Play(SoundTypes::PrematchOpponentFound);
    Vibration::Taptic(Engine::HapticPreset::HeavyImpact);
    Director::Instance().StateScheduler().Schedule({*this, &PrepareMatchController::RaiseMatchFound},
                                                   IsTutorialMatch() ? TUTORIAL_REVEAL_SECONDS : REVEAL_SECONDS);
}

void PrepareMatchController::NewTipChoosen(const char* tip)
{
    if (PrepareMatchView* view = LocalView())
        view->_tipsText->SetText(tip);
}

} // namespace UISystem
