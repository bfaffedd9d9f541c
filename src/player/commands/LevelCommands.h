// The commands of a played level. Their local answers are the server's rules of progress, so levels can be won and lost
// without a connection.
#pragma once

#include <vector>

#include "net/Method.h"

namespace game::match3 {
class CategoryLevels;
struct LocationData;
}  // namespace game::match3

namespace game::player {

/// Reserves a life and counts the try. With `sendLevel` the level's data must come from the server.
class MethodLevelBegin : public net::Method {
public:
    MethodLevelBegin(int level, int testAB, bool addLevel, bool sendLevel, bool isEventLevel, int64_t eventEndTime);

private:
    Value emulateServerResponse() override;
    void checkServerResponse(Value& reply) override;
    void beginLocally();
};

/// Online, the store is changed at once but the callback waits for the server's reply.
class MethodLevelEnd : public net::Method {
public:
    /// difficulty: 1 hard, 2 super hard, anything else regular. The statistics are those of the level's board.
    MethodLevelEnd(int level, int scores, int star, bool completed, int loseAttempts, int freezeAttempts,
                   int difficulty, const match3::CategoryLevels* statistics = nullptr);

    /// The "response" that the device has worked out; null until the command has been processed.
    const Value& localResponse() const { return _cachedResponse; }

private:
    Value emulateServerResponse() override;
    void checkServerResponse(Value& reply) override;
    Value endLocally();
    void openWhatFollows(Value& reply, const match3::LocationData& location, bool wasCompleted) const;
    void rewardNewStars(int newStars);

    int _level;
    int _difficulty;
    Value _cachedResponse;
    bool _farmSync = false;  // the star reward has raised the farm's count of unconfirmed changes
};

/// Leaving a level, which costs the reserved life.
class MethodLevelClose : public net::Method {
public:
    MethodLevelClose(int level, int loseAttempts, int freezeAttempts);

private:
    Value emulateServerResponse() override;
};

class MethodLevelBooster : public net::Method {
public:
    MethodLevelBooster(int level, std::string_view booster, int count, bool delayed)
        : Method("level.booster", {{"lv", level}, {"booster", booster}, {"count", count}}, {.delayed = delayed}) {}

private:
    Value emulateServerResponse() override;
};

struct MethodLevelOpen : net::Method {
    explicit MethodLevelOpen(int level) : Method("level.open", {{"lv", level}}) {}
};

/// The first booster in an attempt makes the level easier, also in later attempts.
class MethodLevelBoosterSimplification : public net::Method {
public:
    MethodLevelBoosterSimplification(int level, int indexByBoosters)
        : Method("level.boosterSimplification", {{"lv", level}, {"indexByBoosters", indexByBoosters}}) {}

private:
    Value emulateServerResponse() override;
};

/// The friends' results on a level.
class MethodLevelTop : public net::Method {
public:
    MethodLevelTop(std::string_view network, int level, const std::vector<std::string>& friends);

private:
    Value emulateServerResponse() override;
};

}  // namespace game::player
