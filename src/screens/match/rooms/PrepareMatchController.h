#pragma once

#include <cstdint>
#include <memory>
#include <optional>

#include "core/services/Forward.h"
#include "screens/match/rooms/TipsUtil.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

class SoundBehaviour;
namespace Engine {
class Animator;
class Image;
class Label;
} // namespace Engine
namespace Shared::Messages {
struct ErrorResponse;
struct PurchaseItemResponse;
struct ShortPlayerData;
struct StartMatchResponse;
} // namespace Shared::Messages

namespace UISystem {

class BaseAlertWindowController;
class ItemCardData;
class PlayerNickname;
class PrepareMatchConsumables;
class PrepareMatchStats;
class UIButton;

/// The view's animator shows the search from "Intro" on, and the opponent from "MatchFound" or "MatchFoundTutorial" on.
class PrepareMatchView final : public BaseView {
public:
    Engine::Ref<Engine::Animator> _animator;
    Engine::Ref<UIButton> _cancelButton; ///< The button is hidden at first, and the animator may offer it.
    Engine::Ref<Engine::Label> _tipsText;
    Engine::Ref<Engine::Label> _prizeBonusText;
    Engine::Ref<Engine::Label> _playerRating;
    Engine::Ref<Engine::Label> _opponentRating;
    Engine::Ref<SoundBehaviour> _soundBehaviour;
    Engine::Ref<PlayerNickname> _playerNick;
    Engine::Ref<PlayerNickname> _opponentNick;
    Engine::Ref<Engine::Image> _playerAvatar;
    Engine::Ref<Engine::Image> _opponentAvatar;
    Engine::Ref<PrepareMatchStats> _playersStats;
    Engine::Ref<PrepareMatchConsumables> _consumables;
    Engine::Ref<Engine::SceneObject> _crowd; ///< The crowd takes the place of the boosters while there are none.

    FIELDS(FIELDS_OF(BaseView), FIELD(_animator), FIELD(_cancelButton), FIELD(_playersStats), FIELD(_consumables),
           FIELD(_tipsText), FIELD(_prizeBonusText), FIELD(_playerRating), FIELD(_opponentRating),
           FIELD(_soundBehaviour), FIELD(_playerNick), FIELD(_opponentNick), FIELD(_playerAvatar),
           FIELD(_opponentAvatar), FIELD(_crowd))
};

/// The window between the choice of a lane and the match. It asks the server for an opponent, and shows who it is.
class PrepareMatchController final : public WindowController<PrepareMatchView> {
public:
    static constexpr float FAKE_WAITING_TIME = 4.0f; ///< The seconds before the server is asked.
    static constexpr float TUTORIAL_FAKE_WAITING_TIME = 2.0f;

    Engine::Event<> OnMatchFound;
    Engine::Event<> OnCancelMatch; ///< The player has waited enough, or the server found nobody.

    int32_t SelectedRoomId = 0; ///< The room of the match, which is set before each show.

    explicit PrepareMatchController(Client::CoreLoop::CoreServices& services)
        : _services(services)
    {
    }

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    bool IsTutorialMatch() const;
    void TrackOpening() const;
    void SetupConsumables();
    bool CanBuyConsumable(const ItemCardData& card) const;
    void OnConsumablesBuy(const ItemCardData& card);
    void OnPurchaseItemResponse(const std::shared_ptr<Shared::Messages::PurchaseItemResponse>& response);
    /// Asks the server for a match, after waiting for the booster that the player is buying.
    void RequestServerMatch();
    void OnMatchFoundResponse(const std::shared_ptr<Shared::Messages::StartMatchResponse>& response);
    void OnLateResponse(const std::shared_ptr<Shared::Messages::StartMatchResponse>& response);
    void OnErrorResponse(const std::shared_ptr<Shared::Messages::ErrorResponse>& response);
    void ShowStats(const Shared::Messages::ShortPlayerData& opponent);
    void ShowOpponentFind(bool isTutorial);
    void ShowNoOpponent();
    void RaiseMatchFound() { OnMatchFound.Raise(); }
    void HandleCancelClick(UIButton& button);
    void CancelMatch();
    void NewTipChoosen(const char* tip);

    Client::CoreLoop::CoreServices& _services;
    std::optional<int32_t> _matchRequestId; ///< The id of the latest request in this showing.
    std::optional<int32_t> _purchaseRequestId;
    bool _isOpponentFound = false;
    bool _isConsumableBuyInProgress = false;
    bool _consumablePurchased = false; ///< The player has bought a booster since the window was opened.
    std::shared_ptr<void> _noRewards; ///< Keeps rewards from being shown over the search.
    std::shared_ptr<BaseAlertWindowController> _noOpponentAlert; ///< The message is null until it is first needed.
    TipsUtil _tipsUtil;
};

} // namespace UISystem
