#pragma once

#include "ui/templates/UIOrientation.h"

namespace game::ui {

/// The black bars at the top and bottom of the screen while a scripted scene of the farm plays.
class BlackLinesUI : public UIOrientation {
public:
    void construct() override {
        UIOrientation::construct();
        setName("BlackLinesUI");
        setAutoScale(true);
        setAtlases(assets::CoreLoaderBase::UI_ATLAS);
        setTemplates(TemplateVariants::both("MetagameBlackLines", assets::CoreLoaderBase::UI));
    }
};

}  // namespace game::ui
