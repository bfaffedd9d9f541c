/*
 * Keeps an ordered list of children that it owns, where later ones are drawn over earlier ones and
 * are asked first in hit tests. Changes of alpha, sorting layer, shader filter and clipping are
 * handed down to the children, which stop the walk where nothing changes or where they have a
 * clipping of their own. The list and a child's parent pointer are changed in separate steps, so
 * the methods here must keep the two in agreement. A new order is numbered at once or, with list
 * sorting, requested from the ancestors.
 */
#include "display/tree/DisplayObjectContainer.h"

#include <stdexcept>

#include "display/tree/RenderSupport.h"
#include "display/tree/Stage.h"

namespace game::display {

namespace {

/// Draw-order numbers that are left free after a container that orders its children by itself.
constexpr int ROOM_FOR_MORE = 128;

/// How far content of this position and size has to move to be aligned to the origin as the word says.
float alignment(std::string_view word, std::string_view start, std::string_view end, float position, float size) {
    if (word == start) {
        return -position;
    }
    if (word == end) {
        return -(position + size);
    }
    // Content from -20 to 80 has its middle at 30 and moves by -30 to be centered. An unknown word
    // moves nothing.
    return word == "center" ? -(position + size * 0.5F) : 0;
}

/// The rectangle around both. Unlike a union of areas, it includes rectangles without a size.
Rectangle around(const Rectangle& a, const Rectangle& b) {
    const float left = std::min(a.x, b.x);
    const float top = std::min(a.y, b.y);
    return {left, top, std::max(a.right(), b.right()) - left, std::max(a.bottom(), b.bottom()) - top};
}

}  // namespace

DisplayObjectContainer::~DisplayObjectContainer() {
    // Children that are still referenced elsewhere outlive the container and would keep a dangling
    // parent pointer.
    for (const Ref<DisplayObject>& child : _children) {
        child->SetParent(nullptr);
    }
}

void DisplayObjectContainer::dispose() {
    // Each child leaves the list before it is disposed, and the list is looked at anew each time,
    // so code that runs during the disposal may change it. The container itself goes last; until
    // then it doesn't count as disposed.
    while (!_children.empty()) {
        const Ref<DisplayObject> child = std::move(_children.back());
        _children.pop_back();
        child->dispose();
        // The disposal may already have changed the parent, and a new one must not be cleared.
        if (child->parent() == this) {
            child->SetParent(nullptr);
        }
    }
    DisplayObject::dispose();
}

Ref<DisplayObject> DisplayObjectContainer::addChildAt(Ref<DisplayObject> child, int index) {
    if (!child) {
        throw std::invalid_argument("There is no child to add");
    }
    // Nothing is added in this case, yet the child is returned as if it had been.
    if (disposed() || child->disposed()) {
        return child;
    }
    DisplayObjectContainer* const formerParent = child->parent();
    child->SetParent(this);
    if (formerParent) {
        // Uses takeOut() because removeChild() would reset the parent that was just set. If the
        // child was already in this container, the index below counts the places without it.
        formerParent->takeOut(formerParent->getChildIndex(child.get()));
    }
    if (index < 0 || index > numChildren()) {
        _children.push_back(child);
        // The count includes the new child: behind two others it gets drawIndex() + 3, the same
        // number as in updateSortingOrder() when the siblings use up no further ones.
        child->setDrawIndex(drawIndex() + numChildren());
    } else {
        _children.insert(_children.begin() + index, child);
        child->setDrawIndex(drawIndex() + index);
    }
    invalidateZOrder();
    return child;
}

Ref<DisplayObject> DisplayObjectContainer::removeChild(DisplayObject* child, bool dispose) {
    // For an object that isn't a child the index is -1, which takeOut() answers with null, so
    // nothing happens.
    return removeChildAt(getChildIndex(child), dispose);
}

// An invalid index gives null and no exception. Negative ones don't count from the end here,
// unlike in getChildAt().
Ref<DisplayObject> DisplayObjectContainer::removeChildAt(int index, bool dispose) {
    Ref<DisplayObject> child = takeOut(index);
    if (child) {
        child->SetParent(nullptr);
    }
    if (child && dispose) {
        child->dispose();
    }
    return child;
}

void DisplayObjectContainer::removeChildren(int beginIndex, int endIndex, bool dispose) {
    // The end is inclusive: of five children, 1 and 3 remove the second to the fourth. A negative
    // or too large end stands for the last child.
    const int last = endIndex < 0 || endIndex >= numChildren() ? numChildren() - 1 : endIndex;
    const int first = std::max(beginIndex, 0);
    if (first > last) {
        return;
    }
    const auto begin = _children.begin() + first;
    const auto end = _children.begin() + last + 1;
    // The copies keep the children alive, and the list is already complete again when SetParent()
    // and dispose() run code that may look at it or change it.
    const std::vector<Ref<DisplayObject>> removed(begin, end);
    _children.erase(begin, end);
    for (auto child = removed.rbegin(); child != removed.rend(); ++child) {
        (*child)->SetParent(nullptr);
        if (dispose) {
            (*child)->dispose();
        }
    }
}

// Leaves the child's parent pointer as it is; the caller has to set it or put the child back. The
// remaining children keep their draw indices, since a gap doesn't disturb their order.
Ref<DisplayObject> DisplayObjectContainer::takeOut(int index) {
    if (index < 0 || index >= numChildren()) {
        return nullptr;
    }
    Ref<DisplayObject> child = std::move(_children[static_cast<size_t>(index)]);
    _children.erase(_children.begin() + index);
    return child;
}

DisplayObject* DisplayObjectContainer::getChildAt(int index) const {
    // Negative indices count from the end: with four children, -1 is the one at 3.
    const int place = index < 0 ? index + numChildren() : index;
    if (place < 0 || place >= numChildren()) {
        throw std::out_of_range("Invalid child index");
    }
    return _children[static_cast<size_t>(place)].get();
}

int DisplayObjectContainer::getChildIndex(const DisplayObject* child) const {
    const auto at = std::ranges::find(_children, child, &Ref<DisplayObject>::get);
    return at == _children.end() ? -1 : static_cast<int>(at - _children.begin());
}

DisplayObject* DisplayObjectContainer::getChildByName(std::string_view name) const {
    // Searches direct children only, and the first of several with the same name wins.
    const auto at =
        std::ranges::find(_children, name, [](const auto& child) { return std::string_view(child->name()); });
    return at == _children.end() ? nullptr : at->get();
}

bool DisplayObjectContainer::contains(const DisplayObject* object) const {
    // Climbs from the object, which is shorter than searching the tree. A container counts as
    // containing itself; null is contained nowhere.
    while (object && object != this) {
        object = object->parent();
    }
    return object;
}

void DisplayObjectContainer::setChildIndex(DisplayObject* child, int index) {
    // The index is meant without the child: moving A to 1 in A, B, C gives B, A, C. The parent
    // stays the same throughout, so SetParent() isn't needed.
    const Ref<DisplayObject> moved = takeOut(getChildIndex(child));
    if (!moved) {
        return;
    }
    const bool toEnd = index < 0 || index > numChildren();
    _children.insert(toEnd ? _children.end() : _children.begin() + index, moved);
    orderChanged();
}

void DisplayObjectContainer::swapChildren(DisplayObject* child1, DisplayObject* child2) {
    const int index1 = getChildIndex(child1);
    const int index2 = getChildIndex(child2);
    if (index1 < 0 || index2 < 0) {
        throw std::invalid_argument("Not a child of this container");
    }
    swapChildrenAt(index1, index2);
}

void DisplayObjectContainer::swapChildrenAt(int index1, int index2) {
    if (std::min(index1, index2) < 0 || std::max(index1, index2) >= numChildren()) {
        throw std::out_of_range("Invalid child index");
    }
    std::swap(_children[static_cast<size_t>(index1)], _children[static_cast<size_t>(index2)]);
    orderChanged();
}

void DisplayObjectContainer::orderChanged() {
    // With list sorting the numbers depend on an ancestor, which is asked to renumber later.
    // Otherwise this container can number its children by itself, right away.
    if (_listSortingEnabled) {
        invalidateZOrder();
    } else {
        updateSortingOrder();
    }
}

void DisplayObjectContainer::invalidateZOrder() {
    // The request climbs as long as containers have list sorting on, until an override such as
    // that of BaseLayer takes it. Without the flag it ends here, and a new child keeps the number
    // from addChildAt().
    if (_listSortingEnabled && parent()) {
        parent()->invalidateZOrder();
    }
}

void DisplayObjectContainer::updateSortingOrder() {
    if (_batchText) {
        RenderSupport::instance().startTextBatch();
    }
    // The counter is shared by the whole tree: a child whose setDrawIndex() moves it on reserves
    // numbers for its content, and the next sibling continues behind them. Three plain children of
    // a container at 10 get 11, 12 and 13.
    Stage::CURRENT_Z = drawIndex();
    for (const Ref<DisplayObject>& child : _children) {
        child->setDrawIndex(++Stage::CURRENT_Z);
    }
    if (!_listSortingEnabled) {
        // Children added later are numbered without a new count, so they need free numbers before
        // whatever follows. After 13 the counter goes to 141, and the next object gets 142.
        Stage::CURRENT_Z += ROOM_FOR_MORE;
    }
    if (_batchText) {
        RenderSupport::instance().endTextBatch();
    }
}

int DisplayObjectContainer::maxDrawIndex() const {
    // Relies on the last child having the highest numbers, so it must be asked after the
    // numbering.
    return _children.empty() ? drawIndex() : _children.back()->maxDrawIndex();
}

void DisplayObjectContainer::broadcastEvent(Event& event) {
    // A bubbling event would reach the ancestors once more for each listening object below them.
    if (event.bubbles()) {
        throw std::invalid_argument("Broadcast of bubbling events is prohibited");
    }
    // Receivers are collected before the first one is called, because listeners may change the
    // tree. The references keep them alive, and one that is removed meanwhile still gets the
    // event.
    std::vector<Ref<DisplayObject>> listening;
    collectListening(event.type(), listening);
    for (const Ref<DisplayObject>& object : listening) {
        object->dispatchEvent(event);
    }
}

void DisplayObjectContainer::collectListening(EventType type, std::vector<Ref<DisplayObject>>& found) {
    DisplayObject::collectListening(type, found);
    for (const Ref<DisplayObject>& child : _children) {
        child->collectListening(type, found);
    }
}

void DisplayObjectContainer::takeSortingLayers(int& next) {
    // Goes through the tree in drawing order with one running number, which layers at whatever
    // depth take and increment.
    for (const Ref<DisplayObject>& child : _children) {
        child->takeSortingLayers(next);
    }
}

void DisplayObjectContainer::alignPivot(std::string_view hAlign, std::string_view vAlign) {
    // Measured once before anything moves, as each moved child changes the bounds. The children
    // are shifted, and the container's own position and pivot stay.
    const Rectangle box = getBounds(this);
    const float dx = alignment(hAlign, "left", "right", box.x, box.width);
    const float dy = alignment(vAlign, "top", "bottom", box.y, box.height);
    for (const Ref<DisplayObject>& child : _children) {
        child->setX(child->x() + dx);
        child->setY(child->y() + dy);
    }
}

void DisplayObjectContainer::setTarnLayer(int layer) {
    // Skipping the children is possible because each got this layer from SetParent() when it was
    // added.
    if (layer == tarnLayer()) {
        return;
    }
    DisplayObject::setTarnLayer(layer);
    for (const Ref<DisplayObject>& child : _children) {
        child->setTarnLayer(layer);
    }
}

void DisplayObjectContainer::setShaderFilter(const Ref<ShaderFilter>& filter) {
    for (const Ref<DisplayObject>& child : _children) {
        child->setShaderFilter(filter);
    }
    DisplayObject::setShaderFilter(filter);
}

void DisplayObjectContainer::maskMode(uint8_t maskId) {
    DisplayObject::maskMode(maskId);
    passClippingOn();
}

void DisplayObjectContainer::updateClipping(uint8_t maskId) {
    // The test of the base method is repeated, and before it is called, since afterwards the old
    // values are gone. Without it each call would walk the whole content.
    if (drawMode() != DRAW_MODE_REGULAR || this->maskId() != maskId) {
        DisplayObject::updateClipping(maskId);
        passClippingOn();
    }
}

void DisplayObjectContainer::passClippingOn() {
    for (const Ref<DisplayObject>& child : _children) {
        // A child that is a mask or has its own clipping ignores this, and its content isn't
        // visited.
        child->takeParentsClipping();
    }
}

void DisplayObjectContainer::UpdateColor() {
    for (const Ref<DisplayObject>& child : _children) {
        child->updateAlphaInternal(realAlpha());
    }
}

void DisplayObjectContainer::parentChanged() {
    // Passed on to the whole content, so that a layer deep inside a moved subtree also learns that
    // it has come to another place.
    for (const Ref<DisplayObject>& child : _children) {
        child->parentChanged();
    }
}

Rectangle DisplayObjectContainer::getBounds(const DisplayObject* targetSpace) {
    const DisplayObject* const target = targetSpace ? targetSpace : this;
    // Starts without a rectangle, because an empty one at the origin would be included: a single
    // child from 100 to 150 would then give 0 to 150.
    std::optional<Rectangle> all;
    for (const Ref<DisplayObject>& child : _children) {
        if (!child->sceneObject().isActive() || child->disposed()) {
            continue;
        }
        const Rectangle box = child->getBounds(target);
        all = all ? around(*all, box) : box;
    }
    if (all) {
        return *all;
    }
    // Without active children the result is a rectangle of no size at the container's own origin,
    // seen from the target.
    const Point origin = target->globalToLocal(localToGlobal({}));
    return {origin.x, origin.y, 0, 0};
}

DisplayObject* DisplayObjectContainer::hitTest(Point localPoint, bool forTouch) {
    if (forTouch && !(visible() && touchable)) {
        return nullptr;
    }
    // Backwards, so that the child drawn on top is found first.
    for (auto at = _children.rbegin(); at != _children.rend(); ++at) {
        DisplayObject* const child = at->get();
        const bool isThere = child->visible() && child->touchable && child->sceneObject().isActive();
        if (child->disposed() || (forTouch && !isThere)) {
            continue;
        }
        if (DisplayObject* const hit = child->hitTest(child->parentToLocal(localPoint), forTouch)) {
            // A touch group answers for its content: the touch goes to the group, while a search
            // that isn't for touches still gets the object inside.
            return forTouch && touchGroup ? this : hit;
        }
    }
    return nullptr;
}

DisplayObject* DisplayObjectContainer::getObjectUnderPoint(Point globalPoint) {
    if (!visible()) {
        return nullptr;
    }
    for (auto at = _children.rbegin(); at != _children.rend(); ++at) {
        DisplayObject* const child = at->get();
        // Hidden and untouchable children are skipped in every search here, while hitTest() does
        // so for touches only. The point is passed on unchanged because it is global.
        if (!child->visible() || !child->touchable || child->disposed()) {
            continue;
        }
        if (DisplayObject* const found = child->getObjectUnderPoint(globalPoint)) {
            return touchGroup ? this : found;
        }
    }
    return nullptr;
}

}  // namespace game::display
