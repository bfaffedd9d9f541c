// Tests by which BuilderField::getObject() and selectObjects() find objects. A lambda serves as well.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "farm/field/objects/BuilderObjectBase.h"

namespace game::farm {

using IFieldObjectSelector = std::function<bool(const BuilderObjectBase&)>;

struct NameSelector {
    std::string_view name;
    bool operator()(const BuilderObjectBase& object) const { return object.info().name == name; }
};

struct TagSelector {
    std::string_view tag;
    bool operator()(const BuilderObjectBase& object) const { return object.info().tag == tag; }
};

struct ArrayOfDOSelector {
    std::vector<const BuildingDO*> buildDOs;
    bool operator()(const BuilderObjectBase& object) const;
};

/// The main house when its first upgrade waits to be finished.
struct BuildingArrowSelector {
    bool operator()(const BuilderObjectBase& object) const;
};

struct BuildingCanUpgradeSelector {
    bool operator()(const BuilderObjectBase& object) const { return object.canUpgrade(); }
};

struct BuildingFinishedSelector {
    bool isOnlyDecor = false;
    bool operator()(const BuilderObjectBase& object) const {
        return object.isJobFinished() && (!isOnlyDecor || object.isDecor());
    }
};

/// The pieces of scenery that belong to a building, without the building itself.
struct BuildingWithAllFakeGroupSelector {
    const BuildingDO& buildInfo;
    bool operator()(const BuilderObjectBase& object) const;
};

/// A factory whose first contract waits to be collected.
struct BuildingWithProducedProduct {
    bool operator()(const BuilderObjectBase& object) const;
};

/// A factory that is making the product or, with `finished`, has it ready.
struct FactoryActiveContractSelector {
    std::string_view productName;
    bool finished = false;
    bool operator()(const BuilderObjectBase& object) const;
};

/// A factory that can make the product; with `checkUpgrades` at its last level, with `checkBusy` only an empty one.
struct FactoryByProductSelector {
    std::string_view productName;
    bool checkUpgrades = false;
    bool checkBusy = false;
    bool operator()(const BuilderObjectBase& object) const;
};

/// A building that has a next level and is no construction site.
struct NotConstructSelector {
    bool operator()(const BuilderObjectBase& object) const {
        return object.info().upgradeDO && !object.info().construct();
    }
};

/// A blocker whose footprint, with its edges, contains the iso point.
struct PathBlockerSelector {
    Point cell;
    bool operator()(const BuilderObjectBase& object) const;
};

}  // namespace game::farm
