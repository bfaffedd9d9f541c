/*
 * Defines the one object behind each blocker layer. The pointers pick entries by index, so the
 * table's order must match them; constinit makes them usable during other static initialization.
 */
#include "match3/board/PrepareEffect.h"

namespace game::match3 {

namespace {

constexpr PrepareEffect LAYERS[] = {
    {"net_1"}, {"amber"}, {"ink_element"}, {"sand"}, {"triger"},
};

}  // namespace

constinit const PrepareEffect* const PrepareEffect::NET = &LAYERS[0];
constinit const PrepareEffect* const PrepareEffect::AMBER = &LAYERS[1];
constinit const PrepareEffect* const PrepareEffect::INK_ELEMENT = &LAYERS[2];
constinit const PrepareEffect* const PrepareEffect::SAND = &LAYERS[3];
constinit const PrepareEffect* const PrepareEffect::TRIGER = &LAYERS[4];

}  // namespace game::match3
