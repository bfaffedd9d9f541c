#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace game {

struct StringUtils {
    StringUtils() = delete;

    /// Replaces the placeholders "$0" to "$9" with the parameters, in order of appearance: the digits are ignored.
    /// Leftover placeholders are removed.
    static std::string format(std::string_view text, const std::vector<std::string>& params);

    static std::string replaceAll(std::string text, std::string_view from, std::string_view to);

    /// The sum of the text's UTF-16 code units.
    static int idFromString(std::string_view text);

    /// Pads with trailing spaces to `minLength` UTF-16 code units.
    static std::string addSpacesTillLength(std::string_view text, int minLength);
};

}  // namespace game
