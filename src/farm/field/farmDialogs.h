// The keys and parameters of the dialogs that are about an object on the field.
#pragma once

#include <string>

#include "farm/field/objects/BuilderObjectBase.h"
#include "player/tasks/GlobalRequirements.h"
#include "shell/dialogs/DialogKey.h"
#include "shell/dialogs/DialogWindowParams.h"

namespace game::farm {

class MetagameBuildingDialogParams : public shell::DialogWindowParams {
public:
    explicit MetagameBuildingDialogParams(Ref<BuilderObjectBase> object) : build(std::move(object)) {}

    /// An upgrade may replace it while the dialog is open; it is disposed then.
    Ref<BuilderObjectBase> build;
};

class FactoryDialogParams : public MetagameBuildingDialogParams {
public:
    explicit FactoryDialogParams(Ref<BuilderObjectBase> object, std::string product = {})
        : MetagameBuildingDialogParams(std::move(object)), highlightProduct(std::move(product)) {}

    std::string highlightProduct;
};

class MetagameBoostDialogParams : public MetagameBuildingDialogParams {
public:
    MetagameBoostDialogParams(Ref<BuilderObjectBase> object, int contractIndex)
        : MetagameBuildingDialogParams(std::move(object)), index(contractIndex) {}

    /// The contract's place in the factory's queue.
    int index;
};

class MetagameNoBuildingDialogParams : public shell::DialogWindowParams {
public:
    explicit MetagameNoBuildingDialogParams(player::GlobalRequirementItem unmet) : requirement(std::move(unmet)) {}

    player::GlobalRequirementItem requirement;
};

struct MetagameMainTabParams {
    /// The building that the tab should show; may be null.
    const BuildingDO* buildingDO = nullptr;
};

class MetagameMainDialogParams : public shell::DialogWindowParams {
public:
    explicit MetagameMainDialogParams(std::string tabId, MetagameMainTabParams params = {})
        : tab(std::move(tabId)), tabParams(params) {}

    /// Empty for the tab of the tasks.
    std::string tab;
    MetagameMainTabParams tabParams;
};

/// Its parameters may be null.
inline constexpr shell::DialogKey<MetagameMainDialogParams> META_MAIN_DIALOG{"MetaMain"};
inline constexpr shell::DialogKey<MetagameBuildingDialogParams> STORAGE_DIALOG{"PopupMetagameStorage"};
inline constexpr shell::DialogKey<> FARM_LEVEL_DIALOG{"MetaFarmLevel"};
inline constexpr shell::DialogKey<> HINT_STARS_DIALOG{"PopupMetagameHintStars"};
inline constexpr shell::DialogKey<> MARKET_DIALOG{"PopupMetagameMarket"};
inline constexpr shell::DialogKey<> MARKET_SELL_DIALOG{"PopupMetagameMarketSell"};
inline constexpr shell::DialogKey<MetagameBuildingDialogParams> EFFECT_INFO_DIALOG{"PopupEffectInfo"};
inline constexpr shell::DialogKey<FactoryDialogParams> FACTORY_DIALOG{"PopupMetagameFactory"};
inline constexpr shell::DialogKey<FactoryDialogParams> COWSHED_DIALOG{"PopupMetagameCowshed"};
inline constexpr shell::DialogKey<MetagameBuildingDialogParams> WELL_DIALOG{"MetaWell"};
inline constexpr shell::DialogKey<MetagameBuildingDialogParams> BUILD_BUY_DIALOG{"PopupBuildBuy"};
inline constexpr shell::DialogKey<MetagameBuildingDialogParams> BUILD_BOOST_DIALOG{"PopupBuildBoost"};
inline constexpr shell::DialogKey<MetagameBoostDialogParams> BOOST_CONTRACT_DIALOG{"PopupBoostContract"};

}  // namespace game::farm
