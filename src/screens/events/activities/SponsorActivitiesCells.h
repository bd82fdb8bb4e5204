#pragma once

#include <memory>
#include <vector>

#include "core/data/ProgressVisuals.h"
#include "core/services/Forward.h"
#include "engine/base/Subscriptions.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "screens/events/activities/SponsorActivitiesHelper.h"
#include "screens/events/activities/SponsorRoad.h"
#include "ui/scroll/UIScrollViewCell.h"
#include "ui/widgets/SmallWidgets.h"
#include "ui/widgets/UIButton.h"

// These are the rows of the road of fame, and the car that drives on it.

namespace Shared::Messages::Entities::Templates {
struct IEntityTemplate;
}

namespace UISystem {

/// The car stands where the player is, with the number of their followers. The row that it is on lends it its bar.
class SponsorActivitiesCar final : public Engine::Behaviour {
public:
    void PlaceCar(Engine::SceneObject& newParent);
    void Setup(int64_t followers);
    /// Puts the car out of sight, until the next row takes it.
    void ReturnCar();

    FIELDS(FIELD(_lblFollowers), FIELD(_labelHolder))

private:
    Engine::Ref<Engine::Label> _lblFollowers;
    Engine::Ref<Engine::Rectangle> _labelHolder;
    Engine::Ref<Engine::SceneObject> _initialParent;
};

/// The common part of all rows: ground, road, and pictures beside it.
class SponsorActivitiesCell : public UIScrollViewCell {
public:
    void PlaceCar(SponsorActivitiesCar* car, int64_t followers);

    void OnDisabled() override;

    FIELDS(FIELDS_OF(UIScrollViewCell), FIELD(_imgBackground), FIELD(_fillBar), FIELD(_decorHolder))

protected:
    using Decors = Engine::List<Client::FameDecorVisualData>;

    void ShowGround(const Client::FameLevelVisualData* level);
    /// Sets the share of the row's road that the player has driven.
    void SetFill(float fill);
    /// Shows the pictures beside the road. It has to be called once a show.
    void ShowDecors(const Decors& decors);

    Engine::Ref<Engine::Image> _imgBackground;
    Engine::Ref<Engine::Rectangle> _fillBar;
    Engine::Ref<Engine::Rectangle> _decorHolder;

private:
    SponsorActivitiesHelper::Objects _spawnedObjects;
    SponsorActivitiesHelper::Images _spawnedImages;
    bool _isDecorShowed = false;
    Engine::Ref<SponsorActivitiesCar> _car;
};

class SponsorActivitiesStartCell final : public SponsorActivitiesCell {
public:
    /// Sets the row. Its ground goes on below by as much as the list can be pulled.
    void Setup(const Client::FameLevelVisualData* level, float dragOffset, float fill, const Decors& decors);

    FIELDS(FIELDS_OF(SponsorActivitiesCell))
};

class SponsorActivitiesFinishCell final : public SponsorActivitiesCell {
public:
    void Setup(const Client::FameLevelVisualData* level, float dragOffset, const Decors& decors);

    FIELDS(FIELDS_OF(SponsorActivitiesCell))
};

class SponsorActivitiesSeparatorCell final : public SponsorActivitiesCell {
public:
    void Setup(const Client::FameLevelVisualData* level, const Client::FameLevelVisualData* nextLevel, float fill);

    FIELDS(FIELDS_OF(SponsorActivitiesCell), FIELD(_imgNextBackground), FIELD(_imgSeparator), FIELD(_imgBridge))

private:
    Engine::Ref<Engine::Image> _imgNextBackground;
    Engine::Ref<Engine::Image> _imgSeparator;
    Engine::Ref<Engine::Image> _imgBridge;
};

/// The card of an item that a level of fame has unlocked.
class SponsorActivitiesLevelUnlockedCard final : public Engine::Behaviour {
public:
    using ItemTemplate = std::shared_ptr<Shared::Messages::Entities::Templates::IEntityTemplate>;

    void Setup(const ItemTemplate& item, const Client::EntityTemplatesHolder& templateHolder);

