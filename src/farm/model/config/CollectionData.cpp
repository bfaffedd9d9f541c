/*
 * Builds a collection from its JSON record and finds collections by what completing them grants or
 * by type and level. The step from a collection to its effect goes through the effects list of
 * FarmGameConfig, so it needs a configuration that has been parsed to the end.
 */
#include "farm/model/config/CollectionData.h"

#include "farm/model/config/FarmGameConfig.h"
#include "services/text/T.h"

namespace game::farm {

using player::RewardAction;
using services::T;

CollectionData::CollectionData(const Value& data)
    : id(data["id"].asInt()),
      name(textOf(data["name"])),
      title(data["title"].asString()),
      description(data["description"].asString()),
      icon(data["icon"].asString()),
      requirements(player::listEntry(data, "requirements")),
      reward(player::mapEntry(data, "reward")),
      params(player::mapEntry(data, "params")) {}

std::string CollectionData::getTitle() const {
    // The level goes in as the title's parameter, so one translation can serve all levels of a
    // type.
    return T::text(title, T::Params{std::to_string(params.level())});
}

std::string CollectionData::getDescr() const {
    return T::text(description);
}

const CollectionData* ListCollectionsData::getByEffect(std::string_view effectName) const {
    return findFirst(
        [&](const CollectionData& each) { return each.reward.getCount(RewardAction::FINISH, effectName) > 0; });
}

const CollectionData* ListCollectionsData::getByTypeAndLevel(std::string_view type, int level) const {
    return findFirst(
        [&](const CollectionData& each) { return each.params.type() == type && each.params.level() == level; });
}

const FarmEffectDO* ListCollectionsData::getCollectionEffect(const CollectionData& collection) {
    for (const player::RewardItem& item : collection.reward.items(RewardAction::FINISH)) {
        const FarmEffectDO* const effect = FarmGameConfig::instance().farmEffects.getByName(item.itemName);
        // Items that name no effect or have no positive quantity are passed over: of coins x5,
        // perkA x0 and perkB x1, perkB's effect is returned.
        if (effect && item.q > 0) {
            return effect;
        }
    }
    return nullptr;
}

}  // namespace game::farm
