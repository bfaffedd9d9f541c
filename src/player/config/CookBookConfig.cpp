/*
 * Turns the configuration's list into recipe records and sorts them by page once, in the
 * constructor. The lookups scan that vector and findByPage() returns a pointer into it, which
 * holds until the list grows or the config is replaced.
 */
#include "player/config/CookBookConfig.h"

#include <fmt/format.h>

#include <algorithm>
#include <limits>

#include "platform/base/Numbers.h"
#include "platform/base/SortBy.h"
#include "platform/base/quickSort.h"

namespace game::player {

void CookBookRecipeItem::parse(const Value& data) {
    level = parseInt(data["level"].toText());
    page = parseInt(data["page"].toText());
    name = data["name"].asString();
    ingredients = data["ingredients"].asString();
    recipe = data["recipe"].asString();
    youtubeUrl = data["youtubeUrl"].asString();
    shareImageUurl = data["shareImageUrl"].asString();
    // With "pie" here, iconSmallUrl() gives "cookbook/pie_small.png".
    icon = data["iconUrl"].asString();
}

CookBookConfig::CookBookConfig(const Value& list) {
    for (const Value& recipe : list.items()) {
        _listData.emplace_back().parse(recipe);
    }
    quickSort(_listData, by(&CookBookRecipeItem::page));
}

const CookBookRecipeItem* CookBookConfig::findByPage(int page) const {
    const auto found = std::ranges::find(_listData, page, &CookBookRecipeItem::page);
    return found == _listData.end() ? nullptr : &*found;
}

// The list is ordered by page, so the lowest level need not be at the front and has to be searched
// for.
int CookBookConfig::firstRecipeLevel() const {
    return _listData.empty() ? std::numeric_limits<int>::max()
                             : std::ranges::min_element(_listData, {}, &CookBookRecipeItem::level)->level;
}

void CookBookConfig::createFakeData() {
    for (int i = 0; i < 30; ++i) {
        CookBookRecipeItem& item = _listData.emplace_back();
        // Pages start at 1 and texts at 0: the first item has page 1 and "name_0".
        item.level = item.page = i + 1;
        item.name = fmt::format("name_{}", i);
        item.recipe = fmt::format("recipe_{}", i);
        item.ingredients = fmt::format("ingredients_{}", i);
    }
}

}  // namespace game::player
