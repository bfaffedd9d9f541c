/*
 * Shows what the next farm level unlocks, announces a level just reached, and presents its
 * rewards. The first two dialogs share the helpers that make tiles and place them around the
 * container's origin. The level-up dialog opens the reward dialog once its closing tween is over.
 * In the reward dialog the presence of _progress decides the flow: with a bar, the reward
 * animation waits for the bar's COMPLETE event; without one it starts at once.
 */
#include "dialogs/farm/levels/farmLevelDialogs.h"

#include <algorithm>

#include "farm/field/farmStateDialogs.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/statistics/CategoryMetagame.h"
#include "farm/model/user/FarmUser.h"
#include "player/dialogs/openDialog.h"
#include "player/triggers/TriggerManager.h"
#include "services/scenery/TextStyleHelper.h"
#include "services/sound/SoundManager.h"
#include "shell/config/ApplicationConfig.h"
#include "ui/templates/BitmapFontsManager.h"

namespace game::dialogs {

namespace {

using Unlocks = farm::EntityDOManager::Records;
using UnlockedItems = std::vector<Ref<DiderUnlockedItem>>;

// Also decides the tile template, the layout of a new level and how many unlocks the dialog for
// the next level keeps, so these change together.
constexpr int MOST_IN_A_LINE = 5;

Unlocks unlocksAt(int farmLevel) {
    return farm::FarmGameConfig::instance().buildingInfo.getAllBuildingsUnlockAtLevel(farmLevel);
}

/// More than one line of them takes smaller tiles.
UnlockedItems addUnlocks(display::DisplayObjectContainer& container, const Unlocks& unlocks) {
    UnlockedItems items;
    for (const farm::BuildingDO* const unlock : unlocks) {
        // The tile keeps a reference to the record, not a copy, so the record must outlive it.
        items.push_back(
            make<DiderUnlockedItem>(*unlock, unlocks.size() > MOST_IN_A_LINE ? "BlockResIconSmall" : "BlockResIcon"));
        container.addChild(items.back());
    }
    return items;
}

/// Centres the items on their container's origin, in lines of equal length.
void placeInLines(const UnlockedItems& items, int columns, Point step, float scale) {
    const int count = static_cast<int>(items.size());
    // Rounds up: 7 items in 4 columns take 2 lines. The columns must be above zero.
    const int lines = (count + columns - 1) / columns;
    for (int i = 0; i < count; ++i) {
        const int line = i / columns;
        // A short last line is centred by itself: of 7 items in 4 columns, the last 3 stand at -1,
        // 0 and 1 steps from the middle.
        const int inLine = std::min(columns, count - line * columns);
        items[i]->setScale(scale);
        items[i]->setX((i % columns - (inLine - 1) / 2.0F) * step.x * scale);
        items[i]->setY((line - (lines - 1) / 2.0F) * step.y * scale);
    }
}

void placeInOneLine(const UnlockedItems& items) {
    placeInLines(items, MOST_IN_A_LINE, {170, 206}, 1);
}

/// As large as the window allows.
void placeInManyLines(const UnlockedItems& items, bool isTall) {
    constexpr Point STEP{163, 143};
    const Point room = isTall ? Point{860, 572} : Point{1160, 430};
    const int count = static_cast<int>(items.size());
    // Whole tiles that fit across at scale 1: 860 / 163 gives 5 in a tall window, 1160 / 163 gives
    // 7 in a wide one.
    const int mostInALine = static_cast<int>(room.x / STEP.x);
    // At least two lines, even where 6 or 7 tiles would fit across. For 12 items in a tall window
    // this gives 3 lines of 4, and a scale of min(860 / 652, 572 / 429), about 1.32. The caller
    // passes more than five items, so the columns can't come to zero.
    const int lines = std::max(2, (count + mostInALine - 1) / mostInALine);
    const int columns = (count + lines - 1) / lines;
    placeInLines(items, columns, STEP, std::min(room.x / (columns * STEP.x), room.y / (lines * STEP.y)));
}

/// Puts the number on the shield of the dialog's animation, where it has one.
void createLevelTfForAnimation(const ui::UIElement& dialog, int farmLevel) {
    const auto* const clip = dialog.getElement<animation::SkeletalAnimationClip>("PopupCanvas.animation_RewardFarm");
    const Ref<display::DisplayObjectContainer> slot = clip ? clip->getBoneSlot("Container_Point") : nullptr;
    if (!slot) {
        return;
    }
    const auto number = make<display::TextField>(150, 100, std::to_string(farmLevel),
                                                 ui::BitmapFontsManager::getInstance().defaultFont(), 75, 0xFFFFFF);
    number->setStyle(services::TextStyleHelper::createGlow(4, 0x8D172F));
    // Half the field's 150 by 100, so that its middle lies on the slot's origin.
    number->setX(-75);
    number->setY(-50);
    slot->addChild(number);
}

}  // namespace

// The way to the next level.

const ClassInfo& DovizudivFarmLevelDialog::info() {
    static const ClassInfo info =
        ClassInfo::of<DovizudivFarmLevelDialog, DialogWindowScenery>("dialogs.DovizudivFarmLevelDialog")
            .bind(&DovizudivFarmLevelDialog::_progress, "PopupCanvas.BlockProgress");
    return info;
}

void DovizudivFarmLevelDialog::initialize() {
    DovizudivRequiredBaseDialog::initialize();
    const int nextLevel = farm::FarmUser::instance().level() + 1;
    translate(TITLE, "title");
    translate("tfDescr.tfDescr", "desc", {{std::to_string(nextLevel)}});
    Unlocks unlocks = unlocksAt(nextLevel);
    // Trims the list to what fits in one line. Upgrades, whose view level isn't 1, go first, from
    // the front; when none is left, the last entry goes. Seven unlocks with one upgrade lose that
    // upgrade and then the last one.
    while (unlocks.size() > MOST_IN_A_LINE) {
        const auto upgrade = std::ranges::find_if(unlocks, [](const auto* unlock) { return unlock->viewLevel() != 1; });
        unlocks.erase(upgrade != unlocks.end() ? upgrade : unlocks.end() - 1);
    }
    placeInOneLine(addUnlocks(part<DisplayObjectContainer>("ContainerItems"), unlocks));
    // Again a comparison of addresses with the configuration's highest record. The text set above
    // is then replaced.
    if (&farm::FarmUser::instance().nextLevelDO() == &farm::FarmGameConfig::instance().farmLevels.maxLevel()) {
        setTfText("PopupCanvas.tfDescr.tfDescr", services::T::domainText("builder", "maximum_level"));
        // The reference keeps the text alive while it moves from one parent to another.
        const Ref<DisplayObject> text = refTo(&part("tfDescr"));
        text->setY(0);
        part<DisplayObjectContainer>("ContainerItems").addChild(text);  // which nothing else fills
    }
}

// A new level.

void DovizudivFarmLevelUpDialog::initialize() {
    const int level = params(farm::FARM_LEVEL_UP_DIALOG).level;
    farm::CategoryMetagame::trackDialog("open");
    loadImageToContainer("PopupCanvas.ContainerMetaLevelUpBg", "misc/dialogs/levelUp.png", "center", "center");
    translate("tfTitle.tfTitle", "title");
    translate("tfLevel.tfLevel", "desc", {{std::to_string(level)}});
    translate("tfContinue.tfContinue",
              shell::ApplicationConfig::getInstance().isMobileOrMobileCanvas() ? "click_mobile" : "click");
    initTouch();
    // Kept in a member because each resize places the same tiles again.
    _unlocked = addUnlocks(part<DisplayObjectContainer>("ContainerItems"), unlocksAt(level));
    placeUnlocks();
    createLevelTfForAnimation(*this, level);
    services::SoundManager::getInstance()->playSound("new_level");
}

void DovizudivFarmLevelUpDialog::placeUnlocks() const {
    // Before initialize() has filled the list, a resize ends up in the single line, which does
    // nothing for an empty list.
    _unlocked.size() > MOST_IN_A_LINE ? placeInManyLines(_unlocked, isPortrait()) : placeInOneLine(_unlocked);
}

void DovizudivFarmLevelUpDialog::triggered() {
    farm::CategoryMetagame::trackDialog("CloseClick");
    close();
}

void DovizudivFarmLevelUpDialog::completeTweenClose() {
    // Both values are taken before the base call, which finishes the closing, so nothing is read
    // from the dialog afterwards. Without a present nothing follows.
    const Ref<farm::FarmLevelRewardData> present = params(farm::FARM_LEVEL_UP_DIALOG).rewardDialogParam;
    const bool isOnTop = params(farm::FARM_LEVEL_UP_DIALOG).isOnTop;
    NoticeDialog::completeTweenClose();
    if (present) {
        player::openDialog(farm::FARM_LEVEL_REWARD_DIALOG, make<farm::DovizudivFarmLevelRewardDialogParam>(present),
                           {.top = isOnTop});
    }
}

// A present.

const ClassInfo& DovizudivFarmLevelRewardDialog::info() {
    using Self = DovizudivFarmLevelRewardDialog;
    // Optional because not every template of this dialog has the bar; _progress then stays null,
    // which the methods below test for.
    static const ClassInfo info = ClassInfo::of<Self, DialogWindowScenery>("dialogs.DovizudivFarmLevelRewardDialog")
                                      .bind(&Self::_progress, "PopupCanvas.BlockProgress", ClassInfo::Need::Optional);
    return info;
}

void DovizudivFarmLevelRewardDialog::initialize() {
    // Has to come before the base initialize(), as the overrides for the texts and the drop read
    // _reward. The choice of template precedes it for the same reason: it must be settled before
    // the dialog is filled.
    _reward = params(farm::FARM_LEVEL_REWARD_DIALOG).reward;
    if (_reward->isProgressReward) {
        setTemplates({.socialLandscape = "PopupLvlUpRewardProgress"});
    }
    DovizudivFarmCommonRewardDialog::initialize();
    if (_progress) {
        // Holds the bar at its starting point until startAnimation() moves it.
        _progress->setLevel(_reward->xpFrom, _reward->level);
    }
    createLevelTfForAnimation(*this, _reward->level.level);
}

void DovizudivFarmLevelRewardDialog::initTexts() {
    translate("RewardBlockTop.tfTitle.tfTitle", "title");
    part<ui::UIButton>("ButtonGo").setLabel(text("continue"));
    if (!_reward->isProgressReward) {
        translate("tfLevel.tfLevel", "desc", {{std::to_string(_reward->level.level)}});
    }
}

void DovizudivFarmLevelRewardDialog::startAnimation() {
    if (!_progress) {
        DovizudivFarmCommonRewardDialog::startAnimation();
        return;
    }
    // The listener is in place before the bar starts; when the tween ends, it runs the base
    // animation that was held back here.
    _progress->addEventListener(display::Event::COMPLETE, {this, &DovizudivFarmLevelRewardDialog::onPregressComplete});
    _progress->setReward(_reward);
}

void DovizudivFarmLevelRewardDialog::close() {
    // Read before the base call, which changes the answer. A repeated close() therefore doesn't
    // send the trigger a second time.
    const bool wasOpen = !closed() && !disposed();
    DovizudivFarmCommonRewardDialog::close();
    if (wasOpen) {
        player::TriggerManager::getInstance().dispatchTrigger(TRIGGER, std::to_string(_reward->level.level));
    }
}

}  // namespace game::dialogs
