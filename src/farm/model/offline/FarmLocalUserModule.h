#pragma once

#include "platform/base/Object.h"
#include "player/offline/ILocalUserModule.h"

namespace game::farm {

/// The values of the offline farm: money, stars, experience and level, storage, effects and clothes. It applies the
/// farm's share of every drop. Until a farm is loaded it has no values, and its operations do nothing.
class FarmLocalUserModule : public Object, public player::ILocalUserModule {
public:
    static FarmLocalUserModule& instance();

    /// The map of the values itself, with the server's keys; null until a farm is loaded.
    const Value& builder() const { return _builder; }

    /// Copies the values that the reply's "builder" names. With "full" it forgets all others.
    void loadFromResponse(const Value& updatedData);
    void clear();

    void setUser(Value /*user*/) override {}
    std::span<const std::string_view> getUpdateFields() const override { return {}; }
    /// Keeps the league and the sale, which only the server changes, and puts the device's stars into a partial reply.
    void fromResponse(Value& updatedData) override;

    void applyRewardsDrop(const player::RewardResults& rewardDrop) override;
    void moduleApplyRewards(std::span<const player::Reward> rewards) override;
    void setSkin(const Value& skin) { setField("skin", skin.clone()); }
    void setEnlargeStage(int stage) { setField("invEnlargeStage", stage); }
    /// Raises the level by one, where the configuration leaves that to the player. The caller checks the experience.
    bool manualLevelUp();

    /// Adds the values, and what has been dropped since the last local answer: "rewardsList" and granted buildings.
    void addCommonDataToEmulatedResponse(Value& response) override;
    /// These two add values to a "builder" map: those that the device changes, or also those that only the server does.
    void addOwnFields(Value& builder) const;
    void addAllFields(Value& builder) const;

    // The count of the changes that the server has not confirmed. It is never below 0.

    bool needSync() const { return _builder["sync"].asInt() > 0; }
    void incrementSync() { addToSync(1); }
    void decrementSync() { addToSync(-1); }
    void makeSynced(const Value& sentBuilder) { addToSync(-int64_t{sentBuilder["sync"].asInt()}); }

private:
    void setField(std::string_view key, Value value);
    void addToSync(int64_t change);
    void addCommonFields(Value& builder) const;
    void copyField(std::string_view key, Value& builder) const;

    void addItem(const std::string& name, int quantity);
    void addExperience(int quantity);
    void addEffect(const std::string& name, int quantity);
    void addBuilding(const std::string& name);

    Value _builder;
    player::RewardResults _tempRewardDrop;
    ValueList _tempRevardEntitys;
};

}  // namespace game::farm
