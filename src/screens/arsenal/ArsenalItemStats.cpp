/*
 * Turns an item's template and levels into rows of stat numbers and draws each row as text, a bar
 * and two overlay fills. SetupStats reads the parameters of the current, next and last level,
 * collects ball or gear stats from them and gives each row its three numbers. The rows keep these
 * numbers, so ToCurrentState and ToMaxState can switch the display back and forth without the
 * item. For an animated upgrade, TryShowFXOnUpgrade has to run while the rows still hold the old
 * numbers; the next Setup then moves the bar.
 */
#include "screens/arsenal/ArsenalItemStats.h"

#include <algorithm>
#include <array>
#include <string>
#include <utility>
#include <vector>

#include "core/data/ItemVisuals.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/Localization.h"
#include "core/data/Vocabulary.h"
#include "core/data/constants/Stats.h"
#include "engine/base/Utf.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "screens/arsenal/ItemCardData.h"
#include "screens/arsenal/ItemCardVisuals.h"
#include "ui/widgets/TooltipButton.h"
#include "ui/widgets/UIProgressBarView.h"

using Client::BallStatTypes;
using Client::Localization;
using Client::PlayerStatTypes;
using namespace Shared::Messages::Entities;
using namespace Shared::Messages::Entities::Templates;

namespace UISystem {

namespace {

constexpr float UPGRADE_SECONDS = 0.5f; ///< The seconds in which a bar runs to its new value.

// Gives the stat value that fills a whole bar. A type that is not listed here gets the general
// maximum.
int32_t FullBar(EntityType type)
{
    switch (type) {
    case EntityType::Character:
        return Game::Constants::MAX_CHARACTER_STAT_VALUE;
    case EntityType::Gloves:
    case EntityType::Glasses:
    case EntityType::Shoes:
    case EntityType::Workout:
    case EntityType::Accessory:
        return Game::Constants::MAX_EQUIP_STAT_VALUE;
    default:
        return Game::Constants::MAX_STAT_VALUE;
    }
}

/// The value of one of an item's stats: now, with the next level and with the last one.
struct StatValues {
    Engine::Text Name;
    Engine::Text Tooltip;
    std::shared_ptr<Engine::Sprite> Icon;
    // Index 0 is the current level, 1 the next and 2 the last. A level without parameters of the
    // right kind leaves its zero here.
    std::array<int32_t, 3> Levels{};
};

// Gives four rows in a fixed order, even for stats that are zero at every level, whereas GearStats
// drops such rows.
std::vector<StatValues> BallStats(const std::array<const IEntityLevelParam*, 3>& levels)
{
    const auto& visuals = *Client::LocalConfigHolder::Default().VisualItemsConfig;
    std::vector<StatValues> stats;
    // Takes the member pointer as auto, so the fields need not share one type; the cast brings
    // them to int32_t.
    const auto add = [&](BallStatTypes type, const auto& valueOf) {
        StatValues& stat = stats.emplace_back();
        stat.Name = Localization::GetTranslation(Client::Vocabulary::GetBallStatName(type));
        stat.Tooltip = Client::Vocabulary::GetBallStatTooltipMessage(type);
        stat.Icon = visuals.GetBallStatIcon(type);
        for (size_t i = 0; i < levels.size(); ++i)
            if (const auto* level = dynamic_cast<const BallLevelParam*>(levels[i]))
                stat.Levels[i] = static_cast<int32_t>(level->*valueOf);
    };
    // The Power row shows the Weight parameter.
    add(BallStatTypes::Power, &BallLevelParam::Weight);
    add(BallStatTypes::Trajectory, &BallLevelParam::Trajectory);
    add(BallStatTypes::Spin, &BallLevelParam::Spin);
    add(BallStatTypes::Critical, &BallLevelParam::Critical);
    return stats;
}

/// Gives the stats that the item has, if only at its last level.
std::vector<StatValues> GearStats(const std::array<const IEntityLevelParam*, 3>& levels)
{
    constexpr std::pair<PlayerStatTypes, int32_t EquipLevelParam::*> STATS[] = {
        {PlayerStatTypes::Accuracy, &EquipLevelParam::Accuracy},
        {PlayerStatTypes::Loft, &EquipLevelParam::Loft},
        {PlayerStatTypes::Speed, &EquipLevelParam::Speed},
        {PlayerStatTypes::Stamina, &EquipLevelParam::Stamina},
        {PlayerStatTypes::Concentration, &EquipLevelParam::Concentration},
    };
    const auto& visuals = *Client::LocalConfigHolder::Default().VisualItemsConfig;
    std::vector<StatValues> stats;
    for (const auto& [type, value] : STATS) {
        StatValues stat{Localization::GetTranslation(Client::Vocabulary::GetPlayerStatName(type)),
                        Client::Vocabulary::GetPlayerStatTooltipMessage(type), visuals.GetStatSetup(type)};
        for (size_t i = 0; i < levels.size(); ++i)
            if (const auto* level = dynamic_cast<const EquipLevelParam*>(levels[i]))
                stat.Levels[i] = level->*value;
        // Only the last level decides: values of 0, 0 and 3 keep the row, while 0, 0 and 0 drop
        // it.
        if (stat.Levels.back() >= 1)
            stats.push_back(std::move(stat));
    }
    return stats;
}

} // namespace

// --- One stat

void ArsenalItemInfoStat::Setup(std::string_view statName, std::string_view tooltipMessage,
                                std::shared_ptr<Engine::Sprite> statIcon, int32_t currLevelStat, int32_t nextLevelStat,
                                int32_t maxLevelStat, bool canUpgrade)
{
    _currLevelStat = currLevelStat;
    _nextLevelStat = nextLevelStat;
    _maxLevelStat = maxLevelStat;
    _canUpgrade = canUpgrade;
    _tooltipButton->Description = tooltipMessage;
    // The null test must come before the pointer is moved away on the next line.
    _imgStatIcon->Owner()->SetActive(statIcon != nullptr);
    _imgStatIcon->SetSprite(std::move(statIcon));
    _lblStatName->SetText(Engine::ToUpper(statName));
    // The lower limit of 1 prevents a division by zero. A value of 30 with a maximum of 120 gives
    // a share of 0.25.
    const float share = static_cast<float>(currLevelStat) / static_cast<float>(std::max(MaxStatValue, 1));
    if (_filling)
        _filling->Kill(); // The movement may belong to another item.
    // Reads the flag and clears it at once, so one upgrade animates one Setup and later calls set
    // the bar directly.
    if (std::exchange(_isUpgraded, false))
        _filling = Engine::ChangeTo<float>({*_statProgress, &UIProgressBarView::Progress},
                                           {*_statProgress, &UIProgressBarView::SetProgress}, share, UPGRADE_SECONDS);
    else
        _statProgress->SetProgress(share);
    ToCurrentState();
}

// Stretches the fill by moving its right anchor and keeps the vertical one. A value of 150 with a
// maximum of 100 is clamped to the full width.
void ArsenalItemInfoStat::ShowFill(Engine::Graphic& fill, int32_t value) const
{
    const float share = static_cast<float>(value) / static_cast<float>(std::max(MaxStatValue, 1));
    Engine::Rectangle& area = fill.Rectangle();
    area.SetAnchorMax({std::clamp(share, 0.0f, 1.0f), area.AnchorMax().y});
}

// Also undoes ToMaxState, which is why the colour and both fills are set again. With 20 now, 25
// next and an upgrade possible, the delta reads 5 and the upgrade fill reaches 25, not 5.
void ArsenalItemInfoStat::ToCurrentState()
{
    const bool isRaised = IsRaisedByUpgrade();
    _objUpgradeArrow->SetActive(isRaised);
    _lblStatUpgradeDelta->Owner()->SetActive(isRaised);
    _lblStatUpgradeDelta->SetText(std::to_string(_nextLevelStat - _currLevelStat));
    _lblStatValue->SetColor(Engine::Color::WHITE);
    _lblStatValue->SetText(std::to_string(_currLevelStat));
    ShowFill(*_imgUpgradeProgres, isRaised ? _nextLevelStat : 0);
    ShowFill(*_imgMaxProgress, 0);
}

void ArsenalItemInfoStat::ToMaxState()
{
    _objUpgradeArrow->SetActive(false);
    _lblStatUpgradeDelta->Owner()->SetActive(false);
    // At the last level both values are equal, so the label keeps its text and colour.
    if (_currLevelStat < _maxLevelStat) {
        _lblStatValue->SetColor(_maxStatColor);
        _lblStatValue->SetText(std::to_string(_maxLevelStat));
    }
    ShowFill(*_imgUpgradeProgres, 0);
    ShowFill(*_imgMaxProgress, _maxLevelStat);
}

// Compares the numbers from the latest Setup. After a Setup with the new level it would judge the
// following upgrade instead of the one just made.
void ArsenalItemInfoStat::TryShowFXOnUpgrade()
{
    _isUpgraded = IsRaisedByUpgrade();
    if (_isUpgraded)
        PlayOnce(*_objUpgradeFX);
    else
        _objUpgradeFX->SetActive(false);
}

// --- All of them

void ArsenalItemStatHolder::SetupStats(const ItemCardData& itemData)
{
    std::vector<StatValues> stats;
    if (const auto* levels = dynamic_cast<const IUpgradeableEntityTemplate*>(itemData.Template.get())) {
        const int32_t highest = levels->GetMaxLevel();
        // An item without an Entity is compared with level 1. At the highest level next equals
        // current, for example 10 and 10, so no stat counts as raised.
        const int32_t next = itemData.Entity ? std::min(itemData.CurrentLevel + 1, highest) : 1;
        const std::array<const IEntityLevelParam*, 3> params{
            levels->GetLevelParam(itemData.CurrentLevel), levels->GetLevelParam(next), levels->GetLevelParam(highest)};
        stats = itemData.IsBall() ? BallStats(params) : GearStats(params);
    }
    // Having exactly the needed cards is enough: 4 of 4 passes, 3 of 4 does not. The price plays
    // no part here.
    const bool canUpgrade =
        itemData.Entity && !itemData.IsBeginnerItem() && itemData.CardCount >= itemData.CardToUpgrade;
    // Goes over the rows, not the stats, so that rows left from an item with more stats are
    // hidden. A template that cannot be upgraded hides them all.
    for (size_t i = 0; i < _stats.size(); ++i) {
        _stats[i]->Owner()->SetActive(i < stats.size());
        if (i >= stats.size())
            continue;
        // Has to be set before Setup, which divides by it. Template is not null here, because
        // stats is filled only after its cast succeeded.
        _stats[i]->MaxStatValue = FullBar(itemData.Template->Type);
        const auto& [name, tooltip, icon, values] = stats[i];
        _stats[i]->Setup(name, tooltip, icon, values[0], values[1], values[2], canUpgrade);
    }
}

void ArsenalItemStatHolder::ToCurrentState()
{
    for (const auto& stat : _stats)
        stat->ToCurrentState();
}

void ArsenalItemStatHolder::ToMaxState()
{
    for (const auto& stat : _stats)
        stat->ToMaxState();
}

void ArsenalItemStatHolder::TryShowFXOnUpgrade()
{
    for (const auto& stat : _stats)
        stat->TryShowFXOnUpgrade();
}

} // namespace UISystem
