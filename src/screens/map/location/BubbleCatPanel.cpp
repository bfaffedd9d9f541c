/*
 * Shows a text in a bubble that chooses its side of a character by the room on the stage. update()
 * sets the text, the place and the ten-second timer, and show() arms the closing touch. Both the
 * timer and the touch lead to close(), which takes the panel off its parent without disposing it.
 * The panel doesn't add itself to a parent, and without a stage show() has no effect.
 */
#include "screens/map/location/BubbleCatPanel.h"

#include "assets/CoreLoaderBase.h"
#include "display/drawing/Image.h"
#include "display/tree/Stage.h"
#include "display/tree/TouchEvent.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"
#include "shell/Repository.h"
#include "ui/images/AtlasManager.h"
#include "ui/templates/BitmapFontsManager.h"

namespace game::screens {

namespace {

constexpr float CAT_BUBBLE_WIDTH = 400;
constexpr float CAT_BUBBLE_HEIGHT = 165;
constexpr double CAT_BUBBLE_SECONDS = 10;

/// The bubble's top left corner.
Point catBubblePlace(const Rectangle& box, Point stagePoint, float stageHeight) {
    constexpr float TOP_MARGIN = 150;
    constexpr float SIDE_MARGIN = 100;
    // A character 100 wide at x 500 gets its bubble at 500 + (100 - 400) / 2 = 350.
    const float centred = box.x + (box.width - CAT_BUBBLE_WIDTH) / 2;
    // Above is the first choice, taken when the character's stage y is over 480, that is 150 and
    // two bubble heights.
    if (stagePoint.y - 2 * CAT_BUBBLE_HEIGHT > TOP_MARGIN) {
        return {centred, box.y - CAT_BUBBLE_HEIGHT};
    }
    // The default stage height of 0 rules out the place below for a character on the stage.
    if (stageHeight > stagePoint.y + box.height + CAT_BUBBLE_HEIGHT) {
        return {centred, box.bottom()};
    }
    const float beside = box.y + (box.height - CAT_BUBBLE_HEIGHT) / 2;
    if (box.right() + CAT_BUBBLE_WIDTH < shell::Repository::getInstance()->stageWidth() - SIDE_MARGIN) {
        return {box.right(), beside};
    }
    // The left side needs more than 100 units to spare: a box at x 520 puts the bubble at 120.
    // With room on neither side it lies centred over the character.
    return {box.x - CAT_BUBBLE_WIDTH > SIDE_MARGIN ? box.x - CAT_BUBBLE_WIDTH : centred, beside};
}

}  // namespace

void BubbleCatPanel::construct() {
    Sprite::construct();
    const auto background =
        make<display::Image>(ui::AtlasManager::getAtlases(assets::CoreLoaderBase::UI_ATLAS)->getTexture("CatBubbleBg"));
    background->setWidth(CAT_BUBBLE_WIDTH);
    background->setHeight(CAT_BUBBLE_HEIGHT);

    const std::string& font = ui::BitmapFontsManager::getInstance().defaultFont();
    _text = make<display::TextField>(360.0F, 139.0F, "", font, 20.0F, 0x723007U);
    // The offsets centre the text field in the background: (400 - 360) / 2 is 20 and (165 - 139) /
    // 2 is 13.
    _text->setX(20);
    _text->setY(13);
    _text->setAutoScale(true);

    _content = make<Sprite>();
    _content->addChild(background);
    _content->addChild(_text);
    addChild(_content);
}

void BubbleCatPanel::dispose() {
    tween::Tweens::killTweensOf(this);
    _hearingTheStage.release();
    Sprite::dispose();
}

void BubbleCatPanel::update(std::string_view text, const Rectangle& box, Point stagePoint, float stageHeight) {
    _text->setText(text);
    const Point place = catBubblePlace(box, stagePoint, stageHeight);
    _content->setX(place.x);
    _content->setY(place.y);
    // A new text gets its full ten seconds; the earlier call would close it too soon.
    tween::Delayed::killCallsTo(this, &BubbleCatPanel::close);
    tween::Delayed::call(CAT_BUBBLE_SECONDS, this, &BubbleCatPanel::close);
}

void BubbleCatPanel::show() {
    tween::Delayed::call(0, this, &BubbleCatPanel::listenToTheStage);
}

void BubbleCatPanel::listenToTheStage() {
    // This runs later than show(), so the panel may have left the stage by now. A repeated show()
    // must not listen twice.
    if (stage() && !_hearingTheStage) {
        _hearingTheStage = stage()->listen(display::TouchEvent::TOUCH, {this, &BubbleCatPanel::closeBubbleHandler});
    }
}

void BubbleCatPanel::closeBubbleHandler(display::TouchEvent& event) {
    // Only the start of a touch closes the bubble, not a move or a lift.
    if (event.getTouch(stage(), display::TouchPhase::BEGAN)) {
        close();
    }
}

void BubbleCatPanel::close() {
    _hearingTheStage.release();
    removeFromParent();
}

}  // namespace game::screens
