/*
 * Holds the effect objects in one private table and publishes a pointer to each row, so code
 * elsewhere can compare effects by address. The pointers are tied to the rows by index alone,
 * which means that table and pointers have to be changed together.
 */
#include "match3/explosions/ConcreteEffect.h"

namespace game::match3 {

namespace {

// The names are views of string literals and stay valid for the whole run. Three rows have a
// counter key, and it needn't equal the name: "ice_destroyed" counts under "ice".
constexpr ConcreteEffect CONCRETE_EFFECTS[] = {
    {"ice"},
    {"ice_destroyed", "ice"},
    {"portal_in"},
    {"poster"},
    {"rune_arrow"},
    {"wand"},
    {"horn"},
    {"puddle", "puddle"},
    {"puddle_create"},
    {"color_change"},
    {"sand_create"},
    {"ink", "ink_element_destroy"},
    {"ink_create"},
    {"inkwell_spread"},
    {"ink_create_from_spot"},
    {"ink_element_create"},
    {"flower_to_panel"},
    {"column_damage"},
    {"column_destroy"},
};

}  // namespace

// constinit makes the compiler set these before any dynamic initialisation, so static tables in
// other files can use them. A row inserted in the middle shifts all later indices; one added at
// the end leaves them alone.
constinit const ConcreteEffect* const ConcreteEffect::ICE = &CONCRETE_EFFECTS[0];
constinit const ConcreteEffect* const ConcreteEffect::ICE_DESTROYED = &CONCRETE_EFFECTS[1];
constinit const ConcreteEffect* const ConcreteEffect::PORTAL_IN = &CONCRETE_EFFECTS[2];
constinit const ConcreteEffect* const ConcreteEffect::POSTER = &CONCRETE_EFFECTS[3];
constinit const ConcreteEffect* const ConcreteEffect::RUNE_ARROW = &CONCRETE_EFFECTS[4];
constinit const ConcreteEffect* const ConcreteEffect::WAND = &CONCRETE_EFFECTS[5];
constinit const ConcreteEffect* const ConcreteEffect::HORN = &CONCRETE_EFFECTS[6];
constinit const ConcreteEffect* const ConcreteEffect::PUDDLE = &CONCRETE_EFFECTS[7];
constinit const ConcreteEffect* const ConcreteEffect::PUDDLE_CREATE = &CONCRETE_EFFECTS[8];
// The constant's name differs from the row's, "color_change".
constinit const ConcreteEffect* const ConcreteEffect::COLOR = &CONCRETE_EFFECTS[9];
constinit const ConcreteEffect* const ConcreteEffect::SAND_CREATE = &CONCRETE_EFFECTS[10];
constinit const ConcreteEffect* const ConcreteEffect::INK = &CONCRETE_EFFECTS[11];
constinit const ConcreteEffect* const ConcreteEffect::INK_CREATE = &CONCRETE_EFFECTS[12];
constinit const ConcreteEffect* const ConcreteEffect::INKWELL_SPREAD = &CONCRETE_EFFECTS[13];
constinit const ConcreteEffect* const ConcreteEffect::INK_CREATE_FROM_SPOT = &CONCRETE_EFFECTS[14];
constinit const ConcreteEffect* const ConcreteEffect::INK_ELEMENT_CREATE = &CONCRETE_EFFECTS[15];
constinit const ConcreteEffect* const ConcreteEffect::FLOWER_TO_PANEL = &CONCRETE_EFFECTS[16];
constinit const ConcreteEffect* const ConcreteEffect::COLUMN_DAMAGE = &CONCRETE_EFFECTS[17];
constinit const ConcreteEffect* const ConcreteEffect::COLUMN_DESTROY = &CONCRETE_EFFECTS[18];

}  // namespace game::match3
