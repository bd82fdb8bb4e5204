#pragma once

#include "core/data/GameConstants.h"
#include "engine/base/Subscriptions.h"
#include "engine/device/Application.h"
#include "ui/widgets/UIButton.h"

namespace UISystem {

/// Connects the view's four buttons with the game's pages elsewhere.
template <class View>
void AddSocialLinks(Engine::Subscriptions& subscriptions, View& view)
{
    using namespace Game::Constants;
    const std::pair<UIButton*, const char*> links[] = {
        {view.BtnFB.Get(), FB_LINK},
        {view.BtnInstagram.Get(), INSTRAGRAM_LINK},
        {view.BtnReddit.Get(), DISCORD_LINK},
        {view.BtnGiphy.Get(), GIPHY_LINK},
    };
    for (const auto& [button, address] : links)
        subscriptions.Add(button->Command().OnClick,
                          [address = address](UIButton&) { Engine::App().OpenAddress(address); });
}

} // namespace UISystem
