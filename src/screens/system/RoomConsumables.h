#pragma once

#include "engine/scene/Fields.h"
#include "model/entities/Entities.h"

namespace Engine {
class Image;
class Label;
} // namespace Engine

namespace UISystem {

class RoomConsumableIcon final : public Engine::Behaviour {
public:
    void SetConsumable(const Shared::Messages::Entities::Consumable& consumable);

    FIELDS(FIELD(_imgIcon), FIELD(_lblCount))

private:
    Engine::Ref<Engine::Image> _imgIcon;
    Engine::Ref<Engine::Label> _lblCount;
};

/// The boosters that the player owns, as many as there are icons.
class RoomConsumablesHolder final : public Engine::Behaviour {
public:
    void Setup(const Engine::List<Shared::Messages::Entities::Consumable>& consumables, bool showsZero);
    void Clear();

    FIELDS(FIELD(_consumables))

private:
    Engine::List<Engine::Ref<RoomConsumableIcon>> _consumables;
};

} // namespace UISystem
