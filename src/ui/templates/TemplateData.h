#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "ui/templates/TemplateLayer.h"

namespace game::ui {

/// What a rebuild does with each layer that has a path. Layers without one are always built anew.
struct TemplateDifferense {
    using Paths = std::set<std::string, std::less<>>;

    Paths layersToRemove;
    Paths layersToCreate;
    Paths layersToUpdate;
};

/// A parsed template: the size of its design canvas and its layers. All its users share it.
class TemplateData {
public:
    /// Throws std::invalid_argument when the JSON is no template.
    TemplateData(std::string name, const Value& json);

    const std::string& name() const { return _name; }

    /// The changes from the previous template, null for a first build, to this one. A layer that keeps its path but
    /// changes its type is removed and created.
    TemplateDifferense difference(const TemplateData* previous) const;

    /// One layer as a template of its own, whose paths start afresh below it; null where there is no such layer.
    Ref<const TemplateData> childTemplateData(const std::string& layerPath) const;

    float canvasWidth, canvasHeight;
    float mobileCanvasWidth, mobileCanvasHeight;
    std::vector<TemplateLayer> layers;  ///< back to front

private:
    std::string _name;
    mutable std::map<std::string, Ref<const TemplateData>> _childTemplates;  // rows of lists ask again and again
};

}  // namespace game::ui
