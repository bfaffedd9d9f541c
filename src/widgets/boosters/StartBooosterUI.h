#pragma once

#include <vector>

#include "match3/levels/StartBoosterDataSource.h"
#include "platform/base/Hold.h"
#include "widgets/boosters/StartBoosterTile.h"

namespace game::widgets {

/// Lets the player pick start boosters from a dialog's row of tiles. The choice is kept in
/// M3Repository::selectedStartBoosters, where the level finds it. A tap on a booster that the player lacks opens the
/// booster shop, and selects the booster once it is bought.
class StartBooosterUI : public Object {
public:
    using TileChanged = Delegate<void(StartBoosterTile& tile)>;

    /// The tiles are in screen order. construct() throws std::logic_error if the game has more start boosters than
    /// there are tiles. `updateVisible` is called after each change of the selection.
    StartBooosterUI(const std::vector<StartBoosterTile*>& tiles, match3::StartBoosterDataSource levelBoosters,
                    TileChanged updateVisible = {});
    void construct() override;
    void dispose() override;

    /// Shows the current stock on all tiles.
    void update();
    /// Toggles the tile of this booster, if there is one.
    void selectByType(std::string_view boosterName);
    bool isAnyBoosterSelected() const;
    /// Null where no tile has this booster.
    StartBoosterTile* getBoosterTile(std::string_view boosterName) const;

private:
    void onSelectClick(display::Event& event);
    void updateSelect(StartBoosterTile& tile);
    static void updateSelectList(const StartBoosterTile& tile);
    void successBuyHandler(events::Event& event);
    void boosterDialogSuccesBuyHandler(events::Event& event);

    std::vector<Ref<StartBoosterTile>> _tiles;
    match3::StartBoosterDataSource _startBoosters;
    TileChanged _updateVisible;
    /// The tile for which the shop was opened.
    StartBoosterTile* _target = nullptr;
    Hold _hearingPurchases;
    Hold _hearingShop;
};

}  // namespace game::widgets
