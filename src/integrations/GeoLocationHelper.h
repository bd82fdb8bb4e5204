#pragma once

#include <string>
#include <string_view>

#include "engine/base/Event.h"

namespace Client {

/// Finds out where the player is, as far as it matters for privacy rules and analytics. Each value is found once and
/// then stored.
class GeoLocationHelper final {
public:
    struct LocationData {
        std::string country;
        std::string countryCode;
        std::string regionName;
        std::string region;
        std::string city;
        std::string district;

        /// Gives the members in their order with "|" between them.
        std::string ToString() const;
        /// Reads such a text with "|" between the members. Members that the text does not have stay empty.
        static LocationData CreateFromString(std::string_view text);
        /// Reads the service's answer.
        static LocationData CreateFromJSON(std::string_view text);
    };

    static Engine::Event<const LocationData&>& OnLocationReceived();
    /// Announces the stored location at once, or else asks the service that the build's settings name.
    static void GetOrRequstLocation();

    /// Answers whether the player is in California or Virginia, which have privacy rules of their own.
    static bool IsCCPAOrVDPL(const LocationData& data);
    /// Gives the device's language, such as "en-us".
    static std::string GetLanguageIso();
};

} // namespace Client
