// The dialogs that explain an effect.
#pragma once

#include "dialogs/farm/collections/CollectionDetailsDialog.h"
#include "farm/model/config/BuildingDO.h"

namespace game::dialogs {

/// What a perk does and, for one that the player lacks, which collection grants it.
class DovizudivPerkInfoDialog : public CollectionDetailsDialog {
public:
    DovizudivPerkInfoDialog() : CollectionDetailsDialog("PopupPerkInfo", "PopupPerkInfo", "PerkInfoDialog") {}

private:
    void initialize() override;
};

/// The effect of a building such as the fountain or the scarecrow.
class DovizudivScareFontainDialog : public NoticeDialog {
public:
    DovizudivScareFontainDialog() : NoticeDialog("PopupEffectInfo", "scareFontainDialog") {}

    /// The power in percent, including the levels below; 0 unless the player owns an effect that this level grants.
    static int getEffectPower(const farm::BuildingDO& building);

private:
    void initialize() override;
};

}  // namespace game::dialogs
