#pragma once

#include "farm/model/config/ContractData.h"
#include "ui/scroll/ScrollableItem.h"

namespace game::farm {

/// A contract in the row of the field panel or the factory panel. It has a picture, grey for a locked contract, only
/// while it is in the row's viewport.
class MetagamePanelFieldScrolIableItem : public ui::ScrollableItem {
public:
    static constexpr float TILE_WIDTH = 100;
    static constexpr float TILE_HEIGHT = 85;

    MetagamePanelFieldScrolIableItem(const ContractData& contract, int level, int farmLevel, bool isInDialog);

    bool isLock() const { return needLevel > 0 || needFarmLevel > 0; }
    void show() override;
    void hide() override;

    const ContractData& contractData;
    /// The level that the building still has to reach, and the one that the farm has to; 0 for none.
    const int needLevel;
    const int needFarmLevel;

private:
    bool _isInDialog;
};

}  // namespace game::farm
