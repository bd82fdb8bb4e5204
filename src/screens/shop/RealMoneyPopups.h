#pragma once

#include <cstdint>
#include <string>

#include "core/services/Forward.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

// These windows are about things that are only sold for real money, which nobody takes here. One small window says so.

namespace Engine {
class Label;
}

namespace UISystem {

class UIButton;

class RealMoneyPopupView : public BaseView {
public:
    Engine::Ref<UIButton> BtnClose;
    Engine::Ref<UIButton> BtnCloseBack; ///< The dark area around the window.
    Engine::Ref<Engine::Label> LblText;

    FIELDS(FIELDS_OF(BaseView), FIELD(BtnClose), FIELD(BtnCloseBack), FIELD(LblText))
};
class BuyGoldPopupView final : public RealMoneyPopupView {
    FIELDS(FIELDS_OF(RealMoneyPopupView))
};
class RemoveAdsPopupView final : public RealMoneyPopupView {
    FIELDS(FIELDS_OF(RealMoneyPopupView))
};
class SeasonPassBuyPopupView final : public RealMoneyPopupView {
    FIELDS(FIELDS_OF(RealMoneyPopupView))
};

class RealMoneyPopupController : public WindowController<RealMoneyPopupView> {
public:
    explicit RealMoneyPopupController(Client::CoreLoop::CoreServices& /*services*/) { }

protected:
    virtual std::string Text() const;
    /// Writes the text. Nothing happens before the first show.
    void ShowText();

    void OnWindowDidShow() override;
};

/// The window that opens when the player lacks gold for something.
class BuyGoldPopupController final : public RealMoneyPopupController {
public:
    using RealMoneyPopupController::RealMoneyPopupController;

    void Setup(uint64_t neededGold);
    /// Opens over the window in which something was to be paid.
    static void ShowMissing(Client::CoreLoop::CoreServices& services, uint64_t gold);

private:
    std::string Text() const override;

    uint64_t _neededGold = 0;
};

class RemoveAdsPopupController final : public RealMoneyPopupController {
public:
    std::string Source; ///< The part of the game where the window was opened.
    Engine::Event<bool> OnWindowClosed; ///< Tells whether the thing was bought.

    using RealMoneyPopupController::RealMoneyPopupController;

protected:
    void OnWindowDidHide() override { OnWindowClosed.Raise(false); }
};

class SeasonPassBuyPopupController final : public RealMoneyPopupController {
public:
    std::string ShowSource; ///< The part of the game where the window was opened.

    using RealMoneyPopupController::RealMoneyPopupController;
};

} // namespace UISystem
