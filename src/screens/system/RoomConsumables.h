/*
 * Two behaviours show consumables: an icon draws one type with its count, and a holder spreads a
 * list over its icons. Both subscribe when enabled and clear their subscriptions when disabled, so
 * a disabled icon reports no clicks and enabling it again does not double them.
 */
#pragma once

#include "engine/base/Subscriptions.h"
#include "engine/scene/Fields.h"
#include "model/entities/Entities.h"

namespace Engine {
class Image;
class Label;
} // namespace Engine

namespace UISystem {

class UIButton;

class RoomConsumableIcon final : public Engine::Behaviour {
public:
    using ConsumableType = Shared::Messages::Configs::ConsumableType;

    Engine::UniqueEvent<ConsumableType> OnConsumableIconClick;

    void SetConsumable(const Shared::Messages::Entities::Consumable& consumable);

    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.Clear(); }

    FIELDS(FIELD(_imgIcon), FIELD(_lblCount), OPTIONAL(_button))

private:
    // The button is optional, and an icon without one only displays.
    Engine::Ref<UIButton> _button;
    Engine::Subscriptions _subscriptions;
    // Kept from the last `SetConsumable` call, because the click handler reads it at the time of
    // the click.
    ConsumableType _type{};
    Engine::Ref<Engine::Image> _imgIcon;
    Engine::Ref<Engine::Label> _lblCount;
};

/// Shows the boosters that the player owns, as many as there are icons.
class RoomConsumablesHolder final : public Engine::Behaviour {
public:
    Engine::Event<RoomConsumableIcon::ConsumableType> OnConsumableIconClick;

    void Setup(const Engine::List<Shared::Messages::Entities::Consumable>& consumables, bool showsZero);
    void Clear();

    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.Clear(); }

    FIELDS(FIELD(_consumables))

private:
    Engine::List<Engine::Ref<RoomConsumableIcon>> _consumables;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
