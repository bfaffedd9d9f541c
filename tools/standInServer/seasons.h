// The calendar of sales and chest events. All times are server times in seconds.
#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

namespace game::stand_in {

struct Season {
    /// As sales, and with "Chest" behind it chest events, are named.
    std::string_view name;
    int64_t begin;
    int64_t end;
};

/// Nothing between the seasons.
std::optional<Season> findSeason(int64_t time);

/// The seven days from Monday on.
struct Week {
    explicit Week(int64_t time);

    int64_t begin;
    int64_t end;
};

}  // namespace game::stand_in
