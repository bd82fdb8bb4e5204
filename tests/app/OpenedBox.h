#pragma once

#include <set>

#include "core/data/EntityTemplatesHolder.h"
#include "engine/ui/CanvasGroup.h"
#include "model/entities/Entities.h"
#include "screens/arsenal/ItemCardView.h"
#include "screens/arsenal/chests/ChestOpenCards.h"
#include "screens/arsenal/chests/ChestOpenWindow.h"
#include "tests/app/CoreLoopTest.h"

/// Watches a box that comes, is left alone for a while, and is then tapped until it is gone.
class OpenedBox final {
public:
    using Reward = std::shared_ptr<Shared::Messages::Entities::ChestItem>;

    /// Compares the things that are seen with those that the server gave. It ends with a fatal failure when the box
    /// cannot be opened.
    static void Watch(ClientRun& run, const Reward& reward)
    {
        ASSERT_TRUE(run.Run([] { return ClientRun::Find<Window>() != nullptr; })) << "no box came";
        ASSERT_TRUE(reward);
        for (int second = 0; second < 3; ++second) {
            run.Frames(20);
            EXPECT_EQ(SeenThings(), Things()) << "closed until it is tapped";
            EXPECT_FALSE(ClientRun::FindButton<Window>("BtnClose"));
        }
        ASSERT_TRUE(run.Run([] {
            if (Engine::Button* next = ClientRun::FindButton<Window>("BtnNext"))
                next->Clicked.Raise();
            return ClientRun::FindButton<Window>("BtnClose") != nullptr;
        }));
        run.Frames(20);
        EXPECT_EQ(SeenThings(), ThingsOf(*reward, run.Machine->TemplateHolder()));
        ASSERT_TRUE(run.Press<Window>("BtnClose"));
        ASSERT_TRUE(run.Run([] { return ClientRun::Find<Window>() == nullptr; }));
    }

private:
    using Window = UISystem::ChestOpenWindowController;
    using Things = std::multiset<std::string>; ///< The ids of the items, and "" for each tile.

    static bool IsSeen(const Engine::SceneObject& object)
    {
        for (const Engine::SceneObject* above = &object; above; above = above->Parent()) {
            const auto* group = above->FindBehaviour<Engine::CanvasGroup>();
            if ((group && group->Alpha() < 0.01f) || above->LocalScale().x < 0.01f)
                return false;
        }
        return object.IsActive();
    }
    static Things SeenThings()
    {
        Things things;
        const Engine::SceneObject& all = *ClientRun::Find<Window>()->LocalView()->Cards->Owner();
        for (const auto* card : all.AllOnDescendants<UISystem::ChestOpenItemCard>())
            if (IsSeen(*card->Owner()))
                things.insert(card->isShopChell ? "" : card->ItemCardView->ItemId().Str());
        return things;
    }
    static Things ThingsOf(const Shared::Messages::Entities::ChestItem& reward,
                           const Client::EntityTemplatesHolder& templates)
    {
        using enum Shared::Messages::Entities::EntityType;
        Things things;
        for (const auto& [id, count] : reward.Items)
            things.insert(templates.GetTemplateById(id)->Type >= ConsumableBoosterPack ? "" : id.Str());
        for (const auto amount : {reward.Silver, reward.Gold})
            if (amount > 0)
                things.insert("");
        return things;
    }
};
