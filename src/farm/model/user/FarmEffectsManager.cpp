/*
 * Keeps the player's effects and turns them into shorter stages, extra reward items and cooldown
 * events. Parsing replaces the whole list, then updateTicker() derives from it the effects that
 * have a cooldown and those still cooling down. While some are cooling, a one-second tick looks
 * for those that have finished, announces them and derives both lists again. The reward functions
 * are static and work from the configuration, so they don't ask what the player owns.
 */
#include "farm/model/user/FarmEffectsManager.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "farm/model/FarmGameEvent.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmBuilding.h"
#include "platform/base/Numbers.h"
#include "platform/util/Cc.h"
#include "shell/Ticker.h"

namespace game::farm {

using player::RewardData;
using player::RewardItem;

namespace {

// Takes the list by value, so a caller's own list stays whole; the copies share the same effect
// objects. The order is kept.
template <class Predicate>
FarmEffectsManager::Effects effectsWhere(FarmEffectsManager::Effects effects, Predicate matches) {
    std::erase_if(effects, [&](const Ref<FarmEffectInfo>& effect) { return !matches(*effect); });
    return effects;
}

}  // namespace

FarmEffectInfo::FarmEffectInfo(const FarmEffectDO& configuration, const Value& data)
    : config(configuration),
      collection(FarmGameConfig::instance().listCollectionsData.getByEffect(configuration.name)),
      quantity(data["q"].asInt()),
      usedCount(data["usedCount"].asInt()),
      endTime(std::trunc(data["endTime"].asDouble())) {}

int FarmEffectInfo::timeRemain() const {
    // The cooldown is the longest wait believed: with a cooldown of 300, a remainder of 301
    // seconds counts as over.
    return secondsUntil(endTime, config.cooldown);
}

void FarmEffectsManager::parse(const Value& effectsToParse) {
    if (effectsToParse.isNull()) {
        return;
    }
    ValueList records = effectsToParse.items();
    // Brings the map form into the shape of the list form: {"a": 2} becomes the record {"name":
    // "a", "q": 2}, which carries no end time.
    for (const auto& [name, quantity] : effectsToParse.entries()) {
        records.push_back(Value::map({{"name", name}, {"q", quantity}}));
    }
    _effects.clear();
    for (const Value& record : records) {
        const std::string name = textOf(record["name"]);
        if (const FarmEffectDO* const config = FarmGameConfig::instance().farmEffects.getByName(name)) {
            _effects.push_back(make<FarmEffectInfo>(*config, record));
        } else if (record.isMap()) {
            Cc::error("FarmEffectInfo config is null name: " + name);
        }
    }
    // Comes before the event, so that listeners already find the new cooldown lists.
    updateTicker();
    _user.dispatchEvent(FarmGameEvent(FarmGameEvent::EFFECTS_UPDATED));
}

// Lookups.

int FarmEffectsManager::getCount(std::string_view effectName) const {
    const Ref<FarmEffectInfo> effect = findEffectByName(effectName);
    return effect ? effect->quantity : 0;
}

Ref<FarmEffectInfo> FarmEffectsManager::findEffectByName(std::string_view name) const {
    const auto found = std::ranges::find(_effects, name, &FarmEffectInfo::name);
    return found != _effects.end() ? *found : nullptr;
}

Ref<FarmEffectInfo> FarmEffectsManager::findEffectByTag(std::string_view tag) const {
    const auto found = std::ranges::find(_effects, tag, &FarmEffectInfo::tag);
    return found != _effects.end() ? *found : nullptr;
}

auto FarmEffectsManager::findEffectsByTag(std::string_view tag) const -> Effects {
    return effectsWhere(_effects, [&](const FarmEffectInfo& effect) { return effect.tag() == tag; });
}

auto FarmEffectsManager::findEffectsByCollection(const CollectionData& collectionData) const -> Effects {
    // Effects that belong to no collection are left out; the others are compared by the
    // collection's name.
    return effectsWhere(_effects, [&](const FarmEffectInfo& effect) {
        return effect.collection && effect.collection->name == collectionData.name;
    });
}

auto FarmEffectsManager::filterByTags(Effects effects, const Names& tags) -> Effects {
    return effectsWhere(std::move(effects),
                        [&](const FarmEffectInfo& effect) { return std::ranges::count(tags, effect.tag()) > 0; });
}

auto FarmEffectsManager::filterByM3Used(Effects effects) -> Effects {
    return effectsWhere(std::move(effects), [](const FarmEffectInfo& effect) { return effect.config.params.m3Used(); });
}

// Power.

bool FarmEffectsManager::isAvailableEffect(const FarmEffectInfo& effect) {
    // An effect without a cooldown needs only a quantity of at least 1, whatever its end time
    // says.
    return effect.quantity >= 1 && (effect.config.cooldown == 0 || effect.timeRemain() == 0);
}

float FarmEffectsManager::getPowerEffect(const FarmEffectInfo* effect, bool checkAvailable) {
    const bool counts = effect && (!checkAvailable || isAvailableEffect(*effect));
    // The power grows with the quantity: 3 units of power 0.1 give 0.3. A null effect gives 0.
    return counts ? effect->config.power * static_cast<float>(effect->quantity) : 0;
}

float FarmEffectsManager::getPowerEffectsByTag(std::string_view tag, bool checkAvailable) const {
    float power = 0;
    for (const Ref<FarmEffectInfo>& effect : _effects) {
        power += effect->tag() == tag ? getPowerEffect(effect.get(), checkAvailable) : 0;
    }
    return power;
}

int FarmEffectsManager::getResultTime(const Names& effects, int stageLength, bool checkAvailable) const {
    float power = 0;
    for (const std::string& nameOrTag : effects) {
        // An owned effect of that name wins over the tag. If it is cooling down and availability
        // is checked, it adds 0 and the tag isn't tried. An effect listed both by its name and by
        // its tag counts twice.
        const Ref<FarmEffectInfo> named = findEffectByName(nameOrTag);
        power += named ? getPowerEffect(named.get(), checkAvailable) : getPowerEffectsByTag(nameOrTag, checkAvailable);
    }
    // The saving is rounded down, so the stage is never shortened by more than the power grants:
    // 10 seconds at 0.25 save 2 and leave 8. The cap of 1 keeps the result from falling below 0.
    const float saved = std::floor(static_cast<float>(stageLength) * std::min(power, 1.0F));
    return toInt(stageLength - static_cast<double>(saved));
}

// Yields.

std::optional<RewardData> FarmEffectsManager::rewardEffect(const Names& effects, const RewardData& rewardData,
                                                           std::string_view actionName) {
    player::RewardAction extra{std::string(actionName), {}};
    for (const std::string& name : effects) {
        // Names are looked up as effect names, not as tags as in getResultTime(). An unknown
        // effect, or one without an EFFECT_FINISH action, adds nothing.
        const FarmEffectDO* const effect = FarmGameConfig::instance().farmEffects.getByName(name);
        const auto* const action = effect ? effect->reward.getActionNyName(FarmAction::EFFECT_FINISH) : nullptr;
        if (!action) {
            continue;
        }
        for (const player::RewardRoll& roll : action->rewardRolls) {
            // Each roll of the effect stays a roll of its own, but is filed under the caller's
            // action name instead of EFFECT_FINISH.
            extra.rewardRolls.push_back({getEffectsRewardItems(rewardData, roll.rewardItems, actionName)});
        }
    }
    if (extra.rewardRolls.empty()) {
        return std::nullopt;
    }
    RewardData reward;
    reward.addAction(std::move(extra));
    return reward;
}

std::vector<RewardItem> FarmEffectsManager::getEffectsRewardItems(const RewardData& rewardData,
                                                                  const std::vector<RewardItem>& rewardItems,
                                                                  std::string_view actionName) {
    constexpr std::string_view PLACEHOLDER = "resource";
    std::vector<RewardItem> resources = rewardData.items(actionName);
    // Leaves those items of the action that the configuration knows as resources, since the
    // placeholder stands for these alone.
    std::erase_if(resources, [](const RewardItem& item) {
        const BuildingDO* const info = FarmGameConfig::instance().buildingInfo.getByName(item.itemName);
        return !info || info->type != EntityType::TYPE_RESOURCE;
    });

    std::vector<RewardItem> resolved;
    for (const RewardItem& item : rewardItems) {
        // Without resources to put in its place, the placeholder itself is passed on.
        if (item.itemName != PLACEHOLDER || resources.empty()) {
            resolved.push_back(item);
            continue;
        }
        for (const RewardItem& resource : resources) {
            Cc::debugch("EffectManager",
                        fmt::format("Effect reward resourse: {}, quantity: {}", resource.itemName, item.q));
            // The quantity is the effect's, not that of the reward: if the action yields 5 wood
            // and 3 stone, a placeholder of 2 becomes 2 wood and 2 stone.
            resolved.push_back({.itemName = resource.itemName, .q = item.q});
        }
    }
    return resolved;
}

// Use and cooldown.

void FarmEffectsManager::useEffect(const Ref<FarmEffectInfo>& effect) {
    // While one effect is in use, a further call is ignored and raises no event, until
    // applyEffect() or cancelEffect() frees the place.
    if (!_usedEffect) {
        _usedEffect = effect;
        _user.dispatchEvent(FarmGameEvent(FarmGameEvent::EFFECT_ACTIVATED, effect));
    }
}

void FarmEffectsManager::updateTicker() {
    _activeEffects = effectsWhere(_effects, [](const FarmEffectInfo& effect) { return effect.config.cooldown >= 1; });
    _activeColldown =
        effectsWhere(_activeEffects, [](const FarmEffectInfo& effect) { return effect.timeRemain() > 0; });
    const shell::Ticker::Callback tick{this, &FarmEffectsManager::onTimerTick};
    if (_activeColldown.empty()) {
        // The listener goes as soon as nothing is cooling down, so an idle farm isn't ticked for
        // this.
        shell::Ticker::getInstance().removeListener(tick, true);
    } else {
        shell::Ticker::getInstance().addListenerSec1(tick);
    }
}

void FarmEffectsManager::onTimerTick(float /*milliseconds*/) {
    // Collected into a list of its own, because the loop below erases from `_activeColldown`. This
    // list also keeps the effects alive while listeners run.
    const Effects cooled =
        effectsWhere(_activeColldown, [](const FarmEffectInfo& effect) { return effect.timeRemain() == 0; });
    for (const Ref<FarmEffectInfo>& effect : cooled) {
        // Erased before the event, so that a listener no longer finds the effect among those
        // cooling down.
        std::erase(_activeColldown, effect);
        _user.dispatchEvent(FarmGameEvent(FarmGameEvent::EFFECT_COOLDOWN, effect));
    }
    if (!cooled.empty()) {
        updateTicker();
    }
}

}  // namespace game::farm
