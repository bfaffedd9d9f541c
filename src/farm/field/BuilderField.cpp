#include "farm/field/BuilderField.h"

#include <algorithm>
#include <cmath>

#include "assets/DovizudivCoreLoader.h"
#include "display/tree/Scenery.h"
#include "display/tree/TouchEvent.h"
#include "display/tree/TouchPhase.h"
#include "farm/field/BuilderState.h"
#include "farm/field/debug/IsoDebugLayer.h"
#include "farm/field/ground/MetaBackHD.h"
#include "farm/field/objects/MetaCharacter.h"
#include "farm/field/tools/DiderMetaSelectTool.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/roads/Pathfinder.h"
#include "farm/model/user/FarmUser.h"
#include "platform/base/Log.h"
#include "platform/util/Cc.h"
#include "ui/elements/UIButton.h"
#include "ui/input/longestTapSlip.h"

namespace game::farm {

using display::TouchEvent;
using display::TouchPhase;

namespace {

Ref<BuilderObjectBase> asObject(IsoSprite* sprite) {
    return refTo(dynamic_cast<BuilderObjectBase*>(sprite));
}

std::string characterTag(std::string_view name) {
    return std::string("character_").append(name);
}

}  // namespace

BuilderField* BuilderField::instance() {
    return BuilderState::instance() ? BuilderState::instance()->getField() : nullptr;
}

void BuilderField::construct() {
    Sprite::construct();
    setName("BuilderField");
    _back = make<MetaBackHD>(4, 3, assets::DovizudivCoreLoader::META_COMMON);
    addChild(_back);
    _roadsLayer = make<RoadLayer>(this);
    _buildingLayer = make<IsoField>(this);
    _buildLayer = make<IsoField>(this);
    _debugLayer = make<IsoDebugLayer>(*this);
    _fog = make<FogLayer>(FIELD_WIDTH, FIELD_HEIGHT);
    _uiLayer = make<UILayer>();
    for (const Ref<DisplayObject>& layer : std::initializer_list<Ref<DisplayObject>>{
             _roadsLayer, _buildingLayer, _buildLayer, _debugLayer, _fog, _uiLayer}) {
        if (layer != _fog) {
            layer->setX(ISO_POSITION.x);
            layer->setY(ISO_POSITION.y);
        }
        addChild(layer);
    }
    _hearingTouches = display::Scenery::current->stage()->listen(TouchEvent::TOUCH, {this, &BuilderField::onTouch});
    _uiLayer->addEventListener(TouchEvent::TOUCH, {this, &BuilderField::onTouchUI});
    setDefaultTool();
    display::Scenery::current->juggler.add(this);
}

void BuilderField::dispose() {
    _hearingTouches.release();
    leaveJuggler();
    if (const Ref<BaseTool> tool = std::exchange(_currentTool, nullptr)) {
        tool->destroy();
    }
    // The objects are disposed before the field's layers, because they remove their scaffolds and overlays from them.
    for (const Ref<BuilderObjectBase>& object : std::vector(_allObjects)) {
        object->dispose();
    }
    _allObjects.clear();
    Sprite::dispose();
}

void BuilderField::announce(const char* type, BuilderObjectBase* object) const {
    _events->dispatchEvent(FarmGameEvent(type, object ? Value(refTo(object)) : Value()));
}

void BuilderField::setScroll(const Ref<ui::UIScrollController>& scroll) {
    _back->setScroll(scroll);
    _uiLayer->setUIScrollZoomController(scroll);
}

void BuilderField::initComplete() {
    _initialized = true;
    announce(FarmGameEvent::INIT_COMPLETE);
}

void BuilderField::showUI() {
    Cc::log("showUI uiLayer");
    _uiLayer->showAllUIElements();
}

void BuilderField::hideUI() {
    Cc::log("hideUI uiLayer");
    _uiLayer->hideAllUIElements();
}

void BuilderField::setDebugOverlays(DebugOverlays overlays) {
    _debugOverlays = overlays;
    for (const Ref<BuilderObjectBase>& object : _allObjects) {
        if (auto* const building = dynamic_cast<BuildingBase*>(object.get())) {
            building->setDebugOverlays(overlays);
        }
    }
}

// Objects.

IsoField& BuilderField::layerFor(const BuilderObjectBase& object) const {
    return object.getLayer() == IsoSprite::Layer::Roads ? *_roadsLayer : *_buildingLayer;
}

void BuilderField::addObject(const Ref<BuilderObjectBase>& object) {
    if (getObjectById(object->id())) {
        throw std::logic_error("Double adding of same object");
    }
    layerFor(*object).addIsoSprite(object);
    _allObjects.push_back(object);
    if (auto* const building = dynamic_cast<BuildingBase*>(object.get())) {
        building->setDebugOverlays(_debugOverlays);
    }
    announce(FarmGameEvent::BLD_ADDED, object.get());
}

void BuilderField::removeObject(BuilderObjectBase& object) {
    const Ref<BuilderObjectBase> keptAlive = refTo(&object);
    if (std::erase(_allObjects, keptAlive) > 0) {
        layerFor(object).removeIsoSprite(object);
        announce(FarmGameEvent::BLD_REMOVED, &object);
    }
}

void BuilderField::clearField() {
    setDefaultTool();
    while (!_allObjects.empty()) {
        removeObject(*_allObjects.front());
    }
}

Ref<BuilderObjectBase> BuilderField::getObjectById(const FarmBuildingID& id) const {
    return getObject([&](const BuilderObjectBase& object) { return &object.id() == &id; });
}

Ref<BuilderObjectBase> BuilderField::getObject(const IFieldObjectSelector& selector) const {
    const auto found = std::ranges::find_if(_allObjects, [&](const auto& object) { return selector(*object); });
    return found != _allObjects.end() ? *found : nullptr;
}

std::vector<Ref<BuilderObjectBase>> BuilderField::selectObjects(const IFieldObjectSelector& selector) const {
    std::vector<Ref<BuilderObjectBase>> selected;
    std::ranges::copy_if(_allObjects, std::back_inserter(selected),
                         [&](const auto& object) { return selector(*object); });
    return selected;
}

Ref<BuilderObjectBase> BuilderField::getObjectAt(Point iso) const {
    IsoSprite* const standing = _buildingLayer->getObject(iso);
    return asObject(standing ? standing : _roadsLayer->getObject(iso));
}

Ref<BuilderObjectBase> BuilderField::getObjectAtClick(Point iso) const {
    IsoSprite* const standing = _buildingLayer->getObjectClick(iso);
    return asObject(standing ? standing : _roadsLayer->getObjectClick(iso));
}

bool BuilderField::canPlaceObject(const BuilderObjectBase& object) const {
    for (float x = std::ceil(object.isoX); x < std::ceil(object.isoX + object.isoWidth); ++x) {
        for (float y = std::ceil(object.isoY); y < std::ceil(object.isoY + object.isoLength); ++y) {
            if (getObjectAt({x, y})) {
                return false;
            }
        }
    }
    return true;
}

void BuilderField::advanceTime(float time) {
    constexpr float TICK_SECONDS = 0.5F;
    _timer += time;
    if (_timer >= TICK_SECONDS) {
        tick();
    }
}

void BuilderField::tick() {
    _timer = 0;
    // The loop goes by index, because a tick may add or remove pieces of a scaffold.
    for (size_t i = 0, count = _allObjects.size(); i < std::min(count, _allObjects.size()); ++i) {
        const Ref<BuilderObjectBase> object = _allObjects[i];
        object->tick();
    }
}

// Places.

bool BuilderField::isRevealed(Point local) {
    return FarmUser::instance().zonesManager().isRevealed(ISO_POSITION + local);
}

Point BuilderField::getCenterIsoPoint() const {
    const display::Stage& screen = *display::Scenery::current->stage();
    const Point middle{static_cast<float>(screen.stageWidth) / 2, static_cast<float>(screen.stageHeight) / 2};
    return IsoField::localToIso(_buildingLayer->globalToLocal(middle));
}

// Tools and touches.

void BuilderField::setTool(Ref<BaseTool> tool) {
    if (disposed()) {
        return;
    }
    if (const Ref<BaseTool> old = std::exchange(_currentTool, nullptr)) {
        old->destroy();
    }
    _currentTool = tool;
    tool->init(*this);
}

void BuilderField::setDefaultTool() {
    setTool(make<DiderMetaSelectTool>());
}

Hold BuilderField::disableTouchField() {
    Cc::log("disableToouchField");
    return _touchLock.take(Delegate<void()>::closure(this, [] { Cc::log("enableToouchField"); }));
}

Hold BuilderField::giveTapsTo(const Ref<BuildingBase>& building) {
    const auto give = [this](const Ref<BuildingBase>& taker) {
        _tapTaker = taker;
        _uiLayer->setOnlyTouchable(taker);
    };
    give(building);
    return Hold(this, [give] { give(nullptr); });
}

Ref<BuilderObjectBase> BuilderField::getObjectForTap(Point iso) const {
    const Ref<BuilderObjectBase> taker = ifOnField(_tapTaker.lock());
    return taker ? taker : getObjectAtClick(iso);
}

void BuilderField::onTouch(TouchEvent& event) {
    const Ref<BaseTool> tool = _currentTool;
    if (!tool || _touchLock.isHeld()) {
        return;
    }
    const DisplayObject* const area = tool->isGlobal() ? static_cast<DisplayObject*>(stage()) : this;
    const display::Touch* const touch = event.getTouch(area);
    if (!touch || !tool->checkTouch(*touch)) {
        tool->processTouchOutsude();
        return;
    }
    const Point onScreen{touch->globalX(), touch->globalY()};
    const Point local = touch->getLocation(_buildingLayer.get());
    if (touch->phase() == TouchPhase::BEGAN) {
        _startTouchPoint = onScreen;
        tool->processTouchBegan(local);
        announce(FarmGameEvent::REMOVE_GLOW);
    } else if (touch->phase() == TouchPhase::ENDED) {
        const bool isTap = (onScreen - _startTouchPoint).length() < ui::longestTapSlip();
        const bool isStray = isTap && touch->cancelled();
        if (!isStray || !tool->isTakenByTap()) {
            tool->processTouchEnded(local);
        }
        const BuilderState* const state = BuilderState::instance();
        if (isTap && !isStray && !(state && state->scroll().isDragged())) {
            tool->processClick(local);
        }
    } else if (touch->phase() == TouchPhase::HOVER) {
        tool->processTouchHover(local);
    } else if (touch->phase() == TouchPhase::MOVED) {
        tool->processTouchMove(local);
    }
    if (!tool->canDrag()) {
        event.stopImmediatePropagation();
    }
}

void BuilderField::onTouchUI(TouchEvent& event) {
    const Ref<BaseTool> tool = _currentTool;
    const display::Touch* const touch = event.getTouch(_uiLayer.get(), TouchPhase::ENDED);
    if (!tool || !touch) {
        return;
    }
    tool->processTouchEnded(touch->getLocation(_buildingLayer.get()));
    DisplayObject* element = touch->target();
    for (; element && !_uiLayer->containsElement(*element); element = element->parent()) {
        if (dynamic_cast<const ui::UIButton*>(element)) {
            return;
        }
    }
    if (element && !dynamic_cast<const ui::UIButton*>(element)) {
        tool->processClickUI(*element);
    }
}

// The selection.

Ref<BuilderObjectBase> BuilderField::ifOnField(const Weak<BuilderObjectBase>& object) {
    const Ref<BuilderObjectBase> alive = object.lock();
    return alive && alive->parent() ? alive : nullptr;
}

void BuilderField::setSelected(const Ref<BuilderObjectBase>& object) {
    if (object && object == lastSelectedObject()) {
        return;
    }
    announce(FarmGameEvent::FIELD_MENU_HIDE, object.get());
    announce(FarmGameEvent::HARVEST_MENU_HIDE, object.get());
    setLastSelectedObject(object);
}

void BuilderField::setLastSelectedObject(const Ref<BuilderObjectBase>& object) {
    if (const Ref<BuilderObjectBase> previous = lastSelectedObject()) {
        previous->onClickedOutside();
    }
    _lastSelected = object;
}

void BuilderField::setLastHighlightedObject(const Ref<BuilderObjectBase>& object) {
    if (const Ref<BuilderObjectBase> previous = _lastHighlighted.lock(); previous && previous != object) {
        previous->removeHighlight();
    }
    _lastHighlighted = object;
}

// Characters.

Ref<MetaCharacter> BuilderField::getCharacter(std::string_view name) const {
    const Ref<MetaCharacter> named = getObjectAs<MetaCharacter>(TagSelector{characterTag(name)});
    return named ? named : getObjectAs<MetaCharacter>(TagSelector{"character"});
}

Ref<MetaCharacter> BuilderField::getOrCreateCharacter(std::string_view name) {
    if (const Ref<MetaCharacter> present = getCharacter(name)) {
        return present;
    }
    const EntityDOManager& configurations = FarmGameConfig::instance().buildingInfo;
    const BuildingDO* info = configurations.getByName(characterTag(name));
    info = info ? info : configurations.getByName("character");
    const auto character =
        info ? std::dynamic_pointer_cast<MetaCharacter>(_state.factory().createFakeObject(*info)) : nullptr;
    if (character) {
        character->clickable = false;
        addObject(character);
    }
    return character;
}

Ref<MetaCharacter> BuilderField::moveCharacter(Ref<MetaCharacter> character, Point iso, MoveCharacterOptions options) {
    character = character ? character : getOrCreateCharacter(DEFAULT_CHARACTER);
    const RoadCell* const end = _roadsLayer->getRoadCell(iso);
    if (!character || !end || !isRevealedIso({end->x, end->y})) {
        return nullptr;
    }
    if (options.isTeleport) {
        character->jumpTo(iso.x, iso.y, character->isoZ);
    } else if (!options.checkRadius || character->inRadius(*end)) {
        const RoadCell& start = *_roadsLayer->getRoadCell({character->isoX, character->isoY});
        character->initMove(Pathfinder::getPath(start, *end).value_or(std::vector<const RoadCell*>()),
                            options.immidiately);
    }
    return character;
}

}  // namespace game::farm
