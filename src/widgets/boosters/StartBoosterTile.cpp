/*
 * Shows one tile in either of two roles: a start booster, set by updateData(), or an invitation
 * reward, set by updateAsInviteReward(). Both settle _isOffered and _selected and finish with
 * updateView(), which derives the visible marks from these flags and getCount(). Changes of stock
 * aren't listened for here, so the owner has to call updateView() after them.
 */
#include "widgets/boosters/StartBoosterTile.h"

#include <fmt/format.h>

#include "assets/CoreLoaderBase.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"
#include "ui/images/AtlasManager.h"
#include "ui/images/IRewardsIconHelper.h"
#include "widgets/boosters/openingLevelText.h"

namespace game::widgets {

using assets::CoreLoaderBase;

const ClassInfo& StartBoosterTile::info() {
    static const ClassInfo info = ClassInfo::of<StartBoosterTile, UIButton>("widgets.StartBoosterTile")
                                      .bind(&StartBoosterTile::_containerImage, "ContainerImage")
                                      .bind(&StartBoosterTile::_boosterSelectedBg, "LevelBoosterSelectedBg")
                                      .bind(&StartBoosterTile::_boosterCountBg, "LevelBoosterCountBg")
                                      .bind(&StartBoosterTile::_boosterAddBg, "LevelBoosterAddBg")
                                      .bind(&StartBoosterTile::_tfCount, "tfCount")
                                      .bind(&StartBoosterTile::_tfLevel, "tfLevel");
    return info;
}

void StartBoosterTile::updateData(std::string_view boosterName, bool wasSelected,
                                  const match3::StartBoosterData* levelData) {
    // The name has to be stored first, since getCount() below looks up the stock by it.
    _booster = boosterName;
    const bool isInLevel = levelData && levelData->available;
    const bool isLocked = !player::M3Repository::getInstance().availableBooster(_booster);
    _isOffered = isInLevel && !isLocked;
    // An earlier selection survives only while the booster is offered and in stock: with a count
    // of 0 the tile starts unselected.
    _selected = _isOffered && wasSelected && getCount() > 0;
    updateIcon(_isOffered ? _booster : _booster + "_disabled", _containerImage,
               {.atlasName = CoreLoaderBase::DIALOGS_ATLAS});
    setEnabled(_isOffered);
    // The opening level is shown only for a booster that the level has but the player hasn't
    // unlocked. One that the level lacks gets the disabled icon without this text.
    setTfObjectText(_tfLevel, openingLevelText(_booster), isInLevel && isLocked);
    updateView();
}

void StartBoosterTile::updateAsInviteReward(const player::Reward& reward) {
    // From here on getCount() gives the reward's count instead of the player's stock.
    _reward = reward;
    _tfLevel->setVisible(false);
    _isOffered = true;
    _selected = false;
    const std::string icon = ui::IRewardsIconHelper::getInstance().getIcon(reward.name);
    // The texture is looked up before the icon is changed. If it is missing, the old image stays,
    // the error is logged and the rest of the tile is still updated.
    if (ui::AtlasManager::getAtlases(CoreLoaderBase::DIALOGS_ATLAS)->getTexture(icon, true)) {
        updateIcon(icon, _containerImage, {.atlasName = CoreLoaderBase::DIALOGS_ATLAS});
    } else {
        Cc::error(fmt::format("Cant find texture for reward `{}`. Texture `{}` does not exist!", reward.name, icon));
    }
    updateView();
}

void StartBoosterTile::selectedChange() {
    _selected = !_selected;
    updateView();
}

void StartBoosterTile::updateView() {
    // At most one mark shows. An offered tile with a stock of 3 shows the number, with 0 the plus,
    // and once selected only the tick, whatever the stock. A tile that isn't offered shows none of
    // them.
    const bool isOpen = _isOffered && !_selected;
    setTfObjectText(_tfCount, getCountString(), isOpen && getCount() > 0);
    _boosterCountBg->setVisible(isOpen && getCount() > 0);
    _boosterAddBg->setVisible(isOpen && getCount() == 0);
    _boosterSelectedBg->setVisible(_isOffered && _selected);
}

int StartBoosterTile::getCount() const {
    // The stock is read anew on each call and not cached, so updateView() needs no argument to
    // show the current number.
    return _reward ? _reward->count : player::M3User::instance().boosters().getCount(_booster);
}

std::string StartBoosterTile::getCountString() const {
    using player::RewardNames;
    // For these two rewards the count is a number of seconds and is shown as a duration; other
    // counts appear as plain numbers.
    const bool isTime =
        _reward && (_reward->name == RewardNames::UNLIMITED_LIVES || _reward->name == RewardNames::LIFE);
    return isTime ? player::TimeUtil::secondToStringShort(getCount()) : std::to_string(getCount());
}

void StartBoosterTile::refreshState() {
    UIButton::refreshState();
    // The base class goes first, then the touch setting follows the state: a disabled tile takes
    // no touches and shows no hand cursor.
    touchable = state() != State::Disabled;
    setUseHandCursor(touchable);
}

}  // namespace game::widgets
