/*
 * Builds the template it was given by name and makes the whole of it one touch target with a hand
 * cursor.
 */
#include "farm/field/overlays/MapButtonUI.h"

#include "assets/CoreLoaderBase.h"

namespace game::farm {

void MapButtonUI::construct() {
    UIConstructor::construct();
    setAtlases(assets::CoreLoaderBase::UI_ATLAS);
    buildOrUpdateUI(getTemplateData(assets::CoreLoaderBase::UI, _templateName));
    initTouch(_isClickOnTouchBegin);
    setUseHandCursor(true);
}

}  // namespace game::farm
