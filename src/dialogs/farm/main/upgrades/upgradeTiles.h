// The tiles of a building that has a next level, one for each of its states.
#pragma once

#include <string>
#include <vector>

#include "dialogs/farm/main/MetagameMainBaseTile.h"
#include "dialogs/farm/main/tileParts.h"
#include "farm/field/objects/BuildingBase.h"

namespace game::dialogs {

class MetagameUpgradeBaseTile : public MetagameMainBaseTile {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// The tile for the building's present state.
    static Ref<MetagameUpgradeBaseTile> create(const Ref<farm::BuildingBase>& building);

    void updateView() override;

protected:
    MetagameUpgradeBaseTile(std::string templateName, Ref<farm::BuildingBase> building)
        : MetagameMainBaseTile(std::move(templateName)), _building(std::move(building)) {}

    /// The configuration that the building had when it was listed, and the one after it.
    const farm::BuildingDO& present() const { return _building->infoView(); }
    const farm::BuildingDO& next() const { return present().upgradeDO ? *present().upgradeDO : present(); }

    Ref<farm::BuildingBase> _building;

private:
    display::TextField* _tfName = nullptr;
    widgets::MetagameIconConinater* _containerImage = nullptr;
};

/// Something that an upgrade opens.
struct UpgradeItemData {
    std::string icon;
    std::string text = {};
};

class MetagameUpgradeTile : public MetagameUpgradeBaseTile {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    explicit MetagameUpgradeTile(Ref<farm::BuildingBase> building)
        : MetagameUpgradeBaseTile("ElementBuild", std::move(building)) {}

    void updateView() override;
    /// The products and animals that the level after this one opens.
    static std::vector<UpgradeItemData> getDataList(const farm::BuildingDO& info);

private:
    void updateTilesItems() const;
    void showPrice() const;

    RequirementCoinsTile* _requiredCouns = nullptr;
    RequirementStarsButton* _buttonBuild = nullptr;
    ui::UIButton* _buttonGo = nullptr;
    RequirementCoinsTile* _priceOfGo = nullptr;
};

class MetagameUpgradeProgressTile : public MetagameUpgradeBaseTile {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    explicit MetagameUpgradeProgressTile(Ref<farm::BuildingBase> building)
        : MetagameUpgradeBaseTile("ElementBuildUpgrade", std::move(building)) {}
    void dispose() override;

    void updateView() override;

private:
    void updateTime(bool animate) const;
    void onTick(float milliseconds);
    void onBoosted(events::Event& event);

    BoostButtons* _boost = nullptr;
    JobTimer* _progress = nullptr;
    std::vector<Hold> _listeners;
};

class MetagameUpgradeFinishedTile : public MetagameUpgradeBaseTile {
public:
    explicit MetagameUpgradeFinishedTile(Ref<farm::BuildingBase> building)
        : MetagameUpgradeBaseTile("ElementBuildFinished", std::move(building)) {}

    void updateView() override;
};

class MetagameUpgradeLockedTile : public MetagameUpgradeBaseTile {
public:
    explicit MetagameUpgradeLockedTile(Ref<farm::BuildingBase> building)
        : MetagameUpgradeBaseTile("ElementBuildLocked", std::move(building)) {}

    void updateView() override;

private:
    std::string getLockReason() const;
};

}  // namespace game::dialogs
