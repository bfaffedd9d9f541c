/*
 * Builds and parses the names of level files and computes the hash that stands before a level's
 * body.
 */
#include "match3/levels/LevelFile.h"

#include <fmt/format.h>

#include <charconv>

#include "platform/util/Md5Extension.h"

namespace game::match3 {

namespace {

constexpr std::string_view PREFIX = "level_";

}  // namespace

std::string LevelFile::name(int numberInArchive, int testGroup) {
    return fmt::format("{}{}_ab{}.xml", PREFIX, numberInArchive, testGroup);
}

// Reads "level_12_ab3.xml" as 12. A number that is missing or too big for an int gives nothing, as
// does one not followed by "_ab"; the text after that isn't checked.
std::optional<int> LevelFile::numberInArchive(std::string_view name) {
    int number = 0;
    if (!name.starts_with(PREFIX)) {
        return std::nullopt;
    }
    name.remove_prefix(PREFIX.size());
    const auto [end, error] = std::from_chars(name.begin(), name.end(), number);
    return error == std::errc() && name.substr(end - name.begin()).starts_with("_ab") ? std::optional(number)
                                                                                      : std::nullopt;
}

// The number is part of the hash, so a file copied to another level's name no longer matches.
std::string LevelFile::hash(int numberInArchive, std::string_view body, std::string_view salt) {
    return Md5Extension::encode(fmt::format("{}{}{}", numberInArchive, body, salt));
}

}  // namespace game::match3
