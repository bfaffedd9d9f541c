/*
 * Builds the names of design events from a prefix and a button's name and hands them to
 * Analytics::trackDesign(). The dialog and state variants look up the prefix at the moment of the
 * call, so they have to run before the dialog closes or the state changes. The prefixes end in a
 * colon, since clickButton() joins the two parts as they are. The help button takes another way,
 * as an Amplitude event with parameters.
 */
#include "player/analytics/vocabulary/CategoryInterface.h"

#include <cmath>

#include "match3/statistics/CategoryLevels.h"
#include "platform/base/Numbers.h"
#include "player/M3Repository.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/M3Analytics.h"
#include "player/analytics/Trackers.h"
#include "player/time/TimeUtil.h"
#include "shell/states/StateIds.h"

namespace game::player {

using shell::StateIds;

void CategoryInterface::clickButton(std::string_view prefix, std::string_view btnName, const Area& area, double value) {
    Analytics::trackDesign(std::string(prefix).append(btnName), value, area);
}

void CategoryInterface::buttonClickDialog(std::string_view btnName, const Area& area) {
    clickButton(getDialogPrefix(), btnName, area);
}

void CategoryInterface::buttonGenerateDialog(std::string_view btnName, const Area& area, double value) {
    clickButton(getDialogPrefix(), btnName, area, value);
}

void CategoryInterface::buttonClickState(std::string_view btnName, const Area& area, double value) {
    clickButton(getStatePrefix(), btnName, area, value);
}

void CategoryInterface::treeCatClick(bool opened, bool exist, int catId) {
    // A location that doesn't exist is reported as "CatNotReady" even if opened is true; the
    // choice made here counts only for existing ones.
    const char* existing = opened ? "Cat" : "CatLock";
    clickButton("Interface:Tree:", exist ? existing : "CatNotReady", M3Analytics::areaLocation(catId));
}

void CategoryInterface::treeLockCatClick(int catId) {
    clickButton("Interface:Tree:", "Lock", M3Analytics::areaLocation(catId));
}

void CategoryInterface::helpButtonPressed() {
    const M3Repository& repository = M3Repository::getInstance();
    const Analytics& analytics = Analytics::getInstance();
    Value params = Value::map();
    if (StateIds::isLevel(repository.getCurrentStateName())) {
        params.set("Level", repository.currentLevel);
        params.set("LevelLoaded", repository.currentState()->active());
        // Rounded up to whole seconds: 12.1 seconds after the level's start are sent as 13.
        params.set("TimeFromStart",
                   toInt(std::ceil(TimeUtil::localTimeSeconds() - analytics.levelStatistics->startLevelTime)));
    }
    if (analytics.lastError) {
        params.set("TextError", *analytics.lastError);
    }
    Trackers::trackAmplitude("HelpButtonPressed", params);
}

std::string CategoryInterface::getStatePrefix() {
    const std::string_view state = shell::Repository::getInstance()->getCurrentStateName();
    if (state == StateIds::MAP) {
        return "Interface:Map:";
    }
    if (StateIds::isLevel(state)) {
        return "Interface:WhilePlaying:";
    }
    // Both tree states share one prefix. An unlisted state still yields a prefix, so its clicks
    // are reported and not lost.
    return state == "tree_state" || state == "tutorial_tree" ? "Interface:Tree:" : "Interface:UNKNOWN_STATE:";
}

std::string CategoryInterface::getDialogPrefix() {
    const shell::IDialogManager* dialogs = shell::Repository::getInstance()->dialogManager;
    const std::optional<std::string> key = dialogs ? dialogs->currentAnalyticsKey() : std::nullopt;
    // With the key "shop" and the button "Buy" the event is "Interface: shop:Buy". The space after
    // the first colon is part of the name; the state prefixes have none.
    return key ? "Interface: " + *key + ":" : getStatePrefix();
}

}  // namespace game::player
