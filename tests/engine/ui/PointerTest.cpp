/*
 * Plays touches on small trees of objects and checks which listeners hear of them, and in what
 * order. Each listener appends its object's name and the event to one shared list through Note,
 * and Take returns that list as a line and empties it. A check therefore covers just what happened
 * since the Take before it. The later tests look at the order of hits and at sending an event
 * directly.
 */
#include "engine/ui/PointerEvents.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Mask.h"
#include "tests/engine/ui/UiTest.h"

using namespace Engine;

namespace {

// Outlives a single test, so events that a test leaves untaken would turn up in the first Take of
// the next one in the same process.
std::vector<std::string> events;

std::string Take()
{
    std::string line;
    for (const std::string& event : std::exchange(events, {}))
        line += (line.empty() ? "" : " ") + event;
    return line;
}

// Inherits exactly the interfaces it is given, so a listener type is a receiver only for the
// events it names.
template <class... Interfaces>
struct Listener : Behaviour, Interfaces... {
    void Note(const char* event) { events.push_back(Owner()->Name + "." + event); }
};

struct Key1 final : Listener<IPointerDown, IPointerCancel, IPointerUp, IPointerClick, IPointerEnter, IPointerExit> {
    void OnPointerDown(PointerEvent&) override { Note("down"); }
    void OnPointerCancel(PointerEvent&) override { Note("cancel"); }
    void OnPointerUp(PointerEvent&) override { Note("up"); }
    void OnPointerClick(PointerEvent&) override { Note("click"); }
    void OnPointerEnter(PointerEvent&) override { Note("enter"); }
    void OnPointerExit(PointerEvent&) override { Note("exit"); }
};
struct Dragged final : Listener<IBeginDrag, IDrag, IEndDrag> {
    void OnBeginDrag(PointerEvent&) override { Note("begin"); }
    void OnDrag(PointerEvent&) override { Note("drag"); }
    void OnEndDrag(PointerEvent&) override { Note("end"); }
};
struct OnlyDown final : Listener<IPointerDown> {
    void OnPointerDown(PointerEvent&) override { Note("down"); }
};

} // namespace

TEST_F(UiTest, OneTapIsDownThenUpThenClick)
{
    SceneObject& button = *Make("button", {100, 100, 200, 100}).Owner();
    button.AddBehaviour<Key1>();
    Tap({150, 150});
    EXPECT_EQ(Take(), "button.enter button.down button.up button.click button.exit");

    // The finger is down and up again between two frames.
    Input::BeginTouch(1, {150, 150});
    Input::EndTouch(1);
    Frame();
    EXPECT_EQ(Take(), "button.enter button.down button.up button.click button.exit");

    Press({150, 150});
    Move({150, 900});
    Move({150, 160});
    // Coming back gives a second enter but no second down, as the press was never let go.
    EXPECT_EQ(Take(), "button.enter button.down button.exit button.enter");
    Move({150, 900});
    Lift();
    // The up goes to the object that was pressed, even with the finger elsewhere, but there is no
    // click.
    EXPECT_EQ(Take(), "button.exit button.up");

    Press({150, 150});
    Input::CancelTouch(1);
    Frame();
    // A cancelled touch still ends with up, so a listener can undo its down there; cancel comes
    // first and no click follows. Input::Reset below has to give the same events.
    EXPECT_EQ(Take(), "button.enter button.down button.cancel button.up button.exit");

    Press({150, 150});
    Input::Reset();
    Frame();
    EXPECT_EQ(Take(), "button.enter button.down button.cancel button.up button.exit");
}

TEST_F(UiTest, AnOuterObjectThatIsDraggedTakesThePointerFromTheButtonInIt)
{
    SceneObject& list = *Make("list", {0, 0, 500, 500}).Owner();
    list.AddBehaviour<Dragged>();
    SceneObject& button = *Make("button", {100, 100, 200, 100}, &list).Owner();
    button.AddBehaviour<Key1>();

    Press({150, 150});
    // A move of 3 is too short to begin a drag; the 40 reached by the next move is enough.
    Move({153, 150});
    EXPECT_EQ(Take(), "button.enter button.down");
    Move({190, 150});
    // The button gets its up as soon as the drag begins, and so no click when the finger is lifted
    // over it.
    EXPECT_EQ(Take(), "list.begin button.up list.drag");
    // A frame in which the finger rests adds no drag event: the next Take holds only the one for
    // the move to 200.
    Frame();
    Move({200, 150});
    Lift();
    EXPECT_EQ(Take(), "list.drag list.end button.exit");
}

TEST_F(UiTest, AFastSwipeBeginsWhereTheFingerCameDown)
{
    SceneObject& page = *Make("page", {0, 0, 500, 500}).Owner();
    page.AddBehaviour<Dragged>();
    Make("first", {100, 100, 100, 100}, &page).Owner()->AddBehaviour<Key1>();
    Make("last", {300, 100, 100, 100}, &page).Owner()->AddBehaviour<Key1>();

    // One long frame sees the whole touch.
    Input::BeginTouch(1, {150, 150});
    Input::MoveTouch(1, {350, 150});
    Input::EndTouch(1);
    Frame();
    // The press belongs to "first", where the finger came down. "last" is merely entered and left,
    // and the drag goes to the page around both.
    EXPECT_EQ(Take(), "first.enter first.down first.exit last.enter page.begin first.up page.drag page.end last.exit");

    // Two frames give the same events when the finger is lifted in the frame in which it moves.
    Press({150, 150});
    Input::MoveTouch(1, {350, 150});
    Lift();
    EXPECT_EQ(Take(), "first.enter first.down first.exit last.enter page.begin first.up page.drag page.end last.exit");
}

