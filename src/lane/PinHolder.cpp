#include "lane/PinHolder.h"

#include <algorithm>

#include "core/data/GameParameters.h"
#include "engine/base/Random.h"
#include "foundation/utilities/MathExtensions.h"
#include "match_rules/PinLayoutHelper.h"

namespace Gameplay {

using Engine::Vector3;
using MathExtensions::MathExtensionMethods;

void PinHolder::SpawnPins(int pinCount)
{
    if (!_pins.empty())
        return;
    if (_pinLayoutPositions.empty())
        _pinLayoutPositions = PinLayoutHelper::GetDefaultPinLayoutPositions();
    const std::vector<Vector3> positions = PinLayoutHelper::GetDefaultPinLayoutPositions();
    for (int i = 0; i < pinCount; ++i) {
        Pin& pin = Instantiate(*_pinTemplate, Owner());
        const auto place = static_cast<size_t>(i);
        if (place < positions.size())
            pin.ResetToPosition(Beside(positions[place]));
        else
            pin.Sleep();
        _pins.push_back(pin);
    }
}

Vector3 PinHolder::GetPinPosition(int index) const
{
    return Owner()->Position() + _pinLayoutPositions.at(static_cast<size_t>(index));
}

bool PinHolder::IsAskedFor(int index, const Engine::List<int32_t>& upIndices) const
{
    return HasPlace(index) && (upIndices.IsAbsent() || upIndices.Contains(index));
}

Vector3 PinHolder::Beside(Vector3 spot) const
{
    Engine::Random& random = Engine::Random::Shared();
    return spot + Vector3{random.Range(-Scatter, Scatter), 0.0f, random.Range(-Scatter, Scatter)};
}

void PinHolder::ResetPins(const Engine::List<int32_t>& upIndices)
{
    for (int i = 0; i < static_cast<int>(_pins.size()); ++i) {
        Pin& pin = *_pins[static_cast<size_t>(i)];
        if (IsAskedFor(i, upIndices))
            pin.ResetToPosition(Beside(_pinLayoutPositions[static_cast<size_t>(i)]));
        else
            pin.Sleep();
    }
}

void PinHolder::SetUpRack(std::string_view pinLayout, const Engine::List<int32_t>& upIndices,
                          const Shared::Messages::ReplayFrame* recorded)
{
    std::vector<Vector3> layout = PinLayoutHelper::GetPinLayoutPositions(pinLayout);
    bool isLeftByThrow = layout == _pinLayoutPositions;
    SetPinLayoutPositions(std::move(layout));
    const int count = static_cast<int>(_pins.size());
    for (int i = 0; i < count; ++i)
        isLeftByThrow = isLeftByThrow && (!IsAskedFor(i, upIndices) || _pins[static_cast<size_t>(i)]->IsUp());
    for (int i = 0; i < count; ++i)
        if (IsAskedFor(i, upIndices))
            PutUp(i, isLeftByThrow, recorded);
        else
            _pins[static_cast<size_t>(i)]->Sleep();
}

void PinHolder::PutUp(int index, bool isLeftByThrow, const Shared::Messages::ReplayFrame* recorded)
{
    constexpr float SHIFTED = 0.1f; ///< In metres. What comes from farther away is another pin.
    Pin& pin = *_pins[static_cast<size_t>(index)];
    const Vector3 spot = _pinLayoutPositions[static_cast<size_t>(index)];
    const Vector3 stoodAt = pin.Owner()->LocalPosition();
    const Vector3 seenAt = pin.GetRenderer().Owner()->Position();
    const bool stood = pin.IsUp();
    const auto* sample =
        recorded ? recorded->GetPositionDataForObjectType(static_cast<Replayer::ReplayObjectType>(index)) : nullptr;
    if (sample)
        pin.ResetToPosition(MathExtensionMethods::FloatArrayToVector(sample->Position.Items()) - Owner()->Position(),
                            MathExtensionMethods::FloatArrayToQuaternion(sample->Rotation.Items()));
    else if (stood && (isLeftByThrow || (stoodAt - spot).Length() < 2.0f * Scatter))
        pin.ResetToPosition(stoodAt, Engine::Quaternion::FromAxis(Vector3::UP, pin.Owner()->Rotation().Euler().y));
    else
        pin.ResetToPosition(Beside(spot));

    if (stood && (seenAt - pin.Owner()->Position()).Length() < SHIFTED)
        pin.ShowComingFrom(seenAt);
    else
        pin.ShowLetDown();
}

int PinHolder::PinsUpCount() const
{
    return static_cast<int>(std::ranges::count_if(_pins, [](const auto& pin) { return pin->IsUp(); }));
}

Engine::List<int32_t> PinHolder::GetPinsUpIndices() const
{
    Engine::List<int32_t> up = Engine::EMPTY;
    for (size_t i = 0; i < _pins.size(); ++i)
        if (_pins[i]->IsUp())
            up.push_back(static_cast<int32_t>(i));
    return up;
}

bool PinHolder::IsAllPinStops() const
{
    return std::ranges::none_of(_pins, [](const auto& pin) { return pin->IsMoving(); });
}

bool PinHolder::HasSettled() const
{
    return PinsUpCount() == 0 || std::ranges::none_of(_pins, [](const auto& pin) { return pin->IsInPlay(); });
}

bool PinHolder::HaveAllFallen() const
{
    return std::ranges::all_of(_pins, [](const auto& pin) { return pin->HasFallen(); });
}

void PinHolder::SweepFallen()
{
    for (const auto& pin : _pins)
        if (!pin->IsSleeping() && pin->HasFallen())
            pin->ShowSweptAway();
}

void PinHolder::SetMass(float mass)
{
    _pinMass = mass;
    GiveMass(mass);
}

void PinHolder::ApplyMassMultiplier(float multiplier) { GiveMass(_pinMass * multiplier); }

void PinHolder::ApplyThrowPower(float power)
{
    const Client::GameParameters& parameters = Client::GameParameters::Default();
    const float powers[] = {0.0f, 1.0f, parameters.AimOverpowerMaxMultiplier};
    const float multipliers[] = {parameters.AimMinPinWeightMultiplier, parameters.AimMaxNormalPinWeightMultiplier,
                                 parameters.AimMaxOverpowerPinWeightMultiplier};
    ApplyMassMultiplier(MathExtensionMethods::MapValue(power, powers, multipliers));
}

void PinHolder::GiveMass(float mass)
{
    for (const auto& pin : _pins)
        pin->SetMass(mass);
}

void PinHolder::FreezePins()
{
    for (const auto& pin : _pins)
        pin->SwitchKinematic(true);
}

int PinHolder::TryTossPins(float tossPower)
{
    const Engine::List<int32_t> standing = GetPinsUpIndices();
    if (standing.empty())
        return -1;
    Engine::Random& random = Engine::Random::Shared();
    const int tossed = random.Pick(standing);
    const int places = static_cast<int>(_pinLayoutPositions.size());
    int aimedAt = random.Below(places);
    if (aimedAt == tossed)
        aimedAt = std::max(aimedAt - 1, 0);

    const Vector3 way = aimedAt == tossed ? Vector3::FORWARD : GetPinPosition(tossed) - GetPinPosition(aimedAt);
    const float rise = 15.0f + 30.0f * tossPower;
    const Vector3 direction = Engine::Quaternion::FromAxis(Cross(way, Vector3::UP).Normalized(), rise) * way;
    Pin& pin = *_pins[static_cast<size_t>(tossed)];
    constexpr float FORCE = 150.0f;
    pin.TossPin(direction.Normalized() * (tossPower * FORCE * pin.Mass()));
    return tossed;
}

void PinHolder::SetupPinsTexture(const std::shared_ptr<Engine::Texture>& texture)
{
    if (_pins.empty())
        return;
    const auto shared = _pins.front()->GetRenderer().SharedMaterial();
    const auto material = shared ? shared->Instance() : std::make_shared<Engine::Material>("Lit");
    material->SetTexture(Engine::Material::MAIN_TEXTURE, texture);
    for (const auto& pin : _pins)
        pin->GetRenderer().SetSharedMaterial(material);
}

} // namespace Gameplay
