/*
 * Leads the player from the map's rating button to the leaderboard, its reward and its info
 * button. Each helper finds its target when it executes, since the dialogs appear only during the
 * lesson, and calls dialogClosed() if the target is missing, so the lesson is not left waiting.
 * Arrows and holes are placed in the target's own coordinates. The reward's helper also follows
 * its row when the list is rebuilt.
 */
#include "lessons/map/leaderboardUtils.h"

#include <cmath>

#include "dialogs/leaderboard/LeaderboardDialog.h"
#include "dialogs/leaderboard/MenuLeaderboardTab.h"
#include "dialogs/map_menu/MapMenuDialog.h"
#include "display/tree/Scenery.h"
#include "display/tree/TouchEvent.h"
#include "display/tree/TouchPhase.h"
#include "flow/tutorial/TutorialActionStepsBase.h"
#include "match3/board/Direction.h"
#include "player/dialogs/mapDialogs.h"
#include "player/social/tops/LeaderboardTopHelper.h"
#include "screens/map/MapState.h"
#include "screens/map/menu/MapMenu.h"
#include "ui/dialogs/DialogManager.h"

namespace game::lessons {

namespace {

dialogs::MapMenuDialog* openMapMenu() {
    return dynamic_cast<dialogs::MapMenuDialog*>(
        ui::DialogManager::getInstance().getWindow(player::MAP_MENU_DIALOG.id));
}

/// The leaderboard in the map's menu, or else in its own dialog; null where neither shows it.
dialogs::LeaderboardPanel* shownLeaderboard() {
    // An open menu settles the answer: if it shows another tab the result is null, and the
    // separate dialog is not tried.
    if (const dialogs::MapMenuDialog* const menu = openMapMenu()) {
        return menu->getLeaderboardTab();
    }
    const auto* const dialog = dynamic_cast<dialogs::LeaderboardDialog*>(
        ui::DialogManager::getInstance().getWindow(player::LEADERBOARD_DIALOG.id));
    return dialog ? &dialog->leaderboard() : nullptr;
}

}  // namespace

void LeaderboardDialogUtil::showArrowAtEdge() const {
    using match3::Direction;
    const auto& arrow = actionsData().arrowData;
    // Without arrow data, or with a name that is no direction, the arrow goes to TOP.
    const Direction* const named = arrow ? Direction::getDirectionByName(arrow->direction) : nullptr;
    const Direction& side = named ? *named : *Direction::TOP;
    const Rectangle bounds = _target->getBounds(_target.get());
    // Half the size along the side's direction, measured from the centre. For bounds of 40 by 20,
    // a rotation of 0 gives (0, 10) and a quarter turn gives (20, 0).
    const Point toEdge{static_cast<float>(std::sin(side.rotation())) * bounds.width / 2,
                       static_cast<float>(std::cos(side.rotation())) * bounds.height / 2};
    view().showArrow({arrowAt(_target, bounds.center() + toEdge, side.name)});
}

// The rating button.

void LeaderboardStartMapDialogUtil::execute() {
    const screens::MapState* const map = shownMap();
    if (!map) {
        steps().dialogClosed();
        return;
    }
    _target = refTo(map->menu().getButtonRating());
    const Rectangle bounds = _target->getBounds(_target.get());
    const Point middle = bounds.center() - Point{4, 0};
    view().showArrow({arrowAt(_target, {middle.x, bounds.y}, "TOP")});
    // Both radii come from the width: a button 80 wide gets a hole with a radius of 40, whatever
    // its height.
    view().drawMultiCircleBlocker({{_target, middle, bounds.width / 2, bounds.width / 2}});
    _subscriptions.on(ed(), shell::DialogEvent::OPEN_DIALOG,
                      [this](shell::DialogEvent& event) { openDialogHandler(event.queueNode->windowName); });
    MapDialogUtil::execute();
}

void LeaderboardStartMapDialogUtil::openDialogHandler(std::string_view windowName) {
    if (windowName != player::MAP_MENU_DIALOG.id && windowName != player::LEADERBOARD_DIALOG.id) {
        return;
    }
    // Must precede the timer below, which lives in the same set and would be cleared with the
    // rest. It also keeps a second opening dialog from starting another timer.
    _subscriptions.clear();
    view().hideDialog();
    view().hideArrow();
    // An overlay without a hole covers the screen for the half second in which the new dialog
    // appears.
    view().drawBlocker();
    _subscriptions.after(0.5, [this] { steps().dialogClosed(); });
}

// The info button, which the leaderboard offers only over a list of players.

void LeaderboardInfoMapDialogUtil::execute() {
    const dialogs::LeaderboardPanel* const leaderboard = shownLeaderboard();
    // A button that can't be touched would leave the player with nothing to tap, as only its
    // trigger ends this action.
    if (!leaderboard || !leaderboard->getButtonInfo()->touchable) {
        steps().dialogClosed();
        return;
    }
    _target = refTo(leaderboard->getButtonInfo());
    _subscriptions.on(*_target, display::Event::TRIGGERED, [this] { steps().dialogClosed(); });
    showArrowAtEdge();
    const Rectangle bounds = _target->getBounds(_target.get());
    // Wider than the button: a width of 60 gives a radius of 40 rather than 30.
    const float radius = bounds.width / 1.5F;
    view().drawMultiCircleBlocker({{_target, bounds.center(), radius, radius}});
    MapDialogUtil::execute();
    // Starts the timer that places the overlay again at the button's final position.
    resize();
}

/// The button slides in after the list has been laid out.
void LeaderboardInfoMapDialogUtil::resize() {
    constexpr double SLIDE_SECONDS = 0.7;
    _subscriptions.after(SLIDE_SECONDS, [this] {
        // Asked again after the wait, because the list may have changed meanwhile and taken the
        // button out of use.
        if (_target->touchable) {
            view().resize();
        } else {
            steps().dialogClosed();
        }
    });
}

// The reward.

void LeaderboardRewardMapDialogUtil::execute() {
    // The tab is null while the menu shows another one. It has to be selected before
    // shownLeaderboard() is asked, or that would give null too.
    if (dialogs::MapMenuDialog* const menu = openMapMenu(); menu && !menu->getLeaderboardTab()) {
        menu->selectTab(player::MapMenuDialogParams::RATING);
    }
    _leaderboard = refTo(shownLeaderboard());
    if (!_leaderboard) {
        steps().dialogClosed();
        return;
    }
    // Subscribed before selectTab() below, so that an answer which arrives at once is not missed.
    // The first COMPLETE looks for the reward and schedules the message; later ones only follow
    // the row. If the first finds no reward, the action is given up.
    _subscriptions.on(player::LeaderboardTopHelper::getInstance(), events::Event::COMPLETE, [this] {
        if (_target) {
            followReward();
        } else if ((_target = refTo(_leaderboard->getRevardItem()))) {
            _leaderboard->scrollToRevardItem();
            // Leaves time for the scrolling, so the arrow and the hole are placed where the row
            // comes to rest.
            _subscriptions.after(0.6, [this] { delayedShow(); });
        } else {
            steps().dialogClosed();
        }
    });
    _leaderboard->selectTab(/*top=*/true);
}

void LeaderboardRewardMapDialogUtil::delayedShow() {
    // From now on followReward() has a message and an overlay to move. Before this it only
    // replaces _target, which the calls below then use.
    _isShown = true;
    updateBlockers();
    MapDialogUtil::execute();
    display::Stage& stage = *display::Scenery::current->stage();
    _subscriptions.on(stage, display::TouchEvent::TOUCH, [this, &stage](display::TouchEvent& event) {
        // A touch anywhere on the stage is enough, not just one on the reward.
        if (event.getTouch(&stage, display::TouchPhase::BEGAN)) {
            steps().dialogClosed();
        }
    });
}

void LeaderboardRewardMapDialogUtil::updateBlockers() const {
    showArrowAtEdge();
    view().drawBlockerBounds(_target);
}

/// The leaderboard makes its rows anew for each layout and each answer of the server.
void LeaderboardRewardMapDialogUtil::followReward() {
    // If the new list has no reward, the old target is kept and nothing moves.
    const Ref<display::DisplayObject> reward = _target ? refTo(_leaderboard->getRevardItem()) : nullptr;
    if (!reward) {
        return;
    }
    _leaderboard->scrollToRevardItem();
    // The exchange stores the new row and returns the old one. If they are the same object,
    // scrolling was all that was needed; otherwise the message, arrow and hole still point at the
    // replaced row and have to be moved.
    if (std::exchange(_target, reward) != reward && _isShown) {
        view().message().updateTarget(reward);
        view().message().updatePosition();
        updateBlockers();
    }
}

}  // namespace game::lessons
