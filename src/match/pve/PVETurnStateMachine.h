#pragma once

#include "match/turn/ThrowMachine.h"

namespace Gameplay {

class PVEGameStateMachine;

/// Leads through one throw at a tower's pins.
class PVETurnStateMachine final : public ThrowMachine {
public:
    PVETurnStateMachine(PVEGameStateMachine& match, Gameplay::PhysicSubject& physicSubject);
};

} // namespace Gameplay
