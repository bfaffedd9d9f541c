/*
 * Shows the player's money, stars and level, each kept current in the same way. The base class
 * listens for two things, a general update of the user and the one farm event that the subclass
 * names in changeEvent. Each subclass writes its own value in update, which follow also calls
 * directly so that the panel is right before any event arrives.
 */
#include "farm/field/panels/balancePanels.h"

#include <algorithm>

#include "farm/field/farmDialogs.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"
#include "player/M3Repository.h"
#include "player/dialogs/openDialog.h"
#include "player/user/UserEvent.h"
#include "services/text/T.h"
#include "widgets/social/AvatarLoader.h"

namespace game::farm {

void MatagamePanelBase::onUIInitialized() {
    UIElementFreezable::onUIInitialized();
    follow();
    initTouch(false);
}

void MatagamePanelBase::follow() {
    const events::Listener listener{this, &MatagamePanelBase::updateUserHandler};
    // Dropping the old listeners first lets follow run again without doubling them.
    _listening.clear();
    _listening.push_back(player::M3Repository::getInstance().listen(player::UserEvent::USER_UPDATED, listener));
    _listening.push_back(FarmUser::instance().listen(changeEvent(), listener));
    update();
}

const ClassInfo& FarmMoneyPanel::info() {
    static const ClassInfo info = ClassInfo::of<FarmMoneyPanel, UIElement>("farm.FarmMoneyPanel")
                                      .bind(&FarmMoneyPanel::_countTf, "tfCount")
                                      .bind(&FarmMoneyPanel::_icon, "FarmCoinBg");
    return info;
}

const char* FarmMoneyPanel::changeEvent() const {
    return FarmGameEvent::FARM_MONEY_CHANGED;
}

void FarmMoneyPanel::update() {
    _countTf->setText(std::to_string(FarmUser::instance().farmMoney()));
}

const ClassInfo& MatagameStarsPanel::info() {
    static const ClassInfo info = ClassInfo::of<MatagameStarsPanel, UIElement>("farm.MatagameStarsPanel")
                                      .bind(&MatagameStarsPanel::_countTf, "tfCount")
                                      .bind(&MatagameStarsPanel::_icon, "IconStars");
    return info;
}

const char* MatagameStarsPanel::changeEvent() const {
    return FarmGameEvent::FARM_STARS_CHANGED;
}

void MatagameStarsPanel::update() {
    _countTf->setText(std::to_string(FarmUser::instance().farmStars()));
}

void MatagameStarsPanel::triggered() {
    // This dialog is among those that hide MetagameMenu, so the panel there disappears while the
    // dialog is on top.
    player::openDialog(HINT_STARS_DIALOG);
}

const ClassInfo& PanelLevel::info() {
    static const ClassInfo info = ClassInfo::of<PanelLevel, UIElement>("farm.PanelLevel")
                                      .bind(&PanelLevel::_countTf, "tfLevel")
                                      .bind(&PanelLevel::_icon, "PlayerAvatarLevel")
                                      .bind(&PanelLevel::_avatar, "ContainerAvatar")
                                      .bind(&PanelLevel::_progress, "ProgressBar.LevelProgressBar");
    return info;
}

void PanelLevel::onUIInitialized() {
    constexpr float AVATAR_SIZE = 100;
    // The full width has to be measured before the base method runs, since that ends in update,
    // which resizes the bar as a share of this value.
    _progressWidth = _progress->width();
    _avatar->addChild(
        make<widgets::AvatarLoader>(player::M3Repository::getInstance().socialUser.photo, AVATAR_SIZE, AVATAR_SIZE));
    MatagamePanelBase::onUIInitialized();
}

const char* PanelLevel::changeEvent() const {
    return FarmGameEvent::XP_CHANGED;
}

void PanelLevel::update() {
    constexpr double EMPTY_SHARE = 0.2;
    const FarmUser& user = FarmUser::instance();
    _countTf->setText(services::T::domainText("builder", "common_lvl", {{std::to_string(user.level())}}));

    const FarmLevelDO& next = user.nextLevelDO();
    const bool isLast = &next == &FarmGameConfig::instance().farmLevels.maxLevel();
    // The last level gives a full bar, and so does a threshold of zero or less, which also avoids
    // dividing by zero.
    const double reached = isLast || next.xp <= 0 ? 1 : std::clamp(static_cast<double>(user.xp()) / next.xp, 0.0, 1.0);
    // A fifth of the bar is always filled, and progress covers the rest. With 50 xp of 200,
    // reached is 0.25 and the share is 0.25 * 0.8 + 0.2 = 0.4, so a bar 150 wide is drawn 60 wide.
    _progress->setWidth(static_cast<float>(_progressWidth * (reached * (1 - EMPTY_SHARE) + EMPTY_SHARE)));
}

}  // namespace game::farm
