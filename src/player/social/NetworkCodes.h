#pragma once

namespace game::player {

/// The names of the social networks in the start parameters and in commands.
struct NetworkCodes {
    static constexpr const char* FB = "FB";  ///< Facebook
    static constexpr const char* OK = "OK";  ///< Odnoklassniki
    /// What SocialApi::network() gives on a phone until the player has logged in.
    static constexpr const char* MOBILE = "mobile";

    // Only web builds run on these.

    static constexpr const char* FB_INSTANT = "FB_INSTANT";
    static constexpr const char* VK = "VK";
    static constexpr const char* YM = "YM";
    static constexpr const char* DEV = "DEV";  ///< no network
};

}  // namespace game::player
