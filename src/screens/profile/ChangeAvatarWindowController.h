/*
 * Declares the window for choosing a picture, together with its view and the cell of its grid. The
 * controller is both data source and delegate of the grid, so the grid asks it for cells and it
 * listens to them. A cell knows only its own picture and reports the id when clicked; which
 * picture is selected is decided in the controller.
 */
#pragma once

#include <string>

#include "core/services/Forward.h"
#include "engine/base/Subscriptions.h"
#include "engine/base/Text.h"
#include "ui/scroll/ScrollViewData.h"
#include "ui/scroll/UIScrollViewCell.h"
#include "ui/windows/BaseController.h"

namespace Client {
struct AvatarData;
}

namespace Engine {
class Image;
}

namespace UISystem {

class UIButton;
class UIDynamicGridView;

/// The cell of one picture to choose.
class ChangeAvatarCell final : public UIScrollViewCell {
public:
    Engine::Event<const Engine::Text&> OnAvatarClick; ///< Tells the picture's id.

    // Overwrites the whole look and the id, so a cell can be filled again for another picture.
    void Setup(const Client::AvatarData& avatarData, bool isSelected);
    // Subscribes to the button, and HideView undoes it; the two belong together.
    void ShowView(int priority) override;
    void HideView() override;

    FIELDS(FIELDS_OF(UIScrollViewCell), FIELD(_button), FIELD(_imgAvatar), FIELD(_objSelected))

private:
    Engine::Ref<UIButton> _button;
    Engine::Ref<Engine::Image> _imgAvatar;
    Engine::Ref<Engine::SceneObject> _objSelected;
    // Set by the latest Setup and read at the moment of a click.
    Engine::Text _avatarId;
    Engine::Subscriptions _subscriptions;
};

class ChangeAvatarWindowView final : public BaseView {
public:
    Engine::Ref<UIButton> BtnChange;
    Engine::Ref<UIButton> BtnCancel;
    Engine::Ref<UIDynamicGridView> AvatarGrid;

    FIELDS(FIELDS_OF(BaseView), FIELD(BtnChange), FIELD(BtnCancel), FIELD(AvatarGrid))
};

/// The window in which the player chooses one of the pictures.
class ChangeAvatarWindowController final : public WindowController<ChangeAvatarWindowView>,
                                           public IScrollViewDataSource,
                                           public IScrollViewDelegate {
public:
    // Only a reference is kept, so the services must outlive the window.
    explicit ChangeAvatarWindowController(Client::CoreLoop::CoreServices& services)
        : _services(services)
    {
    }

    // Also resets the selection to this picture. It may be called while the window is open, and
    // then the grid is reloaded.
    void Setup(const Engine::Text& playerAvatarId);

    int GetCellsCount() override;
    void UpdateCellAtIndex(UIScrollViewCell& cell, int index) override;
    // One kind of cell serves each index.
    std::string GetCellTypeKeyForIndex(int /*index*/) override { return "main"; }
    void CellWillDraw(UIScrollViewCell& cell) override;

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    void SetWaiting(bool isWaiting);
    void HandleAvatarCellClicked(const Engine::Text& avatarId);
    void HandleChangeAvatarClicked();

    Client::CoreLoop::CoreServices& _services;
    // Changed by Setup alone; a successful answer closes the window without touching it.
    Engine::Text _playerAvatarId;
    // Differs from the id above only after a click on another picture, and only then can the
    // change be sent.
    Engine::Text _selectedAvatarId;
    Engine::Subscriptions _answer; ///< The subscriptions while an answer is awaited.
    bool _isWaiting = false; ///< An answer is awaited. Until then, the choice stays as it was sent.
};

} // namespace UISystem
