#pragma once

#include <memory>

#include "engine/ui/Image.h"

namespace UISystem {

/// The mark of a player's sponsor. It is gold for sponsors of the paid season pass, and silver for the others.
class SponsorFrame final : public Engine::Behaviour {
public:
    void SetupSponsor(std::shared_ptr<Engine::Sprite> logo, bool isPremium)
    {
        constexpr Engine::Color GOLD = Engine::Color::FromBytes(0xFF, 0xD3, 0x4D);
        constexpr Engine::Color SILVER = Engine::Color::FromBytes(0xC9, 0xD2, 0xE6);
        _imgLogo->SetSprite(std::move(logo));
        _imgFrame->SetColor(isPremium ? GOLD : SILVER);
    }

    FIELDS(FIELD(_imgLogo), FIELD(_imgFrame))

private:
    Engine::Ref<Engine::Image> _imgLogo;
    Engine::Ref<Engine::Graphic> _imgFrame;
};

} // namespace UISystem
