#pragma once

#include <algorithm>
#include <string_view>

#include <nlohmann/json.hpp>

#include "engine/device/Files.h"
#include "model/match/MatchTuning.h"

/// A config as the game server on this machine sends it.
inline nlohmann::json ServerConfig(std::string_view name)
{
    const auto configs = nlohmann::json::parse(*Engine::ReadFile("local_server/data/match.json"));
    return *std::ranges::find_if(configs, [&](const auto& config) { return config.value("$type", "") == name; });
}

/// What the spin of a ball means.
inline Shared::Messages::Configs::StatConversionConfig SpinStats()
{
    Shared::Messages::Configs::StatConversionConfig stats;
    const nlohmann::json config = ServerConfig("StatConversionConfig");
    const auto read = [&](const char* name, auto& table) {
        for (const auto& row : config.at(name))
            table.push_back({row.at("Key").get<float>(), row.at("Value").get<float>()});
    };
    read("SpinToRPM", stats.SpinToRPM);
    read("SpinToTilt", stats.SpinToTilt);
    read("SpinToRotation", stats.SpinToRotation);
    return stats;
}
