#pragma once

#include <algorithm>

#include "shell/Repository.h"

namespace game::flow {

/// The scale that dialogs and panels have on the present screen: that at which their canvas fits the safe area.
inline float fittedScale() {
    const shell::GameResizer& resizer = *shell::Repository::getInstance()->resizer();
    const Point canvas = resizer.isPortrait() ? Point{860, 1360} : Point{1280, 800};
    return std::min(static_cast<float>(resizer.uiWidth()) / canvas.x,
                    static_cast<float>(resizer.uiHeight()) / canvas.y);
}

}  // namespace game::flow
