/*
 * Supplies tiles with their views, either built from a template or lent by a pool. A placeholder
 * takes a view in show(), creating one if the pool is empty, and gives it back in hide(). Between
 * the two the view belongs to the placeholder, not to the pool.
 */
#include "ui/scroll/ScrollableItem.h"

namespace game::ui {

void UIScrollableItem::build(std::string templateName) {
    setAtlases(assets::CoreLoaderBase::DIALOGS_ATLAS);
    setTemplates({.socialLandscape = std::move(templateName)});
    setTileSize(currentTemplate()->canvasWidth, currentTemplate()->canvasHeight);
}

void ScrollElementsPool::dispose() {
    // The list is emptied first, so the call from the destructor finds nothing to dispose twice.
    for (const Ref<display::DisplayObject>& view : std::exchange(_free, {})) {
        view->dispose();
    }
}

Ref<display::DisplayObject> ScrollElementsPool::getScrollItem() {
    if (_free.empty()) {
        return nullptr;
    }
    Ref<display::DisplayObject> view = std::move(_free.back());
    _free.pop_back();
    return view;
}

InteractiveScrollableItem::InteractiveScrollableItem(Ref<ScrollElementsPool> scrollPool)
    : _scrollPool(std::move(scrollPool)) {
    // Reserved now, so that scrolling allocates no memory.
    _children.reserve(1);
    sceneObject().reserveChildren(1);
}

void InteractiveScrollableItem::dispose() {
    // A view in use is not in the pool, which therefore cannot dispose it.
    if (const Ref<DisplayObject> view = std::exchange(_realItem, nullptr)) {
        view->removeFromParent(true);
    }
    ScrollableItem::dispose();
}

void InteractiveScrollableItem::show() {
    // A disposed placeholder must not take a view, as it would not be disposed again to free it.
    if (disposed() || (_realItem && _realItem->parent())) {
        return;
    }
    if (!_realItem) {
        const Ref<DisplayObject> used = _scrollPool->getScrollItem();
        _realItem = used ? used : createView();
        // The hooks get no argument, so _realItem must be set before they run.
        used ? reinitView() : initView();
    }
    addChild(_realItem);
}

void InteractiveScrollableItem::hide() {
    if (_realItem) {
        // Detached before it is pooled, so that the next placeholder gets a view without a parent.
        _realItem->removeFromParent();
        _scrollPool->releaseScrollItem(std::exchange(_realItem, nullptr));
    }
}

}  // namespace game::ui
