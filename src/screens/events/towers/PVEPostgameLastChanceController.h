#pragma once

#include <memory>
#include <string>

#include "core/services/Forward.h"
#include "core/services/PendingRequest.h"
#include "integrations/AnalyticParameters.h"
#include "model/fame/Towers.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class Image;
class Label;
} // namespace Engine
namespace Gameplay {
class PVEMatchModule;
}
namespace Shared::Messages::Fame {
struct PurchaseSaveProgressResponse;
}

namespace UISystem {

class UIButton;

class PVEPostgameLastChanceView final : public BaseView {
public:
    Engine::Ref<Engine::Label> _lblTitle;
    Engine::Ref<Engine::Label> _lblPrice;
    Engine::Ref<Engine::Label> _lblPlayerGold;
    Engine::Ref<Engine::Image> _imgPlayerAvatar;
    Engine::Ref<UIButton> _btnPlayerGold;
    Engine::Ref<UIButton> _btnRestart;
    Engine::Ref<UIButton> _btnRestartForAd;
    Engine::Ref<UIButton> _btnGiveup;

    FIELDS(FIELDS_OF(BaseView), FIELD(_lblTitle), FIELD(_lblPrice), FIELD(_lblPlayerGold), FIELD(_imgPlayerAvatar),
           FIELD(_btnPlayerGold), FIELD(_btnRestart), FIELD(_btnRestartForAd), FIELD(_btnGiveup))
};

/// Offers to play the lost floor of a tower again, for gold or for a video. It closes with either answer.
class PVEPostgameLastChanceController final : public WindowController<PVEPostgameLastChanceView> {
public:
    Engine::Action<> OnRestart; ///< The new try is paid.
    Engine::Action<> OnGiveUP;

    /// Makes the window. The title is a text, not a key.
    PVEPostgameLastChanceController(Client::CoreLoop::CoreServices& services,
                                    const Gameplay::PVEMatchModule& matchModule, std::string title);

protected:
    void OnWindowDidShow() override;

private:
    using Response = Shared::Messages::Fame::PurchaseSaveProgressResponse;

    /// Shows the offer for a video, or the one for gold.
    void ShowOffer(bool isForAd);
    void Restart();
    void UpdateButtons();
    void RestartForAd();
    void GiveUp();
    void OnProgressSaved(const std::shared_ptr<Response>& response);
    void OnGoldChanged(const uint64_t& gold);
    void ShowGoldPopup();
    void Close(const Engine::Action<>& answer);
    void Track(const char* event);

    Client::CoreLoop::CoreServices& _services;
    const Gameplay::PVEMatchModule& _matchModule;
    const std::string _titleMsg;
    /// The settings of the towers, which are never null.
    const std::shared_ptr<Shared::Messages::Configs::PVESettingsConfig> _pVESettingsConfig;
    Client::PendingRequest<Response> _payment;
};

} // namespace UISystem
