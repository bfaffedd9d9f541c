#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace game {

struct StringUtils {
    StringUtils() = delete;

    /// Puts the parameters in place of "$0" to "$9", in the order in which these stand: what their digits say doesn't
    /// count. Those that are left over go.
    static std::string format(std::string_view text, const std::vector<std::string>& params);

    /// The sum of its UTF-16 units.
    static int idFromString(std::string_view text);

    /// With blanks behind it up to so many UTF-16 units.
    static std::string addSpacesTillLength(std::string_view text, int minLength);
};

}  // namespace game
