#pragma once

#include <string>
#include <string_view>

#include "match3/board/StartBoosterData.h"
#include "platform/base/OrderedMap.h"

namespace game::match3 {

/// The boosters that a player may take into a level.
struct StartBoosterDataSource {
    /// The default for levels that list no boosters.
    static StartBoosterDataSource usual();

    StartBoosterDataSource() = default;
    explicit StartBoosterDataSource(const Value& settings);

    bool isAvailable(std::string_view name) const;
    /// Null for none.
    const StartBoosterData* getData(std::string_view name) const { return startBoosters.find(name); }
    /// Replaces any booster of the same name.
    void addData(const StartBoosterData& data) { startBoosters.set(data.type, data); }
    /// Whether any booster can be taken into the level.
    bool isAvailableOnLevel() const { return _availableOnLevel; }

    OrderedMap<std::string, StartBoosterData> startBoosters;
    /// The boosters appear on the board after this many moves.
    int firstMove = 0;
    bool dropByCharacter = true;

private:
    bool _availableOnLevel = false;
};

}  // namespace game::match3
