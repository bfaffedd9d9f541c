/*
 * Lists goal names as compile-time text; there are no objects and no code that runs.
 */
#pragma once

#include <string_view>

namespace game::match3 {

/// The names under which goals can be shown.
struct RequirementTypes {
    // The struct is just a scope for the constant, so creating an instance is a compile error.
    RequirementTypes() = delete;

    // Spelling and case are part of each name, since views compare exactly: "iceCream" and
    // "rune_claw" follow different styles. The array's length is deduced from the list, so a new
    // name needs no count to be changed here.
    static constexpr std::string_view ALL[] = {
        "moves",
        "ice",
        "puddle",
        "fish",
        "mark",
        "scores",
        "water",
        "poster",
        "boss_fight",
        "boss_ai",
        "rune_area",
        "ink_element",
        "motion_in_portal",
        "motion_area",
        "flower_levels",
        "column",
        "cell_color",
        "rune_claw",
        "rune_ball",
        "rune_paw",
        "rune_eye",
        "red",
        "orange",
        "yellow",
        "green",
        "blue",
        "purple",
        "pink",
        "plate",
        "gnome",
        "swirl",
        "lock",
        "horn",
        "craft",
        "inkwell",
        "motion_stone",
        "line",
        "bomb",
        "diagonal",
        "super",
        "iceCream",
        "square",
        "swipe",
        "key",
        "energy",
        "climb",
        "lineLine",
        "lineSquare",
        "lineBomb",
        "lineSuper",
        "bombSquare",
        "bombBomb",
        "bombSuper",
        "squareSquare",
        "squareSuper",
        "superSuper",
        "effect_milk_2",
        "effect_milk_3",
        "destroyNet",
        "destroyAmber",
        "destroySand",
    };
};

}  // namespace game::match3
