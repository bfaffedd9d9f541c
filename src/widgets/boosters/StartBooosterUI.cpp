/*
 * Connects a row of tiles with the selection stored in M3Repository. construct() gives each
 * configured booster a tile and must run before the other methods are of use, as it also starts
 * the listening. A tap then either toggles the tile through updateSelect() or, with no stock,
 * opens the shop and remembers the tile in _target until the matching purchase is reported.
 * dispose() ends both subscriptions.
 */
#include "widgets/boosters/StartBooosterUI.h"

#include <algorithm>
#include <stdexcept>

#include "match3/boosters/BoosterNames.h"
#include "player/M3Repository.h"
#include "player/UIEvent.h"
#include "player/billing/BillingApi.h"
#include "player/dialogs/openDialog.h"
#include "player/dialogs/rewardDialogs.h"

namespace game::widgets {

using player::M3Repository;

StartBooosterUI::StartBooosterUI(const std::vector<StartBoosterTile*>& tiles,
                                 match3::StartBoosterDataSource levelBoosters, TileChanged updateVisible)
    : _startBoosters(std::move(levelBoosters)), _updateVisible(std::move(updateVisible)) {
    for (StartBoosterTile* const tile : tiles) {
        // The raw pointers become references here, so the tiles stay alive as long as this object
        // holds them.
        _tiles.push_back(refTo(tile));
    }
}

void StartBooosterUI::construct() {
    M3Repository& repository = M3Repository::getInstance();
    const match3::StartBoosterDataSource configured = match3::StartBoosterDataSource::usual();
    size_t used = 0;
    for (const std::string_view name : match3::BoosterNames::START_BOOSTERS_LIST) {
        // A skipped booster uses up no tile. If the second of three names isn't configured, the
        // first gets tile 0 and the third tile 1.
        if (!configured.getData(name)) {
            continue;
        }
        if (used == _tiles.size()) {
            throw std::logic_error("the dialog has fewer tiles than there are start boosters");
        }
        StartBoosterTile& tile = *_tiles[used++];
        tile.updateData(name, repository.selectedStartBoosters.contains(std::string(name)),
                        _startBoosters.getData(name));
        tile.takesDoubleClicks = false;
        tile.addEventListener(display::Event::TRIGGERED, {this, &StartBooosterUI::onSelectClick});
        // The tile may have turned down an earlier selection, for instance because the stock has
        // run out. Writing its state back removes such a booster from the repository too.
        updateSelectList(tile);
    }
    _hearingPurchases = repository.eventDispatcher().listen(player::BillingApi::BILLING_SERVER,
                                                            {this, &StartBooosterUI::successBuyHandler});
}

void StartBooosterUI::dispose() {
    _hearingPurchases.release();
    _hearingShop.release();
}

void StartBooosterUI::update() {
    for (const Ref<StartBoosterTile>& tile : _tiles) {
        tile->updateView();
    }
}

void StartBooosterUI::selectByType(std::string_view boosterName) {
    // This toggles, so a second call with the same name clears the selection. The stock isn't
    // looked at here, unlike in onSelectClick().
    if (StartBoosterTile* const tile = getBoosterTile(boosterName)) {
        updateSelect(*tile);
    }
}

bool StartBooosterUI::isAnyBoosterSelected() const {
    return std::ranges::any_of(_tiles, &StartBoosterTile::selected);
}

StartBoosterTile* StartBooosterUI::getBoosterTile(std::string_view boosterName) const {
    const auto found = std::ranges::find(_tiles, boosterName, &StartBoosterTile::booster);
    return found == _tiles.end() ? nullptr : found->get();
}

void StartBooosterUI::onSelectClick(display::Event& event) {
    auto& tile = dynamic_cast<StartBoosterTile&>(*event.target());
    if (tile.getCount() != 0) {
        updateSelect(tile);
        return;
    }
    // A tap on another tile without stock replaces the target, so a purchase selects only the tile
    // tapped last.
    _target = &tile;
    player::openDialog(player::BOOSTER_SHOP_DIALOG, make<player::BoosterBuyWindowParams>(tile.booster()),
                       {.top = true});
    _hearingShop = M3Repository::getInstance().eventDispatcher().listen(
        player::UIEvent::BOOSTER_DIALOG_SUCCESS_BUY, {this, &StartBooosterUI::boosterDialogSuccesBuyHandler});
}

void StartBooosterUI::updateSelect(StartBoosterTile& tile) {
    // The order matters: updateSelectList() reads the tile's new state, and the callback then
    // finds both the tile and the repository up to date.
    tile.selectedChange();
    updateSelectList(tile);
    _updateVisible(tile);
}

void StartBooosterUI::updateSelectList(const StartBoosterTile& tile) {
    auto& selection = M3Repository::getInstance().selectedStartBoosters;
    if (tile.selected()) {
        selection[tile.booster()] = true;
    } else {
        // The entry is erased rather than set to false, because construct() takes the mere
        // presence of a name as selected.
        selection.erase(tile.booster());
    }
}

void StartBooosterUI::successBuyHandler(events::Event& /*event*/) {
    update();
}

void StartBooosterUI::boosterDialogSuccesBuyHandler(events::Event& event) {
    // Buying some other booster leaves the target in place and the listening on.
    if (!_target || event.data().toText() != _target->booster()) {
        return;
    }
    _hearingShop.release();
    // The target is cleared before the toggle, so a further event finds nothing to do.
    // updateSelect() would deselect a tile that is already selected, hence the check.
    if (StartBoosterTile& tile = *std::exchange(_target, nullptr); !tile.selected()) {
        updateSelect(tile);
    }
}

}  // namespace game::widgets
