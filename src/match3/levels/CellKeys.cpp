#include "match3/levels/CellKeys.h"

namespace game::match3 {

const CellKey* findCellKey(std::string_view) {
    return nullptr;
}

}  // namespace game::match3
