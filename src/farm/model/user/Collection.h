#pragma once

#include <set>
#include <string>
#include <vector>

#include "farm/model/config/CollectionData.h"
#include "player/rewards/RewardRequirementCheckParams.h"

namespace game::farm {

/// How far the player is with one collection. Its manager sets the public fields.
///
/// Collections come in families. Completing a level makes the next one the one to gather; the family's highest level
/// can be completed again and again, for a lootbox.
class Collection : public Object {
public:
    using Items = std::vector<player::RewardItem>;

    explicit Collection(const CollectionData& data);

    /// Checks the required items against what the player has, and marks those of which less is missing than at the
    /// last check. Returns whether it has marked any.
    bool update();

    Items allRequirements() const { return _checkParams->allRequirements(); }
    int totalCount() const { return static_cast<int>(allRequirements().size()); }
    /// How many of the item the player has now.
    int getItemTotalCount(const player::RewardItem& item) const { return _checkParams->getTotalAmount(item); }

    // As of the last update().
    const Items& missingItems() const { return _missingItems; }
    int missingCount() const { return static_cast<int>(_missingItems.size()); }
    int getMissingAmount(const player::RewardItem& item) const { return _checkParams->getMissingAmount(item); }
    bool availableComplete() const { return _missingItems.empty(); }

    /// The names of the items that were found since the player last saw the collection.
    const std::set<std::string>& alertItems() const { return _alertItems; }
    void alertShowed() { _alertItems.clear(); }

    /// Whether the museum has no room for another family.
    static bool locked();
    bool checkRequirement() const;

    /// Hands the items in. Does nothing while an earlier call waits for its reply.
    void complete();

    const CollectionData& collectionData;
    /// It is the first level of a family of which nothing is completed.
    bool newCollection = false;
    bool completed = false;
    /// It is completed, and the family's next level isn't.
    bool upgraded = false;
    /// It is completed, and the family's highest level.
    bool maimum = false;
    int maxLevel = 0;
    /// The collection to show for its family; set for one that is new, upgraded or at its maximum.
    Weak<Collection> next;
    /// The lootbox of the last repeated completion.
    Value dropData;

private:
    void completeCollectionCallback(const Value& reply);

    Ref<player::RewardRequirementCheckParams> _checkParams = make<player::RewardRequirementCheckParams>();
    Items _missingItems;
    std::set<std::string> _alertItems;
    bool _isChecked = false;
    bool _lockedClick = false;
};

}  // namespace game::farm
