#pragma once

#include <memory>
#include <utility>

#include "engine/base/Event.h"
#include "engine/motion/Tween.h"
#include "lane/Pin.h"

namespace Gameplay {

/// The way a pin of a tower behaves in a throw, beyond standing and falling. Each decorator wraps another behaviour and
/// adds one trait: traits are given from the inside out, and taken back from the outside in.
class IPinBehaviour : public Engine::Object {
public:
    virtual ~IPinBehaviour() = default;
    virtual Gameplay::Pin& Pin() const = 0;
    virtual int PinIndex() const = 0; ///< Gives the pin's place in the pin layout.
    virtual void Prepare() = 0;
    virtual void OnStartThrow() = 0;
    virtual void OnEndThrow() = 0;
    virtual void Reset() = 0;
};

/// The behaviour of a plain pin.
class PinBehaviour final : public IPinBehaviour {
public:
    PinBehaviour(Gameplay::Pin& pin, int pinIndex)
        : _pin(pin)
        , _pinIndex(pinIndex)
    {
    }
    Gameplay::Pin& Pin() const override { return _pin; }
    int PinIndex() const override { return _pinIndex; }
    void Prepare() override { }
    void OnStartThrow() override { }
    void OnEndThrow() override { }
    void Reset() override { }

private:
    Gameplay::Pin& _pin;
    int _pinIndex;
};

class PinBehaviourDecorator : public IPinBehaviour {
public:
    explicit PinBehaviourDecorator(std::unique_ptr<IPinBehaviour> behaviour)
        : _behaviour(std::move(behaviour))
    {
    }
    Gameplay::Pin& Pin() const override { return _behaviour->Pin(); }
    int PinIndex() const override { return _behaviour->PinIndex(); }
    void Prepare() override;
    void OnStartThrow() override { _behaviour->OnStartThrow(); }
    void OnEndThrow() override { _behaviour->OnEndThrow(); }
    /// Call this as often as `Prepare`.
    void Reset() override;

protected:
    virtual void PrepareBehaviour() { _behaviour->Prepare(); }
    virtual void ResetBehaviour() { _behaviour->Reset(); }

private:
    std::unique_ptr<IPinBehaviour> _behaviour;
    int _applyCount = 0;
};

class PinBehaviourDecoratorScale final : public PinBehaviourDecorator {
public:
    PinBehaviourDecoratorScale(std::unique_ptr<IPinBehaviour> behaviour, float sizeScale)
        : PinBehaviourDecorator(std::move(behaviour))
        , _pinScale(sizeScale)
    {
    }

private:
    void PrepareBehaviour() override;
    void ResetBehaviour() override;

    float _pinScale;
};

class PinBehaviourDecoratorMass final : public PinBehaviourDecorator {
public:
    PinBehaviourDecoratorMass(std::unique_ptr<IPinBehaviour> behaviour, float massScale, float centerOfMassScale)
        : PinBehaviourDecorator(std::move(behaviour))
        , _pinMassScale(massScale)
        , _centerOfMassScale(centerOfMassScale)
    {
    }

private:
    void PrepareBehaviour() override;
    void ResetBehaviour() override;

    float _pinMassScale;
    float _centerOfMassScale;
    Engine::Vector3 _initialCenterOfMass;
};

/// Makes a pin solid and a ghost by turns: a ghost holds still, and the ball goes through it.
class PinBehaviourDecoratorFlash final : public PinBehaviourDecorator {
public:
    /// Tells the pin's place, and whether it is solid now.
    Engine::Event<int, bool> OnStateChanged;

    PinBehaviourDecoratorFlash(std::unique_ptr<IPinBehaviour> behaviour, float flashInterval)
        : PinBehaviourDecorator(std::move(behaviour))
        , _flashInterval(flashInterval)
    {
    }
    ~PinBehaviourDecoratorFlash() override;

    void OnStartThrow() override;
    void OnEndThrow() override;

private:
    void PrepareBehaviour() override;
    void ResetBehaviour() override;
    void EnableCollision();
    void DisableCollision();
    float Alpha() const;
    void SetAlpha(float alpha);

    float _flashInterval; ///< seconds
    std::shared_ptr<Engine::Material> _matInitialShared;
    std::shared_ptr<Engine::Material> _matFlash;
    std::shared_ptr<Engine::Timeline> _flashSequence;
};

} // namespace Gameplay
