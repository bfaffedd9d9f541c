#include "game/dialogs/registerDialogs.h"

namespace game::app {

void registerDialogs(ui::DialogManager& manager) {
    registerSettingsDialogs(manager);
    registerSystemDialogs(manager);
}

}  // namespace game::app
