/*
 * Shows and hides windows through the pool and checks their layers, focus, callbacks, views and
 * the lifetime of their controllers. The fixture writes a template for each of four views and a
 * list that ties each controller's name to its template, all in the test's own files. TestWindow
 * records the four calls a controller gets and can run an action inside each, which lets tests
 * open or close windows in the middle of opening or closing others. The last tests turn to the
 * screen: which part of it is safe, and how a window's parts move to stay within that.
 */
#include "ui/windows/WindowsPool.h"

#include <algorithm>
#include <vector>

#include "engine/base/Format.h"
#include "engine/base/Random.h"
#include "engine/device/Device.h"
#include "engine/motion/Tween.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/scene/ObjectFile.h"
#include "engine/ui/Label.h"
#include "engine/ui/Screen.h"
#include "engine/ui/UserInterface.h"
#include "tests/ui/UiKitTest.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/BaseView.h"
#include "ui/windows/CanvasHelper.h"

using namespace UISystem;

namespace {

// The pool finds a window's two classes by their names.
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
// The only view here with parts. BtnClose and LblTitle must be found in the template, while a
// missing LblHint is not reported.
class DView : public BaseView {
public:
    Engine::Ref<UIButton> BtnClose;
    Engine::Ref<Engine::Label> LblTitle, LblHint;

    FIELDS(FIELDS_OF(BaseView), FIELD(BtnClose), FIELD(LblTitle), OPTIONAL(LblHint))
};

// Stands in for a real controller. A test sets Calls or WhenTold only if it needs them, so Note
// has to work with either one unset.
class TestWindow : public BaseController {
public:
    std::vector<std::string>* Calls = nullptr;
    Engine::Action<> WhenTold; ///< This action runs in each of the calls.

    // Being active is a matter of the controller, being seen one of its view: a covered window is
    // active but not seen.
    bool IsSeen() const { return View() && View()->Owner()->IsActive(); }
    // The handler is kept among the controller's own subscriptions, so that it can be dropped
    // without the test's help when the window is shown again.
    void ListenTo(Engine::Event<>& event, Engine::Action<> handler) { _subscriptions.Add(event, std::move(handler)); }

protected:
    void OnWindowWillShow() override { Note("will show"); }
    void OnWindowDidShow() override { Note("did show"); }
    void OnWindowWillHide() override { Note("will hide"); }
    void OnWindowDidHide() override { Note("did hide"); }

private:
    void Note(const char* call)
    {
        // The call is noted before the action runs, so the action can read calls.back() to learn
        // which call it is in.
        if (Calls)
            Calls->emplace_back(call);
        const Engine::Action<> told = WhenTold; // The action may be another one afterwards.
        told();
    }
};
class AController final : public TestWindow { };
class BController final : public TestWindow { };
class CController final : public TestWindow { };
class DController final : public TestWindow { };
class StrangerController final : public TestWindow { };

class WindowsPoolTest : public UiKitTest {
protected:
    WindowsPoolTest()
    {
        // The view classes must be known by name before a template that mentions them is read.
        World.Classes().Add<AView, BView, CView, DView>();
        std::string paths;
        for (const char* name : {"A", "B", "C", "D"}) {
            const std::string path = Engine::Format("Assets/{0}View.prefab", name);
            Files.Files[path] = Engine::Format(R"({{"Name": "{0}View", "Canvas": {{}}, "{0}View": {{}},
                    "Children": [{{"Name": "Panel", "Image": {{}}, "UIWindowAnimator": {{}}}}]}})",
                                               name);
            // Doubled braces stand for single ones. For "A" this appends {"Type": "AController",
            // "Path": "Assets/AView.prefab"}, and a comma goes in front of every entry but the
            // first. StrangerController is left out of the list on purpose of its test.
            paths += Engine::Format("{0}{{\"Type\": \"{1}Controller\", \"Path\": \"{2}\"}}", paths.empty() ? "" : ",",
                                    name, path);
        }
        Files.Files["UIDataCollector"] = "{\"Pathes\": [" + paths + "]}";
    }

    // Windows are handed to the pool as shared pointers. These members are one of the two shares
    // that the test of open and close across scenes subtracts from each use count.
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
    // Focus goes to the window shown last, even though B lies above it in a higher layer.
    EXPECT_EQ(Pool.FocusedWindow().Get(), C);

    A->OnFocused.Raise(*A);
    EXPECT_EQ(Pool.FocusedWindow().Get(), A);
    Pool.HideWindow(A);
    // Hiding a hidden window does nothing: the calls below hold just one "will hide" and one "did
    // hide".
    Pool.HideWindow(A);
    // The focus returns to C, which had it before A, and not to B, which has the highest priority.
    EXPECT_EQ(Pool.FocusedWindow().Get(), C);
    EXPECT_EQ(calls, (std::vector<std::string>{"will show", "did show", "will hide", "did hide"}));

    Pool.HideWindow(C);
    Pool.HideWindow(B);
    EXPECT_EQ(Pool.FocusedWindow().Get(), B) << "the last one keeps the focus";
}

