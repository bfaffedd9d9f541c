#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace game::services {

struct SocialTexts {
    SocialTexts() = delete;

    /// The translation key of a social text.
    static std::string getId(std::string_view id) { return "socialTexts_" + std::string(id); }

    /// A text for a post or a request on a social network. Numeric character references in it ("&#9829;") are left out
    /// for all networks but "VK", which shows them.
    static std::string getText(std::string_view network, std::string_view id, const std::vector<std::string>& params);
};

}  // namespace game::services
