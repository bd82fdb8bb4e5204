#pragma once

#include <string_view>

#include "local_server/GameData.h"
#include "model/match/MatchTuning.h"

/// Gives a config as the game server on this machine sends it.
inline const LocalServer::Json& ServerConfig(std::string_view name)
{
    return LocalServer::GameData::Load("local_server/data")->Config(name);
}

/// Gives the config that tells what the spin of a ball means.
inline Shared::Messages::Configs::StatConversionConfig SpinStats()
{
    Shared::Messages::Configs::StatConversionConfig stats;
    const LocalServer::Json& config = ServerConfig("StatConversionConfig");
    const auto read = [&](const char* name, auto& table) {
        for (const auto& row : config.at(name))
            table.push_back({row.at("Key").get<float>(), row.at("Value").get<float>()});
    };
    read("SpinToRPM", stats.SpinToRPM);
    read("SpinToTilt", stats.SpinToTilt);
    read("SpinToRotation", stats.SpinToRotation);
    return stats;
}
