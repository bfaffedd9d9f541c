// Finds functions, types and constants that nothing uses.
#pragma once

#include <span>
#include <string>
#include <vector>

namespace game::tools {

struct Source {
    std::string path;
    std::string text;
};

/// What stays although nothing uses it: "Shop::open" or "open" outside of classes. "Shop" stays with all its members.
struct Kept {
    std::string name;
    int line = 0;
};

struct Unused {
    std::vector<std::string> found;         ///< such as "src/shop/Shop.h:12: error: nothing uses Shop::open"
    std::vector<const Kept*> neededNoMore;  ///< used now, or gone
};

/// Follows the names from main(). A name is used wherever code that is used itself mentions it. So two functions of one
/// name are only found when nobody uses either, and virtual functions only when nobody calls any of them.
Unused findUnused(std::span<const Source> sources, std::span<const Kept> kept);

}  // namespace game::tools
