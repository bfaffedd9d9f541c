/*
 * Builds a hint about the leagues whose third text depends on the player's own league. Texts,
 * sound and the opening event are set up in construct, while the stage is listened to only after
 * the opening tween. The close button and a tap on the stage both end in closeBy, which tracks the
 * kind of click and closes once.
 */
#include "dialogs/events_league/HintLeagueDialog.h"

#include <fmt/format.h>

#include <algorithm>

#include "display/tree/Stage.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/statistics/CategoryMetagame.h"
#include "farm/model/user/FarmUser.h"
#include "services/sound/SoundManager.h"
#include "services/text/T.h"
#include "shell/config/ApplicationConfig.h"
#include "ui/elements/UIButton.h"
#include "ui/elements/whenClicked.h"

namespace game::dialogs {

namespace {

/// Nobody falls from the lowest league, or rises from the highest.
std::string ruleOfPlayersLeague() {
    // A league level below 1 is treated as level 1.
    const int level = std::max(farm::FarmUser::instance().leagueLevel(), 1);
    const farm::FarmLeagueDO* const league = farm::FarmGameConfig::instance().leagues.getByLevel(level);
    // A league that is not found gets the general text. With upPercent 20 and downPercent 0 the
    // result is "title3_lowest"; with upPercent 0 it is "title3_highest", whatever downPercent is.
    return !league || (league->upPercent > 0 && league->downPercent > 0) ? "title3"
           : league->upPercent > 0                                       ? "title3_lowest"
                                                                         : "title3_highest";
}

}  // namespace

void HintLeagueDialog::construct() {
    DialogWindowScenery::construct();
    setTemplates(ui::TemplateVariants::both("PopupHintLeague"));
    const auto translate = [this](const std::string& field, const std::string& id) {
        // The field's name is used twice in the path: "tfTitle" becomes
        // "PopupCanvas.tfTitle.tfTitle".
        setTfText(fmt::format("PopupCanvas.{0}.{0}", field), services::T::domainText("metagameHintLeagueDialog", id));
    };
    translate("tfTitle", "title");
    translate("tfTitle_1", "title1");
    translate("tfTitle_2", "title2");
    translate("tfTitle_3", ruleOfPlayersLeague());
    translate("tfContinue", shell::ApplicationConfig::getInstance().isMobile() ? "continue_mobile" : "continue");
    ui::whenClicked(this, getButton("PopupCanvas.ButtonClose"), [this] { closeBy("CloseClick"); });
    _analyticsKey = "HintLeagueDialog";
    farm::CategoryMetagame::trackDialog("open");
    services::SoundManager::getInstance()->playSound("tutorial_cycle_wheel");
}

void HintLeagueDialog::completeTweenOpen() {
    DialogWindowScenery::completeTweenOpen();
    // Listening starts when the opening is complete, so a touch that ends during the tween does
    // not close the hint.
    _hearingTheStage =
        display::Stage::globalStage->listen(display::TouchEvent::TOUCH, {this, &HintLeagueDialog::onStageTouch});
}

/// The close button has had the touch first.
void HintLeagueDialog::onStageTouch(display::TouchEvent& event) {
    if (visible() && event.getTouch(display::Stage::globalStage, display::TouchPhase::ENDED)) {
        closeBy("ScreenClick");
    }
}

void HintLeagueDialog::closeBy(std::string_view click) {
    // A tap on the close button can reach the stage too. The first call wins, so one closing is
    // tracked as one click.
    if (!closed()) {
        farm::CategoryMetagame::trackDialog(click);
        close();
    }
}

}  // namespace game::dialogs
