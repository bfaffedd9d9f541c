#pragma once

#include "platform/context/AppContext.h"

namespace game::app {

/// Adds the template engine's members to the application: the fonts, the templates' libraries, the blockers and the
/// dialog manager. The layers and the core loader must be there already.
void installUI(context::AppContext& context);

}  // namespace game::app
