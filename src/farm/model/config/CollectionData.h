#pragma once

#include <string>

#include "farm/model/config/EntityParams.h"
#include "farm/model/config/Registry.h"
#include "player/rewards/RewardData.h"
#include "player/tasks/GlobalRequirements.h"

namespace game::farm {

struct FarmEffectDO;

struct CollectionDataParams : EntityParams {
    using EntityParams::EntityParams;

    /// The family of collections, and the level within it.
    const std::string& type() const { return getParam("type").asString(); }
    int level() const { return getParam("level").asInt(); }
    int sort() const { return getParam("sortPriority").asInt(); }
    /// Ids of further translations, for dialogs.
    const std::string& title() const { return getParam("title").asString(); }
    const std::string& description() const { return getParam("description").asString(); }
};

/// A set of items that the player gathers and hands in. The action "create" of its reward lists them; "finish" is what
/// the first completion gives, and "collectionFinish" what each further one gives.
struct CollectionData {
    explicit CollectionData(const Value& data);

    std::string getTitle() const;
    std::string getDescr() const;

    int id = 0;
    std::string name;
    /// Ids of translations.
    std::string title;
    std::string description;
    std::string icon;
    player::GlobalRequirements requirements;
    player::RewardData reward;
    CollectionDataParams params;
};

/// A lookup gives null where there is none.
class ListCollectionsData : public Registry<CollectionData> {
public:
    ListCollectionsData() : Registry(Duplicate::FirstCounts) {}

    /// The first collection whose completion grants the effect.
    const CollectionData* getByEffect(std::string_view effectName) const;
    const CollectionData* getByTypeAndLevel(std::string_view type, int level) const;
    /// The first effect that the collection's completion grants.
    static const FarmEffectDO* getCollectionEffect(const CollectionData& collection);
};

}  // namespace game::farm
