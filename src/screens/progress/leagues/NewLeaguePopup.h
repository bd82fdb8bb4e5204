#pragma once

#include <memory>
#include <string>

#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class Image;
class Label;
class ParticleSystem;
class Renderer;
class Sprite;
class Texture;
} // namespace Engine

namespace UISystem {

class UIButton;

class NewLeaguePopupView final : public BaseView {
public:
    Engine::Ref<Engine::Rectangle> Background;
    Engine::Ref<Engine::ParticleSystem> NewLeagueParticles; ///< The effect with small copies of the league's sign.
    Engine::Ref<Engine::Renderer> NewLeagueRenderer;
    Engine::Ref<Engine::Renderer> GlowRenderer;
    Engine::Ref<UIButton> BtnClose;
    Engine::Ref<Engine::Image> ImgLeagueIcon;
    Engine::Ref<Engine::Label> LblTitle;

    FIELDS(FIELDS_OF(BaseView), FIELD(Background), FIELD(NewLeagueParticles), FIELD(NewLeagueRenderer),
           FIELD(GlowRenderer), FIELD(BtnClose), FIELD(ImgLeagueIcon), FIELD(LblTitle))
};

/// Celebrates the league that the player has reached. It can be closed after a while.
class NewLeaguePopupController final : public WindowController<NewLeaguePopupView> {
public:
    static constexpr float SECONDS_BEFORE_CLOSE = 4.5f;

    /// Sets the league for the next showing. The name is a text, not a key.
    void SetLeagueIcon(std::string leagueName, std::shared_ptr<Engine::Sprite> icon,
                       std::shared_ptr<Engine::Texture> glow, std::shared_ptr<Engine::Texture> glossMask);

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    void SetupParticles();
    void ShowCloseButton();

    std::string _leagueName;
    std::shared_ptr<Engine::Sprite> _leagueIcon;
    std::shared_ptr<Engine::Texture> _leagueGlow;
    std::shared_ptr<Engine::Texture> _leagueGlossMask;
};

} // namespace UISystem
