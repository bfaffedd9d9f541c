#pragma once

#include <optional>
#include <string>
#include <vector>

#include "farm/model/config/CollectionData.h"
#include "farm/model/config/FarmEffectDO.h"
#include "platform/events/EventDispatcher.h"

namespace game::farm {

/// An effect that the player owns.
class FarmEffectInfo : public Object {
public:
    FarmEffectInfo(const FarmEffectDO& configuration, const Value& data);

    const std::string& name() const { return config.name; }
    const std::string& tag() const { return config.tag; }
    /// The seconds until its cooldown ends.
    int timeRemain() const;

    const FarmEffectDO& config;
    /// The collection whose completion grants it; may be null.
    const CollectionData* const collection;
    int quantity;
    int usedCount;
    /// Server time in seconds.
    double endTime;
};

/// The player's effects, or perks: how they shorten waits and add to yields, and when their cooldowns end.
class FarmEffectsManager : public Object {
public:
    using Effects = std::vector<Ref<FarmEffectInfo>>;
    using Names = std::vector<std::string>;

    explicit FarmEffectsManager(events::EventDispatcher& farmUser) : _user(farmUser) {}

    /// Takes all effects: a list of {"name", "q", "endTime", "usedCount"}, or a map from name to quantity. Null changes
    /// nothing.
    void parse(const Value& effectsToParse);
    void clear() { _effects.clear(); }

    int getCount(std::string_view effectName) const;
    /// Each of these two gives null where there is none.
    Ref<FarmEffectInfo> findEffectByName(std::string_view name) const;
    Ref<FarmEffectInfo> findEffectByTag(std::string_view tag) const;
    Effects findEffectsByTag(std::string_view tag) const;
    Effects findEffectsByCollection(const CollectionData& collectionData) const;
    static Effects filterByTags(Effects effects, const Names& tags);
    static Effects filterByM3Used(Effects effects);

    // Power. With `checkAvailable`, an effect that is used up or cooling down has none.

    static bool isAvailableEffect(const FarmEffectInfo& effect);
    static float getPowerEffect(const FarmEffectInfo* effect, bool checkAvailable = true);
    float getPowerEffectsByTag(std::string_view tag, bool checkAvailable = true) const;
    /// The seconds of a stage after the effects, each named by itself or by its tag. Their powers add up to at most 1.
    int getResultTime(const Names& effects, int stageLength, bool checkAvailable = true) const;

    /// What the effects add to an action of a reward, as that action; nothing where they add nothing.
    static std::optional<player::RewardData> rewardEffect(const Names& effects, const player::RewardData& rewardData,
                                                          std::string_view actionName);
    /// The items, with the placeholder "resource" replaced by each resource of the reward's action.
    static std::vector<player::RewardItem> getEffectsRewardItems(const player::RewardData& rewardData,
                                                                 const std::vector<player::RewardItem>& rewardItems,
                                                                 std::string_view actionName);

    // Using a perk, one at a time.

    void useEffect(const Ref<FarmEffectInfo>& effect);
    void applyEffect() { _usedEffect = nullptr; }
    void cancelEffect() { _usedEffect = nullptr; }

    /// The effects that have a cooldown, and those of them that are cooling down.
    const Effects& activeEffects() const { return _activeEffects; }
    const Effects& activeColldown() const { return _activeColldown; }

private:
    void updateTicker();
    void onTimerTick(float milliseconds);

    events::EventDispatcher& _user;
    Effects _effects;
    Effects _activeEffects;
    Effects _activeColldown;
    Ref<FarmEffectInfo> _usedEffect;
};

}  // namespace game::farm
