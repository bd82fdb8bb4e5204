/*
 * Builds small trees of objects and checks activity, destruction, lookup, placement and copying.
 * Recorder behaviours write their callbacks into the shared Events, where TakeEvents shows their
 * order, and their Act hook lets a test change the tree in the middle of a callback. Ref is used
 * wherever an object may vanish, since it turns empty when its target is destroyed. The last test
 * mixes all these changes at random, nested in each other's callbacks.
 */
#include "engine/scene/SceneObject.h"

#include <cmath>

#include <gtest/gtest.h>

#include "engine/base/Random.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/scene/Layers.h"
#include "tests/engine/scene/Recorder.h"

namespace Engine {

struct SceneObjects : testing::Test, WorldFixture {
    void DestroyAll()
    {
        // The list is asked anew each time, because destroying a root changes it and callbacks may
        // change it further.
        while (!World.ActiveScene().Roots().empty())
            World.ActiveScene().Roots().front()->DestroyNow();
    }
};

TEST_F(SceneObjects, AChildThatItsParentEndsWhenSwitchedOffIsSwitchedOffFirst)
{
    SceneObject& panel = World.Create("Panel");
    SceneObject& label = World.Create("Label", &panel);
    label.AddBehaviour<Recorder>();
    // The panel destroys its child in the middle of being switched off, before the child has heard
    // of it. The label must still get "disabled" before "destroyed".
    panel.AddBehaviour<Recorder>().Act = [&](const std::string& event) {
        if (event == "disabled")
            label.DestroyNow();
    };
    // This drops the events of the setup.
    TakeEvents();
    panel.SetActive(false);
    EXPECT_EQ(TakeEvents(), "Panel.disabled Label.disabled Label.destroyed");
}

TEST_F(SceneObjects, ActivityReachesAllBelowWithinTheCall)
{
    SceneObject& panel = World.Create("Panel");
    // Switched off before it gets behaviours, the panel holds back every callback until it is
    // switched on.
    panel.SetActive(false);
    panel.AddBehaviour<Recorder>();
    SceneObject& label = World.Create("Label", &panel);
    label.AddBehaviour<Recorder>();
    SceneObject& hint = World.Create("Hint", &panel);
    hint.AddBehaviour<Recorder>();
    hint.SetActive(false);
    EXPECT_EQ(TakeEvents(), "");

    panel.SetActive(true);
    // All objects below are created before the first is enabled, so a behaviour can count on the
    // others in OnEnabled. The hint is switched off itself and is left out.
    EXPECT_EQ(TakeEvents(), "Panel.created Label.created Panel.enabled Label.enabled");
    EXPECT_TRUE(label.IsActive());
    EXPECT_FALSE(hint.IsActive());

    label.FindBehaviour<Recorder>()->SetEnabled(false);
    EXPECT_EQ(TakeEvents(), "Label.disabled");
    panel.SetActive(false);
    // The label's recorder was disabled before and is not told a second time.
    EXPECT_EQ(TakeEvents(), "Panel.disabled");
    // An object keeps its own switch while a parent is off, so it comes back together with the
    // parent.
    EXPECT_TRUE(label.IsActiveSelf());
    EXPECT_FALSE(label.IsActive());

    // The hint was never created, so it has nothing to end.
    panel.DestroyNow();
    EXPECT_EQ(TakeEvents(), "Panel.destroyed Label.destroyed");
}

TEST_F(SceneObjects, DestructionIsSeenThroughReferences)
{
    SceneObject& pin = World.Create("Pin");
    const Ref<SceneObject> object = pin;
    const Ref<Recorder> kept = pin.AddBehaviour<Recorder>();
    const Ref<Recorder> body = pin.AddBehaviour<Recorder>();

    body->DestroyNow();
    EXPECT_FALSE(body);
    EXPECT_EQ(pin.Behaviours().size(), 1u);
    // A recorder is still there, so none is added.
    EXPECT_EQ(&pin.GetOrAddBehaviour<Recorder>(), kept.Get());

    pin.Destroy();
    // Destroy waits for the world's next step, whereas DestroyNow takes effect within the call.
    EXPECT_TRUE(object);
    World.Step(0.1f);
    EXPECT_FALSE(object);
    EXPECT_FALSE(kept);
}

TEST_F(SceneObjects, MayBeChangedFromInsideTheirOwnCallbacks)
{
    struct Change {
        const char* Name;
        void (*Do)(SceneObject&);
    };
    const Change changes[] = {
        {"deactivate", [](SceneObject& object) { object.SetActive(false); }},
        {"off and on", [](SceneObject& object) { object.SetActive(false), object.SetActive(true); }},
        {"deactivate parent", [](SceneObject& object) { object.Parent()->SetActive(false); }},
        {"move out", [](SceneObject& object) { object.SetParent(nullptr); }},
        {"destroy", [](SceneObject& object) { object.DestroyNow(); }},
        {"destroy later", [](SceneObject& object) { object.Destroy(); }},
        {"destroy parent", [](SceneObject& object) { object.Parent()->DestroyNow(); }},
        {"destroy behaviour", [](SceneObject& object) { object.FindBehaviour<Recorder>()->DestroyNow(); }},
        {"add behaviour", [](SceneObject& object) { object.AddBehaviour<Recorder>(); }},
        {"copy", [](SceneObject& object) { Instantiate(object, object.Parent()); }},
    };
    // Eight callbacks and ten changes give 80 cases. Each runs through the life of an object while
    // the change strikes from inside one callback.
    for (const char* event : {"created", "enabled", "start", "update", "late", "disabled", "destroyed", "parent"})
        for (const Change& change : changes) {
            SCOPED_TRACE(std::string(change.Name) + " when " + event);
            const Ref<SceneObject> parent = World.Create("Parent");
            const Ref<SceneObject> object = World.Create("Object", parent.Get());
            object->SetActive(false);
            // The change happens once, or "off and on" during "enabled" would call itself without
            // end. Objects without a parent are skipped because several changes need one.
            object->AddBehaviour<Recorder>().Act = [&, done = false](const std::string& now) mutable {
                if (now == event && !std::exchange(done, true) && object->Parent())
                    change.Do(*object);
            };
            // This later sibling has to be reached even when the list of children changes during
            // the walk.
            World.Create("After", parent.Get()).AddBehaviour<Recorder>();

            // The steps below provoke the callbacks in turn: switching on gives created and
            // enabled, the world step gives start, update and late, and then follow parent,
            // disabled and destroyed. The object may be gone after any of them, so the reference
            // is tested each time.
            object->SetActive(true);
            World.Step(0.01f);
            if (object)
                object->SetParent(&World.Create("Other"));
            if (object)
                object->SetActive(false);
            DestroyAll();
            World.Step(0.01f);
        }
    EXPECT_EQ(Logged, std::vector<std::string>());
}

TEST_F(SceneObjects, KeepTheirWorldOrLocalPlacementUnderANewParent)
{
    SceneObject& table = World.Create("Table");
    table.SetLocalPosition({1, 2, 3});
    table.SetLocalRotation(Quaternion::FromEuler({0, 90, 0}));
    table.SetLocalScale(Vector3::ONE * 2.0f);
    SceneObject& cup = World.Create("Cup");
    cup.SetPosition({5, 0, 0});

    cup.SetParent(&table);
    EXPECT_EQ(cup.Position(), Vector3(5, 0, 0));
    EXPECT_EQ(cup.WorldScale(), Vector3::ONE);
    EXPECT_LT(Angle(cup.Rotation(), Quaternion()), 0.1f);
    // The table doubles everything below it, so a local scale of 0.5 keeps the world scale at 1.
    EXPECT_EQ(cup.LocalScale(), Vector3::ONE * 0.5f);

    cup.SetParent(nullptr, Keep::LocalPlacement);
    EXPECT_EQ(cup.LocalScale(), Vector3::ONE * 0.5f);
    cup.SetLocalPosition(Vector3::FORWARD);
    cup.SetParent(&table, Keep::LocalPlacement);
    // The table's turn takes forward (0, 0, 1) to (1, 0, 0), its scale makes that (2, 0, 0), and
    // its position (1, 2, 3) leads to (3, 2, 3).
    EXPECT_EQ(cup.Position(), Vector3(3, 2, 3));

    // The place is worked out again only when an object has moved.
    const uint32_t version = cup.PlacementVersion();
    cup.SetLocalPosition(Vector3::FORWARD);
    // Setting the value that is already there does not count as a move.
    EXPECT_EQ(cup.PlacementVersion(), version);
    table.SetLocalPosition({});
    EXPECT_EQ(cup.Position(), Vector3(2, 0, 0));
    // Moving the parent also gives the child a new version.
    EXPECT_NE(cup.PlacementVersion(), version);
}

TEST_F(SceneObjects, AreFoundByNameTypeAndOrder)
{
    // This is no behaviour, so the lookups below have to find a button by an interface it
    // implements.
    struct IButton {
        virtual ~IButton() = default;
    };
    struct Button final : Behaviour, IButton { };
    SceneObject& panel = World.Create("Panel");
    panel.Layer = LayerNumber("Ball");
    for (const char* name : {"A", "B", "C"})
        World.Create(name, &panel);
    const auto order = [&] {
        std::string names;
        for (const SceneObject* child : panel.Children())
            names += child->Name;
        return names;
    };
    panel.FindChild("A")->MakeLastSibling();
    EXPECT_EQ(order(), "BCA");
    // The index counts in the finished list: A moves from the end of BCA to place 1, which gives
    // BAC.
    panel.FindChild("A")->SetSiblingIndex(1);
    EXPECT_EQ(order(), "BAC");
    panel.FindChild("C")->MakeFirstSibling();
    EXPECT_EQ(order(), "CBA");

    SceneObject& deep = World.Create("Deep", panel.FindChild("B"));
    deep.AddBehaviour<Button>();
    deep.SetActive(false);
    // A new object takes over the layer of its parent.
    EXPECT_EQ(deep.Layer, panel.Layer);
    EXPECT_EQ(panel.FindChild("B/Deep"), &deep);
    EXPECT_EQ(panel.FindOnDescendants<IButton>(), deep.FindBehaviour<Button>());
    EXPECT_EQ(World.Create("Icon", &deep).FindOnAncestors<IButton>(), deep.FindBehaviour<Button>());
    // The search through the world passes over inactive objects, while the searches from an object
    // above found the same button.
    EXPECT_EQ(World.FindBehaviour<Button>(), nullptr);
    deep.SetActive(true);
    EXPECT_EQ(World.FindBehaviour<Button>(), deep.FindBehaviour<Button>());
    EXPECT_EQ(World.FindObject("Deep"), &deep);
}

namespace {

// A struct within a behaviour, to show that references are also followed inside nested fields.
struct Margins {
    float Left = 0.0f;
    Ref<SceneObject> Border;
    FIELDS(FIELD(Left), FIELD(Border))
};

class Card : public Behaviour {
public:
    Ref<SceneObject> Icon;
    Ref<Card> Outside;
    List<Ref<Card>> Others;
    Margins Frame;
    // This is not among the FIELDS, so a copy gets it only through OnCopied.
    int Shown = 0;

