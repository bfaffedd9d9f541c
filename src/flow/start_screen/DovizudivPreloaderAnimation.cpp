/*
 * Builds the moving scenery of the loading screen from one atlas and leaves the motion to endless
 * tweens. construct() has to run first; it adds the parts from back to front, so the hen is drawn
 * over the rest. After that only the layout changes: play() sets the height of the clouds and the
 * size of the hen, and alignHen() moves the sprite that holds her. A smaller y is higher up.
 */
#include "flow/start_screen/DovizudivPreloaderAnimation.h"

#include <numbers>

#include "display/tree/Sprite.h"
#include "display/tree/tweenProperties.h"
#include "flow/start_screen/DovizudivPreloaderEmbedManagerCS.h"
#include "platform/tween/Timeline.h"

namespace game::flow {

using Pictures = DovizudivPreloaderEmbedManagerCS;
using namespace display;
using tween::Ease;
using tween::FOREVER;

namespace {

// A full turn in radians. It ends at the angle where it began, so a repeated linear turn shows no
// jump.
constexpr float CIRCLE = 2 * std::numbers::pi_v<float>;
// Clouds cross from -620 to 620, which is 1240 units in 110 seconds.
constexpr float SKY_END = 620;

void sway(const tween::Tween& movement) {
    // With yoyo, every second run goes backwards, so the picture swings between its present value
    // and the given one.
    tween::Tween(movement).ease(Ease::SineInOut).yoyo().repeat(FOREVER);
}

/// Makes the picture turn about this point of it. The picture doesn't move.
void setJoint(Image& image, float x, float y) {
    image.setPivotX(x);
    image.setPivotY(y);
}

}  // namespace

void DovizudivPreloaderAnimation::construct() {
    touchable = false;
    _pictures = Pictures::atlas(Pictures::PRELOADER_ANIMATION_LIB);
    addSky();
    addMill();
    addButterfly(-190, 130, 0xFFB3D1);
    addButterfly(10, 70, 0xB8E0FF);
    addHen();
}

void DovizudivPreloaderAnimation::dispose() {
    // There is no atlas yet if construct() failed before or while making it.
    if (_pictures) {
        _pictures->texture()->dispose();
    }
    DisplayObjectContainer::dispose();
}

Ref<Image> DovizudivPreloaderAnimation::add(DisplayObjectContainer& container, std::string_view name, float x, float y,
                                            float scale) {
    const auto image = make<Image>(_pictures->getTexture(name));
    image->alignPivot();
    // Callers give the scale in shown size: 3 for the rays becomes 1.5 on the texture, and the
    // default 1 becomes 0.5.
    image->setScale(scale * DovizudivPreloaderEmbedManagerCS::DETAIL);
    image->setX(x);
    image->setY(y);
    container.addChild(image);
    return image;
}

void DovizudivPreloaderAnimation::addSky() {
    const Ref<Image> rays = add(*this, "rays", -222, -207, 3);
    tween::to(rays, 80, {{ROTATION, CIRCLE}}).ease(Ease::Linear).repeat(FOREVER);
    add(*this, "sun", -222, -207);

    struct Place {
        float wideY, tallY, scale, from;
    };
    for (const auto& [wideY, tallY, scale, from] : {Place{-236, -250, 0.8F, 0.1F}, Place{-196, -196, 0.6F, 0.4F},
                                                    Place{-262, -330, 0.95F, 0.65F}, Place{-214, -420, 0.7F, 0.9F}}) {
        const Ref<Image> cloud = add(*this, "cloud", -SKY_END, wideY, scale);
        constexpr double SECONDS = 110;
        // Starts each cloud part of the way along, so that they are spread over the sky from the
        // first frame. A value of 0.1 means 11 seconds in, at x = -496; 0.9 means 99 seconds in,
        // at x = 496.
        tween::to(cloud, SECONDS, {{X, SKY_END}}).ease(Ease::Linear).repeat(FOREVER).renderAt(SECONDS * from, false);
        _clouds.push_back({cloud, wideY, tallY});
    }
}

void DovizudivPreloaderAnimation::addMill() {
    const Ref<Image> blades = add(*this, "blades", -117, -106);
    tween::to(blades, 16, {{ROTATION, CIRCLE}}).ease(Ease::Linear).repeat(FOREVER);
}

/// Her neck and her body meet in one point. She looks about, then pecks twice.
void DovizudivPreloaderAnimation::addHen() {
    _animationHen = make<Sprite>();
    addChild(_animationHen);
    const Ref<Image> body = add(*_animationHen, "body", -145, -104);
    setJoint(*body, 92, 150);
    const Ref<Image> head = add(*_animationHen, "head", -145, -104);
    setJoint(*head, 108, 176);
    // Tweens set the scale itself, not a factor, so DETAIL has to be in the target: she breathes
    // between 0.5 and 0.49.
    sway(tween::to(body, 0.9, {{SCALE_Y, DovizudivPreloaderEmbedManagerCS::DETAIL * 0.98F}}));

    tween::Timeline habits = tween::Timeline::create();
    habits.insert(1, tween::to(head, 0.25, {{ROTATION, 0.12F}}));
    habits.insert(1.9, tween::to(head, 0.25, {{ROTATION, -0.05F}}));
    // A peck goes down in 0.16 seconds and is up again 0.42 after its start, so the first ends at
    // 3.22, before the second begins. The last one ends at 3.72 with the head at 0, where the next
    // round starts.
    for (const double time : {2.8, 3.3}) {
        habits.insert(time, tween::to(head, 0.16, {{ROTATION, -0.75F}}));
        habits.insert(time + 0.22, tween::to(head, 0.2, {{ROTATION, 0}}));
    }
    habits.repeat(FOREVER);
    habits.play();
}

void DovizudivPreloaderAnimation::addButterfly(float x, float y, uint32_t color) {
    const auto butterfly = make<Sprite>();
    addChild(butterfly);
    for (const float side : {1.0F, -1.0F}) {
        const Ref<Image> wing = add(*butterfly, "wing", 0, 0, 0.4F);
        // The hinge is the wing's right edge. A negative scale mirrors the other wing about that
        // edge, so the two meet in the middle.
        wing->alignPivot("right", "center");
        wing->setColor(color);
        wing->setScaleX(side * wing->scaleX());
        // Taking the wing's own scale keeps its sign: one folds from 0.2 to 0.07, the other from
        // -0.2 to -0.07.
        sway(tween::to(wing, 0.16, {{SCALE_X, wing->scaleX() * 0.35F}}));
    }
    butterfly->setRotation(0.3F);
    butterfly->setX(x);
    butterfly->setY(y);
    // The two swings take 6.6 and 3.8 seconds there and back, so the path repeats only after 125.4
    // seconds.
    sway(tween::to(butterfly, 3.3, {{X, x + 70}}));
    sway(tween::to(butterfly, 1.9, {{Y, y - 26}}));
}

void DovizudivPreloaderAnimation::play(std::string_view animName) {
    // Any name other than VERTICAL gives the wide layout.
    const bool isTall = animName == VERTICAL;
    for (const Cloud& cloud : _clouds) {
        cloud.image->setY(isTall ? cloud.tallY : cloud.wideY);
    }
    _animationHen->setScale(isTall ? 0.55F : 1);  // there the progress bar is above her
}

void DovizudivPreloaderAnimation::alignHen(float x, float y) {
    // Her pictures lie at (-145, -104) inside this sprite, so she stands that far in from the
    // corner, or about (-80, -57) at the tall layout's scale.
    _animationHen->setX(x);
    _animationHen->setY(y);
}

}  // namespace game::flow
