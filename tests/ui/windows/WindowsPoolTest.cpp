#include "ui/windows/WindowsPool.h"

#include <vector>

#include "engine/base/Format.h"
#include "engine/base/Random.h"
#include "engine/scene/BehaviourRegistry.h"
#include "tests/ui/UiKitTest.h"
#include "ui/windows/BaseView.h"

using namespace UISystem;

namespace {

// A window's two classes are found by their names.
class AView : public BaseView {
public:
    FIELDS(FIELDS_OF(BaseView))
};
class BView : public BaseView {
public:
    FIELDS(FIELDS_OF(BaseView))
};
class CView : public BaseView {
public:
    FIELDS(FIELDS_OF(BaseView))
};

class TestWindow : public BaseController {
public:
    std::vector<std::string>* Calls = nullptr;
    Engine::Action<> WhenHidden;

    bool IsSeen() const { return View() && View()->Owner()->IsActive(); }

protected:
    void OnWindowWillShow() override { Note("will show"); }
    void OnWindowDidShow() override { Note("did show"); }
    void OnWindowWillHide() override { Note("will hide"); }
    void OnWindowDidHide() override
    {
        Note("did hide");
        WhenHidden();
    }

private:
    void Note(const char* call)
    {
        if (Calls)
            Calls->emplace_back(call);
    }
};
class AController final : public TestWindow { };
class BController final : public TestWindow { };
class CController final : public TestWindow { };
class StrangerController final : public TestWindow { };

class WindowsPoolTest : public UiKitTest {
protected:
    WindowsPoolTest()
    {
        World.Classes().Add<AView, BView, CView>();
        std::string paths;
        for (const char* name : {"A", "B", "C"}) {
            const std::string path = Engine::Format("Assets/{0}View.prefab", name);
            Files.Files[path] = Engine::Format("{{\"Name\": \"{0}View\", \"Canvas\": {{}}, \"{0}View\": {{}}}}", name);
            paths += Engine::Format("{0}{{\"Type\": \"{1}Controller\", \"Path\": \"{2}\"}}", paths.empty() ? "" : ",",
                                    name, path);
        }
        Files.Files["UIDataCollector"] = "{\"Pathes\": [" + paths + "]}";
    }

    std::shared_ptr<AController> A = std::make_shared<AController>();
    std::shared_ptr<BController> B = std::make_shared<BController>();
    std::shared_ptr<CController> C = std::make_shared<CController>();
    WindowsPool& Pool = WindowsPool::Instance();
};

TEST_F(WindowsPoolTest, KeepsLayersApartAndReturnsTheFocus)
{
    std::vector<std::string> calls;
    A->Calls = &calls;
    Pool.ShowWindow(A, WindowLayer::Normal);
    Pool.ShowWindow(B, WindowLayer::High);
    Pool.ShowWindow(C, WindowLayer::Normal);
    EXPECT_LT(A->Priority(), C->Priority());
    EXPECT_LT(C->Priority(), B->Priority());
    EXPECT_EQ(WindowsPool::GetLayerForPriority(B->Priority()), WindowLayer::High);
    EXPECT_EQ(Pool.FocusedWindow().Get(), C);

    A->OnFocused.Raise(*A);
    EXPECT_EQ(Pool.FocusedWindow().Get(), A);
    Pool.HideWindow(A);
    Pool.HideWindow(A);
    EXPECT_EQ(Pool.FocusedWindow().Get(), C);
    EXPECT_EQ(calls, (std::vector<std::string>{"will show", "did show", "will hide", "did hide"}));

    Pool.HideWindow(C);
    Pool.HideWindow(B);
    EXPECT_EQ(Pool.FocusedWindow().Get(), B) << "the last one keeps the focus";
}

TEST_F(WindowsPoolTest, FullScreenWindowCoversItsLayerAndThoseBelow)
{
    Pool.ShowWindow(A, WindowLayer::Default);
    Pool.ShowWindow(B, WindowLayer::High);
    C->IsFullScreen = true;
    Pool.ShowWindow(C, WindowLayer::Normal);
    EXPECT_FALSE(A->IsSeen());
    EXPECT_TRUE(A->IsActive());
    EXPECT_TRUE(B->IsSeen());
    Pool.HideWindow(C);
    EXPECT_TRUE(A->IsSeen());
}

TEST_F(WindowsPoolTest, NeverRunsOutOfPriorities)
{
    Pool.ShowWindow(A, WindowLayer::Normal);
    for (int i = 0; i < 600; ++i) {
        Pool.ShowWindow(B, WindowLayer::Normal);
        ASSERT_GT(B->Priority(), A->Priority());
        ASSERT_EQ(WindowsPool::GetLayerForPriority(B->Priority()), WindowLayer::Normal);
        Pool.HideWindow(B);
    }
}

TEST_F(WindowsPoolTest, WindowWithoutAViewChangesNothing)
{
    Pool.ShowWindow(A, WindowLayer::Normal);
    const auto stranger = std::make_shared<StrangerController>();
    Pool.ShowWindow(stranger, WindowLayer::High);
    EXPECT_FALSE(stranger->IsActive());
    EXPECT_EQ(Pool.FocusedWindow().Get(), A);
    EXPECT_NE(Log.Text().find("StrangerController"), std::string::npos);

    Files.Files["Assets/BView.prefab"] = "{\"Name\": \"BView\"}";
    Pool.ShowWindow(B, WindowLayer::High);
    EXPECT_FALSE(B->IsActive());
    EXPECT_NE(Log.Text().find("Assets/BView.prefab"), std::string::npos);
}

TEST_F(WindowsPoolTest, WindowsCloseWithTheirSceneAndOpenInTheNext)
{
    Pool.ShowWindow(A, WindowLayer::Normal);
    World.DefineScene("Next", [this](Engine::Scene& scene) { AddPanel(scene); });
    World.LoadScene("Next");
    for (int i = 0; i < 5; ++i)
        World.Step(0.1f);
    EXPECT_FALSE(A->IsActive());
    Pool.ShowWindow(A, WindowLayer::Normal);
    EXPECT_TRUE(A->IsSeen());
}

TEST_F(WindowsPoolTest, SurvivesWindowsThatOpenAndCloseEachOther)
{
    const std::shared_ptr<TestWindow> windows[] = {A, B, C};
    Engine::Random random(7);
    int depth = 0;
    const auto disturb = [&] {
        if (depth >= 3)
            return;
        ++depth;
        const auto& window = windows[random.Below(3)];
        if (random.Below(2) == 0)
            Pool.ShowWindow(window, static_cast<WindowLayer>(random.Below(5)));
        else
            Pool.HideWindow(window);
        --depth;
    };
    for (const auto& window : windows)
        window->WhenHidden = disturb;
    for (int i = 0; i < 2000; ++i)
        disturb();

    for (const auto& window : windows)
        window->WhenHidden = {};
    for (const auto& window : windows)
        Pool.HideWindow(window);
    EXPECT_EQ(Pool.GetActiveController<TestWindow>(), nullptr);
}

} // namespace
