#pragma once

#include "ui/elements/UIElement.h"

namespace game::widgets {

class CoinsPanel;
class LifesPanel;
class SaleFlagContainerPanel;

/// The block of the map's menu that holds the lives, the coins and the sale flag.
class ResourcesPanel : public ui::UIElement {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    LifesPanel* lifesPanel() const { return _lifesPanel; }
    CoinsPanel* coinsPanel() const { return _coinsPanel; }

private:
    LifesPanel* _lifesPanel = nullptr;
    CoinsPanel* _coinsPanel = nullptr;
    SaleFlagContainerPanel* _containerSaleFlag = nullptr;
};

}  // namespace game::widgets
