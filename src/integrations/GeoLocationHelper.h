#pragma once

#include <array>
#include <string>
#include <string_view>

#include "engine/base/Event.h"

namespace Client {

/// Where the player is, as far as it matters for privacy rules and analytics.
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

    private:
        static constexpr std::array MEMBERS{&LocationData::country, &LocationData::countryCode,
                                            &LocationData::regionName, &LocationData::region,
                                            &LocationData::city, &LocationData::district};
    };

    static Engine::Event<const LocationData&>& OnLocationReceived();
    /// Nobody here knows where the player is: it says so in the log, and no location comes.
    static void GetOrRequstLocation();

    /// California and Virginia have rules of their own.
    static bool IsCCPAOrVDPL(const LocationData& data);
    /// The device's language, such as "en-us".
    static std::string GetLanguageIso();
};

} // namespace Client
