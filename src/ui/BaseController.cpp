#include "ui/BaseController.h"

#include "engine/scene/SceneObject.h"
#include "ui/PlainView.h"

namespace UISystem {

void BaseController::ShowWindow(PlainView& view, WindowLayer layer)
{
    _view = view;
    _layer = layer;
    _isActive = true;
    view.Show(*this, _content);
    OnWindowDidShow();
}

void BaseController::HideWindow()
{
    if (!_isActive)
        return;
    OnWindowWillHide();
    _isActive = false;
    if (_view)
        _view->Owner()->Destroy();
    _view = nullptr;
    OnWindowWasHidden.Raise(*this);
}

void BaseController::SetContent(WindowContent content)
{
    _content = std::move(content);
    if (_view)
        _view->Show(*this, _content);
}

void BaseController::SetProgress(float progress)
{
    _content.Progress = progress;
    if (_view)
        _view->SetProgress(progress);
}

} // namespace UISystem
