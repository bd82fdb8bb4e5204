#include "lane/PinBehaviourModule.h"

namespace Gameplay {

void PinBehaviourModule::Prepare(const Engine::List<PinType>& pinTypes)
{
    _flashes.Clear();
    _flashBehaviours.clear();
    _behaviours.clear();
    const auto& pins = _pinHolder.GetPins();
    for (size_t i = 0; i < pins.size(); ++i) {
        if (pins[i]->IsSleeping())
            continue;
        const PinType type = i < pinTypes.size() ? pinTypes[i] : PinType::StandartPin;
        _behaviours.push_back(MakeBehaviour(*pins[i], static_cast<int>(i), type));
        _behaviours.back()->Prepare();
    }
}

std::unique_ptr<IPinBehaviour> PinBehaviourModule::MakeBehaviour(Pin& pin, int index, PinType type)
{
    std::unique_ptr<IPinBehaviour> behaviour = std::make_unique<PinBehaviour>(pin, index);
    const auto resize = [&](float size, float mass) {
        behaviour = std::make_unique<PinBehaviourDecoratorScale>(std::move(behaviour), size);
        behaviour = std::make_unique<PinBehaviourDecoratorMass>(std::move(behaviour), mass, size);
    };
    if (type == PinType::SmallPin || type == PinType::SmallFlashPin)
        resize(SMALL_PIN_SIZE_SCALE, SMALL_PIN_MASS_SCALE);
    if (type == PinType::BigPin || type == PinType::BigFlashPin)
        resize(BIG_PIN_SIZE_SCALE, BIG_PIN_MASS_SCALE);
    if (type == PinType::StandartFlashPin || type == PinType::SmallFlashPin || type == PinType::BigFlashPin) {
        auto flash = std::make_unique<PinBehaviourDecoratorFlash>(std::move(behaviour), FLASH_PIN_DURATION);
        _flashBehaviours.push_back(flash.get());
        behaviour = std::move(flash);
    }
    return behaviour;
}

void PinBehaviourModule::OnStartThrow()
{
    for (const auto& behaviour : _behaviours)
        behaviour->OnStartThrow();
    for (PinBehaviourDecoratorFlash* flash : _flashBehaviours)
        _flashes.Add(flash->OnStateChanged,
                     [this](int pin, bool isSolid) { OnPinFlashStateChanged.Raise(pin, isSolid); });
}

void PinBehaviourModule::OnEndThrow()
{
    for (const auto& behaviour : _behaviours)
        behaviour->OnEndThrow();
    _flashes.Clear();
}

void PinBehaviourModule::Reset()
{
    for (const auto& behaviour : _behaviours)
        behaviour->Reset();
    _flashes.Clear();
    _flashBehaviours.clear();
    _behaviours.clear();
}

} // namespace Gameplay
