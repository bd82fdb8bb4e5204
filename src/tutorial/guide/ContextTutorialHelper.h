#pragma once

#include <cstdint>
#include <string>

#include "core/data/VocabularyKeys.h"
#include "core/services/Forward.h"
#include "engine/base/Event.h"
#include "engine/base/Format.h"

namespace UISystem {
class MetaMenuHolder;
}

namespace Tutorial {

/// Short lessons for the first time that something in the menu makes sense. There are none.
class ContextTutorialHelper final : public Engine::Object {
public:
    static constexpr int TUTORIALS[] = {1, 2};
    static constexpr int32_t LAST_STAGE = 3; ///< the lesson is over
    /// Of the stored setting that holds a lesson's stage.
    static std::string CurrentStageKey(int tutorial)
    {
        return Engine::Format(Client::Vocabulary::CONTEXT_TUTORIAL_CURRENT_STAGE_FORMAT, tutorial);
    }

    Engine::Event<> OnContextTutorialStageEnded;

    ContextTutorialHelper(Client::CoreLoop::CoreServices& /*services*/, UISystem::MetaMenuHolder& /*metaMenuHolder*/) {
    }

    /// Whether a lesson began.
    bool TryShowContextTutorial() { return false; }
    void Clear() { }
};

} // namespace Tutorial
