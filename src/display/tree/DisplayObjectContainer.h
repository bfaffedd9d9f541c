#pragma once

#include <vector>

#include "display/tree/DisplayObject.h"

namespace game::display {

/// A display object made of others. It owns them; they are drawn in their order, the last one on top.
class DisplayObjectContainer : public DisplayObject {
public:
    bool touchGroup = false;  ///< if set, a touch on a child targets the container

    ~DisplayObjectContainer() override;

    /// Disposes the children too, the last one first.
    void dispose() override;

    /// Puts the child on top, taken from its parent if it has one. Returns it.
    virtual Ref<DisplayObject> addChild(Ref<DisplayObject> child) { return addChildAt(std::move(child), -1); }
    /// An index of -1, or past the end, is the end.
    Ref<DisplayObject> addChildAt(Ref<DisplayObject> child, int index);

    /// Returns the removed child; null if it isn't a child.
    virtual Ref<DisplayObject> removeChild(DisplayObject* child, bool dispose = false);
    Ref<DisplayObject> removeChildAt(int index, bool dispose = false);
    /// Removes the children from `beginIndex` to `endIndex`; a negative or too large `endIndex` means the last child.
    void removeChildren(int beginIndex = 0, int endIndex = -1, bool dispose = false);

    int numChildren() const { return static_cast<int>(_children.size()); }
    /// Negative indices count from the end. Throws std::out_of_range where there is no child.
    DisplayObject* getChildAt(int index) const;
    int getChildIndex(const DisplayObject* child) const;  ///< -1 if it isn't a child
    DisplayObject* getChildByName(std::string_view name) const;
    /// Whether the object is this container or one of its descendants.
    bool contains(const DisplayObject* object) const;

    void setChildIndex(DisplayObject* child, int index);
    /// Throws std::invalid_argument when one isn't a child.
    void swapChildren(DisplayObject* child1, DisplayObject* child2);
    void swapChildrenAt(int index1, int index2);

    /// With it off, the container orders its children by itself and at once, without its layer. 128 spare draw indices
    /// are then left after them. For containers whose order changes all the time.
    bool listSortingEnabled() const { return _listSortingEnabled; }
    void setListSortingEnabled(bool enabled) { _listSortingEnabled = enabled; }
    /// Draws the texts in it after everything else, so that they share draw calls.
    void enableTextBatch(bool enabled) { _batchText = enabled; }

    /// Sends the event to everything in the container that listens for it. Throws std::invalid_argument for one that
    /// bubbles.
    void broadcastEvent(Event& event);

    /// Marks the order of the children as changed: the enclosing layer reassigns draw indices before it is drawn.
    virtual void invalidateZOrder();
    /// Assigns draw indices to all content, starting from the container's own.
    virtual void updateSortingOrder();

    /// Moves the children, not the pivot.
    void alignPivot(std::string_view hAlign = "center", std::string_view vAlign = "center") override;

    void setTarnLayer(int layer) override;
    int maxDrawIndex() const override;
    void setShaderFilter(const Ref<ShaderFilter>& filter) override;
    void maskMode(uint8_t maskId) override;
    void updateClipping(uint8_t maskId) override;
    Rectangle getBounds(const DisplayObject* targetSpace) override;
    DisplayObject* hitTest(Point localPoint, bool forTouch) override;
    DisplayObject* getObjectUnderPoint(Point globalPoint) override;

protected:
    void UpdateColor() override;
    void UpdateDrawIndex() override { updateSortingOrder(); }
    void parentChanged() override;

    std::vector<Ref<DisplayObject>> _children;

    void takeSortingLayers(int& next) override;

private:
    void collectListening(EventType type, std::vector<Ref<DisplayObject>>& found) override;
    Ref<DisplayObject> takeOut(int index);
    void orderChanged();
    void passClippingOn();

    bool _listSortingEnabled = true;
    bool _batchText = false;
};

}  // namespace game::display
