/*
 * Fills the hint's texts, makes the whole screen close it, and reports the opening and the way it
 * was closed. All the work is done once, when the UI is ready, and the dialog has no state of its
 * own.
 */
#include "dialogs/farm/lacks/DovizudivHintStarsDialog.h"

#include <fmt/format.h>

#include "farm/model/statistics/CategoryMetagame.h"
#include "farm/model/user/FarmUser.h"
#include "services/sound/SoundManager.h"
#include "shell/config/ApplicationConfig.h"
#include "ui/elements/whenClicked.h"

namespace game::dialogs {

void DovizudivHintStarsDialog::onUIInitialized() {
    // The element's path repeats its name, so step 2 puts the text "title2" into
    // "tfTitle_2.tfTitle_2".
    for (int step = 1; step <= 4; ++step) {
        translate(fmt::format("tfTitle_{0}.tfTitle_{0}", step), fmt::format("title{}", step));
    }
    setTfText("PanelStars.tfCount", std::to_string(farm::FarmUser::instance().farmStars()));
    translate("tfContinue.tfContinue",
              shell::ApplicationConfig::getInstance().isMobile() ? "continue_mobile" : "continue");
    // Touches go through these to the button that covers the screen.
    getElement("PopupCanvas")->touchable = false;
    getElement("PanelStars")->touchable = false;
    const auto closeBy = [this](std::string_view path, const char* reportedAs) {
        // The handler keeps the bare pointer `reportedAs` beyond this call, so callers must pass a
        // string literal or something that lives as long.
        ui::whenClicked(this, getButton(path), [this, reportedAs] {
            farm::CategoryMetagame::trackDialog(reportedAs);
            close();
        });
    };
    closeBy("Screen", "ScreenClick");
    closeBy("TopRightBlock.ButtonClose", "CloseClick");
    farm::CategoryMetagame::trackDialog("open");
    services::SoundManager::getInstance()->playSound("tutorial_cycle_wheel");
}

}  // namespace game::dialogs
