#include "display/tree/RenderSupport.h"

#include "display/tree/Stage.h"

namespace game::display {

RenderSupport& RenderSupport::instance() {
    static RenderSupport support;
    return support;
}

void RenderSupport::endTextBatch() {
    _isTextBatch = false;
    for (DisplayObject* textField : std::exchange(_textFields, {})) {
        textField->setDrawIndex(++Stage::CURRENT_Z);
    }
}

}  // namespace game::display