TEST_F(WindowsPoolTest, ShownAgainItMovesToTheTopAndListensOnce)
{
    int heard = 0;
    Engine::Event<> server;
    std::vector<std::string> calls;
    A->Calls = &calls;
    // Subscribes anew at each "did show". With three shows, heard would become 3 if the
    // subscriptions of earlier shows were not dropped.
    A->WhenTold = [&] {
        if (calls.back() == "did show")
            A->ListenTo(server, [&heard] { ++heard; });
    };
    Pool.ShowWindow(A, WindowLayer::Normal);
    Pool.ShowWindow(B, WindowLayer::Normal);
    Pool.ShowWindow(A, WindowLayer::Normal);
    // A is already on top here, yet showing it again still counts as a show and raises "did show"
    // a third time.
    Pool.ShowWindow(A, WindowLayer::Normal);
    EXPECT_GT(A->Priority(), B->Priority());
    server.Raise();
    EXPECT_EQ(heard, 1);
    EXPECT_EQ(std::ranges::count(calls, "did show"), 3);

    Pool.HideWindow(A);
    EXPECT_FALSE(A->IsActive());
    EXPECT_EQ(Pool.GetActiveController<AController>(), nullptr);
    EXPECT_EQ(Pool.FocusedWindow().Get(), B);
}

TEST_F(WindowsPoolTest, AWindowMayCloseWhileItOpens)
{
    Pool.ShowWindow(A, WindowLayer::Normal);
    // This event comes after "will show" and before "did show". Hiding B inside it must cut the
    // opening short, so "did show" never comes, and A gets the focus back.
    B->OnWindowShow.Add([this](BaseController&) { Pool.HideWindow(B); });
    std::vector<std::string> calls;
    B->Calls = &calls;
    Pool.ShowWindow(B, WindowLayer::Normal);
    EXPECT_EQ(calls, (std::vector<std::string>{"will show", "will hide", "did hide"}));
    EXPECT_EQ(Pool.GetActiveController<BController>(), nullptr);
    EXPECT_EQ(Pool.FocusedWindow().Get(), A);
}

TEST_F(WindowsPoolTest, AWindowThatATweenOpensIsNotSeenBeforeItFadesIn)
{
    // The tween changes nothing; it only serves to call ShowWindow from within a step of the
    // world, when part of that frame's work may already be done.
    Engine::ChangeTo<float>(
        {}, [](float) {}, 1.0f, 0.1f)
        ->From(0.0f)
        .OnCompleted([this] { Pool.ShowWindow(A, WindowLayer::Normal); });
    // Only windows put anything on the screen in this test, so an empty list of items means that A
    // is not drawn.
    const auto isDrawn = [] { return !Engine::UserInterface::Current().Draw().Items.empty(); };
    while (!A->IsActive())
        World.Step(0.05f);
    // This is the frame in which A opened. If it were drawn now, it would flash up once before its
    // fade begins.
    EXPECT_FALSE(isDrawn());
    World.Step(0.05f);
    World.Step(0.05f);
    EXPECT_TRUE(isDrawn());
}

