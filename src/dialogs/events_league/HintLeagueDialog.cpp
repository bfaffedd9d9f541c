#include "dialogs/events_league/HintLeagueDialog.h"

#include <fmt/format.h>

#include "display/tree/Stage.h"
#include "farm/model/statistics/CategoryMetagame.h"
#include "services/sound/SoundManager.h"
#include "services/text/T.h"
#include "shell/config/ApplicationConfig.h"
#include "ui/elements/UIButton.h"
#include "ui/elements/whenClicked.h"

namespace game::dialogs {

void HintLeagueDialog::construct() {
    DialogWindowScenery::construct();
    setTemplates(ui::TemplateVariants::both("PopupHintLeague"));
    const auto translate = [this](const std::string& field, const std::string& id) {
        setTfText(fmt::format("PopupCanvas.{0}.{0}", field), services::T::domainText("metagameHintLeagueDialog", id));
    };
    translate("tfTitle", "title");
    for (const std::string step : {"1", "2", "3"}) {
        translate("tfTitle_" + step, "title" + step);
    }
    translate("tfContinue", shell::ApplicationConfig::getInstance().isMobile() ? "continue_mobile" : "continue");
    ui::whenClicked(this, getButton("PopupCanvas.ButtonClose"), [this] { closeBy("CloseClick"); });
    _analyticsKey = "HintLeagueDialog";
    farm::CategoryMetagame::trackDialog("open");
    services::SoundManager::getInstance()->playSound("tutorial_cycle_wheel");
}

void HintLeagueDialog::completeTweenOpen() {
    DialogWindowScenery::completeTweenOpen();
    _hearingTheStage =
        display::Stage::globalStage->listen(display::TouchEvent::TOUCH, {this, &HintLeagueDialog::onStageTouch});
}

/// The close button has had the touch first.
void HintLeagueDialog::onStageTouch(display::Event& event) {
    const auto& touches = static_cast<display::TouchEvent&>(event);
    if (visible() && touches.getTouch(display::Stage::globalStage, display::TouchPhase::ENDED)) {
        closeBy("ScreenClick");
    }
}

void HintLeagueDialog::closeBy(std::string_view click) {
    if (!closed()) {
        farm::CategoryMetagame::trackDialog(click);
        close();
    }
}

}  // namespace game::dialogs
