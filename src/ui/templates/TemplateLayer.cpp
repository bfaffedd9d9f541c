/*
 * Turns one layer's JSON into a TemplateLayer and, for containers, its children recursively. The
 * order matters: readName first strips the alignment code and sets the path, then the cleaned name
 * helps decide the type, and the type decides which further fields are read. Children build their
 * paths on their parent's. getLayer later finds a layer in the finished tree by its names.
 */
#include "ui/templates/TemplateLayer.h"

#include <algorithm>
#include <stdexcept>

namespace game::ui {

namespace {

using LayerType = TemplateLayer::Type;

/// If a name contains several codes, the first of this list counts.
constexpr std::string_view ALIGN_TYPES[] = {"_TL", "_TC", "_TR", "_CL", "_CC", "_CR",
                                            "_BL", "_BC", "_BR", "_VT", "_VC", "_VB"};

constexpr std::pair<std::string_view, LayerType> LAYER_TYPES[] = {
    {"sprite", LayerType::Sprite}, {"image", LayerType::Image},       {"text", LayerType::Text},
    {"button", LayerType::Button}, {"checkbox", LayerType::Checkbox}, {"animation", LayerType::Animation},
    {"shape", LayerType::Shape},
};

/// Layer types by a part of the name. If several fit, the last one counts.
constexpr std::pair<std::string_view, std::string_view> TYPES_BY_NAME[] = {
    {"button", "button"},     {"Button", "button"},       {"checkbox", "checkbox"},
    {"Checkbox", "checkbox"}, {"animation", "animation"},
};

bool holds(std::string_view text, std::string_view part) {
    return text.find(part) != std::string_view::npos;
}

/// The alignment code in a layer's name; empty if there is none.
std::string_view alignmentCodeIn(std::string_view name) {
    const auto* code = std::ranges::find_if(ALIGN_TYPES, [&](std::string_view each) { return holds(name, each); });
    // The result points into the constant table, not into the name, so it stays valid while
    // readName erases the code from that name.
    return code == std::end(ALIGN_TYPES) ? "" : *code;
}

// Serves both axes: T and L are the start, B and R the end, and C is the middle of either.
Anchor anchorOf(char letter) {
    if (letter == 'C') {
        return Anchor::Center;
    }
    return letter == 'T' || letter == 'L' ? Anchor::Start : Anchor::End;
}

LayerType layerTypeOf(std::string_view type, std::string_view name) {
    // Each match overwrites the one before: a sprite named "button_animation" first becomes a
    // button, then an animation. The search is case-sensitive.
    for (const auto& [word, typeOfWord] : TYPES_BY_NAME) {
        type = holds(name, word) ? typeOfWord : type;
    }
    // Only the resulting word is looked up, so an unknown "type" does no harm when the name
    // decides.
    for (const auto& [typeName, known] : LAYER_TYPES) {
        if (typeName == type) {
            return known;
        }
    }
    throw std::invalid_argument("Bad template layer type: " + std::string(type));
}

// "animation_idle" becomes "idle". If a code is still in the name, everything up to its end goes
// too: "animationBig_TL_idle" also gives "idle".
std::string animationNameOf(std::string_view name) {
    constexpr std::string_view PREFIX = "animation";
    name.remove_prefix(name.starts_with(PREFIX) ? PREFIX.size() : 0);
    if (const std::string_view code = alignmentCodeIn(name); !code.empty()) {
        name.remove_prefix(name.find(code) + code.size());
    }
    return std::string(name.substr(name.starts_with('_') ? 1 : 0));
}

/// Kept far below the range of a float, so that sums and products of a template's numbers stay finite.
float layerNumber(const Value& value, double fallback = 0) {
    constexpr double LIMIT = 1e6;
    return static_cast<float>(std::clamp(value.asDouble(fallback), -LIMIT, LIMIT));
}

}  // namespace

TemplateLayer::TemplateLayer(const Value& layer, const std::optional<std::string>& pathPrefix)
    : x(layerNumber(layer["x"])),
      y(layerNumber(layer["y"])),
      scaleX(layerNumber(layer["scaleX"], 1)),
      scaleY(layerNumber(layer["scaleY"], 1)),
      rotation(layerNumber(layer["rotation"])),
      alpha(layerNumber(layer["alpha"], 1)),
      width(layerNumber(layer["width"])),
      height(layerNumber(layer["height"])),
      visible(layer["visible"].asBool(true)),
      toggleVisiblity(layer.has("visible")),
      customParams(layer["customParams"].asString()),
      tweenParams(layer["tweenParams"]),
      json(layer) {
    // Must run before layerTypeOf, which reads instanceName, and before readChildren, which needs
    // the path. A layer without an instance name keeps an empty name and no path.
    const std::string_view vertAlign = layer.has("instanceName") ? readName(pathPrefix) : "";
    type = layerTypeOf(layer["type"].asString(), instanceName);
    switch (type) {
        case Type::Sprite:
        case Type::Button:
        case Type::Checkbox:
            readChildren();
            break;
        case Type::Image:
            textureName = layer["textureName"].asString();
            if (const Value& grid = layer["scalingGridRect"]; grid.isMap()) {
                scalingGridRect = Rectangle{layerNumber(grid["x"]), layerNumber(grid["y"]), layerNumber(grid["width"]),
                                            layerNumber(grid["height"])};
            }
            break;
        case Type::Text:
            textFormat = TemplateTextFormat(layer);
            // A code in the name wins over the alignment that the text format took from the JSON.
            if (!vertAlign.empty()) {
                textFormat.vertAlign = vertAlign;
            }
            break;
        case Type::Animation:
            animationName = animationNameOf(instanceName);
            break;
        case Type::Shape:
            break;
    }
}

std::string_view TemplateLayer::readName(const std::optional<std::string>& pathPrefix) {
    instanceName = json["instanceName"].asString();
    const std::string_view code = alignmentCodeIn(instanceName);
    // Removes each occurrence of the chosen code, so "Close_TR" becomes "Close"; other codes stay
    // in the name. An empty code must skip the loop, since it would be found at once every time
    // and the loop would never end.
    for (size_t at = 0; !code.empty() && (at = instanceName.find(code, at)) != std::string::npos;) {
        instanceName.erase(at, code.size());
    }
    if (pathPrefix) {
        path = *pathPrefix + instanceName;
    }
    // These codes place a text within its box and leave the layer's own anchors at their defaults.
    if (code.starts_with("_V")) {
        return code == "_VT" ? "top" : code == "_VC" ? "center" : "bottom";
    }
    if (!code.empty()) {
        // The first letter is vertical, the second horizontal: "_TR" gives Start for vAlign and
        // End for hAlign. The Def copies keep this choice when an element changes the anchors.
        vAlignDef = vAlign = anchorOf(code[1]);
        hAlignDef = hAlign = anchorOf(code[2]);
    }
    return "";
}

void TemplateLayer::readChildren() {
    // Below "panel", a child "title" gets the path "panel.title". Below a layer without a path,
    // even named children get none.
    const std::optional<std::string> prefix = path ? std::optional(*path + ".") : std::nullopt;
    for (const Value& child : json["layers"].items()) {
        // The name is known only once the child is built, so an ignored layer must still have a
        // valid type, or the constructor throws.
        if (layers.emplace_back(child, prefix).instanceName == "_ignore") {
            layers.pop_back();
        }
    }
}

const TemplateLayer* getLayer(std::string_view path, std::span<const TemplateLayer> layers) {
    // Without a dot, substr takes the whole path as the name. Otherwise "panel.title" finds
    // "panel" here and searches its children for "title". If siblings share a name, only the first
    // is searched.
    const size_t dot = path.find('.');
    const auto layer = std::ranges::find(layers, path.substr(0, dot), &TemplateLayer::instanceName);
    if (layer == layers.end()) {
        return nullptr;
    }
    // The pointer refers to an element of the given layers, so it is valid only as long as they
    // exist and aren't moved.
    return dot == std::string_view::npos ? &*layer : getLayer(path.substr(dot + 1), layer->layers);
}

}  // namespace game::ui