TEST_F(WindowsPoolTest, FullScreenWindowCoversItsLayerAndThoseBelow)
{
    Pool.ShowWindow(A, WindowLayer::Default);
    Pool.ShowWindow(B, WindowLayer::High);
    // Set before the window is shown. C then hides the view of A in the lower Default layer but
    // leaves B in High alone, and A stays active so that it can come back when C closes.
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
    // A stays open, so the layer is never empty and its priorities cannot simply start over. B
    // must get a place above A 600 times without leaving the range of Normal.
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
    // No entry in the list names this controller, so the pool finds no template for it. It must
    // log the name and leave the focus with A.
    const auto stranger = std::make_shared<StrangerController>();
    Pool.ShowWindow(stranger, WindowLayer::High);
    EXPECT_FALSE(stranger->IsActive());
    EXPECT_EQ(Pool.FocusedWindow().Get(), A);
    EXPECT_NE(Log.Text().find("StrangerController"), std::string::npos);

    // Well-formed, but with neither a canvas nor a BView. The change still takes effect because
    // B's template has not been read when A was shown.
    Files.Files["Assets/BView.prefab"] = "{\"Name\": \"BView\"}";
    Pool.ShowWindow(B, WindowLayer::High);
    EXPECT_FALSE(B->IsActive());
    EXPECT_NE(Log.Text().find("Assets/BView.prefab"), std::string::npos);
}

TEST_F(WindowsPoolTest, OpensWindowsWhoseTemplatesAreMissingDamagedOrLackParts)
{
    // Four kinds of damage: no file, a file that breaks off, a field that names an object that is
    // not there, and a required part that is missing. Each window must open all the same.
    Files.Files.erase("Assets/AView.prefab");
    Files.Files["Assets/BView.prefab"] = R"({"Name": "BView", "Canvas": {}, "BView": {)";
    Files.Files["Assets/CView.prefab"] = R"({"Name": "CView", "Canvas": {}, "CView": {"ViewBound": "Nowhere"}})";
    Files.Files["Assets/DView.prefab"] =
        R"({"Name": "DView", "Canvas": {}, "DView": {}, "Children": [{"Name": "LblTitle", "Label": "SHOP"}]})";
    const std::pair<std::shared_ptr<TestWindow>, const char*> windows[] = {
        {A, "Assets/AView.prefab is missing"},
        {B, "Assets/BView.prefab: "},
        {C, "ViewBound: \"Nowhere\""},
        {std::make_shared<DController>(), "Assets/DView.prefab: it lacks DView: DView.BtnClose\n"}};
    for (const auto& [window, told] : windows) {
        SCOPED_TRACE(told);
        // Only the text logged from here on belongs to this window; the log still holds the lines
        // of those before it.
        const size_t before = Log.Text().size();
        Pool.ShowWindow(window, WindowLayer::Normal);
        // Even A, which has no file at all, gets a view that is seen, so that the player is not
        // left without the window.
        EXPECT_TRUE(window->IsSeen());
        const std::string log = Log.Text().substr(before);
        const size_t first = log.find(".prefab");
        EXPECT_NE(log.find(told), std::string::npos) << log;
        // A second ".prefab" would mean a second message about the same window.
        EXPECT_EQ(log.find(".prefab", first + 1), std::string::npos) << "more than one line: " << log;
        Pool.HideWindow(window);
        EXPECT_FALSE(window->IsActive());
    }
}

