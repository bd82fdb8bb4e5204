#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "core/services/Forward.h"
#include "model/ads/Placements.h"
#include "screens/match/rooms/PinLayoutCell.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class Label;
}
namespace Shared::Messages::Configs {
struct RoomPinLayout;
}

namespace UISystem {

class SeasonPassBuyPopupController;
class UIButton;

/// The tab of one rack to choose.
class SelectPinLayoutTab final : public Engine::Behaviour {
public:
    UIButton& Button() const { return *_button; }
    const Engine::Text& PinLayoutId() const { return _pinLayoutId; }
    void SetupPattern(const Engine::Text& layoutId, const Shared::Messages::Configs::PinLayoutConfig* config);
    void SetSelected(bool isSelected);

    FIELDS(FIELD(_pinLayout), FIELD(_button), FIELD(_objSelected))

private:
    Engine::Ref<PinLayoutCell> _pinLayout;
    Engine::Ref<UIButton> _button;
    Engine::Ref<Engine::SceneObject> _objSelected;
    Engine::Text _pinLayoutId;
};

/// The tabs of a room's racks, of which one is chosen.
class SelectPinLayoutTabHolder final : public Engine::Behaviour {
public:
    using PinLayouts = Engine::List<std::shared_ptr<Shared::Messages::Configs::RoomPinLayout>>;

    /// Shows the layouts, and chooses the first.
    void SetupPatterns(const PinLayouts& layouts, const Shared::Messages::Configs::PinLayoutConfig* config);
    void SwitchToTab(UIButton& button);
    /// Gives the chosen layout's id. It is empty when there is none, which stands for the full rack.
    const Engine::Text& SelectedPinLayoutId() const { return _selectedPinLayoutId; }

    FIELDS(FIELD(_dummyTab))

private:
    Engine::Ref<SelectPinLayoutTab> _dummyTab; ///< The pattern for the tabs, which is never seen itself.
    /// The tabs are kept for later use, so that their number never falls.
    std::vector<Engine::Ref<SelectPinLayoutTab>> _tabs;
    Engine::Text _selectedPinLayoutId;
};

class SelectPinLayoutPopupView final : public BaseView {
public:
    Engine::Ref<Engine::Label> _lblTitle;
    Engine::Ref<Engine::Label> _lblMessage;
    Engine::Ref<UIButton> _btnPlay;
    Engine::Ref<UIButton> _btnClose;
    Engine::Ref<UIButton> _btnDebugPlay;
    Engine::Ref<UIButton> _btnPremiumSeasonPass;
    Engine::Ref<Engine::SceneObject> _imgAds;
    Engine::Ref<Engine::SceneObject> _imgHighlight;
    Engine::Ref<Engine::SceneObject> _imgPremium;
    Engine::Ref<Engine::SceneObject> _objSeasonPassHolder;
    Engine::Ref<SelectPinLayoutTabHolder> _pinLayoutTabHolder;

    FIELDS(FIELDS_OF(BaseView), FIELD(_lblTitle), FIELD(_lblMessage), FIELD(_btnPlay), FIELD(_btnClose),
           FIELD(_btnDebugPlay), FIELD(_btnPremiumSeasonPass), FIELD(_imgAds), FIELD(_imgHighlight), FIELD(_imgPremium),
           FIELD(_objSeasonPassHolder), FIELD(_pinLayoutTabHolder))
};

/// The choice of pins for a practice match. With the season pass the match begins at once, and else after an
/// advertisement.
class SelectPinLayoutPopupController final : public WindowController<SelectPinLayoutPopupView> {
public:
    Engine::Event<int32_t, const Engine::Text&> OnPracticePlayClick; ///< Tells the room and the pin layout.

    explicit SelectPinLayoutPopupController(Client::CoreLoop::CoreServices& services)
        : _services(services)
    {
    }

    /// Sets the room. It has to be called right after the show.
    void Setup(int32_t roomId);

protected:
    void OnWindowDidShow() override;

private:
    using PlacementId = Shared::Messages::Placements::Configs::PlacementId;

    bool IsPremium() const;
    /// Shows on what terms the player may practise.
    void SwitchForAds();
    void OnPremiumChanged(const bool&) { SwitchForAds(); }
    void HandlePlayPracticeClick(UIButton&);
    void HandlePremiumSeasonPassClick(UIButton&);
    void Play();

    Client::CoreLoop::CoreServices& _services;
    int32_t _selectedRoomId = 0;
    bool _hasPlayed = false; ///< The player has chosen to play in this showing. The way into the match takes a moment.
    std::shared_ptr<SeasonPassBuyPopupController> _seasonPassBuyController;
};

} // namespace UISystem
