#pragma once

#include <memory>
#include <vector>

#include "engine/base/List.h"
#include "engine/base/Subscriptions.h"
#include "lane/PinBehaviour.h"
#include "lane/PinHolder.h"
#include "model/match/PinLayouts.h"

namespace Gameplay {

/// Gives the pins of a tower their traits for one throw: small, big and flashing ones.
class PinBehaviourModule final : public Engine::Object {
public:
    using PinType = Shared::Messages::Configs::PinType;

    static constexpr float SMALL_PIN_SIZE_SCALE = 0.775f;
    static constexpr float SMALL_PIN_MASS_SCALE = 0.4f;
    static constexpr float BIG_PIN_SIZE_SCALE = 1.4f;
    static constexpr float BIG_PIN_MASS_SCALE = 1.6f;
    static constexpr float FLASH_PIN_DURATION = 3.0f;

    /// Tells during a throw the pin's place in the layout, and whether it is solid now.
    Engine::Event<int, bool> OnPinFlashStateChanged;

    explicit PinBehaviourModule(PinHolder& pinHolder)
        : _pinHolder(pinHolder)
    {
    }

    /// Takes the types by the pins' places; a pin without a type is a plain one. `Reset` comes before the next call.
    void Prepare(const Engine::List<PinType>& pinTypes);
    void OnStartThrow();
    void OnEndThrow();
    void Reset();

private:
    std::unique_ptr<IPinBehaviour> MakeBehaviour(Pin& pin, int index, PinType type);

    PinHolder& _pinHolder;
    std::vector<std::unique_ptr<IPinBehaviour>> _behaviours;
    std::vector<PinBehaviourDecoratorFlash*> _flashBehaviours; ///< The flashing pins among the behaviours.
    Engine::Subscriptions _flashes;
};

} // namespace Gameplay
