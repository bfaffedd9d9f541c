#pragma once

#include <vector>

#include "dialogs/farm/main/MetagameMainBaseTile.h"
#include "farm/model/config/BuildingDO.h"
#include "farm/model/user/Collection.h"

namespace game::dialogs {

/// A collection with the five items that its next completion takes.
class CollectionTile : public MetagameMainBaseTile {
public:
    explicit CollectionTile(Ref<farm::Collection> collection)
        : MetagameMainBaseTile("ElementCollection"), _collection(std::move(collection)) {}
    void dispose() override;

    void updateView() override;
    /// Points at the items that are missing. The arrows are children of `target`, so that the list doesn't clip them.
    void showArrows(DisplayObjectContainer& target);
    void hideArrows();

private:
    struct Arrow {
        Ref<DisplayObject> clip;
        Hold registration;
    };

    /// The level whose items the player gathers.
    farm::Collection& next() const;
    std::string getLabel() const;
    void updateTiles();
    void setSlotContent(UIElement& slot, const player::RewardItem& required, const farm::BuildingDO& item);
    void createClickHandler() const;
    void collectionInfoDialog() const;

    Ref<farm::Collection> _collection;
    std::vector<UIElement*> _missingSlots;
    std::vector<Arrow> _arrows;
};

}  // namespace game::dialogs
