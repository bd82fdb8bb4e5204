#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Fields.h"
#include "engine/ui/Rectangle.h"

namespace Engine {
class BaseCamera;
}

namespace UISystem {

class BaseController;
class BaseView;

/// The canvas on which a scene shows its windows: the object "RootUIPanel". It keeps each view it has once shown.
class UIRootPanel final : public Engine::Behaviour, public Engine::ISizeListener {
public:
    /// Gives the view of a window: one that stands in the scene, or else a new one from its template. The answer is
    /// null when there is none.
    BaseView* GetViewForController(const BaseController& controller);
    /// Makes the view of a window, by its controller's class, before it is shown, as that takes longer than a frame
    /// has.
    void PrepareView(std::string_view controllerType);
    /// Gives the camera of the windows. It is null for a panel that lies on the screen itself.
    Engine::BaseCamera* UICamera() const;

    void OnCreated() override;
    void OnSizeChanged() override { SetupAspectMatch(); }
    /// Closes the windows whose views stand on this panel.
    void OnDestroyed() override;

    FIELDS()

private:
    void SetupAspectMatch();
    BaseView* GetView(std::string_view controllerType, bool isShown);
    BaseView* LoadView(const std::string& path, bool isShown);
    BaseView* MakePlainView(const std::string& path);

    std::vector<Engine::Ref<BaseView>> _views;
};

} // namespace UISystem
