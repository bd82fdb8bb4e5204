#pragma once

#include <string>
#include <string_view>

#include "engine/base/Event.h"

namespace Client {

/// Where the player is, as far as it matters for privacy rules and analytics. Each is found once and then stored.
class GeoLocationHelper final {
public:
    struct LocationData {
        std::string country;
        std::string countryCode;
        std::string regionName;
        std::string region;
        std::string city;
        std::string district;

        /// The members in their order with "|" between them.
        std::string ToString() const;
        /// Members that the text does not have stay empty.
        static LocationData CreateFromString(std::string_view text);
        /// From the service's answer.
        static LocationData CreateFromJSON(std::string_view text);
    };

    static Engine::Event<const LocationData&>& OnLocationReceived();
    /// Announces the stored location at once, or else asks the service that the build's settings name.
    static void GetOrRequstLocation();

    /// California and Virginia have rules of their own.
    static bool IsCCPAOrVDPL(const LocationData& data);
    /// The device's language, such as "en-us".
    static std::string GetLanguageIso();
};

} // namespace Client