    void OnCopied(const Behaviour& original) override { Shown = static_cast<const Card&>(original).Shown + 1; }

    FIELDS(FIELD(Icon), FIELD(Outside), FIELD(Others), FIELD(Frame))
};

} // namespace

TEST_F(SceneObjects, CopiesReferToEachOther)
{
    World.Classes().Add<Card>();
    SceneObject& hand = World.Create("Hand");
    auto& outside = World.Create<Card>("Outside");
    auto& original = World.Create<Card>("Card", &hand);
    original.Owner()->SetLocalPosition({0, 1, 0});
    original.Icon = World.Create("Icon", original.Owner());
    original.Outside = outside;
    // The list holds the card itself and a card below it, both of which lie inside the part to be
    // copied.
    original.Others = {&original, &World.Create<Card>("Inner", original.Owner())};
    original.Frame = {3.0f, *original.Icon};

    hand.SetPosition({7, 0, 0});
    Card& copy = Instantiate(original, &hand, {.Name = "Card 2"});
    EXPECT_EQ(copy.Owner()->Name, "Card 2");
    // The copy keeps its local place (0, 1, 0) under the hand, which has moved to x = 7.
    EXPECT_EQ(copy.Owner()->Position(), Vector3(7, 1, 0));
    // References to objects within the copied tree are turned to their copies, while one that
    // leads outside stays as it is.
    EXPECT_EQ(copy.Icon.Get(), copy.Owner()->FindChild("Icon"));
    EXPECT_EQ(copy.Outside.Get(), &outside);
    EXPECT_EQ(copy.Others[0].Get(), &copy);
    EXPECT_EQ(copy.Others[1]->Owner()->Parent(), copy.Owner());
    EXPECT_EQ(copy.Frame.Left, 3.0f);
    EXPECT_EQ(copy.Frame.Border, copy.Icon);
    // The original has 0, and OnCopied adds 1.
    EXPECT_EQ(copy.Shown, 1);

    // An object can also be copied into itself, which must come to an end.
    EXPECT_EQ(Instantiate(*original.Owner(), original.Owner()).Children().size(), 2u);
}

TEST(Behaviour, HoldsDataWithoutAnObjectOrAWorld)
{
    // The card belongs to no object, so the calls below must cope without an owner.
    Card card;
    card.Shown = 3;
    card.SetEnabled(false);
    card.Destroy();
    EXPECT_EQ(card.Owner(), nullptr);
}

/// Changes the tree in every way that game code may, from anywhere and any number of times. It is worth most under the
/// sanitizers.
TEST_F(SceneObjects, StandAHundredThousandRandomChanges)
{
    World.Classes().Add<Recorder, Card>();
    // The fixed seed makes a failing run repeatable.
    Random random(2024);
    std::vector<Ref<SceneObject>> objects;
    int depth = 0;
    int callbacks = 0;

    const auto pick = [&]() -> SceneObject* { return objects.empty() ? nullptr : random.Pick(objects).Get(); };
    // The function is stored under a name because the recorders call it again from inside its own
    // changes.
    std::function<void()> change = [&] {
        SceneObject* object = pick();
        // With fewer than 20 references it only adds objects, so the tree cannot die out.
        if (!object || objects.size() < 20) {
            objects.emplace_back(World.Create("Object", objects.size() % 3 ? pick() : nullptr));
            return;
        }
        SceneObject* other = pick();
        switch (random.Below(14)) {
        case 0:
        case 1:
            objects.emplace_back(World.Create("Object", object));
            break;
        case 2:
        case 3:
            object->SetActive(!object->IsActiveSelf());
            break;
        case 4:
            // An object is not put under something it holds itself, which would close a circle.
            // Without another object it becomes a root.
            if (!other || !object->Holds(*other))
                object->SetParent(other, random.Below(2) ? Keep::WorldPlacement : Keep::LocalPlacement);
            break;
        case 5:
            object->DestroyNow();
            break;
        case 6:
            object->Destroy();
            break;
        case 7:
        case 8:
            // The callback refers to local variables of this test, so the recorders must be gone
            // before the test returns.
            object->AddBehaviour<Recorder>().Act = [&](const std::string&) {
                ++callbacks;
                // A quarter of the callbacks change the tree again, at most four levels deep.
                // Without the limit the nesting could grow until the stack is full.
                if (depth < 4 && random.Below(4) == 0) {
                    ++depth;
                    change();
                    --depth;
                }
            };
            break;
        case 9:
            if (!object->Behaviours().empty())
                random.Pick(object->Behaviours())->DestroyNow();
            break;
        case 10:
            if (!object->Behaviours().empty())
                random.Pick(object->Behaviours())->SetEnabled(random.Below(2) == 0);
            break;
        case 11:
            object->SetSiblingIndex(random.Below(5));
            break;
        case 12:
            // Copies can be made inside the original, so without this limit repeated copying would
            // multiply the tree.
            if (object->AllOnDescendants<Behaviour>().size() < 20)
                objects.emplace_back(Instantiate(*object, other));
            break;
        case 13:
            object->SetPosition({random.Value(), random.Value(), random.Value()});
            break;
        }
    };
    for (int i = 0; i < 100'000; ++i) {
        change();
        if (i % 50 == 0) {
            std::erase(objects, nullptr);
            // The reference is taken out of the list before its object is destroyed, because
            // callbacks of the destruction may add to the same list.
            while (objects.size() > 300)
                if (const Ref<SceneObject> victim = std::exchange(objects.back(), nullptr); objects.pop_back(), victim)
                    victim->DestroyNow();
            World.Step(0.01f);
        }
        // The recorders write constantly, so the events would otherwise pile up over the whole
        // run.
        Events.clear();
    }
    // This guards against a run in which hardly any callback took part.
    EXPECT_GT(callbacks, 100'000);
    depth = 4; // There are no more changes from here on.
    DestroyAll();
    // A refused change of parent is the only complaint allowed in the log.
    for (const std::string& line : Logged)
        EXPECT_TRUE(line.find("cannot be put under") != line.npos) << line;
}

} // namespace Engine
