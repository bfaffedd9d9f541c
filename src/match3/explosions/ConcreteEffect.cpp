#include "match3/explosions/ConcreteEffect.h"

namespace game::match3 {

namespace {

constexpr ConcreteEffect EFFECTS[] = {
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

constinit const ConcreteEffect* const ConcreteEffect::ICE = &EFFECTS[0];
constinit const ConcreteEffect* const ConcreteEffect::ICE_DESTROYED = &EFFECTS[1];
constinit const ConcreteEffect* const ConcreteEffect::PORTAL_IN = &EFFECTS[2];
constinit const ConcreteEffect* const ConcreteEffect::POSTER = &EFFECTS[3];
constinit const ConcreteEffect* const ConcreteEffect::RUNE_ARROW = &EFFECTS[4];
constinit const ConcreteEffect* const ConcreteEffect::WAND = &EFFECTS[5];
constinit const ConcreteEffect* const ConcreteEffect::HORN = &EFFECTS[6];
constinit const ConcreteEffect* const ConcreteEffect::PUDDLE = &EFFECTS[7];
constinit const ConcreteEffect* const ConcreteEffect::PUDDLE_CREATE = &EFFECTS[8];
constinit const ConcreteEffect* const ConcreteEffect::COLOR = &EFFECTS[9];
constinit const ConcreteEffect* const ConcreteEffect::SAND_CREATE = &EFFECTS[10];
constinit const ConcreteEffect* const ConcreteEffect::INK = &EFFECTS[11];
constinit const ConcreteEffect* const ConcreteEffect::INK_CREATE = &EFFECTS[12];
constinit const ConcreteEffect* const ConcreteEffect::INKWELL_SPREAD = &EFFECTS[13];
constinit const ConcreteEffect* const ConcreteEffect::INK_CREATE_FROM_SPOT = &EFFECTS[14];
constinit const ConcreteEffect* const ConcreteEffect::INK_ELEMENT_CREATE = &EFFECTS[15];
constinit const ConcreteEffect* const ConcreteEffect::FLOWER_TO_PANEL = &EFFECTS[16];
constinit const ConcreteEffect* const ConcreteEffect::COLUMN_DAMAGE = &EFFECTS[17];
constinit const ConcreteEffect* const ConcreteEffect::COLUMN_DESTROY = &EFFECTS[18];

}  // namespace game::match3