TEST_F(WindowsPoolTest, WindowsCloseWithTheirSceneAndOpenInTheNext)
{
    Pool.ShowWindow(A, WindowLayer::Normal);
    // The next scene needs a panel of its own, or the window opened below would have no place to
    // go.
    World.DefineScene("Next", [this](Engine::Scene& scene) { AddPanel(scene); });
    World.LoadScene("Next");
    for (int i = 0; i < 5; ++i)
        World.Step(0.1f);
    EXPECT_FALSE(A->IsActive());
    Pool.ShowWindow(A, WindowLayer::Normal);
    EXPECT_TRUE(A->IsSeen());
}

TEST_F(WindowsPoolTest, SurvivesWindowsThatOpenAndCloseEachOtherAcrossScenes)
{
    World.DefineScene("Next", [this](Engine::Scene& scene) { AddPanel(scene); });
    const std::shared_ptr<TestWindow> windows[] = {A, B, C};
    // A fixed seed makes each run take the same course, so that a failure can be repeated.
    Engine::Random random(7);
    int depth = 0;
    int count = 0;
    // Shows or hides a random window. The pool's callbacks lead back here, so one call may set off
    // others inside it; depth stops that at three levels, and 3 set from outside switches it off
    // altogether.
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
        ++count;
    };
    // Kept in a variable because Detach below needs the same delegate that was bound. It refers to
    // locals of this test and must not stay bound to the pool after it.
    const ValueChangedDelegate<WindowsPool::Window> onFocus = [&](const WindowsPool::Window&) { disturb(); };
    Pool.FocusedWindow().Bind(onFocus);
    for (const auto& window : windows) {
        // These handlers hold references to the locals and no shares of the windows, so they do
        // not disturb the use counts checked at the end.
        window->WhenTold = disturb;
        for (auto* event :
             {&window->OnWindowShow, &window->OnWindowWasShowed, &window->OnWindowHide, &window->OnWindowWasHidden})
            event->Add([&](BaseController&) { disturb(); });
    }
    // Nested calls count too, so the loop takes fewer than 10 000 rounds. About one round in 100
    // changes the scene and one in 10 lets time pass.
    while (count < 10'000) {
        disturb();
        windows[random.Below(3)]->IsFullScreen = random.Below(3) == 0;
        if (random.Below(100) == 0)
            World.LoadScene("Next");
        if (random.Below(10) == 0) {
            World.Step(random.Range(0.0f, 0.1f));
            Engine::UserInterface::Current().Draw(); // The windows that are just closing are drawn too.
        }
    }

    depth = 3; // From here on nobody interferes.
    Pool.FocusedWindow().Detach(onFocus);
    for (const auto& window : windows)
        Pool.HideWindow(window);
    // All three controllers derive from TestWindow, so this finds any that is still active.
    EXPECT_EQ(Pool.GetActiveController<TestWindow>(), nullptr);
    long held = 0;
    for (const auto& window : windows) {
        EXPECT_FALSE(window->IsActive());
        EXPECT_FALSE(window->IsSeen());
        held += window.use_count() - 2; // This test holds two references itself.
    }
    EXPECT_LE(held, 2) << "the pool only remembers the last two that had the focus";
    // At most one view for each of the three windows may be left; more would mean that views pile
    // up as windows reopen.
    EXPECT_LE(Pool.GetUIRootPanel()->Owner()->Children().size(), 3u);
}

// --- The screen's edges

