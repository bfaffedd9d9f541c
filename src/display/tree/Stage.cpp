#include "display/tree/Stage.h"

#include "display/filters/FragmentFilter.h"
#include "display/text/TextField.h"
#include "display/tree/EnterFrameHelper.h"
#include "display/tree/Scenery.h"
#include "display/tree/TouchEvent.h"
#include "platform/base/Log.h"
#include "platform/engine/Clock.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Screen.h"

namespace game::display {

namespace {

double timeOfScene() {
    return engine::Engine::current().clock().sinceSceneLoad();
}

/// Whether a press now, after one at that time, may be the second half of a double click.
bool isDoubleClick(double timeOfFirst) {
    constexpr double LONGEST_PAUSE = 0.65;
    return timeOfScene() - timeOfFirst < LONGEST_PAUSE;
}

/// The innermost object that listens to touches on this one; null if none does.
const DisplayObject* findTouchTaker(const DisplayObject* object) {
    while (object && !object->hasEventListener(TouchEvent::TOUCH)) {
        object = object->parent();
    }
    return object;
}

}  // namespace

Stage::Stage()
    : BaseLayer("stage"),
      _quadMaterialManager(make<MaterialManager>(Scenery::SHADER_NORMAL)),
      _maskMaterialManager(make<MaterialManager>(Scenery::SHADER_MASK)) {
    for (int id = 255; id > 0; --id) {
        _masks.push_back(static_cast<uint8_t>(id));
    }
}

Stage::~Stage() {
    Stage::dispose();
}

void Stage::construct() {
    globalStage = this;
    sceneObject().setActive(true);
    _enterFrameHelper = make<EnterFrameHelper>(this);
    engine::Engine::current().add(_enterFrameHelper);
}

void Stage::dispose() {
    if (globalStage != this) {
        return;
    }
    if (engine::Engine::exists()) {
        engine::Engine::current().remove(_enterFrameHelper.get());
    }
    _enterFrameHelper.reset();  // its touches hold their targets, and with them the stage
    BaseLayer::dispose();
    clearRedrawQueue();
    globalStage = nullptr;
    _quadMaterialManager->dispose();
    _maskMaterialManager->dispose();
}

uint8_t Stage::requestMask() {
    if (_masks.empty()) {
        if (!std::exchange(_saidNoMaskLeft, true)) {
            log::error("All 255 masks are in use: what is masked from here on is drawn whole");
        }
        return 0;
    }
    const uint8_t id = _masks.back();
    _masks.pop_back();
    return id;
}

void Stage::releaseMask(uint8_t id) {
    if (std::ranges::find(_masks, id) != _masks.end()) {
        log::warning("Double release of mask");
        return;
    }
    _masks.push_back(id);
}

void Stage::updateTarnLayers() {
    int next = 0;
    takeSortingLayers(next);
    _layersInvalid = false;
}

void Stage::onEnterFrame() {
    if (!_enterFrameSuccess) {
        return;
    }
    _enterFrameSuccess = log::contained("enter-frame pass", [this] {
        onEnterFrameDelegate();
        dispatchEventWith(Event::ENTER_FRAME);
    });
    if (!_enterFrameSuccess) {
        log::warning("There was an error at onEnterFrame. Disable onEnterFrame to prevent error cycling");
    }
}

void Stage::onLateUpdate() {
    redrawAll();
    if (_layersInvalid) {
        updateTarnLayers();
    }
    for (size_t i = 0; i < _filters.size(); ++i) {
        log::contained("fragment filter", [&] { _filters[i]->render(); });
    }
}

void Stage::addFilter(FragmentFilter* filter) {
    if (std::ranges::find(_filters, filter) == _filters.end()) {
        _filters.push_back(filter);
    }
}

void Stage::redrawAll() {
    for (size_t i = 0; i < _onRedraw.size(); ++i) {
        if (const Ref<DisplayObject> object = refTo(_onRedraw[i])) {
            try {
                object->redraw();
            } catch (...) {
                reportFailedRedraw(*object);
            }
        }
    }
    clearRedrawQueue();
}

void Stage::reportFailedRedraw(DisplayObject& object) {
    if (!std::exchange(object._saidRedrawFailed, true)) {
        log::writeCaught("redraw");
        log::warning("There was an error at redraw");
        log::warning("{}", getRedrawObjectErrorInfo(object));
    }
}

void Stage::clearRedrawQueue() {
    for (DisplayObject* object : _onRedraw) {
        if (object) {
            object->_redrawSlot = -1;
        }
    }
    _onRedraw.clear();
}

std::string Stage::getRedrawObjectErrorInfo(const DisplayObject& object) {
    std::string info = fmt::format("name : {}\ntype : {}\nparent : ", object.name(), object.className());
    for (const DisplayObject* parent = object.parent(); parent; parent = parent->parent()) {
        info += "." + parent->name();
    }
    if (const auto* const textField = dynamic_cast<const TextField*>(&object)) {
        info += "\ntextField text: " + textField->text();
    }
    return info;
}

void Stage::onTouches(const std::vector<Ref<Touch>>& touches) {
    std::vector<Ref<Touch>> news;
    std::vector<std::pair<Ref<DisplayObject>, const Touch*>> hovered;
    for (const Ref<Touch>& touch : touches) {
        if (touch->skip) {
            continue;
        }
        news.push_back(touch);
        const bool hovers = touch->phase() == TouchPhase::HOVER;
        if (hovers && touch->target()) {
            hovered.emplace_back(refTo(touch->target()), touch.get());
        }
        const bool looksForTarget = hovers || touch->phase() == TouchPhase::BEGAN;
        if (looksForTarget) {
            _hitPoint = {touch->globalX(), touch->globalY()};
        }
        DisplayObject* const hit = hitTest(_hitPoint, true);
        if (looksForTarget) {
            touch->setTarget(hit);
        }
        if (touch->phase() == TouchPhase::BEGAN) {
            touch->setCancelled(isStrayPress(_hitPoint, hit));
            notePress(_hitPoint, hit, touch->cancelled());
        }
        touch->setCurrentTarget(hit);
    }
    if (news.empty()) {
        return;
    }
    for (const auto& [left, touch] : hovered) {
        if (left.get() != touch->target()) {
            TouchEvent none(TouchEvent::TOUCH);
            left->dispatchEvent(none);
        }
    }
    TouchEvent event(TouchEvent::TOUCH, news);
    for (const Ref<Touch>& touch : news) {
        event.dispatch(touch->bubbleChain());
    }
}

DisplayObject* Stage::hitTest(Point point, bool forTouch) {
    DisplayObject* const hit = BaseLayer::hitTest(point, forTouch);
    if (!availableInflateClickRect || !forTouch || (hit && hit->useHandCursor())) {
        return hit;
    }
    inflateClickRect = true;
    DisplayObject* const wider = BaseLayer::hitTest(point, forTouch);
    inflateClickRect = false;
    return wider;
}

bool Stage::isStrayPress(Point place, const DisplayObject* target) const {
    // A part of the shorter side. When the farm is seen from afar, the buttons over its beds are 0.036 apart.
    constexpr float REACH = 0.03F;
    const float reach = REACH * static_cast<float>(std::min(stageWidth, stageHeight));
    const DisplayObject* const taker = findTouchTaker(target);
    const bool waitsForPause = taker && !taker->takesDoubleClicks;
    return std::ranges::any_of(_lastPresses, [&](const Press& last) {
        const bool broughtUpTaker = !last.isStray && last.taker.lock().get() != taker;
        return (waitsForPause || broughtUpTaker) && isDoubleClick(last.time) && (place - last.place).length() < reach;
    });
}

void Stage::notePress(Point place, const DisplayObject* target, bool isStray) {
    std::erase_if(_lastPresses, [](const Press& last) { return !isDoubleClick(last.time); });
    _lastPresses.push_back({place, timeOfScene(), refTo(findTouchTaker(target)), isStray});
}

void Stage::ascribePress(const DisplayObject& taker) {
    if (!_lastPresses.empty()) {
        _lastPresses.back().taker = refTo(&taker);
    }
}

bool Stage::isElementActive(const DisplayObject* element) const {
    return element && !element->disposed() && element->sceneObject().isActiveInHierarchy();
}

float Stage::dpi() const {
    return engine::Engine::current().screen().dpi();
}

}  // namespace game::display
