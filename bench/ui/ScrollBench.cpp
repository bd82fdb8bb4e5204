#include <vector>

#include "bench/CountAllocations.h"
#include "bench/SecondsOf.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/scene/ObjectFile.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RegisterUi.h"
#include "engine/ui/Screen.h"
#include "ui/scroll/UIDynamicScrollView.h"

using namespace Engine;
using namespace UISystem;

namespace {

constexpr float FRAME = 1.0f / 60.0f;
constexpr int FRAMES = 30;

/// Makes rows of a picture with four more on it.
struct RowPool final : Object, IScrollViewPool {
    SceneObject* Spawn(std::string_view /*path*/) override
    {
        if (!Free.empty()) {
            SceneObject* object = Free.back();
            Free.pop_back();
            return object;
        }
        ++Made;
        SceneObject& object = *World::Current().Create<UIScrollViewCell>("Row").Owner();
        object.AddBehaviour<Image>().Rectangle().SetSizeDelta({1000.0f, 150.0f});
        for (int i = 0; i < 4; ++i)
            World::Current().Create<Image>("Icon", &object);
        object.SetActive(false);
        return &object;
    }
    void Despawn(SceneObject* object) override
    {
        object->SetActive(false);
        object->SetParent(nullptr, Keep::LocalPlacement);
        Free.push_back(object);
    }

    std::vector<SceneObject*> Free;
    int Made = 0;
};

struct ListOnScreen final : Object, IScrollViewDataSource {
    Engine::World World;
    RowPool Pool;
    UIDynamicScrollView* List;
    int Count;
    int64_t Allocated = 0; ///< The allocations in all frames, up to where triangles are made.
    int64_t Frames = 0;

    explicit ListOnScreen(int count)
        : Count(count)
    {
        Screen::SetSize(1000, 2000);
        RegisterUi(World.Classes());
        World.Classes().Add<UIDynamicScrollView, UIDragAreaView>();
        SceneObject& canvas = *World.Create<Canvas>("Root").Owner();
        SceneObject& object = *ReadObject(
            R"({"Rectangle": {}, "UIDynamicScrollView": {"CellPrefabs": [{"PrefabPath": "row"}]}})", "list", canvas);
        List = object.FindBehaviour<UIDynamicScrollView>();
        Rectangle::Of(*List->Owner()).Stretch();
        List->SetPool(Pool);
        List->Setup(nullptr, *this);
        List->ResetScroll();
        World.At(FramePhase::Layout).Add({*this, &ListOnScreen::OnLayoutDone});
        Scroll(FRAMES); // After these frames nothing has to grow any more.
        Allocated = 0;
    }
    /// Goes back to the beginning, and scrolls from there for this number of frames.
    void Scroll(int frames)
    {
        List->ScrollToIndex(0, /*animated=*/false);
        List->ScrollToIndex(50, /*animated=*/true);
        for (int i = 0; i < frames; ++i) {
            _before = allocations;
            World.Step(FRAME);
        }
    }
    int GetCellsCount() override { return Count; }
    void UpdateCellAtIndex(UIScrollViewCell& /*cell*/, int /*index*/) override { }

private:
    void OnLayoutDone()
    {
        Allocated += allocations - _before;
        ++Frames;
    }

    int64_t _before = 0;
};

/// Measures frames of a list that scrolls by two thirds of a row in each, without drawing.
void ScrollingFrame(benchmark::State& state)
{
    double longList = 0.0;
    double shortList = 0.0;
    int64_t allocated = 0;
    int64_t counted = 0;
    int rows = 0;
    for (auto _ : state) {
        {
            ListOnScreen list(100);
            shortList += SecondsOf(10, [&] { list.Scroll(FRAMES); });
        }
        ListOnScreen list(10'000);
        longList += SecondsOf(10, [&] { list.Scroll(FRAMES); });
        allocated += list.Allocated;
        counted += list.Frames;
        rows = list.Pool.Made;
    }
    const auto frames = static_cast<double>(state.iterations() * FRAMES);
    state.counters["us/frame (at most 1000)"] = longList / frames * 1e6;
    state.counters["times a list of 100 rows (at most 1.5)"] = longList / shortList;
    state.counters["rows made for 10000 (at most 20)"] = rows;
    state.counters["allocations/frame (at most 0)"] = static_cast<double>(allocated) / static_cast<double>(counted);
}

BENCHMARK(ScrollingFrame)->Unit(benchmark::kMillisecond);

} // namespace
