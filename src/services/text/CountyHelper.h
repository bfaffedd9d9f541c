#pragma once

#include <optional>
#include <string_view>

namespace game::services {

/// Which languages ("ru") and countries ("RU") belong to the Commonwealth of Independent States and its neighbours.
/// Case counts.
struct CountyHelper {
    CountyHelper() = delete;

    static bool isSNGLanguage(std::string_view lang);
    static bool isSNGCountryCode(std::string_view code);

    /// Decided by the device's language, or else by the country, if it is known.
    static bool isSNGCountry(const std::optional<std::string>& code);
    /// Whether the game's current language is one of them.
    static bool isCurrentSNGLanguage();
};

}  // namespace game::services
