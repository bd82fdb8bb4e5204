#pragma once

#include "core/data/EffectVisuals.h"
#include "engine/base/Subscriptions.h"
#include "screens/arsenal/ItemCardData.h"
#include "ui/scroll/UIScrollViewCell.h"

namespace Engine {
class Graphic;
class GrayEffect;
class Image;
class Label;
class TextAnimation;
} // namespace Engine

namespace UISystem {

class ItemCardBallRotator;
class UIButton;
class UIHsvModifierUpdated;
class UIProgressBarView;

/// Shows the level of an owned item, and how many cards there are for the next one.
class ItemCardLevelBlock final : public Engine::Behaviour {
public:
    void Setup(const ItemCardData& cardData);
    void ShowUpdateFX();
    void ResetBlock();

    FIELDS(FIELD(_lblBeginner), FIELD(_objLevelRoot), FIELD(_lblLevel), FIELD(_levelProgressBar),
           FIELD(_imgLevelProgressFill), FIELD(_objLevelUp), FIELD(_objLevelUpShine), FIELD(_objUpgradeFX))

private:
    Engine::Ref<Engine::Label> _lblBeginner; ///< The label takes the place of the level for items that have none.
    Engine::Ref<Engine::SceneObject> _objLevelRoot;
    Engine::Ref<Engine::Label> _lblLevel;
    Engine::Ref<UIProgressBarView> _levelProgressBar;
    Engine::Ref<Engine::Image> _imgLevelProgressFill;
    Engine::Ref<Engine::SceneObject> _objLevelUp;
    Engine::Ref<Engine::SceneObject> _objLevelUpShine;
    Engine::Ref<Engine::SceneObject> _objUpgradeFX;
};

/// A strip of stats, which cards keep hidden.
class ItemCardStatBlock final : public Engine::Behaviour {
public:
    void ResetBlock();

    FIELDS(FIELD(_lblStat), FIELD(_stats))

private:
    Engine::Ref<Engine::Label> _lblStat;
    Engine::List<Engine::Ref<Engine::Image>> _stats;
};

/// One item as a card, wherever items are shown. Each use of it is `ResetCard`, then `Setup`.
class ItemCardView final : public UIScrollViewCell {
public:
    Engine::Event<const Engine::Text&> OnCellClicked; ///< Tells the item's id.

    /// Whether a label says that an item is equipped. Lists that only hold equipped items switch it off. Each reset
    /// brings it back.
    bool ShowEquipLabel = false;

    /// Shows an item, with the living ball, which only one card at a time can have, or with its picture.
    void Setup(ItemCard cardData, bool is3D);
    void ResetCard();
    void ShowUpdateFX();
    /// Gives the item's id, which is empty before the card was set up.
    const Engine::Text& ItemId() const;
    const ItemCard& Data() const { return _cardData; }

    void ShowView(int priority) override;
    void HideView() override;

    FIELDS(FIELDS_OF(UIScrollViewCell), FIELD(_imgBack), FIELD(_imgLegendaryFrame), FIELD(_imgLegendaryBackground),
           FIELD(_btnCell), FIELD(_lblTitle), FIELD(_hsvBack), FIELD(_lockedGrayscales), FIELD(_newSettings),
           FIELD(_equippedSettings), FIELD(_lblHsvTag), FIELD(_imgBallIcon), OPTIONAL(_ballRotator),
           FIELD(_imgEquipIcon), FIELD(_imgBallIconLight), FIELD(_objLockedRoot), FIELD(_lblUnlockRule),
           FIELD(_lblUnlockRuleFX), FIELD(_levelBlock), FIELD(_statBlock), FIELD(_updateFX), FIELD(_epicFX),
           FIELD(_legendaryFX), OPTIONAL(_dotObject))

private:
    void SetupRarity();
    void SetupPicture(bool is3D);
    void SetupUnlockRule();
    void SetupTag(bool isNew, bool isEquipped, bool isNeedUpdate);

    Engine::Ref<Engine::Image> _imgBack;
    Engine::Ref<Engine::Graphic> _imgLegendaryFrame;
    Engine::Ref<Engine::Image> _imgLegendaryBackground;
    Engine::Ref<UIButton> _btnCell;
    Engine::Ref<Engine::Label> _lblTitle;
    Engine::Ref<UIHsvModifierUpdated> _hsvBack; ///< The effect that colours the tag.
    Engine::List<Engine::Ref<Engine::GrayEffect>> _lockedGrayscales;
    Client::HSVSettings _newSettings;
    Client::HSVSettings _equippedSettings;
    Engine::Ref<Engine::Label> _lblHsvTag;
    Engine::Ref<Engine::Image> _imgBallIcon;
    Engine::Ref<ItemCardBallRotator> _ballRotator;
    Engine::Ref<Engine::Image> _imgEquipIcon;
    Engine::Ref<Engine::SceneObject> _imgBallIconLight;
    Engine::Ref<Engine::SceneObject> _objLockedRoot;
    Engine::Ref<Engine::Label> _lblUnlockRule;
    Engine::Ref<Engine::TextAnimation> _lblUnlockRuleFX;
    Engine::Ref<ItemCardLevelBlock> _levelBlock;
    Engine::Ref<ItemCardStatBlock> _statBlock;
    Engine::Ref<Engine::SceneObject> _updateFX;
    Engine::Ref<Engine::SceneObject> _epicFX;
    Engine::Ref<Engine::SceneObject> _legendaryFX;
    Engine::Ref<Engine::SceneObject> _dotObject;

    ItemCard _cardData;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
