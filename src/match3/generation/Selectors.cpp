/*
 * Names a SelectType as text, where whatever isn't ALL_FIELD reads as ACTIVE_FIELD.
 */
#include "match3/generation/Selectors.h"

namespace game::match3 {

std::string toString(SelectType type) {
    return type == SelectType::ALL_FIELD ? "SelectType: ALL_FIELD" : "SelectType: ACTIVE_FIELD";
}

}  // namespace game::match3
