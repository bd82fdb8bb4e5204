#include "ui/windows/PlainWindow.h"

#include "engine/base/TypeName.h"
#include "engine/scene/World.h"
#include "engine/ui/Box.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "resources/LoadedAsset.h"

using namespace Engine;

namespace UISystem {

namespace {

constexpr float PANEL_WIDTH = 960.0f;
constexpr float PADDING = 50.0f;
constexpr float BLOCK_WIDTH = 860.0f;
constexpr float BUTTON_HEIGHT = 120.0f;
constexpr float BAR_HEIGHT = 36.0f;
const Color BAR_COLOR = Color::FromBytes(64, 214, 255);

/// One of the looks that all windows share.
Box& AddBox(SceneObject& object, const char* look)
{
    auto& box = object.AddBehaviour<Box>();
    box.SetLook(LoadFromContent<BoxLook>(look));
    return box;
}

Box& AddBlock(std::string name, SceneObject& parent, float height, const char* look)
{
    SceneObject& object = World::Current().Create(std::move(name), &parent);
    object.AddBehaviour<LayoutElement>().SetPreferredSize({BLOCK_WIDTH, height});
    return AddBox(object, look);
}

Label& AddLabel(std::string name, SceneObject& parent, const std::string& text, float size)
{
    auto& label = World::Current().Create<Label>(std::move(name), &parent);
    label.SetText(text);
    label.SetFontSize(size);
    label.SetTakesHits(false);
    return label;
}

} // namespace

void PlainView::Show(const WindowContent& content)
{
    SceneObject& panel = *Owner();
    for (SceneObject* child : std::vector(panel.Children()))
        child->DestroyNow();

    if (!content.Title.empty())
        AddLabel("Title", panel, content.Title, 56.0f).SetBold(true);
    if (!content.Text.empty())
        AddLabel("Text", panel, content.Text, 40.0f);
    if (content.Progress) {
        Box& back = AddBlock("Progress", panel, BAR_HEIGHT, "UI/Looks/Trough");
        _bar = World::Current().Create<Image>("Bar", back.Owner());
        _bar->Rectangle().Stretch();
        _bar->SetColor(BAR_COLOR);
        SetProgress(*content.Progress);
    }
    for (const WindowContent::Button& button : content.Buttons) {
        Box& face = AddBlock(button.Text, panel, BUTTON_HEIGHT, "UI/Looks/Green");
        face.SetAlpha(button.IsEnabled ? 1.0f : 0.4f);
        auto& control = face.Owner()->AddBehaviour<Button>();
        control.SetInteractable(button.IsEnabled);
        control.Clicked.Add(button.Clicked);
        auto& label = AddLabel("Label", *face.Owner(), button.Text, 44.0f);
        label.SetBold(true);
        label.Rectangle().Stretch();
    }
    // A window with nothing to say is not seen.
    panel.FindBehaviour<Box>()->SetEnabled(!panel.Children().empty());
}

void PlainView::SetProgress(float progress)
{
    if (_bar)
        _bar->Rectangle().SetAnchors({0.0f, 0.0f}, {progress, 1.0f});
}

void PlainView::HideView() { Owner()->Destroy(); }

BaseView& PlainWindow::MakeView(SceneObject& rootPanel) const
{
    SceneObject& panel = World::Current().Create(std::string(TypeNameOf(*this)), &rootPanel);
    panel.SetLayerOfAll(rootPanel.Layer);
    AddBox(panel, "UI/Looks/Panel");
    panel.AddBehaviour<Canvas>();
    auto& layout = panel.AddBehaviour<VerticalLayout>();
    layout.SetPadding({PADDING, PADDING, PADDING, PADDING});
    layout.SetSpacing(30.0f);
    layout.SetAlignment({0.5f, 1.0f});
    Rectangle::Of(panel).SetWidth(PANEL_WIDTH);
    panel.AddBehaviour<ContentFitter>().SetModes(FitMode::Free, FitMode::Preferred);
    auto& view = panel.AddBehaviour<PlainView>();
    view.Show(_content);
    return view;
}

void PlainWindow::SetContent(WindowContent content)
{
    _content = std::move(content);
    if (PlainView* view = Shown())
        view->Show(_content);
}

void PlainWindow::SetProgress(float progress)
{
    _content.Progress = progress;
    if (PlainView* view = Shown())
        view->SetProgress(progress);
}

} // namespace UISystem
