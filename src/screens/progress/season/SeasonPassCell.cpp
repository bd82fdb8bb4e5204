/*
 * Draws one row of the season list: two reward slots, the line that joins the levels, and a buy
 * button that is lent to the row of the player's level. SetupCell comes first because it empties
 * both slots; SetupFree and SetupPremium then fill them, and SetWaiting comes last because it
 * reads the statuses they stored. Presses are heard between ShowView and HideView and leave the
 * row as events that carry its level. A row that goes away hides the buy button only if the button
 * still tracks that row.
 */
#include "screens/progress/season/SeasonPassCell.h"

#include "engine/motion/ParticleSystem.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "model/season/SeasonPass.h"
#include "ui/widgets/UIButton.h"

using Engine::Rectangle;
using Engine::Text;
using Engine::Vector2;
using Shared::Messages::Entities::EntityType;

namespace UISystem {

// --- A reward

void SeasonPassRewardSlot::Setup(const Text& id, const Client::RewardDescription& reward, RewardStatus status,
                                 bool isPremium, bool isPurchased)
{
    _id = id;
    _status = status;
    for (const auto& title : _lblTitles)
        title->SetText(reward.Title);
    for (const auto& subtitle : _lblSubTitles) {
        subtitle->SetText(reward.Subtitle);
        subtitle->Owner()->SetActive(!reward.Subtitle.empty());
    }
    _icon->SetSprite(reward.Icon);
    _icon->Owner()->SetActive(reward.Icon != nullptr);
    UpdateIcon(reward.Type);

    const bool isWaiting = status == RewardStatus::NotReceived;
    const bool isReceived = status == RewardStatus::Received;
    _selectedHolder->SetActive(isWaiting);
    if (isWaiting)
        _slotShine->Play();
    else
        _slotShine->Stop();
    _doneSign->SetActive(isReceived);
    _shineRect->Owner()->SetActive(isWaiting);
    if (isWaiting)
        _shineRect->SetSize({361.0f, 288.0f});
    // The free slot mirrors the premium one, so the same distance is used with the opposite sign:
    // a received reward has its text at 242 on the premium side and at -242 on the free side.
    const float textX = isWaiting ? 270.0f : isReceived ? 242.0f : 232.0f;
    _textHolder->SetAnchoredX(isPremium ? textX : -textX);
    // A waiting reward on a premium line that isn't bought keeps its highlight but gets no collect
    // button.
    _collectButton->SetActive(isWaiting && isPurchased);
}

void SeasonPassRewardSlot::UpdateIcon(EntityType type)
{
    const bool isBall = type == EntityType::Ball;
    // This relies on the order of the enum: every type with a value below Ball gets the gear
    // layout, so a type inserted before Ball would get it too.
    const bool isGear = type < EntityType::Ball;
    Rectangle& icon = _icon->Rectangle();
    icon.SetAnchoredY(isGear ? 11.0f : 0.0f);
    icon.SetSize(isBall || isGear ? Vector2{160.0f, 160.0f} : Vector2{220.0f, 220.0f});
    _ballShadow->SetActive(isBall);
}

void SeasonPassRewardSlot::Clear()
{
    // The stored id and status are not reset here, so Setup has to follow before anyone reads
    // them.
    for (const auto* labels : {&_lblTitles, &_lblSubTitles})
        for (const auto& label : *labels)
            label->SetText("");
    for (Engine::SceneObject* object : {_shineRect->Owner(), _selectedHolder.Get(), _icon->Owner(), _doneSign.Get()})
        object->SetActive(false);
}

// This changes only the look of the collect button. Whether the prize can be pressed is decided in
// SeasonPassCell::SetWaiting.
void SeasonPassRewardSlot::SetWaiting(bool isWaiting) { Engine::GrayEffect::Switch(*_collectButton, isWaiting); }

void SeasonPassRewardSlot::SwitchPremiumPurchase(bool isPurchased)
{
    if (_lockedBacking)
        _lockedBacking->SetActive(!isPurchased);
}

// --- The button for the next level

void SeasonPassNextLevelBuyButton::SetTrackedRT(Rectangle* tracked)
{
    // A null rectangle leaves the button on the row it already tracks.
    if (!tracked)
        return;
    _trackedRT = tracked;
    Owner()->SetActive(true);
    Owner()->SetLocalScale(Engine::Vector3::ONE);
    // Places the button at once, so it doesn't show at its former place until the next layout.
    OnAfterLayout();
}

void SeasonPassNextLevelBuyButton::ClearTrackedRT(const Rectangle* tracked)
{
    // A row that is hidden late must not take the button away from the row that has it by now. A
    // null argument skips this check.
    if (tracked && tracked != _trackedRT.Get())
        return;
    _trackedRT = nullptr;
    Owner()->SetActive(false);
}

void SeasonPassNextLevelBuyButton::OnEnabled()
{
    _subscriptions.Add(_btnBuy->Command().OnClick, [this](UIButton&) { OnNextLevelBuyClick.Raise(); });
}

void SeasonPassNextLevelBuyButton::OnDisabled()
{
    _subscriptions.Clear();
    _trackedRT = nullptr;
}

void SeasonPassNextLevelBuyButton::OnAfterLayout()
{
    // The lower edge lies pivot times height below the pivot: with a pivot of 0.5 and a height of
    // 200, the local point is y = -100. Repeating this after layout keeps the button on a row that
    // moves.
    if (_trackedRT)
        Owner()->SetPosition(
            _trackedRT->Owner()->ToWorldPoint({0.0f, -_trackedRT->Pivot().y * _trackedRT->Height(), 0.0f}));
}

// --- The level

void SeasonPassCell::SetupCell(int32_t rewardLevel, int32_t seasonLevel, bool isLastLevel, bool isPremiumPurchased)
{
    // ShowParticles and ShowState read this field, so it has to be set before they run.
    _rewardLevel = rewardLevel;
    _lblLevel->SetText(std::to_string(rewardLevel));
    _freeSlot->Clear();
    _premiumSlot->Clear();
    _freeSlot->SwitchPremiumPurchase(true);
    _premiumSlot->SwitchPremiumPurchase(isPremiumPurchased);

    // The highlighted pieces mark the joint between the player's level and the next one.
    const bool isFirstLevel = rewardLevel == 1;
    // With the player on level 5, row 5 has the highlighted bottom line and row 6 the highlighted
    // top line, while the other joints stay plain. The first row has no top line and the last has
    // no bottom line.
    _topLine->SetActive(!isFirstLevel && rewardLevel != seasonLevel + 1);
    _highlightedTopLine->SetActive(!isFirstLevel && rewardLevel == seasonLevel + 1);
    _bottomLine->SetActive(!isLastLevel && rewardLevel != seasonLevel);
    _highlightedBottomLine->SetActive(!isLastLevel && rewardLevel == seasonLevel);

    // The first and the last level reach on beyond the ends of the list.
    const float topOffset = isFirstLevel ? 600.0f : 0.0f;
    const float bottomOffset = isLastLevel ? -800.0f : 0.0f;
    // Only the vertical offsets change. Middle levels write zero, which takes back the extension
    // if the cell showed an end of the list before.
    for (Rectangle* tall : {_middleLine.Get(), &_imgBack->Rectangle()}) {
        tall->SetOffsetMax({tall->OffsetMax().x, topOffset});
        tall->SetOffsetMin({tall->OffsetMin().x, bottomOffset});
    }
    ShowParticles(isFirstLevel, isLastLevel);
    ShowState(seasonLevel, topOffset, bottomOffset);
}

void SeasonPassCell::ShowParticles(bool isFirst, bool isLast)
{
    Engine::ParticleSystem& particles = *_premiumParticles;
    const bool isAtEnd = isFirst || isLast;
    // The end rows have a taller area to fill, so the limit and the rate both triple. A row that
    // is first and last at once takes the position of the first.
    particles.MaxParticles = isAtEnd ? 60 : 20;
    particles.EmissionRate = isAtEnd ? 30.0f : 10.0f;
    particles.Shape.Scale.y = isAtEnd ? 8.0f : 2.25f;
    particles.Shape.Position.y = isFirst ? 2.8f : isLast ? -2.8f : 0.0f;
    // The effect starts at another moment for each level, so that no two neighbours look alike.
    particles.Clear();
    particles.Play();
    // The start time runs from 1.0 to 5.98 seconds and repeats every seven levels: level 1 starts
    // at 1.83, level 7 at 1.0 and level 8 at 1.83 again.
    particles.Simulate(static_cast<float>(_rewardLevel % 7) * 0.83f + 1.0f);
}

void SeasonPassCell::ShowState(int32_t seasonLevel, float topOffset, float bottomOffset)
{
    const bool isAhead = _rewardLevel > seasonLevel;
    const bool isCurrent = _rewardLevel == seasonLevel;
    _imgBack->SetLook(isAhead ? nullptr : _normalBack);
    _imgBack->SetColor(isAhead ? _lockedBackColor : Engine::Color::WHITE);

    Rectangle& passed = *_passedMiddleLine;
    passed.Owner()->SetActive(!isAhead);
    // On the player's level the passed line runs from the top of the row down to its centre, and
    // on levels before it through the whole row. If the player's level is also the last one,
    // bottomOffset is -800 and the line runs on below the centre.
    passed.SetAnchorMin({passed.AnchorMin().x, isCurrent ? 0.5f : 0.0f});
    passed.SetOffsetMin({passed.OffsetMin().x, isCurrent ? bottomOffset : 0.0f});
    passed.SetOffsetMax({passed.OffsetMax().x, topOffset});

    // Exactly one of the three backs is active for any pair of levels.
    _levelBackNormal->SetActive(isAhead);
    _levelBackSelected->SetActive(isCurrent);
    _levelBackClaimed->SetActive(!isAhead && !isCurrent);
}

void SeasonPassCell::SetupFree(const Text& id, const Client::RewardDescription& reward, RewardStatus status,
                               bool isPurchased)
{
    _freeSlot->Setup(id, reward, status, /*isPremium=*/false, isPurchased);
}

void SeasonPassCell::SetupPremium(const Text& id, const Client::RewardDescription& reward, RewardStatus status,
                                  bool isPurchased)
{
    _premiumSlot->Setup(id, reward, status, /*isPremium=*/true, isPurchased);
}

void SeasonPassCell::SetWaiting(bool isWaiting)
{
    for (const auto& [button, slot] : {std::pair(_btnFreePrize, _freeSlot), {_btnPremiumPrize, _premiumSlot}}) {
        // A reward that isn't opened yet stays pressable, because a press on it asks for its
        // details. A received one stays disabled even when no claim is running.
        button->SetEnable(!isWaiting && slot->Status() != RewardStatus::Received);
        slot->SetWaiting(isWaiting);
    }
}

void SeasonPassCell::SetupNextLevelBuyButton(SeasonPassNextLevelBuyButton& button)
{
    // Kept so that HideView can release the button.
    _nextLevelBuyButton = button;
    button.SetTrackedRT(Rectangle::Find(Owner()));
}

void SeasonPassCell::UpdateCellSize()
{
    Rectangle& rectangle = Rectangle::Of(*Owner());
    // The parent is the scrolled content and its parent the visible area. If either is missing,
    // the width stays as it is.
    if (const Rectangle* content = rectangle.Parent())
        if (const Rectangle* viewport = content->Parent())
            rectangle.SetWidth(viewport->Width());
}

void SeasonPassCell::ShowView(int priority)
{
    UIScrollViewCell::ShowView(priority);
    // Dropping the old subscriptions first keeps a repeated ShowView from raising each event
    // twice.
    _subscriptions.Clear();
    _subscriptions.Add(_btnFreePrize->Command().OnClick,
                       [this](UIButton& button) { HandlePrizeClick(button, *_freeSlot, /*isFree=*/true); });
    _subscriptions.Add(_btnPremiumPrize->Command().OnClick,
                       [this](UIButton& button) { HandlePrizeClick(button, *_premiumSlot, /*isFree=*/false); });
}

void SeasonPassCell::HideView()
{
    _subscriptions.Clear();
    if (_nextLevelBuyButton)
        _nextLevelBuyButton->ClearTrackedRT(Rectangle::Find(Owner()));
    _nextLevelBuyButton = nullptr;
    UIScrollViewCell::HideView();
}

void SeasonPassCell::HandlePrizeClick(UIButton& button, const SeasonPassRewardSlot& slot, bool isFree)
{
    if (slot.Status() == RewardStatus::NotReceived) {
        // Disabled before the event goes out, so a second press can't ask for the same reward
        // again. A received reward matches neither branch and raises nothing.
        button.SetEnable(false);
        (isFree ? OnFreeRewardCollect : OnPaidRewardCollect).Raise(_rewardLevel);
    } else if (slot.Status() == RewardStatus::NotOpened) {
        OnRewardClick.Raise(slot.Id(), _rewardLevel, isFree);
    }
}

} // namespace UISystem
