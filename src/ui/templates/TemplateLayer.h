#pragma once

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "platform/geom/Rectangle.h"
#include "ui/templates/TemplateTextFormat.h"

namespace game::ui {

/// The edge of the canvas that a layer's position is counted from: left or top, the middle, right or bottom.
enum class Anchor { Start, Center, End };

/// One layer of a template, as its JSON describes it.
///
/// An instance name says more than the name. It may carry an alignment code ("ButtonClose_TR": anchored top right;
/// "_VT", "_VC", "_VB": where a text stands in its box), and a name with "Button", "Checkbox" or "animation" in it
/// makes the layer one, whatever its "type" says.
struct TemplateLayer {
    enum class Type { Sprite, Image, Text, Button, Checkbox, Animation, Shape };

    /// The prefix is the parent's path with a dot, empty for a root layer, and none below an unnamed layer.
    /// Throws std::invalid_argument for an unknown type.
    TemplateLayer(const Value& layer, const std::optional<std::string>& pathPrefix);

    Type type;
    std::string instanceName;  ///< without its alignment code; empty for an unnamed layer
    /// The instance names from the root down, joined by dots. Only a named layer under named layers has one.
    std::optional<std::string> path;

    float x, y, scaleX, scaleY, rotation, alpha;
    double width, height;
    bool visible;  ///< the constructor doesn't apply it
    bool toggleVisiblity;

    /// Elements may change these anchors, for all users of the template.
    mutable Anchor hAlign = Anchor::Start;
    mutable Anchor vAlign = Anchor::Start;
    /// The anchors that the alignment code gave.
    std::optional<Anchor> hAlignDef, vAlignDef;

    std::vector<TemplateLayer> layers;  ///< back to front
    std::string textureName;
    std::optional<Rectangle> scalingGridRect;
    TemplateTextFormat textFormat;
    std::string animationName;

    std::string customParams;
    Value tweenParams;  ///< for each animation's name, a list of steps
    Value json;

private:
    /// Returns the vertical alignment of a text, where the code gives one.
    std::string_view readName(const std::optional<std::string>& pathPrefix);
    void readChildren();
};

/// The layer at a path of instance names below these layers; null where there is none.
const TemplateLayer* getLayer(std::string_view path, std::span<const TemplateLayer> layers);

}  // namespace game::ui
