/*
 * Builds one tutorial action from its configuration record. fromRecord reads the simple fields
 * itself and hands each nested block to a read function of its own, which returns a finished
 * struct. Blocks whose key is absent stay empty optionals, so users of the action can tell "not
 * configured" from "configured with defaults". The functions share no state, and an exception from
 * any of them leaves fromRecord without a result.
 */
#include "player/tutorial/TutorialActionsData.h"

#include <algorithm>

#include "player/tutorial/TutorialRecord.h"

namespace game::player {

namespace {

// Data is deduced from the function passed in, so a field and a reader of different types don't
// compile. A misspelt key does compile and merely leaves the block empty. The nested record is
// opened only after has() has confirmed the key.
template <class Data>
std::optional<Data> readIfPresent(const TutorialRecord& record, std::string_view key,
                                  Data (*read)(const TutorialRecord&)) {
    return record.has(key) ? std::optional(read(record.record(key))) : std::nullopt;
}

TutorialActionDialogData readDialog(const TutorialRecord& record) {
    // Direction and flip are read first because they are the fallbacks for the two phone layouts.
    // With direction "LEFT" and only directionP given as "RIGHT", directionL becomes "LEFT" and
    // directionP "RIGHT".
    const std::string direction = record.text("direction");
    const bool flip = record.flag("flip");
    // A value of moves below 1 is raised to 1, so the message stays for at least one move. Unlike
    // direction and flip, scaleL and scaleP aren't resolved here: their 0 is passed on, and
    // whoever lays out the panel has to put scale in its place.
    return {.buttonCallback = record.text("buttonCallback"),
            .drawBlocker = record.flag("drawBlocker"),
            .show = record.flag("show"),
            .cellPivot = record.flag("cellPivot"),
            .portrait = record.flag("portrait"),
            .landscape = record.flag("landscape"),
            .cellX = record.real("cellX"),
            .cellY = record.real("cellY"),
            .cellLX = record.real("cellLX"),
            .cellLY = record.real("cellLY"),
            .cellPX = record.real("cellPX"),
            .cellPY = record.real("cellPY"),
            .moves = std::max(record.integer("moves"), 1),
            .direction = direction,
            .directionL = record.text("directionL", direction),
            .directionP = record.text("directionP", direction),
            .flip = flip,
            .flipL = record.flag("flipL", flip),
            .flipP = record.flag("flipP", flip),
            .scale = record.integer("scale", 100),
            .scaleL = record.integer("scaleL"),
            .scaleP = record.integer("scaleP"),
            .iconId = record.integer("iconId"),
            .timeoutMs = record.integer("timeoutMs")};
}

// The values are matched to the struct's fields by position, so both orders must change together;
// swapped pX and pY would still compile. The scale falls back to 1, the full size, where the
// dialog counts in percent.
TutorialActionArrowData readArrow(const TutorialRecord& record) {
    return {record.text("direction"), record.integer("pX"), record.integer("pY"), record.real("scale", 1),
            record.flag("cellPivot")};
}

// Filled by position too, with four integers in a row: the offset comes first, then the radii.
TutorialActionBuildingData readBuilding(const TutorialRecord& record) {
    return {record.text("name"),       record.text("upgradeName"), record.integer("moveX"), record.integer("moveY"),
            record.integer("radiusX"), record.integer("radiusY"),  record.real("isoX"),     record.real("isoY")};
}

TutorialActionCommonData readCommon(const TutorialRecord& record) {
    return {record.flag("hints"), record.flag("hidePanels")};
}

TutorialActionHelpData readHelp(const TutorialRecord& record) {
    const TutorialRecord stone = record.record("stone");
    // The main stone is kept apart and isn't repeated in the list. With stone (3, 4) and stones
    // (4, 4) and (5, 4), the list holds just the latter two, in the record's order.
    TutorialActionHelpData help{{stone.integer("x"), stone.integer("y")}, {}};
    for (const Value& other : record["stones"].items()) {
        help.stones.push_back({other["x"].asInt(), other["y"].asInt()});
    }
    return help;
}

TutorialActionRequirementData readRequirement(const TutorialRecord& record) {
    return {record.integer("slotId")};
}

TutorialCellData readCell(const TutorialRecord& record) {
    return {record.integer("x"), record.integer("y"), record.flag("shoved"), record.flag("unlocked"),
            record.text("hand")};
}

AlignSettingsData readAlign(const TutorialRecord& record) {
    return {record.text("hAlign"), record.text("vAlign")};
}

SkipSettingsData readSkipSettings(const TutorialRecord& record) {
    // A layout without alignment gets one with empty texts, whose enable() is false, so the fields
    // can be plain structs instead of optionals. A block that names just one of hAlign and vAlign
    // counts as disabled too.
    const auto align = [&](const char* key) {
        return readIfPresent(record, key, readAlign).value_or(AlignSettingsData());
    };
    return {.socialEnable = record.flag("socialEnable"),
            .landscapeEnable = record.flag("landscapeEnable"),
            .portraitEnable = record.flag("portraitEnable"),
            .socialX = record.integer("socialX"),
            .socialY = record.integer("socialY"),
            .landscapeX = record.integer("landscapeX"),
            .landscapeY = record.integer("landscapeY"),
            .portraitX = record.integer("portraitX"),
            .portraitY = record.integer("portraitY"),
            .alignSocial = align("alignSocial"),
            .alignLandscape = align("alignLandscape"),
            .alignPortrait = align("alignPortrait")};
}

}  // namespace

TutorialActionsData TutorialActionsData::fromRecord(const Value& data) {
    const TutorialRecord record(data, "actions");
    TutorialActionsData action;
    action.actionId = record.integer("actionId");
    action.actionType = record.text("actionType");
    // Kept optional, so that a missing key stays distinct from an empty text.
    if (record.has("analyticsKey")) {
        action.analyticsKey = record.text("analyticsKey");
    }
    action.completeHand = record.flag("completeHand");
    action.booster = record.text("booster");
    action.task = record.text("task");
    action.contract = record.text("contract");
    action.dialogData = readIfPresent(record, "dialogData", readDialog);
    action.helpData = readIfPresent(record, "helpData", readHelp);
    action.requirement = readIfPresent(record, "requirement", readRequirement);
    action.arrowData = readIfPresent(record, "arrowData", readArrow);
    action.common = readIfPresent(record, "common", readCommon);
    action.buildingData = readIfPresent(record, "buildingData", readBuilding);
    for (const Value& point : record["tutorialPoints"].items()) {
        // The braces wrap the bare list entry in a TutorialRecord, which readCell needs for its
        // lookups by key.
        action.tutorialPoints.push_back(readCell({point, "tutorialPoints"}));
    }
    action.skipSettings = readIfPresent(record, "skipSettings", readSkipSettings);
    return action;
}

}  // namespace game::player
