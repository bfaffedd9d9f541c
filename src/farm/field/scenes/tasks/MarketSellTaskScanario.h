#pragma once

#include "farm/field/scenes/MarketGuideMessage.h"
#include "farm/field/scenes/tasks/taskScenes.h"

namespace game::shell {
class DialogEvent;
}

namespace game::farm {

/// Guides the player through an order: it points at the board, and then, in the dialog of orders, at whatever that
/// names in its MarketGuideMessages. It ends with that dialog, or when another one opens.
class MarketSellTaskScanario : public TaskScene {
public:
    void start() override;
    void abort() override;

private:
    void onScrollComplete(bool hasArrived) override;
    void onDialogOpened(const shell::DialogEvent& event);
    void onGuideMessage(const MarketGuideMessage& message);
    void removeAnimatedArrow();

    Ref<BuildingBase> _board;
    std::vector<Hold> _whileScrolling;
    bool _isInDialog = false;
    Ref<display::DisplayObject> _arrow;
    Hold _arrowShown;
};

}  // namespace game::farm
