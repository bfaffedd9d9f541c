/*
 * Leads the player through taking today's reward on a track of seven days. initialize() copies the
 * reward and its index, builds the tiles, picks a friend and keeps the scene hidden until the
 * background has come or the wait is over. A tap then runs onTakeReward(), takeReward(),
 * flyRewards() and giveToFriend() in this order, mostly through callbacks, and the last of them
 * closes the dialog. Since the dialog may be closed between these steps, those after the tap check
 * closed() first.
 */
#include "dialogs/daily_bonus/DailyBonusDialog.h"

#include <fmt/format.h>

#include <algorithm>

#include "assets/libraries/AssetManager.h"
#include "net/ApiConnector.h"
#include "platform/tween/Delayed.h"
#include "platform/util/Cc.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/M3Analytics.h"
#include "player/analytics/session/SessionManager.h"
#include "player/analytics/vocabulary/CategoryBooster.h"
#include "player/analytics/vocabulary/CategoryPayments.h"
#include "player/social/SocialApi.h"
#include "player/social/SocialEvent.h"
#include "player/social/gifts/GiftHelper.h"
#include "player/user/DailyBonusHelper.h"
#include "player/user/M3User.h"
#include "services/text/T.h"
#include "shell/config/ApplicationConfig.h"
#include "ui/elements/whenClicked.h"
#include "widgets/rewards/RewardEffectsLayer.h"
#include "widgets/social/AvatarLoader.h"

