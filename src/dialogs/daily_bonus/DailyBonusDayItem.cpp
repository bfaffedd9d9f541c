/*
 * Shows a day's present as a skeletal clip. Each item starts in the finished state, and today's
 * item must then get setCurrentDay() before startAnimation() or getIconContainer(), because the
 * reward inside is made there. Opening plays once, after which playIdle() changes to the idle
 * animation and calls back.
 */
#include "dialogs/daily_bonus/DailyBonusDayItem.h"

#include <stdexcept>

#include "assets/CoreLoaderBase.h"
#include "assets/libraries/AssetManager.h"
#include "player/rewards/Reward.h"
#include "player/time/TimeUtil.h"
#include "ui/images/IRewardsIconHelper.h"

namespace game::dialogs {

using assets::CoreLoaderBase;
using player::RewardNames;

const ClassInfo& DailyBonusCurrentDayItem::info() {
    static const ClassInfo info =
        ClassInfo::of<DailyBonusCurrentDayItem, UIOrientation>("dialogs.DailyBonusCurrentDayItem")
            .bind(&DailyBonusCurrentDayItem::_containerImage, "ContainerImage")
            .bind(&DailyBonusCurrentDayItem::_tfCount, "tfCount");
    return info;
}

void DailyBonusCurrentDayItem::construct() {
    UIOrientation::construct();
    setAtlases(CoreLoaderBase::DIALOGS_ATLAS);
    setTemplates({.socialLandscape = "DailyBonusItem"});
}

void DailyBonusCurrentDayItem::setData(const player::DailyBonusDayData& day) {
    updateIcon(
        ui::IRewardsIconHelper::getInstance().getDaylyBonusIcon(day.item == RewardNames::COINS ? "coin_one" : day.item),
        _containerImage, {.atlasName = CoreLoaderBase::DIALOGS_ATLAS});
    // For unlimited lives the count is in seconds and is shown as a time; other rewards show the
    // plain number.
    _tfCount->setText(day.item == RewardNames::UNLIMITED_LIVES ? player::TimeUtil::secondToString(day.count, true)
                                                               : std::to_string(day.count));
}

void DailyBonusDayItem::construct() {
    Sprite::construct();
    // Armatures count from 1, so index 0 needs "DailyBonus_day1".
    const std::string armature = "DailyBonus_day" + std::to_string(_index + 1);
    const Ref<assets::AssetsLibrary> common = assets::AssetManager::getByName("common");
    // A missing library ends in the same exception as a missing armature, as later methods use
    // _clip unchecked.
    _clip = common ? common->createSkeletalAnimationClip(armature) : nullptr;
    if (!_clip) {
        throw std::runtime_error("There is no armature " + armature);
    }
    touchable = false;
    addChild(_clip);
    _clip->gotoAndPlay("DailyBonus_finished");
}

void DailyBonusDayItem::setCurrentDay(const player::DailyBonusDayData& day) {
    _currentDay = make<DailyBonusCurrentDayItem>();
    _currentDay->setData(day);
    // Placed in a bone's slot, the reward moves with the clip.
    _clip->getBoneSlot("ContainerImage")->addChild(_currentDay);
    _clip->gotoAndPlay("DailyBonus_current_bounce");
}

void DailyBonusDayItem::startAnimation(Delegate<void()> onOpened) {
    _onOpened = std::move(onOpened);
    _clip->gotoAndPlay("DailyBonus_current_open", 1, {this, &DailyBonusDayItem::playIdle});
}

void DailyBonusDayItem::playIdle() {
    _clip->gotoAndPlay("DailyBonus_current_idle");
    // The callback is taken out of the field before it runs, so one opening can't call it twice.
    std::exchange(_onOpened, {})();
}

}  // namespace game::dialogs
