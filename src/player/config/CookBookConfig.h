#pragma once

#include <string>
#include <vector>

#include "platform/base/Value.h"

namespace game::player {

struct CookBookRecipeItem {
    void parse(const Value& data);

    bool hasIcon() const { return !icon.empty(); }
    std::string iconSmallUrl() const { return iconUrl("small"); }
    std::string iconDisabledUrl() const { return iconUrl("disabled"); }
    std::string iconLargeUrl() const { return iconUrl("large"); }

    /// The level that the recipe belongs to.
    int level = 0;
    int page = 0;
    /// A translation key.
    std::string name;
    std::string ingredients;
    std::string recipe;
    std::string youtubeUrl;
    std::string shareImageUurl;
    /// The base name of the icon files.
    std::string icon;

private:
    std::string iconUrl(const std::string& variant) const { return "cookbook/" + icon + "_" + variant + ".png"; }
};

/// The recipes of the cookbook.
class CookBookConfig {
public:
    explicit CookBookConfig(const Value& list = {});

    /// Sorted by page.
    const std::vector<CookBookRecipeItem>& listData() const { return _listData; }
    /// The first recipe on the page; null for none.
    const CookBookRecipeItem* findByPage(int page) const;
    /// The largest int when there are no recipes.
    int firstRecipeLevel() const;

    /// Appends 30 made-up recipes, for trying out the views.
    void createFakeData();

private:
    std::vector<CookBookRecipeItem> _listData;
};

}  // namespace game::player
