/*
 * Moves the heroine's figure over the map and runs her animations, with rest() as the state to
 * which walks, idles and talks return. animate() starts the animations and records the name of the
 * last one, by which playRandomIdle() knows that she is free and onInterrupted() that she is
 * talking. A walk is a tween along a curve, whose start and finish switch the animations. A talk
 * adds a bubble in a bone slot and a delayed call that ends it, unless a tap or an interruption
 * does so first.
 */
#include "screens/map/hero/MainCharacterMotionClip.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <optional>
#include <vector>

#include "board_view/panels/BezierAnimator.h"
#include "display/tree/Stage.h"
#include "flow/tutorial/TutorialEvent.h"
#include "flow/tutorial/TutorialView.h"
#include "platform/base/random.h"
#include "platform/geom/findWayOut.h"
#include "platform/tween/Delayed.h"
#include "player/M3Repository.h"
#include "player/UIEvent.h"
#include "screens/map/hero/MainCharactertSpeechBubble.h"
#include "screens/map/location/commonClips.h"
#include "services/text/T.h"
#include "shell/ITutorialGate.h"
#include "shell/dialogs/DialogEvent.h"
#include "shell/layout/ApplicationLayers.h"
#include "ui/dialogs/DialogManager.h"

namespace game::screens {

namespace {

constexpr std::string_view ANIM_IDLE = "Idle";
constexpr std::string_view ANIM_TALK = "TextBable";
constexpr std::string_view ANIM_EXTENDED_IDLES[] = {"Bored", "Interested", "JoyfulJumping", ANIM_TALK};

constexpr float MOVEMENT_SPEED = 500;  // units a second
constexpr int BUBBLE_TEXTS = 5;
constexpr int TALK_LOOPS = 4;
// The room that the bubble leaves at the screen's edges.
constexpr float BUBBLE_MARGIN_LEFT = 150;
constexpr float BUBBLE_MARGIN_RIGHT = 40;

/// The boxes of all that the menus above the map show.
std::vector<Rectangle> menuParts(const display::DisplayObject* space) {
    std::vector<Rectangle> parts;
    const display::DisplayObjectContainer& menus = *shell::ApplicationLayers::getInstance()->uiLayer;
    for (int i = 0; i < menus.numChildren(); ++i) {
        // A child that isn't a container gives null here, and the inner loop's condition skips it
        // just like a hidden menu.
        const auto* const menu = dynamic_cast<display::DisplayObjectContainer*>(menus.getChildAt(i));
        for (int j = 0; menu && menu->visible() && j < menu->numChildren(); ++j) {
            if (display::DisplayObject* const part = menu->getChildAt(j); part->visible()) {
                parts.push_back(part->getBounds(space));
            }
        }
    }
    return parts;
}

/// How far a speech bubble has to move to the side to be seen whole; none if it can't be.
std::optional<float> findRoom(Rectangle bubble, const display::DisplayObject* stage) {
    const shell::GameResizer& resizer = *player::M3Repository::getInstance().resizer();
    const float scale = resizer.scaleStage();
    const Rectangle screen{0, 0, resizer.stageWidth() * scale, resizer.stageHeight() * scale};
    const float beyondRight = bubble.right() - (screen.right() - BUBBLE_MARGIN_RIGHT * scale);
    const float beyondLeft = BUBBLE_MARGIN_LEFT * scale - bubble.left();
    // On a screen 1000 wide at scale 1, a bubble that ends at 1020 is 60 beyond 960 and moves by
    // -60, and one that begins at 100 moves by 50 to reach 150. The right edge is tested first, so
    // a bubble too wide for both margins is aligned to the right one.
    const float shift = beyondRight > 0 ? -beyondRight : std::max(beyondLeft, 0.0F);
    bubble.x += shift;
    const std::optional<float> wayOut = findWayOut(bubble, menuParts(stage), screen, Axis::X);
    // The limit applies to the way out of the menus alone, not to the shift from the edge. A
    // bubble 300 wide may move aside by 150, but at 160 it counts as too far from her and isn't
    // shown.
    const bool isNearHer = wayOut && std::abs(*wayOut) <= bubble.width / 2;
    return isNearHer ? std::optional(shift + *wayOut) : std::nullopt;
}

}  // namespace

void MainCharacterMotionClip::construct() {
    Sprite::construct();
    touchable = false;
    if ((_animation = createCommonClip("locationCharacter"))) {
        _animation->touchGroup = false;
        addChild(_animation);
    }
    rest();
    using Self = MainCharacterMotionClip;
    events::EventDispatcher& shared = player::M3Repository::getInstance().eventDispatcher();
    // The dispatcher belongs to the repository and not to this clip, so the holds are collected
    // for dispose() to clear.
    _interruptions.push_back(shared.listen(flow::TutorialEvent::PREPARE, {this, &Self::onInterrupted}));
    _interruptions.push_back(shared.listen(shell::DialogEvent::OPEN_DIALOG, {this, &Self::onInterrupted}));
    _interruptions.push_back(
        shared.listen(player::UIEvent::FREEZE_SCROLL_CONTROLLERS, {this, &Self::onInterrupted}));  // the mailbox's hint
}

void MainCharacterMotionClip::dispose() {
    // Both tweens call back into this clip, so they have to end before it is taken apart.
    _tween.kill();
    _talk.kill();
    _interruptions.clear();
    _speechBubble = nullptr;
    Sprite::dispose();
}

// Walking.

void MainCharacterMotionClip::moveTo(Point destination, double delay) {
    _tween.kill();
    // A killed tween doesn't reach onTweenFinished(), so the flag is lowered here. Otherwise a
    // MoveStart still playing would go on to Move while the new walk waits for its delay.
    _tweenMovementInProgress = false;
    const Point here{x(), y()};
    // The middle point has her x and the destination's y, so she leaves vertically and arrives
    // horizontally: from (100, 400) to (300, 200) it is (100, 200).
    const auto path =
        make<board_view::BezierAnimator>(refTo(this), std::array{here, Point{here.x, destination.y}, destination});
    // The time follows from the straight distance, so 1000 units take 2 seconds. The minimum of 1
    // unit keeps the duration above zero when she already stands there.
    const double seconds = std::max(Point::distance(here, destination), 1.0F) / MOVEMENT_SPEED;
    _tween = tween::to(path, seconds, {{board_view::PROGRESS, 1}})
                 .keep(path)
                 .delay(delay)
                 .ease(tween::Ease::QuadIn)
                 .onStart(this, &MainCharacterMotionClip::onTweenStarting)
                 .onComplete(this, &MainCharacterMotionClip::onTweenFinished);
}

void MainCharacterMotionClip::onTweenStarting() {
    _tweenMovementInProgress = true;
    animate("MoveStart", false, {this, &MainCharacterMotionClip::onMoveStartComplete});
}

void MainCharacterMotionClip::onMoveStartComplete() {
    // A short walk can be over before MoveStart is. Move would then loop with no walk left to end
    // it.
    if (_tweenMovementInProgress) {
        animate("Move", true);
    }
}

void MainCharacterMotionClip::onTweenFinished() {
    _tweenMovementInProgress = false;
    pickProperOrientation();
    animate("MoveEnd", false, {this, &MainCharacterMotionClip::rest});
}

void MainCharacterMotionClip::pickProperOrientation() {
    const shell::GameResizer& screen = *player::M3Repository::getInstance().resizer();
    const float middle = screen.stageWidth() * screen.scaleStage() / 2;
    // She is mirrored when her left edge is at or beyond the middle: on a screen 1000 wide at
    // scale 1, an edge at 500 gives -1 and one at 480 gives 1. Her position must therefore be set
    // before this is called. Without a stage she stays unmirrored.
    setScaleX(stage() && getBounds(stage()).left() >= middle ? -1 : 1);
}

// Animations.

bool MainCharacterMotionClip::mayTalk() {
    return !shell::ITutorialGate::isLessonRunning() && !ui::DialogManager::getInstance().currentWindow() &&
           !flow::TutorialView::getInstance().viewBlocker().isDrawn();
}

bool MainCharacterMotionClip::animate(std::string_view name, bool loop, Delegate<void()> onCompleted) {
    const bool isTalk = name == ANIM_TALK;
    // A refused talk returns before anything has changed, so the current animation and its name
    // stay.
    if (!_animation || (isTalk && !mayTalk())) {
        return false;
    }
    _lastPlayedAnimationName = name;
    // A talk makes its four passes whatever `loop` says; for the others 0 passes means endless and
    // 1 means once.
    _animation->gotoAndPlay(name, isTalk ? TALK_LOOPS : loop ? 0 : 1, isTalk ? nullptr : onCompleted);
    if (isTalk) {
        // A clip calls back after its first pass, too soon for the line to be read.
        _talk = tween::Delayed::call(_animation->totalTime() * TALK_LOOPS, onCompleted);
        const int line = randomInt(1, BUBBLE_TEXTS);
        if (!addSpeechBubble(services::T::text("location_character_bubble_text_" + std::to_string(line)))) {
            // The talk is already playing and its delayed call is set, so returning false isn't
            // enough: rest() stops both. `onCompleted` isn't called in this case.
            rest();
            return false;
        }
    }
    return true;
}

bool MainCharacterMotionClip::playRandomIdle() {
    const std::string_view idle = ANIM_EXTENDED_IDLES[randomInt(0, std::size(ANIM_EXTENDED_IDLES) - 1)];
    // Every animation but the resting one counts as busy, the stages of a walk included. The
    // result is also false when the draw falls on a talk that animate() refuses.
    return _lastPlayedAnimationName == ANIM_IDLE && animate(idle, false, {this, &MainCharacterMotionClip::rest});
}

void MainCharacterMotionClip::rest() {
    // A tap or an interruption gets here before the talk is due to end. The delayed call, if left
    // alive, would later cut off whatever plays by then.
    _talk.kill();
    removeSpeechBubble();
    animate(ANIM_IDLE, true);
}

void MainCharacterMotionClip::onInterrupted(events::Event& /*event*/) {
    // Only a talk is broken off; a walk or a silent idle goes on behind the dialog.
    if (_lastPlayedAnimationName == ANIM_TALK) {
        rest();
    }
}

// The speech bubble.

/// Returns false, and shows none, where it would lie under the menu.
bool MainCharacterMotionClip::addSpeechBubble(const std::string& text) {
    removeSpeechBubble();
    const Ref<DisplayObjectContainer> slot = _animation->getBoneSlot("1");
    if (!slot) {
        return false;
    }
    touchable = true;
    _speechBubble = make<MainCharactertSpeechBubble>(text);
    _speechBubble->setScaleX(scaleX());  // a mirrored heroine doesn't mirror her words
    _speechBubble->addEventListener(display::Event::TRIGGERED, {this, &MainCharacterMotionClip::onBubbleClicked});
    slot->addChild(_speechBubble);

    // The bubble is measured at its full size, so this has to come before start(), which sets its
    // scale to 0.
    const std::optional<float> shift = findRoom(_speechBubble->getBounds(stage()), stage());
    if (!shift) {
        std::exchange(_speechBubble, nullptr)->removeFromParent(true);
        return false;
    }
    // The shift is in stage units, while the slot may be scaled or mirrored. It is added to the
    // slot's origin on the stage and converted back, because under a mirrored heroine the plain
    // number would move the bubble the wrong way.
    _speechBubble->setX(slot->globalToLocal(slot->localToGlobal({}) + Point{*shift, 0}).x);
    _speechBubble->start();
    return true;
}

void MainCharacterMotionClip::onBubbleClicked(display::Event& /*event*/) {
    rest();
}

void MainCharacterMotionClip::removeSpeechBubble() {
    touchable = false;
    // The member is emptied first, so a second call finds nothing to close while the old bubble is
    // still shrinking. Its listener goes too, so that a late tap on it can't call rest() again.
    if (const Ref<MainCharactertSpeechBubble> bubble = std::exchange(_speechBubble, nullptr)) {
        bubble->removeEventListeners(display::Event::TRIGGERED);
        bubble->end();
    }
}

}  // namespace game::screens
