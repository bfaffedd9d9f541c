#pragma once

#include <array>
#include <span>

#include "farm/field/overlays/MapButtonUI.h"
#include "farm/model/user/FarmBuilding.h"
#include "widgets/farm/MetagameIconConinater.h"

namespace game::farm {

/// A heap of the products that a factory has ready: a place for each of its first six contracts.
class MapCollectUI : public MapButtonUI {
public:
    MapCollectUI() : MapButtonUI("ItemCollectProductions") {}
    void construct() override;

    void updateContracts(std::span<const Contract* const> contracts);
    /// The first product that is shown; null without one.
    DisplayObject* getCollectBoundsObject() const;

private:
    struct Place {
        widgets::MetagameIconConinater* icon = nullptr;
        const ContractData* shown = nullptr;
    };

    void addGlow() const;

    std::array<Place, 6> _places;
};

}  // namespace game::farm
