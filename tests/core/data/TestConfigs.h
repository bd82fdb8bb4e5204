/*
 * Fills a `ConfigSystem` the way a server's answer would: entries are gathered in one
 * `ConfigListResponse`, which then passes through a `NetworkLayer` that the object owns. While the
 * object lives, `ConfigLocator` points at its configs and the persistent folder is a temporary
 * one. The destructor sets the locator to null instead of restoring an earlier value, so only one
 * such object should live at a time.
 */
#pragma once

#include <memory>
#include <vector>

#include "core/data/ConfigLocator.h"
#include "engine/base/TypeName.h"
#include "engine/device/Files.h"
#include "local_server/GameData.h"
#include "model/ISerializer.h"
#include "model/session/SessionMessages.h"
#include "network/NetworkLayer.h"
#include "tests/foundation/TemporaryFolder.h"

/// Provides `ConfigLocator` with configs without a server: those that the test hands over, or all of the local game.
class TestConfigs final {
public:
    using ConfigPtr = std::shared_ptr<Shared::Messages::Configs::BaseConfig>;

    TestConfigs()
    {
        for (const auto& offer : LocalServer::GameData::Load("local_server/data")->Offers())
            Add(offer.Name, {offer.Bytes.begin(), offer.Bytes.end()});
        Deliver();
    }
    explicit TestConfigs(const std::vector<ConfigPtr>& configs)
    {
        for (const ConfigPtr& config : configs)
            Add(std::string(Engine::TypeNameOf(*config)), Network::NetworkLayer::SerializerInstance().Compress(config));
        Deliver();
    }
    ~TestConfigs()
    {
        Client::ConfigLocator::ProvideConfig(nullptr);
        Engine::Folders().Persistent = _previousFolder;
    }

private:
    void Add(const std::string& name, Shared::Bytes bytes)
    {
        const auto entity = std::make_shared<Shared::Messages::ConfigListEntity>();
        entity->ConfigName = name;
        entity->Hash = "1";
        entity->ConfigData = std::move(bytes);
        _list->Configs.push_back(entity);
    }
    void Deliver()
    {
        Client::ConfigLocator::ProvideConfig(&_configs);
        // The list is not handed to `_configs` directly but comes through `_network`, so `Init`
        // has to join the two first.
        _configs.Init(_network);
        _network.OnReceve(_list);
    }

    const TemporaryFolder _folder;
    // Depends on the member order: `_folder` must exist before its path is swapped in, and both
    // happen before a constructor body delivers the configs.
    const std::string _previousFolder = std::exchange(Engine::Folders().Persistent, _folder.Path);
    std::shared_ptr<Shared::Messages::ConfigListResponse> _list =
        std::make_shared<Shared::Messages::ConfigListResponse>();
    Network::NetworkLayer _network;
    Client::ConfigSystem _configs;
};
