/*
 * Wires four buttons so that a tap opens the configured address; as a template it takes any view
 * class that has button fields with these names.
 */
#pragma once

#include "engine/base/Subscriptions.h"
#include "engine/device/Application.h"
#include "foundation/ProjectConfiguration.h"
#include "ui/widgets/UIButton.h"

namespace UISystem {

/// Connects the view's four buttons with the game's pages elsewhere.
template <class View>
void AddSocialLinks(Engine::Subscriptions& subscriptions, View& view)
{
    const ConfigurationData& pages = ProjectConfiguration::Instance().StaticData();
    const std::pair<UIButton*, Engine::Text> links[] = {
        {view.BtnFB.Get(), pages.FacebookAdress},
        {view.BtnInstagram.Get(), pages.InstagramAdress},
        {view.BtnReddit.Get(), pages.ChatServerAdress},
        {view.BtnGiphy.Get(), pages.GiphyAdress},
    };
    // The address is copied into the handler, because the array ends with this call, long before a
    // tap.
    for (const auto& [button, address] : links)
        subscriptions.Add(button->Command().OnClick,
                          [address = address](UIButton&) { Engine::App().OpenAddress(address.Str()); });
}

} // namespace UISystem
