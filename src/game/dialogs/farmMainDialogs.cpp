#include "dialogs/farm/main/DovizudivMetagameMainDialog.h"
#include "game/dialogs/registerDialogs.h"

namespace game::app {

void registerFarmMainDialogs(ui::DialogManager& manager) {
    using namespace dialogs;
    manager.registerDialog<DovizudivMetagameMainDialog>(farm::META_MAIN_DIALOG);
}

}  // namespace game::app
