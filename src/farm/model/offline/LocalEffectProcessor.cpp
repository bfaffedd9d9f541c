/*
 * Applies the player's effects to the offline farm: they shorten stages, have their uses counted
 * and bring a bonus. The records are those inside FarmLocalUserModule's map, so writing to one
 * changes the stored farm. usedEffects counts a use and notes in the stage which effects have
 * begun their cooldown; processDrop reads those names for the bonus, and clearEffects empties the
 * list, so it has to come after processDrop.
 */
#include "farm/model/offline/LocalEffectProcessor.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/offline/FarmLocalUserModule.h"
#include "farm/model/offline/LocalFarmProcessor.h"
#include "farm/model/user/FarmBuilding.h"
#include "farm/model/user/FarmEffectsManager.h"
#include "platform/base/Numbers.h"
#include "platform/util/Cc.h"
#include "player/offline/recordEditing.h"
#include "player/rewards/RewardManager.h"
#include "player/time/TimeUtil.h"

namespace game::farm {

namespace {

constexpr const char* EFFECT_CHANNEL = "EffectProcessor";

struct UsableEffect {
    /// Returns whether this use has begun the cooldown.
    bool use() {
        LocalFarmProcessor::instance().makeChanged();
        // With a maxUseCount of 3 the first two uses only raise the count; the third starts the
        // cooldown and sets the count back to 0.
        if (player::addToCount(record, "usedCount", 1) < config->params.maxUseCount()) {
            return false;
        }
        record.set("endTime", player::TimeUtil::instance().serverTimeSeconds() + config->cooldown);
        record.set("usedCount", 0);
        return true;
    }

    // Stands for the stored map, not a copy, when the farm keeps its effects as a list.
    Value record;
    const FarmEffectDO* config;
};

/// The stored records. The older form, a map from name to quantity, has no place for uses: its records are temporary.
ValueList effectRecords() {
    const Value& effects = FarmLocalUserModule::instance().builder()["effects"];
    ValueList records = effects.items();
    for (const auto& [name, quantity] : effects.entries()) {
        records.push_back(Value::map({{"name", name}, {"q", quantity}, {"endTime", 0}}));
    }
    std::erase_if(records, std::not_fn(&Value::isMap));
    return records;
}

/// The usable effects whose configuration has this name, or this tag.
std::vector<UsableEffect> usableEffects(std::string FarmEffectDO::* field, std::string_view value) {
    std::vector<UsableEffect> usable;
    for (Value& record : effectRecords()) {
        const FarmEffectDO* const config = FarmGameConfig::instance().farmEffects.getByName(record["name"].asString());
        // An effect missing from the configuration, owned in no quantity or still cooling down is
        // not usable.
        if (config && config->*field == value && record["q"].asInt() > 0 &&
            secondsUntil(std::trunc(record["endTime"].asDouble()), config->cooldown) == 0) {
            usable.push_back({record, config});
        }
    }
    return usable;
}

}  // namespace

float LocalEffectProcessor::getPowerEffects(const Tags& effectTags, float maxPower) {
    float sum = 0;
    for (const std::string& tag : effectTags) {
        for (const UsableEffect& effect : usableEffects(&FarmEffectDO::tag, tag)) {
            // Two of an effect of power 0.1 and one of power 0.25 give 0.35 + 0.1, that is 0.45,
            // before the limit is applied.
            sum += effect.config->power * static_cast<float>(effect.record["q"].asInt());
        }
    }
    return std::min(maxPower, sum);
}

int LocalEffectProcessor::getStageLength(int stageLength, const Tags& effectTags) {
    // Power is the share of the length saved, rounded down: 0.25 of 90 is 22.5, so 22 are saved
    // and 68 remain.
    const float saved = std::floor(getPowerEffects(effectTags) * static_cast<float>(stageLength));
    return toInt(stageLength - static_cast<double>(saved));
}

void LocalEffectProcessor::usedEffects(const Tags& effectTags, Value stage) {
    if (effectTags.empty()) {
        return;
    }
    Value used = player::listAt(stage, "effects");
    for (const std::string& tag : effectTags) {
        for (UsableEffect& effect : usableEffects(&FarmEffectDO::tag, tag)) {
            // Only the use that begins the cooldown is noted, so the uses before it bring the
            // stage no bonus.
            if (effect.use()) {
                used.append(effect.config->name);
            }
        }
    }
    Cc::logch(EFFECT_CHANNEL, "Used effects: " + used.toText());
}

void LocalEffectProcessor::processDrop(const player::RewardData& rewardData, std::string_view actionName,
                                       const Value& stage) {
    if (const auto bonus = FarmEffectsManager::rewardEffect(textsOf(stage["effects"]), rewardData, actionName)) {
        player::RewardManager::getInstance().processDrop(*bonus, actionName);
    }
}

void LocalEffectProcessor::clearEffects(Value stage) {
    if (Value used = stage.edit("effects"); used.isList()) {
        Cc::logch(EFFECT_CHANNEL, "Clear effects: " + used.toText());
        used.editItems().clear();
    }
}

void LocalEffectProcessor::useEffect(std::string_view name) {
    // Takes one matching record at most; an effect that is cooling down or not owned is left
    // alone. Unlike usedEffects, it notes nothing in a stage.
    if (std::vector<UsableEffect> effects = usableEffects(&FarmEffectDO::name, name); !effects.empty()) {
        effects.front().use();
    }
}

void LocalEffectProcessor::cheatResetEndTime() {
    // Goes through all records, because usableEffects would leave out those that are cooling down.
    for (Value& record : effectRecords()) {
        record.set("endTime", 0);
        record.set("usedCount", 0);
    }
    LocalFarmProcessor::instance().makeChanged();
}

}  // namespace game::farm
