#include "ui/windows/UIRootPanel.h"

#include "engine/base/TypeName.h"
#include "engine/device/Files.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/scene/ObjectFile.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Screen.h"
#include "foundation/Logger.h"
#include "resources/LoadedAsset.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"
#include "ui/windows/UIDataCollector.h"
#include "ui/windows/WindowsPool.h"

using namespace Engine;

namespace UISystem {

void UIRootPanel::OnCreated()
{
    SetupAspectMatch();
    for (SceneObject* child : std::vector(Owner()->Children())) {
        BaseView* view = child->FindBehaviour<BaseView>();
        if (!view)
            continue;
        _views.emplace_back(view);
        child->SetActive(false);
    }
    WindowsPool::Instance().SetUIRootPanel(this);
}

void UIRootPanel::OnDestroyed()
{
    for (const Ref<BaseView>& view : std::vector(_views))
        if (view)
            view->DestroyView();
}

void UIRootPanel::SetupAspectMatch()
{
    auto* scaler = Owner()->FindBehaviour<CanvasScaler>();
    if (!scaler)
        return;
    const Vector2 screen = Screen::Size();
    const Vector2 reference = scaler->ReferenceResolution();
    // A wide screen keeps the design's height, so that nothing leaves it below.
    scaler->SetMatch(screen.x / screen.y >= reference.x / reference.y ? 1.0f : 0.5f);
}

BaseCamera* UIRootPanel::UICamera() const
{
    const Canvas* canvas = Owner()->FindBehaviour<Canvas>();
    return canvas ? canvas->Camera() : nullptr;
}

BaseView* UIRootPanel::GetViewForController(const BaseController& controller)
{
    return GetView(TypeNameOf(controller), /*isShown=*/true);
}

void UIRootPanel::PrepareView(std::string_view controllerType) { GetView(controllerType, /*isShown=*/false); }

BaseView* UIRootPanel::GetView(std::string_view controllerType, bool isShown)
{
    const auto table = UIDataCollector::Default();
    const std::string path = table ? table->GetViewPathForType(controllerType) : std::string();
    if (path.empty())
        return nullptr;
    const std::string name = table->GetViewNameForType(controllerType);
    for (const Ref<BaseView>& view : _views)
        if (view && view->Owner()->Name == name)
            return view.Get();
    BaseView* view = LoadView(path, isShown);
    if (view)
        _views.emplace_back(view);
    return view;
}

/// Makes a view with everything that its class needs, but without a layout, so that the player can at least go on.
BaseView* UIRootPanel::MakePlainView(const std::string& path)
{
    Logger::Global().LogError("{0} is missing", path);
    const auto* entry = World::Current().Classes().Find(FileNameWithoutExtension(path));
    if (!entry)
        return nullptr;
    SceneObject& object = MakeDefault(*entry->Class, Owner());
    Rectangle::Of(object).Stretch();
    object.GetOrAddBehaviour<Canvas>();
    return object.FindBehaviour<BaseView>();
}

BaseView* UIRootPanel::LoadView(const std::string& path, bool isShown)
{
    SceneObject* original = LoadFromContent<SceneObject>(path);
    if (original && !original->FindBehaviour<BaseView>()) {
        Logger::Global().LogError("{0} has no view", path);
        return nullptr;
    }
    if (original)
        original->SetActive(isShown); // Parts that sound or move at once have to wait until the view is seen.
    BaseView* view = original ? Instantiate(*original, Owner()).FindBehaviour<BaseView>() : MakePlainView(path);
    if (original)
        original->SetActive(true);
    if (!view)
        return nullptr;
    view->Owner()->Name = TypeNameOf(*view);
    view->Owner()->SetLayerOfAll(Owner()->Layer); // The view's particles are for the camera of the windows only.
    if (Canvas* canvas = view->Canvas())
        canvas->SetOverridesSorting(true);
    return view;
}

} // namespace UISystem
