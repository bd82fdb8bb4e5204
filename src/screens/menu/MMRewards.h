#pragma once

#include <memory>

#include "core/services/Forward.h"
#include "engine/scene/Fields.h"
#include "ui/widgets/SmallWidgets.h"

namespace Engine {
class Image;
class Label;
} // namespace Engine

namespace UISystem {

class UIButton;
class UIProgressBarView;

/// The season pass on the home page. It shows how far the player has come in it, or that a reward waits there.
class MMRewards final : public Engine::Behaviour {
public:
    /// The page that a tap leads to. Analytics hear these names.
    enum class QuestButtonState { Default, SeasonPassReward };

    Engine::Ref<UIButton> ClaimButton;

    QuestButtonState QuestBtnState() const { return _questBtnState; }

    void Setup(const Client::QuestModule& questModule, const Client::EntityTemplatesHolder& templateHolder);
    /// Shows the season's state. Without a season the widget is not seen.
    void UpdateRewardButton();

    FIELDS(FIELD(ClaimButton), FIELD(_seasonPassBar), FIELD(_highlight), FIELD(_objShineHolder), FIELD(_sponsorHSV),
           FIELD(_seasonPassLvlLabel), FIELD(_barObj), FIELD(_pattern))

private:
    void SetupRewardPointBar();

    Engine::Ref<UIProgressBarView> _seasonPassBar;
    Engine::Ref<Engine::SceneObject> _highlight;
    Engine::Ref<UIShinyTransparent> _objShineHolder;
    Engine::Ref<UIHsvModifierUpdated> _sponsorHSV;
    Engine::Ref<Engine::Label> _seasonPassLvlLabel;
    Engine::Ref<Engine::SceneObject> _barObj;
    Engine::Ref<Engine::Image> _pattern;

    QuestButtonState _questBtnState = QuestButtonState::Default;
    const Client::QuestModule* _questModule = nullptr;
    const Client::EntityTemplatesHolder* _templateHolder = nullptr;
};

} // namespace UISystem
