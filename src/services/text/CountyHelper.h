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

    /// By the machine's language, or else by the country, where it is known.
    static bool isSNGCountry(const std::optional<std::string>& code);
    /// Whether the game speaks one of them now.
    static bool isCurrentSNGLanguage();
};

}  // namespace game::services