TEST(CanvasHelper, KnowsTheSafePartOfAPhone)
{
    Engine::Screen::SetSize(1170, 2532);
    Engine::Screen::SetSafeArea({0.0f, 102.0f, 1170.0f, 2289.0f}); // The screen has 141 pixels above this area.
    // The shares are parts of the screen's height measured from below: the area begins at 102 and
    // ends at 102 + 2289 = 2391 of 2532.
    const Engine::Rect safe = CanvasHelper::SafeShares({1170.0f, 2532.0f});
    EXPECT_FLOAT_EQ(safe.Min().y, 102.0f / 2532.0f);
    EXPECT_FLOAT_EQ(safe.Max().y, 2391.0f / 2532.0f);
    // The device is shared by all tests, so the old platform is kept and put back. On an iPhone 40
    // percent of the 141 pixels above the area are given back: 2391 + 56.4 = 2447.4.
    const auto platform = std::exchange(Engine::Device().Platform, Engine::Platform::IPhone);
    EXPECT_FLOAT_EQ(CanvasHelper::SafeShares({1170.0f, 2532.0f}).Max().y, (2391.0f + 141.0f * 0.4f) / 2532.0f);
    Engine::Device().Platform = platform;

    Engine::Screen::SetSize(1080, 1920);
    EXPECT_EQ(CanvasHelper::GetScaleForCurrentAspect(), 1.0f);
    // A screen taller than 1080 by 1920 gets a scale below 1.
    Engine::Screen::SetSize(1080, 2400);
    EXPECT_NEAR(CanvasHelper::GetScaleForCurrentAspect(), 0.889f, 0.001f);
}

TEST_F(WindowsPoolTest, WindowsKeepClearOfTheScreensUnsafeEdges)
{
    Engine::Screen::SetSize(1000, 2000);
    // The design width equals the screen's width, so one unit is one pixel. The parts cover the
    // cases: a picture that fills the window, a holder without a picture, and a part fixed to the
    // lower edge.
    Engine::SceneObject& window =
        *Engine::ReadObject(R"({"Name": "Window", "DesignWidth": {"Width": 1000}, "Children": [
        {"Name": "Back", "Rectangle": {"Fill": 0}, "Image": {}, "Children": [
            {"Name": "Lock", "Rectangle": {"Top": 10, "Width": 100, "Height": 50}, "Image": {}}]},
        {"Name": "Holder", "Rectangle": {"Fill": 0}, "Children": [
            {"Name": "Title", "Rectangle": {"Left": 0, "Right": 0, "Top": 10, "Height": 50}},
            {"Name": "List", "Rectangle": {"Left": 0, "Right": 0, "Top": 100, "Bottom": 0}}]},
        {"Name": "Play", "Rectangle": {"Bottom": 20, "Width": 100, "Height": 100}, "Image": {}}]})",
                            "test", *Panel->Owner());
    // Gives the lower and upper edge of a part in whole pixels, counted from the bottom of the
    // screen.
    const auto spanOf = [&](const char* path) {
        const Engine::Rect area = Engine::Rectangle::Of(*window.FindChild(path)).WorldArea();
        return std::pair(std::lround(area.y), std::lround(area.Max().y));
    };
    using Span = std::pair<long, long>;
    // The notch grows, shrinks and goes. Shifts that added up from step to step would show in the
    // last round, which must give the numbers of the first.
    for (const int notch : {0, 100, 60, 0}) {
        Engine::Screen::SetSafeArea({0.0f, 40.0f, 1000.0f, 1960.0f - static_cast<float>(notch)});
        if (notch == 0)
            Engine::Screen::SetSafeArea({0.0f, 0.0f, 1000.0f, 2000.0f});
        const int foot = notch == 0 ? 0 : 40;
        World.Step(0.1f);
        // The filling picture still reaches both edges of the screen, while the lock on it moves
        // down with the notch: for 100 it spans 1840 to 1890.
        EXPECT_EQ(spanOf("Back"), Span(0, 2000));
        EXPECT_EQ(spanOf("Back/Lock"), Span(1940 - notch, 1990 - notch));
        EXPECT_EQ(spanOf("Holder/Title"), Span(1940 - notch, 1990 - notch));
        // The list gives way at the top only and runs on to the screen's lower edge, whereas Play
        // is lifted by the 40 pixels there, from 20 to 60.
        EXPECT_EQ(spanOf("Holder/List"), Span(0, 1900 - notch));
        EXPECT_EQ(spanOf("Play"), Span(20 + foot, 120 + foot));
    }
}

} // namespace
