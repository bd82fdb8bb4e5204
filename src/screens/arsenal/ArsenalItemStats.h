#pragma once

#include <cstdint>
#include <memory>
#include <string_view>

#include "engine/base/Color.h"
#include "engine/scene/Fields.h"

namespace Engine {
class Graphic;
class Image;
class Label;
class Sprite;
class Tween;
class VerticalLayout;
} // namespace Engine

namespace UISystem {

class ItemCardData;
class TooltipButton;
class UIProgressBarView;

/// Shows one stat of an item: its value now, with the next level, and at most.
class ArsenalItemInfoStat final : public Engine::Behaviour {
public:
    int32_t MaxStatValue = 100; ///< The value of a full bar.

    /// Sets the stat. The name and the message are texts, not their keys.
    void Setup(std::string_view statName, std::string_view tooltipMessage, std::shared_ptr<Engine::Sprite> statIcon,
               int32_t currLevelStat, int32_t nextLevelStat, int32_t maxLevelStat, bool canUpgrade);
    void ToCurrentState();
    void ToMaxState();
    /// Lights up the stat when the next level raises it.
    void TryShowFXOnUpgrade();

    FIELDS(FIELD(_statProgress), FIELD(_imgUpgradeProgres), FIELD(_imgMaxProgress), FIELD(_imgStatIcon),
           FIELD(_objUpgradeArrow), FIELD(_lblStatUpgradeDelta), FIELD(_lblStatName), FIELD(_lblStatValue),
           FIELD(_maxStatColor), FIELD(_tooltipButton), FIELD(_objUpgradeFX))

private:
    bool IsRaisedByUpgrade() const { return _canUpgrade && _nextLevelStat > _currLevelStat; }
    void ShowFill(Engine::Graphic& fill, int32_t value) const;

    Engine::Ref<UIProgressBarView> _statProgress;
    Engine::Ref<Engine::Graphic> _imgUpgradeProgres;
    Engine::Ref<Engine::Graphic> _imgMaxProgress;
    Engine::Ref<Engine::Image> _imgStatIcon;
    Engine::Ref<Engine::SceneObject> _objUpgradeArrow;
    Engine::Ref<Engine::Label> _lblStatUpgradeDelta;
    Engine::Ref<Engine::Label> _lblStatName;
    Engine::Ref<Engine::Label> _lblStatValue;
    Engine::Color _maxStatColor{1.0f, 0.0f, 1.0f, 1.0f};
    Engine::Ref<TooltipButton> _tooltipButton;
    Engine::Ref<Engine::SceneObject> _objUpgradeFX;

    int32_t _currLevelStat = 0;
    int32_t _nextLevelStat = 0;
    int32_t _maxLevelStat = 0;
    bool _canUpgrade = false;
    bool _isUpgraded = false; ///< The item is being upgraded right now: the next values are reached, not just shown.
    std::shared_ptr<Engine::Tween> _filling; ///< The latest movement of the bar.
};

/// Shows all stats of an item, with a row for each.
class ArsenalItemStatHolder final : public Engine::Behaviour {
public:
    void SetupStats(const ItemCardData& itemData);
    void ToCurrentState();
    void ToMaxState();
    void TryShowFXOnUpgrade();

    FIELDS(FIELD(_stats, 5), FIELD(_verticalGroup))

private:
    Engine::List<Engine::Ref<ArsenalItemInfoStat>> _stats;
    Engine::Ref<Engine::VerticalLayout> _verticalGroup;
};

} // namespace UISystem
