#pragma once

#include "core/services/Forward.h"
#include "tutorial/guide/ContextTutorialHelper.h"
#include "tutorial/guide/GuidedWindow.h"

namespace UISystem {

class ItemCardView;

class ContextTutorialView final : public BaseView {
public:
    Engine::Ref<Tutorial::TutorialRectMask> TutorialRectMask;

    FIELDS(FIELD(TutorialRectMask), FIELDS_OF(BaseView))
};

/// Leads the player through the arsenal.
class ContextTutorialController final : public Tutorial::GuidedWindow<ContextTutorialView> {
public:
    Engine::Event<Tutorial::ContextTutorialStage> OnContextTutorialEnded;

    ContextTutorialController(Client::CoreLoop::CoreServices& services, MetaMenuHolder& metaMenuHolder)
        : _services(services)
        , _metaMenuHolder(metaMenuHolder)
    {
    }

    /// It must be shown already.
    void ShowContextTutorial(Tutorial::ContextTutorialStage stage);

protected:
    void OnWindowWillHide() override;

private:
    Engine::Routine RaiseAndEquipBall();
    Engine::Routine EquipGear();
    /// To the arsenal by its tab, until the page has come to rest.
    Engine::Routine GoToArsenal(Tutorial::Hint hint);
    void Track(const char* event) const;

    Client::CoreLoop::CoreServices& _services;
    MetaMenuHolder& _metaMenuHolder;
};

} // namespace UISystem
