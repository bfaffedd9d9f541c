/*
 * Runs a mailbox from its star counter through the hint and the tap to the dialog. The hint waits
 * until open and queued dialogs are gone, then points at the clip. A tap with enough stars closes
 * the hint, flies a letter and opens the dialog on arrival; without enough stars another dialog
 * opens at once. Two holds on the dialog manager carry the state: one lasts while the letter
 * flies, the other from the start of the hint to its end. They share one completion callback,
 * which whichever path ends the hint takes out and calls.
 */
#include "screens/map/location/LocationMailBox.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "board_view/panels/BezierAnimator.h"
#include "display/tree/tweenProperties.h"
#include "flow/tutorial/TutorialView.h"
#include "flow/tutorial/overlay/fittedScale.h"
#include "match3/levels/LocationManager.h"
#include "platform/base/Log.h"
#include "player/M3Repository.h"
#include "player/UIEvent.h"
#include "player/analytics/vocabulary/CategoryTutorial.h"
#include "player/dialogs/mapDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/user/M3User.h"
#include "screens/map/StateDialogsHelper.h"
#include "screens/map/location/MapMemory.h"
#include "screens/map/location/commonClips.h"
#include "services/scenery/TextStyleHelper.h"
#include "services/text/T.h"
#include "shell/layout/ApplicationLayers.h"
#include "ui/dialogs/DialogManager.h"

