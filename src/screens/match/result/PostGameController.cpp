/*
 * Fills the window that follows a match and takes the player onward from it. OnWindowDidShow
 * starts chat, profiles and offers and binds OnMatchCompleted to the last result; that method lets
 * Judge settle a copy of the result and hands it to the Show methods and, last, to the analytics.
 * For a match of the server the result says who won and the scores counted here only check it; for
 * any other match the counted scores decide. The way out goes through Continue, which raises its
 * event once for each showing.
 */
#include "screens/match/result/PostGameController.h"

#include <algorithm>
#include <cstdlib>
#include <limits>
#include <optional>

#include "core/data/ConfigLocator.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/ItemVisuals.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/Localization.h"
#include "core/data/MatchVisuals.h"
#include "core/data/PlayerData.h"
#include "core/data/ProgressVisuals.h"
#include "core/data/constants/Player.h"
#include "core/services/CoreServices.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/view/VideoPlayer.h"
#include "foundation/Director.h"
#include "integrations/ClientAnalytic.h"
#include "integrations/ClientAnalyticHelper.h"
#include "lane/ExtraEffectHelper.h"
#include "match_rules/Audience.h"
#include "model/chests/ChestConfigs.h"
#include "model/chests/ChestMessages.h"
#include "model/chests/WinChests.h"
#include "model/entities/ChestTemplates.h"
#include "model/fame/FameProgress.h"
#include "model/fame/Sponsors.h"
#include "model/match/Constants.h"
#include "model/match/Rooms.h"
#include "network/NetworkLayer.h"
#include "resources/ResourceSystem.h"
#include "screens/match/chat/InGameEmojiChatModule.h"
#include "screens/profile/ProfileMenuController.h"
#include "screens/system/SponsorFrame.h"
#include "ui/widgets/BowlerFilm.h"
#include "ui/widgets/CountMoney.h"
#include "ui/widgets/HSVHelper.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIProgressBarView.h"
#include "ui/windows/UIUtils.h"
#include "ui/windows/WindowsPool.h"

using Client::ClientAnalyticHelper;
using Client::ConfigLocator;
using Client::LocalConfigHolder;
using Client::Localization;
using Engine::Text;
using Shared::Messages::MatchRewardsData;
using Shared::Messages::ShortPlayerData;
using Shared::Messages::WinChestGrade;
using Shared::Messages::Configs::ConsumableType;
using Shared::Messages::Configs::NoobyChestPoolConfig;
using Shared::Messages::Configs::RoomsConfig;
using Shared::Messages::Configs::SponsorsConfig;
using Shared::Messages::Configs::WinChestsConfig;
using Shared::Messages::Models::PlayerSharedInfo;

