#include "ui/windows/TransferUi.h"

#include "engine/picture/Texture.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/view/Display.h"

using namespace Engine;

namespace UISystem {

namespace {

/// This order lies above every window.
constexpr int COVER_ORDER = 30000;

} // namespace

void TransferUi::OnCreated()
{
    Owner()->SurviveScenes();
    auto& canvas = World::Current().Create<Canvas>("Cover", Owner());
    canvas.SetSortingOrder(COVER_ORDER);
    _image = World::Current().Create<RawImage>("Picture", canvas.Owner());
    _image->Rectangle().Stretch();
    Hide();
}

void TransferUi::Show(Action<> callback)
{
    _onShowCallback = std::move(callback);
    StartRoutine(Cover());
}

void TransferUi::Hide()
{
    _image->Owner()->SetActive(false);
    _image->SetTexture(nullptr);
}

Routine TransferUi::Cover()
{
    co_await EndOfFrame{};
    if (const Display* display = Display::Current()) {
        _image->SetTexture(display->Picture());
        _image->Owner()->SetActive(true);
    }
    std::exchange(_onShowCallback, {})();
}

} // namespace UISystem
