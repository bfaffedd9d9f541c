/*
 * Asks the level's field data through the factory, so init() must come first.
 */
#include "match3/timeline/BaseActionView.h"

#include "match3/levels/FieldBuilderDO.h"

namespace game::match3 {

bool BaseActionView::isOldMode() const {
    return factory->fieldBuilderDO->oldMode();
}

}  // namespace game::match3
