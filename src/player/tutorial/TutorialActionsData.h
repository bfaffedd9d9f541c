// One action of a tutorial, with the settings of all that it shows or restricts. Texts whose key is absent are empty.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/base/Value.h"

namespace game::player {

/// The message panel. Fields that end in L or P are for a phone's landscape and portrait layout.
struct TutorialActionDialogData {
    std::string buttonCallback;  ///< "closeDialog" gives the panel an OK button, which completes the action
    bool drawBlocker = false;    ///< the whole screen behind the panel is darkened
    bool show = false;
    bool cellPivot = false;  ///< positions are a board's column and row, not a point
    bool portrait = false;   ///< the P fields are used
    bool landscape = false;  ///< the L fields are used
    float cellX = 0, cellY = 0;
    float cellLX = 0, cellLY = 0;
    float cellPX = 0, cellPY = 0;
    int moves = 1;                    ///< for how many of the player's moves the message stays
    std::string direction = "RIGHT";  ///< the side of the character's icon
    std::string directionL, directionP;
    bool flip = false, flipL = false, flipP = false;
    int scale = 100;             ///< percent
    int scaleL = 0, scaleP = 0;  ///< 0 means `scale`
    int iconId = 0;
    int timeoutMs = 0;  ///< above 0, the OK button presses itself after this time
};

struct TutorialActionArrowData {
    std::string direction;
    int pX = 0, pY = 0;  ///< where the arrow points, in the target's space or, with cellPivot, in board cells
    float scale = 1;
    bool cellPivot = false;
};

/// The farm building that the action points at.
struct TutorialActionBuildingData {
    std::string name;
    std::string upgradeName;
    int moveX = 0, moveY = 0;  ///< offset of the highlight's centre from the building
    int radiusX = 0, radiusY = 0;
    float isoX = 0, isoY = 0;
};

struct TutorialActionCommonData {
    bool hints = false;       ///< the board's move hints come back during the action
    bool hidePanels = false;  ///< the level's interface is hidden during the action
};

struct TutorialHelpStone {
    int x = 0, y = 0;
};

/// The stones of a demonstrated swipe.
struct TutorialActionHelpData {
    TutorialHelpStone stone;
    std::vector<TutorialHelpStone> stones;
};

struct TutorialActionRequirementData {
    int slotId = 1;  ///< the level's goal, counted from 1; -1 for all goals together
};

struct TutorialCellData {
    int x = 0, y = 0;
    bool shoved = false;    ///< the cell is left open in the dark overlay
    bool unlocked = false;  ///< its stone may be moved while the rest of the board is locked
    std::string hand;       ///< the hand's animation on this cell
};

struct AlignSettingsData {
    bool enable() const { return !hAlign.empty() && !vAlign.empty(); }

    std::string hAlign, vAlign;
};

/// Where the skip button stands in each layout; "social" is that of web builds.
struct SkipSettingsData {
    bool socialEnable = false, landscapeEnable = false, portraitEnable = false;
    int socialX = 0, socialY = 0;
    int landscapeX = 0, landscapeY = 0;
    int portraitX = 0, portraitY = 0;
    AlignSettingsData alignSocial, alignLandscape, alignPortrait;
};

struct TutorialActionsData {
    /// Throws std::invalid_argument for a malformed record.
    static TutorialActionsData fromRecord(const Value& record);

    int actionId = 0;  ///< part of the ids of the action's texts, and its step number in the analytics
    std::string actionType;
    std::optional<std::string> analyticsKey;
    bool completeHand = false;  ///< when the action is done, the overlay goes at once, without fading
    std::string booster;
    std::string task;
    std::string contract;
    std::vector<TutorialCellData> tutorialPoints;
    std::optional<TutorialActionDialogData> dialogData;
    std::optional<TutorialActionHelpData> helpData;
    std::optional<TutorialActionRequirementData> requirement;
    std::optional<TutorialActionArrowData> arrowData;
    std::optional<TutorialActionCommonData> common;
    std::optional<TutorialActionBuildingData> buildingData;
    std::optional<SkipSettingsData> skipSettings;
};

}  // namespace game::player
