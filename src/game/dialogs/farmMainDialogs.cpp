/*
 * Binds the farm's main dialog, the collection dialogs and the perk and effect dialogs to their
 * keys.
 */
#include "dialogs/farm/collections/DovizudivUsePerkDialog.h"
#include "dialogs/farm/collections/collectionDialogs.h"
#include "dialogs/farm/collections/effectDialogs.h"
#include "dialogs/farm/main/DovizudivMetagameMainDialog.h"
#include "game/dialogs/registerDialogs.h"
#include "player/dialogs/rewardDialogs.h"

namespace game::app {

void registerFarmMainDialogs(ui::DialogManager& manager) {
    using namespace dialogs;
    manager.registerDialog<DovizudivMetagameMainDialog>(farm::META_MAIN_DIALOG);

    // Keys without a prefix are found as the classes are, by unqualified lookup helped by the
    // using directive; COLLECTION_COMPLETED_DIALOG is the exception in this group and comes from
    // farm.
    manager.registerDialog<DovizudivCollectionInfoDialog>(COLLECTION_INFO_DIALOG);
    manager.registerDialog<DovizudivCollectionItemInfoDialog>(COLLECTION_ITEM_DIALOG);
    manager.registerDialog<DovizudivCollectionUpgradeDialog>(COLLECTION_UPGRADE_DIALOG);
    manager.registerDialog<DovizudivCollectionMaxLevelDialog>(COLLECTION_MAX_LEVEL_DIALOG);
    manager.registerDialog<DovizudivCollectionCompletedDialog>(farm::COLLECTION_COMPLETED_DIALOG);
    manager.registerDialog<DovizudivHintRunesDialog>(HINT_RUNES_DIALOG);

    manager.registerDialog<DovizudivUsePerkDialog>(player::USE_PERK_DIALOG);
    manager.registerDialog<DovizudivPerkInfoDialog>(PERK_INFO_DIALOG);
    // EFFECT_INFO_DIALOG leads to DovizudivScareFontainDialog, so a search for the key's name will
    // not find the class.
    manager.registerDialog<DovizudivScareFontainDialog>(farm::EFFECT_INFO_DIALOG);
}

}  // namespace game::app
