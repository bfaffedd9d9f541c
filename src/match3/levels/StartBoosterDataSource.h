#pragma once

#include <string>
#include <string_view>

#include "match3/board/StartBoosterData.h"
#include "platform/base/OrderedMap.h"

namespace game::match3 {

/// The boosters that a player may take into a level.
struct StartBoosterDataSource {
    /// What levels offer that don't say.
    static StartBoosterDataSource usual();

    StartBoosterDataSource() = default;
    explicit StartBoosterDataSource(const Value& settings);

    bool isAvailable(std::string_view name) const;
    /// Null for none.
    const StartBoosterData* getData(std::string_view name) const { return startBoosters.find(name); }
    /// In the place of one with the same name.
    void addData(const StartBoosterData& data) { startBoosters.set(data.type, data); }
    /// Whether any can be taken.
    bool isAvailableOnLevel() const { return _availableOnLevel; }

    OrderedMap<std::string, StartBoosterData> startBoosters;
    /// They come to the board once so many moves are made.
    int firstMove = 0;
    bool dropByCharacter = true;

private:
    bool _availableOnLevel = false;
};

}  // namespace game::match3