    FIELDS(FIELD(_imgBackground), FIELD(_imgIcon), FIELD(_fxEpic))

private:
    Engine::Ref<Engine::Image> _imgBackground;
    Engine::Ref<Engine::Image> _imgIcon;
    Engine::Ref<Engine::SceneObject> _fxEpic;
};

class SponsorActivitiesLevelCell final : public SponsorActivitiesCell {
public:
    using Items = std::vector<SponsorActivitiesLevelUnlockedCard::ItemTemplate>;

    Engine::UniqueEvent<> OnSponsorClick;

    void Setup(const Client::FameLevelVisualData& level, const Client::SponsorVisualData* sponsor,
               const SponsorRoad::SponsorCellData& row, float fill, const Items& unlockedItems,
               const Client::EntityTemplatesHolder& templateHolder);

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(FIELDS_OF(SponsorActivitiesCell), FIELD(_btnSponsor), FIELD(_lblTitle), FIELD(_lblFollowers),
           FIELD(_lblFameLevel), FIELD(_imgSponsorLogo), FIELD(_lblSponsorName), FIELD(_objNoSponsor),
           FIELD(_hsvSponsorFrame), FIELD(_repainted), FIELD(_objCardsHolder), FIELD(_cards, 6))

private:
    void SetupUnlockedCards(const Items& unlockedItems, const Client::EntityTemplatesHolder& templateHolder);

    Engine::Ref<UIButton> _btnSponsor;
    Engine::Ref<Engine::Label> _lblTitle;
    Engine::Ref<Engine::Label> _lblFollowers;
    Engine::Ref<Engine::Label> _lblFameLevel;
    Engine::Ref<Engine::Image> _imgSponsorLogo;
    Engine::Ref<Engine::Label> _lblSponsorName;
    Engine::Ref<Engine::SceneObject> _objNoSponsor;
    Engine::Ref<UIHsvModifierUpdated> _hsvSponsorFrame; ///< The frame is gold, and silver while this effect is on.
    Engine::List<Engine::Ref<Engine::Graphic>> _repainted; ///< These graphics have the colour of the level.
    Engine::Ref<Engine::SceneObject> _objCardsHolder;
    Engine::List<Engine::Ref<SponsorActivitiesLevelUnlockedCard>> _cards;
    Engine::Subscriptions _subscriptions;
};

/// The row of a step, behind whose door the towers are.
class SponsorActivitiesStepCell final : public SponsorActivitiesCell {
public:
    Engine::UniqueEvent<int32_t, const Engine::Text&> OnStepClick; ///< Tells the level and the step.

    void Setup(const Client::FameLevelVisualData& level, const Client::SponsorVisualData* sponsor,
               const SponsorRoad::SponsorCellData& row, float fill, std::shared_ptr<Engine::Sprite> chest, bool isNew);

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(FIELDS_OF(SponsorActivitiesCell), FIELD(_btnSelect), FIELD(_lblTitle), FIELD(_lblFollowers),
           FIELD(_imgChest), FIELD(_imgSponsorLogo), FIELD(_imgActivityBack), FIELD(_imgProgressFrame),
           FIELD(_lblProgress), FIELD(_objProgressHolder), FIELD(_objCompleted), FIELD(_objLock), FIELD(_objNewBadge),
           FIELD(_house))

private:
    Engine::Ref<UIButton> _btnSelect;
    Engine::Ref<Engine::Label> _lblTitle;
    Engine::Ref<Engine::Label> _lblFollowers;
    Engine::Ref<Engine::Image> _imgChest;
    Engine::Ref<Engine::Image> _imgSponsorLogo;
    Engine::Ref<Engine::Graphic> _imgActivityBack;
    Engine::Ref<Engine::Graphic> _imgProgressFrame;
    Engine::Ref<Engine::Label> _lblProgress;
    Engine::Ref<Engine::SceneObject> _objProgressHolder;
    Engine::Ref<Engine::SceneObject> _objCompleted;
    Engine::Ref<Engine::SceneObject> _objLock;
    Engine::Ref<Engine::SceneObject> _objNewBadge;
    /// The house stands on the right of the road, and the landscape on its left.
    Engine::Ref<Engine::Rectangle> _house;

    int32_t _levelId = 0;
    Engine::Text _stepId = "";
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
