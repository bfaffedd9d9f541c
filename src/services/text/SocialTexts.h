#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace game::services {

struct SocialTexts {
    SocialTexts() = delete;

    /// A text for a post or a request on a social network. Numbered characters in it ("&#9829;") are left out for all
    /// networks but "VK", which shows them.
    static std::string getText(std::string_view network, std::string_view id, const std::vector<std::string>& params);
};

}  // namespace game::services
