/*
 * Logs each kind of thing that nobody shows once: insert() reports success only for a new kind.
 */
#include "match3/timeline/BoardViews.h"

#include "platform/base/ClassInfo.h"
#include "platform/base/Log.h"

namespace game::match3 {

void BoardViews::reportUnshown(const std::type_info& kind) const {
    if (_reported.insert(kind).second) {
        log::error("no view of the board shows {}", shortClassName(kind));
    }
}

}  // namespace game::match3