namespace game::dialogs {

using player::CategoryPayments;
using player::DailyBonusHelper;
using player::SocialApi;
using services::T;

namespace {

constexpr const char* DAILY_TEXTS = "dailyBonusDialog";
// Serves both as the limit for loading and as the divisor in onPostResize(), so it has to match
// the side of the picture for the scale to come out right.
constexpr int BACKGROUND_SIZE = 2048;

bool isMobileGame() {
    return shell::ApplicationConfig::getInstance().isMobile();
}

}  // namespace

const ClassInfo& DailyBonusDialog::info() {
    static const ClassInfo info =
        ClassInfo::of<DailyBonusDialog, DialogWindowScenery>("dialogs.DailyBonusDialog")
            .bind(&DailyBonusDialog::_tfTitle, "Title.tfTitle")
            .bind(&DailyBonusDialog::_buttonTake, "TakeBonusBlock.ButtonTake")
            .bind(&DailyBonusDialog::_cbShare, "TakeBonusBlock.CheckboxShare")
            .bind(&DailyBonusDialog::_friendAvatarContainer, "TakeBonusBlock.Avatar.ContainerAvatar")
            .bind(&DailyBonusDialog::_catContainer, "DailyCat.DailyBonusCharacterContainer")
            .bind(&DailyBonusDialog::_backgroundContainer, "MainBackground.ContainerBg");
    return info;
}

void DailyBonusDialog::construct() {
    DialogWindowScenery::construct();
    _analyticsKey = "DailyBonusDialog";
    _useSafeArea = false;
    setTemplates(ui::TemplateVariants::both("dailyBonusDialog"));
}

void DailyBonusDialog::dispose() {
    // The listener goes first, so that friends who arrive late can't reach a dialog that is being
    // taken apart.
    _hearingFriends.release();
    DialogWindowScenery::dispose();
}

void DailyBonusDialog::initialize() {
    const Ref<player::DailyBonusData> track = player::M3User::instance().dailyBonus();
    // Tiles have the indices 0 to 6, so a current index of 7 has no tile and counts as nothing to
    // take, like a missing track or a missing reward.
    if (!track || !track->today() || track->current >= DAYS) {
        updateVisibility(false);
        close();
        return;
    }
    // Copies, so that the later steps keep the same reward and day even if the user's data moves
    // on while the reward is being taken.
    _today = *track->today();
    _current = track->current;
    _tfTitle->setText(T::domainText(DAILY_TEXTS, "txtTitle"));
    setTfText("TakeBonusBlock.tfShare", T::domainText(DAILY_TEXTS, "txtLabel"));
    _buttonTake->setLabel(T::domainText(DAILY_TEXTS, "btnOk"));
    ui::whenClicked(this, _buttonTake, [this] { onTakeReward(); });
    updateTiles(*track);
    // Tries the friends known so far; the listener below gives a second chance when more are
    // received.
    setFriend();
    _hearingFriends = SocialApi::getInstance().listen(player::SocialEvent::FRIENDS_RECEIVED,
                                                      {this, &DailyBonusDialog::onFriendsReceived});
    showCharacter();
    loadBackground();
}

// The scene.

void DailyBonusDialog::updateTiles(const player::DailyBonusData& track) {
    for (int index = 0; index < DAYS; ++index) {
        // Element names count from 1 and the index from 0: index 2 belongs to
        // "DailyRewardItems.Plate_3".
        const auto element = [&](std::string_view name) {
            return fmt::format("DailyRewardItems.{}_{}", name, index + 1);
        };
        const bool isToday = index == _current;
        const std::string plate = element("Plate");
        // The track may be shorter than the week: with five bonuses, plates 6 and 7 are hidden and
        // the rest of the loop is skipped for them.
        const bool exists = index < std::ssize(track.bonuses);
        ui::UIButton* const clickZone = getButton(element("ClickZone"));
        clickZone->setVisible(isToday);
        setVisibleIfPresent(getElement(plate), exists);
        if (!exists) {
            continue;
        }
        const int day = track.bonuses[static_cast<size_t>(index)].day;
        setTfText(plate + ".tfDay", T::domainText(DAILY_TEXTS, isToday ? "today" : "txtDay", {{std::to_string(day)}}));
        setVisibleIfPresent(getElement(plate + ".BonusItemSelect"), isToday);
        // If _current is 2, indices 0 and 1 get an opened present, 2 gets today's, and those from
        // 3 on show the closed gift.
        setVisibleIfPresent(getElement(plate + ".ClosedGift"), index > _current);
        if (index <= _current) {
            const auto item = make<DailyBonusDayItem>(index);
            getContainer(element("ContainerDayReward"))->addChild(item);
            if (isToday) {
                item->setCurrentDay(_today);
                // Kept because the opening animation and the start of the reward's flight both
                // need today's item.
                _currentDayItem = item;
                ui::whenClicked(this, clickZone, [this] { onTakeReward(); });
            }
        }
    }
}

void DailyBonusDialog::showCharacter() {
    _character = assets::AssetManager::getByName("common")->createSkeletalAnimationClip("DailyBonusCharacter");
    // The character is optional: without its clip the scene goes on, and onTakeReward() tests for
    // it again.
    if (_character) {
        _catContainer->addChild(_character);
        _character->gotoAndPlay("beforeDailyBonus", 1, {this, &DailyBonusDialog::playCharacterIdle});
    }
}

void DailyBonusDialog::playCharacterIdle() {
    _character->gotoAndPlay("idleDailyBonus");
}

/// The dialog shows itself with its background, and goes without one that doesn't come.
void DailyBonusDialog::loadBackground() {
    constexpr double PATIENCE_SECONDS = 3;
    // Set before anything is hidden or loaded, because onPostResize() reads it to keep the scene
    // hidden.
    _isLoading = true;
    hideWhileLoadData();
    // Whichever comes first, this timer or the picture, ends the wait through
    // onBackgroundLoaded(). The timer starts before the loader is made, so a picture that is ready
    // at once can still cancel it.
    tween::Delayed::call(PATIENCE_SECONDS, this, &DailyBonusDialog::onBackgroundLoaded);
    _background = make<ui::ImageLoader>(
        "dailyBonus/back.jpg", ui::ImageLoaderOptions{.maxWidth = BACKGROUND_SIZE,
                                                      .maxHeight = BACKGROUND_SIZE,
                                                      .onLoaded = {this, &DailyBonusDialog::onBackgroundLoaded}});
    _background->alignImagePivot("center", "center");
    _backgroundContainer->addChild(_background);
    // Gives the new picture its scale without waiting for a real resize. The arguments aren't
    // used, so zeros will do.
    onPostResize(0, 0);
}

void DailyBonusDialog::onBackgroundLoaded() {
    // Cancels the timer if the picture came first. If the timer came first, a late picture runs
    // this method again and shows the scene as before.
    tween::Delayed::killCallsTo(this, &DailyBonusDialog::onBackgroundLoaded);
    _isLoading = false;
    if (!closed()) {
        showComleteLoadData();
        setAllTopChildrenVisible(true);
    }
}

void DailyBonusDialog::setAllTopChildrenVisible(bool visible) {
    for (int i = 0; i < numChildren(); ++i) {
        getChildAt(i)->setVisible(visible);
    }
}

/// The square background covers a window of any shape.
void DailyBonusDialog::onPostResize(int /*width*/, int /*height*/) {
    if (_isLoading) {
        setAllTopChildrenVisible(false);
    }
    if (_background) {
        // The longer side of the stage decides, so the square covers the shorter one too. Dividing
        // by uiScale() takes out the scale of the interface: a stage of 1024 by 768 at a scale of
        // 0.5 needs a side of 2048, which makes the picture's scale 1.
        const double side = std::max(resizer().stageWidth(), resizer().stageHeight()) / uiScale();
        _background->setScale(static_cast<float>(side / BACKGROUND_SIZE));
    }
}

// The gift for a friend.

void DailyBonusDialog::setFriend() {
    const Ref<shell::SocialUser> chosen = player::GiftHelper::getRandomNotGameFriend();
    // An empty id means that there is no friend; onFriendsReceived() and giveToFriend() both test
    // for it.
    _friendId = chosen ? chosen->userId : "";
    Cc::log("Daily bonus setFriend, id = " + _friendId);
    if (chosen) {
        _friendAvatarContainer->addChild(make<widgets::AvatarLoader>(chosen->photo, 100.0F, 100.0F));
    }
    // Checked even if the block is hidden below, since giveToFriend() makes its own tests of the
    // friend and the login.
    _cbShare->setChecked(true);
    // On mobile the offer also needs a social login; elsewhere a friend is enough.
    const bool canShare = chosen && (!isMobileGame() || SocialApi::getInstance().isLoginedIn());
    for (const char* const name : {"CheckboxShare", "Avatar", "tfShare", "DailyInviteBg"}) {
        setVisibleIfPresent(getElement(std::string("TakeBonusBlock.") + name), canShare);
    }
}

void DailyBonusDialog::onFriendsReceived(events::Event& /*event*/) {
    // Only fills a gap: a friend already chosen stays, so the avatar shown and the id sent belong
    // together.
    if (_friendId.empty() && !_isTakingReward && !closed()) {
        setFriend();
    }
}

/// The player's own reward has flown by now.
void DailyBonusDialog::giveToFriend() {
    // Worked out anew, as the login and the connection may have changed since the offer was shown.
    const bool isOnline =
        !isMobileGame() || (SocialApi::getInstance().isLoginedIn() && net::ApiConnector::getInstance().online());
    if (closed() || _friendId.empty() || !_cbShare->checked() || !isOnline) {
        close();
        return;
    }
    // The friend gets the same item and amount, and the dialog closes only from the helper's
    // callback.
    DailyBonusHelper::getInstance().giveToFriend({_friendId, _today.item, _today.count, _current},
                                                 {this, &DailyBonusDialog::close});
}

// Taking the reward.

void DailyBonusDialog::onTakeReward() {
    // Tests and sets the flag in one step, so of the button and the tile's click zone only the
    // first tap counts. Nothing resets it.
    if (std::exchange(_isTakingReward, true)) {
        return;
    }
    _buttonTake->setVisible(false);  // the present is open
    // On mobile without a lock, the reward is requested at once while the present opens. Otherwise
    // touches are switched off and the request waits until the opening has played.
    if (!DailyBonusHelper::needLockScreen() && isMobileGame()) {
        Cc::log("Mobile take reward");
        takeReward();
        _currentDayItem->startAnimation({});
    } else {
        touchable = false;
        _currentDayItem->startAnimation({this, &DailyBonusDialog::takeReward});
    }
    if (_character) {
        _character->gotoAndPlay("afterDailyBonus");
    }
}

void DailyBonusDialog::takeReward() {
    if (closed()) {
        return;
    }
    // Both reports go out along with the request, before the helper has answered.
    player::Analytics::trackDesign(player::CategoryBooster::boostFreeDaily(_today.item), _today.count,
                                   player::M3Analytics::areaLastLv());
    player::Analytics::trackResource("Source", "Daily", CategoryPayments::id2Type(_today.item), _today.item,
                                     _today.count, CategoryPayments::getInstance().getDesignBuyArea());
    DailyBonusHelper::getInstance().getRewards({this, &DailyBonusDialog::flyRewards}, _current);
}

void DailyBonusDialog::flyRewards() {
    constexpr int MOST_COINS_IN_ONE = 9999;
    if (closed()) {
        return;
    }
    Cc::log("Daily bonus onCallback");
    player::SessionManager::sendDailyBonusInfo(&_today);
    // Up to 9999 coins fly as "coin_one"; 10000 coins fly under the item's own name, as other
    // rewards do at any count.
    const bool isOneCoin = _today.item == player::RewardNames::COINS && _today.count <= MOST_COINS_IN_ONE;
    widgets::RewardEffectsLayer::getInstance().showRewards(
        {{isOneCoin ? "coin_one" : _today.item, _today.count, refTo(&_currentDayItem->getIconContainer())}},
        {.place = name(), .onComplete = {this, &DailyBonusDialog::giveToFriend}});
}

}  // namespace game::dialogs
