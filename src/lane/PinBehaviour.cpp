#include "lane/PinBehaviour.h"

#include "engine/base/Clock.h"

namespace Gameplay {

void PinBehaviourDecorator::Prepare()
{
    ++_applyCount;
    PrepareBehaviour();
}

void PinBehaviourDecorator::Reset()
{
    for (; _applyCount > 0; --_applyCount)
        ResetBehaviour();
}

// --- Size

void PinBehaviourDecoratorScale::PrepareBehaviour()
{
    PinBehaviourDecorator::PrepareBehaviour();
    Engine::SceneObject& pin = *Pin().Owner();
    pin.SetLocalScale(pin.LocalScale() * _pinScale);
}

void PinBehaviourDecoratorScale::ResetBehaviour()
{
    Engine::SceneObject& pin = *Pin().Owner();
    pin.SetLocalScale(pin.LocalScale() / _pinScale);
    PinBehaviourDecorator::ResetBehaviour();
}

// --- Mass

void PinBehaviourDecoratorMass::PrepareBehaviour()
{
    PinBehaviourDecorator::PrepareBehaviour();
    _initialCenterOfMass = Pin().CenterOfMass();
    Pin().SetMassFactor(_pinMassScale);
    Pin().SetCenterOfMass(_initialCenterOfMass * _centerOfMassScale);
}

void PinBehaviourDecoratorMass::ResetBehaviour()
{
    Pin().SetMassFactor(1.0f);
    Pin().SetCenterOfMass(_initialCenterOfMass);
    PinBehaviourDecorator::ResetBehaviour();
}

// --- Flashing

PinBehaviourDecoratorFlash::~PinBehaviourDecoratorFlash()
{
    if (_flashSequence)
        _flashSequence->Kill();
}

void PinBehaviourDecoratorFlash::PrepareBehaviour()
{
    PinBehaviourDecorator::PrepareBehaviour();
    Engine::Renderer& renderer = Pin().GetRenderer();
    _matInitialShared = renderer.SharedMaterial();
    _matFlash = std::make_shared<Engine::Material>("Lit");
    if (_matInitialShared)
        _matFlash->SetTexture(Engine::Material::MAIN_TEXTURE, _matInitialShared->Texture());
    SetAlpha(1.0f);
    _matFlash->SetFloat("_Metallic", 0.0f);
    _matFlash->SetFloat("_Glossiness", 0.93f);
    _matFlash->SetFloat("_FresnelExp", 3.0f);
    renderer.SetSharedMaterial(_matFlash);

    constexpr float GHOST_ALPHA = 0.5f;
    const float frame = Engine::Clock::DeltaTime();
    const auto fade = [&](float alpha) {
        return Engine::ChangeTo<float>({*this, &PinBehaviourDecoratorFlash::Alpha},
                                       {*this, &PinBehaviourDecoratorFlash::SetAlpha}, alpha, frame);
    };
    _flashSequence = Engine::Timeline::Make();
    _flashSequence->AppendCall({*this, &PinBehaviourDecoratorFlash::EnableCollision})
        .Append(fade(1.0f))
        .AppendWait(_flashInterval)
        .AppendCall({*this, &PinBehaviourDecoratorFlash::DisableCollision})
        .Append(fade(GHOST_ALPHA))
        .AppendWait(_flashInterval)
        .SetLoops(-1)
        .SetOwner(*Pin().Owner());
    _flashSequence->Pause();
}

void PinBehaviourDecoratorFlash::OnStartThrow()
{
    PinBehaviourDecorator::OnStartThrow();
    _flashSequence->Restart();
}

void PinBehaviourDecoratorFlash::OnEndThrow()
{
    PinBehaviourDecorator::OnEndThrow();
    _flashSequence->Pause();
}

void PinBehaviourDecoratorFlash::ResetBehaviour()
{
    _flashSequence->Rewind();
    _flashSequence->Kill();
    Pin().GetRenderer().SetSharedMaterial(_matInitialShared);
    EnableCollision();
    PinBehaviourDecorator::ResetBehaviour();
}

void PinBehaviourDecoratorFlash::EnableCollision()
{
    Pin().SwitchTrigger(false);
    Pin().SwitchKinematic(false);
    OnStateChanged.Raise(PinIndex(), true);
}

void PinBehaviourDecoratorFlash::DisableCollision()
{
    Pin().SwitchKinematic(true);
    Pin().SwitchTrigger(true);
    OnStateChanged.Raise(PinIndex(), false);
}

float PinBehaviourDecoratorFlash::Alpha() const { return _matFlash->Color().a; }

void PinBehaviourDecoratorFlash::SetAlpha(float alpha)
{
    // The colour tells these pins from the others also while they are solid.
    const Engine::Color ice = Engine::Color::FromBytes(124, 235, 255);
    _matFlash->SetColor(Engine::Material::MAIN_COLOR, ice.WithAlpha(alpha));
}

} // namespace Gameplay
