#pragma once

#include <memory>
#include <string_view>

#include "engine/base/Event.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Fields.h"

namespace Engine {
class Graphic;
class Label;
} // namespace Engine

namespace UISystem {

/// A popup with a piece of news that comes down on the home page, rests there and sinks away. Its object is switched on
/// for that.
class MMJournalPopup final : public Engine::Behaviour {
public:
    Engine::Event<> OnHide; ///< The popup is gone.

    void Show(std::string_view message);

    FIELDS(FIELD(_lblTitle), FIELD(_imgBack))

private:
    void Hide();

    Engine::Ref<Engine::Label> _lblTitle;
    Engine::Ref<Engine::Graphic> _imgBack;
    std::shared_ptr<Engine::Timeline> _animationSequence;
};

} // namespace UISystem
