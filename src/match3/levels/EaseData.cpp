/*
 * Reads one ease from a level's settings into plain fields, under one of five fixed names.
 */
#include "match3/levels/EaseData.h"

#include <algorithm>

#include "match3/board/SettingsReader.h"

namespace game::match3 {

bool EaseData::isKey(std::string_view name) {
    constexpr std::string_view SIZE_TYPES_EASE[] = {"low", "medium", "high", "mega", "giga"};
    return std::ranges::find(SIZE_TYPES_EASE, name) != std::end(SIZE_TYPES_EASE);
}

EaseData::EaseData(std::string_view name, const Value& settings) : key(name) {
    const SettingsReader reader(settings);
    r = reader.integer("r");
    c1 = reader.integer("c1");
    c2 = reader.integer("c2");
    t1 = reader.text("t1");
    t2 = reader.text("t2");
    // If the level leaves these three out, they keep the defaults of their fields: 0, 100 and 0.
    reader.integerIfPresent("sm", sm);
    reader.integerIfPresent("ai", ai);
    reader.integerIfPresent("un", un);
    ue = reader.flag("ue");
    uf = reader.flag("uf");
}

}  // namespace game::match3
