/*
 * Builds a farm scene of 950 by 640 units from one atlas, then keeps it moving in two ways.
 * Endless tweens, set up once, carry the clouds, animals and goods, while the juggler calls
 * advanceTime, which grows the wheat and redraws its rows. The button leads to harvest, which does
 * nothing until the growth is back at 1; then it sets the growth to 0 and sends ten coins to the
 * purse, and each pays in through earn when it lands. The atlas and the font have to be loaded
 * before the parts are added, and the parts before the juggler gets the screen.
 */
#include "sample/FarmScreen.h"

#include <numbers>
#include <stdexcept>

#include "display/drawing/Canvas.h"
#include "display/drawing/Scale9Image.h"
#include "display/filters/BlurFilter.h"
#include "display/filters/GrayscaleFilter.h"
#include "display/text/Button.h"
#include "display/text/SdfBitmapFont.h"
#include "display/textures/NativeTextureWrapper.h"
#include "display/tree/Scenery.h"
#include "display/tree/TweenProperties.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Resources.h"

namespace game::sample {

using namespace display;
using tween::Ease;
using tween::FOREVER;

namespace {

// A full turn in radians, the unit of all rotations here.
constexpr float CIRCLE = 2 * std::numbers::pi_v<float>;
constexpr std::string_view FONT = "farm";
constexpr uint32_t BROWN = 0x5C3718;

Ref<SceneryTexture> loadTexture(std::string_view path) {
    const Ref<engine::Texture> texture = engine::Engine::current().resources().texture(path);
    if (!texture) {
        throw std::runtime_error(fmt::format("the picture {} is missing", path));
    }
    return SceneryTexture::fromBitmapData(NativeTextureWrapper::getTextureWrapper(texture));
}

std::string loadText(std::string_view path) {
    const std::optional<std::string> text = engine::Engine::current().resources().text(path);
    if (!text) {
        throw std::runtime_error(fmt::format("the text {} is missing", path));
    }
    return *text;
}

/// There and back again for ever.
void sway(const tween::Tween& movement) {
    // The movement swings between the value at its start and its target, so callers set the
    // starting value first: a tree is turned to -0.012 and then sways to 0.012 and back.
    tween::Tween(movement).ease(Ease::SineInOut).yoyo().repeat(FOREVER);
}

/// On top of what is there.
template <class T>
Ref<T> add(DisplayObjectContainer& container, const Ref<T>& object, float x, float y) {
    // The object comes back with its own type, so callers can go straight on with calls such as
    // setWidth or alignPivot.
    object->setX(x);
    object->setY(y);
    container.addChild(object);
    return object;
}

}  // namespace

void FarmScreen::construct() {
    _pictures = make<TextureAtlas>(loadTexture("farm/farm"), loadText("farm/farm"));
    constexpr std::string_view FONT_FILE = "fonts/VURodEdar-Azuv";
    // addText asks for the font by this name, so it is registered before the parts that hold text
    // are made.
    TextField::registerBitmapFont(make<SdfBitmapFont>(loadTexture(FONT_FILE), loadText(FONT_FILE)), FONT);

    addSky();
    addHills();
    addBuildings();
    addAnimals();
    addField();
    addBubble();
    addButterfly(330, 380, 0xFF9AC2);
    addButterfly(700, 330, 0x9FD4FF);
    addPollen();
    addFarmer();
    addPurse();
    addOrders();
    addHarvest();
    // Comes last because advanceTime uses _ready, _stalk and the wheat rows without checking them,
    // and the calls above create them.
    Scenery::current->juggler.add(this);
}

void FarmScreen::addSky() {
    // On a stage of another shape FarmApp::fit leaves bands around the scene. The backgrounds fill
    // them by reaching from x -950 to 1900, and this one covers the 640 units above the sky
    // picture.
    add(*this, make<Quad>(3 * WIDTH, HEIGHT, 0x2F9BE8), -WIDTH, -HEIGHT);
    add(*this, picture("sky"), -WIDTH, 0)->setWidth(3 * WIDTH);
    const Ref<Image> rays = put("rays", 560, 90, 4);
    // A whole turn at even speed ends as it began, so the repeat shows no jump.
    tween::to(rays, 90, {{ROTATION, CIRCLE}}).ease(Ease::Linear).repeat(FOREVER);
    put("sun", 560, 90);
    for (int i = 0; i < 4; ++i) {
        // Scatters the clouds without chance: i from 0 to 3 gives 0, 67, 24 and 91, so they fly at
        // y 60, 127, 84 and 151, and the lower ones are smaller.
        const float height = static_cast<float>(i * 67 % 110);
        const Ref<Image> cloud = put("cloud", -150, 60 + height, 1.1F - height / 200);
        // Starting 5, 36, 67 and 98 seconds into the crossing of 120 seconds spreads the clouds
        // over the sky; otherwise they would all enter at the left edge together.
        tween::to(cloud, 120, {{X, WIDTH + 150}}).ease(Ease::Linear).repeat(FOREVER).renderAt(i * 31 + 5, false);
    }
}

/// They go on, each mirrored beside the next, for windows of other shapes.
void FarmScreen::addHills() {
    for (const std::string_view name : {"hills", "meadow"}) {
        for (int i = -1; i <= 1; ++i) {
            // The three parts stand at x -523, 475 and 1473.
            const Ref<Image> part = stand(name, WIDTH / 2 + static_cast<float>(i) * 998, name == "hills" ? 380 : 660);
            // The pivot is in the middle of the width, so a negative scale mirrors a part without
            // moving it, and equal edges meet.
            part->setScaleX(i == 0 ? 1 : -1);
            part->setScaleY(name == "hills" ? 1.2F : 1.75F);
        }
    }
    // Begins one unit above the meadow's foot at 660, so the two overlap instead of merely
    // touching.
    add(*this, make<Quad>(3 * WIDTH, HEIGHT, 0x3F8F2B), -WIDTH, 659);
}

void FarmScreen::addBuildings() {
    stand("barn", 690, 372);
    stand("mill", 285, 352);
    // put sets the pivot in the middle of the picture, which makes the blades turn about their
    // hub.
    const Ref<Image> blades = put("blades", 285, 202);
    tween::to(blades, 14, {{ROTATION, CIRCLE}}).ease(Ease::Linear).repeat(FOREVER);
    for (const float x : {470.0F, 868.0F}) {
        // The tree at 470 stands higher up and smaller than the one at 868, which makes it look
        // farther away.
        const Ref<Image> tree = stand("tree", x, x < 500 ? 350 : 400, x < 500 ? 0.7F : 1.05F);
        tree->setRotation(-0.012F);
        sway(tween::to(tree, 2.4, {{ROTATION, 0.012F}}));
    }
    for (int i = 0; i < 4; ++i) {
        stand("fence", 390 + static_cast<float>(i) * 160, 408);
    }
}

void FarmScreen::addAnimals() {
    const Ref<Image> cow = stand("cow", 590, 478);
    // The pivot is at the feet, so the cow breathes with its back while its feet stay on the
    // ground.
    sway(tween::to(cow, 1.3, {{SCALE_Y, 0.97F}}));
    stand("hay", 770, 452, 0.8F);
    for (const float x : {440.0F, 500.0F}) {
        const Ref<Image> hen = stand("hen", x, 462 + x / 20, 0.75F);
        // The time depends on x, 0.62 seconds for the first hen and 0.65 for the second, so they
        // soon peck out of step.
        sway(tween::to(hen, 0.4 + x / 2000, {{ROTATION, -0.35F}}));
    }
    stand("flowers", 690, 500);
    stand("flowers", 480, 520, 0.8F);
}

void FarmScreen::addField() {
    const Ref<Canvas> soil = add(*this, make<Canvas>(), 0, 0);
    soil->beginFill(0x8C5E30);
    soil->drawEllipse(-30, 468, 480, 104);
    // The stalk is never added to the screen. drawWheat moves this one image about and stamps it
    // into the batches; its pivot at the foot lets it bend from the ground.
    _stalk = picture("wheat");
    _stalk->alignPivot("center", "bottom");
    for (Ref<QuadBatch>& row : _wheat) {
        row = add(*this, make<QuadBatch>(), 0, 0);
    }
}

/// The rows bend one after the other, as the wind goes over them.
void FarmScreen::drawWheat() {
    for (size_t row = 0; row < _wheat.size(); ++row) {
        // The batch keeps what was added to it, so each frame has to start from an empty one.
        _wheat[row]->reset();
        // Ripe rows have scales of 0.8, 0.9 and 1 from back to front. Below a growth of 0.2 the
        // size stays put, so just after a harvest short stalks of 0.16 to 0.2 remain.
        _stalk->setScale(std::max(_growth, 0.2F) * (0.8F + 0.1F * static_cast<float>(row)));
        for (int i = 0; i < 26; ++i) {
            const float x = 20 + static_cast<float>(i) * 15 + static_cast<float>(row) * 6;
            _stalk->setX(x);
            // The last term shifts neighbouring stalks by 0, 2, 4, 1 and 3 units in turn, so that
            // a row doesn't look ruled.
            _stalk->setY(495 + static_cast<float>(row) * 30 + static_cast<float>(i * 7 % 5));
            // The slow wave reaches a stalk later the farther right it stands, so the bend travels
            // along the row. The quick one differs strongly between neighbours and adds a flutter.
            // Together they lean a stalk by at most 0.13 radians.
            _stalk->setRotation(0.1F * std::sin(_time * 2 - x * 0.02F) + 0.03F * std::sin(_time * 5 + x));
            _wheat[row]->addImage(*_stalk);
        }
    }
}

void FarmScreen::addBubble() {
    // Bubble and wheat share one sprite, so that the glow, the swaying and the visibility set by
    // advanceTime apply to both at once.
    _ready = add(*this, make<Sprite>(), 215, 430);
    add(*_ready, picture("bubble"), 0, 0)->alignPivot("center", "bottom");
    const Ref<Image> wheat = add(*_ready, picture("wheat"), 0, -24);
    wheat->alignPivot("center", "bottom");
    wheat->setScale(0.6F);
    _ready->setFilter(BlurFilter::createGlow(0xFFF07A, 1.5F, 2, 0.25F));
    sway(tween::to(_ready, 0.7, {{Y, 420}}));
}

void FarmScreen::addButterfly(float x, float y, uint32_t color) {
    const Ref<Sprite> butterfly = add(*this, make<Sprite>(), x, y);
    // The sign of the scale mirrors the second wing. Both have their pivot at the edge by the body
    // and fold to a scale of 0.1 on their own side, so a wing never flips over.
    for (const float side : {0.5F, -0.5F}) {
        const Ref<Image> wing = add(*butterfly, picture("wing"), 0, 0);
        wing->alignPivot("right", "center");
        wing->setColor(color);
        wing->setScaleX(side);
        wing->setScaleY(0.5F);
        sway(tween::to(wing, 0.15, {{SCALE_X, side * 0.2F}}));
    }
    butterfly->setRotation(0.3F);
    // Across and down take different times, 3.1 and 1.7 seconds, so the path winds instead of
    // running along one line.
    sway(tween::to(butterfly, 3.1, {{X, x + 130}}));
    sway(tween::to(butterfly, 1.7, {{Y, y + 60}}));
}

void FarmScreen::addPollen() {
    const Ref<PDParticleSystem> pollen = addParticles("dot", WIDTH / 2, 380);
    // The particles come with the settings of the harvest sparks; the values here turn them into a
    // slow drift over the whole width.
    ParticleSettings& settings = pollen->settings;
    settings.emitterXVariance = WIDTH / 2;
    settings.emitterYVariance = 150;
    settings.lifespan = 6;
    settings.speed = 14;
    settings.gravityY = 0;
    settings.startSize = 8;
    settings.startSizeVariance = 4;
    // The rate depends on the lifespan, so it is worked out anew after that has changed.
    pollen->updateEmissionRate();
    // Fills the air beforehand; otherwise the scene would open without pollen.
    pollen->populate(60);
    pollen->start();
}

/// Her picture is square; a round mask cuts it.
void FarmScreen::addFarmer() {
    addPanel("panel", {70, 22, 230, 66});
    addText("Rosie's Farm", {130, 26, 162, 34}, 19);
    addText("Level 12", {132, 52, 156, 28}, 16, 0xFFE08A);
    // The circle is drawn around the canvas's own origin, so the canvas has to stand at the same
    // point as the portrait.
    const Ref<Canvas> mask = add(*this, make<Canvas>(), 72, 66);
    mask->drawCircle(0, 0, 56);
    put("farmer", 72, 66)->setMask(mask.get());
    put("ring", 72, 66);
}

void FarmScreen::addPurse() {
    addPanel("panel", {760, 22, 170, 60});
    _purse = addText(std::to_string(_coins), {800, 24, 124, 54}, 26);
    _coin = put("coin", 772, 52);
}

/// The goods run through a window that cuts them off at its edges. What isn't to be had yet is grey.
void FarmScreen::addOrders() {
    addPanel("sheet", {660, 512, 272, 112});
    const Ref<Sprite> window = add(*this, make<Sprite>(), 674, 526);
    // The goods lie 80 apart, from x 6 to 326, and the window is 244 wide. Moved by -160, the last
    // one comes to 166 and is in sight.
    window->setClipRect(Rectangle{0, 0, 244, 84});
    const Ref<Sprite> goods = add(*window, make<Sprite>(), 0, 0);
    float x = 6;
    for (const std::string_view name : {"milk", "eggs", "carrot", "apple", "honey"}) {
        add(*goods, picture(name), x, 6);
        x += 80;
    }
    // Index 4 is the honey, the fifth picture added. The lock goes in afterwards, so it keeps its
    // colours and doesn't shift the index.
    goods->getChildAt(4)->setShaderFilter(make<GrayscaleFilter>());
    add(*goods, picture("lock"), x - 50, 32)->setScale(0.8F);
    sway(tween::to(goods, 6, {{X, -160}}));
}

void FarmScreen::addHarvest() {
    const Ref<Button> button = make<Button>(_pictures->getTexture("button"), "", _pictures->getTexture("buttonDown"));
    button->addEventListener(Event::TRIGGERED, {this, &FarmScreen::harvest});
    add(*this, button, 365, 545);
    // The text lies over the button and would catch the taps meant for it if it were touchable.
    addText("Harvest", {365, 545, 220, 70}, 32)->touchable = false;

    _sparks = addParticles("spark", 215, 470);
}

void FarmScreen::harvest(Event& /*event*/) {
    // advanceTime caps the growth at exactly 1, so this lets a tap through only when the bubble is
    // due as well.
    if (_growth < 1) {
        return;
    }
    _growth = 0;
    _sparks->start(0.5F);
    for (int i = 0; i < 10; ++i) {
        const Ref<Image> coin = put("coin", 60 + static_cast<float>(i) * 34, 470, 0.6F);
        const double delay = i * 0.07;
        // Separate tweens with different easing make the flight a curve: BackIn first dips the
        // coin a little below its start before it rises.
        tween::to(coin, 0.8, {{X, _coin->x()}}).ease(Ease::QuadIn).delay(delay);
        // Only this tween reports its end, so each coin pays once: ten coins of 5 take the purse
        // from 1250 to 1300, the last landing after 0.63 + 0.8 seconds.
        tween::to(coin, 0.8, {{Y, _coin->y()}})
            .ease(Ease::BackIn)
            .delay(delay)
            .onComplete(coin.get(), [this, coin = coin.get()] {
                coin->removeFromParent(true);
                earn();
            });
    }
}

void FarmScreen::earn() {
    _coins += 5;
    _purse->setText(std::to_string(_coins));
    _coin->setScale(1.25F);
    tween::to(_coin, 0.2, {{SCALE, 1}});
}

void FarmScreen::advanceTime(float time) {
    _time += time;
    // Growing from 0 to 1 takes four seconds.
    _growth = std::min(_growth + time / 4, 1.0F);
    _ready->setVisible(_growth == 1);
    drawWheat();
}

Ref<Image> FarmScreen::picture(std::string_view name) const {
    return make<Image>(_pictures->getTexture(name));
}

Ref<Image> FarmScreen::put(std::string_view name, float x, float y, float scale) {
    const Ref<Image> image = add(*this, picture(name), x, y);
    image->alignPivot();
    image->setScale(scale);
    return image;
}

Ref<Image> FarmScreen::stand(std::string_view name, float x, float y, float scale) {
    const Ref<Image> image = put(name, x, y, scale);
    // put has centred the pivot already. Moving it to the foot leaves x and y as they are, so the
    // same point now marks the foot.
    image->alignPivot("center", "bottom");
    return image;
}

Ref<PDParticleSystem> FarmScreen::addParticles(std::string_view name, float x, float y) {
    // Both kinds of particles read the same settings and differ in their picture.
    const auto particles = make<PDParticleSystem>(loadText("farm/sparks"), _pictures->getTexture(name));
    // The juggler passes time to the particles; without it they would not move.
    Scenery::current->juggler.add(particles.get());
    return add(*this, particles, x, y);
}

void FarmScreen::addPanel(std::string_view name, const Rectangle& place) {
    // The borders of 30 units keep their shape, and only the middle of 36 by 36 stretches with the
    // panel.
    const auto textures = make<Scale9Textures>(_pictures->getTexture(name), Rectangle{30, 30, 36, 36});
    const Ref<Scale9Image> panel = add(*this, make<Scale9Image>(textures), place.x, place.y);
    panel->setWidth(place.width);
    panel->setHeight(place.height);
}

Ref<TextField> FarmScreen::addText(std::string_view text, const Rectangle& place, float size, uint32_t color) {
    const auto field = make<TextField>(place.width, place.height, text, FONT, size, color);
    field->setStyle(TextStyle{.strength = 2000, .blur = 3, .type = std::string(TextStyle::STYLE_GLOW), .color = BROWN});
    return add(*this, field, place.x, place.y);
}

}  // namespace game::sample
