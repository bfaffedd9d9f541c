/*
 * Gives elements their path lookup, icons and clicks. After initTouch(), onTouch() moves the state
 * between Up, Over and Down, and each setState() calls refreshState() so that a subclass can
 * redraw. A press that ends while the state is Down goes to onClicked(), which plays the sound and
 * leaves the event to triggered(), the method to override for what a click does. dispose() uses
 * the dispatcher that construct() fetched, so a subclass that overrides construct() has to call
 * the base one.
 */
#include "ui/elements/UIElement.h"

#include "display/drawing/Image.h"
#include "display/tree/Stage.h"
#include "platform/tween/Tweens.h"
#include "services/sound/SoundManager.h"
#include "services/text/T.h"
#include "shell/Repository.h"
#include "ui/elements/UIButton.h"
#include "ui/images/AtlasManager.h"
#include "ui/images/ImageLoader.h"

namespace game::ui {

namespace {

constexpr float PRESS_MARGIN = 50;
constexpr float LARGER_CLICK_MARGIN = 24;

}  // namespace

void UIElement::construct() {
    _eventDispatcher = context::AppContext::current().injector().get<events::EventDispatcher>();
    _eventDispatcher->addEventListener(services::T::LANG_CHANGED, {this, &UIElement::langChangedHandler});
}

void UIElement::dispose() {
    // Makes a second dispose() harmless: the hook and the removal of listeners run once.
    if (std::exchange(_destroyed, true)) {
        return;
    }
    _eventDispatcher->removeEventListener(services::T::LANG_CHANGED, {this, &UIElement::langChangedHandler});
    onDesrtoying();
    tween::Tweens::killTweensOf(this);
    DisplayObjectContainer::dispose();
}

void UIElement::langChangedHandler(events::Event& /*event*/) {
    onLangChanged();
}

shell::GameResizer& UIElement::resizer() {
    return *context::AppContext::get<shell::Repository>().resizer();
}

display::DisplayObject* UIElement::getElement(std::string_view path) const {
    const DisplayObjectContainer* container = this;
    // For "a.b.c" this steps into "a", then "b", and leaves "c" for the last lookup. A step that
    // is missing or is no container ends the search with null; the last one may be of any type.
    for (size_t dot = path.find('.'); dot != std::string_view::npos; dot = path.find('.')) {
        container = dynamic_cast<DisplayObjectContainer*>(container->getChildByName(path.substr(0, dot)));
        if (!container) {
            return nullptr;
        }
        path.remove_prefix(dot + 1);
    }
    return container->getChildByName(path);
}

UIButton* UIElement::getButton(std::string_view path) const {
    return getElement<UIButton>(path);
}

void UIElement::setTfText(std::string_view path, std::string_view text) const {
    if (display::TextField* const field = getTextField(path)) {
        field->setText(text);
    }
}

void UIElement::setTfObjectText(display::TextField* textField, std::string_view text, bool isVisible) {
    if (textField) {
        textField->setText(text);
        textField->setVisible(isVisible);
    }
}

void UIElement::setVisibleIfPresent(DisplayObject* element, bool isVisible) {
    if (element) {
        element->setVisible(isVisible);
    }
}

ImageLoader* UIElement::loadImageToContainer(std::string_view path, const std::string& url, std::string_view hAlign,
                                             std::string_view vAlign) const {
    DisplayObjectContainer* const container = getContainer(path);
    if (!container) {
        return nullptr;
    }
    const auto loader = make<ImageLoader>(url);
    loader->alignImagePivot(hAlign, vAlign);
    container->addChild(loader);
    return loader.get();
}

void UIElement::updateIcon(const std::string& icon, DisplayObjectContainer* container, const IconOptions& options) {
    const auto shown = _icons.find(container);
    // The parent is compared too, so an icon that was taken out of the container by other means is
    // built again even under the same name.
    if (shown != _icons.end() && shown->second.name == icon && shown->second.display->parent() == container) {
        return;
    }
    removeIcon(container);
    Ref<DisplayObject> picture;
    if (options.atlasName.empty()) {
        const auto loader = make<ImageLoader>(icon, ImageLoaderOptions{options.maxWidth, options.maxHeight});
        loader->alignImagePivot(options.hAlign, options.vAlign);
        picture = loader;
    } else {
        picture = make<display::Image>(AtlasManager::getTexture(options.atlasName, icon));
        picture->alignPivot(options.hAlign, options.vAlign);
    }
    _icons[container] = {icon, container->addChild(picture)};
}

void UIElement::removeIcon(DisplayObjectContainer* container) {
    // Extracting drops the entry along with the picture, so a second call finds nothing to remove.
    if (const auto icon = _icons.extract(container)) {
        icon.mapped().display->removeFromParent(true);
    }
}

void UIElement::initTouch(bool isClickOnTouchBegin) {
    _state = State::Up;
    _triggerBounds = {};
    // Enables the element as well: it starts disabled, and onTouch() ignores everything until
    // then.
    _enabled = true;
    _clickOnTouchBegin = isClickOnTouchBegin;
    activateTouch();
}

void UIElement::activateTouch() {
    setUseHandCursor(true);
    touchGroup = _touchInited = true;
    addEventListener(display::TouchEvent::TOUCH, {this, &UIElement::onTouch});
}

void UIElement::deactivateTouch() {
    setUseHandCursor(false);
    touchGroup = _touchInited = false;
    removeEventListener(display::TouchEvent::TOUCH, {this, &UIElement::onTouch});
}

void UIElement::setState(State state) {
    _state = state;
    refreshState();
}

void UIElement::setEnabled(bool enabled) {
    // Acts only on a real change, so enabling an enabled element in the middle of a press doesn't
    // reset it to Up.
    if (std::exchange(_enabled, enabled) != enabled) {
        setState(enabled ? State::Up : State::Disabled);
    }
}

double UIElement::getLongTapDurationSeconds() const {
    // Counts from the last press that set the state to Down; a click made on touch begin doesn't
    // restart it.
    return tween::Tweens::time() - _timeTapBegan;
}

void UIElement::onTouch(display::TouchEvent& event) {
    using display::TouchPhase;
    const display::Touch* const touch = event.getTouch(this);
    if (!_enabled) {
        return;
    }
    if (!touch) {
        // None of the event's touches is on this element, as when the pointer has left it.
        setState(State::Up);
    } else if (touch->phase() == TouchPhase::HOVER) {
        setState(State::Over);
    } else if (touch->phase() == TouchPhase::BEGAN && _state != State::Down) {
        beginPress(event, *touch);
    } else if (touch->phase() == TouchPhase::MOVED) {
        // The state changes only when the finger crosses the border: Down turns to Up outside, and
        // Up turns back to Down inside. Moves that stay on one side cause no refresh.
        const bool isInside = _triggerBounds.contains(Point{touch->globalX(), touch->globalY()});
        if (_state == (isInside ? State::Up : State::Down)) {
            setState(isInside ? State::Down : State::Up);
        }
    } else if (touch->phase() == TouchPhase::ENDED && _state == State::Down) {
        // Leaves Down before the click is reported, so listeners find the element in its Up state,
        // and a press that doesn't count as a click is released too.
        setState(State::Up);
        // An element that clicks on touch begin can still be set to Down by a later move, so its
        // flag is checked here to avoid a second click.
        if (!touch->cancelled() && isStillTouched(*touch) && !_clickOnTouchBegin && !isInDraggedList()) {
            onClicked(event);
        }
    }
}

/// False if something has covered the element. In a list, it may have followed the finger of a tap that has slipped.
bool UIElement::isStillTouched(const display::Touch& touch) const {
    return !touch.targetChanged() ||
           contains(display::Stage::globalStage->hitTest({touch.globalX(), touch.globalY()}, true));
}

bool UIElement::isInDraggedList() const {
    // Starts at the parent, so the element's own isDragged() isn't asked.
    for (const DisplayObject* above = parent(); above; above = above->parent()) {
        const auto* const element = dynamic_cast<const UIElement*>(above);
        if (element && element->isDragged()) {
            return true;
        }
    }
    return false;
}

void UIElement::beginPress(display::TouchEvent& event, const display::Touch& touch) {
    // Taken once per press and in stage coordinates, because onTouch() compares them with the
    // global position of the touch. The margin lets a finger slip a little without losing the
    // press.
    _triggerBounds = getBounds(stage()).inflated(PRESS_MARGIN, PRESS_MARGIN);
    if (_clickOnTouchBegin && !touch.cancelled()) {
        onClicked(event);
    } else {
        setState(State::Down);
        _timeTapBegan = tween::Tweens::time();
    }
}

void UIElement::onClicked(display::TouchEvent& event) {
    if (services::SoundManager* const sounds = services::SoundManager::getInstance()) {
        sounds->playSound("click");
    }
    triggered();
    // Comes after triggered(), so the listeners of the click have already run; only the touch
    // event itself is stopped.
    if (stopImidiate) {
        event.stopImmediatePropagation();
    }
}

void UIElement::triggered() {
    dispatchEventWith(display::Event::TRIGGERED, true);
}

display::DisplayObject* UIElement::hitTest(Point localPoint, bool forTouch) {
    if (!forTouch || !_touchInited) {
        return DisplayObjectContainer::hitTest(localPoint, forTouch);
    }
    // The base test is bypassed from here on, so visibility and touchability have to be checked
    // here.
    if (!visible() || !touchable) {
        return nullptr;
    }
    const bool isLarger = display::Stage::globalStage && display::Stage::globalStage->inflateClickRect;
    const float margin = isLarger ? LARGER_CLICK_MARGIN : 0;
    // The whole rectangle answers, including gaps between the children, and the children are never
    // returned themselves. The enabled flag plays no part, which is how a disabled element keeps
    // touches from what lies beneath it.
    return getBounds(this).inflated(margin, margin).contains(localPoint) ? this : nullptr;
}

}  // namespace game::ui
