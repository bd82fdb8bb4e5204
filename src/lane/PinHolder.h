#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/picture/Texture.h"
#include "lane/Pin.h"
#include "model/match/Replay.h"

namespace Gameplay {

/// The rack of pins. Its object stands on the head pin's spot; pins are known by their places in the pin layout.
class PinHolder final : public Engine::Behaviour {
public:
    static constexpr float USUAL_SCATTER = 0.009f;

    /// Metres that a pin may stand beside its spot, by chance: no machine sets two racks up alike, so no two throws hit
    /// alike. Who compares throws sets it to 0.
    float Scatter = USUAL_SCATTER;

    /// Makes the pins and sets up a full rack. Only the first call counts.
    void SpawnPins(int pinCount);
    /// Sets where the pins of the current layout stand, relative to the holder. It holds from the next reset on.
    void SetPinLayoutPositions(std::vector<Engine::Vector3> positions) { _pinLayoutPositions = std::move(positions); }
    bool HasPlace(int index) const { return index >= 0 && index < static_cast<int>(_pinLayoutPositions.size()); }
    /// Gives the pin's place in the world.
    Engine::Vector3 GetPinPosition(int index) const;

    /// Gives the pins in the order of the layout, or an empty list before they were made.
    const std::vector<Engine::Ref<Pin>>& GetPins() const { return _pins; }
    /// Stands the pins with these places up and puts the others away. Without a list all pins stand.
    void ResetPins(const Engine::List<int32_t>& upIndices = {});
    /// Sets up a layout, as frames name it, in the way that the player sees it: pins that still stand in their places
    /// stay there, and the others are let down. With a recorded throw's first frame all stand as that throw found them.
    void SetUpRack(std::string_view pinLayout, const Engine::List<int32_t>& upIndices = {},
                   const Shared::Messages::ReplayFrame* recorded = nullptr);

    int PinsUpCount() const;
    Engine::List<int32_t> GetPinsUpIndices() const;
    bool IsAllPinStops() const;
    /// Answers whether the pins that stand will go on standing, until somebody throws or tosses one.
    bool HasSettled() const;
    bool HaveAllFallen() const;
    /// Hides the fallen pins. They stay where they lie.
    void SweepFallen();

    /// Sets the mass of each pin in kilograms.
    void SetMass(float mass);
    /// Multiplies the mass that was set, not one that was multiplied before.
    void ApplyMassMultiplier(float multiplier);
    /// Takes the power of the slingshot: the stronger the throw, the heavier the pins.
    void ApplyThrowPower(float power);
    void FreezePins();
    /// Knocks a standing pin toward another place, with a power of 0 to 1. Gives the pin's place, or -1 when none
    /// stands.
    int TryTossPins(float tossPower);
    void SetupPinsTexture(const std::shared_ptr<Engine::Texture>& texture);

private:
    bool IsAskedFor(int index, const Engine::List<int32_t>& upIndices) const;
    /// Gives the place where a new pin for this spot comes to stand, a little beside it.
    Engine::Vector3 Beside(Engine::Vector3 spot) const;
    void PutUp(int index, bool isLeftByThrow, const Shared::Messages::ReplayFrame* recorded);
    void GiveMass(float mass);

    Engine::Ref<Pin> _pinTemplate;
    std::vector<Engine::Ref<Pin>> _pins;
    std::vector<Engine::Vector3> _pinLayoutPositions;
    float _pinMass = 0.0f;

    FIELDS(TEMPLATE(_pinTemplate))
};

} // namespace Gameplay
