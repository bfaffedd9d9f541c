// The rows and tiles of lists and carousels.
#pragma once

#include <vector>

#include "display/tree/Sprite.h"
#include "ui/templates/UIOrientation.h"

namespace game::ui {

/// What a list knows of a tile: the size of its cell and its spacing. The list moves the tile, and tells it when it
/// enters or leaves the viewport.
class IScrollableItem {
public:
    virtual ~IScrollableItem() = default;
    virtual display::DisplayObject& asDisplayObject() = 0;

    /// The tile's cell in the content. The list writes its x and y; it is empty until setTileSize().
    Rectangle tileBounds;
    virtual void setTileSize(float width, float height) { tileBounds = {0, 0, width, height}; }

    /// Space before every tile.
    virtual Point getGridPadding() const { return {}; }
    /// Space to the tile before it in the row, and to the row above.
    virtual Point getGridGap() const { return {}; }

    /// Both are called for every tile after every move, so a repeated call must cost next to nothing.
    virtual void show() { asDisplayObject().setVisible(true); }
    virtual void hide() { asDisplayObject().setVisible(false); }

    /// Another tile with the same content, for a carousel that repeats its tiles; null where there can be none.
    virtual Ref<IScrollableItem> clone() const { return nullptr; }
};

/// A tile that its owner fills with display objects.
class ScrollableItem : public display::Sprite, public IScrollableItem {
public:
    DisplayObject& asDisplayObject() override { return *this; }
};

/// A tile that is built from a template.
class UIScrollableItem : public UIOrientation, public IScrollableItem {
public:
    DisplayObject& asDisplayObject() override { return *this; }

protected:
    /// Builds the tile from a template of the dialogs' library, and takes that template's size as its own.
    void build(std::string templateName);
};

/// The same under the name that shop and mail rows derive from.
class UIOrientationScrollableItem : public UIScrollableItem {};

/// The views that the placeholders of one list have given back. It disposes them when it ends.
class ScrollElementsPool : public Object {
public:
    ~ScrollElementsPool() override { ScrollElementsPool::dispose(); }
    void dispose() override;

    /// Null when none is free.
    Ref<display::DisplayObject> getScrollItem();
    void releaseScrollItem(Ref<display::DisplayObject> view) { _free.push_back(std::move(view)); }

private:
    std::vector<Ref<display::DisplayObject>> _free;
};

/// A placeholder in a long list. It holds a view only while it is in the viewport, and shares views with the other
/// placeholders through a pool, so a list of hundreds of rows builds about as many as can be seen.
class InteractiveScrollableItem : public ScrollableItem {
public:
    explicit InteractiveScrollableItem(Ref<ScrollElementsPool> scrollPool);
    void dispose() override;

    void show() override;
    void hide() override;

    /// Null while the placeholder is hidden.
    DisplayObject* getRealViewItem() const { return _realItem.get(); }

protected:
    virtual Ref<DisplayObject> createView() = 0;
    /// Fills a new view with this placeholder's data.
    virtual void initView() {}
    /// Fills a view that has shown another placeholder's data.
    virtual void reinitView() {}

    Ref<DisplayObject> _realItem;

private:
    Ref<ScrollElementsPool> _scrollPool;
};

}  // namespace game::ui
