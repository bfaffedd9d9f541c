#pragma once

#include <vector>

#include "dialogs/farm/market/DovizudivUIMarketBlockOrder.h"
#include "dialogs/farm/market/MarketDialogBase.h"
#include "dialogs/farm/market/marketTiles.h"
#include "farm/field/scenes/MarketGuideMessage.h"
#include "services/calls/CoolDownWaitHelper.h"
#include "ui/scroll/UIGridScrollController.h"

namespace game::dialogs {

/// The order board: the player selects an order and sends it, deletes it, or pays to have a deleted one replaced at
/// once. The selection is remembered between openings. While the guiding scene runs, the dialog tells it where to
/// point.
class DovizudivMarketSellDialog : public MarketDialogBase {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    DovizudivMarketSellDialog()
        : MarketDialogBase(ui::TemplateVariants::both("PopupMetagameOrders"), "metagameMarketSellDialog",
                           "MarketSellDialog") {}

    void refresh() override;
    void advanceTime(float time) override;

private:
    using Tile = DovizudivMarketItemSell;

    void initialize() override;
    void completeTweenOpen() override;
    void onTemplateChanged() override;
    void onRewardsLayerComplete() override;

    void uiRefreshTiles();
    Ref<Tile> uiCreateSellTile(int slot, int levelToUnlock);
    bool canSend(const Tile& tile) const;
    void uiUpdateTimerLabels();
    /// Selects the tile and shows its details; without an order in it, the first tile of the board.
    void select(Ref<Tile> tile);
    /// Null past the last slot.
    Ref<Tile> tileOfSlot(int slot) const;
    void onSellTileClicked(int slot);

    /// Null, after a warning in the name of the handler, where no order is selected.
    Tile::Order selectedOrder(std::string_view handler) const;
    void sellPack(const Tile::Order& order);
    void onButtonCancelPackClick();
    void onButtonSpeedUpCanceledPackClick();
    void onMarketManagerSellCompleted();

    void taskPrepareShowFirstSellPack();
    void taskUIAction();
    void tellScene(farm::MarketGuideMessage::Action action, DisplayObject* target);

    ui::UIGridScrollController* _scrollContainerSell = nullptr;
    DovizudivUIMarketBlockOrder* _blockOrder = nullptr;
    DisplayObject* _blockOrderCancel = nullptr;

    std::vector<Ref<Tile>> _sellTiles;        // by slot
    std::vector<Ref<Tile>> _sellTilesSorted;  // as the board shows them
    Ref<Tile> _curSelectedSellTile;
    services::CoolDownWaitHelper _cooldownReadyCheckbox{0.5F};
    int _shownSeconds = -1;

    Tile::Order _sentOrder;
    bool _isSellScenarioStarted = false;
    bool _isSellPackCompleted = false;
};

}  // namespace game::dialogs
