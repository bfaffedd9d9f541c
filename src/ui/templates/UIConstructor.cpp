/*
 * Builds a display tree from a template and, on later calls, updates that tree instead of starting
 * over. Objects are kept by layer path in _namedObjects, and _difference decides which of them are
 * removed, kept or created. A build runs in a fixed order: remove, build, bind fields, check
 * required ones, call hooks. Each step relies on the maps that the earlier ones left behind.
 * Positions are worked out from the canvas size, so that has to be updated before anything is
 * placed.
 */
#include "ui/templates/UIConstructor.h"

#include <fmt/format.h>

#include <ranges>
#include <stdexcept>

#include "assets/EmbedManager.h"
#include "display/tree/Sprite.h"
#include "platform/base/Numbers.h"
#include "platform/tween/Tweens.h"
#include "platform/util/Cc.h"
#include "ui/elements/UICheckBox.h"
#include "ui/images/AtlasManager.h"
#include "ui/templates/UITemplateManager.h"
#include "ui/templates/leafLayers.h"

namespace game::ui {

namespace {

constexpr const char* MAPS_DISAGREE = "Never supposed to be here";

/// The error's text is the same for every way in which the maps can disagree, so the log tells which it is.
[[noreturn]] void failOver(const std::string& fault) {
    Cc::errorch("UI", fault);
    throw std::runtime_error(MAPS_DISAGREE);
}

// On a canvas 1000 wide, an offset of -20 gives 980 from the end, 480 from the center and -20 from
// the start.
float anchored(float offset, Anchor anchor, int canvasSide) {
    const float share = anchor == Anchor::Start ? 0.0F : anchor == Anchor::Center ? 0.5F : 1.0F;
    return static_cast<float>(canvasSide) * share + offset;
}

}  // namespace

void UIConstructor::dispose() {
    killOldTimeline();
    // The tweens are looked up by the objects' addresses, so they are stopped while _namedObjects
    // still holds the objects.
    for (const auto& [path, object] : _namedObjects) {
        tween::Tweens::killTweensOf(object.get());
    }
    UIElement::dispose();
}

Ref<const TemplateData> UIConstructor::getTemplateData(std::string_view libName, std::string_view templateName) {
    return UITemplateManager::getInstance().getTemplateData(libName, templateName);
}

void UIConstructor::setAtlases(std::string_view alias) {
    _atlases = AtlasManager::getAtlases(alias);
}

const TemplateLayer* UIConstructor::getLayerTemplate(std::string_view path) const {
    return _currentTemplate ? getLayer(path, _currentTemplate->layers) : nullptr;
}

display::DisplayObject* UIConstructor::namedObject(std::string_view path) const {
    const auto object = _namedObjects.find(path);
    return object == _namedObjects.end() ? nullptr : object->second.get();
}

// Building.

void UIConstructor::buildOrUpdateUI(const Ref<const TemplateData>& data) {
    updateScreenSize();
    // Compares with the outgoing template, so it must run before _currentTemplate is replaced.
    // Removal has to precede building too: if a path is in both sets, its old entry would make
    // emplace() in buildLayers() fail, and the new object would end up among the nameless ones.
    _difference = data->difference(_currentTemplate.get());
    removeDifferentLayers(_difference.layersToRemove);
    _currentTemplate = data;
    buildLayers(data->layers, *this);
    updateInjections();
    checkRequiredBindings();
    callCallCallbacks();
}

void UIConstructor::clean() {
    // Passes every named path as one to remove, so that the bound fields are emptied as well.
    // removeChildren() alone would leave them pointing at removed elements.
    removeDifferentLayers({_namedObjectsOrder.begin(), _namedObjectsOrder.end()});
    removeChildren(0, -1, true);
    _currentTemplate = nullptr;
}

/// Paths without an object are those of shapes, and of the layers that a nested constructor has built.
void UIConstructor::removeDifferentLayers(const TemplateDifferense::Paths& paths) {
    // Nothing identifies a nameless object from one template to the next, so buildLayers() makes
    // these anew on each build and the old ones have to go first.
    for (const Built& object : std::exchange(_nonameObjects, {})) {
        object->removeFromParent(true);
    }
    for (const std::string& path : paths) {
        // The strong reference keeps the object alive until its fields have been emptied.
        if (const Built object = refTo(namedObject(path))) {
            object->removeFromParent(true);
            unbind(path);
        }
    }
    // Erased only after the loop: unbind() finds the owner of a field through this map, and the
    // owner may be among the removed paths itself.
    std::erase_if(_namedObjects, [&](const auto& entry) { return paths.contains(entry.first); });
    std::erase_if(_namedObjectsOrder, [&](const std::string& path) { return paths.contains(path); });
}

void UIConstructor::buildLayers(Layers layers, DisplayObjectContainer& parent) {
    for (const TemplateLayer& layer : layers) {
        if (layer.type == TemplateLayer::Type::Shape) {
            continue;
        }
        // A path that the difference doesn't list for creation must have an object from an earlier
        // build. If it has none, the maps and the template disagree, and the build stops.
        const bool isKept = layer.path && !_difference.layersToCreate.contains(*layer.path);
        const Built existing = isKept ? refTo(namedObject(*layer.path)) : nullptr;
        if (isKept && !existing) {
            failOver(
                fmt::format("{} is to be updated in {}, but was never built", *layer.path, _currentTemplate->name()));
        }
        const Built object = createOrUpdateLayer(existing, layer);
        if (!object) {
            Cc::error("Template layer is null - " + layer.instanceName);
            continue;
        }
        // If a path occurs twice among new layers, the first object keeps the name. The second is
        // still shown, but is tracked as nameless, so that the next build removes it.
        if (!isKept && layer.path && _namedObjects.emplace(*layer.path, object).second) {
            // Children are built inside createOrUpdateLayer(), before their parent gets here. That
            // gives the order in which the hooks are called later.
            _namedObjectsOrder.push_back(*layer.path);
        } else if (!isKept) {
            _nonameObjects.push_back(object);
        }
        parent.addChild(object);
    }
}

// Makes the layer's object or brings the existing one up to date, then applies what all types
// share. Containers recurse through processContainer() into buildLayers(). The result is null if a
// kept object can't be cast to the class that the layer's type wants; buildLayers() then logs the
// layer and goes on.
UIConstructor::Built UIConstructor::createOrUpdateLayer(const Built& existing, const TemplateLayer& layer) {
    using Type = TemplateLayer::Type;
    Built object;
    switch (layer.type) {
        case Type::Sprite:
            object = processContainer(containerFor<DisplayObjectContainer, display::Sprite>(existing, layer), layer);
            break;
        case Type::Button:
            object = processContainer(containerFor<UIButton, UIButton>(existing, layer), layer);
            break;
        case Type::Checkbox:
            object = processContainer(containerFor<UICheckBox, UICheckBox>(existing, layer), layer);
            break;
        case Type::Image:
            object = processImage(existing, layer, textureFor(layer));
            break;
        case Type::Text:
            object = processLabel(existing, layer);
            break;
        case Type::Animation:
            // A kept animation is not created again. With _autoCreateAnimations off, an empty
            // sprite takes its place, so the path can still be found, placed and bound.
            object = existing ? existing : _autoCreateAnimations ? processAnimation(layer) : make<display::Sprite>();
            break;
        case Type::Shape:
            break;
    }
    if (!object) {
        return nullptr;
    }
    // Applies to kept objects too, so an update overwrites a position, rotation, alpha or name
    // that code has changed since the last build.
    updateLayerPositions(*object, layer);
    object->setRotation(layer.rotation);
    object->setAlpha(layer.alpha);
    object->setName(layer.instanceName);
    if (auto* const element = dynamic_cast<UIElement*>(object.get())) {
        // Points into the layers of the template being built. Kept elements need the new address,
        // because the previous template may be freed once _currentTemplate no longer holds it.
        element->templateLayer = &layer;
    }
    if (auto* const button = dynamic_cast<UIButton*>(object.get())) {
        button->updateStates();
    }
    return object;
}

/// The container for a layer: the existing object; else a new one of the first bound class that derives from Wanted;
/// else a Plain.
template <class Wanted, class Plain>
Ref<display::DisplayObjectContainer> UIConstructor::containerFor(const Built& existing,
                                                                 const TemplateLayer& layer) const {
    if (existing) {
        return std::dynamic_pointer_cast<Wanted>(existing);
    }
    // Several fields may share a path. For fields of one owner, those of a derived class come
    // before those of its bases, so the most derived fitting type is built. A created object that
    // doesn't fit is dropped.
    for (const UIConstructorInjectionPoint& point : uiInjector().getInjections(layer.path.value_or(""))) {
        const Ref<Object> created = point.customClass.create ? point.customClass.create() : nullptr;
        if (const auto fitting = std::dynamic_pointer_cast<Wanted>(created)) {
            return fitting;
        }
    }
    return make<Plain>();
}

UIConstructor::Built UIConstructor::processContainer(const Ref<DisplayObjectContainer>& container,
                                                     const TemplateLayer& layer) {
    if (!container) {
        return nullptr;
    }
    container->setScaleX(layer.scaleX);
    container->setScaleY(layer.scaleY);
    auto* const nested = dynamic_cast<UIConstructor*>(container.get());
    // A nested constructor with child layers gets its own part of the template and keeps its own
    // maps. Its whole build runs here, hooks included, before this object binds its own fields.
    // With _disableWarnings set, its children are built from here instead, and their paths enter
    // this object's maps.
    if (nested && !_disableWarnings && !layer.layers.empty()) {
        const Ref<const TemplateData> data = _currentTemplate->childTemplateData(*layer.path);
        if (!data) {
            failOver(fmt::format("{} has children in {}, but no template", *layer.path, _currentTemplate->name()));
        }
        // Tells checkRequiredBindings() of this object to leave the fields below the nested one
        // alone.
        nested->_buildsItsChildren = true;
        nested->setAtlasesArr(_atlases);
        nested->buildOrUpdateUI(data);
    } else {
        buildLayers(layer.layers, *container);
    }
    return container;
}

Ref<display::SceneryTexture> UIConstructor::textureFor(const TemplateLayer& layer) {
    Ref<display::SceneryTexture> texture = _atlases ? _atlases->getTexture(layer.textureName, true) : nullptr;
    // Subclasses are asked only after the atlases have failed. If they have nothing either, the
    // layer is logged and gets the placeholder, so a missing picture doesn't stop the build.
    if (texture || (texture = getExtraTexture(layer.instanceName, layer.textureName))) {
        return texture;
    }
    Cc::errorch("UI", fmt::format("No texture {} in gui atlas", layer.textureName));
    Cc::errorch("UI", "Element path: " + layer.path.value_or("null"));
    return assets::EmbedManager::getMissingTexture();
}

Ref<display::SceneryTexture> UIConstructor::getExtraTexture(const std::string& /*instanceName*/,
                                                            const std::string& /*textureName*/) {
    return nullptr;
}

Ref<display::DisplayObject> UIConstructor::processAnimation(const TemplateLayer& layer) {
    return createAnimation(layer);
}

// Binding.

Object* UIConstructor::ownerOf(const UIConstructorInjectionPoint& point) {
    // An empty path means that the field belongs to this object. Otherwise the result is null if
    // the owner isn't in this object's maps, for example because a nested constructor built it.
    return point.ownerPath.empty() ? this : namedObject(point.ownerPath);
}

void UIConstructor::unbind(const std::string& path) {
    for (const UIConstructorInjectionPoint& point : uiInjector().getInjections(path)) {
        if (Object* const owner = ownerOf(point)) {
            point.binding->set(*owner, nullptr);
        }
    }
}

void UIConstructor::updateInjections() {
    for (const std::string& path : _namedObjectsOrder) {
        // Fields of kept objects are already set, and those of removed ones were emptied by
        // unbind(), so new objects alone need binding.
        if (!_difference.layersToCreate.contains(path)) {
            continue;
        }
        for (const UIConstructorInjectionPoint& point : uiInjector().getInjections(path)) {
            Object* const owner = ownerOf(point);
            if (!owner) {
                throw std::runtime_error(
                    fmt::format("{} (parentPath:{}, path:{})", MAPS_DISAGREE, point.ownerPath, path));
            }
            // set() reports false when the object is not of the field's type, which ends the build
            // before this object's hooks run.
            if (!point.binding->set(*owner, namedObject(path))) {
                throw std::runtime_error(fmt::format("In the template {}, {} is not of the type that {} needs",
                                                     _currentTemplate->name(), path, owner->className()));
            }
        }
    }
}

void UIConstructor::checkRequiredBindings() {
    for (const auto& [path, points] : uiInjector().allInjections()) {
        for (const UIConstructorInjectionPoint& point : points) {
            if (point.binding->need == ClassInfo::Need::Optional || namedObject(path)) {
                continue;
            }
            // A nested constructor that has a template checks its own fields, and nothing below it is in our maps.
            const Object* const owner = ownerOf(point);
            const auto* const nested = owner == this ? nullptr : dynamic_cast<const UIConstructor*>(owner);
            // A missing owner is no error here: it has an injection point of its own, which
            // reports it if it is required. Where _disableWarnings is set, nested constructors
            // were filled from here, so their required fields are checked like those of any other
            // element.
            if (owner && !(nested && (nested->_buildsItsChildren || !_disableWarnings))) {
                throw std::runtime_error(fmt::format("The template {} lacks {}, which {} needs",
                                                     _currentTemplate->name(), path, owner->className()));
            }
        }
    }
}

void UIConstructor::callCallCallbacks() {
    // Runs over a copy, since a hook may build or clean this constructor and so change the list.
    // The reference taken below likewise keeps the element alive through its own hooks.
    for (const std::string& path : std::vector(_namedObjectsOrder)) {
        if (const auto element = refTo(dynamic_cast<UIElement*>(namedObject(path)))) {
            // A nested constructor calls its own onUIInitialized() at the end of its build, so it
            // is left out here. The flag is set before the call, which keeps the hook from running
            // twice if it leads to another build.
            if (!dynamic_cast<UIConstructor*>(element.get()) && !std::exchange(element->_inited, true)) {
                element->onUIInitialized();
            }
            element->onTemplateChanged();
        }
    }
    // Comes after the elements' first hooks and before this object's own, so elements hear of
    // their position once they are initialized, and the screen's hooks find its root layers in
    // place.
    updatePositions(false);
    if (!std::exchange(_inited, true)) {
        onUIInitialized();
    }
    onTemplateChanged();
}

// Placing.

void UIConstructor::setUiScale(double scale) {
    if (std::exchange(_scale, scale) != scale) {
        updateScreenSize();
        updatePositions(false);
    }
}

void UIConstructor::updateScreenSize() {
    const shell::GameResizer& screen = resizer();
    const double scale = _useSafeArea ? _scale : _scale / screen.scaleUI();
    setScale(static_cast<float>(scale));
    // Dividing by the scale gives the size in template units: a safe area 960 wide at scale 0.5
    // makes a canvas of 1920.
    _canvasWidth = toInt((_useSafeArea ? screen.uiWidth() : screen.stageWidth()) / scale);
    _canvasHeight = toInt((_useSafeArea ? screen.uiHeight() : screen.stageHeight()) / scale);
}

/// At every depth an anchor refers to the whole canvas, while the offset is in the parent's coordinates.
void UIConstructor::updateLayerPositions(DisplayObject& object, const TemplateLayer& layer) const {
    object.setX(anchored(layer.x, layer.hAlign, _canvasWidth));
    object.setY(anchored(layer.y, layer.vAlign, _canvasHeight));
}

void UIConstructor::updatePositions(bool allLayers) {
    // The local reference keeps the layers alive during the walk, even if a position hook replaces
    // the template.
    if (const Ref<const TemplateData> data = _currentTemplate) {
        internalUpdatePositions(data->layers, allLayers);
        onPositionUpdated();
    }
}

void UIConstructor::internalUpdatePositions(Layers layers, bool allLayers) {
    for (const TemplateLayer& layer : layers | std::views::reverse) {
        DisplayObject* const object = layer.path ? namedObject(*layer.path) : nullptr;
        // A layer without a named object is skipped together with all below it. Nameless objects
        // therefore stay where the last build put them.
        if (!object) {
            continue;
        }
        updateLayerPositions(*object, layer);
        if (auto* const element = dynamic_cast<UIElement*>(object)) {
            element->onPositionUpdated();
        }
        if (allLayers) {
            internalUpdatePositions(layer.layers, true);
        }
    }
}

}  // namespace game::ui
