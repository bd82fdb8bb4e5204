#pragma once

#include "engine/base/Text.h"
#include "engine/scene/Behaviour.h"
#include "foundation/BindType.h"

/// A crash reporter would learn here who plays. This client has none.
class CrashlyticIntegration final : public Engine::Behaviour {
public:
    void InitScope(const IReadOnlyBindType<Engine::Text>& /*playerId*/) { }
};
