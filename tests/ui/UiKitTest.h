#pragma once

#include <string>

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/motion/RegisterMotion.h"
#include "engine/scene/Content.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RegisterUi.h"
#include "engine/view/RegisterView.h"
#include "foundation/RegisterFoundation.h"
#include "tests/foundation/TestLog.h"
#include "ui/RegisterUiKit.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/UIRootPanel.h"

/// Gives each test a world with the game's windows and widgets, content in memory, and a scene that can show windows.
class UiKitTest : public testing::Test {
protected:
    UiKitTest()
    {
        Engine::Clock::Reset();
        Engine::RegisterMotion(World.Classes());
        Engine::RegisterUi(World.Classes());
        Engine::RegisterView(World.Classes());
        RegisterFoundation(World.Classes());
        RegisterUiKit(World.Classes());
        World.Content().SetSource(&Files);
        Panel = &AddPanel(World.ActiveScene());
    }
    ~UiKitTest() override { World.Quit(); }

    UISystem::UIRootPanel& AddPanel(Engine::Scene& scene)
    {
        Engine::SceneObject& object = World.Create("RootUIPanel", scene);
        object.AddBehaviour<Engine::Canvas>();
        return object.AddBehaviour<UISystem::UIRootPanel>();
    }

    static void Press(UISystem::UIButton& button) { button.Command().HandleClick(button); }

    TestLog Log;
    Engine::MemoryContent Files;
    Engine::World World;
    UISystem::UIRootPanel* Panel;
};
