#pragma once

#include <vector>

#include "dialogs/farm/common/DovizudivRequiredBaseDialog.h"
#include "dialogs/farm/lootboxes/LootboxTile.h"
#include "widgets/panels/CoinsPanel.h"
#include "widgets/panels/RunesPanel.h"

namespace game::dialogs {

/// Sells the three lootboxes with collection items, as far as the catalogue has them.
class DovizudivLootboxShopDialog : public DovizudivRequiredBaseDialog {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    DovizudivLootboxShopDialog() : DovizudivLootboxShopDialog("lootboxShopDialog", "lootbox_") {}

    /// Behind the dialog of a box that was just bought, the shop fades out slowly.
    void updateVisibility(bool visible) override;

protected:
    /// The boxes are named by the prefix and "small", "medium" or "big".
    DovizudivLootboxShopDialog(const std::string& domain, std::string itemPrefix)
        : DovizudivRequiredBaseDialog(ui::TemplateVariants::both("PopupLootBoxShop"), domain, "LootboxShopDialog"),
          _translationDomain(domain),
          _itemPrefix(std::move(itemPrefix)) {}

private:
    void initialize() override;
    void onPostResize(int /*width*/, int /*height*/) override { setItemsPosition(); }
    void setItemsPosition();

    widgets::CoinsPanel* _coinsPanel = nullptr;
    widgets::RunesPanel* _runesPanel = nullptr;
    std::string _translationDomain;
    std::string _itemPrefix;
    std::vector<Ref<LootboxTile>> _tiles;
    tween::Tween _tweenHide;
    bool _hasFaded = false;
};

class DovizudivClothesLootboxShopDialog : public DovizudivLootboxShopDialog {
public:
    DovizudivClothesLootboxShopDialog() : DovizudivLootboxShopDialog("clothesLootboxShopDialog", "lootbox_cosmetic_") {}
};

}  // namespace game::dialogs
