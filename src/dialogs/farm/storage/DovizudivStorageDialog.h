#pragma once

#include <map>
#include <optional>
#include <vector>

#include "dialogs/farm/common/DovizudivRequiredBaseDialog.h"
#include "dialogs/farm/storage/DovizudivStorageItem.h"
#include "dialogs/farm/storage/DovizudivStorageTooltip.h"
#include "dialogs/farm/storage/StorageProgress.h"
#include "ui/scroll/UIGridScrollController.h"

namespace game::dialogs {

/// The barn: its resources in a grid, each with a tooltip from which it can be sold, and the way to its upgrade.
class DovizudivStorageDialog : public DovizudivRequiredBaseDialog {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    DovizudivStorageDialog()
        : DovizudivRequiredBaseDialog(ui::TemplateVariants::both("PopupMetagameStorage"), "metagameStorageDialog",
                                      "StorageDialog") {}

    void refresh() override;
    void close() override;
    /// The button at which the tutorial's arrow points.
    ui::UIButton* getButtonUpgrade() const { return getButton("PopupCanvas.ButtonUpgrade"); }

private:
    using Tile = DovizudivStorageItem;

    /// A sale that is under way, from the tap on "sell" until the money has landed. Meanwhile the grid stays as it was.
    struct Sale {
        int price;
        Hold waitScreen;
        bool isPaid = false;
    };

    void initialize() override;
    void onPostResize(int width, int height) override;
    void onDesrtoying() override;
    void onStorageChanged(events::Event& event);
    void onBuyPlacesClick();

    static int columns() { return isPortrait() ? 3 : 5; }
    void uiRefillInventoryContent();
    void updateEmptyTiles(int entries);

    void showToolTip(Tile& tile);
    void removeTooltip();
    void onTouchOfDialog(display::TouchEvent& event);

    void sell(display::Event& event);
    void onSellCompleted(events::Event& event);
    void giveUpSale();
    void endSale();

    StorageProgress* _storageProgress = nullptr;
    ui::UIGridScrollController* _containerItems = nullptr;
    std::map<std::string, Ref<Tile>> _inventoryTiles;
    std::vector<Ref<Tile>> _inventoryTilesEmpty;
    Ref<DovizudivStorageTooltip> _tooltip;
    std::optional<Sale> _sale;
    std::vector<Hold> _listeners;
};

}  // namespace game::dialogs