TEST_F(UiTest, WhoeverListensToThePressIsItsReceiver)
{
    SceneObject& outer = *Make("outer", {0, 0, 500, 500}).Owner();
    outer.AddBehaviour<Key1>();
    SceneObject& inner = *Make("inner", {100, 100, 200, 100}, &outer).Owner();
    Tap({150, 150});
    EXPECT_EQ(Take(), "outer.enter outer.down outer.up outer.click outer.exit");
    inner.AddBehaviour<OnlyDown>();
    Tap({150, 150});
    // The inner object now receives the press, so the outer one gets neither up nor click, though
    // it listens to both. Enter and exit still reach it.
    EXPECT_EQ(Take(), "outer.enter inner.down outer.exit");
}

TEST_F(UiTest, HitsAreAllGraphicsThereTheNearestFirst)
{
    const auto names = [&](Vector2 place) {
        std::string line;
        for (const PointerHit& hit : HitsAt(place))
            line += (line.empty() ? "" : " ") + hit.Object->Name;
        return line;
    };
    Make("back", {0, 0, 500, 500});
    SceneObject& front = *Make("front", {100, 100, 200, 200}).Owner();
    // Reaches from x = 100 to 500 on the screen and so sticks out of its parent, which ends at
    // 300. The mask test below uses the part outside.
    Make("inside", {0, 0, 400, 50}, &front);
    EXPECT_EQ(names({150, 120}), "inside front back");
    EXPECT_EQ(names({150, 180}), "front back");

    Make("deaf", {0, 0, 500, 500}).SetTakesHits(false);
    Make("off", {0, 0, 500, 500}).SetEnabled(false);
    Make("clear", {0, 0, 500, 500}).SetColor(Color::CLEAR);
    // Later siblings lie nearer. A fully transparent graphic is still hit, unlike one that takes
    // no hits or is switched off.
    EXPECT_EQ(names({150, 180}), "clear front back");

    front.AddBehaviour<Mask>();
    EXPECT_EQ(names({450, 120}), "clear back") << "what is masked away is not hit";
    // The group also takes "inside", the child of "front", out of the hits.
    front.AddBehaviour<CanvasGroup>().SetTakesHits(false);
    EXPECT_EQ(names({150, 120}), "clear back");

    SceneObject& raised = *Make("raised", {0, 0, 500, 500}).Owner();
    raised.MakeFirstSibling();
    EXPECT_EQ(names({400, 400}), "clear back raised");
    auto& canvas = raised.AddBehaviour<Canvas>();
    canvas.SetOverridesSorting(true);
    canvas.SetSortingOrder(5);
    // The canvas's own sorting order outweighs the place among the siblings, which had put
    // "raised" last.
    EXPECT_EQ(names({400, 400}), "raised clear back");
    canvas.SetSortingLayer("HiddenUI");
    EXPECT_EQ(names({400, 400}), "clear back");
}

TEST_F(UiTest, AnEventGoesToTheListenersOfOneObjectOnly)
{
    SceneObject& outer = *Make("outer", {0, 0, 500, 500}).Owner();
    outer.AddBehaviour<Key1>();
    SceneObject& inner = *Make("inner", {0, 0, 500, 500}, &outer).Owner();
    PointerEvent event;
    // SendTo does not climb to the parent, so an object without a listener gives false.
    EXPECT_FALSE(SendTo(inner, &IPointerClick::OnPointerClick, event));
    EXPECT_TRUE(SendTo(outer, &IPointerClick::OnPointerClick, event));
    EXPECT_EQ(Take(), "outer.click");
    outer.SetActive(false);
    EXPECT_FALSE(SendTo(outer, &IPointerClick::OnPointerClick, event));
}

TEST_F(UiTest, ListenersMayDestroyWhatIsPressed)
{
    struct Bomb final : Behaviour, IPointerDown {
        // Destroys the pressed object together with its parent while the event is being delivered,
        // including the listener that is running.
        void OnPointerDown(PointerEvent&) override { Owner()->Parent()->DestroyNow(); }
    };
    SceneObject& panel = *Make("panel", {0, 0, 500, 500}).Owner();
    panel.AddBehaviour<Key1>();
    SceneObject& inner = *Make("inner", {0, 0, 500, 500}, &panel).Owner();
    inner.AddBehaviour<Bomb>();
    inner.AddBehaviour<Dragged>();
    Press({100, 100});
    Move({200, 100});
    Lift();
    // Enter came before the press. After it no event may follow, neither a drag for the destroyed
    // Dragged nor an exit for the panel.
    EXPECT_EQ(Take(), "panel.enter");
}
