/*
 * Opening builds the list anew from scene objects and closing destroys them, so nothing of it is
 * kept in between. Open() lays a blocker over the root canvas and puts the list in front of it,
 * with a button for each option. A click on an option closes the list and then sets the index,
 * while a click on the blocker only closes it. SetIndexSilently() keeps the index in range and the
 * caption in step, and SetIndex() adds the event.
 */
#include "engine/ui/DropDown.h"

#include <algorithm>
#include <utility>

#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"

namespace Engine {

namespace {

constexpr int MOST_SEEN = 8; ///< The most options that are seen at once. A longer list can be scrolled.
constexpr int LIST_ORDER = 30'000;

/// Makes an object that is drawn in front of all else.
SceneObject& CreateInFront(std::string name, SceneObject& parent, int order)
{
    SceneObject& object = World::Current().Create(std::move(name), &parent);
    object.Layer = parent.Layer;
    auto& canvas = object.AddBehaviour<Canvas>();
    canvas.SetOverridesSorting(true);
    canvas.SetSortingOrder(order);
    return object;
}

/// Gives an object a face, which has one colour when there is no look.
void AddFace(SceneObject& object, const std::shared_ptr<BoxLook>& look, Color color)
{
    auto& face = object.AddBehaviour<Box>();
    if (look)
        face.SetLook(look);
    else
        face.SetColor(color);
}

} // namespace

void DropDown::SetOptions(std::vector<std::string> options)
{
    // An open list would still show the old texts, and its buttons hold indices into the old
    // options.
    Close();
    _options = std::move(options);
    SetIndexSilently(0);
}

void DropDown::SetIndex(int index)
{
    // The comparison comes after clamping: with three options and index 2, a call with 9 ends at 2
    // again and raises nothing.
    const int before = _index;
    SetIndexSilently(index);
    if (_index != before)
        Changed.Raise(_index);
}

void DropDown::SetIndexSilently(int index)
{
    // Without options the upper bound would be -1, below the lower one, which std::clamp does not
    // allow, so it is raised to 0.
    _index = std::clamp(index, 0, std::max(static_cast<int>(_options.size()) - 1, 0));
    ShowChosen();
}

const std::string& DropDown::Chosen() const
{
    static const std::string none;
    return static_cast<size_t>(_index) < _options.size() ? _options[_index] : none;
}

void DropDown::ShowChosen()
{
    if (_caption)
        _caption->SetText(Chosen());
}

void DropDown::Open()
{
    const Canvas* canvas = Canvas::Of(*Owner());
    if (IsOpen() || _options.empty() || !canvas)
        return;
    // A click anywhere else closes the list.
    SceneObject& screen = *canvas->Root().Owner();
    SceneObject& blocker = CreateInFront("DropDownBlocker", screen, LIST_ORDER);
    Rectangle::Of(blocker).Stretch();
    blocker.AddBehaviour<Graphic>();
    blocker.AddBehaviour<Button>().Clicked.Add({*this, &DropDown::Close});
    _blocker = blocker;

    const float height = Rectangle::Of(*Owner()).Height();
    const float seen = height * static_cast<float>(std::min(static_cast<int>(_options.size()), MOST_SEEN));
    SceneObject& list = CreateInFront("DropDownList", *Owner(), LIST_ORDER + 1);
    _list = list;
    AddFace(list, _listLook, Color::FromBytes(34, 38, 52));
    list.AddBehaviour<ScrollView>().OnDefault();
    const Vector3 bottom = screen.ToLocalPoint(Rectangle::Of(*Owner()).WorldCorners()[0]);
    // The list hangs from the control's lower edge if there is room. Twelve options of height 30
    // show 240 at once, so with only 100 left below, side is 1 and the list grows upwards from the
    // upper edge.
    const float side = bottom.y - Rectangle::Of(screen).Area().y < seen ? 1.0f : 0.0f;
    Rectangle& place = Rectangle::Of(list);
    place.SetAnchors({0.0f, side}, {1.0f, side});
    place.SetPivot({0.5f, 1.0f - side});
    place.SetAnchoredPosition({});
    place.SetSizeDelta({0.0f, seen});

    Rectangle& content = *list.FindBehaviour<ScrollView>()->Content();
    content.SetHeight(height * static_cast<float>(_options.size()));
    for (int i = 0; i < static_cast<int>(_options.size()); ++i)
        AddItem(content, i, height);
    // This comes last, so that it also reaches the options made above.
    list.SetLayerOfAll(Owner()->Layer);
}

void DropDown::AddItem(Rectangle& content, int index, float height)
{
    SceneObject& item = World::Current().Create("Option" + std::to_string(index), content.Owner());
    if (index == _index)
        AddFace(item, _chosenLook, Color::FromBytes(70, 86, 130));
    else
        AddFace(item, nullptr, _listLook ? Color::CLEAR : Color::FromBytes(48, 54, 74));
    Rectangle& place = Rectangle::Of(item);
    place.SetAnchors({0.0f, 1.0f}, {1.0f, 1.0f});
    // One unit is left free between options: at height 30, option 2 begins 60 below the top and is
    // 29 high.
    place.PlaceFromEdge(Axis::Y, height * static_cast<float>(index), height - 1.0f);
    place.SetSizeDelta({0.0f, height - 1.0f});
    item.AddBehaviour<Button>().Clicked.Add([this, index] {
        Close();
        SetIndex(index);
    });
    if (_caption)
        Instantiate(*_caption, &item).SetText(_options[index]);
}

void DropDown::Close()
{
    for (Ref<SceneObject>* part : {&_list, &_blocker})
        if (*part)
            (*part)->Destroy();
    _list = _blocker = nullptr;
}

void DropDown::OnPointerClick(PointerEvent& /*event*/)
{
    if (IsUsable())
        Open();
}

void DropDown::OnEnabled()
{
    Control::OnEnabled();
    SetIndexSilently(_index);
}

void DropDown::OnDisabled()
{
    Control::OnDisabled();
    // The blocker is a child of the root canvas and not of this control, so it has to be destroyed
    // here or it would stay over the screen.
    Close();
}

void DropDown::OnDefault()
{
    Control::OnDefault();
    Owner()->FindBehaviour<Graphic>()->SetColor(Color::FromBytes(48, 54, 74));
    auto& caption = World::Current().Create<Label>("Caption", Owner());
    caption.Rectangle().Stretch();
    caption.SetTakesHits(false);
    _caption = caption;
}

} // namespace Engine
