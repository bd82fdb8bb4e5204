/*
 * Lets the player pick a picture from a grid and sends the choice to the server through the
 * PlayerVisualManager. The window feeds the grid itself: it fills the cells and hears their
 * clicks, and each click moves the selection and reloads the grid. The change button starts a
 * wait, in which the choice is locked, until the manager reports the chosen picture or any answer.
 */
#include "screens/profile/ChangeAvatarWindowController.h"

#include "core/data/LocalConfigHolder.h"
#include "core/data/ProgressVisuals.h"
#include "core/services/CoreServices.h"
#include "engine/ui/Image.h"
#include "integrations/ClientAnalytic.h"
#include "screens/profile/PlayerVisualManager.h"
#include "ui/scroll/UIDynamicGridView.h"
#include "ui/widgets/UIButton.h"

using Engine::Text;

namespace UISystem {

namespace {

// Both the number of cells and their contents come from this list, so an index from the grid fits
// it.
const Engine::List<Client::AvatarData>& Avatars()
{
    return Client::LocalConfigHolder::Default().VisualPlayerConfig->AvatarData;
}

} // namespace

// --- A cell

void ChangeAvatarCell::Setup(const Client::AvatarData& avatarData, bool isSelected)
{
    _avatarId = avatarData.ID;
    _imgAvatar->SetSprite(avatarData.AvatarTexture);
    _objSelected->SetActive(isSelected);
    // The selected picture cannot be clicked a second time.
    _button->SetEnable(!isSelected);
    _button->SetState(isSelected ? ButtonState::Selected : ButtonState::Normal);
}

void ChangeAvatarCell::ShowView(int priority)
{
    UIScrollViewCell::ShowView(priority);
    // Drops what an earlier showing left, so that one click does not raise the event twice.
    _subscriptions.Clear();
    // Sends a copy of the id, because the listener reloads the grid, which may fill this very cell
    // with another picture during the event.
    _subscriptions.Add(_button->Command().OnClick, [this](UIButton&) { OnAvatarClick.Raise(Text(_avatarId)); });
}

void ChangeAvatarCell::HideView()
{
    _subscriptions.Clear();
    UIScrollViewCell::HideView();
}

// --- The window

void ChangeAvatarWindowController::Setup(const Text& playerAvatarId)
{
    // The selection starts at the present picture, so there is nothing to send until another one
    // is clicked.
    _playerAvatarId = _selectedAvatarId = playerAvatarId;
    if (IsActive())
        LocalView()->AvatarGrid->ReloadData();
}

void ChangeAvatarWindowController::OnWindowDidShow()
{
    _services.PlayerVisualManager().SetAvatarWindowShowed(true);
    ChangeAvatarWindowView& view = *LocalView();
    CloseWith({view.BtnCancel});
    _subscriptions.Add(view.BtnChange->Command().OnClick, [this](UIButton&) { HandleChangeAvatarClicked(); });
    // Clears a wait left from an earlier showing and sets both buttons to match the selection.
    SetWaiting(false);
    view.AvatarGrid->Setup(*this, *this);
    view.AvatarGrid->ResetScroll();
}

void ChangeAvatarWindowController::OnWindowWillHide()
{
    // An answer that comes late must not reach a hidden window.
    _answer.Clear();
    if (ChangeAvatarWindowView* view = LocalView())
        view->AvatarGrid->Clear();
}

// Also called with an unchanged state just to work out the buttons anew: with picture A in use,
// selecting B enables the change button and selecting A disables it.
void ChangeAvatarWindowController::SetWaiting(bool isWaiting)
{
    _isWaiting = isWaiting;
    const ChangeAvatarWindowView& view = *LocalView();
    view.BtnChange->SetAvailable(!isWaiting && _selectedAvatarId != _playerAvatarId);
    view.BtnCancel->SetAvailable(!isWaiting);
}

void ChangeAvatarWindowController::HandleAvatarCellClicked(const Text& avatarId)
{
    // The selection must stay the one that was sent, as the answer is compared with it.
    if (_isWaiting)
        return;
    _selectedAvatarId = avatarId;
    SetWaiting(false);
    LocalView()->AvatarGrid->ReloadData();
}

void ChangeAvatarWindowController::HandleChangeAvatarClicked()
{
    if (_selectedAvatarId.empty())
        return;
    _services.ClientAnalytic().TrackEvent(
        "profile_userpic_change", {{"cur_userpic", _playerAvatarId.Str()}, {"new_userpic", _selectedAvatarId.Str()}});
    SetWaiting(true);
    Client::PlayerVisualManager& manager = _services.PlayerVisualManager();
    // A second try after a refusal would otherwise leave two sets of handlers.
    _answer.Clear();
    _answer.Add(manager.OnAvatarChanged, [this](const Text& avatarId) {
        if (avatarId == _selectedAvatarId) // Another picture is the answer to somebody else.
            HideWindow();
    });
    // After an answer that leaves the window open, the player can choose and send again.
    _answer.Add(manager.OnAnswered, [this] { SetWaiting(false); });
    // Sent only after subscribing, so that even an immediate answer is heard.
    manager.ChangeAvatar(_selectedAvatarId);
}

// --- Its list

int ChangeAvatarWindowController::GetCellsCount() { return Avatars().Count(); }

void ChangeAvatarWindowController::UpdateCellAtIndex(UIScrollViewCell& cell, int index)
{
    const Client::AvatarData& data = Avatars()[static_cast<size_t>(index)];
    dynamic_cast<ChangeAvatarCell&>(cell).Setup(data, data.ID == _selectedAvatarId);
}

void ChangeAvatarWindowController::CellWillDraw(UIScrollViewCell& cell)
{
    cell.Handlers.Add(dynamic_cast<ChangeAvatarCell&>(cell).OnAvatarClick,
                      {*this, &ChangeAvatarWindowController::HandleAvatarCellClicked});
}

} // namespace UISystem
