// What exploding a cell, or a mechanic on a cell, produces.
#pragma once

#include <string_view>

namespace game::match3 {

/// One object for each effect, compared by its address.
class ConcreteEffect {
public:
    std::string_view name;
    /// The level counter under which the effect counts; empty for none.
    std::string_view counterKey = {};

    static const ConcreteEffect* const ICE;
    static const ConcreteEffect* const ICE_DESTROYED;
    static const ConcreteEffect* const PORTAL_IN;
    static const ConcreteEffect* const POSTER;
    static const ConcreteEffect* const RUNE_ARROW;
    static const ConcreteEffect* const WAND;
    static const ConcreteEffect* const HORN;
    static const ConcreteEffect* const PUDDLE;
    static const ConcreteEffect* const PUDDLE_CREATE;
    static const ConcreteEffect* const COLOR;
    static const ConcreteEffect* const SAND_CREATE;
    static const ConcreteEffect* const INK;
    static const ConcreteEffect* const INK_CREATE;
    static const ConcreteEffect* const INKWELL_SPREAD;
    static const ConcreteEffect* const INK_CREATE_FROM_SPOT;
    static const ConcreteEffect* const INK_ELEMENT_CREATE;
    static const ConcreteEffect* const FLOWER_TO_PANEL;
    static const ConcreteEffect* const COLUMN_DAMAGE;
    static const ConcreteEffect* const COLUMN_DESTROY;
};

}  // namespace game::match3
