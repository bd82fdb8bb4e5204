#include "screens/events/lava/LavaEventWindows.h"

#include "core/data/ConfigLocator.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/Localization.h"
#include "core/data/MatchVisuals.h"
#include "core/data/PlayerData.h"
#include "core/data/ProgressVisuals.h"
#include "core/data/VocabularyKeys.h"
#include "core/services/CoreServices.h"
#include "engine/base/Format.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "engine/view/VideoPlayer.h"
#include "foundation/sound/SoundTypes.h"
#include "integrations/ClientAnalytic.h"
#include "model/events/LavaEvent.h"
#include "ui/widgets/BowlerFilm.h"
#include "ui/widgets/ItemFlow.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/UIUtils.h"
#include "ui/windows/WindowsPool.h"

using Client::LocalConfigHolder;
using Client::Localization;
using Engine::Ease;
using Engine::Format;
using Engine::Text;
using Engine::Vector3;
using Orvel::Vesk::Serializer::Prototypes::Messages::LavaEvent::LavaEventState;
using Orvel::Vesk::Serializer::Prototypes::Messages::LavaEvent::Config::LavaEventConfig;

namespace UISystem {

namespace {

constexpr const char* IN_PROGRESS_TITLE_LOC_KEY = "LavaEventWinOneOnOneMatches";
constexpr const char* WIN_STAGE_TITLE_LOC_KEY = "LavaEventCongratsYouveReachedTh";

std::shared_ptr<Engine::Sprite> PictureOf(std::string_view avatarId)
{
    return LocalConfigHolder::Default().VisualPlayerConfig->GetAvatarTexture(avatarId);
}

} // namespace

// --- Joining

void LavaEventStartWindowController::OnWindowDidShow()
{
    LavaEventStartWindowView& view = *LocalView();
    CloseWith({view._btnClose});
    _subscriptions.Add(view._btnStart->Command().OnClick, [this](UIButton&) { OnStartPressed.Raise(); });
    _countdown.Start(_services.PlayerData(), *view._timerLbl);
}

void LavaEventStartWindowController::SetWaiting(bool isWaiting) { LocalView()->_btnStart->SetAvailable(!isWaiting); }

void LavaEventStartWindowController::OnWindowWillHide() { _countdown.Stop(); }

// --- While it runs

void LavaEventInfoController::OnWindowDidShow() { CloseWith({LocalView()->_btnClose}); }

LavaEventMainWindowController::LavaEventMainWindowController(Client::CoreLoop::CoreServices& services)
    : _services(services)
{
    _consoleCommands.Add("CheatShowAnimation", "", {*this, &LavaEventMainWindowController::PlayShowAnimation});
}

void LavaEventMainWindowController::OnWindowDidShow()
{
    LavaEventMainWindowView& view = *LocalView();
    CloseWith({view._btnClose, view._btnCloseCross});
    _subscriptions.Add(view._btnInfo->Command().OnClick, {*this, &LavaEventMainWindowController::ShowInfo});
    _subscriptions.Add(view._stageHolder->OnTransitionAnimationEnded,
                       {*this, &LavaEventMainWindowController::OnTransitionEnded});

    const auto& event = _services.PlayerData().LavaEvent().Get();
    if (event && event->CurrentStage) {
        const auto config = Client::ConfigLocator::GetTypedConfig<LavaEventConfig>();
        view._winsLbl->SetText(Format("{0}/{1}", event->CurrentStage->GameOrder, event->MaxGames));
        view._playersLbl->SetText(Format("{0}/{1}", event->CurrentStage->Players,
                                         config ? config->PlayerCount : event->CurrentStage->Players));
    }
    _countdown.Start(_services.PlayerData(), *view._timerLbl);
    view._btnClose->Owner()->SetActive(false);
    for (const auto& object : {view._objLooseClouds, view._objBlocker, view._objShowCloudHolder})
        object->SetActive(false);
    ShowLook();
    _consoleCommands.AddToConsole();
}

void LavaEventMainWindowController::OnWindowWillHide()
{
    _countdown.Stop();
    _consoleCommands.RemoveFromConsole();
    if (const LavaEventMainWindowView* view = LocalView())
        view->_objLooseClouds->SetActive(false);
}

void LavaEventMainWindowController::ShowLook()
{
    const auto& event = _services.PlayerData().LavaEvent().Get();
    const LavaEventState state = event ? event->State : LavaEventState::NotStarted;
    if (state == LavaEventState::Started)
        SwitchLook(/*isLost=*/false, IN_PROGRESS_TITLE_LOC_KEY);
    if (state == LavaEventState::Win)
        SwitchLook(/*isLost=*/false, WIN_STAGE_TITLE_LOC_KEY);
    if (state == LavaEventState::Loose) {
        SwitchLook(/*isLost=*/true, nullptr);
        _services.ClientAnalytic().TrackEvent(
            "lava_event_lose", {{"lava_event_wincount", event->CurrentStage ? event->CurrentStage->GameOrder : 0}});
    }
    if (state != LavaEventState::NotStarted)
        LocalView()->_btnInfo->Owner()->SetActive(state == LavaEventState::Started);
}

void LavaEventMainWindowController::SwitchLook(bool isLost, const char* titleKey)
{
    LavaEventMainWindowView& view = *LocalView();
    view._loseObjectsPanel->SetActive(isLost);
    view._inProgressObjectsPanel->SetActive(!isLost);
    view._imgPopupBG->SetColor({1.0f, 1.0f, 1.0f, isLost ? 0.6f : 1.0f});
    if (titleKey)
        view._lblTitle->SetText(Localization::GetTranslation(titleKey));
}

void LavaEventMainWindowController::ShowCurrentState(bool withStartAnimation)
{
    LocalView()->_stageHolder->PrepareCurrentStage(_services, /*setupForCurrentStage=*/true);
    if (withStartAnimation)
        PlayShowAnimation();
}

void LavaEventMainWindowController::PlayJumpAnimation()
{
    const auto& event = _services.PlayerData().LavaEvent().Get();
    if (event && event->State != LavaEventState::Started)
        ShowLook();
    LocalView()->_stageHolder->PrepareCurrentStage(_services, /*setupForCurrentStage=*/false);
    LocalView()->_stageHolder->PlayJumpAnimation();
}

void LavaEventMainWindowController::ShowInfo(UIButton& /*button*/)
{
    _services.ClientAnalytic().TrackEvent("lava_event_info");
    WindowsPool::Instance().ShowWindow(std::make_shared<LavaEventInfoController>(), WindowLayer::High);
}

void LavaEventMainWindowController::PlayShowAnimation()
{
    const LavaEventMainWindowView& view = *LocalView();
    view._objBlocker->SetActive(true);
    Engine::SceneObject& path = *view._stageHolder->Owner();
    Engine::SceneObject& clouds = *view._objCloudHolder;
    const Vector3 place = path.LocalPosition();
    path.SetLocalPosition(place - Vector3{0.0f, Engine::Rectangle::Of(*view.Owner()).Height(), 0.0f});
    path.SetLocalScale(Vector3::ONE * 0.6f);
    clouds.SetLocalScale(Vector3::ONE * 1.2f);
    view._objShowCloudHolder->SetActive(true);

    const auto timeline = Engine::Timeline::Make();
    timeline->SetOwner(path);
    timeline->Append(LocalMoveYTo(path, place.y, 1.0f)->SetEase(Ease::OutQuart));
    timeline->Join(ScaleTo(path, 1.0f, 1.0f)->SetEase(Ease::OutBack));
    timeline->Insert(0.3f, ScaleTo(clouds, 1.0f, 0.7f)->SetEase(Ease::OutSine));
    timeline->OnCompleted({*this, &LavaEventMainWindowController::OnShowAnimationEnded});
}

void LavaEventMainWindowController::OnShowAnimationEnded()
{
    if (const LavaEventMainWindowView* view = LocalView()) {
        view->_objShowCloudHolder->SetActive(false);
        view->_objBlocker->SetActive(false);
    }
}

void LavaEventMainWindowController::OnTransitionEnded()
{
    const LavaEventMainWindowView& view = *LocalView();
    view._objBlocker->SetActive(false);
    view._btnClose->Owner()->SetActive(true);
    const auto& event = _services.PlayerData().LavaEvent().Get();
    if (!event || event->State != LavaEventState::Loose)
        return;
    view._objLooseClouds->SetActive(true);
    Engine::Rectangle::Of(*view._castaway->Owner()).SetAnchoredX(view._stageHolder->PlaceOfFall());
    PlayBowlerFilm(*view._castaway, _services.PlayerData().PlayerInventory(), &Client::CharacterVisualData::AdriftPath);
}

// --- The end

void LavaEventEndWindowController::OnWindowDidShow()
{
    LavaEventEndWindowView& view = *LocalView();
    CloseWith({view._btnCloseCross1});
    const auto& event = _services.PlayerData().LavaEvent().Get();
    const bool isWon = event && event->State == LavaEventState::Win;
    view._objWon->SetActive(isWon);
    if (!isWon)
        PlayBowlerFilm(*view._castaway, _services.PlayerData().PlayerInventory(),
                       &Client::CharacterVisualData::AdriftPath);
    view._subTitleLbl->SetText(Localization::GetTranslation(isWon ? Client::Vocabulary::LAVA_EVENT_END_CONGRATS_LOC_KEY
                                                                  : Client::Vocabulary::LAVA_EVENT_END_FAIL_LOC_KEY));
    _countdown.Start(_services.PlayerData(), *view._timerLbl);
}

void LavaEventEndWindowController::OnWindowWillHide() { _countdown.Stop(); }

void LavaEventPlayersPrizeHolder::DisableAllAvatars()
{
    for (const auto& picture : ImgPlayersAvatar)
        picture->Owner()->Parent()->SetActive(false);
}

LavaEventWinWindowController::LavaEventWinWindowController(Client::CoreLoop::CoreServices& services,
                                                           std::vector<std::string> otherWinnersAvatarIds)
    : _services(services)
    , _otherWinnersAvatarIds(std::move(otherWinnersAvatarIds))
    , _itemFlowController(std::make_shared<ItemFlowController>())
{
}

LavaEventWinWindowController::~LavaEventWinWindowController() = default;

void LavaEventWinWindowController::OnWindowDidShow()
{
    LavaEventWinWindowView& view = *LocalView();
    _subscriptions.Add(_itemFlowController->OnFlowEnded, {*this, &LavaEventWinWindowController::HideWindow});
    _subscriptions.Add(_itemFlowController->OnFlowCompletionProgressUpdated,
                       {*this, &LavaEventWinWindowController::ShowGold});
    _subscriptions.Add(view._btnClose->Command().OnClick, {*this, &LavaEventWinWindowController::FlyGold});
    view._btnClose->SetEnable(true);

    const auto& event = _services.PlayerData().LavaEvent().Get();
    _prize = static_cast<uint64_t>(std::max(event ? event->PlayerReward.value_or(0) : 0, 0));
    ShowGold(0.0f);
    view._prizeGoldLbl->SetText(std::to_string(_prize));
    view._imgPlayerAvatar->SetSprite(PictureOf(_services.PlayerData().AvatarID().Get()));
    ShowWinners();
}

void LavaEventWinWindowController::ShowWinners()
{
    LavaEventWinWindowView& view = *LocalView();
    const size_t others = _otherWinnersAvatarIds.size();
    view._prizeNoShareObj->SetActive(others == 0);
    view._prizeSharePanel->Owner()->SetActive(others > 0);
    view._prizeSharePanel->DisableAllAvatars();
    view._lavaEventWinWindowAnimator->SetTrigger(others > 0 ? "SharePrize" : "NoSharePrize");
    if (others == 0)
        return;
    // More players may be across than have pictures, and the gold is shared among all of them.
    const auto& event = _services.PlayerData().LavaEvent().Get();
    const int64_t across = event && event->CurrentStage ? event->CurrentStage->Players - 1 : 0;
    const int64_t sharers = std::max(across, static_cast<int64_t>(others));
    view._prizeDescriptionLbl->SetText(Localization::Format(sharers > 1
                                                                ? Client::Vocabulary::LAVA_EVENT_WIN_SHARE_MANY_LOC_KEY
                                                                : Client::Vocabulary::LAVA_EVENT_WIN_SHARE_ONE_LOC_KEY,
                                                            sharers));
    const auto& pictures = view._prizeSharePanel->ImgPlayersAvatar;
    for (size_t i = 0; i < std::min(others, pictures.size()); ++i) {
        pictures[i]->Owner()->Parent()->SetActive(true);
        pictures[i]->SetSprite(PictureOf(_otherWinnersAvatarIds[i]));
    }
}

void LavaEventWinWindowController::ShowGold(float share)
{
    const uint64_t gold = _services.PlayerData().CurrenryGold().Get();
    const auto missing = static_cast<uint64_t>((1.0f - share) * static_cast<float>(_prize));
    LocalView()->_playerGoldLbl->SetText(UIUtils::CurrencyFormat(gold - std::min(gold, missing)));
}

void LavaEventWinWindowController::FlyGold(UIButton& button)
{
    button.SetEnable(false);
    WindowsPool::Instance().ShowWindow(_itemFlowController, Layer());
    _itemFlowController->Play(LocalView()->_imgPrizeGold.Get(), LocalView()->_imgPlayerGold.Get(),
                              ItemFlowController::FlowType::Gold, SoundTypes::None);
}

} // namespace UISystem
