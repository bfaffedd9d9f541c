#pragma once

#include <optional>
#include <string>
#include <vector>

#include "farm/model/config/BuildingDO.h"
#include "platform/base/Object.h"

namespace game::farm {

class MarketDO;

/// The whole seconds until a server time; 0 once less than one is left.
int secondsUntil(double endTime);
/// The same for a wait that takes at most so long. One that would take longer was begun while the device's clock was
/// ahead, and counts as over.
int secondsUntil(double endTime, int longestWait);

/// A contract that runs, or waits, in a slot of a placed factory.
class Contract {
public:
    explicit Contract(const Value& data);

    /// In seconds; negative once the end has passed.
    float timeLeft() const;
    bool completed() const { return _ready || timeLeft() <= 0; }
    /// Whether it was over when it was read, or its factory has marked it since.
    bool ready() const { return _ready; }
    void setReady() { _ready = true; }
    /// Whether less than a second of it has passed.
    bool justStarted() const;
    /// Its length after the effects that it began with, also if those are cooling down now.
    int getStageLengthWEffects() const;

    std::string contractName;
    /// Null for a name that the configuration lacks.
    const ContractData* contract = nullptr;
    /// Server time in seconds.
    double endTime = 0;
    std::vector<std::string> effects;

private:
    bool _ready = false;
};

/// The state of one placed entity: its "params".
struct FarmBuildingParams {
    /// Null changes nothing.
    void parse(const Value& data);
    bool hasStyle(std::string_view styleValue) const;
    /// The first contract that isn't completed; null where there is none.
    const Contract* activeContract() const;

    std::vector<Contract> contracts;
    int slotsCount = 0;
    /// For the market and the order board: their state as it was sent, and as the market's manager has read it.
    Value marketState;
    Ref<MarketDO> marketDO;
    /// For a decoration: its current style, and those that the player owns.
    std::optional<BuildingStyle> style;
    std::vector<std::string> styles;
    std::string name;
};

struct FarmBuildingID {
    /// Whether the device has made the id up, and the server hasn't replaced it by a number yet.
    static bool isFakeID(std::string_view id) { return id.empty() || id.front() < '0' || id.front() > '9'; }
    bool isFake() const { return isFakeID(id); }

    std::string id;
};

/// An entity that stands on the player's farm. Replies update it in place, so whoever holds it sees its new values.
class FarmBuilding : public Object {
public:
    explicit FarmBuilding(const BuildingDO& configuration) : info(&configuration) {}

    void parse(const Value& data);
    /// Gives it the configuration that an upgrade has led to.
    void update(const BuildingDO& configuration) { info = &configuration; }
    /// Moves it to the fixed place of its tag's slot or of its own configuration, where there is one.
    void fixPositionBySlot();

    /// The seconds until the running construction or upgrade ends.
    int timeRemain() const { return secondsUntil(endTime); }
    /// The length of the running upgrade after the effects that it began with, also if those are cooling down now.
    int getStageLengthWEffects() const;

    FarmBuildingID id;
    std::string name;
    /// Never null.
    const BuildingDO* info;
    /// What the running upgrade leads to; null while there is none.
    const BuildingDO* upgradeInfo = nullptr;
    /// In tiles.
    float x = 0;
    float y = 0;
    float z = 0;
    bool rotated = false;
    /// Server time in seconds.
    double endTime = 0;
    /// Whether it is only a placeholder that the field has made.
    bool fake = false;
    std::vector<std::string> effects;
    FarmBuildingParams params;
};

}  // namespace game::farm
