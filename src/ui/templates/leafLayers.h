// The display objects of the layers that have no children. Those that take an existing object update it, and give null
// when it is of another kind.
#pragma once

#include "display/textures/SceneryTexture.h"
#include "display/tree/DisplayObject.h"
#include "ui/templates/TemplateLayer.h"

namespace game::ui {

/// An existing image keeps its texture.
Ref<display::DisplayObject> processImage(const Ref<display::DisplayObject>& existing, const TemplateLayer& layer,
                                         const Ref<display::SceneryTexture>& texture);

Ref<display::DisplayObject> processLabel(const Ref<display::DisplayObject>& existing, const TemplateLayer& layer);

/// A playing clip from the library "common"; an empty container where that has no such armature.
Ref<display::DisplayObject> createAnimation(const TemplateLayer& layer);

}  // namespace game::ui
