#pragma once

#include "engine/ui/Input.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Screen.h"
#include "screens/menu/NavigationMenuController.h"
#include "tests/app/CoreLoopTest.h"
#include "ui/scroll/UISwipedPage.h"
#include "ui/windows/ServiceWindows.h"

/// Runs the client in its main menu, under a finger.
class MenuRun final : public ClientRun {
public:
    MenuRun() { Engine::Input::Reset(); }

    bool ReachMenu()
    {
        return ReachMainMenu() && Run([] { return Find<UISystem::NavigationMenuController>() != nullptr; }) && Rest();
    }
    /// Waits long enough for every page to stop, and for the first look along the road of fame.
    bool Rest()
    {
        for (int frame = 0; frame < 90; ++frame)
            World.Step(1.0f / 60.0f);
        return Run([] { return !Find<UISystem::TransparentBlockerWindowController>(); });
    }

    /// Swipes between two places, which are shares of the screen from its upper left corner. The finger may stop before
    /// it is lifted.
    void Swipe(Engine::Vector2 from, Engine::Vector2 to, int frames)
    {
        Engine::Input::BeginTouch(1, Pixel(from));
        World.Step(1.0f / 60.0f);
        for (int frame = 1; frame <= frames; ++frame) {
            Engine::Input::MoveTouch(
                1, Pixel(from + (to - from) * (static_cast<float>(frame) / static_cast<float>(frames))));
            World.Step(1.0f / 60.0f);
        }
        Engine::Input::EndTouch(1);
        World.Step(1.0f / 60.0f);
    }
    void Tap(Engine::Vector2 place) { Swipe(place, place, 1); }
    static Engine::Vector2 Pixel(Engine::Vector2 place)
    {
        const Engine::Vector2 screen = Engine::Screen::Size();
        return {place.x * screen.x, (1.0f - place.y) * screen.y};
    }
    static Engine::Vector2 TabPlace(int page) { return {(static_cast<float>(page) + 0.5f) / 5.0f, 0.96f}; }

    /// Gives the page whose tab is chosen, or -1 when there is not exactly one.
    static int ChosenTab()
    {
        int chosen = -1, count = 0;
        for (const auto& tab : Find<UISystem::NavigationMenuController>()->LocalView()->Pages)
            if (tab->Button().State() == UISystem::ButtonState::Selected) {
                chosen = tab->Index;
                ++count;
            }
        return count == 1 ? chosen : -1;
    }
    /// Counts the pages that cover the screen from edge to edge. A whole menu at rest has one.
    int PagesInPlace() const
    {
        int count = 0;
        for (const UISystem::UISwipedPage* page : World.AllBehaviours<UISystem::UISwipedPage>()) {
            const Engine::SceneObject* content = page->Owner()->FindChild("Content");
            const Engine::Rect area = Engine::Rectangle::Find(*const_cast<Engine::SceneObject*>(content))->WorldArea();
            count += std::abs(area.Center().x / area.width) < 0.01f;
        }
        return count;
    }
};