namespace UISystem {

using CompletedState = Shared::Messages::MatchCompleted::CompletedState;

namespace {

// Whatever is neither a win nor a loss is called a draw. These words also go out as level_result,
// so a change of spelling changes what the analytics receive.
constexpr std::string_view NameOf(CompletedState state)
{
    return state == CompletedState::Win ? "Win" : state == CompletedState::Loose ? "Loose" : "Draw";
}

/// A word for the player about a result.
struct Message {
    CompletedState State;
    // Compared with MatchLeaved, which does not say who left; the state does. A win with this flag
    // gets the words about the opponent, a loss or a draw those about the player.
    bool IsLeft;
    int32_t MostBetween; ///< The largest difference between the scores.
    const char* Term;
};
constexpr int32_t ANY = std::numeric_limits<int32_t>::max();
// The first row that fits is taken, so a row with a tight limit has to stand before the one with
// ANY. A win by 3 or 5 is a close one, a win by 6 falls through to PostGameWon; a loss still
// counts as close at 10.
constexpr Message MESSAGES[] = {
    {CompletedState::Win, true, ANY, "PostGameOpponentLeft"},  {CompletedState::Win, false, 5, "PostGameWonClosely"},
    {CompletedState::Win, false, ANY, "PostGameWon"},          {CompletedState::Loose, true, ANY, "PostGameLeft"},
    {CompletedState::Loose, false, 10, "PostGameLostClosely"}, {CompletedState::Loose, false, ANY, "PostGameLost"},
    {CompletedState::Draw, true, ANY, "PostGameLeft"},         {CompletedState::Draw, false, ANY, "PostGameEven"},
};

// The difference has to come without its sign, as a negative one would fit every limit and pass
// for a close result. It is also handed to the translation as its argument. A state that is not in
// the table gives an empty text.
Text MessageFor(const Shared::Messages::MatchCompleted& result, int32_t between)
{
    const auto message = std::ranges::find_if(MESSAGES, [&](const Message& each) {
        return each.State == result.State && each.IsLeft == result.MatchLeaved && between <= each.MostBetween;
    });
    return message == std::end(MESSAGES) ? Text() : Text(Localization::Format(message->Term, between));
}

/// The box that comes next.
struct NextBox {
    Text Id; ///< The id of the box, or of a group that has one for each room.
    const char* Term; ///< The words that tell how the player gets it.
};

/// The first victories bring beginners' boxes. Later ones are drawn, and the box that comes most often is the least.
NextBox FindNextBox(int32_t roomId, uint32_t victories)
{
    const auto pool = ConfigLocator::BorrowTypedConfig<NoobyChestPoolConfig>();
    // The number of victories has to be below the number of stages: with 4 stages, a player with 0
    // to 3 victories is a beginner and the fourth victory ends that. Without the pool's config
    // nobody is.
    const bool isBeginner = roomId <= WinChestsConfig::MaxRoomForNoobyChest && pool
        && victories < static_cast<uint32_t>(pool->NoobyChestStages.size());
    const auto boxes = ConfigLocator::BorrowTypedConfig<WinChestsConfig>();
    // For a beginner the last box of the Nooby grade stays. Otherwise the greatest weight wins,
    // and among equals the first, because only a greater weight replaces it: weights 10, 70, 70
    // give the second box. Without configs or a fitting box this stays null and the id comes back
    // empty.
    std::shared_ptr<Shared::Messages::Configs::WinChestTemplate> next;
    if (boxes)
        for (const auto& box : boxes->ChestTemplates)
            if (isBeginner ? box->Grade == WinChestGrade::Nooby : !next || box->Weight > next->Weight)
                next = box;
    return {next ? next->ChestGroupId : Text(), isBeginner ? "PostGameNextBoxText" : "PostGameNextBoxOrBetter"};
}

/// Answers whether this number of games is told to those who count where players come from. They hear of the first
/// games, then ever fewer.
bool IsMilestone(uint32_t matches)
{
    constexpr uint32_t LATER[] = {25, 50, 100, 250, 500, 1000, 2000};
    // Games 1 to 20 all count, then only those listed: 20 and 25 are told, 0, 21 and 26 are not.
    return (matches >= 1 && matches <= 20) || std::ranges::count(LATER, matches) > 0;
}

} // namespace

PostGameController::PostGameController(Client::CoreLoop::CoreServices& services, PostGameMatch match)
    : _services(services)
    , _match(std::move(match))
    , _unlock(services.NetworkLayer(), {*this, &PostGameController::OnChestUnlocked})
{
}

void PostGameController::OnWindowDidShow()
{
    // Cleared at each showing, or a controller that is shown a second time would never let the
    // player continue.
    _hasContinued = false;
    PostGameView& view = *LocalView();
    for (const auto& button : {view.BtnMainMenu, view.BtnMainMenuSimplified})
        _subscriptions.Add(button->Command().OnClick, [this](UIButton&) { OnContinueClicked(); });
    StartChat();
    StartProfiles();
    StartOffers();
    // The result may still be missing when the window is shown; OnMatchCompleted ignores null and
    // fills the window once there is a value.
    Bind(_subscriptions, _services.PlayerData().LastMatchData().LastMatchCompleted(),
         {*this, &PostGameController::OnMatchCompleted});
    view.PostGameViewAnimator->SetTrigger("Intro");
}

void PostGameController::OnWindowWillHide()
{
    if (_match.Chat) {
        _match.Chat->SwitchInput(false);
        _match.Chat->Clear();
    }
    // The window can be hidden before the wait for the profiles is over, and the call must not
    // come after that.
    Director::Instance().StateScheduler().Unschedule({*this, &PostGameController::AllowProfiles});
    // The member is emptied before the profile is hidden, so nothing called on the way finds the
    // old one, and the next click after another showing makes a new one.
    if (const auto profile = std::exchange(_profileController, nullptr))
        WindowsPool::Instance().HideWindow(profile);
    _services.NetworkLayer().UnRegisterAllHandlers(this);
}

void PostGameController::OnMatchCompleted(const std::shared_ptr<MatchCompleted>& result)
{
    if (!result)
        return;
    const auto rooms = ConfigLocator::BorrowTypedConfig<RoomsConfig>();
    const int32_t roomId = _services.PlayerData().LastMatchData().LastPlayedRoomId;
    const std::shared_ptr<RoomGame> found = rooms ? rooms->GetRoomDataOfFirst(roomId) : nullptr;
    // Without the config or the room, a default RoomGame takes its place, so the methods below
    // need no null checks. The conditional yields a temporary, which this reference keeps alive
    // until the end of the method.
    const RoomGame& room = found ? *found : RoomGame();

    // From here on the judged copy is used and not the result itself, whose state and MatchLeaved
    // do not decide for a match that is not of the server.
    const MatchCompleted shown = Judge(*result);
    ShowSponsor();
    ShowPlayers(shown, room);
    ShowRewards(shown, room);
    ShowState(shown);
    TellResult(shown);
}

// --- What it shows

void PostGameController::ShowPlayers(const MatchCompleted& result, const RoomGame& room)
{
    // The panels get a rating after the match and one before it. For the player the later one is
    // known and the earlier is worked out by taking off the gain; for the opponent it is the other
    // way round.
    const Client::IPlayerData& player = _services.PlayerData();
    const auto info = result.Player ? result.Player->GetComponent<PlayerSharedInfo>() : nullptr;
    int32_t rating = info ? info->Rating : player.Rating().Get();

    // These are the changes of the ratings, and the booster that had a say in them.
    int32_t gained = 0, opponentGained = 0;
    std::optional<ConsumableType> booster;
    // Notes the booster only if it was used in this match. Each branch asks only for the one that
    // matters to its outcome, so a saver used in a match that was won changes nothing and shows no
    // icon.
    const auto useBooster = [&](ConsumableType type) {
        if (std::ranges::count(result.UsedConsumables, type) > 0)
            booster = type;
        return booster.has_value();
    };
    if (result.State == CompletedState::Win) {
        // With a WinRating of 30 the gain is 30, or 60 with the multiplier. A draw enters neither
        // branch and leaves both changes at 0.
        gained = useBooster(ConsumableType::RatingMultiplyer) ? 2 * room.WinRating : room.WinRating;
        opponentGained = -room.LooseRating;
    } else if (result.State == CompletedState::Loose) {
        gained = useBooster(ConsumableType::RatingSaver) ? 0 : -room.LooseRating;
        // With a LooseRating of 25 and a player who had 10, the rewards say -10: the clamp between
        // -25 and 0 keeps -10, and the panel goes from 10 to 0 and not from 25. The inner min
        // keeps the lower bound from passing the upper one, which std::clamp requires.
        if (rating == 0 && result.Rewards) // A player who had less than a defeat costs loses only that.
            gained = std::clamp(result.Rewards->AddRating, std::min(gained, 0), 0);
        opponentGained = room.WinRating;
    }
    if (!_match.IsOfServer) { // The rating comes with the coach's box.
        // The rewards replace the gain worked out from the room. As the rating does not hold it
        // yet, it is added here, so that taking it off again below gives the rating before the
        // match.
        gained = result.Rewards ? result.Rewards->AddRating : 0;
        rating += gained;
    }
    const Client::ConsumableData* look =
        booster ? LocalConfigHolder::Default().VisualConsumablesConfig->GetDataForType(*booster) : nullptr;

    PostGameView& view = *LocalView();
    view.UserPanelPlayer->Setup(LocalId(), player.Nick().Get(), player.AvatarID().Get(), rating, rating - gained,
                                look ? look->SmallIcon : nullptr, player.IsPremiumAcive().Get());
    if (const auto opponent = Opponent()) // The opponent's data are from the beginning of the match.
        view.UserPanelOpponent->Setup(opponent->PlayerId, Game::Constants::NickOrDefault(opponent->Nick),
                                      opponent->Avatar, std::max(opponent->Rating + opponentGained, 0),
                                      opponent->Rating, nullptr, opponent->PaidRewardLineUnlocked);
}

void PostGameController::ShowRewards(const MatchCompleted& result, const RoomGame& room)
{
    constexpr float SECONDS_UNTIL_PRIZE = 0.75f; // The seconds until the prize is seen.
    constexpr float SECONDS_OF_COUNTING = 0.8f;
    const MatchRewardsData rewards = result.Rewards ? *result.Rewards : MatchRewardsData();
    const float charisma = _services.PlayerData().PlayerItemStats().Charisma().Get();
    // The spectators are those of the room and those that the player's charisma adds; followers
    // are shown as a share of this sum.
    const int32_t audience = room.Audience + Client::CharismaBonus(room.Audience, charisma);
    // A negative value is raised to 0 before the cast, because as an unsigned number it would
    // become enormous.
    const auto silver = static_cast<uint64_t>(std::max(room.WinSilver, 0));

    PostGameView& view = *LocalView();
    view.Followers->SetActive(_match.IsOfServer);
    view.LblRewardPoints->SetText(Engine::Format("+{0}", rewards.AddRewardPoints));
    view.PlayeFollowersResult->SetText(Engine::Format("{0}\n{1}", rewards.AddFollowers, audience));
    // The bar shows the share of the audience that was won over, so 120 followers out of 400 fill
    // 0.3 of it. An empty audience gives 0 and avoids the division.
    view.FamePointsBar->SetProgress(
        audience > 0 ? static_cast<float>(rewards.AddFollowers) / static_cast<float>(audience) : 0.0f);
    view.ScorePanel->SetThrowInfos(_match.FrameInfos, LocalId());
    view.AllPrizeCashLbl->SetText(UIUtils::CurrencyFormat(silver));
    const uint64_t prize = rewards.FromFollowersSilver + silver;
    // The label would keep its former text during the delay, so it is set to the value from which
    // the counting starts.
    view.PrizeBonusWithFollowers->SetText("0");
    CountMoney(*view.PrizeBonusWithFollowers, 0, prize, SECONDS_OF_COUNTING)->SetDelay(SECONDS_UNTIL_PRIZE);
    view.FollowersPrizeCashLbl->SetText(UIUtils::CurrencyFormat(rewards.FromFollowersSilver));
    // A winner sees the silver in the prize; this separate line is for a loss or a draw that still
    // brought some.
    view.SilverWithoutVictory->SetActive(result.State != CompletedState::Win && rewards.AddSilver > 0);
    view.LblSilverWithoutVictory->SetText("+" + UIUtils::CurrencyFormat(rewards.AddSilver));
}

void PostGameController::ShowState(const MatchCompleted& result)
{
    const Scores scores = CountScores();
    const CompletedState local = scores.State();
    // A disagreement is only reported, and the window goes on with the state in the result: scores
    // of 120 to 110 with a loss in the result are logged and shown as a loss. Matches that
    // somebody left are passed over, as their outcome need not follow from the scores.
    if (_match.IsOfServer && !result.MatchLeaved && local != result.State)
        Logger::Global().LogAndReportError(Engine::Format(
            "ISSUE IN POSTGAME WITH GAME STATE:\nPlayer: {0}, Opponent: {1}, Match: {2}\n"
            "Local state: pScore: {3}, oppScore: {4}, result: {5}\n"
            "Remote state: pScore: {6}, oppScore: {7}, result: {8}",
            LocalId(), result.OpponentId, result.MatchId.ToString(), scores.Player, scores.Opponent, NameOf(local),
            result.Score, result.Opponent ? result.Opponent->Score : 0, NameOf(result.State)));

    struct Look {
        CompletedState State;
        const char* ButtonText;
        const char* Trigger;
    };
    constexpr Look LOOKS[] = {
        {CompletedState::Win, "ButtonCollect", "Win"},
        {CompletedState::Loose, "ButtonContinue", "Lose"},
        {CompletedState::Draw, "ButtonCollect", "Draw"},
    };
    const auto look = std::ranges::find(LOOKS, result.State, &Look::State);
    // A state without a row leaves the message, the button, the chests and the triggers as they
    // are.
    if (look == std::end(LOOKS))
        return;
    using Client::VisualHSVConfig;
    PostGameView& view = *LocalView();
    view.LblMessage->SetText(MessageFor(result, std::abs(scores.Player - scores.Opponent)));
    // A winner without a free slot cannot simply collect the chest, so the main button turns blue
    // and offers to skip the reward, and the currency block appears.
    const bool losesChest = result.State == CompletedState::Win && HasNoFreeSlot();
    const auto color = losesChest ? VisualHSVConfig::HSVButtonType::Blue : VisualHSVConfig::HSVButtonType::Green;
    HSVHelper::ApplyHSV(*view.BtnMainMenuHSVApplier,
                        LocalConfigHolder::Default().VisualHSVConfig->GetHSVSettingForButton(color));
    view.BtnMainMenu->SetText(Localization::GetTranslation(losesChest ? "ButtonSkipReward" : look->ButtonText));
    view.CurrencyBlock->SetActive(losesChest);
    // After a win, WinChest is the box that was won. After a loss or a draw it is passed on as a
    // promise, which ShowNextChest uses only for a match that is not of the server.
    if (result.State == CompletedState::Win)
        ShowChest(result.WinChest);
    else
        ShowNextChest(result.WinChest);
    if (result.State == CompletedState::Loose)
        PlayBowlerFilm(*view.Loser, _services.PlayerData().PlayerInventory(), &Client::CharacterVisualData::DefeatPath);
    UpdateOffers();
    // This trigger goes with a win and a loss alike; only a draw leaves it out.
    if (result.State != CompletedState::Draw)
        view.PostGameViewAnimator->SetTrigger("Win_crown");
    // Read after UpdateOffers has run, so that the animation follows the present state of the
    // button. A loss that can still be made good gets LoseWithReturn in place of Lose.
    const bool canReturn = result.State == CompletedState::Loose && view.BtnLoseAd->Owner()->IsActiveSelf();
    view.PostGameViewAnimator->SetTrigger(canReturn ? "LoseWithReturn" : look->Trigger);
}

void PostGameController::ShowChest(const Text& chestId)
{
    // An empty id or one without visual data gives no look; then both holders are switched off and
    // nothing else is touched. With a look, exactly one of them is on, depending on the slot.
    const auto look = chestId.empty() ? nullptr : _services.TemplateHolder().GetVisualChestData(chestId);
    const bool hasSlot = !HasNoFreeSlot();
    PostGameView& view = *LocalView();
    view.NewOwnedChestHolder->SetActive(look && hasSlot);
    view.NoSpaceForChestHolder->SetActive(look && !hasSlot);
    if (!look)
        return;
    const auto icon = ResourceSystem::Instance()->LoadAsset<Engine::Sprite>(
        Client::EntityTemplatesHolder::GetPathToChestIcon(look->Icon));
    (hasSlot ? view.ChestImg : view.NoSpaceChestImg)->SetSprite(icon);
    // The price is that of ExtraWinChest, which has to be set whenever HasNoFreeSlot answers true.
    if (!hasSlot)
        view.LblGoldForChestUnlock->SetText(UIUtils::KiloFormatWithoutSpace(
            static_cast<float>(_services.PlayerData().ExtraWinChest().Get()->WinChest->OpenPrice)));
}

void PostGameController::ShowNextChest(const Text& promisedId)
{
    const auto stats = _services.PlayerData().Stats().Get();
    const int32_t roomId = _services.PlayerData().LastMatchData().LastPlayedRoomId;
    // Missing statistics count as no victories, which makes the player a beginner if the room and
    // the pool allow it. Outside the server's matches the box is already fixed by the id that came
    // with the result.
    const NextBox next = _match.IsOfServer
        ? FindNextBox(roomId, stats && stats->ShortStat ? stats->ShortStat->TotalWins : 0)
        : NextBox{promisedId, "PostGameCoachsBox"};
    const std::string icon = _services.TemplateHolder().GetLook(next.Id, roomId).IconPath;
    PostGameView& view = *LocalView();
    // Without an icon the image is hidden, so no picture from an earlier showing stays; the words
    // below are set in either case.
    view.NextChestImg->Owner()->SetActive(!icon.empty());
    if (!icon.empty())
        view.NextChestImg->SetSprite(ResourceSystem::Instance()->LoadAsset<Engine::Sprite>(icon));
    view.LblNextChest->SetText(Localization::GetTranslation(next.Term));
}

void PostGameController::ShowSponsor()
{
    SponsorFrame& frame = *LocalView()->SponsorFrame;
    // Switched off first, so that each way out below leaves the frame hidden. It comes back only
    // when the chosen sponsor is found in the config, even if there is no texture for it.
    frame.Owner()->SetActive(false);
    const auto fame = _services.PlayerData().FameInfo().Get();
    const auto level = fame ? fame->GetCurrent() : nullptr;
    if (!level || level->SelectedSponsor.empty())
        return Logger::Global().LogWarning("Current sponsor is null!!!");
    const auto sponsors = ConfigLocator::BorrowTypedConfig<SponsorsConfig>();
    if (const auto sponsor = sponsors ? sponsors->GetSponsor(level->SelectedSponsor) : nullptr) {
        const auto* look = LocalConfigHolder::Default().VisualSponsorConfig->GetSponsorData(sponsor->Id);
        frame.Owner()->SetActive(true);
        frame.SetupSponsor(look ? look->Texture : nullptr, sponsor->IsPremium);
    }
}

// --- Who played

void PostGameController::StartProfiles()
{
    constexpr float SECONDS_UNTIL_PROFILES = 2.5f;
    // Cleared again for each showing, so that clicks on the panels do nothing until the wait is
    // over.
    _canShowProfile = false;
    for (const auto& panel : {LocalView()->UserPanelPlayer, LocalView()->UserPanelOpponent})
        _subscriptions.Add(panel->OnProfileClick, {*this, &PostGameController::OnProfileClick});
    Director::Instance().StateScheduler().Schedule({*this, &PostGameController::AllowProfiles}, SECONDS_UNTIL_PROFILES);
}

void PostGameController::OnProfileClick(const Text& playerId)
{
    const bool isLocal = playerId == LocalId();
    const auto data = FindPlayer(isLocal);
    // A click counts only after the wait, for a player whose data came with the match, and while
    // the main button can be seen as active.
    if (!_canShowProfile || !data || !LocalView()->BtnMainMenu->Owner()->IsActive())
        return;
    // Made at the first click and kept for later ones until the window hides.
    if (!_profileController)
        _profileController = std::make_shared<ProfileMenuController>(_services);
    WindowsPool::Instance().ShowWindow(_profileController, WindowLayer::High);
    constexpr auto SOURCE = ProfileMenuController::ProfileShowSource::postmatch;
    if (isLocal) // The player's own data include what this match has added.
        _profileController->ShowProfile(playerId, SOURCE, ProfileViewType::ViewOnly);
    else
        _profileController->ShowProfile(*data->PlayerData, SOURCE, ProfileViewType::ViewOnly);
}

// --- The way on

void PostGameController::Continue(bool shouldSkipInterstitial, bool isAdWatched)
{
    // The exchange sets the flag and tells whether it was set, so only the first call raises the
    // event. The flag is up before the listeners run, and a call from one of them does nothing.
    if (!std::exchange(_hasContinued, true))
        OnContinueClick.Raise(shouldSkipInterstitial, isAdWatched);
}

void PostGameController::OnContinueClicked()
{
    // Asked before Continue sets the flag, so that a second click, or one on the other button, is
    // not tracked again.
    if (!_hasContinued)
        _services.ClientAnalytic().TrackFirstSteps(
            "postmatch_continue",
            {{"emoji_profile_id", InGameEmojiChatModule::SelectedBotProfileId.Str()},
             {"emoji_sent_postmatch_count", _match.Chat ? _match.Chat->EmojiPostgameSended : 0},
             {"emoji_recieved_postmatch_count", _match.Chat ? _match.Chat->EmojiPostgameReceived : 0}});
    Continue(/*shouldSkipInterstitial=*/false, /*isAdWatched=*/false);
}

// --- The match

Shared::Messages::MatchCompleted PostGameController::Judge(const MatchCompleted& result) const
{
    // A copy, since the result is shared with the player's data and must stay as it came.
    MatchCompleted judged = result;
    if (!_match.IsOfServer) { // The first match's prizes come in any case, so that the scores have to tell who won.
        // The player left if there are no frames of theirs, fewer than a full game has, or an
        // invalid last one. The order matters: back is read only once the count is known to be
        // full. Whoever left has lost, whatever the scores say.
        const auto* own = _match.FrameInfos.Find(LocalId());
        judged.MatchLeaved =
            !own || std::cmp_less(own->size(), Shared::Messages::Constants::FRAME_COUNT) || !own->back().IsValid();
        judged.State = judged.MatchLeaved ? CompletedState::Loose : CountScores().State();
    }
    return judged;
}

const Text& PostGameController::LocalId() const { return _services.PlayerData().PlayerId().Get(); }

CompletedState PostGameController::Scores::State() const
{
    // Equal scores are a draw, and so is a match without any frames.
    return Player > Opponent ? CompletedState::Win : Player < Opponent ? CompletedState::Loose : CompletedState::Draw;
}

PostGameController::Scores PostGameController::CountScores() const
{
    Scores scores;
    // Each id other than the player's own counts towards the opponent, so _match is expected to
    // hold two players at most.
    for (const auto& [id, frames] : _match.FrameInfos)
        for (const auto& frame : frames)
            (id == LocalId() ? scores.Player : scores.Opponent) += frame.FullScore();
    return scores;
}

std::shared_ptr<Shared::Messages::MatchMetaData> PostGameController::FindPlayer(bool isLocal) const
{
    // Entries with a gap in their data are skipped, so what comes back has its PlayerData set and
    // callers may use it unchecked. The comparison with isLocal lets one loop find either the
    // player or the first one who is somebody else.
    for (const auto& player : _match.Players)
        if (player && player->MetaData && player->MetaData->PlayerData
            && (player->MetaData->PlayerData->PlayerId == LocalId()) == isLocal)
            return player->MetaData;
    return nullptr;
}

std::shared_ptr<ShortPlayerData> PostGameController::Opponent() const
{
    const auto opponent = FindPlayer(/*isLocal=*/false);
    return opponent ? opponent->PlayerData : nullptr;
}

// --- Analytics

void PostGameController::TellOfRoom(const char* event) const
{
    Client::AnalyticParameters parameters = ClientAnalyticHelper::PlayerStats(_services.PlayerData());
    parameters.Set("room_id", _services.PlayerData().LastMatchData().LastPlayedRoomId);
    _services.ClientAnalytic().TrackEvent(event, parameters);
}

void PostGameController::TellResult(const MatchCompleted& result)
{
    const Client::IPlayerData& player = _services.PlayerData();
    Client::ClientAnalytic& analytic = _services.ClientAnalytic();
    const int32_t roomId = player.LastMatchData().LastPlayedRoomId;

    // The condition limits the large postmatch event only; the timer and the events after this
    // block are handled for each result.
    if (analytic.Helper && ClientAnalyticHelper::NeedTrackEventForValue(analytic.Helper->GetTotalGames())) {
        const Scores scores = CountScores();
        Client::AnalyticParameters parameters = ClientAnalyticHelper::PlayerStats(player);
        parameters.Set("room_id", roomId);
        parameters.Set("player_score", scores.Player);
        parameters.Set("opp_score", scores.Opponent);
        parameters.Set("followers_gained", result.Rewards ? result.Rewards->AddFollowers : 0);
        // The state goes out as its number, so reordering CompletedState would change the meaning
        // of what is reported.
        parameters.Set("result", static_cast<int32_t>(result.State));
        parameters.Set("leave", result.MatchLeaved);
        parameters.Set("crit_count_lt", Gameplay::ExtraEffectHelper::CriticalEffectTotalCount());
        parameters.Set("focus_count_lt", Gameplay::ExtraEffectHelper::FocusEffectTotalCount());
        parameters.Set("luck_count_lt", Gameplay::ExtraEffectHelper::LuckEffectTotalCount());
        // Without the player's own entry these two parameters are left out. The ids of the layouts
        // are joined with semicolons, so a and b become [a;b].
        if (const auto own = FindPlayer(/*isLocal=*/true)) {
            std::string layouts;
            for (const auto& layout : own->PinLayouts)
                layouts += (layouts.empty() ? "" : ";") + layout->Id.Str();
            parameters.Set("opp_replay_quality_segment", own->Quality);
            parameters.Set("match_pins_layouts", Engine::Format("[{0}]", layouts));
        }
        parameters.Set("emoji_profile_id", InGameEmojiChatModule::SelectedBotProfileId.Str());
        parameters.Set("emoji_recieved_ingame_count", _match.Chat ? _match.Chat->EmojiIngameReceived : 0);
        parameters.Set("emoji_sent_ingame_count", _match.Chat ? _match.Chat->EmojiIngameSended : 0);
        parameters.Set("opponent_id", result.OpponentId.Str());
        parameters.Set("subroom_id", result.SequenceId.Str());
        for (const auto& [name, value] : _match.Throws)
            parameters.Set(name, value);
        analytic.TrackEvent("postmatch", parameters);
    }
    Director::Instance().SimpleTimer().StopTimer(TickTimer::TimerType::MatchDuration);
    analytic.TrackAdjustEvent(
        "level_finish", {{"level_line", std::to_string(roomId)}, {"level_result", std::string(NameOf(result.State))}});
    // A 0 in _match means there is nothing to compare with. Otherwise the event goes out when the
    // player's room id is no longer the one noted there.
    if (_match.LastUnlockedRoom != 0 && player.LastUnlockerRoomId().Get() != _match.LastUnlockedRoom)
        analytic.TrackEvent("room_unlock_fact", ClientAnalyticHelper::PlayerStats(player));
    // The number of games is part of the event's name: the 25th game sends lvl25, the 26th sends
    // nothing.
    if (const auto stats = player.Stats().Get();
        stats && stats->ShortStat && IsMilestone(stats->ShortStat->TotalMatches))
        analytic.TrackAdjustEvent(Engine::Format("lvl{0}", stats->ShortStat->TotalMatches));
}

} // namespace UISystem
