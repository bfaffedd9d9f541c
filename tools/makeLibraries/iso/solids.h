// The shapes that have a volume. docs/art.md lists their attributes.
#pragma once

#include <pugixml.hpp>

#include "tools/makeLibraries/iso/IsoPainter.h"

namespace game::tools {

/// <block>: a box, which may taper or carry a roof with a gable. Its shadow on the ground goes to `ground`.
void paintBlock(pugi::xml_node shape, const IsoPainter& painter, const IsoPainter& ground);

/// <round>: a tower, cone, dome or bowl.
void paintRound(pugi::xml_node shape, const IsoPainter& painter, const IsoPainter& ground);

}  // namespace game::tools
