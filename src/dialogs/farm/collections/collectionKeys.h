// The keys and parameters of the dialogs about collections and their perks.
#pragma once

#include "farm/field/farmStateDialogs.h"
#include "farm/model/user/FarmEffectsManager.h"

namespace game::dialogs {

class EffectDialogParams : public shell::DialogWindowParams {
public:
    EffectDialogParams(Ref<farm::FarmEffectInfo> owned, const farm::FarmEffectDO& config,
                       const farm::CollectionData* grantedBy)
        : effect(std::move(owned)), effectData(config), collection(grantedBy) {}

    /// Null unless the player owns the perk.
    Ref<farm::FarmEffectInfo> effect;
    const farm::FarmEffectDO& effectData;
    /// Null for a perk that no collection grants.
    const farm::CollectionData* collection;
};

inline constexpr shell::DialogKey<farm::CollectionDialogParams> COLLECTION_INFO_DIALOG{"PopupCollectionInfo"};
/// Its collection may be null.
inline constexpr shell::DialogKey<farm::CollectionDialogParams> COLLECTION_ITEM_DIALOG{"PopupCollectionItem"};
inline constexpr shell::DialogKey<farm::CollectionDialogParams> COLLECTION_UPGRADE_DIALOG{"PopupCollectionUpgrade"};
inline constexpr shell::DialogKey<farm::CollectionDialogParams> COLLECTION_MAX_LEVEL_DIALOG{"PopupCollectionMaxLevel"};
inline constexpr shell::DialogKey<> HINT_RUNES_DIALOG{"PopupHintRunes"};
inline constexpr shell::DialogKey<EffectDialogParams> PERK_INFO_DIALOG{"PopupPerkInfo"};

}  // namespace game::dialogs
