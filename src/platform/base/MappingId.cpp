/*
 * Builds a mapping's text for messages; without a name it ends in "|".
 */
#include "platform/base/MappingId.h"

#include "platform/base/ClassInfo.h"

namespace game {

std::string MappingId::text() const {
    return shortClassName(*_type) + "|" + _name;
}

}  // namespace game
