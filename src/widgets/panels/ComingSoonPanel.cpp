/*
 * Builds a tappable sign from the "ComingSoon" template and opens the last location dialog on a
 * tap. construct() sets the atlas before it builds the template, and the title is written once the
 * template's fields are bound. Later language changes write the title again.
 */
#include "widgets/panels/ComingSoonPanel.h"

#include "assets/CoreLoaderBase.h"
#include "player/dialogs/mapEntryDialogs.h"
#include "player/dialogs/openDialog.h"
#include "services/text/T.h"

namespace game::widgets {

const ClassInfo& ComingSoonPanel::info() {
    static const ClassInfo info = ClassInfo::of<ComingSoonPanel, UIConstructor>("widgets.ComingSoonPanel")
                                      .bind(&ComingSoonPanel::_tfTitle, "tfTitle");
    return info;
}

void ComingSoonPanel::construct() {
    UIConstructor::construct();
    setAtlases(assets::CoreLoaderBase::UI_ATLAS);
    buildOrUpdateUI(getTemplateData(assets::CoreLoaderBase::UI, "ComingSoon"));
}

void ComingSoonPanel::onUIInitialized() {
    onLangChanged();
    initTouch(true);
}

void ComingSoonPanel::onLangChanged() {
    _tfTitle->setText(services::T::text("comingSoonDialog_txtTitle"));
}

void ComingSoonPanel::triggered() {
    player::openDialog(player::LAST_LOCATION_DIALOG);
}

}  // namespace game::widgets
