#include "dialogs/farm/levels/farmLevelDialogs.h"

#include <algorithm>

#include "dialogs/farm/levels/DiderUnlockedItem.h"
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

Unlocks unlocksAt(int farmLevel) {
    return farm::FarmGameConfig::instance().buildingInfo.getAllBuildingsUnlockAtLevel(farmLevel);
}

/// Centres the items on the container's origin. More than five take smaller tiles, in several lines.
void showUnlocks(display::DisplayObjectContainer& container, const Unlocks& unlocks) {
    constexpr Point ROOM{860, 430};
    const int count = static_cast<int>(unlocks.size());
    const bool areFew = count <= 5;
    const Point step = areFew ? Point{170, 206} : Point{143, 143};
    const int lines = areFew ? 1 : std::max(2, (count + 5) / 6);
    const int columns = (count + lines - 1) / lines;
    const float scale = areFew ? 1 : std::min(ROOM.x / (columns * step.x), ROOM.y / (lines * step.y));
    for (int i = 0; i < count; ++i) {
        const int line = i / columns;
        const int inLine = std::min(columns, count - line * columns);
        const auto item = make<DiderUnlockedItem>(*unlocks[i], areFew ? "BlockResIcon" : "BlockResIconSmall");
        item->setScale(scale);
        item->setX((i % columns - (inLine - 1) / 2.0F) * step.x * scale);
        item->setY((line - (lines - 1) / 2.0F) * step.y * scale);
        container.addChild(item);
    }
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
    constexpr size_t MOST_UNLOCKS = 5;
    DovizudivRequiredBaseDialog::initialize();
    const int nextLevel = farm::FarmUser::instance().level() + 1;
    translate(TITLE, "title");
    translate("tfDescr.tfDescr", "desc", {{std::to_string(nextLevel)}});
    Unlocks unlocks = unlocksAt(nextLevel);
    while (unlocks.size() > MOST_UNLOCKS) {
        const auto upgrade = std::ranges::find_if(unlocks, [](const auto* unlock) { return unlock->viewLevel() != 1; });
        unlocks.erase(upgrade != unlocks.end() ? upgrade : unlocks.end() - 1);
    }
    showUnlocks(part<DisplayObjectContainer>("ContainerItems"), unlocks);
    if (&farm::FarmUser::instance().nextLevelDO() == &farm::FarmGameConfig::instance().farmLevels.maxLevel()) {
        setTfText("PopupCanvas.tfDescr.tfDescr", services::T::domainText("builder", "maximum_level"));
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
    showUnlocks(part<DisplayObjectContainer>("ContainerItems"), unlocksAt(level));
    createLevelTfForAnimation(*this, level);
    services::SoundManager::getInstance()->playSound("new_level");
}

void DovizudivFarmLevelUpDialog::triggered() {
    farm::CategoryMetagame::trackDialog("CloseClick");
    close();
}

void DovizudivFarmLevelUpDialog::completeTweenClose() {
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
    static const ClassInfo info = ClassInfo::of<Self, DialogWindowScenery>("dialogs.DovizudivFarmLevelRewardDialog")
                                      .bind(&Self::_progress, "PopupCanvas.BlockProgress", ClassInfo::Need::Optional);
    return info;
}

void DovizudivFarmLevelRewardDialog::initialize() {
    _reward = params(farm::FARM_LEVEL_REWARD_DIALOG).reward;
    if (_reward->isProgressReward) {
        setTemplates({.socialLandscape = "PopupLvlUpRewardProgress"});
    }
    DovizudivFarmCommonRewardDialog::initialize();
    if (_progress) {
        _progress->setLevel(_reward->xpFrom, _reward->level);
    }
    createLevelTfForAnimation(*this, _reward->level.level);
}

void DovizudivFarmLevelRewardDialog::initTexts() {
    translate("tfTitle.tfTitle", "title");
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
    _progress->addEventListener(display::Event::COMPLETE, {this, &DovizudivFarmLevelRewardDialog::onPregressComplete});
    _progress->setReward(_reward);
}

void DovizudivFarmLevelRewardDialog::close() {
    const bool wasOpen = !closed() && !disposed();
    DovizudivFarmCommonRewardDialog::close();
    if (wasOpen) {
        player::TriggerManager::getInstance().dispatchTrigger(TRIGGER, std::to_string(_reward->level.level));
    }
}

}  // namespace game::dialogs
