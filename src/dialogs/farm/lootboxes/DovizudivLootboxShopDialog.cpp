/*
 * Builds a shop of lootbox tiles and lets it give way to the dialog of a bought box. The tiles are
 * made once, from the billing items that exist for the prefix, and are laid out again after each
 * resize. Buying is left to the tiles; the shop merely notices, when it is told to hide, that the
 * reward dialog is on top, and then fades instead of vanishing.
 */
#include "dialogs/farm/lootboxes/DovizudivLootboxShopDialog.h"

#include "dialogs/farm/collections/collectionKeys.h"
#include "display/tree/tweenProperties.h"
#include "farm/field/farmStateDialogs.h"
#include "platform/tween/Tweens.h"
#include "player/billing/BillingItemManager.h"
#include "player/dialogs/openDialog.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/elements/whenClicked.h"

namespace game::dialogs {

const ClassInfo& DovizudivLootboxShopDialog::info() {
    using Self = DovizudivLootboxShopDialog;
    static const ClassInfo info = ClassInfo::of<Self, DialogWindowScenery>("dialogs.DovizudivLootboxShopDialog")
                                      .bind(&Self::_coinsPanel, "PopupCanvas.PanelAddCoins")
                                      .bind(&Self::_runesPanel, "PopupCanvas.PanelRunes");
    return info;
}

void DovizudivLootboxShopDialog::initialize() {
    DovizudivRequiredBaseDialog::initialize();
    translate(TITLE, "title");
    ui::whenClicked(this, getButton("PopupCanvas.PanelRunes.ButtonHint"),
                    [] { player::openDialog(HINT_RUNES_DIALOG, nullptr, {.top = true}); });
    for (const char* const size : {"small", "medium", "big"}) {
        // The prefix "lootbox_" gives "lootbox_small" and so on. A size without a billing item
        // gets no tile, and the others close the gap.
        if (const auto item = player::BillingItemManager::getInstance().getItemById(_itemPrefix + size)) {
            part<DisplayObjectContainer>("ItemsContainer")
                .addChild(_tiles.emplace_back(make<LootboxTile>(item, _translationDomain)));
        }
    }
    setItemsPosition();
}

/// Centres the tiles in a row, or in a tall window in a column.
void DovizudivLootboxShopDialog::setItemsPosition() {
    constexpr float GAP = 12;
    for (size_t i = 0; i < _tiles.size(); ++i) {
        LootboxTile& tile = *_tiles[i];
        tile.onResize();  // it may hear of the window's change only after the dialog
        // Steps from the middle: -1, 0 and 1 for three tiles, -0.5 and 0.5 for two. Half the
        // tile's size is then taken off, since a tile is placed by its corner.
        const float steps = static_cast<float>(i) - static_cast<float>(_tiles.size() - 1) / 2;
        const Rectangle& size = tile.tileBounds;
        tile.setX((isPortraitTemplate() ? 0 : steps * (size.width + GAP)) - size.width / 2);
        tile.setY((isPortraitTemplate() ? steps * (size.height + GAP) : 0) - size.height / 2);
    }
}

void DovizudivLootboxShopDialog::updateVisibility(bool visible) {
    const ui::DialogWindowScenery* const top = _dialogManager ? _dialogManager->currentWindow() : nullptr;
    if (visible || !top || top->name() != farm::LOOTBOX_REWARD_DIALOG.id) {
        // The fade is stopped before the alpha is restored; otherwise it would go on lowering it
        // and hide the shop at its end.
        std::exchange(_tweenHide, {}).kill();
        _hasFaded = false;
        setAlpha(1);
        DovizudivRequiredBaseDialog::updateVisibility(visible);
        return;
    }
    // The blocker goes at once and does not wait for the fade.
    _clickBlocker.updateVisibility(false);
    // Further calls while the reward dialog is on top neither restart the fade nor show the shop
    // again. The flag is reset in the branch above.
    if (!std::exchange(_hasFaded, true)) {
        setVisible(true);  // what the box holds has been found, and its dialog came first
        _tweenHide = tween::to(this, 1.8, {{display::ALPHA, 0}}).onComplete(this, [this] { setVisible(false); });
    }
}

}  // namespace game::dialogs
