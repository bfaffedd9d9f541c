/*
 * Reads a template's canvas and layers from JSON, and compares two templates so that a rebuild can
 * keep what they share. The comparison walks both layer trees together, level by level, and sorts
 * paths into those to remove, update and create. Single layers can also be served as templates,
 * parsed on first request and cached.
 */
#include "ui/templates/TemplateData.h"

#include <algorithm>
#include <stdexcept>

namespace game::ui {

namespace {

using Layers = std::span<const TemplateLayer>;

const TemplateLayer* counterpartOf(const TemplateLayer& layer, Layers others) {
    const auto other = std::ranges::find(others, layer.path, &TemplateLayer::path);
    return other != others.end() && other->type == layer.type ? &*other : nullptr;
}

void calcDifference(Layers previous, Layers next, TemplateDifferense& difference) {
    for (const TemplateLayer& layer : previous) {
        if (layer.path) {
            const TemplateLayer* const kept = counterpartOf(layer, next);
            (kept ? difference.layersToUpdate : difference.layersToRemove).insert(*layer.path);
            // Without a counterpart the children are compared with nothing, so their paths are
            // removed too. If "panel" turns from sprite to button, "panel" and "panel.title" are
            // both removed and created.
            calcDifference(layer.layers, kept ? kept->layers : Layers(), difference);
        }
    }
    // Descends only into new layers; the children of kept ones were already compared in the first
    // loop.
    for (const TemplateLayer& layer : next) {
        if (layer.path && !counterpartOf(layer, previous)) {
            difference.layersToCreate.insert(*layer.path);
            calcDifference({}, layer.layers, difference);
        }
    }
}

}  // namespace

TemplateData::TemplateData(std::string name, const Value& json)
    : canvasWidth(static_cast<float>(json["width"].asDouble())),
      canvasHeight(static_cast<float>(json["height"].asDouble())),
      mobileCanvasWidth(static_cast<float>(json["mobileWidth"].asDouble(canvasWidth))),
      mobileCanvasHeight(static_cast<float>(json["mobileHeight"].asDouble(canvasHeight))),
      _name(std::move(name)) {
    if (!json["layers"].isList()) {
        throw std::invalid_argument("The template " + _name + " has no layers");
    }
    for (const Value& layer : json["layers"].items()) {
        // An empty prefix, unlike a missing one, gives named root layers a path.
        layers.emplace_back(layer, "");
    }
}

TemplateDifferense TemplateData::difference(const TemplateData* previous) const {
    TemplateDifferense result;
    calcDifference(previous ? previous->layers : Layers(), layers, result);
    return result;
}

Ref<const TemplateData> TemplateData::childTemplateData(const std::string& layerPath) const {
    // An unknown path leaves a null entry, which is looked up again on the next call.
    Ref<const TemplateData>& child = _childTemplates[layerPath];
    if (const TemplateLayer* const layer = child ? nullptr : getLayer(layerPath, layers)) {
        // Throws for a layer whose JSON has no list of layers, such as a plain text.
        child = std::make_shared<TemplateData>(_name, layer->json);
    }
    return child;
}

}  // namespace game::ui
