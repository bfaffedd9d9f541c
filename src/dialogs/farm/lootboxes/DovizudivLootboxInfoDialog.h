/*
 * Declares the popup with a lootbox's contents together with its key and its parameters. The key
 * ties the dialog's id to the parameter type, so that whoever opens the dialog hands over the
 * billing item that initialize() reads.
 */
#pragma once

#include <string>
#include <vector>

#include "dialogs/farm/common/DovizudivRequiredBaseDialog.h"
#include "dialogs/farm/lootboxes/lootboxContents.h"
#include "player/billing/BillingItem.h"
#include "shell/dialogs/DialogKey.h"
#include "shell/dialogs/DialogWindowParams.h"

namespace game::dialogs {

class LootboxInfoDialogParams : public shell::DialogWindowParams {
public:
    explicit LootboxInfoDialogParams(Ref<player::BillingItem> lootbox) : billingItem(std::move(lootbox)) {}

    // Must not be null: initialize() dereferences it without a check.
    Ref<player::BillingItem> billingItem;
};

inline constexpr shell::DialogKey<LootboxInfoDialogParams> LOOTBOX_INFO_DIALOG{"PopupLootboxInfo"};

/// Shows what a lootbox always gives, and the chances of the rest.
class DovizudivLootboxInfoDialog : public DovizudivRequiredBaseDialog {
public:
    DovizudivLootboxInfoDialog()
        : DovizudivRequiredBaseDialog("PopupLootboxInfo", "lootboxInfoDialog", "LootboxInfoDialog") {}

private:
    void initialize() override;
    void onPostResize(int /*width*/, int /*height*/) override { alignBlocks(); }
    void setupBlock(int number, const std::vector<LootbofDropInfo>& items, std::string_view type);
    void showLootbox(const std::string& name);
    void alignBlocks();

    // Not owned. setupBlock() appends the blocks that have items, from top to bottom, and
    // alignBlocks() relies on that order.
    std::vector<DisplayObject*> _shownBlocks;
};

}  // namespace game::dialogs
