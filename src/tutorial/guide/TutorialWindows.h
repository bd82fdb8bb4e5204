#pragma once

#include "core/data/TutorialStage.h"
#include "core/services/Forward.h"
#include "ui/windows/NoticeWindow.h"

namespace UISystem {

class MetaMenuHolder;

/// Leads the player through the main menu.
class MetaTutorialWindowController final : public NoticeWindow {
public:
    MetaTutorialWindowController(Client::CoreLoop::CoreServices& /*coreLoop*/, MetaMenuHolder& /*metaMenuHolder*/)
        : NoticeWindow("Tutorial")
    {
    }

    void SetTutorialStage(Tutorial::TutorialStage /*stage*/) { }
};

} // namespace UISystem
