/*
 * Fills and animates the rows of the league screens: a player's place, the heading of a zone and a
 * league of the ladder. A setup call hands a row its data, and the row keeps what its later clicks
 * and getters need. A player's row turns button clicks into events that carry its own ids, from
 * ShowView until HideView. A league's row also plays a promotion animation in two steps, and holds
 * the caller's callback until the icon's tween ends or the row is hidden.
 */
#include "screens/progress/leagues/LeagueCells.h"

#include "core/data/LocalConfigHolder.h"
#include "core/data/Localization.h"
#include "core/data/ProgressVisuals.h"
#include "engine/base/Format.h"
#include "engine/base/Utf.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/Director.h"
#include "model/leagues/LeagueMessages.h"
#include "model/match/ShortPlayerData.h"
#include "screens/arsenal/ItemCardVisuals.h"
#include "ui/widgets/LabelWidgets.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/UIUtils.h"

using Client::Localization;
using Engine::Rectangle;
using Shared::Messages::Leagues::RatingSlot;

namespace UISystem {

namespace {

// Sets the vertical offsets only. The x values are read back and written again, so that the
// horizontal layout stays as it was.
void SetInsets(Rectangle& rectangle, float top, float bottom)
{
    rectangle.SetOffsetMax({rectangle.OffsetMax().x, top});
    rectangle.SetOffsetMin({rectangle.OffsetMin().x, bottom});
}

} // namespace

// --- A player

void LeaguePlayerCell::Setup(const RatingSlot& slot, const Place& place, bool isPlayer, bool isPremium)
{
    // The slot must have a profile, as its fields are read straight away. The ids are stored
    // because the click handlers look them up at the time of the click.
    _chestId = place.ChestId;
    _playerId = slot.Profile->PlayerId;
    _nickname->Setup(slot.Profile->Nick, isPremium);
    _imgAvatar->SetSprite(
        Client::LocalConfigHolder::Default().VisualPlayerConfig->GetAvatarTexture(slot.Profile->Avatar));
    UpdateEarnedSoft(slot.SoftCount);
    UdpateChestIcon(place.ChestIconPath);
    UpdateForPosition(place.Position);
    _gradientBack->SetLook(isPlayer ? _playerGradient : _normalGradient);
    ShowZone(place);
}

void LeaguePlayerCell::ShowZone(const Place& place)
{
    // Demotion wins if a place carries both flags. Only the plain highlight gets insets: a place
    // marked as first has its top at -10, one marked as last has its bottom at 10, and a place
    // with neither mark keeps 0 at both ends.
    const bool isInZone = place.IsPromoted || place.IsDemoted;
    for (Engine::Box* highlight : {_zoneHighlight.Get(), _zoneRoundedHighlight.Get()}) {
        highlight->Owner()->SetActive(isInZone);
        highlight->SetLook(place.IsDemoted ? _demotionGradient : _promotionGradient);
    }
    SetInsets(_zoneHighlight->Rectangle(), place.IsFirst ? -10.0f : 0.0f, place.IsLast ? 10.0f : 0.0f);
}

void LeaguePlayerCell::UpdateForPosition(int32_t position)
{
    constexpr const char* MEDALS[] = {GOLD_RANK_ICON_PATH, SILVER_RANK_ICON_PATH, BRONZE_RANK_ICON_PATH};
    _lblRank->SetText(std::to_string(position));
    // Places count from 1, so place 3 takes MEDALS[2], while place 4 or an unset 0 shows no medal.
    const bool hasMedal = position >= 1 && position <= 3;
    _imgMedal->Owner()->SetActive(hasMedal);
    if (hasMedal)
        _imgMedal->SetSprite(LoadItemSprite(MEDALS[position - 1]));
}

void LeaguePlayerCell::UdpateChestIcon(const std::string& path)
{
    _chestIconPath = path;
    _imgChest->Owner()->SetActive(!path.empty());
    _btnChest->Owner()->SetActive(!path.empty()); // The button is hidden too, as it has a frame.
    if (!path.empty())
        _imgChest->SetSprite(LoadItemSprite(path));
}

void LeaguePlayerCell::UpdateEarnedSoft(int64_t earnedSoft)
{
    // The raw amount is kept for EarnedSoft(), but the label shows at least 0, since a negative
    // number cast to unsigned would come out huge.
    _earnedSoft = earnedSoft;
    _lblSilver->SetText(UIUtils::CurrencyFormat(static_cast<uint64_t>(std::max<int64_t>(earnedSoft, 0))));
}

void LeaguePlayerCell::ShowView(int priority)
{
    UIScrollViewCell::ShowView(priority);
    // Clearing first keeps a repeated ShowView from doubling the handlers, which would raise each
    // event twice per click.
    _subscriptions.Clear();
    _subscriptions.Add(_btnChest->Command().OnClick, [this](UIButton&) { OnChestIconClicked.Raise(_chestId); });
    _subscriptions.Add(_btnProfile->Command().OnClick, [this](UIButton&) { OnProfileClicked.Raise(_playerId); });
}

void LeaguePlayerCell::HideView()
{
    _subscriptions.Clear();
    UIScrollViewCell::HideView();
}

// --- The heading of a zone

void LeagueZoneCell::SetupPromotion() { Show(/*isPromotion=*/true); }

void LeagueZoneCell::SetupDemotion() { Show(/*isPromotion=*/false); }

void LeagueZoneCell::Show(bool isPromotion)
{
    _lblTitle->SetText(Engine::ToUpper(
        Localization::GetTranslation(isPromotion ? "LeaguesPromotionZone" : "LeaguesDemotionZone").Str()));
    _imgBack->SetLook(isPromotion ? _promotionGradient : _demotionGradient);
    // Demotion uses the same back, mirrored top to bottom by the scale of -1, and the offset of 10
    // moves from the bottom edge to the top one.
    _imgBack->Owner()->SetLocalScale({1.0f, isPromotion ? 1.0f : -1.0f, 1.0f});
    SetInsets(_imgBack->Rectangle(), isPromotion ? 0.0f : -10.0f, isPromotion ? 10.0f : 0.0f);
    _promotionArrows->SetActive(isPromotion);
    _demotionArrows->SetActive(!isPromotion);
}

// --- A league

void LeagueInfoCell::Setup(std::string_view name, const std::string& iconPath, float cardsMultiplier,
                           bool isPlayersLeague, bool isNextLeague)
{
    _objMotivatingPhrase->SetActive(isNextLeague);
    _gradientBack->SetLook(isPlayersLeague ? _playerGradient : _normalGradient);
    _imgIcon->SetSprite(LoadItemSprite(iconPath));
    _lblName->SetText(name);
    // The multiplier is a fraction: 0.25 gives "+25%". The cast drops the decimals, so 0.125 gives
    // "+12%".
    _lblCardBonus->SetText(Engine::Format("+{0}%", static_cast<int32_t>(cardsMultiplier * 100.0f)));
    SwitchEffects(false);
}

void LeagueInfoCell::SwitchEffects(bool isOn)
{
    _transitionEffect->Owner()->SetActive(isOn);
    _shineEffect->Owner()->SetActive(isOn);
}

void LeagueInfoCell::PrepareForPromotionAnimation() { _gradientBack->SetLook(_normalGradient); }

// The first step lasts as long as the transition, 0.8, while the shine is set to 0.6. The
// transition's duration is also the delay of OnTransitionEnded, so it must be set before the
// scheduling.
void LeagueInfoCell::RunPromotionAnimation(Engine::Action<> callback)
{
    _promotionCallback = std::move(callback);
    SwitchEffects(true);
    _shineEffect->Duration = 0.6f;
    _shineEffect->Play();
    _transitionEffect->Duration = 0.8f;
    _transitionEffect->Show();
    Director::Instance().StateScheduler().Schedule({*this, &LeagueInfoCell::OnTransitionEnded},
                                                   _transitionEffect->Duration);
}

void LeagueInfoCell::OnTransitionEnded()
{
    // The second step begins: the row takes the player's look, and from here the icon's tween
    // decides when the animation ends.
    _gradientBack->SetLook(_playerGradient);
    _iconTween->Completed.Add({*this, &LeagueInfoCell::OnIconTweenCompleted});
    _iconTween->Restart();
    _shineEffect->Stop();
    _shineEffect->Duration = 0.4f;
    _shineEffect->InitialDelay = 0.0f;
    _shineEffect->Play();
}

void LeagueInfoCell::OnIconTweenCompleted()
{
    // The handler is removed so that the next run does not end twice. The callback is emptied
    // before it is called, so a HideView that it causes cannot call it again.
    _iconTween->Completed.Remove({*this, &LeagueInfoCell::OnIconTweenCompleted});
    SwitchEffects(false);
    std::exchange(_promotionCallback, {})();
}

void LeagueInfoCell::HideView()
{
    // Both ways to a later step, the scheduled call and the tween's handler, are cut first, so
    // that neither reaches a hidden row.
    Director::Instance().StateScheduler().UnscheduleAllByTarget(this);
    _iconTween->Completed.Remove({*this, &LeagueInfoCell::OnIconTweenCompleted});
    // The animation is cut short, so that whoever waits for its end is called now.
    std::exchange(_promotionCallback, {})();
    UIScrollViewCell::HideView();
}

} // namespace UISystem
