#pragma once

#include "platform/base/Value.h"
#include "tools/makeLibraries/screens/Box.h"

namespace game::tools {

/// The JSON of the template that ui::TemplateData reads, for a `screen` or an `item` that is laid out.
///
/// Containers without a name only lay out and leave no layer. A dotted name puts its layer into containers of those
/// names, which are made where they are missing. What the preview is to show goes into "customParams".
Value writeTemplate(const Box& root, const Symbols::Shapes& pictures);

}  // namespace game::tools
