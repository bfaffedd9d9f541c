#pragma once

#include <map>
#include <string>

#include "display/text/TextField.h"
#include "display/tree/DisplayObjectContainer.h"
#include "display/tree/TouchEvent.h"
#include "platform/base/ClassInfo.h"
#include "platform/events/EventDispatcher.h"
#include "shell/layout/GameResizer.h"
#include "ui/templates/TemplateLayer.h"

namespace game::ui {

class ImageLoader;
class UIButton;
class UIConstructor;

/// Where an icon comes from, and how it stands in its container.
struct IconOptions {
    std::string_view atlasName = {};  ///< without one, the icon's name is the path or URL of a picture
    int maxWidth = 0;                 ///< for a loaded picture; 0 keeps its own size
    int maxHeight = 0;
    std::string_view hAlign = "center";
    std::string_view vAlign = "center";
};

/// The base of everything that a template builds or a screen places in one. It finds its descendants by path, can turn
/// a touch into a click (Event::TRIGGERED, which bubbles), and has the hooks that the template engine calls.
class UIElement : public display::DisplayObjectContainer {
public:
    enum class State { Up, Over, Down, Disabled };

    /// The layer that the element was built from; null for one that code has made.
    const TemplateLayer* templateLayer = nullptr;

    void construct() override;
    void dispose() override;

    // Paths are display names joined by dots. Each gives null where nothing, or something of another type, is there.

    display::DisplayObject* getElement(std::string_view path) const;
    template <class T>
    T* getElement(std::string_view path) const {
        return dynamic_cast<T*>(getElement(path));
    }
    display::TextField* getTextField(std::string_view path) const { return getElement<display::TextField>(path); }
    DisplayObjectContainer* getContainer(std::string_view path) const {
        return getElement<DisplayObjectContainer>(path);
    }
    UIButton* getButton(std::string_view path) const;

    /// Each does nothing where there is no text field.
    void setTfText(std::string_view path, std::string_view text) const;
    static void setTfObjectText(display::TextField* textField, std::string_view text, bool isVisible = true);
    /// For optional bindings: does nothing for null.
    static void setVisibleIfPresent(DisplayObject* element, bool isVisible);

    ImageLoader* loadImageToContainer(std::string_view path, const std::string& url, std::string_view hAlign = "left",
                                      std::string_view vAlign = "top") const;
    /// Shows the icon in the container in place of its last one; the same icon isn't built again.
    void updateIcon(const std::string& icon, DisplayObjectContainer* container, const IconOptions& options = {});
    void removeIcon(DisplayObjectContainer* container);

    // Touches. An element takes none until initTouch() is called.

    void initTouch(bool isClickOnTouchBegin = false);
    virtual void activateTouch();
    virtual void deactivateTouch();
    State state() const { return _state; }
    void setState(State state);
    /// A disabled element ignores touches, and still keeps them from what lies under it.
    bool enabled() const { return _enabled; }
    virtual void setEnabled(bool enabled);
    bool stopImidiate = false;  ///< no other listener hears of the touch that clicks
    /// Whether the finger drags what this element holds. The end of a drag is no click for anything in it.
    virtual bool isDragged() const { return false; }
    /// How long the current press has lasted.
    double getLongTapDurationSeconds() const;
    /// Does what a click does, without its sound.
    virtual void triggered();

    DisplayObject* hitTest(Point localPoint, bool forTouch) override;

protected:
    /// Called once, after the element's first build, when its fields are bound.
    virtual void onUIInitialized() {}
    /// Called after every build and rebuild of the screen that the element belongs to.
    virtual void onTemplateChanged() {}
    virtual void onPositionUpdated() {}
    virtual void onLangChanged() {}
    /// Called once, at the start of dispose().
    virtual void onDesrtoying() {}

    virtual void onTouch(display::TouchEvent& event);
    virtual void onClicked(display::TouchEvent& event);
    /// Called after each setState().
    virtual void refreshState() {}

    /// The application's shared dispatcher.
    events::EventDispatcher& eventDispatcher() const { return *_eventDispatcher; }
    static shell::GameResizer& resizer();

private:
    friend class UIConstructor;

    bool isStillTouched(const display::Touch& touch) const;
    bool isInDraggedList() const;

    struct Icon {
        std::string name;
        Ref<DisplayObject> display;
    };

    void langChangedHandler(events::Event& event);
    void beginPress(display::TouchEvent& event, const display::Touch& touch);

    Ref<events::EventDispatcher> _eventDispatcher;
    std::map<const DisplayObjectContainer*, Icon> _icons;
    State _state = State::Up;
    Rectangle _triggerBounds;  // on the stage: within them a press stays down
    double _timeTapBegan = 0;
    bool _enabled = false;
    bool _touchInited = false;
    bool _clickOnTouchBegin = false;
    bool _inited = false;
    bool _destroyed = false;
};

}  // namespace game::ui
