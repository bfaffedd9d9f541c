/*
 * Keeps a filtered picture of a target up to date. In each frame, render() compares the current
 * source state with the one last drawn; if they differ, calculateSection() picks the area and
 * texture size, and makePicture() draws the target, runs the passes and hands the result to the
 * sprite. construct() has to run before setTarget(), which accepts no target without a sprite. The
 * target's node layer decides whether the original stays visible, so letting go of a target must
 * put that layer back.
 */
#include "display/filters/FragmentFilter.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <utility>

#include "display/tree/Scenery.h"
#include "platform/base/Numbers.h"
#include "platform/engine/Camera.h"

namespace game::display {

namespace {

/// The side of the texture, in pixels, for a picture that covers this length of the stage.
int textureSide(float length, float scale) {
    // Truncation can fall just short of the minimum, but rounding up to a power of two makes up
    // for it: at scale 3, 21 * 3 = 63 becomes 64. A length of 100 at scale 1 gives 128.
    const float shortest = std::trunc(FragmentFilter::MIN_TEXTURE_SIZE / scale);
    return static_cast<int>(std::bit_ceil(toUInt32(std::max(length, shortest) * scale)));
}

float largerSide(engine::Vec2 scale) {
    return std::max(std::abs(scale.x), std::abs(scale.y));
}

}  // namespace

FragmentFilter::FragmentFilter(int numPasses, float resolution) : _resolution(resolution), _numPasses(numPasses) {}

FragmentFilter::~FragmentFilter() {
    FragmentFilter::dispose();
}

// Separate from the constructor, where a call to initMaterial() would not reach a subclass's
// override.
void FragmentFilter::construct() {
    _sprite = std::make_unique<FrarmentFilterSprite>();
    _material = initMaterial();
}

void FragmentFilter::dispose() {
    // The sprite goes last because both steps before it still use it.
    FragmentFilter::setTarget(nullptr);
    disposeTexture();
    _sprite.reset();
}

void FragmentFilter::setTarget(DisplayObject* target) {
    if (_target) {
        _target->sceneObject().setLayerWithDescendants(LAYER_DEFAULT);
    }
    _target = _sprite ? target : nullptr;
    invalidate();
    if (Stage* const stage = Stage::globalStage; stage && _target) {
        stage->addFilter(this);
    } else if (stage) {
        stage->removeFilter(this);
    }
    if (_sprite) {
        _sprite->renderer().setEnabled(_target && _texture);
    }
}

void FragmentFilter::render() {
    if (!_target) {
        return;
    }
    // An invalidated state is empty and so differs from any source. Without a texture, the section
    // is tried again in each frame, even if nothing else changed.
    if (!_texture || _shown != currentSource()) {
        if (const std::optional<Section> section = calculateSection()) {
            makePicture(*section);
        } else {
            disposeTexture();
        }
        // Read again after drawing, so that any changes made by the drawing itself don't trigger
        // another redraw.
        _shown = currentSource();
    }
    const bool isAbove = _mode == FragmentFilterMode::ABOVE;
    _sprite->renderer().setSortingLayer(_target->tarnLayer());
    _sprite->renderer().setSortingOrder(isAbove ? _target->maxDrawIndex() + 1 : _target->drawIndex());
}

FragmentFilter::Source FragmentFilter::currentSource() const {
    const Stage& stage = *Stage::globalStage;
    return {_target->sceneObject().contentRevision(), engine::Texture::changes(), stage.stageWidth, stage.stageHeight};
}

// The stage length of one unit in the chosen space, by its larger axis. A parent scaled by 2 gives
// 2; without a parent it is 1.
float FragmentFilter::targetScale() const {
    if (_space == FragmentFilterSpace::SELF) {
        return largerSide(_target->sceneObject().worldScale());
    }
    const DisplayObjectContainer* const parent = _target->parent();
    return _space == FragmentFilterSpace::PARENT && parent ? largerSide(parent->sceneObject().worldScale()) : 1;
}

std::optional<FragmentFilter::Section> FragmentFilter::calculateSection() const {
    if (!_target->sceneObject().isActiveInHierarchy()) {
        return {};
    }
    const Stage* const stage = Stage::globalStage;
    Rectangle bounds = _target->getBounds(stage);
    // A moved picture can bring parts from beyond the screen into view, so only an unmoved one is
    // clipped.
    if (_offset == Point{}) {
        const Rectangle screen{0, 0, static_cast<float>(stage->stageWidth), static_cast<float>(stage->stageHeight)};
        bounds = bounds.intersection(screen);
    }
    const float unit = targetScale();
    if (bounds.isEmpty() || unit == 0 || !(_resolution > 0)) {
        return {};
    }
    bounds = bounds.inflated(_margin.x * unit, _margin.y * unit);
    // Picture pixels per stage unit. With resolution 1, unit 2 and bounds of 300 by 100, the scale
    // is 0.5 and the texture 256 by 64. The section then grows to 512 by 128, to the right and
    // downwards, so that the picture isn't stretched.
    const float scale = std::min(_resolution / unit, MAX_TEXTURE_SIZE / std::max(bounds.width, bounds.height));
    const int width = textureSide(bounds.width, scale);
    const int height = textureSide(bounds.height, scale);
    return Section{
        {bounds.x, bounds.y, static_cast<float>(width) / scale, static_cast<float>(height) / scale}, width, height};
}

/// The id of the mask that cuts the finished picture; 0 for a target that has a clip rectangle itself. The picture is
/// drawn whole and then cut as the target would be.
int FragmentFilter::targetMask() const {
    const Sprite* const sprite = dynamic_cast<const Sprite*>(_target);
    return sprite && sprite->clipRect() ? 0 : _target->maskId();
}

void FragmentFilter::makePicture(const Section& section) {
    if (!_texture || _texture->width() != section.width || _texture->height() != section.height) {
        disposeTexture();
        _texture = engine::RenderTexture::getTemporary(section.width, section.height);
    }
    Ref<engine::RenderTexture> source = _texture;
    Ref<engine::RenderTexture> destination = engine::RenderTexture::getTemporary(section.width, section.height);
    const int passes = _material ? _numPasses : 0;
    if (passes % 2 != 0) {
        std::swap(source, destination);  // the last pass ends in the filter's own texture
    }
    drawTarget(section, source);
    for (int pass = 0; pass < passes; ++pass) {
        activate(pass, *destination);
        engine::blit(source, destination, _material);
        std::swap(source, destination);
    }
    // For odd and even counts alike, the swaps leave the borrowed texture in destination, so the
    // filter's own is never released here.
    engine::RenderTexture::releaseTemporary(destination);

    const float unit = targetScale();
    // The offset moves only the sprite; the target was drawn at its real position.
    Rectangle place = section.bounds;
    place.x += _offset.x * unit;
    place.y += _offset.y * unit;
    _sprite->setPlace(place);
    _sprite->setMask(targetMask());
    _sprite->setTexture(_texture);
}

void FragmentFilter::drawTarget(const Section& section, const Ref<engine::RenderTexture>& picture) const {
    engine::Camera& camera = Scenery::current->getFragmentFilterCamera();
    const Point center = section.bounds.center();
    // The stage's y points down and the camera's up.
    camera.position = {center.x, -center.y};
    camera.halfHeight = section.bounds.height / 2;
    camera.clearStencil = targetMask();
    engine::Node& node = _target->sceneObject();
    // The target is on this layer only while the camera renders. Afterwards it is hidden if the
    // picture replaces it, and shown otherwise.
    node.setLayerWithDescendants(LAYER_FRAGMENT);
    camera.renderInto(picture);
    node.setLayerWithDescendants(_mode == FragmentFilterMode::REPLACE ? LAYER_HIDDEN : LAYER_DEFAULT);
}

void FragmentFilter::disposeTexture() {
    if (_texture) {
        // The sprite lets go of the texture before it is given back for reuse.
        _sprite->setTexture(nullptr);
        engine::RenderTexture::releaseTemporary(std::exchange(_texture, nullptr));
    }
}

}  // namespace game::display
