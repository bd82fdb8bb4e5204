#pragma once

#include <string>

#include "core/services/Forward.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/view/ParticleRenderer.h"
#include "ui/widgets/SmallWidgets.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/BaseController.h"

namespace UISystem {

class SponsorSelectedWindowView final : public BaseView {
public:
    Engine::Ref<Engine::ParticleSystem> _fxNewSponsor; ///< The effect with logos that burst from the badge.
    Engine::Ref<Engine::ParticleRenderer> _fxRenderer;
    Engine::Ref<Engine::Image> _imgSponsorIcon;
    Engine::Ref<UIHsvModifierUpdated> _hsvFrame; ///< The frame is gold, and silver while this effect is on.
    Engine::Ref<UIButton> _btnClose;
    Engine::Ref<Engine::Label> _lblSponsorName;

    FIELDS(FIELDS_OF(BaseView), FIELD(_fxNewSponsor), FIELD(_fxRenderer), FIELD(_imgSponsorIcon), FIELD(_hsvFrame),
           FIELD(_btnClose), FIELD(_lblSponsorName))
};

/// Celebrates the sponsor that the player has signed. It can be closed when the celebration is over.
class SponsorSelectedWindowController final : public WindowController<SponsorSelectedWindowView> {
public:
    static constexpr float SECONDS_UNTIL_CLOSE = 4.5f;

    Engine::Text OverridedSponsor = ""; ///< This sponsor is shown once in place of the player's own.
    Engine::Event<> OnClose;

    explicit SponsorSelectedWindowController(Client::IPlayerData& playerData)
        : _playerData(playerData)
    {
    }

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    void ShowLogo(const std::shared_ptr<Engine::Sprite>& logo);
    void ShowCloseButton();
    void HandleCloseClick(UIButton&);

    Client::IPlayerData& _playerData;
};

} // namespace UISystem
