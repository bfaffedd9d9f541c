#pragma once

#include <string_view>
#include <vector>

namespace game::tools {

struct NameUse {
    std::string_view name;
    /// It is called, or named as a member or by its address, as in "&Shop::open".
    bool isCall = false;
};

/// A function, type, constant or field, with all names that it mentions.
struct Declaration {
    std::string_view name;
    /// The class that it is a member of; empty for types, also nested ones.
    std::string_view className;
    int line = 0;
    bool isFunction = false;
    std::vector<NameUse> uses;

    bool isMember() const { return !className.empty(); }
};

/// All that a source declares outside of function bodies. What stands in a body belongs to its function. The texts
/// point into the source.
std::vector<Declaration> readDeclarations(std::string_view source);

}  // namespace game::tools
