/*
 * Finds what kind of file some bytes are by comparing their beginning with a short table, where
 * the first match wins.
 */
#include "animation/reading/BytesType.h"

namespace game::animation {

std::string_view BytesType::getType(std::span<const std::byte> bytes) {
    static constexpr std::pair<std::string_view, std::string_view> KINDS[] = {
        {"ATF", "atf"}, {"CWS", "swf"},     {"FWS", "swf"},  {"ZWS", "swf"},
        {"PK", "zip"},  {"\x89PNG", "png"}, {"\xFF", "jpg"},
    };
    const std::string_view text = asText(bytes);
    for (const auto& [beginning, kind] : KINDS) {
        // Fewer than four bytes have no kind, even if they are "PK".
        if (text.size() >= 4 && text.starts_with(beginning)) {
            return kind;
        }
    }
    return {};
}

}  // namespace game::animation