namespace game::screens {

using flow::TutorialView;
using player::M3Repository;
using player::UIEvent;

namespace {

constexpr std::string_view MAILBOX_FULL = "locationAnimMailbox";
constexpr std::string_view MAILBOX_EMPTY = "locationAnimMailboxEmpty";

constexpr double LETTER_SECONDS = 0.65;
constexpr float LETTER_GROWTH = 9;
constexpr float HINT_CIRCLE_RADIUS = 90;
constexpr Point HINT_CIRCLE_MIDDLE{0, -50};  // the clip's origin is the foot of the post

/// The point at these fractions of the stage's size, in the stage's units.
Point stagePointAt(float x, float y) {
    const M3Repository& repository = M3Repository::getInstance();
    return {x * repository.stageWidth(), y * repository.stageHeight()};
}

void announceToScrollers(const char* type) {
    M3Repository::getInstance().eventDispatcher().dispatchEvent(UIEvent(type));
}

}  // namespace

LocationMailBox::LocationMailBox(int locationId, Ref<const player::MailBoxInfo> mailBox,
                                 Ref<animation::SkeletalAnimationClip> clip)
    : _location(locationId), _mailBox(std::move(mailBox)), _animationClip(std::move(clip)) {}

void LocationMailBox::construct() {
    // Matches the initial _isEmpty of false, so a later setMailBoxEmptyness(false) has nothing to
    // do.
    _animationClip->gotoAndPlay(MAILBOX_FULL);
}

void LocationMailBox::dispose() {
    destroyTutorial();
    removeLetter();
}

void LocationMailBox::setMailBoxEmptyness(bool empty) {
    // Stores the new state and compares the old one with it, so a repeated call doesn't restart
    // the animation.
    if (std::exchange(_isEmpty, empty) == empty) {
        return;
    }
    _animationClip->gotoAndPlay(empty ? MAILBOX_EMPTY : MAILBOX_FULL);
    // The clip can be the first child of the click area, which then is its parent and shows the
    // hand cursor too.
    if (empty && _animationClip->parent()) {
        _animationClip->setUseHandCursor(false);
        _animationClip->parent()->setUseHandCursor(false);
    }
}

void LocationMailBox::setStars(int current) {
    // With 30 stars needed and 42 collected this keeps 30, and the text reads "30/30".
    _curStars = std::min(current, totalStars());
    if (!_txtStars) {
        _txtStars = addTextToSlot(*_animationClip, "mailText", {-26, -12, 50, 24}, 24, 0xFFFFFF);
        _txtStars->setStyle(services::TextStyleHelper::createGlow(4, 0x000000));
    }
    _txtStars->setText(fmt::format("{}/{}", _curStars, totalStars()));
}

// The dialogs.

void LocationMailBox::openMailBoxDialog(display::DisplayObject& element) {
    const Ref<player::UserLocation> record = player::M3User::instance().findLocation(_location);
    // The letter's hold doubles as the sign that a letter is in flight, so a second tap can't send
    // another one.
    if (_dialogsLockedForLetter || player::isDialogOpen(player::MAILBOX_DIALOG.id) || !record ||
        record->mailboxRewarded) {
        return;
    }
    // Has to come before closeTutorial, which clears the flag.
    if (_isTutorialActive) {
        player::CategoryTutorial::sendMailboxEvent();
    }
    // The callback stays stored for onLetterArrived, so the hint's caller hears of its end after
    // the dialog has been requested.
    closeTutorial(false);
    animateLetterAppearance(element);
}

void LocationMailBox::animateLetterAppearance(display::DisplayObject& element) {
    // Without the clip the dialog opens at once, and no lock is taken.
    if (!(_letterFlyingAnimation = createCommonClip("LetterAnim"))) {
        onLetterArrived();
        return;
    }
    _dialogsLockedForLetter = ui::DialogManager::getInstance().lockAddDialogs();
    display::DisplayObjectContainer& layer = *shell::ApplicationLayers::getInstance()->dialogLayer;
    _letterFlyingAnimation->gotoAndPlay("LetterAnim");
    layer.addChild(_letterFlyingAnimation);

    const Point start = layer.globalToLocal(element.localToGlobal({}));
    // The path starts at the origin of the tapped element and bends towards the left edge. On a
    // stage of 1000 by 800 the other two points are (0, 720) and (500, 400).
    const auto path = make<board_view::BezierAnimator>(
        _letterFlyingAnimation, std::array{start, stagePointAt(0, 0.9F), stagePointAt(0.5F, 0.5F)});
    // Puts the letter at the start of the path now, not at the first step of the tween.
    path->setProgress(0);
    tween::to(_letterFlyingAnimation, LETTER_SECONDS, {{display::SCALE, LETTER_GROWTH}}).ease(tween::Ease::Linear);
    // The path is a local reference, so the tween has to hold it until the flight ends. This is
    // also the tween that leads on to the dialog, and the one removeLetter kills.
    _letterFlight = tween::to(path, LETTER_SECONDS, {{board_view::PROGRESS, 1}})
                        .keep(path)
                        .ease(tween::Ease::Linear)
                        .onComplete(this, &LocationMailBox::onLetterArrived);
}

void LocationMailBox::onLetterArrived() {
    // Must come first: it releases the lock on adding dialogs, which would otherwise stand in the
    // way of the one opened below.
    removeLetter();
    const auto params = make<player::MailBoxDialogParams>();
    params->mailboxInfo = _mailBox;
    params->location = _location;
    player::openDialog(player::MAILBOX_DIALOG, params);
    // Emptied before the call, so a callback that starts a new hint doesn't lose the new delegate.
    // Without a hint the delegate is empty here.
    std::exchange(_callbackComplete, {})();
}

void LocationMailBox::removeLetter() {
    // Also runs when no letter exists, from dispose or after a missing clip. Killing the flight
    // keeps onLetterArrived from being called later.
    _letterFlight.kill();
    _dialogsLockedForLetter.release();
    if (const auto letter = std::exchange(_letterFlyingAnimation, nullptr)) {
        letter->removeFromParent(true);
    }
}

void LocationMailBox::openMailBoxNoStarsDialog() {
    if (_dialogsLockedForLetter) {
        return;
    }
    // No letter will arrive to call the callback on this path, so it is called here, before the
    // dialog opens.
    closeTutorial(true);
    const auto params = make<player::NoStarsWindowParams>();
    params->curStars = _curStars;
    params->needStars = totalStars();
    params->bonusLocation = _location;
    player::openDialog(player::MAILBOX_NO_STARS_DIALOG, params, {.top = true});
}

// The hint.

bool LocationMailBox::showMailTutorial(int level, Delegate<void()> callback) {
    // Reset first, so that a refused hint leaves no scroll target from an earlier one.
    _mapScrolledToLevel = 0;
    const auto location = match3::LocationManager::getInstance().getLocationById(_location);
    if (!location->hasLevel(level) || !StateDialogsHelper::getInstance().tutorialMailbox(level)) {
        return false;
    }
    _callbackComplete = std::move(callback);
    // The target is the location's levelEnd(), not the level that was won.
    _mapScrolledToLevel = location->levelEnd();
    // New dialogs are held back from here on, while those already open or queued run out. Each one
    // that closes triggers another check.
    _dialogsLockedForHint = ui::DialogManager::getInstance().lockAddDialogs();
    _waitingForDialogs = M3Repository::getInstance().eventDispatcher().listen(shell::DialogEvent::CLOSE_DIALOG,
                                                                              {this, &LocationMailBox::onDialogClosed});
    // If nothing is open, no closing event would come, so the first check is made directly. The
    // hint may thus appear before this method returns.
    checkNoDialogsToShowTutorial();
    return true;
}

void LocationMailBox::onDialogClosed(events::Event& /*event*/) {
    checkNoDialogsToShowTutorial();
}

void LocationMailBox::checkNoDialogsToShowTutorial() {
    const ui::DialogManager& dialogs = ui::DialogManager::getInstance();
    if (!_waitingForDialogs || dialogs.currentWindow() || dialogs.queueWindowsCount() > 0) {
        return;
    }
    // Ends the wait, so the check at the top turns away later calls and the hint appears once.
    _waitingForDialogs.release();
    _isTutorialActive = true;
    StateDialogsHelper::getInstance().mailTutorShowed();
    showOrUpdateDialog();
}

/// The message stands above or below the mailbox, wherever the screen has more room.
void LocationMailBox::showOrUpdateDialog() {
    constexpr float CHARACTER_FROM_MIDDLE = -220;  // which centres it together with its bubble
    constexpr float CHARACTER_FROM_HOLE = 135;
    TutorialView& overlay = TutorialView::getInstance();
    overlay.drawMultiCircleBlocker({{_animationClip, HINT_CIRCLE_MIDDLE, HINT_CIRCLE_RADIUS, HINT_CIRCLE_RADIUS}});

    const Point middle = stagePointAt(0.5F, 0.5F);
    // The y axis points down. With the middle at 400 and the circle's centre at 200, side is 1 and
    // the message goes below. At a scale of 1 the edge is then at 290 and the character at 425.
    const float side = overlay.globalToLocal(_animationClip->localToGlobal(HINT_CIRCLE_MIDDLE)).y < middle.y ? 1 : -1;
    const Point edge =
        overlay.globalToLocal(_animationClip->localToGlobal(HINT_CIRCLE_MIDDLE + Point{0, side * HINT_CIRCLE_RADIUS}));
    const float scale = flow::fittedScale();
    // The dialog is placed relative to the clip, so the point found in the overlay goes back
    // through global coordinates.
    const Point place = _animationClip->globalToLocal(
        overlay.localToGlobal({middle.x + CHARACTER_FROM_MIDDLE * scale, edge.y + side * CHARACTER_FROM_HOLE * scale}));
    player::TutorialActionDialogData data;
    data.cellX = place.x;
    data.cellY = place.y;
    overlay.showDialog(services::T::text("mailbox_clickTutor"), data, _animationClip);
    announceToScrollers(UIEvent::FREEZE_SCROLL_CONTROLLERS);
}

void LocationMailBox::aftreScreenResized() {
    if (_isTutorialActive) {
        showOrUpdateDialog();
    }
}

void LocationMailBox::cancelTutorial() {
    // Read before closeTutorial clears it: a hint that was still waiting isn't reported as
    // cancelled.
    const bool wasShown = _isTutorialActive;
    closeTutorial(true);
    if (wasShown) {
        StateDialogsHelper::getInstance().mailTutorCancel();
    }
}

void LocationMailBox::destroyTutorial() {
    // Dropped first, so that closeTutorial(true) finds an empty delegate and the caller hears
    // nothing.
    _callbackComplete = nullptr;
    cancelTutorial();
}

void LocationMailBox::closeTutorial(bool applyCallback) {
    // The hold exists exactly while a hint waits or is shown, which makes closing twice harmless.
    if (!_dialogsLockedForHint) {
        return;
    }
    _dialogsLockedForHint.release();
    _waitingForDialogs.release();
    // A hint that still waits has drawn nothing and frozen nothing, so there is nothing to take
    // back.
    if (std::exchange(_isTutorialActive, false)) {
        TutorialView::getInstance().hideBlocker({}, false);
        TutorialView::getInstance().hideDialog();
        announceToScrollers(UIEvent::UNFREEZE_SCROLL_CONTROLLERS);
    }
    // Comes last, when the state is already reset, so the callback may start another hint.
    if (applyCallback) {
        std::exchange(_callbackComplete, {})();
    }
}

void LocationMailBox::setPostponedEndedLevelForCheck(Ref<player::UserLevel> level) {
    // There is one place for all mailboxes, so a second level replaces the first.
    MapMemory::getInstance().postponedEndedLevel = std::move(level);
}

Ref<player::UserLevel> LocationMailBox::popPostponedEndedLevelForCheck() {
    return std::exchange(MapMemory::getInstance().postponedEndedLevel, nullptr);
}

}  // namespace game::screens
