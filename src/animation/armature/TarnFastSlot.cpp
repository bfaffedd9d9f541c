/*
 * Keeps a slot's displays as children of the container sprite and shows one by activating its
 * scene object. Displays enter _displays through put(), which leaves them inactive; showDisplay(),
 * updateTransform() and updateColor() then work on the current entry and do nothing if it holds no
 * object. setDisplay() swaps in another object and hands it the former one's place among the
 * children and its colour.
 */
#include "animation/armature/TarnFastSlot.h"

#include "animation/armature/FastArmature.h"
#include "display/drawing/Color.h"
#include "display/drawing/Image.h"

namespace game::animation {

const TarnFastSlot::Display& TarnFastSlot::at(int displayIndex) const {
    // Stands in for an index out of range, such as -1, so that current() can be used without
    // checking the index first.
    static const Display none;
    return displayIndex < 0 || displayIndex >= displayCount() ? none : _displays[static_cast<size_t>(displayIndex)];
}

void TarnFastSlot::buildDisplay(size_t index) {
    const DisplayData& display = data().displays[index];
    if (display.isArmature) {
        if (const Ref<FastArmature> child = armature().buildChild(display.name)) {
            put(index, {child->display(), child}, -1);
        }
        return;
    }
    if (const Ref<display::SubTexture> texture = armature().atlas()->getTexture(display.name)) {
        const auto image = make<display::Image>(texture);
        const Point pivot = FastArmature::pivotOf(display, *texture);
        image->setPivotX(pivot.x);
        image->setPivotY(pivot.y);
        put(index, {image, nullptr}, -1);
    }
}

void TarnFastSlot::put(size_t index, Display display, int place) {
    // The list never shrinks here. Entries that are passed over stay empty, and hasDisplay()
    // reports them as not there.
    _displays.resize(std::max(_displays.size(), index + 1));
    if (display.object) {
        _container.addChildAt(display.object, place);
        display.object->sceneObject().setActive(false);
        display.object->setBlendMode(data().blendMode);
    }
    _displays[index] = std::move(display);
}

void TarnFastSlot::setDisplay(const Ref<display::DisplayObject>& display) {
    const Ref<display::DisplayObject> former = this->display();
    if (display == former) {
        return;
    }
    // The colour is taken before the current display is cleared, and the place before the former
    // object is removed; afterwards there would be nothing left to hand over.
    const ColorTransformLite formerColor = color();
    clearCurrentDisplay();
    const int place = _container.getChildIndex(former.get());
    _container.removeChild(former.get());
    // A negative index, when the slot shows nothing, puts the new display into entry 0.
    const int index = std::max(displayIndex(), 0);
    put(static_cast<size_t>(index), {display, nullptr}, place);
    // The former object had no place among the children, so the new one has none to inherit, and
    // the order has to be worked out from the slots.
    if (place < 0) {
        armature().updateSlotsZOrder();
    }
    _container.updateSortingOrder();
    initCurrentDisplay(index);
    updateDisplayColor(formerColor);
}

void TarnFastSlot::moveToTop() {
    for (const Display& display : _displays) {
        _container.setChildIndex(display.object.get(), -1);
    }
}

void TarnFastSlot::disposeDisplays() {
    for (const Display& display : _displays) {
        if (display.armature) {
            display.armature->dispose();
        }
        if (display.object) {
            display.object->dispose();
        }
    }
}

void TarnFastSlot::showDisplay(bool shown) {
    if (current().object) {
        current().object->sceneObject().setActive(shown && current().object->visible());
    }
}

void TarnFastSlot::updateTransform() {
    if (current().object) {
        current().object->setTransformationMatrix(globalTransformMatrix());
    }
}

void TarnFastSlot::updateColor() {
    display::DisplayObject* const object = current().object.get();
    if (!object) {
        return;
    }
    const ColorTransformLite color = drawnColor();
    object->setAlpha(color.alphaMultiplier);
    // Quads can be tinted; other objects take over just the alpha.
    if (auto* const quad = dynamic_cast<display::Quad*>(object)) {
        // Fractions are cut off: red 1, green 0.5 and blue 0 become 255, 127 and 0, which makes
        // 0xFF7F00.
        const auto byte = [](float share) { return static_cast<uint32_t>(share * 255); };
        quad->setColor(byte(color.redMultiplier) << 16 | byte(color.greenMultiplier) << 8 | byte(color.blueMultiplier));
    }
}

}  // namespace game::animation
